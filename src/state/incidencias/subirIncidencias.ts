import { faltaAceptar } from '../legal/aceptacion.ts';
import type { ErrorDeNube } from '../nube/errores.ts';
import { quienSube, subirDocumento } from '../nube/subida.ts';
import { encolar, type Falla, leerCola, quitarDeCola } from './cola.ts';
import { datosParaSubir, type Incidencia } from './incidencia.ts';

let subiendo = false;

/** Manda los reportes en orden, hasta el primero que no salga. Contesta cuántos salieron. */
export async function subirIncidencias(): Promise<number> {
  // Nada sale de la computadora antes de que se acepte el aviso de privacidad.
  if (subiendo || leerCola().length === 0 || faltaAceptar()) return 0;
  subiendo = true;
  let cuantas = 0;
  try {
    const equipo = await quienSube();
    if (!equipo) return 0;
    for (const incidencia of leerCola()) {
      const destino = await subir(incidencia, equipo.tiendaId);
      if (destino === 'pendiente') break;
      quitarDeCola(incidencia);
      if (destino === 'subida') cuantas++;
    }
  } catch (error) {
    console.error('[incidencias] no se pudo subir:', (error as Error).message);
  } finally {
    subiendo = false;
  }
  return cuantas;
}

async function subir(
  incidencia: Incidencia,
  tiendaId: string | null,
): Promise<'subida' | 'rechazada' | 'pendiente'> {
  try {
    await subirDocumento(`incidencias/${incidencia.id}`, datosParaSubir(incidencia, tiendaId), 'creado');
    return 'subida';
  } catch (error) {
    if ((error as ErrorDeNube).code !== 'permission-denied') return 'pendiente';
    // No va a pasar nunca: que no detenga a las demás.
    console.error('[incidencias] rechazado por las reglas:', incidencia.id);
    return 'rechazada';
  }
}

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
