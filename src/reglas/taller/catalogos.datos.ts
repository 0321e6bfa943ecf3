/*
 * Holds the fixed tables that the rest of the taller reads: options with their labels, the metrics
 * of each source, the page grid and the starting sizes. Ids are what the logic compares, while
 * names are the wording for people. Flags on a metric steer other code: promedio stops series from
 * being summed, and filtros names the one filter that metric accepts. LIENZO and TAMANOS_ELEMENTO
 * share the same grid squares, so a change to either shifts the heights computed for tables.
 */
import type { Pieza } from '../piezas/tipos.ts';
import type {
  AgrupacionTaller,
  FormaGrafica,
  FuenteTaller,
  MetricaTaller,
  RegistroLista,
  TipoElemento,
  TipoPeriodoTaller,
} from './tipos.ts';

/** Lo que el taller ofrece, con las palabras con que lo ofrece. */

interface Opcion<T extends string> {
  /**
   * Narrowed by T, so an id outside the matching union fails to compile instead of becoming an
   * option nothing recognises.
   */
  id: T;
  nombre: string;
}

/**
 * "mes" is a rolling 30 days, not a calendar month; that is "este_mes" or "mes_pasado". It is also
 * the type nuevoPeriodoTaller uses when none is given. "personalizado" takes its days from desde
 * and hasta, as periodoPersonalizado fills them in.
 */
export const PERIODOS_TALLER: readonly Opcion<TipoPeriodoTaller>[] = [
  { id: 'hoy', nombre: 'Hoy' },
  { id: 'ayer', nombre: 'Ayer' },
  { id: 'semana', nombre: 'Últimos 7 días' },
  { id: 'mes', nombre: 'Últimos 30 días' },
  { id: 'este_mes', nombre: 'Este mes' },
  { id: 'mes_pasado', nombre: 'Mes pasado' },
  { id: 'anio', nombre: 'Este año' },
  { id: 'personalizado', nombre: 'Fechas a mano' },
];

/**
 * The grouping decides how many rows a table needs, and through that its automatic height. New
 * elements start with "dia", while comparison cards start with "total".
 */
export const AGRUPACIONES_TALLER: readonly Opcion<AgrupacionTaller>[] = [
  { id: 'dia', nombre: 'Día por día' },
  { id: 'semana', nombre: 'Por semana' },
  { id: 'mes', nombre: 'Por mes' },
  { id: 'total', nombre: 'Total de cada periodo' },
];

/**
 * "tienda" needs no choice of ids: datosPorPoner puts the single id "tienda" in their place. With
 * any other source, an empty selection yields no series.
 */
export const FUENTES_TALLER: readonly Opcion<FuenteTaller>[] = [
  { id: 'producto', nombre: 'Productos' },
  { id: 'categoria', nombre: 'Categorías' },
  { id: 'tienda', nombre: 'Toda la tienda' },
  { id: 'pago', nombre: 'Formas de pago' },
  { id: 'proveedor', nombre: 'Proveedores' },
  { id: 'cliente', nombre: 'Clientes' },
];

/**
 * filtros must match a key of a series' filters, since filtrosDe uses it to look up the chosen
 * values and drops the rest. promedio marks values that can't be added: with two products chosen,
 * sumados on and precio_promedio among the metrics, juntar still comes out false and the products
 * stay as separate ids. One average in the selection has that effect on all of its metrics.
 */
const DE_PRODUCTO: readonly MetricaTaller[] = [
  { id: 'vendido', nombre: 'Dinero vendido', grupo: 'Ventas', formato: 'dinero' },
  { id: 'unidades', nombre: 'Unidades vendidas', grupo: 'Ventas', formato: 'cantidad' },
  { id: 'ganancia', nombre: 'Ganancia generada', grupo: 'Ventas', formato: 'dinero' },
  { id: 'costo', nombre: 'Costo de lo vendido', grupo: 'Ventas', formato: 'dinero' },
  {
    id: 'precio_promedio',
    nombre: 'Precio promedio cobrado',
    grupo: 'Ventas',
    formato: 'dinero',
    promedio: true,
  },
  {
    id: 'existencia',
    nombre: 'Existencia al cierre de cada día',
    grupo: 'Inventario',
    formato: 'cantidad',
    estimada: true,
  },
  {
    id: 'surtido_unidades',
    nombre: 'Unidades que llegaron (surtido)',
    grupo: 'Inventario',
    formato: 'cantidad',
    filtros: 'proveedores',
  },
  {
    id: 'surtido_dinero',
    nombre: 'Dinero de lo surtido',
    grupo: 'Inventario',
    formato: 'dinero',
    filtros: 'proveedores',
  },
  {
    id: 'surtido_veces',
    nombre: 'Veces que se surtió',
    grupo: 'Inventario',
    formato: 'entero',
    filtros: 'proveedores',
  },
  {
    id: 'costo_compra',
    nombre: 'Costo de compra por pieza',
    grupo: 'Inventario',
    formato: 'dinero',
    promedio: true,
    filtros: 'proveedores',
  },
  {
    id: 'merma_unidades',
    nombre: 'Mermas (unidades)',
    grupo: 'Pérdidas',
    formato: 'cantidad',
    filtros: 'motivos',
  },
  {
    id: 'merma_dinero',
    nombre: 'Mermas (dinero perdido)',
    grupo: 'Pérdidas',
    formato: 'dinero',
    filtros: 'motivos',
  },
  {
    id: 'merma_veces',
    nombre: 'Veces que hubo merma',
    grupo: 'Pérdidas',
    formato: 'entero',
    filtros: 'motivos',
  },
  { id: 'conteo_dif', nombre: 'Diferencias al pesar o contar', grupo: 'Pérdidas', formato: 'cantidad' },
  {
    id: 'devuelto_unidades',
    nombre: 'Devoluciones de clientes (unidades)',
    grupo: 'Pérdidas',
    formato: 'cantidad',
  },
  {
    id: 'devuelto_dinero',
    nombre: 'Devoluciones de clientes (dinero devuelto)',
    grupo: 'Pérdidas',
    formato: 'dinero',
  },
];

