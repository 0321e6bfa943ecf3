import type { PuenteReportes } from '../base/tipos/puente.ts';

/** Cómo terminó, para decirlo con las palabras de cada lugar: `motivo` sigue a "No pude guardar el PDF". */
export type PDFGuardado =
  { ok: true; ruta: string } | { ok: false; codigo: 'SinPuente' | 'Cancelado' | 'Fallo'; motivo: string };

type Respuesta = { ok: true; ruta: string } | { ok: false; codigo: string; error?: string };

/** Solo la aplicación de escritorio guarda archivos. */
export const puedeGuardarPDF = (): boolean => typeof window.app?.reportes?.guardarPDF === 'function';

/** Pregunta dónde y lo guarda. Nunca lanza un error. */
export async function guardarPDF(carga: Parameters<PuenteReportes['guardarPDF']>[0]): Promise<PDFGuardado> {
  if (!puedeGuardarPDF()) return { ok: false, codigo: 'SinPuente', motivo: '.' };
  return leerGuardado(await window.app!.reportes.guardarPDF(carga).catch(() => FALLO));
}

const FALLO = { ok: false, codigo: 'ErrorPDF' } as const;

export function leerGuardado(respuesta: Respuesta): PDFGuardado {
  if (respuesta.ok) return { ok: true, ruta: respuesta.ruta };
  const { codigo, error } = respuesta;
  return { ok: false, codigo: codigo === 'Cancelado' ? codigo : 'Fallo', motivo: error ? `: ${error}` : '.' };
}
