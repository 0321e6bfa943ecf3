/*
 * Checks the guided tours and the Manual's explanations in a real page: that they reach their end,
 * leave the shop as it was, keep input away from it while they run, and start by themselves at the
 * right moment. Tests of whole runs go through recorrer, which compares the shop before and after.
 * Those that interrupt a tutorial start made-up steps with enMarcha, act while a long phrase is
 * being said, and then compare or look at the screen. The last two start from a fresh program and
 * follow the first visit to a section.
 */
import type { Page } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, it } from 'vitest';
import type { Dispositivo } from '../../src/base/tipos/accesos.ts';
import { TEMA_VENTAS } from '../../src/manual/explicaciones/ventas.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { FRASE_DE_REGRESO, fraseDeIda } from '../../src/tutoriales/comunes/idaYRegreso.ts';
import { buscado, clicEn, enVentana, escribirEn } from '../../src/tutoriales/pasos/armar.ts';
import type { PasoDeTutorial } from '../../src/tutoriales/pasos/tipos.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor, irASeccion } from '../ayudas/teclado.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';
import { aceptarDocumentos } from '../marco/ayudas.ts';
import {
  abrirComo,
  empezarExplicacion,
  entrarA,
  loQueCambio,
  type Persona,
  recorrer,
  retratarTienda,
  type Tienda,
} from './recorrer.ts';

declare const tiendaDelBanco: () => ValorTienda;
/**
 * Exists in the page, where the sound test stores the player. It has to be var: let or const would
 * not add the name to the type of globalThis.
 */
declare global {
  var reproductorDeLaPrueba: HTMLMediaElement | undefined;
}

// Todos, en todas las tiendas y con todas las personas: npm run recorrer.
it.each<[Tienda, Persona, boolean]>([
  ['demostración', 'dueño', false],
  ['vacía', 'empleado', true],
])('un recorrido llega a su final sin dejar nada: %s, %s', async (tienda, persona, repetir) => {
  const programa = await abrirComo(tienda, persona);
  const { frases, fallas } = await recorrer(programa, 'pos', { repetir });
  await programa.cerrar();
  expect(fallas).toEqual([]);
  // recorrer returns two empty lists when the person can't enter the section, so having no
  // failures proves nothing unless many phrases were also said.
  expect(frases.length).toBeGreaterThan(25);
});

it('una explicación del Manual va a su sección, la enseña y regresa; con la caja cerrada dice por qué no', async () => {
  const cambio = TEMA_VENTAS.tutoriales.find(({ id }) => id === 'cambio')!;
  for (const [tienda, termina, dice] of [
    ['vacía', 'manual', 'billete de doscientos'],
    ['caja cerrada', 'pos', 'la caja tiene que estar abierta'],
  ] as const) {
    // The same explanation is run twice: with the till open it gives its example and ends back in
    // the Manual, and with it closed it stays at the counter after saying why.
    const programa = await abrirComo(tienda, 'empleado');
    const { frases, fallas } = await recorrer(programa, cambio);
    const pagina = await programa.pagina.locator('.page').getAttribute('data-pagina');
    await programa.cerrar();
    expect(fallas).toEqual([]);
    expect(frases.join(' ')).toContain(dice);
    expect(pagina).toBe(termina);
  }
});

it('con dos tickets en la pantalla enseña en el que está vacío, y no toca la venta del otro', async () => {
  const programa = await abrirComo('demostración', 'dueño');
  const { pagina } = programa;
  await entrarA(pagina, 'pos');
  await pagina.evaluate(() => {
    const { productosEnVenta, agregar, agregarTicket } = tiendaDelBanco();
    // The stock has to be above the five pieces added, and the product sold by the piece, so that
    // 5 is a figure the tour could visibly disturb. agregarTicket then leaves this sale waiting
    // behind an empty ticket.
    agregar(productosEnVenta.find(({ granel, stock }) => !granel && stock > 5)!, 5);
    agregarTicket();
  });
  const cantidad = TEMA_VENTAS.tutoriales.find(({ id }) => id === 'cantidad')!;
  // Al terminar todo vuelve: lo que importa es lo que se ve mientras.
  const delOtro = new Set<number | undefined>();
  // The set gathers what the waiting ticket showed at the end of each step. Ending as [5] means
  // that it held five every time; a changed quantity or a missing ticket, read as undefined, would
  // add a second value.
  const { fallas } = await recorrer(programa, cantidad, {
    async alTerminarPaso() {
      delOtro.add(await pagina.evaluate(() => tiendaDelBanco().espera.at(-1)?.lineas[0]?.cantidad));
    },
  });
  await programa.cerrar();
  expect(fallas).toEqual([]);
  expect([...delOtro]).toEqual([5]);
});

