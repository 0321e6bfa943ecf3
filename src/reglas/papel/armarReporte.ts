import { generadoEl } from '../../base/hoja/generado.ts';
import type { DocumentoReporte, SeccionReporte } from '../../base/tipos/reporte.ts';
import type { AnalisisDelPeriodo, Capitulo, ReporteEnCurso } from './capitulos/capitulo.ts';
import { CUENTAS } from './capitulos/cuentas.ts';
import { EFECTIVO } from './capitulos/efectivo.ts';
import { ESTANTE } from './capitulos/estante.ts';
import { GASTOS } from './capitulos/gastos.ts';
import { INVENTARIO } from './capitulos/inventario.ts';
import { LECTURA } from './capitulos/lectura.ts';
import { RENDIMIENTO } from './capitulos/rendimiento.ts';
import { RESULTADO } from './capitulos/resultado.ts';
import { cifrasDelReporte, type DatosDeReporte, type PedidoDeReporte } from './cifrasDelReporte.ts';
import type { IdSeccionReporte } from './secciones.datos.ts';

const CAPITULOS: readonly Capitulo[] = [
  LECTURA,
  RESULTADO,
  GASTOS,
  CUENTAS,
  RENDIMIENTO,
  INVENTARIO,
  EFECTIVO,
  ESTANTE,
];

interface Extras {
  ahora: Date;
  /** Sin él no sale la lectura del periodo, aunque se pida. */
  analisis?: AnalisisDelPeriodo;
}

/** El reporte de un periodo, listo para imprimir. */
export function armarReporte(
  tienda: DatosDeReporte,
  pedido: PedidoDeReporte,
  { ahora, analisis }: Extras,
): DocumentoReporte {
  const reporte: ReporteEnCurso = {
    tienda,
    cifras: cifrasDelReporte(tienda, pedido, ahora),
    ahora,
    analisis,
    tapado: !tienda.puede('verCifras'),
  };
  return {
    tienda: tienda.config.identidad.negocio || 'Mi tienda',
    periodo: pedido.periodo.titulo,
    detallePeriodo: pedido.periodo.detalle,
    generado: generadoEl(ahora),
    secciones: CAPITULOS.flatMap((capitulo) => seccionesDe(capitulo, pedido.incluye, reporte)),
  };
}

const seccionesDe = (
  { grupo, partes }: Capitulo,
  incluye: readonly IdSeccionReporte[],
  reporte: ReporteEnCurso,
): SeccionReporte[] =>
  Object.entries(partes)
    .filter(([id]) => incluye.includes(id as IdSeccionReporte))
    .flatMap(([, armar]) => armar(reporte))
    .map((seccion) => ({ ...seccion, grupo }));
