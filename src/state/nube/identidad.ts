import { signInAnonymously, type User } from '@firebase/auth';
import { CORREO_SOPORTE } from '../direcciones.ts';
import type { ErrorDeNube } from '../errorDeNube.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { estadoFirebase } from './ajustes.ts';
import { obtenerAuth } from './conexion.ts';
import { recuperarIdentidad } from './identidadGuardada.ts';
import {
  guardarTienda,
  identidadRecordada,
  recordarPase,
  tiendaDelUltimoPase,
  tiendaGuardada,
} from './recordada.ts';
import { leerPerfilTienda } from './tienda.ts';

/** Lo que encontró la última revisión de la identidad de esta computadora. */
export interface EstadoIdentidad {
  comprobado: boolean;
  tiendaId: string | null;
  codigo: 'SinTienda' | 'SinConfigurar' | 'SinSesion' | null;
}

const identidad = crearValorVivo<EstadoIdentidad>(() => {
  const tiendaId = identidadRecordada()?.tiendaId ?? null;
  return { comprobado: tiendaId !== null, tiendaId, codigo: null };
});

export const estadoIdentidad = identidad.ahora;
export const alCambiarIdentidad = identidad.suscribir;
export const useEstadoIdentidad = (): EstadoIdentidad => useValorVivo(identidad);

let busqueda: Promise<void> | null = null;

/** Espera a saber si esta computadora tiene una identidad, se guarde donde se guarde. */
export function buscarIdentidad(): Promise<void> {
  busqueda ??= recuperarIdentidad(obtenerAuth());
  return busqueda;
}

let alta: Promise<User> | null = null;

/** El usuario de esta computadora; la primera vez se le da uno. */
export async function sesionAnonima(): Promise<User> {
  if (!obtenerAuth().currentUser) await buscarIdentidad();
  const { currentUser } = obtenerAuth();
  if (currentUser) return currentUser;
  // Pedida dos veces a la vez, la computadora tendría dos, y la tienda quedaría en el que se pierde.
  alta ??= signInAnonymously(obtenerAuth())
    .then(({ user }) => user)
    .finally(() => {
      alta = null;
    });
  return alta;
}

type ResultadoEquipo =
  | { ok: true; uid: string }
  | { ok: false; codigo: 'SinConfigurar' | 'SesionNoPermitida' | 'SinSesion'; motivo: string };

const NO_PERMITIDA = `Este equipo no pudo identificarse con el servidor de Tarvi. Es un ajuste de nuestro lado, no de tu tienda: escríbenos a ${CORREO_SOPORTE} y lo dejamos listo.`;
const SIN_CONEXION = 'No hay conexión con el servidor de Tarvi. Revisa tu internet e inténtalo otra vez.';

export async function identificarEquipo(): Promise<ResultadoEquipo> {
  const { motivo } = estadoFirebase();
  if (motivo) return { ok: false, codigo: 'SinConfigurar', motivo };
  try {
    return { ok: true, uid: (await sesionAnonima()).uid };
  } catch (error) {
    const codigo = (error as ErrorDeNube).code ?? '';
    return /admin-restricted-operation|operation-not-allowed/.test(codigo)
      ? { ok: false, codigo: 'SesionNoPermitida', motivo: NO_PERMITIDA }
      : { ok: false, codigo: 'SinSesion', motivo: SIN_CONEXION };
  }
}

/**
 * La tienda del usuario según su pase. Sin internet vale la última que se le leyó a ese mismo usuario. La computadora la
 * recuerda, y solo la olvida si el pase de quien era de ella ya no la nombra: una identidad nueva no sabe de cuál es.
 */
export async function leerTiendaDelAcceso(usuario: User | null): Promise<string | null> {
  if (!usuario?.uid) return null;
  const { uid } = usuario;
  const anterior = tiendaDelUltimoPase(uid);
  try {
    const { claims } = await usuario.getIdTokenResult();
    const tiendaId = typeof claims.tiendaId === 'string' ? claims.tiendaId : null;
    recordarPase(uid, tiendaId);
    if (!tiendaId && anterior && anterior === tiendaGuardada()) guardarTienda(null);
    return tiendaId;
  } catch (error) {
    if ((error as ErrorDeNube).code !== 'auth/network-request-failed' || anterior === undefined) throw error;
    return anterior;
  }
}

type ResultadoIdentidad =
  | { ok: true; codigo?: 'SinTienda' }
  | { ok: false; codigo: 'SinConfigurar' | 'SinSesion' | 'SesionCambiada'; motivo?: string };

/** Averigua qué tienda es la de esta computadora y lo publica. */
export async function comprobarIdentidad(): Promise<ResultadoIdentidad> {
  const { motivo } = estadoFirebase();
  if (motivo) return fallar('SinConfigurar', motivo);
  let usuario: User;
  let tiendaId: string | null;
  try {
    usuario = await sesionAnonima();
    tiendaId = await leerTiendaDelAcceso(usuario);
  } catch (error) {
    return fallar('SinSesion', (error as ErrorDeNube).message ?? '');
  }
  // El aviso del usuario nuevo vuelve a hacer esta revisión.
  if (obtenerAuth().currentUser?.uid !== usuario.uid) return { ok: false, codigo: 'SesionCambiada' };
  if (tiendaId) guardarTienda(tiendaId);
  identidad.poner({ comprobado: true, tiendaId, codigo: tiendaId ? null : 'SinTienda' });
  if (!tiendaId) return { ok: true, codigo: 'SinTienda' };
  void leerPerfilTienda(tiendaId);
  return { ok: true };
}

function fallar(codigo: 'SinConfigurar' | 'SinSesion', motivo: string): ResultadoIdentidad {
  identidad.poner({ comprobado: true, tiendaId: estadoIdentidad().tiendaId, codigo });
  return { ok: false, codigo, motivo };
}
