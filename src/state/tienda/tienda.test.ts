/*
 * Runs the store end to end on a simulated computer and data source, through the same value a
 * screen would use. Most tests act through t(), then read t() again to see the result; some reopen
 * the store with chosen seeds and saved local data to imitate a restart. They cover till
 * arithmetic, ticket recovery, clocks that disagree, permissions, undoing changes, message timing
 * and tutorial examples. A refused action shows up as null, false or 0 with the state unchanged,
 * so many checks come in pairs: the answer, then what was left behind.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import type { Acceso, Sesion } from '../../base/tipos/accesos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { entradaHistorial, renglonCambio } from '../../reglas/historial/renglones.ts';
import { type ComputadoraDePrueba, crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import type { Semillas } from '../nucleo/fuente.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import {
  fijarTutorialCorriendo,
  hayDeTipo,
  nombreRealDe,
  ponerEjemplo,
  quitarEjemplos,
} from '../tutorial/ejemplos.ts';
import { crearTienda, type Tienda } from './tienda.ts';
import { armarClaves } from './valor.ts';

let computadora: ComputadoraDePrueba;
let tienda: Tienda;
/**
 * Fetches the current value at each call. A value kept in a variable may go stale after an action,
 * which the identity test further down relies on.
 */
const t = () => tienda.valor();

/**
 * Leaving out tiendaId, or passing undefined, gives 't1'; an explicit null stays null and stands
 * for the demonstration store.
 */
const fuenteDe = (semillas: Partial<Semillas>, tiendaId: string | null = 't1') => ({
  ...crearFuenteDePrueba(semillas),
  tiendaId,
});

/**
 * Replaces both shared variables, so calling it again in a test acts as a restart: what survives
 * is what the caller passes as seeds or as guardado.
 */
function abrir(
  semillas: Partial<Semillas> = {},
  opciones: Parameters<typeof crearComputadoraDePrueba>[0] = {},
  tiendaId?: null,
) {
  computadora = crearComputadoraDePrueba(opciones);
  tienda = crearTienda(fuenteDe(semillas, tiendaId), computadora);
  tienda.empezar();
}

const alta = (datos: Partial<Producto> & { nombre: string }) =>
  t().altaProducto({ categoria: 'abarrotes', unidad: 'pieza', precio: 20, costo: 12, stock: 10, ...datos })!;
const ultimoAviso = () => t().toasts.at(-1)?.texto;

// Tests that need other seeds or a session call abrir again and discard this empty store.
beforeEach(() => abrir());