const PRODUCTO = buscado('.plist .prow[data-muestra]');
const FILTRO = '.pos [aria-label="Categoría"]';
/**
 * Keeps the tutorial on one step long enough for a test to act before it moves on by itself.
 */
const LARGO = 'Y aquí me quedo hablando un buen rato, para que dé tiempo de hacer de todo. '.repeat(9);

/** Deja la ventana de cobro abierta, con cien pesos escritos: un Enter la cobraría. */
const HASTA_EL_COBRO: PasoDeTutorial[] = [
  {
    di: 'Agrego.',
    marca: 'agregue',
    deshaz: [{ clic: '.venta-lista [aria-label^="Quitar "]:not([aria-label="Quitar uno"])' }],
    durante: [clicEn(0, PRODUCTO)],
  },
  { di: 'Cobro.', durante: [clicEn(0, '.venta-cobrar')] },
  { di: LARGO, durante: [escribirEn(0, enVentana('[aria-label="Monto recibido"]'), '100')] },
];
/** Con los cien ya escritos hay cambio. */
const COBRANDO = '.pago-monto.cifra:not(:has-text("$0.00"))';
/**
 * Opens the category list and leaves it open while the long phrase lasts.
 */
const HASTA_LA_LISTA: PasoDeTutorial[] = [{ di: LARGO, durante: [clicEn(0, FILTRO)] }];

/**
 * Returns while the tutorial is still running. empezarExplicacion doesn't wait for its end, so
 * seeing listo is what tells the test that the steps got as far as it needs. The steps cross to
 * the page as JSON and must be plain data.
 */
async function enMarcha(pagina: Page, pasos: PasoDeTutorial[], listo: string): Promise<void> {
  await empezarExplicacion(pagina, { id: 'prueba', titulo: 'Prueba', palabras: '', sinVolver: true, pasos });
  await pagina.locator(listo).waitFor();
}