/**
 * Metric ids are unique within a source, not across them: "compras" exists for both tienda and
 * proveedor, and "fiado" for both tienda and cliente, so a lookup needs the source too. The Record
 * type demands an entry for every source. Categories reuse the product metrics minus the two
 * averages, 14 of the 16, so a metric added to DE_PRODUCTO appears in both unless it is marked
 * promedio. Being built by filter, the category list keeps the product order.
 */
export const METRICAS_TALLER: Readonly<Record<FuenteTaller, readonly MetricaTaller[]>> = {
  producto: DE_PRODUCTO,
  // El promedio de una categoría mezclaría una pieza de pan con un kilo de carne.
  categoria: DE_PRODUCTO.filter(({ promedio }) => !promedio),
  tienda: [
    { id: 'ventas', nombre: 'Vendido', grupo: 'Ventas', formato: 'dinero' },
    { id: 'tickets', nombre: 'Tickets cobrados', grupo: 'Ventas', formato: 'entero' },
    { id: 'ticket_promedio', nombre: 'Ticket promedio', grupo: 'Ventas', formato: 'dinero', promedio: true },
    { id: 'unidades', nombre: 'Unidades vendidas', grupo: 'Ventas', formato: 'cantidad' },
    { id: 'fiado', nombre: 'Fiado nuevo', grupo: 'Ventas', formato: 'dinero' },
    { id: 'ganancia', nombre: 'Ganancia generada', grupo: 'Ganancias', formato: 'dinero' },
    { id: 'bruta', nombre: 'Ganancia bruta (menos mermas)', grupo: 'Ganancias', formato: 'dinero' },
    { id: 'neta', nombre: 'Ganancia neta', grupo: 'Ganancias', formato: 'dinero' },
    { id: 'margen', nombre: 'Margen', grupo: 'Ganancias', formato: 'porcentaje', promedio: true },
    { id: 'costo', nombre: 'Costo de lo vendido', grupo: 'Dinero que sale', formato: 'dinero' },
    {
      id: 'gastos',
      nombre: 'Gastos del negocio',
      grupo: 'Dinero que sale',
      formato: 'dinero',
      filtros: 'categorias_gasto',
    },
    { id: 'mermas', nombre: 'Mermas (dinero perdido)', grupo: 'Dinero que sale', formato: 'dinero' },
    { id: 'compras', nombre: 'Compras a proveedores', grupo: 'Dinero que sale', formato: 'dinero' },
    { id: 'ingresos', nombre: 'Ingresos externos', grupo: 'Dinero que entra', formato: 'dinero' },
    { id: 'abonos', nombre: 'Abonos de fiado recibidos', grupo: 'Dinero que entra', formato: 'dinero' },
  ],
  pago: [
    { id: 'cobrado', nombre: 'Lo cobrado con esa forma de pago', grupo: 'Formas de pago', formato: 'dinero' },
  ],
  proveedor: [
    { id: 'compras', nombre: 'Compras (dinero)', grupo: 'Compras', formato: 'dinero' },
    { id: 'compras_unidades', nombre: 'Unidades recibidas', grupo: 'Compras', formato: 'cantidad' },
    { id: 'compras_veces', nombre: 'Entregas recibidas', grupo: 'Compras', formato: 'entero' },
    { id: 'pagos', nombre: 'Pagos que le hiciste', grupo: 'Pagos', formato: 'dinero' },
  ],
  cliente: [
    { id: 'fiado', nombre: 'Lo que se le fió', grupo: 'Fiado', formato: 'dinero' },
    { id: 'abonos', nombre: 'Lo que abonó', grupo: 'Fiado', formato: 'dinero' },
  ],
};