describe('un día en el mostrador', () => {
  test('vende, fía, recibe un abono, paga y el corte cuadra al centavo', () => {
    const arroz = alta({ nombre: 'Arroz', codigo: '0750', precio: 18.55 });
    const queso = alta({ nombre: 'Queso', granel: true, unidad: 'kg', precio: 160.1, costo: 110 });
    // Nothing is on the ticket and the till is closed, so there is no sale to return.
    expect(t().cobrar({ pagos: [] })).toBeNull();
    t().abrirCaja('500');

    t().agregarPorCodigo('0750');
    t().agregar(queso, 0.755);
    const total = t().totales.subtotal;
    // 18.55 + 0.755 × 160.10 = 139.4255, which is held as 139.43.
    expect(total).toBe(139.43);
    // One cent short is refused, and the ticket must survive the refusal because the next line
    // charges it.
    expect(t().cobrar({ pagos: [{ metodo: 'efectivo', monto: 139.42 }] })).toBeNull();
    const venta = t().cobrar({ pagos: [{ metodo: 'efectivo', monto: total }], recibido: 200 });
    expect(venta).toMatchObject({ total, cambio: 60.57, dispositivo: 'Computadora c1' });
    expect(t().getProducto(queso.id)?.stock).toBe(9.245);
    expect(t().carrito).toEqual([]);

    const ana = t().altaCliente({ nombre: 'Ana' })!;
    t().agregar(arroz, 4);
    // Four at 18.55 make 74.20, split into 20 in cash and 54.20 on credit.
    const pagos = [
      { metodo: 'efectivo' as const, monto: 20 },
      { metodo: 'fiado' as const, monto: 54.2 },
    ];
    t().cobrar({ pagos, clienteId: ana.id, recibido: 20 });
    t().abonar(ana.id, 30);
    t().registrarGasto({ categoria: 'Luz', monto: 100, enEfectivoHoy: true });

    // The payment of 30 lowers the debt from 54.20 to 24.20. It is also applied to the sale that
    // caused it, whose collected amount goes from 20 to 50.
    expect(t().clientes[0]).toMatchObject({ deuda: 24.2 });
    expect(t().ventas[0]).toMatchObject({ fiado: 24.2, cobrado: 50 });
    // 500 opening + 139.43 + 20 cash sales + 30 payment on credit − 100 expense. Credit still owed
    // does not count as cash, though it does count in the 213.63 sold.
    const esperado = 589.43;
    expect(t().resumenCaja).toMatchObject({ esperado, tickets: 2, abonos: 30, salidas: 100 });
    expect(t().cerrarCaja(584.43)).toMatchObject({ diferencia: -5, vendido: 213.63 });
    expect(t().caja.abierta).toBe(false);
    expect(t().resumenes['2026-12-21']).toMatchObject({ tickets: 2, vendido: 213.63 });
  });

  test('el ticket no lleva más de lo que hay, tampoco si se cuenta menos a media venta', async () => {
    const { id } = alta({ nombre: 'Leche', stock: 5 });
    t().agregar(t().getProducto(id)!, 8);
    // Eight were asked for and five exist, so the line is capped instead of refused.
    expect(t().carrito[0]?.cantidad).toBe(5);
    // Counting down to 3 is refused while the open ticket holds 5, since the ticket would then
    // promise goods that are not there.
    expect(t().ajustarExistencia(id, 3)).toBeNull();
    t().setCantidad(t().carrito[0]!.uid, 2);
    expect(t().ponerEnEspera()).toBe(true);
    // The ticket on hold keeps its 2 reserved: 5 − 2 = 3.
    expect(t().disponible(id)).toBe(3);
    // Either line would fit in the 3 available, but together they need 4. The batch must be summed
    // per product and rejected whole, which is why stock is still 5 afterwards.
    expect(
      t().registrarMermas([
        { productoId: id, cantidad: 2, motivo: 'x' },
        { productoId: id, cantidad: 2, motivo: 'x' },
      ]),
    ).toBeNull();
    expect(t().getProducto(id)?.stock).toBe(5);
  });

  test('lo que se apaga a media venta vuelve entero o cobrado, nunca las dos cosas', () => {
    const { id } = alta({ nombre: 'Pan' });
    t().abrirCaja(0);
    t().agregar(t().getProducto(id)!, 2);
    // Copied before charging, so it holds the local data as it stood with the ticket still open.
    const alApagarse = { ...computadora.guardado };
    t().cobrar({ pagos: [{ metodo: 'efectivo', monto: 40 }] });
    const datos = { productos: t().productos, ventas: t().ventas };

    // Here the sale reached the data, so the saved ticket must not come back; in the next
    // reopening the sale is absent and the ticket returns with its 2 units.
    abrir(datos, { guardado: alApagarse });
    expect(t().carrito).toEqual([]);
    abrir({ ...datos, ventas: [] }, { guardado: alApagarse });
    expect(t().carrito).toMatchObject([{ productoId: id, cantidad: 2 }]);
    // La de demostración olvidó sus ventas: no sabe si lo cobró.
    abrir({ ...datos, ventas: [] }, { guardado: alApagarse }, null);
    expect(t().carrito).toEqual([]);
  });

  test('el ticket que volvió se va cuando llega su venta, y lo que se agregó después se queda', async () => {
    const { id } = alta({ nombre: 'Pan' });
    const leche = alta({ nombre: 'Leche' });
    t().abrirCaja(0);
    t().agregar(t().getProducto(id)!, 2);
    const alApagarse = { ...computadora.guardado };
    const pagos = [{ metodo: 'efectivo' as const, monto: 40 }];
    const venta = t().cobrar({ pagos })!;
    // The sale is left out on purpose: the reopened store restores the ticket without knowing it
    // was charged.
    const datos = { productos: t().productos, caja: t().caja };

    const fuente = fuenteDe(datos);
    computadora = crearComputadoraDePrueba({ guardado: alApagarse });
    tienda = crearTienda(fuente, computadora);
    tienda.empezar();
    t().agregar(leche, 1);
    // The sale arrives late, after Leche was added to the restored ticket. Only the part already
    // charged may go.
    fuente.cambiar('ventas', () => [venta]);
    // Gives the reaction to the incoming sale a microtask to run before the ticket is read.
    await null;
    expect(t().carrito).toMatchObject([{ productoId: leche.id, cantidad: 1 }]);
    expect(ultimoAviso()).toBe('Ese ticket ya estaba cobrado: se quedó la primera venta.');

    // El que de verdad no se había cobrado se cobra como cualquiera.
    abrir(datos, { guardado: alApagarse });
    // The sale made from the restored ticket carries the same id as the earlier one. The store
    // must not take its own new sale for a duplicate, hence the check for no 'bad' message.
    expect(t().cobrar({ pagos })).toMatchObject({ id: venta.id });
    await null;
    expect(t().toasts.some(({ tipo }) => tipo === 'bad')).toBe(false);
  });
});

