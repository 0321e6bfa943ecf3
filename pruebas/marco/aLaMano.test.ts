/*
 * Checks, with real clicks and keys, that things on screen do not get in each other's way: open
 * panels, a waiting update, a long list of providers and large type. The two tables hold their
 * steps as functions that receive the page, and the test after each table opens the program anew
 * for every row and goes to the counter before running them. A row passes when the expected text
 * appears or when the chosen element is wholly visible.
 */
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { prueba } from '../ayudas/prueba.ts';
import { irASeccion } from '../ayudas/teclado.ts';
import { ENTRE_TECLAS_MS } from '../ayudas/teclas.ts';

declare const tiendaDelBanco: () => ValorTienda | null;

const REFRESCO = '7501055310241';

/**
 * A plain string matches any part of the button's name, ignoring case; callers that need more
 * precision pass a pattern or ask for an exact name themselves.
 */
const boton = (pagina: Page, name: string | RegExp) => pagina.getByRole('button', { name });

/**
 * Leaves two sheets in the PDF, which the renaming case needs: with a single one, the first and
 * the last Opciones would be the same button.
 */
async function armarDosHojas(pagina: Page): Promise<void> {
  await boton(pagina, 'Reportes').click();
  await boton(pagina, 'Exportar a PDF').click();
  await pagina.getByRole('tab', { name: 'Exportación avanzada' }).click();
  for (const seccion of ['Ventas', 'Gastos']) {
    await pagina.getByRole('button', { name: seccion, exact: true }).click();
    await boton(pagina, 'Cifras').click();
    await boton(pagina, 'Agregar al PDF').click();
    // Goes back to where the sections are chosen, so the next turn of the loop finds its button.
    await pagina.locator('.taller-barra').getByRole('button', { name: 'Exportación avanzada' }).click();
  }
}

/** Lo que se abre, lo que se toca a un lado sin cerrarlo antes, y lo que tiene que aparecer. */
const CASOS: [string, (pagina: Page) => Promise<void>, (pagina: Page) => Promise<void>, string][] = [
  [
    'la ayuda del mostrador',
    (pagina) => boton(pagina, 'Ayuda').click(),
    async (pagina) => {
      await boton(pagina, 'Agregar uno').click();
      await boton(pagina, /^Cobrar/).click();
    },
    'Paga con',
  ],
  [
    'el nombre de una hoja que se está cambiando',
    async (pagina) => {
      await armarDosHojas(pagina);
      await boton(pagina, 'Opciones').first().click();
      await pagina.getByText('Cambiar el nombre').click();
    },
    (pagina) => boton(pagina, 'Opciones').last().click(),
    'Cambiar el nombre',
  ],
];

// The first item of each row only fills the %s of the title, so it is skipped here.
prueba.for(CASOS)('%s no estorba a lo de al lado', async ([, abrirlo, tocar, aparece], { abrir }) => {
  const caja = await abrir({ banco: 'abierta' });
  const { pagina } = caja;
  await pagina.keyboard.press('1');
  await pagina.getByLabel('Buscar producto').waitFor();
  await caja.escanear(REFRESCO);
  await abrirlo(pagina);
  // Nothing is closed before this step. If what abrirlo opened covered the target, the click would
  // wait for it and time out.
  await tocar(pagina);
  await pagina.getByText(aparece).waitFor();
});

prueba('una versión nueva que espera no tapa la sección', async ({ abrir }) => {
  const anfitrion = join(import.meta.dirname, 'conActualizacion.cjs');
  const caja = await abrir({ banco: 'abierta', anfitrion });
  await caja.medir(775, 507);
  await caja.pagina.getByText('Nueva actualización').waitFor();
  // A trial click makes all the checks of a real one, including that nothing covers the button,
  // but does not press it.
  await boton(caja.pagina, 'Empezar').click({ trial: true });
});