// These tests share one program and one earlier snapshot, so each has to end its tutorial and
// leave the shop as it found it. The one that closes the session has to stay last, because the
// others need that session.
describe('mientras corre un tutorial', () => {
  let programa: Programa;
  let pagina: Page;
  let antes: Record<string, string>;
  beforeAll(async () => {
    programa = await abrirComo('demostración', 'empleado');
    pagina = programa.pagina;
    await entrarA(pagina, 'pos');
    antes = await pagina.evaluate(retratarTienda);
  });
  afterAll(() => programa.cerrar());

  // Ends the tutorial the way a person would and lists what differs from the first snapshot. The
  // pause gives closing windows time to go, so they aren't counted as a change.
  const alTerminar = async () => {
    await pagina.keyboard.press('Escape');
    await pagina.locator('.tut-capa').waitFor({ state: 'detached' });
    await pagina.waitForTimeout(500);
    return loQueCambio(antes, await pagina.evaluate(retratarTienda));
  };
  // Starting an explanation empties this list, so it holds the failures of the latest run.
  const tuvoError = () => pagina.evaluate(() => globalThis.__tutFallas ?? []);

  it('lo que se teclea, se pega o se pasa por el lector no llega a la tienda', async () => {
    await enMarcha(pagina, HASTA_EL_COBRO, COBRANDO);
    const monto = pagina.getByLabel('Monto recibido');
    await pagina.keyboard.type('5');
    await pagina.keyboard.press('Control+V');
    // The dangerous key: with 100 already written, an Enter that got through would charge the sale
    // and empty the ticket.
    await pagina.keyboard.press('Enter');
    await programa.escanear(PRODUCTOS_DEMO.find(({ codigo }) => codigo)!.codigo!);
    await pagina.getByText('Ese código no entró: termina primero con «').waitFor();
    // Still 100, without the typed 5 or anything pasted, and one line in the ticket, so the
    // scanned product wasn't added either.
    expect(await monto.inputValue()).toBe('100');
    expect(await pagina.evaluate(() => tiendaDelBanco().carrito.length)).toBe(1);
    expect(await alTerminar()).toEqual([]);
    expect(await tuvoError()).toEqual([]);
  });

  it('una lista abierta queda debajo del velo, y sigue abierta aunque se toque la pantalla o "Pausa"', async () => {
    await enMarcha(pagina, HASTA_LA_LISTA, '.cu-rejilla');
    const opcion = (await pagina.locator('.cu-op').nth(3).boundingBox())!;
    // A raw click at the option's position. A click through the locator would wait for the option
    // itself to receive it, which can't happen under the veil.
    await pagina.mouse.click(opcion.x + 10, opcion.y + 10);
    await pagina.getByRole('button', { name: 'Pausa' }).click();
    await pagina.getByRole('button', { name: 'Continuar' }).click();
    expect(await pagina.locator('.cu-op').count()).toBeGreaterThan(3);
    expect(await pagina.locator(FILTRO).innerText()).toBe('Todas las categorías');
    expect(await alTerminar()).toEqual([]);
  });

  // The actions are functions because this table is built before beforeAll runs, when pagina and
  // programa have no value yet.
  it.each<[string, () => Promise<void>]>([
    ['toca la pantalla', () => pagina.mouse.click(300, 300)],
    ['pasa un código', () => programa.escanear('7501055310555')],
  ])('quien %s ve con qué se termina, y ya no se esconde', async (_que, hacer) => {
    await enMarcha(pagina, [{ di: 'Hola.' }, { di: LARGO }, { di: `Sigo. ${LARGO}` }], '[data-tenue]');
    const terminar = pagina.locator('.tut-salir');
    // Lejos de la barra, que con el puntero encima se ve completa.
    await pagina.mouse.move(300, 300);
    // First it has to be hidden; otherwise seeing it after the touch would prove nothing.
    await terminar.waitFor({ state: 'hidden' });
    await hacer();
    await terminar.waitFor();
    // The next step is where it could hide again, so the check is repeated there.
    await pagina.keyboard.press('ArrowRight');
    await pagina.getByText('Sigo.').waitFor();
    expect(await terminar.isVisible()).toBe(true);
    await alTerminar();
  });

  it('quien la toca desde la primera frase tampoco deja de verlo', async () => {
    await enMarcha(pagina, [{ di: LARGO }, { di: `Sigo. ${LARGO}` }], '.tut-texto');
    await pagina.mouse.click(300, 300);
    await pagina.keyboard.press('ArrowRight');
    await pagina.getByText('Sigo.').waitFor();
    // Here the touch comes before the controls have dimmed, and they must not dim in the following
    // step either.
    expect(await pagina.locator('[data-tenue]').count()).toBe(0);
    await alTerminar();
  });

  it('si la sesión se cierra o algo tapa la tienda, termina', async () => {
    await enMarcha(pagina, HASTA_EL_COBRO, COBRANDO);
    // Como lo hace la nube cuando al empleado le quitan el acceso.
    await pagina.evaluate(() => tiendaDelBanco().cerrarSesion());
    // No Escape is pressed: closing the session has to be enough to remove the tutorial, and the
    // product it had added must be gone from the ticket.
    await pagina.locator('.tut-capa').waitFor({ state: 'detached' });
    expect(await pagina.evaluate(() => tiendaDelBanco().carrito)).toEqual([]);
  });
});

it('cada frase suena con su grabación, o dura lo que se tarda en leerla, y obedece a la pausa y a las flechas', async () => {
  const programa = await abrirComo('demostración', 'dueño');
  const { pagina } = programa;
  await pagina.evaluate(() => {
    const { play } = HTMLMediaElement.prototype;
    // Keeps hold of whichever player is used, even one that was never placed in the document. It
    // needs a function, not an arrow, to receive the player as this, and it still calls the real
    // play so that the sound advances.
    HTMLMediaElement.prototype.play = function () {
      globalThis.reproductorDeLaPrueba = this;
      return play.call(this);
    };
  });
  const loQueSuena = () =>
    pagina.evaluate(() => {
      // Before anything has played, paused is undefined, so the answer is null. Requiring some
      // time elapsed rules out a player that was told to start but hasn't begun.
      const { src, paused, currentTime } = globalThis.reproductorDeLaPrueba ?? {};
      return paused === false && currentTime! > 0 ? src : null;
    });
  const seDice = (frase: string) => pagina.locator('.tut-texto', { hasText: frase }).waitFor();
  const SIN_GRABAR = 'Esta frase nadie la ha grabado.';
  const pasos = [fraseDeIda('pos'), FRASE_DE_REGRESO, SIN_GRABAR].map((di) => ({ di, foco: null }));

  await enMarcha(pagina, pasos, '.tut-texto');
  await expect.poll(loQueSuena).toContain('.ogg');
  const primera = await loQueSuena();
  await pagina.keyboard.press('Space');
  await expect.poll(loQueSuena).toBeNull();
  await pagina.keyboard.press('Space');
  // The same address as before the pause, so it resumed its own phrase and didn't skip to the
  // next.
  await expect.poll(loQueSuena).toBe(primera);

  await pagina.keyboard.press('ArrowRight');
  await seDice(FRASE_DE_REGRESO);
  // Silence would pass this line too, since null isn't the first recording; the next line asks for
  // a real one.
  await expect.poll(loQueSuena).not.toBe(primera);
  await expect.poll(loQueSuena).toContain('.ogg');
  await pagina.keyboard.press('ArrowLeft');
  await expect.poll(loQueSuena).toBe(primera);

  await pagina.keyboard.press('ArrowRight');
  await seDice(FRASE_DE_REGRESO);
  await pagina.keyboard.press('ArrowRight');
  await seDice(SIN_GRABAR);
  expect(await loQueSuena()).toBeNull();
  // Nobody ends it: the unrecorded phrase runs out by itself and the tutorial closes.
  await pagina.locator('.tut-capa').waitFor({ state: 'detached' });
  await programa.cerrar();
});

