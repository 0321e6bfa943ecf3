/*
 * Takes recordarPagina and the undo it returns through a whole tour on a small page: notes the
 * state, checks that recording empties only the search, disturbs everything, and expects the first
 * state back. obedecer makes the buttons respond.
 */
import { expect, it, vi } from 'vitest';
import { recordarPagina } from './pagina.ts';
import { conPantalla } from './tienda.prueba.ts';

// Brings the fake timers and the fake getClientRects; without the latter, esVisible would discard
// the search box and its text would not return.
conPantalla();

/** Dos pestañas, un filtro con su lista y un buscador; y cómo se ve todo eso. */
const PAGINA = `
  <main class="page" data-pagina="inventario">
    <button data-guia="tab-productos" aria-selected="false">Productos</button>
    <button data-guia="tab-promociones" aria-selected="true">Promociones</button>
    <div class="inv-buscar"><button class="sel-btn">Lácteos</button></div>
    <input aria-label="Buscar producto" value="leche">
  </main>`;

/**
 * The tag tells where the focus is: INPUT in the search, BODY once that input is gone.
 */
const comoEsta = () => [
  document.querySelector('[aria-selected=true]')?.textContent,
  document.querySelector('.sel-btn')?.textContent,
  document.querySelector('input')?.value,
  document.activeElement?.tagName,
];

function obedecer({ target }: Event): void {
  const boton = target as HTMLElement;
  if (boton.matches('[aria-selected]'))
    for (const una of document.querySelectorAll('[aria-selected]'))
      una.setAttribute('aria-selected', String(una === boton));
  if (boton.matches('.sel-btn'))
    document.body.insertAdjacentHTML('beforeend', '<b class="sel-op">Todas</b><b class="sel-op">Lácteos</b>');
  if (boton.matches('.sel-op')) {
    document.querySelector('.sel-btn')!.textContent = boton.textContent;
    for (const opcion of document.querySelectorAll('.sel-op')) opcion.remove();
  }
}

it('al terminar, la pestaña, el filtro y lo que se buscaba, con el cursor, siguen como la persona los tenía', async () => {
  document.body.innerHTML = PAGINA;
  document.body.addEventListener('click', obedecer);
  document.querySelector('input')!.focus();
  const antes = comoEsta();
  const regresar = recordarPagina();
  expect(comoEsta()).toEqual(['Promociones', 'Lácteos', '', 'INPUT']);

  // Lo que hace un recorrido.
  document.querySelector<HTMLElement>('[data-guia=tab-productos]')!.click();
  document.querySelector<HTMLElement>('.sel-btn')!.click();
  document.querySelector<HTMLElement>('.sel-op')!.click();
  // Su pestaña se quita con el buscador, y al volver es otro.
  document.querySelector('input')!.replaceWith(document.querySelector('input')!.cloneNode());
  // The search is still empty because cloning an input copies its current value, not just the
  // «leche» of its attribute.
  expect(comoEsta()).toEqual(['Productos', 'Todas', '', 'BODY']);

  // Awaited only after the timers run: the undo pauses on fake timers, so awaiting it here would
  // hang.
  const listo = regresar();
  await vi.runAllTimersAsync();
  await listo;
  document.body.removeEventListener('click', obedecer);
  expect(comoEsta()).toEqual(antes);
});
