/*
 * Exercises the sales counter as a cashier would, with scanner bursts, typed keys and clicks on a
 * rendered PuntoDeVenta, then checks the store and the page. Most tests call `abrir`, which builds
 * a fresh in-memory source, computer and store and leaves them in shared variables that the
 * helpers read. Changes made through `fuente` stand for another register editing the same data.
 * The first group covers filling the ticket, the second covers payment. Key timing matters
 * throughout, since it is what separates a scan from hand typing and a deliberate Enter from a
 * stray one.
 */
import { Activity, act } from 'react';
import { describe, expect, it, vi } from 'vitest';
import type { Sesion } from '../../../base/tipos/accesos.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { CONFIG_INICIAL } from '../../../reglas/configuracion/ajustes.datos.ts';
import { PRODUCTOS_DEMO } from '../../../reglas/demo/catalogo.datos.ts';
import { datosVacios } from '../../../state/documento/colecciones.datos.ts';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import {
  type ComputadoraDePrueba,
  crearComputadoraDePrueba,
} from '../../../state/nucleo/estaComputadora.prueba.ts';
import { crearFuenteEnMemoria, type Fuente } from '../../../state/nucleo/fuente.ts';
import { ProveedorDeTienda } from '../../../state/publicar/useStore.tsx';
import { crearTienda, type Tienda } from '../../../state/tienda/tienda.ts';
import { abrirTienda, abrirTiendaComoEmpleado } from '../../compartido/pruebas/tiendaDePrueba.tsx';
import { ponerValorNativo } from '../../componentes/comunes/campos.ts';
import { alObedecer, alRato, dibujar, teclear, uno } from '../../componentes/pruebas/dibujar.tsx';
import { PuntoDeVenta } from './PuntoDeVenta.tsx';

/**
 * The digits of both codes matter to the search tests. Each contains "0105" and "55", so those
 * fragments are ambiguous, while "5310555" is the tail of the second code only. Changing a digit
 * can alter how many Enters a test needs.
 */
const REFRESCO = '0750105531024';
const PAN = '7501055310555';
const MEDIO = { id: 'm', nombre: 'Medio kilo', cantidadBase: 0.5, precio: 16 };
const CARTERA = { id: 'c', nombre: 'Cartera', cantidadBase: 30, precio: 84 };
/**
 * A product sold loose by the piece and also in a form of 30 pieces, so one product can hold two
 * separate ticket rows.
 */
const EN_CARTERA: Producto['venta'] = { unidadBase: 'pieza', modos: [], opciones: [], formas: [CARTERA] };

/**
 * Reassigned by `abrir`. Tests that build their shop with `abrirTienda` or
 * `abrirTiendaComoEmpleado` keep a local `tienda` and must not use `t()`, which reads this one.
 */
let fuente: Fuente;
let tienda: Tienda;
let computadora: ComputadoraDePrueba;
/**
 * Asks for the store value on each call, so an assertion made after an action does not look at an
 * old snapshot.
 */
const t = () => tienda.valor();

/**
 * `caja: false` leaves the register closed, and `otros` adds that many filler products to make the
 * list long or slow to filter.
 */
async function abrir({ caja = true, otros = 0 } = {}): Promise<void> {
  // Defaults give a piece product with 50 in stock and no minimum. The cast lets each test product
  // state only the fields that matter to it.
  const producto = (id: string, datos: Partial<Producto>) =>
    ({
      id,
      categoria: null,
      sub: null,
      unidad: 'pieza',
      costo: 10,
      stock: 50,
      minimo: 0,
      ...datos,
    }) as Producto;
  const datos = datosVacios(CONFIG_INICIAL);
  datos.productos = [
    producto('r', { nombre: 'Refresco', codigo: REFRESCO, precio: 18.4 }),
    producto('p', { nombre: 'Pan', codigo: PAN, precio: 50 }),
    producto('q', { nombre: 'Queso', codigo: null, precio: 160, unidad: 'kg', granel: true }),
    producto('a', {
      nombre: 'Azúcar',
      precio: 30,
      unidad: 'kg',
      granel: true,
      venta: { unidadBase: 'kilo', modos: [], opciones: [], formas: [MEDIO] },
    }),
    ...Array.from({ length: otros }, (_, i) => producto(`o${i}`, { nombre: `Galleta ${i}`, precio: 12 })),
  ];
  fuente = crearFuenteEnMemoria(datos);
  computadora = crearComputadoraDePrueba();
  tienda = crearTienda(fuente, computadora);
  tienda.empezar();
  // The register opens before the first render, so the counter mounts ready to sell instead of
  // showing the closed register card.
  if (caja) t().abrirCaja(500);
  dibujar(
    <ProveedorDeTienda tienda={tienda}>
      <PuntoDeVenta />
    </ProveedorDeTienda>,
  );
  await asentar();
}