test('con relojes distintos, cada venta queda en un solo corte', () => {
  const fuente = crearFuenteDePrueba();
  // Three stores share one source, with clocks at 10:00, 9:51 and 10:07.
  const cajas = [0, -9, 7].map((minutos, i) => {
    const ahora = new Date(2026, 11, 21, 10, minutos);
    return crearTienda(fuente, crearComputadoraDePrueba({ ahora, computadora: `c${i}` }));
  });
  const [exacta, atrasada, adelantada] = cajas.map((caja) => caja.valor) as [typeof t, typeof t, typeof t];
  const prod = exacta().altaProducto({
    nombre: 'Pan',
    categoria: 'abarrotes',
    unidad: 'pieza',
    precio: 5,
    stock: 9,
  })!;
  const vender = (caja: typeof t) => {
    caja().agregar(caja().getProducto(prod.id)!);
    caja().cobrar({ pagos: [{ metodo: 'efectivo', monto: 5 }] });
  };
  // The second turn is opened by the slow clock on purpose. Under the rules in reloj.ts, a 9:51
  // sale moves up to the 10:00 opening, a cut taken at 10:00 stretches to 10:07 to include the
  // fast clock's sale, and what follows starts one millisecond after that. Each cut should then
  // hold three sales of 5, matching the 15 counted.
  const cortes = [exacta, atrasada].map((abre) => {
    abre().abrirCaja(0);
    for (const caja of [exacta, atrasada, adelantada]) vender(caja);
    return exacta().cerrarCaja(15);
  });
  expect(cortes).toMatchObject([
    { tickets: 3, diferencia: 0 },
    { tickets: 3, diferencia: 0 },
  ]);
});

describe('quién puede qué', () => {
  const luis: Acceso = {
    id: 'a1',
    nombre: 'Luis',
    rol: 'empleado',
    correo: '',
    activo: true,
    tieneContrasena: true,
  } as Acceso;
  const sesion = { sesionId: 'ses_1', acceso: luis, token: null, desde: new Date(), modo: 'en línea' };

  test('sin sesión no se puede nada; un empleado hace lo suyo y no ve costos', () => {
    abrir({ accesos: [luis] });
    expect(t()).toMatchObject({
      protegido: true,
      esDueno: false,
      usuario: { id: 'sin-sesion' },
      discreto: true,
    });
    // Accounts exist but nobody has signed in, so even opening the till is refused; the same call
    // succeeds once the session changes.
    expect(t().abrirCaja(0)).toBeNull();
    computadora.cambiarSesion(sesion as Sesion);
    expect(t().abrirCaja(0)).toBeInstanceOf(Date);
    expect(t().oculta(12)).toBe('•••');
    // The permission is checked before the promotion is read, so an empty object is enough to get
    // the refusal.
    expect(t().guardarPromocion({} as never)).toBeNull();
    expect(ultimoAviso()).toBe('No tienes permiso para «Promociones». Pídeselo al dueño.');
    // guardarConfig is open to everyone in the guard table, and the section decides: 'equipo' is
    // refused and 'ui' accepted for the same employee.
    expect(t().guardarConfig('equipo', { avisarCierre: false })).toBe(false);
    expect(t().guardarConfig('ui', { modoDiscreto: true })).toBe(true);
    alta({ nombre: 'Sal' });
    // The line with a manual price is turned away whole; it is not added at the normal price
    // instead.
    t().agregar(t().productos[0]!, 1, { precioManual: 1 });
    expect(t().carrito).toEqual([]);
  });

  test('de los ajustes que guarda un empleado se anotan los que cambió', () => {
    // Permissions are keyed by access id, and this list grants Luis the settings permission he
    // needs to save.
    const permisos = { [luis.id]: ['configuracion' as const] };
    abrir({ accesos: [luis], config: { ...CONFIG_INICIAL, equipo: { ...CONFIG_INICIAL.equipo, permisos } } });
    computadora.cambiarSesion(sesion as Sesion);
    // Tal como se teclearon; el rojo ya era 5.
    t().guardarConfig('inventario', { rojo: '5', diasCobertura: '10' } as never);
    // Typed values must be converted before comparing. As text, '5' would differ from the stored 5
    // and rojo would be logged as a change.
    expect(t().movimientos.map(({ detalle }) => detalle)).toEqual(['Cambió diasCobertura']);
  });

  test('su sesión queda abierta al entrar y se cierra al desactivarlo', async () => {
    abrir({ accesos: [luis] });
    computadora.cambiarSesion(sesion as Sesion);
    // The session record is written just after the change of session, not within it, so the test
    // yields once.
    await Promise.resolve();
    expect(t().sesiones).toMatchObject([{ id: 'ses_1', nombre: 'Luis', salida: null }]);
    t().cerrarSesion();
    expect(t().sesiones[0]).toMatchObject({ motivoSalida: 'Cerró sesión' });
    expect(t().sesion).toBeNull();
  });
});

