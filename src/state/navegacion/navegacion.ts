import { crearValorVivo, useValorVivo } from '../valorVivo.ts';

/** Pide ir a una sección y, si se dice, a algo dentro de ella. Cada pantalla entiende sus propios campos. */
export interface SolicitudDeNavegacion {
  modulo: string;
  vista?: string;
  /** Qué hacer al llegar: abrir una ventana, por ejemplo. */
  accion?: string;
  ancla?: string;
  productoId?: string;
  clienteId?: string;
  proveedorId?: string;
  devolucionId?: string;
  intercambioId?: string;
  solicitudClave?: string;
  gastoId?: string;
  ingresoId?: string;
  movimientoId?: string;
  filtro?: string;
}

/** Pedir dos veces lo mismo son dos solicitudes. */
export type SolicitudPendiente = SolicitudDeNavegacion & { nonce: number };

const CADUCA_MS = 6000;

const pendiente = crearValorVivo<SolicitudPendiente | null>(() => null);
let caducidad: ReturnType<typeof setTimeout> | undefined;

export const navegacionPendiente = pendiente.ahora;
export const useNavegacionPendiente = (): SolicitudPendiente | null => useValorVivo(pendiente);

export function pedirNavegacion(solicitud: SolicitudDeNavegacion): void {
  if (!solicitud?.modulo) return;
  clearTimeout(caducidad);
  // Nadie debe llegar a donde ya no espera ir.
  caducidad = setTimeout(() => terminarNavegacion(), CADUCA_MS);
  pendiente.poner({ ...solicitud, nonce: Date.now() + Math.random() });
}

/** Olvida la solicitud pendiente; con `nonce`, solo si sigue siendo esa. */
export function terminarNavegacion(nonce?: number): void {
  const actual = pendiente.ahora();
  if (!actual || (nonce !== undefined && nonce !== actual.nonce)) return;
  clearTimeout(caducidad);
  pendiente.poner(null);
}