/**
 * An empty async act lets pending effects and promises finish, so the next assertion sees the
 * updated page.
 */
const asentar = () => act(async () => {});

/**
 * Presses keys with a wide gap, so they read as hand typing. A single character could also be the
 * start of a scan, so it waits with `alObedecer` until the counter acts on it; named keys such as
 * Enter only need the page to settle.
 */
async function apretar(...teclas: string[]): Promise<void> {
  for (const tecla of teclas) {
    teclear(tecla, { t: alRato(400) });
    await (tecla.length === 1 ? alObedecer() : asentar());
  }
}

/** La tecla se queda apretada: la primera vez y todas las que repite. */
async function sostener(tecla: string): Promise<void> {
  await apretar(tecla);
  // One press plus 59 repeats makes 60 key events, enough to run past the 50 pieces in stock from
  // any starting quantity.
  for (let i = 0; i < 59; i++) {
    teclear(tecla, { t: alRato(1), repeat: true });
    await asentar();
  }
}

/**
 * The first gap separates this code from earlier keys; then digits and the closing Enter arrive 4
 * apart instead of 400, which is the rhythm of a scanner.
 */
async function escanear(codigo: string): Promise<void> {
  alRato(400);
  for (const digito of codigo) teclear(digito, { code: `Digit${digito}`, t: alRato(4) });
  teclear('Enter', { t: alRato(4) });
  await alObedecer();
}

/**
 * Without a field it writes to whatever has focus at the moment of the call, so those tests also
 * prove that the cursor landed where it should.
 */
async function escribir(texto: string, campo = document.activeElement as HTMLInputElement): Promise<void> {
  act(() => ponerValorNativo(campo, texto));
  await asentar();
}

async function tocar(texto: string): Promise<void> {
  // Takes the first button in document order whose text contains the words. Nested texts are
  // joined without a space, which is why a label and its shortcut are searched as "En esperaCtrl +
  // E".
  const boton = [...document.querySelectorAll('button')].find((b) => b.textContent?.includes(texto));
  if (!boton) throw new Error(`No hay un botón "${texto}"`);
  act(() => boton.click());
  await asentar();
}

/**
 * Swaps the session on the same computer for another owner, leaving the shop data alone.
 */
const entra = (id: string) =>
  computadora.cambiarSesion({
    sesionId: id,
    acceso: { id, rol: 'dueno' },
    token: null,
    desde: new Date(),
  } as Sesion);

/** Del último ticket, lo primero. */
async function devolver(): Promise<void> {
  await tocar('Devolución');
  // Picks the first ticket and then its first row; the second selector has to be looked up after
  // the first click has drawn it.
  for (const donde of ['.dv-ticket', '.dv-renglon']) act(() => uno(donde).click());
  for (const respuesta of ['Ya no lo quiso', 'Vuelve al estante', 'Le devuelvo el dinero', 'Registrar'])
    await tocar(respuesta);
}

const cobrando = () => document.querySelector('.pago') !== null;
/**
 * Reads the head of the sales list. The tests that use it record a single sale each in a new shop,
 * so older sales cannot interfere.
 */
const ultimaVenta = () => t().ventas[0];

