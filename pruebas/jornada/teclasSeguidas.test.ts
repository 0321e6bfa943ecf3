import { describe, expect } from 'vitest';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor, contestar, enCaminoAlBoton, irASeccion } from '../ayudas/teclado.ts';
import { ENTRE_ENTERS_MS, teclearSinMirar } from '../ayudas/teclas.ts';

declare const tiendaDelBanco: () => ValorTienda;

const SPRITE = '7501055310555';

/** Cuántas veces más lenta es la computadora. */
const LENTITUDES = [1, 4];
/** De la tecla que abre la ventana a lo que se teclea ahí. */
const TRAS_LA_PRIMERA_MS = [20, 60, 120];
/** Cada vez abre un programa: con todas las esperas toma un buen rato, y tiene su orden. */
const CON_TODAS = process.env.TODAS_LAS_ESPERAS === 'si';
const PLAZO_MS = 60_000;

interface Fila {
  /** De corrido, desde la tecla que abre la ventana. */
  teclas: string;
  /** Lo que tiene que quedar en cada campo, o lo que la tienda guardó. */
  queda: Readonly<Record<string, unknown>>;
  /** Cómo está la tienda antes de la primera tecla, si no es lo de siempre: en el mostrador, con la caja abierta. */
  desde?: string;
}

/** Quien ya vio qué hizo su Enter. */
const respirar = ({ pagina }: Programa) => pagina.waitForTimeout(ENTRE_ENTERS_MS);

async function conUnProducto(caja: Programa): Promise<void> {
  await caja.escanear(SPRITE);
  await caja.pagina.getByText('1 producto', { exact: true }).waitFor();
  await respirar(caja);
}

async function conUnoALaVista(caja: Programa): Promise<void> {
  // Con la máquina ahogada, el mostrador recupera su cursor antes de que se apriete el botón.
  await caja.pagina.locator('.rail [data-modulo="inventario"]').click();
  await caja.pagina.locator('.inv-tabla').waitFor();
  await caja.escanear(SPRITE);
  await caja.pagina.locator('.inv-enter').waitFor();
  await respirar(caja);
}

const CAJA_CERRADA = 'con la caja cerrada';
const QUESO_OAXACA = 'l3';

const ANTES: Readonly<Record<string, (caja: Programa) => Promise<unknown>>> = {
  [CAJA_CERRADA]: ({ pagina }) => pagina.getByRole('button', { name: 'Abrir caja' }).waitFor(),
  'en el inventario': ({ pagina }) => irASeccion(pagina, 'inventario'),
  'con un número para el queso': ({ pagina }) =>
    pagina.evaluate((id) => tiendaDelBanco().actualizarProducto(id, { codigo: '4237' }), QUESO_OAXACA),
  'con un producto en el ticket': conUnProducto,
  'al dejar un ticket en espera': async (caja) => {
    await conUnProducto(caja);
    // En el buscador un número se escribe: primero hay que salir de él.
    await teclearSinMirar(caja.pagina, 'Ctrl+E Tab');
  },
  'al pasar un producto con el menú del ticket abierto': async (caja) => {
    await enCaminoAlBoton(caja.pagina);
    await caja.pagina.getByRole('button', { name: /^Agregar, crear/ }).press('Space');
    await caja.pagina.getByText('Ticket nuevo').waitFor();
    await conUnProducto(caja);
  },
  'en el cobro': async (caja) => {
    await conUnProducto(caja);
    await caja.pagina.keyboard.press('Enter');
    await conCursor(caja.pagina.getByLabel('Monto recibido'));
  },
  'con un producto a la vista': conUnoALaVista,
  'al corregir un producto': async (caja) => {
    await conUnoALaVista(caja);
    await contestar(caja.pagina);
    await conCursor(caja.pagina.getByLabel('Nombre del producto'));
    await respirar(caja);
  },
};

const ABONO_DE_LETY = {
  Ventana: 'Abonar a Lety',
  'Buscar cliente por nombre o teléfono': 'lety',
  'Monto recibido': '10',
};

