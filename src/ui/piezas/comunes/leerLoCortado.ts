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

function alPasar({ target }: Event): void {
  let parte = target instanceof HTMLElement ? target : null;
  for (let i = 0; parte && i < CERCA; i++, parte = parte.parentElement) {
    const suyo = puestos.has(parte);
    if (parte.title && !suyo) return;
    const completo = loCortado(parte);
    if (completo !== null) {
      parte.title = completo;
      puestos.add(parte);
      return;
    }
    if (suyo) parte.removeAttribute('title');
  }
}

/** Lo que no cupo y termina en «…» se lee entero al dejarle el puntero encima. */
export function dejarLeerLoCortado(): void {
  document.addEventListener('pointerover', alPasar, { passive: true });
}