it('después de una falla no vuelve lo que el tutorial había escrito', async () => {
  const programa = await abrirComo('demostración', 'dueño');
  await entrarA(programa.pagina, 'pos');
  await enMarcha(programa.pagina, HASTA_EL_COBRO, COBRANDO);
  // Lo que se guarda para volver tarda un momento en escribirse.
  await programa.pagina.waitForTimeout(1000);
  await programa.tumbarPagina();
  // Taken from programa after the crash, so the checks look at the page it holds now.
  const { pagina } = programa;
  await pagina.getByText('Tarvi se recuperó de una falla').waitFor();
  // The tutorial had a product in the ticket and the payment window open. Neither may come back
  // with the recovery, or the person would find a sale they never made.
  expect(await pagina.evaluate(() => tiendaDelBanco().carrito)).toEqual([]);
  expect(await pagina.locator('.scrim').count()).toBe(0);
  await programa.cerrar();
});

// One long visit in which the order matters: whether a tour starts depends on which ones were
// already heard. Each part first shows a case where it must stay quiet, then leaves and returns to
// see that the tour was postponed and not lost.
prueba('la primera vez que alguien entra a una sección, su recorrido empieza solo', async ({ abrir }) => {
  const caja = await abrir();
  const { pagina } = caja;
  const callar = (si: boolean) =>
    pagina.evaluate((callados) => {
      globalThis.__TARVI_SIN_TOURS = callados;
    }, si);
  /** Con la máquina ocupada tarda más de lo que espera un recorrido: mientras, ninguno empieza. */
  const antesDeQueEmpiece = async (hacer: () => Promise<void>) => {
    await callar(true);
    await hacer();
    await callar(false);
  };
  const titulo = pagina.locator('.tut-marca');
  const terminar = async () => {
    await pagina.keyboard.press('Escape');
    await titulo.waitFor({ state: 'detached' });
  };
  await callar(false);
  await aceptarDocumentos(pagina);
  await expect.poll(() => titulo.allInnerTexts()).toEqual(['Bienvenido a Tarvi']);
  await terminar();
  // De las demás se sale y se regresa por el resumen, que ya se oyó: otra empezaría el suyo.

  // Quien busca algo quiere verlo, no que se lo tapen: ni mientras escribe ni a donde llegó.
  const buscador = pagina.getByLabel('Buscar en todo el sistema');
  await antesDeQueEmpiece(async () => {
    await irASeccion(pagina, 'inventario');
    await buscador.pressSequentially('fiado');
  });
  // A fixed wait, because checking for absence at once would pass before a tour had time to
  // appear.
  await pagina.waitForTimeout(2500);
  await buscador.press('Enter');
  await pagina.locator('.page[data-pagina="fiado"]').waitFor();
  await pagina.waitForTimeout(2500);
  expect(await titulo.count()).toBe(0);
  await irASeccion(pagina, 'resumen');
  await irASeccion(pagina, 'fiado');
  await expect.poll(() => titulo.allInnerTexts()).toEqual(['Tutorial · Fiado']);
  await terminar();
  // Quien llegó a escribir algo ya está en lo suyo, aunque termine: será la próxima vez.
  await antesDeQueEmpiece(async () => {
    await irASeccion(pagina, 'inventario');
    const busqueda = pagina.getByLabel('Buscar producto por nombre o código');
    await busqueda.press('c');
    // The field ends up empty again, so what holds the tour back is having typed, not the text
    // that remains.
    await busqueda.press('Backspace');
  });
  await pagina.waitForTimeout(2500);
  expect(await titulo.count()).toBe(0);
  await irASeccion(pagina, 'resumen');
  await irASeccion(pagina, 'inventario');
  await expect.poll(() => titulo.allInnerTexts()).toEqual(['Tutorial · Inventario']);
  await terminar();
  // El que ya se oyó solo vuelve con su botón.
  await irASeccion(pagina, 'fiado');
  await pagina.waitForTimeout(2500);
  expect(await titulo.count()).toBe(0);
  await pagina.getByRole('button', { name: 'Tutorial' }).click();
  await expect.poll(() => titulo.allInnerTexts()).toEqual(['Tutorial · Fiado']);
  await terminar();

  // Quien detiene una explicación en una sección que no conocía no quiere que le sigan hablando.
  await irASeccion(pagina, 'manual');
  // Arriving at the Manual starts its own tour, which has to be closed before an explanation can
  // be chosen.
  await titulo.waitFor();
  await terminar();
  await pagina.getByRole('button', { name: 'Proveedores y compras' }).click();
  await pagina.locator('.manual-tut', { hasText: 'En Abastecimiento' }).first().click();
  await pagina.locator('.page[data-pagina="abastecimiento"]').waitFor();
  await terminar();
  // The explanation led to a section not visited before. Stopping it there must not bring on that
  // section's own tour, which is left for the next visit.
  await pagina.waitForTimeout(2500);
  expect(await titulo.count()).toBe(0);
  await irASeccion(pagina, 'fiado');
  await irASeccion(pagina, 'abastecimiento');
  await expect.poll(() => titulo.allInnerTexts()).toEqual(['Tutorial · Abastecimiento']);
  await terminar();

  // Con un cliente en el mostrador, ni encima de su cambio.
  await antesDeQueEmpiece(async () => {
    await irASeccion(pagina, 'pos');
    await conCursor(pagina.getByLabel('Buscar producto'));
    await caja.escanear('7501055310555');
    await pagina.getByText('1 producto', { exact: true }).waitFor();
    // Leaves with a product in the ticket, so that coming back is a first visit in the middle of a
    // sale with tours allowed.
    await irASeccion(pagina, 'resumen');
  });
  await irASeccion(pagina, 'pos');
  await pagina.getByRole('button', { name: 'Cobrar' }).click();
  await conCursor(pagina.getByLabel('Monto recibido'));
  await caja.teclear('200');
  await pagina.locator('.tk-cambio').waitFor();
  await pagina.waitForTimeout(4000);
  expect(await titulo.count()).toBe(0);
  await irASeccion(pagina, 'manual');
  await irASeccion(pagina, 'pos');
  await expect.poll(() => titulo.allInnerTexts()).toEqual(['Tutorial · Punto de venta']);
});