const FILAS: readonly Fila[] = [
  {
    teclas: 'F2 jitomate Enter 5 Enter 18 Enter 30',
    queda: {
      'Nombre del producto': 'jitomate',
      '¿Cuántos kilos tienes?': '5',
      'Por kilo': '18',
      'Precio de kilo': '30',
    },
  },
  { teclas: 'F2 sprite Tab 750', queda: { 'Nombre del producto': 'sprite', 'Código de barras': '750' } },
  {
    teclas: 'F3 sprite Enter 24 Enter 200',
    queda: { '¿Cuántas piezas llegaron?': '24', '¿Cuánto costó todo?': '200' },
  },
  // Un Enter de más no escribe lo que llegó donde va lo que costó.
  {
    teclas: 'F3 sprite Enter Enter 24 Enter 200',
    queda: { '¿Cuántas piezas llegaron?': '24', '¿Cuánto costó todo?': '200' },
  },
  { teclas: 'F4 sprite Enter 2', queda: { 'Cantidad, en piezas': '2' } },
  // Quien quería F3 sigue con lo que costó, y nadie toma esa cifra: sus Enter no apuntan lo que llegó como merma.
  {
    teclas: 'F4 sprite Enter 4 Enter 200 Enter Enter Space Enter Enter Escape',
    queda: { Ventana: '¿Salir sin guardar?', Mermado: [] },
  },
  // Tab lleva a lo que sigue: ni a "Todo lo que hay" ni a "Cancelar".
  { teclas: 'F4 sprite Enter 2 Tab Enter Enter', queda: { Mermado: [2] } },
  { teclas: 'queso Enter 0.250 Tab Enter Enter 50 Enter', queda: { Cobrado: [37.5] } },
  { desde: CAJA_CERRADA, teclas: 'F6 800 Enter', queda: { Fondo: 800 } },
  // Una diagonal que se roza no cambia cuántos billetes son.
  { teclas: 'F7 4/0 Enter 1', queda: { $1000: '40', $500: '1' } },
  { teclas: 'F9 85.50 Enter recibo', queda: { Cuánto: '85.50', Descripción: 'recibo' } },
  { teclas: 'F9 $1,500.50', queda: { Cuánto: '1500.50' } },
  // Se detuvo y regresó: lo que teclea cambia la cifra, y no se le pega.
  { teclas: 'F9 85 Escape Enter 7', queda: { Cuánto: '7' } },
  { teclas: 'F9 85 Ctrl+A 7', queda: { Cuánto: '7' } },
  { teclas: 'F10 120 Enter recargas', queda: { Cuánto: '120', Descripción: 'recargas' } },
  { desde: 'en el inventario', teclas: '2 lety Enter 10', queda: ABONO_DE_LETY },
  { desde: 'al dejar un ticket en espera', teclas: '2 lety Enter 10', queda: ABONO_DE_LETY },
  { desde: 'con un producto en el ticket', teclas: 'Enter f nacho Enter', queda: { Fía: 'Don Nacho' } },
  { teclas: 'queso Enter 1/2', queda: { Kilos: '0.5' } },
  // Lo que se buscaba se va con su ticket; lo que sigue es del otro.
  {
    desde: 'con un producto en el ticket',
    teclas: 'leche Ctrl+E pan',
    queda: { 'Buscar producto': 'pan' },
  },
  { desde: 'en el cobro', teclas: 'f rosa', queda: { 'Buscar cliente de la libreta': 'rosa' } },
  // Beto, con una letra de más: el monto no se le pega al nombre, ni se da de alta a nadie.
  {
    desde: 'en el cobro',
    teclas: 'f betto Enter 20 Enter',
    queda: { Ventana: 'Cobrar', 'Buscar cliente de la libreta': 'betto', Cobrado: [] },
  },
  { desde: 'con un producto en el ticket', teclas: 'Enter Enter Enter', queda: { Cobrado: [18] } },
  {
    desde: 'al pasar un producto con el menú del ticket abierto',
    teclas: 'Enter',
    queda: { Ventana: 'Cobrar' },
  },
  { desde: 'al corregir un producto', teclas: 'Enter 62', queda: { 'Precio al público': '62' } },
  { desde: 'con un producto a la vista', teclas: 'Enter Enter 62', queda: { 'Precio al público': '62' } },
  { teclas: 'F7 Enter 3', queda: { $500: '3' } },
  // Quien se impacienta mientras el guía camina no cobra lo que quedó abajo; lo que sigue ya busca.
  {
    desde: 'con un producto en el ticket',
    teclas: 'Ctrl+k espera Enter Enter Enter Enter pan',
    queda: { 'Buscar producto': 'pan', Cobrado: [] },
  },
  {
    desde: 'con un producto en el ticket',
    teclas: 'Enter f nacho Enter Rebote',
    queda: { Fía: 'Don Nacho', Cobrado: [] },
  },
  { teclas: 'queso Enter 0.250 Enter Enter 50 Enter', queda: { Cobrado: [37.5] } },
  { teclas: 'queso Enter 0.250 Enter Pausa Enter 50 Enter', queda: { Cobrado: [37.5] } },
  {
    desde: 'con un número para el queso',
    teclas: '4237 Enter 0.75 Enter Enter 200 Enter',
    queda: { Cobrado: [112.5] },
  },
  {
    desde: 'con un producto en el ticket',
    teclas: 'Enter Enter Enter Tab 2 lety Enter 10',
    queda: { ...ABONO_DE_LETY, Cobrado: [18] },
  },
  { teclas: 'Ctrl+k cobrar Enter 370', queda: { 'Buscar producto': '370' } },
  { teclas: 'F8 Escape F8 Tab Tab Enter', queda: { Ventana: 'Retiro del dueño' } },
  {
    teclas: 'F8 Enter manantial Enter 100',
    queda: { Ventana: 'Pagarle a Distribuidora El Manantial', 'Monto a pagar': '100' },
  },
];

