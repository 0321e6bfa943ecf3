import { trasPintar } from './trasPintar.ts';

/** A los que aquí se les puso su texto de ayuda: los demás traen el suyo, y ese se queda. */
const puestos = new WeakSet<HTMLElement>();

/** De la palabra bajo el puntero a quien la corta hay a lo más un par de pasos. */
const CERCA = 3;

let lienzo: CanvasRenderingContext2D | null = null;

/** Lo escrito en un campo, o su ejemplo: el navegador no dice si el ejemplo cupo, y hay que medirlo. */
function cortadoEnCampo(campo: HTMLInputElement): string | null {
  const texto = campo.value || campo.placeholder;
  if (campo.type === 'password' || !texto) return null;
  lienzo ??= document.createElement('canvas').getContext('2d');
  if (!lienzo) return null;
  const { font, paddingLeft, paddingRight } = getComputedStyle(campo);
  lienzo.font = font;
  const cabe = campo.clientWidth - Number.parseFloat(paddingLeft) - Number.parseFloat(paddingRight);
  return lienzo.measureText(texto).width > cabe ? texto : null;
}

/** Lo que esta parte enseña terminado en «…», completo; null si cupo. */
function loCortado(parte: HTMLElement): string | null {
  if (parte instanceof HTMLInputElement) return cortadoEnCampo(parte);
  const aLoAncho = parte.scrollWidth > parte.clientWidth;
  if (!aLoAncho && parte.scrollHeight <= parte.clientHeight) return null;
  const { textOverflow, webkitLineClamp } = getComputedStyle(parte);
  const termina = /^\d/.test(webkitLineClamp) || (aLoAncho && textOverflow === 'ellipsis');
  return termina ? parte.textContent.trim() : null;
}

/** El navegador busca el texto de ayuda cuando el puntero se mueve: quieto, solo si algo se acomodó en la página. */
function buscarOtraVez(): void {
  const nada = document.createElement('i');
  nada.style.position = 'absolute';
  document.body.append(nada);
  nada.getBoundingClientRect();
  nada.remove();
}

function explicar(elemento: HTMLElement): void {
  let parte: HTMLElement | null = elemento;
  for (let i = 0; parte && i < CERCA; i++, parte = parte.parentElement) {
    if (parte.title && !puestos.has(parte)) return;
    const completo = loCortado(parte);
    if (completo !== null) {
      if (parte.title !== completo) {
        parte.title = completo;
        puestos.add(parte);
        buscarOtraVez();
      }
      return;
    }
    if (puestos.delete(parte)) {
      parte.removeAttribute('title');
      buscarOtraVez();
    }
  }
}

let bajoElPuntero: EventTarget | null = null;

function mirar(): void {
  const parte = bajoElPuntero;
  bajoElPuntero = null;
  if (parte instanceof HTMLElement) explicar(parte);
}

function alPasar({ target }: Event): void {
  // Una vez por cuadro y ya dibujado: medir antes acomodaría la página con cada cosa por la que se pasa.
  if (!bajoElPuntero) trasPintar(mirar);
  bajoElPuntero = target;
}

/** Lo que no cupo y termina en «…» se lee entero al dejarle el puntero encima. */
export function dejarLeerLoCortado(): void {
  document.addEventListener('pointerover', alPasar, { passive: true });
}
