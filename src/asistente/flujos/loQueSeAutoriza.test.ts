/*
 * Proves that an answer which changes what a flow writes also changes what the person reads before
 * authorising it. TAREAS holds, for each task, a working set of answers and alternatives for
 * single answers. autorizar runs a flow to the end and returns both the lines read and the store
 * written; the parametrised test runs it twice, with one answer swapped, and wants both results to
 * differ. A last test fails if a flow in FLUJOS is neither in TAREAS nor in the list of those
 * exempt.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { COLECCIONES_TIENDA } from '../../base/colecciones.ts';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { producto, proveedor, recepcion } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { Semillas } from '../../state/nucleo/fuente.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { pedirFlujo } from './flujo.prueba.ts';
import { FLUJOS } from './indice.ts';

/**
 * Months count from 0, so this is 21 December 2026 at 10:00 local time. The dia_anterior answers,
 * 20 and 19 December, depend on it to be past days.
 */
const AHORA = new Date(2026, 11, 21, 10);

/**
 * Things that a task picks by id come in pairs, so that an alternative answer has a second valid
 * target. Both gastos are of 90 and both recepciones total 900: a summary that showed the amount
 * without the name would read the same for either, and the test would notice.
 */
const TIENDA: Partial<Semillas> = {
  productos: [
    producto({ stock: 12, costo: 12, precio: 18, proveedorId: 'norte' }),
    producto({ id: 'papas', nombre: 'Papas', stock: 9, costo: 9, precio: 15 }),
  ],
  categorias: ['Botanas', 'Limpieza'].map((nombre) => ({ id: nombre, nombre, subs: null, oculta: false })),
  proveedores: [proveedor(), proveedor({ id: 'sur', nombre: 'Dulces del Sur' })],
  recepciones: [recepcion({ total: 900 }), recepcion({ id: 'otra', proveedorId: 'sur', total: 900 })],
  clientes: [cliente({ deuda: 300 }), cliente({ id: 'rosa', nombre: 'Rosa Vela', deuda: 200 })],
  gastos: ['Renta', 'Luz'].map((categoria) => ({
    id: categoria,
    categoria,
    monto: 90,
    tipo: 'unico',
  })) as never,
  solicitudes: ['Pilas', 'Velas'].map((texto) => ({
    id: texto,
    texto,
    clave: texto,
    menciones: [AHORA],
  })) as never,
};

/**
 * Amounts are given as strings, the way they are typed, so the flows have to parse them too. In
 * TAREAS the second set need not repeat the first: a key found only there, such as metodo in
 * abono, is added to the answers instead of replacing one.
 */
type Datos = Record<string, unknown>;

/** Con qué se contesta cada tarea, y qué más se pudo contestar a cada cosa. */
const TAREAS: [flujo: string, datos: Datos, oTambien: Datos][] = [
  [
    'reabastecer',
    {
      productoId: 'refresco',
      sueltas: '5',
      total: '60',
      proveedorId: 'norte',
      yaPagado: true,
      fuente: 'caja',
    },
    {
      productoId: 'papas',
      sueltas: '6',
      total: '70',
      precio: '25',
      proveedorId: 'sur',
      yaPagado: false,
      fuente: 'guardado',
    },
  ],
  ['precio', { productoId: 'refresco', precioFinal: '20' }, { productoId: 'papas', precioFinal: '21' }],
  ['precio', { productoId: 'refresco', modo: 'ajuste', ajuste: '2' }, { ajuste: '3' }],
  [
    'abono',
    { clienteId: 'mora', monto: '100' },
    { clienteId: 'rosa', monto: '50', todo: true, metodo: 'tarjeta' },
  ],
  ['perdonar', { clienteId: 'mora', modo: 'absorber' }, { clienteId: 'rosa', modo: 'poner' }],
  [
    'merma',
    { productoId: 'refresco', cantidad: '2', motivo: 'Caducado' },
    { productoId: 'papas', cantidad: '3', motivo: 'Roto' },
  ],
  [
    'producto',
    {
      nombre: 'Cloro',
      codigo: '11',
      categoria: 'Limpieza',
      stock: '5',
      total: '50',
      precio: '20',
      minimo: '2',
    },
    {
      nombre: 'Pan',
      codigo: '22',
      categoria: 'Botanas',
      unidad: 'kg',
      stock: '6',
      total: '55',
      precio: '21',
      minimo: '3',
    },
  ],
  [
    'promocion',
    { productoId: 'refresco', tipo: 'precio', valor: '15' },
    { productoId: 'papas', tipo: '2x1', valor: '14', vigencia: 'hoy' },
  ],
  ['promocion', { productoId: 'refresco', tipo: 'paquete', valor: '40' }, { valor: '41', piezas: '4' }],
  ['faltante', { texto: 'Cerillos' }, { texto: 'Focos' }],
  [
    'cliente',
    { nombre: 'Ana Paz', telefono: '5511112222', limite: '300' },
    { nombre: 'Eva Paz', telefono: '5511112223', limite: '400' },
  ],
  [
    'proveedor',
    { nombre: 'La Ideal', telefono: '5511112222', credito: 'credito', diasCredito: '8' },
    { nombre: 'La Moderna', telefono: '5511112223', credito: 'contado', diasCredito: '15' },
  ],
  [
    'gasto',
    { categoria: 'Luz', descripcion: 'Recibo', monto: '50', tipo: 'unico', metodoPago: 'efectivo' },
    {
      categoria: 'Agua',
      descripcion: 'Garrafón',
      monto: '60',
      tipo: 'recurrente',
      metodoPago: 'transferencia',
    },
  ],
  [
    'ingreso',
    { categoria: 'Otro', descripcion: 'Vitrina', monto: '50', tipo: 'recurrente', metodoPago: 'efectivo' },
    {
      categoria: 'Renta de espacio',
      descripcion: 'Mesa',
      monto: '60',
      tipo: 'unico',
      frecuencia: 'semanal',
      metodoPago: 'otro',
    },
  ],
  ['abrir_caja', { fondo: '500' }, { fondo: '600' }],
  [
    'salida',
    { clase: 'gasto', monto: '50', motivo: 'Bolsas' },
    { clase: 'retiro_dueno', monto: '60', motivo: 'Hielo' },
  ],
  ['categoria', { nombre: 'Mascotas' }, { nombre: 'Juguetes' }],
  ['pedido', { solicitudId: 'Pilas' }, { solicitudId: 'Velas', yaLoTengo: true }],
  [
    'pago_proveedor',
    { proveedorId: 'norte', monto: '50', fuente: 'caja' },
    { proveedorId: 'sur', monto: '60', todo: true, fuente: 'guardado' },
  ],
  ['conteo', { productoId: 'refresco', hay: '3' }, { productoId: 'papas', hay: '4' }],
  [
    'forma',
    { productoId: 'refresco', forma: 'Six', cantidad: '6', precio: '100' },
    { productoId: 'papas', forma: 'Bolsa', cantidad: '5', precio: '99' },
  ],
  [
    'devolucion',
    {
      productoId: 'refresco',
      cantidad: '1',
      destino: 'merma',
      motivo: 'Roto',
      devolvioDinero: true,
      monto: '10',
    },
    {
      productoId: 'papas',
      cantidad: '2',
      destino: 'stock',
      motivo: 'Pasado',
      devolvioDinero: false,
      monto: '11',
    },
  ],
  [
    'devolucion',
    {
      productoId: 'refresco',
      cantidad: '2',
      destino: 'cambio',
      tipoCambio: 'otro',
      cambioProductoId: 'papas',
      cambioCantidad: '1',
    },
    { tipoCambio: 'igual', cambioCantidad: '2' },
  ],
  [
    'ticket',
    { productoId: 'refresco', cantidad: '2' },
    { productoId: 'papas', cantidad: '3', precio: '17', pesos: '36' },
  ],
  ['eliminar', { que: 'gasto', id: 'Renta' }, { id: 'Luz' }],
  [
    'dia_anterior',
    { fecha: '2026-12-20', vendido: '100', ganancia: '30' },
    { fecha: '2026-12-19', vendido: '110', ganancia: '20' },
  ],
  ['editar', { clave: 'cliente.limite', id: 'mora', valor: '900' }, { id: 'rosa', valor: '800' }],
];

