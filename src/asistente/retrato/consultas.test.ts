/*
 * Puts the model's queries to a small store with a fixed clock and checks the objects they return.
 * It goes through catalogue search with misspellings and ties, requests that must find nothing,
 * the accounts of a customer and a supplier, the money figures before and after a sale, and word
 * likeness on its own.
 */
import { expect, it } from 'vitest';
import { cliente } from '../../reglas/clientes/ejemplos.prueba.ts';
import { producto, proveedor, recepcion } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { ejecutarConsulta } from './consultas.ts';
import { palabrasSeParecen } from './parecido.ts';

/**
 * Months count from zero, so this is 21 December 2026 at ten. The other dates hang on it: the
 * charge of 30 November is 21 days old and the payment due on 19 December is 2 days late.
 */
const AHORA = new Date(2026, 11, 21, 10);
/**
 * Four products share "Coca-Cola" so that they tie, and one of them has a stock of 0.004, which
 * has to read as sold out. Cebolla is the only one in verduras.
 */
const productos = [
  producto({ id: 'c6', nombre: 'Coca-Cola 600 ml', precio: 18, costo: 12 }),
  producto({ id: 'c2', nombre: 'Coca-Cola 2 L', stock: 0.004 }),
  producto({ id: 'cz', nombre: 'Coca-Cola Zero' }),
  producto({ id: 'ca', nombre: 'Coca-Cola Light' }),
  producto({ id: 'ce', nombre: 'Cebolla', categoria: 'verduras', unidad: 'kg' }),
];
const movimiento = { id: 'a', tipo: 'cargo', fecha: new Date(2026, 10, 30), monto: 90, lineas: null };
const clientes = [
  cliente({ id: 'm', nombre: 'Doña Meche', deuda: 50 }),
  cliente({ id: 'l', nombre: 'María López', deuda: 90, limite: 200, movimientos: [movimiento as never] }),
];

const abrir = () =>
  abrirTienda({
    productos,
    clientes,
    proveedores: [proveedor()],
    recepciones: [recepcion({ fechaLimitePago: new Date(2026, 11, 19) })],
  });
/**
 * Each call opens a new store unless one is passed in, so a test that sells something has to hand
 * over its own to see the sale.
 */
const preguntar = (nombre: string, argumentos?: unknown, { t } = abrir()) =>
  ejecutarConsulta(nombre, argumentos, t(), AHORA);

// "600" breaks the tie between the colas, a misspelling still reaches Cebolla, and so does its
// category alone.
it.each([
  ['la coca de 600', ['Coca-Cola 600 ml']],
  ['sevolla', ['Cebolla']],
  ['verduras', ['Cebolla']],
  // Empatan cuatro: van tres, por nombre.
  ['coca', ['Coca-Cola 2 L', 'Coca-Cola 600 ml', 'Coca-Cola Light']],
])('busca «%s» en el catálogo', async (termino_busqueda, nombres) => {
  expect(await preguntar('consultar_catalogo', { termino_busqueda })).toMatchObject({
    coincidencias: nombres.length,
    ambiguo: nombres.length > 1,
    productos: nombres.map((nombre) => ({ nombre })),
  });
});

it('de un producto dice precio, costo, margen y si queda', async () => {
  const { productos: hallados } = await preguntar('consultar_catalogo', { termino_busqueda: 'coca' });
  // They come by name: 2 L, 600 ml, Light. The margin is (18 - 12) / 18 = 33.3 %. The empty object
  // only asks that a third one be there.
  expect(hallados).toMatchObject([
    { existencia: 0, agotado: true },
    { precio_venta_mxn: 18, costo_mxn: 12, margen_pct: 33.3, existencia: 10, unidad: 'pz', agotado: false },
    {},
  ]);
});

