import { subirLoEscrito } from '../nube/escrituraPendiente.ts';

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
  await subirLoEscrito();
  if (impedimento?.()) return { ok: false, codigo: 'Ocupado' };
  return puente.instalar().catch(() => ({ ok: false as const }));
}