/**
 * Adding a form here is not enough for it to behave as round or as a line: esFormaCircular and
 * esDeLineas in crear.ts compare ids one by one, and a new one would be neither.
 */
export const FORMAS_GRAFICA: readonly (Opcion<FormaGrafica> & { desc: string })[] = [
  { id: 'columnas', nombre: 'Columnas', desc: 'Para comparar cantidades' },
  { id: 'barras', nombre: 'Barras', desc: 'Columnas acostadas: nombres largos' },
  { id: 'lineas', nombre: 'Líneas', desc: 'Para ver cómo sube y baja' },
  { id: 'area', nombre: 'Área', desc: 'Líneas con relleno' },
  { id: 'apiladas', nombre: 'Apiladas', desc: 'Cada columna partida en sus partes' },
  { id: 'dona', nombre: 'Dona', desc: 'Qué parte pone cada uno' },
  { id: 'pastel', nombre: 'Pastel', desc: 'Como la dona, sin hueco' },
];

/**
 * Shared by several entries of REGISTROS_LISTA, so a source added here reaches all of those
 * records at once.
 */
const DE_MERCANCIA: readonly FuenteTaller[] = ['producto', 'categoria', 'tienda'];

/**
 * fuentes says which sources a record goes with. Surtidos spreads the shared list into a new array
 * to add suppliers, which leaves the other records without them. "pago" appears in none, and
 * "libreta" belongs to customers alone.
 */
export const REGISTROS_LISTA: readonly (Opcion<RegistroLista> & { fuentes: readonly FuenteTaller[] })[] = [
  { id: 'ventas', nombre: 'Ventas, renglón por renglón', fuentes: DE_MERCANCIA },
  { id: 'reabastos', nombre: 'Surtidos (entradas de mercancía)', fuentes: [...DE_MERCANCIA, 'proveedor'] },
  { id: 'mermas', nombre: 'Mermas, una por una', fuentes: DE_MERCANCIA },
  { id: 'conteos', nombre: 'Pesar o contar', fuentes: DE_MERCANCIA },
  { id: 'devoluciones', nombre: 'Devoluciones de clientes', fuentes: DE_MERCANCIA },
  { id: 'precios', nombre: 'Cambios de precio', fuentes: DE_MERCANCIA },
  { id: 'gastos', nombre: 'Gastos del negocio', fuentes: ['tienda'] },
  { id: 'libreta', nombre: 'Cuenta de fiado (cargos y abonos)', fuentes: ['cliente'] },
];

/** La cuadrícula de una hoja; `unidad` en pixeles. */
export const LIENZO = { columnas: 72, filas: 96, unidad: 10 } as const;

/** En cuadros. */
export const TAMANOS_ELEMENTO: Readonly<Record<TipoElemento, { w: number; h: number }>> = {
  grafica: { w: 72, h: 30 },
  tabla: { w: 72, h: 26 },
  cifras: { w: 72, h: 9 },
  lista: { w: 72, h: 30 },
  texto: { w: 36, h: 10 },
  pieza: { w: 72, h: 30 },
};

/**
 * The metric names here follow the Pieza type, not METRICAS_TALLER: a product ranking asks for
 * "ventas", whereas the product metric above is called "vendido". Looking these up with
 * metricaTaller under the same entity could therefore return null. The two rankings differ in
 * direction and also in measure: the top one goes by "ventas" and the bottom one by "unidades",
 * each limited to 10.
 */
export const CUADROS_HECHOS: readonly { nombre: string; pieza: Pieza }[] = [
  { nombre: 'De lo vendido a la ganancia neta', pieza: { tipo: 'cascada' } },
  { nombre: 'Por dónde entró y salió el dinero', pieza: { tipo: 'flujo' } },
  { nombre: 'Las horas en que más se vende', pieza: { tipo: 'calor', metrica: 'ventas' } },
  { nombre: 'Calendario de ventas', pieza: { tipo: 'calendario', metrica: 'ventas' } },
  {
    nombre: 'Lo que más se vende',
    pieza: {
      tipo: 'ranking',
      entidad: 'producto',
      metrica: 'ventas',
      orden: 'mas',
      limite: 10,
      vista: 'barras',
    },
  },
  {
    nombre: 'Lo que menos se vende',
    pieza: {
      tipo: 'ranking',
      entidad: 'producto',
      metrica: 'unidades',
      orden: 'menos',
      limite: 10,
      vista: 'barras',
    },
  },
  {
    nombre: 'Qué categoría vende más',
    pieza: { tipo: 'reparto', entidad: 'categoria', metrica: 'ventas', vista: 'dona' },
  },
  {
    nombre: 'Cada producto: unidades contra margen',
    pieza: { tipo: 'dispersion', x: 'unidades', y: 'margen', vista: 'puntos' },
  },
  { nombre: 'Margen contra tu objetivo', pieza: { tipo: 'medidor', metrica: 'margen', vista: 'aguja' } },
];