describe('vender con el lector y el teclado', () => {
  // Two scans and a "+" make three drinks: 3 × 18.40 = 55.20. With the amount left blank, Enter
  // takes the exact total, hence no change.
  it('escanear, Enter para cobrar, Enter con el monto exacto y Enter para terminar', async () => {
    await abrir();
    await escanear(REFRESCO);
    await escanear(REFRESCO);
    await apretar('+', 'Enter');
    expect(cobrando()).toBe(true);
    await apretar('Enter', 'Enter');
    expect(ultimaVenta()).toMatchObject({ total: 55.2, recibido: 55.2, cambio: 0 });
    expect([cobrando(), t().carrito.length]).toEqual([false, 0]);
    // El cursor llega al buscador un cuadro después; una tecla que se adelanta lo encuentra ahí.
    teclear('g');
    expect(document.activeElement).toBe(uno('.buscador-input'));
    // Todavía no se entrega: sin esperarla, le llegaría a la prueba que sigue.
    await alObedecer();
  });

  // The tested row starts at three units. Held "-" stops at the smallest amount of each kind, 1
  // piece, 0.25 kg or one half-kilo form, without deleting the row. Held "+" would reach 63 but
  // stops at the stock of 50. The bread row above must stay at 1.
  it.each([
    ['-', 'r', 1],
    ['-', 'q', 0.25],
    ['-', 'a', 0.5],
    ['+', 'r', 50],
  ])('"%s" sostenida con el producto "%s" se detiene en %d y no toca los demás', async (tecla, id, queda) => {
    await abrir();
    await act(async () => {
      t().agregar(t().getProducto('p'));
      for (let i = 0; i < 3; i++) t().agregar(t().getProducto(id), 1, id === 'a' ? { forma: MEDIO } : {});
    });
    await sostener(tecla);
    expect(t().carrito).toMatchObject([{ cantidad: 1 }, { cantidad: queda }]);
    // Sixty events against a limit must not pile up one notice each.
    expect(t().toasts.length).toBeLessThan(3);
  });

  // The last column says whether a dialog must ask for quantity or form. Bread with a 30-piece
  // form still has a piece price, so its code adds one piece; with that price at 0 there is
  // nothing to charge per piece and it has to ask.
  it.each<[string, Partial<Producto>, boolean]>([
    ['suelto', { granel: true, unidad: 'kg' }, true],
    ['por pieza', {}, false],
    ['en varias formas', { venta: EN_CARTERA }, false],
    ['en varias formas, sin precio por pieza', { venta: EN_CARTERA, precio: 0 }, true],
  ])('el código de algo que se vende %s hace lo mismo pasado que tecleado', async (_, datos, pregunta) => {
    await abrir();
    await act(async () => t().actualizarProducto('p', datos));
    const teclearlo = async () => {
      await escribir(PAN, uno<HTMLInputElement>('.buscador-input'));
      await apretar('Enter');
    };
    // Scanning and typing run one after the other on the same ticket. When nothing is asked, both
    // add to one row, giving 2; when a dialog opens, it is cancelled so the second way starts
    // clean.
    for (const llega of [() => escanear(PAN), teclearlo]) {
      await llega();
      expect(document.querySelector('[role="dialog"]') !== null).toBe(pregunta);
      if (pregunta) await tocar('Cancelar');
    }
    expect(t().carrito).toMatchObject(pregunta ? [] : [{ productoId: 'p', cantidad: 2 }]);
  });

  // The number is how many Enters it takes to add the item. A fragment such as "555" needs a
  // confirming Enter, while a nearly whole code, a short code that exists in full, or a name goes
  // in with one.
  it.each([
    ['parte de un código', '555', 2],
    ['con cuánto paga alguien', '55.50', 2],
    ['casi un código entero', '5310555', 1],
    ['un código corto', '42', 1],
    ['un nombre', 'pan', 1],
  ])('%s, "%s", entra al ticket con %d Enter', async (_, escrito, cuantos) => {
    await abrir();
    await act(async () => t().actualizarProducto('r', { codigo: '42' }));
    const buscador = uno<HTMLInputElement>('.buscador-input');
    // An unrelated search is tried first, so its pending confirmation would wrongly count for the
    // next text if it were kept.
    await escribir('55', buscador);
    await apretar('Enter');
    // Lo que se avisó era de otra cosa.
    await escribir(escrito, buscador);
    for (let i = 1; i <= cuantos; i++) {
      expect(t().carrito).toHaveLength(0);
      await apretar('Enter');
    }
    expect([t().carrito.length, cobrando()]).toEqual([1, false]);
  });

  it('el segundo Enter agrega lo que preguntó el primero; si ya es otro, vuelve a preguntar', async () => {
    await abrir();
    await escribir('0105', uno<HTMLInputElement>('.buscador-input'));
    await apretar('Enter');
    // The notice ends with the sentence that names what the next Enter will add, so only that last
    // sentence is compared.
    const pregunta = () => t().toasts.at(-1)?.texto.split('. ').at(-1);
    expect(pregunta()).toBe('Con otro Enter entra Refresco.');
    // Otra caja le quitó su código.
    fuente.cambiar('productos', (lista) => lista.map((p) => (p.id === 'r' ? { ...p, codigo: null } : p)));
    await asentar();
    await apretar('Enter');
    // "0105" fits both codes. Once Refresco loses its code, the confirmation it was given no
    // longer applies: the second Enter adds nothing and asks about Pan, and the third adds it.
    expect([t().carrito.length, pregunta()]).toEqual([0, 'Con otro Enter entra Pan.']);
    await apretar('Enter');
    expect(t().carrito).toMatchObject([{ productoId: 'p' }]);
  });

  it('"+" sube el renglón que se agregó al último, aunque su producto lleve otro', async () => {
    await abrir();
    await act(async () => t().actualizarProducto('p', { venta: EN_CARTERA }));
    await escanear(PAN);
    await escribir('pan', uno<HTMLInputElement>('.buscador-input'));
    await apretar('Enter');
    await tocar('Cartera');
    await escanear(PAN);
    await apretar('+');
    // The second scan returns to the loose row, taking it to 2, and "+" takes it to 3. The
    // 30-piece row is newer and has the same product, so matching by product or by position would
    // raise the wrong one.
    expect(t().carrito.map(({ cantidad }) => cantidad)).toEqual([3, 30]);
  });

  // One hold may delete at most the row it began on: its repeats must not go on to eat the row
  // that becomes last. A fresh hold then removes that one.
  it('"-" sostenida sobre la última pieza quita solo ese renglón, y no escribe en el buscador', async () => {
    await abrir();
    await escanear(PAN);
    await escanear(REFRESCO);
    await sostener('-');
    expect(t().carrito).toMatchObject([{ productoId: 'p' }]);
    await sostener('-');
    expect([t().carrito.length, uno<HTMLInputElement>('.buscador-input').value]).toEqual([0, '']);
  });

  // Losing focus commits the field. "2,5" is not a whole number of pieces, so the row keeps its 1,
  // while "3" is accepted.
  it('la cantidad que se escribe de algo por pieza va en enteros', async () => {
    await abrir();
    await escanear(PAN);
    for (const [escrita, queda] of [
      ['2,5', 1],
      ['3', 3],
    ]) {
      act(() => uno('.qty-n').click());
      await escribir(String(escrita), uno<HTMLInputElement>('input.qty-n'));
      act(() => uno('input.qty-n').blur());
      expect(t().carrito).toMatchObject([{ cantidad: queda }]);
    }
  });

  it('en un catálogo de miles, Enter agrega lo escrito aunque la lista todavía no lo alcance', async () => {
    await abrir({ otros: 20_000 });
    const buscador = uno<HTMLInputElement>('[aria-label="Buscar producto"]');
    act(() => ponerValorNativo(buscador, 'refresco'));
    // Confirms the list title is still behind the field; otherwise the Enter below would not be
    // testing what happens during the delay.
    expect(uno('.pos-titulo').textContent).not.toContain('refresco');
    await apretar('Enter');
    expect(t().carrito.map(({ productoId }) => productoId)).toEqual(['r']);
    await escribir('pan', buscador);
    await vi.waitFor(() => expect(uno('.pos-titulo').textContent).toContain('pan'));
  });

  it('Escape borra lo escrito aunque la lista todavía no lo alcance', async () => {
    await abrir({ otros: 20_000 });
    const buscador = uno<HTMLInputElement>('.buscador-input');
    act(() => ponerValorNativo(buscador, 'refresco'));
    await apretar('Escape');
    expect(buscador.value).toBe('');
    // También a quien ya salió del buscador con Tab.
    await escribir('pan', buscador);
    // Focus moves to the clear button, so this Escape comes from outside the input.
    await vi.waitFor(() => uno('[aria-label="Limpiar"]').focus());
    await apretar('Escape');
    expect(buscador.value).toBe('');
  });

  it('la flecha que se adelanta a la lista elige en la que viene', async () => {
    await abrir({ otros: 12 });
    // Acaba en cifra: la lista espera a saber si es de un código.
    const buscador = uno<HTMLInputElement>('.buscador-input');
    act(() => ponerValorNativo(buscador, 'galleta 1'));
    buscador.focus();
    teclear('ArrowDown');
    // Among Galleta 0 to Galleta 11, the text "galleta 1" matches 1, 10 and 11, hence three cards.
    // The early arrow must be kept until they arrive and then select the second.
    await vi.waitFor(() => expect(document.querySelectorAll('.pos-producto')).toHaveLength(3));
    const segundo = /Galleta \d+/.exec(document.querySelectorAll('.pos-producto')[1]!.textContent)?.[0];
    await apretar('Enter');
    expect(t().getProducto(t().carrito[0]!.productoId)?.nombre).toBe(segundo);
  });

  it('el segundo toque de un doble clic no vende ni quita lo que quedó bajo el puntero', async () => {
    await abrir();
    const dobleClic = async (donde: string, clientX: number) => {
      // `detail` is the click count the browser reports. The element is looked up again for each
      // click, so the second one lands on whatever now occupies the place of the first.
      for (const detail of [1, 2]) {
        act(() => uno(donde).dispatchEvent(new MouseEvent('click', { bubbles: true, detail, clientX })));
        await asentar();
      }
    };
    await escanear(REFRESCO);
    await escribir('pan', uno<HTMLInputElement>('.buscador-input'));
    await vi.waitFor(() => expect(document.querySelectorAll('.pos-producto')).toHaveLength(1));
    await dobleClic('.pos-producto', 100);
    expect(t().carrito).toMatchObject([
      { productoId: 'r', cantidad: 1 },
      { productoId: 'p', cantidad: 1 },
    ]);
    // The selector finds the first matching row button. After Refresco goes, the same selector
    // finds Pan, which the second click of the pair must leave alone.
    await dobleClic('[aria-label="Quitar Refresco"], [aria-label="Quitar Pan"]', 500);
    expect(t().carrito).toMatchObject([{ productoId: 'p' }]);
  });

  it('un Enter que venía en camino no cobra, y uno sostenido tampoco', async () => {
    await abrir();
    await escanear(PAN);
    const alAbrirElCobro = performance.now();
    await apretar('Enter');
    // The first Enter is stamped 20 ms after the moment noted before the payment opened, as if
    // already on its way. The second comes much later but is a repeat. Neither may fill in the
    // exact amount.
    teclear('Enter', { t: alAbrirElCobro + 20 });
    teclear('Enter', { t: performance.now() + 900, repeat: true });
    await asentar();
    expect(uno<HTMLInputElement>('[aria-label="Monto recibido"]').value).toBe('');
  });

  it('un código escaneado a medio cobro no es dinero', async () => {
    await abrir();
    await escanear(PAN);
    await apretar('Enter');
    await escanear(REFRESCO);
    // The window stays open, nothing is sold, the scanned drink does not join the ticket, and its
    // digits do not reach the amount field.
    expect([cobrando(), t().ventas.length, t().carrito.length]).toEqual([true, 0, 1]);
    expect(uno<HTMLInputElement>('[aria-label="Monto recibido"]').value).toBe('');
  });

  it('con la caja cerrada ni el lector vende ni Enter cobra', async () => {
    await abrir({ caja: false });
    await escanear(PAN);
    await apretar('Enter');
    expect([cobrando(), t().carrito.length]).toEqual([false, 0]);
    act(() => void t().abrirCaja(500));
    await asentar();
    // The Enter pressed while closed must not be remembered and open a payment once the register
    // is available.
    expect(cobrando()).toBe(false);
  });

  it('al llegar después del corte, Enter abre la caja aunque el mostrador se preparó con ella abierta', async () => {
    const tienda = abrirTienda();
    tienda.t().abrirCaja(500);
    // El mismo: al verse no se dibuja otra vez, y se entera solo de lo que cambió.
    const preparado = <PuntoDeVenta />;
    const mostrador = (mode: 'hidden' | 'visible') =>
      tienda.con(<Activity mode={mode}>{preparado}</Activity>);
    const otraVez = dibujar(mostrador('hidden'));
    await tienda.alDia();
    tienda.t().cerrarCaja(500);
    otraVez(mostrador('visible'));
    await tienda.alDia();
    expect(document.activeElement?.textContent).toBe('Abrir caja');
  });

  // Letters and scans drop the focus to the body, so a later Enter cannot open the register, and
  // five letters give one notice, not five. Ctrl+K is a shortcut, not typing a name, so it gives
  // no notice.
  it.each([
    ['un código', () => escanear(PAN), 1],
    ['un nombre', () => apretar(...'leche'), 1],
    ['Ctrl+K', async () => void teclear('k', { ctrlKey: true }), 0],
  ])('con la caja cerrada, quien se cree vendiendo suelta "Abrir caja": %s', async (_, hacer, avisos) => {
    await abrir({ caja: false });
    expect(document.activeElement?.textContent).toBe('Abrir caja');
    await hacer();
    expect(document.activeElement === document.body).toBe(avisos > 0);
    expect(t().toasts).toHaveLength(avisos);
  });

  it('quien no puede abrir la caja lo sabe antes de contar el fondo', async () => {
    // This employee may sell on credit but not open the register, so the refusal must come at the
    // button, before any dialog appears.
    const tienda = abrirTiendaComoEmpleado(['fiar']);
    dibujar(tienda.con(<PuntoDeVenta />));
    await tocar('Abrir caja');
    expect(tienda.avisos()).toEqual([
      'No tienes permiso para «Abrir la caja y hacer cortes». Pídeselo al dueño.',
    ]);
    expect(document.querySelector('[role="dialog"]')).toBeNull();
  });

  it.each([
    [
      'un ticket que se apartó y volvió',
      async () => {
        act(() => void t().ponerEnEspera());
        await asentar();
        act(() => void t().retomarEspera());
      },
    ],
    ['otra persona', () => act(async () => entra('luis'))],
  ])('con %s, Enter cobra en vez de agregar lo que se buscaba, y "+" sube lo último', async (_, pasar) => {
    await abrir();
    for (const codigo of [REFRESCO, PAN, REFRESCO]) await escanear(codigo);
    await escribir('refresco', uno<HTMLInputElement>('.buscador-input'));
    await pasar();
    await apretar('+', 'Enter');
    // The scans leave 2 drinks and 1 bread, with a drink scanned last. After the interruption that
    // memory is gone, so "+" raises the last row, bread, from 1 to 2. The pending "refresco"
    // search is dropped as well, or Enter would add a third drink instead of opening the payment.
    expect(t().carrito).toMatchObject([
      { productoId: 'r', cantidad: 2 },
      { productoId: 'p', cantidad: 2 },
    ]);
    expect(cobrando()).toBe(true);
  });

  it('la tecla que aparta un ticket se lee donde se aparta y donde se retoma', async () => {
    await abrir();
    await escanear(REFRESCO);
    await tocar('En esperaCtrl + E');
    await tocar('pendiente');
    const retomar = () => document.querySelector('.tk-pendientes-lista .res-boton')?.textContent;
    expect(retomar()).toBe('RetomarCtrl + E');
    // Con productos, esa tecla apartaría también este.
    await escanear(REFRESCO);
    // With items on the current ticket the shortcut would park it, so the resume button stops
    // advertising that key.
    expect(retomar()).toBe('Retomar');
  });

  it('el Enter de un campo o de una ventana es suyo: no abre el cobro', async () => {
    await abrir();
    await escanear(PAN);
    act(() => uno('.qty-n').click());
    await escribir('3');
    await apretar('Enter');
    expect([t().carrito[0]?.cantidad, cobrando()]).toEqual([3, false]);
    // Se escribe otra y, sin Enter, se pasa la siguiente pieza.
    act(() => uno('.qty-n').click());
    await escribir('5');
    await escanear(PAN);
    // The scan commits the unfinished 5 and then adds its own piece, giving 6; dropping the typed
    // value would have left 4.
    expect(t().carrito[0]?.cantidad).toBe(6);
    // O se aparta el ticket.
    act(() => uno('.qty-n').click());
    await escribir('2');
    act(() => pedirNavegacion({ modulo: 'pos', accion: 'espera' }));
    // Parking through navigation also commits the typed 2 first, so the parked ticket holds what
    // was on screen.
    expect(t().espera[0]?.lineas[0]?.cantidad).toBe(2);
    act(() => void t().retomarEspera());

    await tocar('Anotar faltante');
    await escribir('Churritos');
    await apretar('Enter');
    expect([t().solicitudes.length, cobrando()]).toEqual([1, false]);

    await escribir('queso', uno<HTMLInputElement>('.buscador-input'));
    uno('.buscador-input').focus();
    await apretar('Enter');
    await escribir('0.25');
    const enterDoble = async () => {
      const primero = performance.now();
      await apretar('Enter');
      // A second Enter 80 ms after the first, as when a key bounces; it must not fall through to
      // the payment once the dialog or search has used the first.
      teclear('Enter', { t: primero + 80 });
      await asentar();
    };
    await enterDoble();
    // Two breads at 50 plus 0.25 kg of cheese at 160 is 100 + 40 = 140, so the weight was accepted
    // once and no payment opened.
    expect([t().totales.subtotal, cobrando()]).toEqual([140, false]);
    await escribir('refresco', uno<HTMLInputElement>('.buscador-input'));
    await enterDoble();
    expect([t().carrito.length, cobrando()]).toEqual([3, false]);
  });
});

