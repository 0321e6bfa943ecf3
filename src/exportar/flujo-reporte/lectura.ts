import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { BloqueLectura } from '../../base/tipos/reporte.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import type { DatosReportePDF, ReporteDerivado } from './datos.ts';

export type ResultadoLectura =
  { ok: true; panorama: string; bloques: BloqueLectura[] } | { ok: false; motivo: string };

export interface PeticionDeLectura {
  datos: object;
  contexto: { tienda: string; periodo: string; hoy: string };
  cfgIA: ConfigTienda['ia'];
}

/** Quien escribe con palabras qué pasó en el periodo. Nunca rechaza: si no pudo, dice por qué. */
interface ModuloDeLectura {
  datosParaLectura(tienda: ValorTienda, datos: DatosReportePDF, d: ReporteDerivado): object;
  leerPeriodoConIA(peticion: PeticionDeLectura): Promise<ResultadoLectura>;
}

/** Se carga hasta que se pide. Sin el archivo, el reporte no ofrece la lectura. */
const [cargar] = Object.values(import.meta.glob<ModuloDeLectura>('../lectura/leerPeriodoConIA.ts'));

export const hayLectura = cargar !== undefined;

const fechaDeHoy = new Intl.DateTimeFormat('es-MX', { day: '2-digit', month: 'long', year: 'numeric' });

export async function leerPeriodo(
  tienda: ValorTienda,
  datos: DatosReportePDF,
  d: ReporteDerivado,
): Promise<ResultadoLectura> {
  const lector = await cargar!();
  return lector.leerPeriodoConIA({
    datos: lector.datosParaLectura(tienda, datos, d),
    contexto: {
      tienda: tienda.config.identidad.negocio || 'Mi tienda',
      periodo: `${d.periodo?.titulo} · ${d.periodo?.detalle}`,
      hoy: fechaDeHoy.format(new Date()),
    },
    cfgIA: tienda.config.ia,
  });
}