// The first two are names that plain objects inherit, so they check that only own queries are
// found. The others fail by their content: no arguments, only filler words, an object where text
// goes, a blank, or a name from the other list.
it.each<[string, unknown]>([
  ['constructor', {}],
  ['__proto__', {}],
  ['consultar_catalogo', undefined],
  ['consultar_catalogo', { termino_busqueda: 'de la' }],
  ['consultar_catalogo', { termino_busqueda: { raro: true } }],
  ['consultar_movimientos_entidad', { nombre: ' ' }],
  // El "doña" no alcanza para darle la cuenta de otra.
  ['consultar_movimientos_entidad', { nombre: 'doña Chayo' }],
  ['consultar_movimientos_entidad', { tipo: 'proveedor', nombre: 'María' }],
])('%s con %o no encuentra nada', async (nombre, argumentos) => {
  expect(await preguntar(nombre, argumentos)).toEqual({ estado: 'VACIO' });
});

it('da la cuenta de un cliente o de un proveedor', async () => {
  // toEqual and not toMatchObject: one field more or less fails, because the model counts on this
  // exact shape.
  expect(await preguntar('consultar_movimientos_entidad', { nombre: 'doña Mari' })).toEqual({
    tipo: 'cliente',
    nombre: 'María López',
    te_debe_mxn: 90,
    esta_a_mano: false,
    // Lleva justo los días de tolerancia.
    dias_sin_pagar: 21,
    vencido: false,
    limite_mxn: 200,
  });
  const delNorte = { tipo: 'proveedor', nombre: 'los del norte' };
  expect(await preguntar('consultar_movimientos_entidad', delNorte)).toEqual({
    tipo: 'proveedor',
    nombre: 'Refrescos del Norte',
    le_debes_mxn: 100,
    dias_vencido: 2,
    dias_credito: 7,
    telefono: null,
  });
});

it('las cifras de dinero piden la caja abierta, y sin periodo son las de hoy', async () => {
  const tienda = abrir();
  const cifras = (rango_fechas: string) => preguntar('consultar_caja_y_finanzas', { rango_fechas }, tienda);
  // The closed till answers before the period is even looked at.
  expect(await cifras('ayer')).toEqual({ estado: 'CAJA_CERRADA' });
  const { t } = tienda;
  t().abrirCaja(100);
  t().agregar(t().getProducto('c6'), 2);
  t().cobrar({ pagos: [{ metodo: 'efectivo', monto: 36 }] });
  // Two at 18 make 36 and cost 24, which leaves 12, or 33.3 %. The drawer should hold the 100 it
  // opened with plus 36 in cash.
  const deHoy = {
    ventas: {
      vendido_mxn: 36,
      tickets: 1,
      ticket_promedio_mxn: 36,
      costo_mercancia_mxn: 24,
      margen_pct: 33.3,
    },
    ganancias: { generada_mxn: 12, cobrada_mxn: 12, neta_mxn: 12, bruta_mxn: 12 },
    caja: { abierta: true, fondo_inicial_mxn: 100, efectivo_esperado_mxn: 136 },
  };
  // A period that isn't known falls back to today, and the answer says so.
  expect(await cifras('__proto__')).toMatchObject({ periodo: 'hoy', ...deHoy });
  expect(await cifras('semana')).toMatchObject({ periodo: 'semana', ...deHoy });
  // A day without sales gives a margin of 0 instead of a division by zero.
  expect(await cifras('ayer')).toMatchObject({ periodo: 'ayer', ventas: { vendido_mxn: 0, margen_pct: 0 } });
});

// Length matters: one different letter is too much in the five of "papas", but not in the six of
// "frijol".
it.each([
  ['papas', 'papaz', false],
  ['frijol', 'frijal', true],
  ['galleta', 'galletero', true],
  ['jitomates', 'hitomatez', true],
  ['sal', 'salsa', true],
])('«%s» y «%s» se parecen: %s', (a, b, si) => {
  expect(palabrasSeParecen(a, b)).toBe(si);
});
