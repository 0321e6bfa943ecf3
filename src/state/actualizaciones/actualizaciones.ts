import { esRegistro } from '../../base/registro.ts';
import type { EstadoActualizacion } from '../../base/tipos/actualizaciones.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';

/*
 * El programa decide qué versión hay y la baja; la página solo decide cuándo, porque es la que sabe si hay una
 * venta a medias.
 */

const puente = () => window.app?.actualizaciones;

/** La copia de la página. Antes de la primera respuesta del programa no se sabe ni la versión. */
export type Actualizaciones = Omit<EstadoActualizacion, 'versionActual'> &
  Partial<Pick<EstadoActualizacion, 'versionActual'>>;

const estado = crearValorVivo<Actualizaciones>(() => ({
  fase: puente() ? 'inactivo' : 'no-disponible',
  ultimaRevision: null,
  nueva: null,
  progreso: null,
  error: null,
  historial: [],
}));

export const estadoActualizacionAhora = estado.ahora;
export const useActualizaciones = (): Actualizaciones => useValorVivo(estado);

const tomar = (recibido: unknown): void => {
  if (esRegistro(recibido)) estado.poner(recibido as unknown as EstadoActualizacion);
};

puente()
  ?.estado()
  .then(tomar, () => {});
puente()?.alCambiar(tomar);

export async function buscarActualizacion(): Promise<void> {
  tomar(
    await puente()
      ?.buscar()
      .catch(() => null),
  );
}

export const descargarActualizacion = async (): Promise<{ ok: boolean }> =>
  (await puente()
    ?.descargar()
    .catch(() => null)) ?? { ok: false };

export interface AvisoDeActualizacion {
  /** La versión que ya se pidió instalar en cuanto esté lista. */
  pedida: string | null;
  /** Milisegundos; 0 si no está escondido. */
  ocultaHasta: number;
}

const POSPONER_MS = 10 * 60_000;

const aviso = crearValorVivo<AvisoDeActualizacion>(() => ({ pedida: null, ocultaHasta: 0 }));
const cambiarAviso = (cambio: Partial<AvisoDeActualizacion>) => aviso.poner({ ...aviso.ahora(), ...cambio });
let reloj: ReturnType<typeof setTimeout> | undefined;

export const useAvisoDeActualizacion = (): AvisoDeActualizacion => useValorVivo(aviso);

/** Vuelve solo a los diez minutos. */
export function posponerAvisoDeActualizacion(): void {
  clearTimeout(reloj);
  cambiarAviso({ ocultaHasta: Date.now() + POSPONER_MS });
  reloj = setTimeout(() => cambiarAviso({ ocultaHasta: 0 }), POSPONER_MS);
}

/** Baja la versión ofrecida y la instala en cuanto se pueda. */
export async function pedirInstalacion(): Promise<{ ok: boolean }> {
  const { fase, nueva } = estado.ahora();
  cambiarAviso({ pedida: nueva?.version ?? null });
  return fase === 'disponible' ? descargarActualizacion() : { ok: true };
}

export const olvidarPedidoDeInstalacion = (): void => cambiarAviso({ pedida: null });