describe('cobrar', () => {
  // Leaves the payment window open over a ticket holding the given codes, with the cursor ready
  // for the amount.
  const empezar = async (...codigos: string[]) => {
    await abrir();
    for (const codigo of codigos) await escanear(codigo);
    await apretar('Enter');
  };

  it('parte con tarjeta y lo demás en efectivo; a medias no se puede salir ni cambiar el total', async () => {
    await empezar(PAN, REFRESCO);
    await apretar('t');
    await escribir('30');
    await apretar('Enter');
    expect(t().cobroEnCurso).toBe(true);
    await apretar('Escape', '+');
    expect(cobrando()).toBe(true);
    t().actualizarProducto('p', { precio: 80 });
    await asentar();
    // The total is 50 + 18.40 = 68.40. With 30 already on the card, the ticket is frozen, so a
    // price change to 80 does not alter the 50 shown. The remaining 38.40 is paid with 50 in cash,
    // giving 11.60 back.
    expect([...document.querySelectorAll('.vrow-importe')].map((i) => i.textContent)).toContain('$50.00');
    await escribir('50');
    await apretar('Enter');
    expect(ultimaVenta()).toMatchObject({
      pagos: [
        { metodo: 'tarjeta', monto: 30 },
        { metodo: 'efectivo', monto: 38.4 },
      ],
      cambio: 11.6,
      redondeo: 0,
    });
    expect(t().cobroEnCurso).toBe(false);
  });

  it('el efectivo que se escribió mal se quita; la tarjeta ya se cobró', async () => {
    await empezar(PAN);
    const seQuita = () => document.querySelector('.pago-partes button') !== null;
    await escribir('10');
    await apretar('Enter');
    await tocar('Lo escribí mal');
    // Removing the only part paid ends the payment in progress, which is what lets Escape close
    // the window again.
    expect(t().cobroEnCurso).toBe(false);
    await apretar('Escape');
    expect(cobrando()).toBe(false);

    await apretar('Enter', 't');
    await escribir('20');
    await apretar('Enter');
    // A card part offers no way to remove it, unlike the cash part above.
    expect(seQuita()).toBe(false);
    await escribir('10');
    await apretar('Enter');
    await escribir('100');
    await tocar('Lo escribí mal');
    // With 20 on the card, removing the cash 10 puts 30 back as due. The 100 already typed stays,
    // so change reads 70, and focus returns to the amount because the button that was clicked is
    // gone.
    expect([uno('.pago-cambio').textContent, document.activeElement]).toEqual([
      '$70.00',
      uno('.pago-caja input'),
    ]);
    await apretar('Enter');
    expect(ultimaVenta()).toMatchObject({
      pagos: [
        { metodo: 'tarjeta', monto: 20 },
        { metodo: 'efectivo', monto: 30 },
      ],
      cambio: 70,
    });
  });

  // Turning the setting off must not change the method already chosen for the customer being
  // served.
  it('si alguien apaga la tarjeta con un cliente pagando con ella, su venta queda con tarjeta', async () => {
    await empezar(PAN);
    await apretar('t');
    t().guardarConfig('pos', { aceptaTarjeta: false });
    await asentar();
    await apretar('Enter', 'Enter');
    expect(ultimaVenta()).toMatchObject({ pagos: [{ metodo: 'tarjeta' }] });
  });

  it('a quien le quitan el permiso de fiar a medio cobro le queda el cursor en el monto', async () => {
    const tienda = abrirTiendaComoEmpleado(['caja', 'fiar'], { productos: [...PRODUCTOS_DEMO] });
    tienda.t().abrirCaja(500);
    tienda.t().agregar(tienda.t().productos[0]);
    dibujar(tienda.con(<PuntoDeVenta />));
    await apretar('Enter', 'f');
    expect(document.activeElement).not.toBe(uno('.pago-caja input'));
    // The change arrives from outside and leaves only the register permission, so the credit panel
    // that held the cursor goes away and the amount has to receive it.
    tienda.llega('config', (c) => ({ ...c, equipo: { ...c.equipo, permisos: { luis: ['caja'] } } }));
    await asentar();
    expect(document.activeElement).toBe(uno('.pago-caja input'));
  });

  it('al abrir el cobro se va el aviso de lo agregado, y se queda el de lo que no se pudo', async () => {
    await abrir();
    await escanear(PAN);
    act(() => t().toast('No abrió el cajón', 'bad'));
    expect(t().toasts.map(({ tipo }) => tipo)).toEqual(['ok', 'ok', 'bad']);
    await apretar('Enter');
    // Opening the payment clears the notices of success, while the failure stays until it can be
    // read.
    expect([cobrando(), t().toasts.map(({ tipo }) => tipo)]).toEqual([true, ['bad']]);
  });

  // At 60 each, two breads cost 120, so the typed 100 becomes a part payment. With one piece left
  // the total is 50 and 100 covers it. In both cases the first Enter only warns, and the sale
  // waits for a second one.
  it.each([
    ['sube el precio', { precio: 60 }, 120, 'Abonar'],
    ['vende una de las piezas', { stock: 1 }, 50, 'Finalizar'],
  ])('si otra caja %s al cobrar, se dice antes de dar el cambio', async (_, cambio, total, boton) => {
    await empezar(PAN, PAN);
    await escribir('100');
    fuente.cambiar('productos', (lista) => lista.map((p) => ({ ...p, ...cambio })));
    await asentar();
    await apretar('Enter');
    expect([t().ventas.length, t().cobroEnCurso, t().toasts.at(-1)?.texto]).toEqual([
      0,
      false,
      `El total cambió: ahora son $${total}.00. Revisa con cuánto paga.`,
    ]);
    expect(uno('.pago-btn').textContent).toContain(boton);
    await escribir('200');
    await apretar('Enter');
    expect(ultimaVenta()).toMatchObject({ total, cambio: 200 - total });
  });

  // With no stock the ticket empties, so the window closes by itself and the typed 100 never
  // becomes a sale.
  it('si otra caja vende lo último del ticket, el cobro se cierra en vez de dar cambio de nada', async () => {
    await empezar(PAN);
    await escribir('100');
    fuente.cambiar('productos', (lista) => lista.map((p) => ({ ...p, stock: 0 })));
    await asentar();
    expect([cobrando(), t().carrito.length]).toEqual([false, 0]);
    expect(t().toasts.at(-1)?.texto).toMatch(/^El ticket se ajustó a lo que hay/);
  });

  it.each([
    ['el siguiente producto', () => escanear(PAN)],
    ['la siguiente devolución', devolver],
    ['que entra otra persona', () => act(async () => entra('luis'))],
  ])('el cambio se lee en el ticket vacío hasta %s', async (_, pasar) => {
    await empezar(PAN);
    await escribir('200');
    await apretar('Enter');
    // Paying 200 for a bread of 50 leaves 150 in change, shown on the empty ticket until the next
    // action takes its place.
    expect(uno('.tk .empty').textContent).toMatch(/^Cambio \$150.00 · pagó \$200.00Tu venta está vacía/);
    await pasar();
    expect(document.querySelector('.tk-cambio')).toBeNull();
  });

  // Switching method discards the typed 200: card proposes the exact 50.00, while credit starts
  // blank and first asks for a customer.
  it.each([
    ['t', '50.00', 'Finalizar compra'],
    ['f', '', 'Elige a quién se le fía'],
  ])('lo que se escribió para pagar en efectivo no pasa a "%s"', async (tecla, monto, boton) => {
    await empezar(PAN);
    await escribir('200');
    await apretar(tecla);
    expect(uno<HTMLInputElement>('.pago-monto input').value).toBe(monto);
    expect(uno('.pago-btn > span').textContent).toBe(boton);
  });

  it('"+" redondea al peso de arriba y "e" no escribe un exponente', async () => {
    await empezar(REFRESCO, REFRESCO);
    await sostener('+');
    await apretar('e', 'Enter', 'Enter');
    // Two drinks are 36.80. The first "+" rounds to 37, and the repeats must stay there instead of
    // climbing, so rounding is 0.20. The letter "e" would be valid in a number input, so it has to
    // be blocked.
    expect(ultimaVenta()).toMatchObject({
      total: 37,
      redondeo: 0.2,
      pagos: [{ metodo: 'efectivo', monto: 37 }],
    });
  });

  it('fía a alguien nuevo con una parte en efectivo', async () => {
    await empezar(PAN);
    await apretar('f');
    await escribir('Lupe');
    await apretar('Enter');
    // Ya se escribió su nombre: lo que sigue es cuánto abona.
    await escribir('20');
    await apretar('Enter');
    // Of the 50 due, 20 is paid now, so the new customer is created owing only the other 30.
    expect(t().clientes).toMatchObject([{ nombre: 'Lupe', deuda: 30 }]);
    expect(ultimaVenta()?.pagos).toEqual([
      { metodo: 'efectivo', monto: 20 },
      { metodo: 'fiado', monto: 30 },
    ]);
  });

  it('lo que se escribió de un cliente nuevo no se le queda a otro, ni se pierde con un Escape', async () => {
    await abrir();
    await escanear(PAN);
    await apretar('Enter', 'f');
    await escribir('Pepe');
    await apretar('Enter');
    await escribir('5512345678', uno('.fiar-nuevo input[type="tel"]'));
    await apretar('Escape');
    expect(cobrando()).toBe(true);
    // Escape asks before throwing away the half-written customer, and staying keeps the payment
    // open.
    await tocar('Seguir aquí');
    await tocar('Cambiar');
    await escribir('Luisa');
    await apretar('Enter', 'Enter');
    // The phone typed for Pepe must not carry over when the name changes to Luisa, and Pepe
    // himself is never saved.
    expect(t().clientes).toMatchObject([{ nombre: 'Luisa', telefono: '' }]);
  });

  it('dos toques seguidos cobran una vez', async () => {
    await empezar(PAN);
    await escribir('100');
    const boton = uno('.pago-btn');
    // Both clicks share one act, so the second arrives before a redraw could disable the button.
    // One sale and a stock of 49 show that the guard does not depend on rendering.
    act(() => {
      boton.click();
      boton.click();
    });
    await asentar();
    expect(t().ventas).toHaveLength(1);
    expect(t().getProducto('p')?.stock).toBe(49);
  });

  it('si otra computadora cierra la caja, lo que ya entró espera a que se abra', async () => {
    await empezar(PAN);
    await escribir('20');
    await apretar('Enter');
    act(() => void t().cerrarCaja(500));
    await asentar();
    // Closing the register hides the window but does not discard the 20 already received. The
    // payment stays in progress, and on reopening it resumes with 50 − 20 = 30 still due.
    expect([cobrando(), t().cobroEnCurso]).toEqual([false, true]);
    act(() => void t().abrirCaja(500));
    await asentar();
    expect(uno('.pago .cifra').textContent).toBe('Falta$30.00');
  });
});
