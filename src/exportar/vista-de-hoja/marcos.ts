import { enSeguida } from '../../state/porTurnos.ts';

export interface Marco {
  marco: HTMLIFrameElement;
  /** Ya se puede escribir en él. */
  abierto: Promise<void>;
}

let deRepuesto: Marco | null = null;

/** Abrir un marco detiene la ventana: el de la hoja se deja listo mientras se elige qué lleva. */
export function alistarMarco(): void {
  // Si no se puede mudar abierto, al mudarlo se abriría otra vez.
  if (!deRepuesto && 'moveBefore' in document.body) deRepuesto = abrirMarco(document.body, true);
}

export function tirarMarcoDeRepuesto(): void {
  deRepuesto?.marco.remove();
  deRepuesto = null;
}

export function ponerMarco(lugar: Element): Marco {
  const listo = deRepuesto;
  if (!listo) return abrirMarco(lugar);
  deRepuesto = null;
  lugar.moveBefore(listo.marco, null);
  listo.marco.hidden = false;
  return listo;
}

function abrirMarco(lugar: Element, hidden = false): Marco {
  const marco = document.createElement('iframe');
  marco.title = 'Vista de la hoja';
  marco.hidden = hidden;
  marco.setAttribute('scrolling', 'no');
  // Sin programas: solo se escribe en ella y se mide.
  marco.setAttribute('sandbox', 'allow-same-origin');
  // Con algo que traer, aunque sea nada, ponerlo y abrirlo van cada uno en su turno.
  marco.srcdoc = '';
  const abierto = new Promise<void>((seguir) => {
    marco.addEventListener('load', () => enSeguida(seguir), { once: true });
  });
  lugar.append(marco);
  return { marco, abierto };
}