test('lo que ya se atendió con un proveedor no se atiende dos veces', () => {
  const { id } = alta({ nombre: 'Refresco', stock: 10 });
  const proveedor = t().altaProveedor({ nombre: 'Norte' })!;
  t().apartarParaIntercambio({ prod: t().getProducto(id)!, cantidad: 6, proveedor });
  // The same old copy is passed to both calls below. The second must be judged by the current
  // state, or the 6 units would return twice and leave 16 instead of 10.
  const visto = t().intercambios[0]!;
  expect(t().getProducto(id)?.stock).toBe(4);
  expect([t().regresarIntercambio(visto), t().regresarIntercambio(visto)]).toEqual([true, false]);
  expect(t().getProducto(id)?.stock).toBe(10);
});

test('un cambio se revierte y el producto queda como estaba', () => {
  const { id } = alta({ nombre: 'Atún', precio: 20 });
  const prod = t().getProducto(id)!;
  const cambios = [{ campo: 'Precio', antes: '$20.00', despues: '$25.00' }];
  t().editarProductos([{ prod, parche: { precio: 25 }, cambios }], { ventana: 'Editar', accion: 'Atún' });
  // Undoing goes by the id of the history line. The count returned is of changes really undone, so
  // repeating it gives 0.
  const renglon = t().historialCambios[0]!.renglones[0]!;
  expect(t().revertirCambios([renglon.id])).toBe(1);
  expect(t().getProducto(id)?.precio).toBe(20);
  expect(t().revertirCambios([renglon.id])).toBe(0);
});

test('una subcategoría no regresa a un nombre que ya se usa, y solo se dice por qué', () => {
  const { id } = alta({ nombre: 'Boing', categoria: 'bebidas', sub: 'Jugos' });
  t().renombrarSubcategoria('bebidas', 'Jugos', 'Néctares');
  const deshacer = { sub: { categoria: 'bebidas', nuevo: 'Néctares', antes: 'Jugos' } };
  // The history line is built by hand with the data needed to undo the rename, then recorded like
  // one from the Categorías window.
  const renglon = renglonCambio({ nombre: 'Néctares', campo: 'Nombre', deshacer, ahora: 1 });
  t().apuntarHistorial(
    entradaHistorial({ ventana: 'Categorías', accion: 'Renombrar', ahora: 1, renglones: [renglon] }),
  );
  // Takes the old name again, so turning Néctares back into Jugos would collide with it.
  alta({ nombre: 'Naranjada', categoria: 'bebidas', sub: 'Jugos' });
  // Remembers how many messages there were, so that slice leaves those of the failed undo: the
  // reason alone, with no general message beside it.
  const dichos = t().toasts.length;
  expect(t().revertirCambios([renglon.id])).toBe(0);
  expect(
    t()
      .toasts.slice(dichos)
      .map(({ texto }) => texto),
  ).toEqual(['Ya hay una subcategoría "Jugos" en Bebidas.']);
  expect(t().getProducto(id)?.sub).toBe('Néctares');
});

test('una consulta cambia de identidad cuando cambia lo que lee, y solo entonces', async () => {
  alta({ nombre: 'Sal' });
  await Promise.resolve();
  // These references are kept to compare with later ones. A message changes nothing that
  // ventasEnRango reads; a new product changes what getProducto reads, so just that one is
  // replaced, while the action keeps its identity.
  const { ventasEnRango, getProducto, altaProducto } = t();
  t().toast('hola');
  await Promise.resolve();
  expect(t().ventasEnRango).toBe(ventasEnRango);
  alta({ nombre: 'Azúcar' });
  expect(t().getProducto).not.toBe(getProducto);
  expect(t().ventasEnRango).toBe(ventasEnRango);
  expect(t().altaProducto).toBe(altaProducto);
});

