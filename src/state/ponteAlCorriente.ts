import { useSyncExternalStore } from 'react';
import type { SolicitudDeNavegacion } from '../reglas/configuracion/solicitudes.ts';
import { guardarLocal, leerLocal } from './memoriaLocal.ts';

/*
 * A una tienda nueva se le invita a apuntar lo que vendió antes de usar Tarvi. La invitación se va la primera vez
 * que la atiende.
 */

const PREFIJO = 'tarvi.ponteAlCorriente.visto.';

export const DESTINO_PONTE_AL_CORRIENTE: SolicitudDeNavegacion = { modulo: 'resumen', ancla: 'ponte' };

const vistos = new Set<string>();
const escuchas = new Set<() => void>();
const avisar = () => {
  for (const escucha of [...escuchas]) escucha();
};

const yaVisto = (tiendaId: string): boolean => vistos.has(tiendaId) || leerLocal(PREFIJO + tiendaId) === '1';

export function marcarPonteVisto(tiendaId: string | null): void {
  if (!tiendaId || yaVisto(tiendaId)) return;
  vistos.add(tiendaId);
  guardarLocal(PREFIJO + tiendaId, '1');
  avisar();
}

function suscribir(escucha: () => void): () => void {
  // Pudo atenderse en otra ventana de esta computadora.
  const enOtraVentana = ({ key }: StorageEvent) => (key === null || key.startsWith(PREFIJO)) && escucha();
  window.addEventListener('storage', enOtraVentana);
  escuchas.add(escucha);
  return () => {
    window.removeEventListener('storage', enOtraVentana);
    escuchas.delete(escucha);
  };
}

export const usePonteVisto = (tiendaId: string | null): boolean =>
  useSyncExternalStore(suscribir, () => tiendaId !== null && yaVisto(tiendaId));