prueba(
  'a una computadora nueva primero se le pone nombre, aunque la nube tarde, y luego empieza el recorrido',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
    nube.escribir(`${ruta}/dispositivos/otra`, { nombre: 'Mostrador', creado: new Date() });
    const { pagina } = await abrirCaja({ nombre: null });
    // A promise runs its function at once, so contestar is already the real one when it is called
    // further down.
    let contestar = () => {};
    const contesta = new Promise<void>((listo) => {
      contestar = listo;
    });
    await pagina.route('**/Listen/channel*', async (pregunta) => {
      // Holds back just the requests that mention dispositivos; the others go on, so the rest of
      // the shop loads normally while the list of computers is late.
      if (pregunta.request().postData()?.includes('dispositivos')) await contesta;
      await pregunta.continue();
    });
    await pagina.evaluate(() => {
      globalThis.__TARVI_SIN_TOURS = false;
    });
    await aceptarDocumentos(pagina);
    const titulo = pagina.locator('.tut-marca');
    await pagina.waitForTimeout(2500);
    // With that answer still pending, the welcome tour must not get ahead of the question about
    // the name.
    expect(await titulo.count()).toBe(0);
    contestar();
    await pagina.getByLabel('Nombre de esta computadora').waitFor();
    await pagina.keyboard.type('Caja de atrás');
    await pagina.keyboard.press('Enter');
    await expect.poll(() => titulo.allInnerTexts()).toEqual(['Bienvenido a Tarvi']);
    const nombres = nube.leerTodos<Dispositivo>(`${ruta}/dispositivos`).map(({ nombre }) => nombre);
    // The computer already registered keeps its name and the new one is added after it.
    expect(nombres).toEqual(['Mostrador', 'Caja de atrás']);
  },
);
