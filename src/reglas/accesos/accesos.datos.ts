import type { RolAcceso, TipoEventoAcceso } from '../../base/tipos/accesos.ts';

const SEGUNDO = 1000;
const MINUTO = 60 * SEGUNDO;
const HORA = 60 * MINUTO;

/** Lo que la página y el servicio de accesos tienen que contar igual. */
export const LIMITES_ACCESO = Object.freeze({
  nombre: 60,
  contrasenaMin: 4,
  contrasenaMax: 64,
  contrasenaRecomendada: 8,
  /** Entradas fallidas que bloquean. */
  intentos: 5,
  bloqueoMs: 180 * SEGUNDO,
  codigoDigitos: 4,
  codigoMs: 10 * MINUTO,
  codigoIntentos: 5,
  /** Códigos que se pueden pedir en cada ventana; el servicio cuenta igual lo demás que ayudaría a adivinar. */
  codigosVentana: 5,
  codigosVentanaMs: 15 * MINUTO,
  contrasenaEnviadaMs: 24 * HORA,
  sesionMs: 18 * HORA,
  /** Personas activas por tienda. */
  accesos: 30,
});

export const ROLES_ACCESO: readonly RolAcceso[] = ['dueno', 'empleado'];

export const NOMBRES_ROL: Record<RolAcceso, string> = { dueno: 'Dueño', empleado: 'Empleado' };

/** Se leen después del nombre de la persona. */
export const TEXTOS_DE_EVENTO_DE_ACCESO: Record<TipoEventoAcceso, string> = {
  entrada: 'entró con su contraseña',
  bloqueo: 'bloqueó la entrada por intentos fallidos',
  codigo: 'pidió un código a su correo',
  recuperacion: 'entró con el código de su correo',
  contrasena: 'cambió de contraseña',
  alta: 'recibió un acceso',
  baja: 'perdió el acceso',
  reactivacion: 'recuperó el acceso',
  edicion: 'se editaron sus datos',
  correo: 'puso su correo',
};
