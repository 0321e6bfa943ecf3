/*
 * Builds the inventory chapter: a table of products that are out or running low, and another of
 * those below the target margin. Both start from `aLaVenta`, which removes what is no longer sold,
 * so the two agree on which products count. The work goes in steps, as each table is itself a
 * generator whose pauses pass through `yield*`. The sections come back as the return value, in
 * print order.
 */
import { formatearPesos, OCULTO } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import type { Porcentaje } from '../../../base/tipos/comunes.ts';
import type { SeccionTabla } from '../../../base/tipos/reporte.ts';
import { bajoObjetivo, margenDeProducto } from '../../configuracion/margenes.ts';
import { idsFueraDeVenta } from '../../existencias/bajas.ts';
import type { DatosDeReporte } from '../cifrasDelReporte.ts';
import { pasosDeCuadro } from '../cuadros.ts';
import { cantidadDeReporte, escritoO, porcentaje } from '../formatos.ts';
import { capitulo, type ReporteEnCurso } from './capitulo.ts';

export const INVENTARIO = capitulo('Inventario', {
  *inventario(reporte) {
    const hay = aLaVenta(reporte.tienda);
    // A pause between filtering the catalog and starting the first table, so the caller gets a
    // turn before the next stretch of work.
    yield;
    const agotado = yield* critico(hay);
    return [agotado, yield* pocoMargen(hay, reporte)];
  },
});

/** Lo que ya no se vende no hace falta surtirlo, ni subirle el precio. */
export function aLaVenta({
  productos,
  reorden,
  bajas,
}: Pick<DatosDeReporte, 'productos' | 'reorden' | 'bajas'>) {
  // Stock by id for the whole catalog, handed to `idsFueraDeVenta` as a lookup. An id that is no
  // longer in the catalog gives undefined, not 0.
  const stocks = new Map(productos.map((p) => [p.id, p.stock]));
  const fuera = idsFueraDeVenta(bajas, (id) => stocks.get(id));
  return {
    productos: productos.filter((p) => !fuera.has(p.id)),
    reorden: reorden.filter((p) => !fuera.has(p.id)),
  };
}

const nombreDe = ({ nombre }: { nombre: string }): string => escritoO(nombre, 'Producto sin nombre');

/** Con 99 días no se sabe a qué ritmo se vende. */
export const seSabeCuantoDura = (dias: number): boolean => Number.isFinite(dias) && dias < 99;

/**
 * With 12 days the text gives the 12 days. With 99 or more, or with Infinity or NaN, there is no
 * known pace, so it only says the product is below the minimum.
 */
const cuantoDura = (dias: number): string =>
  seSabeCuantoDura(dias) ? `Para ${contarCon(dias, 'día')}` : 'Por debajo del mínimo';

type ALaVenta = ReturnType<typeof aLaVenta>;

function critico({ productos, reorden }: ALaVenta): Generator<undefined, SeccionTabla> {
  // Split by stock so that a product in both lists isn't printed twice: the catalog gives those at
  // 0 or less, `reorden` those above 0. A negative stock, say -2, also prints as 0 left. Sold-out
  // products come first.
  const registros = [
    ...productos
      .filter((p) => p.stock <= 0)
      .map((p) => ({ producto: nombreDe(p), quedan: '0', estado: 'AGOTADO' })),
    ...reorden
      .filter((p) => p.stock > 0)
      .map((p) => ({
        producto: nombreDe(p),
        quedan: cantidadDeReporte(p.stock, p),
        estado: cuantoDura(p.diasRestantes),
      })),
  ];
  return pasosDeCuadro({
    titulo: 'Inventario crítico',
    registros,
    vacio: 'Nada agotado ni por debajo del mínimo',
    columnas: [
      { titulo: 'Producto', celda: (r) => r.producto },
      { titulo: 'Quedan', der: true, celda: (r) => r.quedan },
      { titulo: 'Estado', celda: (r) => r.estado },
    ],
  });
}

/** Lo que deja menos, primero. */
export const porDebajoDelMargen = (productos: readonly Producto[], objetivo: Porcentaje): Producto[] =>
  productos
    .filter((p) => bajoObjetivo(p, objetivo))
    .sort((a, b) => margenDeProducto(a) - margenDeProducto(b));

/**
 * The text for an empty table depends on `tapado` as well: when the rows are withheld on purpose,
 * saying that the whole catalog reaches the target could be false.
 */
function pocoMargen(
  { productos }: ALaVenta,
  { tienda, tapado }: ReporteEnCurso,
): Generator<undefined, SeccionTabla> {
  const { margenObjetivo } = tienda.config.precios;
  return pasosDeCuadro({
    titulo: `Por debajo del margen objetivo (${porcentaje(margenObjetivo)})`,
    // Con solo salir en la lista ya se sabría cuánto deja un producto.
    registros: tapado ? [] : porDebajoDelMargen(productos, margenObjetivo),
    vacio: tapado ? OCULTO : 'Todo el catálogo llega al margen objetivo',
    columnas: [
      { titulo: 'Producto', celda: (p) => nombreDe(p) },
      { titulo: 'Costo', der: true, celda: (p) => formatearPesos(p.costo) },
      { titulo: 'Precio', der: true, celda: (p) => formatearPesos(p.precio) },
      { titulo: 'Margen', der: true, celda: (p) => porcentaje(margenDeProducto(p)) },
    ],
  });
}
