import { setTimeout as esperar } from 'node:timers/promises';
import type { CDPSession, Page } from 'playwright-core';

/** Más de prisa, el programa creería que escanean. */
export const ENTRE_TECLAS_MS = 60;
/** Nadie lee lo que se acaba de abrir y le contesta en menos; un Enter pegado al anterior no cuenta. */
export const ENTRE_ENTERS_MS = 170;
/** De que se aprieta a que se suelta. */
const APRETADA_MS = 40;

const CON_CTRL = 2;
const CON_SHIFT = 8;

interface Tecla {
  key: string;
  code: string;
  windowsVirtualKeyCode: number;
  /** Lo que escribe; las que solo mandan no traen. */
  text?: string;
  modifiers?: number;
}

const CON_NOMBRE: readonly Tecla[] = [
  { key: 'Enter', code: 'Enter', windowsVirtualKeyCode: 13, text: '\r' },
  { key: 'Tab', code: 'Tab', windowsVirtualKeyCode: 9 },
  { key: 'Escape', code: 'Escape', windowsVirtualKeyCode: 27 },
  { key: ' ', code: 'Space', windowsVirtualKeyCode: 32, text: ' ' },
  { key: '-', code: 'Minus', windowsVirtualKeyCode: 189, text: '-' },
  { key: '.', code: 'Period', windowsVirtualKeyCode: 190, text: '.' },
  { key: ',', code: 'Comma', windowsVirtualKeyCode: 188, text: ',' },
  { key: '/', code: 'NumpadDivide', windowsVirtualKeyCode: 111, text: '/' },
];

/** Lo que escribe cada cifra con Shift, en el teclado que se usa en México. */
const SIGNOS = '=!"#$%&/()';

/** Otro Enter, pegado al anterior: el teclado rebotó, o a la persona le tembló el dedo. */
const REBOTE = 'Rebote';
/** No aprieta nada: quien ya vio qué hizo lo anterior. */
const PAUSA = 'Pausa';
const PAUSA_MS = 400;

/** Lo que manda el teclado con "Enter", "F6", "Ctrl+E", "Shift+2", "Shift+Tab", "$", una letra o una cifra. */
function comoTecla(tecla: string): Tecla {
  if (tecla === REBOTE) return comoTecla('Enter');
  const conNombre = CON_NOMBRE.find(({ key, code }) => key === tecla || code === tecla);
  if (conNombre) return conNombre;
  if (tecla.startsWith('Ctrl+')) {
    const { text, ...sola } = comoTecla(tecla.slice('Ctrl+'.length).toLowerCase());
    return { ...sola, modifiers: CON_CTRL };
  }
  if (tecla.startsWith('Shift+')) {
    const sola = comoTecla(tecla.slice('Shift+'.length));
    const signo = SIGNOS[Number.parseInt(sola.key, 10)];
    return { ...sola, modifiers: CON_SHIFT, ...(signo && { key: signo, text: signo }) };
  }
  if (tecla === '$') return comoTecla('Shift+4');
  if (tecla.length > 1)
    return { key: tecla, code: tecla, windowsVirtualKeyCode: 111 + Number(tecla.slice(1)) };
  const grande = tecla.toUpperCase();
  const code = `${/\d/.test(tecla) ? 'Digit' : 'Key'}${grande}`;
  return { key: tecla, code, windowsVirtualKeyCode: grande.charCodeAt(0), text: tecla };
}

/** Lleva la hora en que se apretó, por más ocupada que esté la máquina. */
export async function mandarTecla(
  sesion: CDPSession,
  type: 'keyDown' | 'keyUp',
  tecla: string,
  hora: number,
): Promise<void> {
  const { text, ...datos } = comoTecla(tecla);
  await sesion.send('Input.dispatchKeyEvent', {
    type,
    timestamp: hora / 1000,
    ...datos,
    ...(type === 'keyDown' && text && { text }),
  });
}

export interface Ritmo {
  /** De la primera tecla, la que abre algo, a la segunda. */
  trasLaPrimera?: number;
  /** Una persona nunca tarda lo mismo. */
  entreTeclas?: number | (() => number);
}

/**
 * Quien se sabe la ventana de memoria: "F6 800 Enter", de corrido. Cada tecla sale a su hora, haga lo que haga la página:
 * no se espera a que atienda la anterior.
 */
export async function teclearSinMirar(
  pagina: Page,
  teclas: string,
  { entreTeclas = ENTRE_TECLAS_MS, trasLaPrimera }: Ritmo = {},
): Promise<void> {
  const lista = teclas
    .split(' ')
    .flatMap((parte) =>
      /^(Enter|Rebote|Pausa|Tab|Escape|Space|F\d+|Ctrl\+.|Shift\+.+)$/.test(parte) ? [parte] : [...parte],
    );
  const sesion = await pagina.context().newCDPSession(pagina);
  const enCamino: Promise<void>[] = [];
  const mandarA = async (hora: number, type: 'keyDown' | 'keyUp', tecla: string) => {
    await esperar(hora - Date.now());
    enCamino.push(mandarTecla(sesion, type, tecla, hora));
  };
  let hora = Date.now();
  for (const [i, tecla] of lista.entries()) {
    if (tecla === PAUSA) {
      hora += PAUSA_MS;
      continue;
    }
    const siguiente = typeof entreTeclas === 'number' ? entreTeclas : entreTeclas();
    const pausa = i === 0 ? (trasLaPrimera ?? siguiente) : siguiente;
    await mandarA(hora, 'keyDown', tecla);
    await mandarA(hora + Math.min(APRETADA_MS, pausa / 2), 'keyUp', tecla);
    const otroEnter = tecla === 'Enter' && lista[i + 1] === 'Enter';
    hora += otroEnter ? Math.max(pausa, ENTRE_TECLAS_MS) + ENTRE_ENTERS_MS - ENTRE_TECLAS_MS : pausa;
  }
  await Promise.all(enCamino);
  await sesion.detach();
}
