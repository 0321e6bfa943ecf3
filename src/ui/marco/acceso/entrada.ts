/*
 * Decides what a typed password leads to and returns it as a Desenlace for the screen to act on.
 * The service is asked first; only when there is no network does the check fall to the verifiers
 * stored on this computer. Both paths share one local lock per tiendaId, which is cleared when a
 * session opens. Wrong passwords are counted here only offline, since online the service reports
 * the attempts left.
 */
import { contarCon } from '../../../base/texto.ts';
import type { Acceso, AccesoEnSesion } from '../../../base/tipos/accesos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import {
  bloqueoLocal,
  fijarBloqueoLocal,
  guardarVerificador,
  hayVerificadores,
  iniciarSesion,
  limpiarBloqueoLocal,
  sumarFalloLocal,
  verificarSinConexion,
} from '../../../state/sesion/sesionDeAcceso.ts';
import type { ErrorConTono } from '../../componentes/controles/LineaDeError.tsx';

/** Lo que el servicio dio por bueno. */
export interface Entrada {
  acceso: AccesoEnSesion;
  sesion: string;
  recuperacion?: boolean;
}

/** `dentro` ya abrió la sesión. Con `cambiar`, primero hay que poner una contraseña propia. */
export type Desenlace =
  | { dentro: true }
  | { cambiar: Entrada }
  | { bloqueadoHasta: number }
  | { error: ErrorConTono; borrar?: boolean };

const SIN_VERIFICADORES =
  'No hay conexión con el servidor de Tarvi, y en este equipo nadie ha entrado antes con contraseña. Revisa tu internet o vuelve a intentarlo en unos minutos.';

/**
 * borrar tells the screen to empty the field; by default the text stays.
 */
const fallar = (texto: string, tono: ErrorConTono['tono'], borrar = false): Desenlace => ({
  error: { texto, tono },
  borrar,
});

/** Abre la sesión; con la contraseña, esta computadora la reconocerá después sin internet. */
export function abrirSesion(
  tiendaId: string | null,
  { acceso, sesion, recuperacion }: Entrada,
  contrasena?: string,
): Desenlace {
  limpiarBloqueoLocal(tiendaId);
  // Not awaited: the session opens without waiting for the verifier to be saved.
  if (contrasena) void guardarVerificador(tiendaId, acceso.id, contrasena, acceso.cambiosContrasena);
  iniciarSesion({ acceso, token: sesion, modo: 'en línea', recuperacion: recuperacion === true, tiendaId });
  return { dentro: true };
}

export async function entrarConContrasena(
  tiendaId: string | null,
  accesos: readonly Acceso[],
  contrasena: string,
): Promise<Desenlace> {
  if (!contrasena) return fallar('Escribe tu contraseña.', 'aviso');
  const respuesta = await llamarAcceso('entrar', { contrasena });
  if (respuesta.ok) {
    // A temporary password opens nothing and is not saved as a verifier; the whole answer travels
    // on so the session can open after the change.
    return respuesta.acceso.debeCambiar
      ? { cambiar: respuesta }
      : abrirSesion(tiendaId, respuesta, contrasena);
  }
  const { codigo, motivo, sinRed, bloqueadoHasta, restantes } = respuesta;
  if (sinRed) return entrarSinConexion(tiendaId, accesos, contrasena);
  // A lock that comes without its end time falls through to the general error below.
  if (codigo === 'Bloqueado' && bloqueadoHasta) {
    // The service's lock is also stored locally, so losing the connection does not get round it.
    return { bloqueadoHasta: fijarBloqueoLocal(tiendaId, bloqueadoHasta) };
  }
  if (codigo === 'SinAccesos') {
    return fallar('Esta tienda todavía no tiene accesos con contraseña.', 'mal', true);
  }
  // With one attempt left the tone rises from notice to error.
  return fallar(motivo, restantes === 1 ? 'mal' : 'aviso', true);
}

/** Sin servicio se entra con lo que esta computadora recuerda de quien ya entró en ella. */
async function entrarSinConexion(
  tiendaId: string | null,
  accesos: readonly Acceso[],
  contrasena: string,
): Promise<Desenlace> {
  const { hasta } = bloqueoLocal(tiendaId);
  // Checked before the password, so even the right one does not enter during a lock.
  if (hasta > Date.now()) return { bloqueadoHasta: hasta };
  // With nothing to compare against, the attempt is not counted and the text is kept.
  if (!hayVerificadores(tiendaId)) return fallar(SIN_VERIFICADORES, 'mal');

  const acceso = await verificarSinConexion(tiendaId, contrasena, accesos);
  if (acceso) {
    const { id, nombre, rol, correo, telefono, cambiosContrasena = 0 } = acceso;
    limpiarBloqueoLocal(tiendaId);
    // This session carries no token, because no service issued one.
    iniciarSesion({
      acceso: { id, nombre, rol, correo: correo ?? '', telefono: telefono ?? '', cambiosContrasena },
      modo: 'sin conexión',
      tiendaId,
    });
    return { dentro: true };
  }
  // The failure that reaches the limit returns an end time and becomes a lock; earlier ones return
  // the attempts left for the message.
  const bloqueo = sumarFalloLocal(tiendaId);
  if (bloqueo.hasta) return { bloqueadoHasta: bloqueo.hasta };
  const quedan = contarCon(bloqueo.restantes, 'intento');
  return fallar(
    `Sin conexión con el servidor: esa contraseña no es de nadie que haya entrado en este equipo. Te quedan ${quedan}.`,
    bloqueo.restantes === 1 ? 'mal' : 'aviso',
    true,
  );
}
