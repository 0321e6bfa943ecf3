/*
 * Builds the inventory chapter of the report as two tables: products that are out or running low,
 * and products that earn less than the target margin. Both start from the same filter, which drops
 * products withdrawn from sale, and both hand their rows to a shared table builder along with the
 * text for an empty table.
 */
import { formatearPesos, OCULTO } from '../../../base/formatos.ts';
import { contarCon } from '../../../base/texto.ts';
import type { SeccionTabla } from '../../../base/tipos/reporte.ts';
import { bajoObjetivo, margenDeProducto } from '../../configuracion/margenes.ts';
import { idsFueraDeVenta } from '../../existencias/bajas.ts';
import { cuadro } from '../cuadros.ts';
import { cantidadDeReporte, escritoO, porcentaje } from '../formatos.ts';
import type { Capitulo, ReporteEnCurso } from './capitulo.ts';

export const INVENTARIO: Capitulo = {
  grupo: 'Inventario',
  partes: { inventario: (reporte) => [critico(reporte), pocoMargen(reporte)] },
};

/** Lo que ya no se vende no hace falta surtirlo, ni subirle el precio. */
function aLaVenta({ tienda: { productos, reorden, bajas } }: ReporteEnCurso) {
  // Indexes stock by id so the withdrawal check can look it up without searching the catalogue
  // each time. An id that is not in the catalogue yields undefined.
  const stocks = new Map(productos.map((p) => [p.id, p.stock]));
  const fuera = idsFueraDeVenta(bajas, (id) => stocks.get(id));
  return {
    productos: productos.filter((p) => !fuera.has(p.id)),
    reorden: reorden.filter((p) => !fuera.has(p.id)),
  };
}

const nombreDe = ({ nombre }: { nombre: string }): string => escritoO(nombre, 'Producto sin nombre');

/** Con 99 días no se sabe a qué ritmo se vende. */
const cuantoDura = (dias: number): string =>
  Number.isFinite(dias) && dias < 99 ? `Para ${contarCon(dias, 'día')}` : 'Por debajo del mínimo';

function critico(reporte: ReporteEnCurso): SeccionTabla {
  const { productos, reorden } = aLaVenta(reporte);
  // Sold-out rows come from the whole catalogue and low ones from the reorder list. Splitting at
  // stock 0 keeps a product present in both lists from appearing twice: with stock 0 it enters
  // through the first filter, with stock 3 through the second.
  const registros = [
    ...productos
      .filter((p) => p.stock <= 0)
      .map((p) => ({ producto: nombreDe(p), quedan: '0', estado: 'AGOTADO' })),
    ...reorden
      .filter((p) => p.stock > 0)
      .map((p) => ({
        producto: nombreDe(p),
        quedan: cantidadDeReporte(p.stock, p.unidad),
        estado: cuantoDura(p.diasRestantes),
      })),
  ];
  return cuadro({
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

function pocoMargen(reporte: ReporteEnCurso): SeccionTabla {
  const { margenObjetivo } = reporte.tienda.config.precios;
  // Lowest margin first. Sorting works in place, but on the new array made by the filter, so the
  // report's own product list keeps its order.
  const registros = aLaVenta(reporte)
    .productos.filter((p) => bajoObjetivo(p, margenObjetivo))
    .sort((a, b) => margenDeProducto(a) - margenDeProducto(b));
  // When the report is covered, the empty-table text changes too, since saying that the whole
  // catalogue reaches the target would be a claim about the hidden figures.
  return cuadro({
    titulo: `Por debajo del margen objetivo (${porcentaje(margenObjetivo)})`,
    // Con solo salir en la lista ya se sabría cuánto deja un producto.
    registros: reporte.tapado ? [] : registros,
    vacio: reporte.tapado ? OCULTO : 'Todo el catálogo llega al margen objetivo',
    columnas: [
      { titulo: 'Producto', celda: (p) => nombreDe(p) },
      { titulo: 'Costo', der: true, celda: (p) => formatearPesos(p.costo) },
      { titulo: 'Precio', der: true, celda: (p) => formatearPesos(p.precio) },
      { titulo: 'Margen', der: true, celda: (p) => porcentaje(margenDeProducto(p)) },
    ],
  });
}
