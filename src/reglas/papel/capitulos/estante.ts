/*
 * Builds the chapter on purchases, customer returns, stock counts and supplier exchanges, one
 * table each. The four follow the same path: the shop's records are cut to the period by their own
 * date field, then go to `cuadro` with a list of columns whose cell functions turn a record into
 * text. They share no results, so a report can ask for some and not others. Purchases and returns
 * also carry a total, taken from the same filtered rows.
 */
import { sumarPesos } from '../../../base/dinero.ts';
import { formatearPesos } from '../../../base/formatos.ts';
import { contarCon, mayusculaInicial } from '../../../base/texto.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import type { SeccionTabla } from '../../../base/tipos/reporte.ts';
import { dineroDevuelto } from '../../clientes/efectoDevoluciones.ts';
import { unidadesDeCatalogo } from '../../productos/unidades.ts';
import { cuadro } from '../cuadros.ts';
import { cantidadDeReporte, escritoO, fechaDeReporte } from '../formatos.ts';
import { capitulo, delPeriodo, type ReporteEnCurso } from './capitulo.ts';

export const ESTANTE = capitulo('Compras y movimientos del estante', {
  compras: (reporte) => [compras(reporte)],
  devoluciones: (reporte) => [devoluciones(reporte)],
  conteos: (reporte) => [conteos(reporte)],
  intercambios: (reporte) => [intercambios(reporte)],
});

/**
 * Adds the raw amounts and formats once at the end, so the footer doesn't depend on how each row
 * was printed.
 */
const sumar = (montos: readonly Pesos[]): string => formatearPesos(sumarPesos(montos));

function compras({ tienda, cifras }: ReporteEnCurso): SeccionTabla {
  const registros = delPeriodo(cifras, tienda.recepciones, (r) => r.fecha);
  // Indexed by id so that a row finds its supplier without walking the list again. If an id were
  // repeated, the last name would win.
  const nombres = new Map(tienda.proveedores.map((p) => [p.id, p.nombre]));
  const deQue = unidadesDeCatalogo(tienda.productos);
  const cuantas = registros.length;
  return cuadro({
    titulo: 'Compras al proveedor',
    nota: cuantas > 0 ? `${contarCon(cuantas, 'entrada')} de mercancía` : '',
    registros,
    vacio: 'No llegó mercancía en este periodo',
    columnas: [
      { titulo: 'Producto', ancho: 33, celda: (r) => escritoO(r.nombre), pie: 'Total comprado' },
      { titulo: 'Fecha', ancho: 10, celda: (r) => fechaDeReporte(r.fecha) },
      {
        titulo: 'Proveedor',
        ancho: 26,
        // A purchase without a supplier id skips the lookup, and an id that isn't in the map gives
        // undefined. Both reach `escritoO` without a name, which is why it gets a second text.
        celda: (r) => escritoO(r.proveedorId && nombres.get(r.proveedorId), 'Sin proveedor'),
      },
      { titulo: 'Llegó', ancho: 9, der: true, celda: (r) => cantidadDeReporte(r.unidades, deQue(r)) },
      { titulo: 'Pagado', ancho: 9, celda: (r) => (r.pagado ? 'Sí' : 'A deber') },
      {
        titulo: 'Total',
        ancho: 13,
        der: true,
        // The total counts what was bought, paid or not: rows marked as still owed are in the
        // footer too.
        celda: (r) => formatearPesos(r.total),
        pie: sumar(registros.map((r) => r.total)),
      },
    ],
  });
}

function devoluciones({ tienda, cifras }: ReporteEnCurso): SeccionTabla {
  const registros = delPeriodo(cifras, tienda.devoluciones, (d) => d.hora);
  return cuadro({
    titulo: 'Devoluciones de clientes',
    registros,
    vacio: 'No hubo devoluciones en este periodo',
    columnas: [
      {
        titulo: 'Producto',
        // Returns come in more than one shape. `in` narrows the type to those that have `nombre`,
        // and when that is missing or empty the cell falls back to `producto`.
        celda: (d) => escritoO('nombre' in d && d.nombre ? d.nombre : d.producto),
        pie: 'Total devuelto',
      },
      { titulo: 'Fecha', celda: (d) => fechaDeReporte(d.hora) },
      { titulo: 'Cantidad', der: true, celda: (d) => cantidadDeReporte(d.cantidad) },
      { titulo: 'Motivo', celda: (d) => escritoO(d.motivo) },
      {
        titulo: 'Dinero devuelto',
        der: true,
        // Cell and footer both go through `dineroDevuelto`, so the total can't follow a different
        // rule from the rows.
        celda: (d) => formatearPesos(dineroDevuelto(d)),
        pie: sumar(registros.map(dineroDevuelto)),
      },
    ],
  });
}

/**
 * Only the plus is added here: a `dif` of 3 gets one, while 0 and -3 go to `cantidadDeReporte`
 * with nothing in front.
 */
const conSigno = (dif: number): string => `${dif > 0 ? '+' : ''}${cantidadDeReporte(dif)}`;

const conteos = ({ tienda, cifras, tapado }: ReporteEnCurso): SeccionTabla =>
  cuadro({
    titulo: 'Pesar o contar',
    registros: delPeriodo(cifras, tienda.conteos, (c) => c.fecha),
    vacio: 'No se contó nada en este periodo',
    columnas: [
      { titulo: 'Producto', celda: (c) => escritoO(c.nombre) },
      { titulo: 'Fecha', celda: (c) => fechaDeReporte(c.fecha) },
      { titulo: 'Decía', der: true, celda: (c) => cantidadDeReporte(c.sistema) },
      { titulo: 'Había', der: true, celda: (c) => cantidadDeReporte(c.real) },
      { titulo: 'Diferencia', der: true, celda: (c) => conSigno(c.dif) },
      {
        titulo: 'Pérdida',
        der: true,
        tono: 'malo',
        tapada: tapado,
        // Only the money is covered by `tapado`; the quantities and their difference stay in view.
        celda: (c) => formatearPesos(c.perdida),
      },
    ],
  });

/**
 * An exchange belongs to the period in which it was created. One created earlier doesn't appear,
 * even if its state changed during these days.
 */
const intercambios = ({ tienda, cifras }: ReporteEnCurso): SeccionTabla =>
  cuadro({
    titulo: 'Intercambios con el proveedor',
    registros: delPeriodo(cifras, tienda.intercambios, (x) => x.creado),
    vacio: 'No hubo intercambios en este periodo',
    columnas: [
      { titulo: 'Producto', ancho: 33, celda: (x) => escritoO(x.nombre) },
      { titulo: 'Apartado', ancho: 12, celda: (x) => fechaDeReporte(x.creado) },
      { titulo: 'Proveedor', ancho: 26, celda: (x) => escritoO(x.proveedorNombre) },
      { titulo: 'Cantidad', ancho: 12, der: true, celda: (x) => cantidadDeReporte(x.cantidad) },
      { titulo: 'Estado', ancho: 17, celda: (x) => mayusculaInicial(escritoO(x.estado)) },
    ],
  });
