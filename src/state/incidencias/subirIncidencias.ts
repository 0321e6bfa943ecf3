import { ponerReportero } from '../nube/fallas.ts';
import { subirDocumento } from '../nube/subida.ts';
import { encolar, type Falla, leerCola, quitarDeCola } from './cola.ts';
import { datosParaSubir, type Incidencia } from './incidencia.ts';
import { crearSubidaDeCola } from './subirCola.ts';

export const subirIncidencias = crearSubidaDeCola({
  idDe: ({ id }) => id,
  leer: leerCola,
  quitar: quitarDeCola,
  subir: (incidencia, tiendaId) =>
    subirDocumento(`incidencias/${incidencia.id}`, datosParaSubir(incidencia, tiendaId), 'creado'),
  alRechazar: ({ id }) => console.error('[incidencias] rechazado por las reglas:', id),
  alFallar: (motivo) => console.error('[incidencias] no se pudo subir:', motivo),
});

/** Levanta el reporte de una falla. Nunca lanza un error ni muestra nada. */
export function reportarIncidencia(falla: Falla): Incidencia | null {
  try {
    const nueva = encolar(falla);
    if (nueva) setTimeout(subirIncidencias);
    return nueva;
  } catch {
    return null;
  }
}

/** Lo que les pasa a los datos de la tienda también llega a soporte. */
export const atenderFallasDeLosDatos = (): void =>
  ponerReportero((mensaje, pila) =>
    reportarIncidencia({ gravedad: 'grave', mensaje, pila, donde: 'Datos de la tienda' }),
  );