/** No escriben en la tienda, o lo que escriben sale de una persona y no del modelo. */
const NO_LLEVAN_DATOS = [
  'acceso actualizar aparato apariencia contrasena corte_caja mandar_corte recordar reporte_pdf sesion',
].flatMap((ids) => ids.split(' '));

/**
 * Starts from no prior answers, gives them in one go and carries the flow out. It fails on the
 * spot if the flow objects or does not end with ok, so the caller does not compare two runs that
 * wrote nothing because they were refused.
 */
async function autorizar(flujo: string, datos: Datos) {
  const pedida = pedirFlujo(
    FLUJOS.get(flujo)!,
    {},
    {
      semillas: TIENDA,
      // The caja starts open with 1000 so that tasks paid in cash can go through; abrir_caja is
      // left out because it must do the opening itself.
      antes: (t) => flujo !== 'abrir_caja' && t.abrirCaja(1000),
    },
  );
  pedida.contestar(datos);
  // Has to be taken before hacer(): the lines are built from the store, and what matters is what
  // the person sees before anything is written.
  const seLee = pedida.renglones();
  // Array items are evaluated in order, so objecion() is asked before hacer() changes the store.
  // Asked afterwards it could refuse, as a debt already forgiven does.
  expect([pedida.objecion(), await pedida.hacer()]).toMatchObject([null, { ok: true }]);
  // Taken after hacer() so that the state includes the write. The collections are turned into one
  // string, with carrito added to them, and a change in any of these places makes two runs differ.
  const t = pedida.t();
  return {
    seLee,
    seEscribio: JSON.stringify([
      t.carrito,
      ...COLECCIONES_TIENDA.map((cual) => t[cual as keyof ValorTienda]),
    ]),
  };
}

// With a running clock, two runs could store different times and seem to write different things
// even when the swapped answer had no effect. Only Date is faked; timers stay real, so async code
// that waits on them still finishes.
beforeEach(() => void vi.useFakeTimers({ now: AHORA, toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

it.each(
  TAREAS.flatMap(([flujo, datos, oTambien]) =>
    Object.entries(oTambien).map(([clave, otro]) => ({ flujo, clave, datos, otro })),
  ),
)(
  '$flujo: si "$clave" cambia lo que se escribe, se lee antes de autorizar',
  async ({ flujo, clave, datos, otro }) => {
    const una = await autorizar(flujo, datos);
    const otra = await autorizar(flujo, { ...datos, [clave]: otro });
    // Guards the table itself: if the alternative wrote the same thing, the check on what is read
    // would prove nothing, so such a row needs another value.
    expect(otra.seEscribio).not.toBe(una.seEscribio);
    expect(otra.seLee).not.toEqual(una.seLee);
  },
);

// A flow newly added to FLUJOS fails here until it gets a row in TAREAS or joins the exempt list.
// Tasks with several rows, such as precio or devolucion, count once in the Set.
it('ninguna tarea se queda sin revisar', () => {
  const revisadas = new Set([...TAREAS.map(([flujo]) => flujo), ...NO_LLEVAN_DATOS]);
  expect([...FLUJOS.keys()].filter((id) => !revisadas.has(id))).toEqual([]);
});
