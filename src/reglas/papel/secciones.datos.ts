/** Lo que puede llevar el reporte de un periodo, en el orden en que se ofrece. */
export const SECCIONES_REPORTE = [
  {
    id: 'lectura',
    titulo: 'Lectura del periodo (la escribe el asistente)',
    detalle: 'Qué pasó, qué vigilar y qué conviene hacer, en palabras',
  },
  {
    id: 'ventas',
    titulo: 'Resumen de ventas y ganancia neta',
    detalle: 'Lo vendido, lo que costó y lo que quedó después de gastos',
  },
  {
    id: 'productos',
    titulo: 'Ticket promedio y lo más vendido',
    detalle: 'Qué se movió y cuánto dejó cada cosa',
  },
  { id: 'gastos', titulo: 'Desglose de gastos', detalle: 'En qué se fue el dinero' },
  { id: 'fiado', titulo: 'Estado del fiado', detalle: 'Quién te debe y desde cuándo' },
  { id: 'tendencia', titulo: 'Tendencia del periodo', detalle: 'Día por día, con la variación' },
  {
    id: 'graficas',
    titulo: 'Gráficas de rendimiento',
    detalle: 'Las líneas de lo vendido contra lo que costó',
  },
  {
    id: 'inventario',
    titulo: 'Inventario crítico',
    detalle: 'Lo agotado, lo que hay que resurtir y lo que deja poco margen',
  },
  { id: 'efectivo', titulo: 'Flujo de efectivo', detalle: 'Entradas, salidas y mermas del periodo' },
  {
    id: 'compras',
    titulo: 'Compras al proveedor',
    detalle: 'Qué mercancía llegó, de quién y si se pagó',
  },
  {
    id: 'devoluciones',
    titulo: 'Devoluciones de clientes',
    detalle: 'Qué regresó, por qué y cuánto dinero salió',
  },
  { id: 'conteos', titulo: 'Pesar o contar', detalle: 'Lo que se contó, lo que faltó y lo que sobró' },
  {
    id: 'intercambios',
    titulo: 'Intercambios con el proveedor',
    detalle: 'Lo apartado para cambiar y cómo quedó',
  },
] as const;

/**
 * The list is declared `as const`, so this is a union of its exact entries and not a loose object
 * with string fields.
 */
export type SeccionDelReporte = (typeof SECCIONES_REPORTE)[number];
/**
 * Adding an entry to the list widens this union, and GRUPO then stops compiling until the new id
 * is given a group.
 */
export type IdSeccionReporte = SeccionDelReporte['id'];

/**
 * These names are also the headings: GRUPOS_REPORTE_COMUN uses them as its titles.
 */
type Grupo = 'Resultado del periodo' | 'Dinero' | 'Inventario y proveedores';

/** En qué grupo se elige cada una, y en qué orden. */
const GRUPO: Readonly<Record<IdSeccionReporte, Grupo>> = {
  lectura: 'Resultado del periodo',
  ventas: 'Resultado del periodo',
  productos: 'Resultado del periodo',
  tendencia: 'Resultado del periodo',
  graficas: 'Resultado del periodo',

  gastos: 'Dinero',
  efectivo: 'Dinero',
  fiado: 'Dinero',

  inventario: 'Inventario y proveedores',
  compras: 'Inventario y proveedores',
  devoluciones: 'Inventario y proveedores',
  conteos: 'Inventario y proveedores',
  intercambios: 'Inventario y proveedores',
};

/**
 * Object.keys returns plain strings, hence the cast; it holds because GRUPO's type asks for
 * exactly these ids. The keys come out in the order they are written.
 */
const IDS = Object.keys(GRUPO) as IdSeccionReporte[];
/**
 * A Set keeps the order of first appearance, so groups and ids both follow GRUPO and not
 * SECCIONES_REPORTE. 'Dinero', for example, comes second with gastos, efectivo and fiado, although
 * the list offers fiado before efectivo. Moving a line in GRUPO therefore changes the order here.
 */
export const GRUPOS_REPORTE_COMUN = [...new Set(Object.values(GRUPO))].map((titulo) => ({
  titulo,
  ids: IDS.filter((id) => GRUPO[id] === titulo),
}));
