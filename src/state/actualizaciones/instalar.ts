import { waitForPendingWrites } from 'firebase/firestore';
import { estadoFirebase } from '../nube/ajustes.ts';
import { obtenerDb } from '../nube/conexion.ts';

const SUBIR_PENDIENTES_MS = 4000;

export type ResultadoDeInstalar = { ok: true } | { ok: false; codigo?: string };

let enCurso: Promise<ResultadoDeInstalar> | null = null;

/**
 * Cierra Tarvi y lo abre actualizado; lo que falte por subir sale antes. Quien lo pide dos veces recibe la
 * misma respuesta.
 *
 * `impedimento` se pregunta al final: mientras se esperaba a la nube alguien pudo empezar a cobrar.
 */
export function instalarActualizacion(impedimento?: () => string | null): Promise<ResultadoDeInstalar> {
  enCurso ??= instalar(impedimento).finally(() => {
    enCurso = null;
  });
  return enCurso;
}

async function instalar(impedimento?: () => string | null): Promise<ResultadoDeInstalar> {
  const puente = window.app?.actualizaciones;
  if (!puente) return { ok: false };
  await subirPendientes().catch(() => {});
  if (impedimento?.()) return { ok: false, codigo: 'Ocupado' };
  return puente.instalar().catch(() => ({ ok: false as const }));
}

async function subirPendientes(): Promise<void> {
  if (!estadoFirebase().listo) return;
  await Promise.race([
    waitForPendingWrites(obtenerDb()),
    new Promise((listo) => setTimeout(listo, SUBIR_PENDIENTES_MS)),
  ]);
}
