import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from './programa.ts';
import { ENTRE_ENTERS_MS } from './teclas.ts';

declare const tiendaDelBanco: () => ValorTienda | null;

/** Quien no toca el ratón espera a que el cursor llegue. */
export const conCursor = (campo: Locator) =>
  expect.poll(() => campo.evaluate((suyo) => suyo === document.activeElement)).toBe(true);

/** Lo que un lector de pantalla diría que tiene el foco. */
export const enfocado = (pagina: Page): Promise<string> =>
  pagina.evaluate(() => {
    const foco = document.activeElement;
    const etiqueta = foco instanceof HTMLInputElement ? foco.labels?.[0]?.textContent : null;
    return (foco?.ariaLabel ?? etiqueta ?? foco?.textContent ?? '').trim();
  });

/** Quien recorre la pantalla ve a dónde llegó antes de seguir. Una fecha tiene varios lugares adentro. */
export async function pasarCon(pagina: Page, tab = 'Tab'): Promise<void> {
  const antes = await pagina.evaluateHandle(() => document.activeElement);
  await pagina.keyboard.press(tab);
  await pagina.waitForFunction(
    (campo) => document.activeElement !== campo || campo?.matches('[type="date"]'),
    antes,
  );
}

const TABS_DE_MAS = 80;

/** Con Tab, hasta lo que empiece así. */
export async function llegarA(pagina: Page, nombre: string, tab = 'Tab'): Promise<void> {
  const vistos = [await enfocado(pagina)];
  while (!vistos.at(-1)?.toLowerCase().startsWith(nombre.toLowerCase())) {
    if (vistos.length > TABS_DE_MAS)
      throw new Error(`Con el teclado no se llega a "${nombre}". Se pasó por: ${vistos.join(' · ')}`);
    await pasarCon(pagina, tab);
    vistos.push(await enfocado(pagina));
  }
}

/** En el mostrador, el cursor solo espera a quien va de botón en botón: sin Tab vuelve al buscador antes de la tecla. */
export async function enCaminoAlBoton(pagina: Page): Promise<void> {
  if (await pagina.locator('.buscador-input').count()) await pasarCon(pagina);
}

/** Enter en algo que ya se vio. */
export async function darEnter(donde: Locator): Promise<void> {
  await donde.waitFor();
  await donde.page().waitForTimeout(ENTRE_ENTERS_MS);
  await donde.press('Enter');
}

/** El botón que dice eso, de la ventana de encima. */
export async function apretar(pagina: Page, nombre: string | RegExp): Promise<void> {
  await enCaminoAlBoton(pagina);
  await darEnter(pagina.getByRole('button', { name: nombre, exact: true }).last());
}

/** Un Enter en lo que se acaba de abrir. */
export async function contestar(pagina: Page): Promise<void> {
  await pagina.waitForTimeout(ENTRE_ENTERS_MS);
  await pagina.keyboard.press('Enter');
}

/** En el campo donde ya está el cursor; cada renglón pasa al siguiente. */
export async function llenar(caja: Programa, campo: string, ...renglones: string[]): Promise<void> {
  await conCursor(caja.pagina.getByLabel(campo));
  await caja.teclear(...renglones);
}

/** En un campo al que el cursor no llega solo, en lugar de lo que tuviera. */
export async function corregir(caja: Programa, campo: string, ...renglones: string[]): Promise<void> {
  await caja.pagina.getByLabel(campo).focus();
  await caja.pagina.keyboard.press('Control+A');
  await caja.teclear(...renglones);
}

/** Con las flechas, hasta la opción que dice eso. */
export async function elegirDeLista(pagina: Page, lista: string, opcion: string): Promise<void> {
  await darEnter(pagina.getByRole('combobox', { name: lista }));
  const marcada = pagina.locator('.sel-op[data-marcada]', { hasText: opcion });
  while (!(await marcada.count())) await pagina.keyboard.press('ArrowDown');
  await contestar(pagina);
}

export async function irASeccion(pagina: Page, id: string): Promise<void> {
  await enCaminoAlBoton(pagina);
  // Enter, en el mostrador, cobra.
  await pagina.locator(`.rail [data-modulo="${id}"]`).press('Space');
  await pagina.locator(`.page[data-pagina="${id}"]`).waitFor();
}

/** La última ventana terminó de irse, y quien la cerró ya vio qué queda. */
export async function sinVentanas(pagina: Page): Promise<void> {
  await pagina.waitForFunction(() => !document.querySelector('.scrim'));
  await pagina.waitForTimeout(ENTRE_ENTERS_MS);
}

/** En el buscador de una ventana que acaba de abrirse; con varios, los junta y sigue. */
export async function escanearEnVentana(caja: Programa, ...codigos: string[]): Promise<void> {
  const { pagina } = caja;
  await conCursor(pagina.getByRole('dialog').getByLabel('Buscar producto'));
  if (codigos.length > 1) await pagina.getByRole('switch').press('Space');
  for (const codigo of codigos) await caja.escanear(codigo);
  if (codigos.length > 1) await pagina.keyboard.press('Control+Enter');
}

/** Recién abierta, la tienda ya cobra, pero lo demás espera a que lleguen todos sus datos. */
export const conSusDatos = ({ pagina }: Programa) =>
  pagina.waitForFunction(() => tiendaDelBanco()?.llegando === false);
