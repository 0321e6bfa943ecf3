import { afterEach, beforeEach, vi } from 'vitest';

/**
 * Una pantalla de mentiras donde la mano del tutorial aprieta y escribe: "Abrir" abre una ventana, que se cierra con su
 * cruz o con Escape; "Agregar" pone un renglón que "Quitar" se lleva, y "Pagarés" se elige una sola vez.
 */
const PANTALLA = `
  <main class="page" data-pagina="pos">
    <button class="abrir">Abrir</button>
    <button class="agregar">Agregar</button>
    <input class="buscar">
    <ul></ul>
  </main>`;

const VENTANA = `
  <div class="scrim"><div>
    <button aria-label="Cerrar"></button>
    <button class="guardar">Guardar cambios</button>
    <button class="pagares">Pagarés</button>
    <button class="abrir">Abrir otra</button>
    <input class="monto" type="number">
  </div></div>`;

/** Lo que se apretó, en orden. */
export const apretados: string[] = [];

const cerrarLaDeEncima = () => [...document.querySelectorAll('.scrim')].at(-1)?.remove();

function obedecer({ target }: Event): void {
  const boton = (target as Element).closest('button');
  if (!boton) return;
  apretados.push(boton.textContent || boton.getAttribute('aria-label')!);
  if (boton.matches('.abrir')) document.body.insertAdjacentHTML('beforeend', VENTANA.trim());
  if (boton.matches('[aria-label="Cerrar"]')) boton.closest('.scrim')!.remove();
  if (boton.matches('.agregar'))
    document
      .querySelector('ul')!
      .insertAdjacentHTML('beforeend', '<li><button class="quitar">Quitar</button>');
  if (boton.matches('.quitar')) boton.closest('li')!.remove();
  if (boton.matches('.pagares')) boton.remove();
}

const conEscape = ({ key }: KeyboardEvent) => {
  if (key === 'Escape') cerrarLaDeEncima();
};

/** Lo que una persona encontraría: lo que hay y lo que está escrito. */
export const loQueHay = (): string =>
  document.body.innerHTML + [...document.querySelectorAll('input')].map(({ value }) => value).join();

export function conPantalla(): void {
  beforeEach(() => {
    vi.useFakeTimers();
    // Aquí nada tiene medidas; lo que está en la página se ve.
    vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList);
    vi.spyOn(window, 'getComputedStyle').mockReturnValue({ overflowY: 'visible' } as CSSStyleDeclaration);
    vi.spyOn(HTMLMediaElement.prototype, 'pause').mockReturnValue();
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    vi.stubGlobal('fetch', () => Promise.reject(new Error('Sin grabaciones.')));
    Element.prototype.scrollIntoView = () => {};
    globalThis.__tutFallas = [];
    apretados.length = 0;
    document.body.innerHTML = PANTALLA.trim();
    document.body.addEventListener('click', obedecer);
    document.body.addEventListener('keydown', conEscape);
  });
  afterEach(() => {
    document.body.removeEventListener('click', obedecer);
    document.body.removeEventListener('keydown', conEscape);
    vi.useRealTimers();
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });
}