prueba('entre muchos proveedores, el buscador es tan alto como con uno', async ({ abrir }) => {
  const { pagina } = await abrir({ banco: 'abierta' });
  // The function itself is sent to the page and 24 becomes its argument.
  await pagina.evaluate(deberles, 24);
  await pagina.keyboard.press('F8');
  await boton(pagina, 'Pago a un proveedor').click();
  const buscador = pagina.getByLabel('Buscar proveedor por nombre');
  const alto = () => buscador.evaluate((campo) => campo.clientHeight);
  const conTodos = await alto();
  await buscador.fill('Proveedor 24');
  // Waits for the list to shrink to one before measuring again; otherwise both heights could be
  // taken with the full list. The last number is used because Proveedor 2 is also part of
  // Proveedor 20 to 24.
  await expect.poll(() => boton(pagina, /^Proveedor/).count()).toBe(1);
  expect(conTodos).toBe(await alto());
});

/**
 * Runs inside the page, so it can only use its argument and the page's globals. Each provider gets
 * one unpaid purchase of 10 of the same product, which leaves money owed to all of them.
 */
function deberles(cuantos: number): void {
  const tienda = tiendaDelBanco()!;
  const { id: productoId } = tienda.productos[0]!;
  for (let i = 1; i <= cuantos; i++) {
    const { id } = tienda.altaProveedor({ nombre: `Proveedor ${i}` })!;
    tienda.reabastecer(productoId, { unidades: 1, totalPagado: 10, proveedorId: id, pagado: false });
  }
}

async function abrirOtroTicket(pagina: Page): Promise<void> {
  await boton(pagina, 'Agregar, crear o reemplazar ticket').click();
  await pagina.getByText('Ticket nuevo', { exact: true }).click();
}

/** Lo que se hace, empezando en el mostrador, y lo que después se tiene que ver entero. */
const A_LA_VISTA: [string, (pagina: Page) => Promise<void>, string][] = [
  [
    'la última respuesta de la ayuda',
    async (pagina) => {
      await boton(pagina, 'Ayuda').click();
      await boton(pagina, 'Teclas que ahorran tiempo').click();
    },
    '.ayuda li > p',
  ],
  [
    'lo que se busca con dos tickets',
    async (pagina) => {
      await abrirOtroTicket(pagina);
      await pagina.keyboard.type('coca', { delay: ENTRE_TECLAS_MS });
    },
    '[data-marcada="fuerte"]',
  ],
  [
    'lo que se toca del ticket que espera, aunque se despliegue',
    async (pagina) => {
      await abrirOtroTicket(pagina);
      await pagina.getByRole('heading', { name: 'Ticket 1' }).click();
      // With two tickets on screen there may be several of these buttons; the last one is wanted.
      await boton(pagina, 'Agregar, crear o reemplazar ticket').last().click();
    },
    '.tk-menu',
  ],
  [
    'el nombre de un tema del Manual',
    async (pagina) => {
      await irASeccion(pagina, 'manual');
      const temas = pagina.locator('.manual-tema');
      await temas.first().click();
      await temas.getByText('Configuración y aparatos').scrollIntoViewIfNeeded();
    },
    '.manual-tema-t:text("Configuración y aparatos")',
  ],
];

prueba.for(A_LA_VISTA)('con la letra grande se ve %s', async ([, hacer, lugar], { abrir }) => {
  const caja = await abrir({ banco: 'abierta' });
  const { pagina } = caja;
  // Lo que queda de la ventana de siempre después de cuatro Ctrl y +.
  await caja.medir(849, 555);
  await pagina.keyboard.press('1');
  await pagina.getByLabel('Buscar producto').waitFor();
  await hacer(pagina);
  // The locator must match exactly one element, since evaluate fails when there are several; keep
  // that in mind when choosing a selector for the table.
  const seVeEntero = () =>
    pagina.locator(lugar).evaluate(async (cosa) => {
      // An observer reports once as soon as it starts observing, so the promise resolves without
      // any scrolling. There is one target, hence one entry.
      const [vista] = await new Promise<IntersectionObserverEntry[]>((ver) => {
        new IntersectionObserver(ver).observe(cosa);
      });
      // Lo que todavía se despliega mide menos que lo que dice.
      const cabe = cosa.clientHeight >= cosa.scrollHeight && cosa.clientWidth >= cosa.scrollWidth;
      // The 0.99 forgives a sliver: a box 200 pixels tall with 1 cut off gives 0.995 and passes,
      // with 4 cut off gives 0.98 and does not.
      return cabe && vista!.intersectionRatio > 0.99;
    });
  // Asked again and again because menus and scrolling take a moment to settle.
  await expect.poll(seVeEntero, { timeout: 5000 }).toBe(true);
});