test('lo que se dice detrás de un rechazo se ve completo cuando el rechazo se quita', () => {
  t().toast('Ese código no entró', 'bad');
  computadora.pasar(2000);
  t().toast('Caja abierta');
  // The clock is now at 4.5 seconds: the rejection is gone, and the message that came 2 seconds
  // after it is still showing. Five seconds later that one has expired too.
  computadora.pasar(2500);
  expect(t().toasts.map(({ texto }) => texto)).toEqual(['Caja abierta']);
  computadora.pasar(5000);
  expect(t().toasts).toEqual([]);
});

test('una configuración a la que le faltan secciones abre con las de fábrica', () => {
  // Only identidad is given, so fondoBase and the permissions consulted below have to come from
  // the defaults.
  abrir({ config: { identidad: { negocio: 'La Esquina' } } as never });
  expect(t().config).toMatchObject({ identidad: { negocio: 'La Esquina' }, caja: { fondoBase: 500 } });
  expect(t().puede('caja')).toBe(true);
});

test('un tutorial sabe qué tiene la tienda para no poner ejemplos de más', () => {
  expect([hayDeTipo('productos'), hayDeTipo('granel'), nombreRealDe('granel')]).toEqual([false, false, '']);
  // With no stock it counts as a product but not as one sold by weight that a tutorial could use.
  // Jamón takes the default stock of 10, so it does count.
  alta({ nombre: 'Queso', granel: true, unidad: 'kg', stock: 0 });
  expect([hayDeTipo('productos'), hayDeTipo('granel')]).toEqual([true, false]);
  alta({ nombre: 'Jamón', granel: true, unidad: 'kg' });
  expect([hayDeTipo('granel'), nombreRealDe('granel'), hayDeTipo('formas')]).toEqual([true, 'Jamón', false]);
});

test('lo que un tutorial agrega al ticket se va con él, y lo que ya traía se queda', () => {
  const [suyo, muestra] = [alta({ nombre: 'Pan', stock: 5 }), alta({ nombre: 'Queso', stock: 5 })];
  t().agregar(suyo);
  fijarTutorialCorriendo(true);
  t().agregar(muestra);
  t().setCantidad(t().carrito[0]!.uid, 3);
  // Ending the tutorial brings back the ticket as it was when it began: the single Pan stays,
  // while the added Queso and the quantity of 3 are dropped.
  fijarTutorialCorriendo(false);
  expect(t().carrito).toMatchObject([{ productoId: suyo.id, cantidad: 1 }]);
});

test('los ejemplos de un tutorial se ven y no se guardan', () => {
  ponerEjemplo('productos');
  const ejemplo = t().productos.at(-1)!;
  expect(ejemplo.simulado).toBe(true);
  // actualizarProducto is not listed in CON_EJEMPLOS, so a call aimed at an example is refused.
  expect(t().actualizarProducto(ejemplo.id, { precio: 1 })).toBeNull();
  alta({ nombre: 'Real' });
  // Removes the examples but not the product registered while they were on display.
  quitarEjemplos();
  expect(t().productos.map((p) => p.nombre)).toEqual(['Real']);
});

test('una acción nueva tampoco guarda ejemplos, sin que nadie la apunte', () => {
  const rechazar = vi.fn();
  // Supplies just what armarClaves uses here: a way to refuse, and a source with nothing left to
  // load.
  const nucleo = { rechazar, fuente: { faltan: () => new Set() } } as unknown as Nucleo;
  const acciones = { nueva: ({ id }: { id: string }) => id };
  const { nueva } = armarClaves(nucleo, [{ acciones }], () => []);
  ponerEjemplo('clientes');
  expect(nueva!.value({ id: 'ana' })).toBe('ana');
  // 'nueva' appears in none of the guard lists, so rejecting examples has to be the default. The
  // plain id passed above goes through; this argument is an example client and is stopped before
  // the action runs.
  expect(nueva!.value(t().clientes.at(-1))).toBeNull();
  // Examples live outside the store, so they would remain for later tests if not removed here.
  quitarEjemplos();
  expect(rechazar).toHaveBeenCalledOnce();
});