const loQueQuedo = () => {
  const { caja, ventas, mermas } = tiendaDelBanco();
  const nuevo = ({ hora }: { hora: Date }) => Number(hora) > performance.timeOrigin;
  const alaVista = (elemento: Element) => elemento.checkVisibility() && !elemento.closest('[data-se-va]');
  const escritos = [
    ...document.querySelectorAll<HTMLInputElement>('input:not([type=checkbox], [type=radio])'),
  ]
    .filter((campo) => campo.value && alaVista(campo))
    .map((campo) => [
      campo.ariaLabel ?? campo.labels?.[0]?.firstElementChild?.textContent ?? campo.name,
      campo.value,
    ]);
  const ventana = [...document.querySelectorAll('[role="dialog"]')].filter(alaVista).at(-1);
  return {
    Ventana: ventana?.ariaLabel ?? ventana?.querySelector('h1, h2, h3')?.textContent,
    ...Object.fromEntries(escritos),
    Fía: document.querySelector('.cli-elegido strong')?.textContent,
    Fondo: caja.abierta && caja.fondo,
    Cobrado: ventas.filter(nuevo).map(({ total }) => total),
    Mermado: mermas.filter(nuevo).map(({ cantidad }) => cantidad),
  };
};

/** Teclea la fila en una computadora así de lenta; contesta qué quedó donde no iba. */
async function probar(
  caja: Programa,
  { teclas, queda, desde }: Fila,
  lentitud: number,
  trasLaPrimera: number,
): Promise<string | null> {
  const { pagina } = caja;
  await irASeccion(pagina, 'pos');
  if (desde !== CAJA_CERRADA) await conCursor(pagina.getByLabel('Buscar producto'));
  if (desde) await ANTES[desde]!(caja);
  const sesion = await pagina.context().newCDPSession(pagina);
  await sesion.send('Emulation.setCPUThrottlingRate', { rate: lentitud });
  await teclearSinMirar(pagina, teclas, { trasLaPrimera });
  return expect
    .poll(() => pagina.evaluate(loQueQuedo), { timeout: PLAZO_MS })
    .toMatchObject(queda)
    .then(
      () => null,
      async () => {
        const quedo = JSON.stringify(await pagina.evaluate(loQueQuedo)).replaceAll('"', '');
        return `a los ${trasLaPrimera} ms (${lentitud}x) quedó ${quedo}`;
      },
    );
}

// Lo que sale de vez en cuando también es una falla: repetirla la escondería.
describe('lo que se teclea de corrido queda donde va', { retry: 0 }, () => {
  for (const [numero, fila] of FILAS.entries()) {
    const { teclas, desde } = fila;
    prueba(desde ? `${teclas}, ${desde}` : teclas, async ({ abrir }) => {
      const fallas: string[] = [];
      const enUna = async (lentitud: number, i: number) => {
        const suya = TRAS_LA_PRIMERA_MS[(numero + i) % TRAS_LA_PRIMERA_MS.length]!;
        for (const trasLaPrimera of CON_TODAS ? TRAS_LA_PRIMERA_MS : [suya]) {
          // Cada vez, un programa nuevo: lo que guardó el anterior no vuelve.
          const caja = await abrir({ banco: desde === CAJA_CERRADA ? 'cerrada' : 'abierta' });
          const falla = await probar(caja, fila, lentitud, trasLaPrimera);
          // La que falló sigue abierta para su foto.
          if (falla) fallas.push(falla);
          else await caja.cerrar();
        }
      };
      await Promise.all(LENTITUDES.map(enUna));
      expect(fallas).toEqual([]);
    });
  }
});
