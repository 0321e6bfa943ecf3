import type { SolicitudDeNavegacion } from '../../reglas/configuracion/solicitudes.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';

/** Pedir dos veces lo mismo son dos solicitudes. */
export type SolicitudPendiente = SolicitudDeNavegacion & { nonce: number };

const CADUCA_MS = 6000;

const pendiente = crearValorVivo<SolicitudPendiente | null>(() => null);
let caducidad: ReturnType<typeof setTimeout> | undefined;
let cargando = 0;

export const navegacionPendiente = pendiente.ahora;
export const suscribirNavegacion = pendiente.suscribir;
export const useNavegacionPendiente = (): SolicitudPendiente | null => useValorVivo(pendiente);

export function pedirNavegacion(solicitud: SolicitudDeNavegacion): void {
  if (!solicitud?.modulo) return;
  empezarACaducar();
  pendiente.poner({ ...solicitud, nonce: Date.now() + Math.random() });
}

/** Nadie debe llegar a donde ya no espera ir; pero mientras su pantalla carga, todavía no pudo llegar. */
function empezarACaducar(): void {
  clearTimeout(caducidad);
  if (cargando === 0) caducidad = setTimeout(() => terminarNavegacion(), CADUCA_MS);
}

/** Una pantalla está cargando: la solicitud la espera. Lo que regresa dice que ya terminó. */
export function esperarPantalla(): () => void {
  cargando++;
  clearTimeout(caducidad);
  return () => {
    cargando--;
    if (pendiente.ahora()) empezarACaducar();
  };
}

/** Alguien pidió una pantalla que todavía no se ve. */
export const vienePantalla = (): boolean => cargando > 0;

/** Olvida la solicitud pendiente; con `nonce`, solo si sigue siendo esa. */
export function terminarNavegacion(nonce?: number): void {
  const actual = pendiente.ahora();
  if (!actual || (nonce !== undefined && nonce !== actual.nonce)) return;
  clearTimeout(caducidad);
  pendiente.poner(null);
}
