/** A los que aquí se les puso su texto de ayuda: los demás traen el suyo, y ese se queda. */
const puestos = new WeakSet<HTMLElement>();

/** De la palabra bajo el puntero a quien la corta hay a lo más un par de pasos. */
const CERCA = 3;

function estaCortado(parte: HTMLElement): boolean {
  const aLoAncho = parte.scrollWidth > parte.clientWidth;
  if (!aLoAncho && parte.scrollHeight <= parte.clientHeight) return false;
  const { textOverflow, webkitLineClamp } = getComputedStyle(parte);
  return /^\d/.test(webkitLineClamp) || (aLoAncho && textOverflow === 'ellipsis');
}

function alPasar({ target }: Event): void {
  let parte = target instanceof HTMLElement ? target : null;
  for (let i = 0; parte && i < CERCA; i++, parte = parte.parentElement) {
    const suyo = puestos.has(parte);
    if (parte.title && !suyo) return;
    if (estaCortado(parte)) {
      parte.title = parte.textContent.trim();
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
