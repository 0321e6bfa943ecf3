/*
 * Builds the mails for access codes, temporary passwords and blocked entries. The functions only
 * return the Correo; delivering it is up to the caller. Durations and attempts come from
 * LIMITES_ACCESO, so the text follows the limits that are enforced.
 */
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';
import type { Correo } from '../buzon.ts';

/**
 * Rounds to whole minutes: 180_000 gives 3, but 90_000 gives 2.
 */
export const minutos = (ms: number) => Math.round(ms / 60_000);

/**
 * The code goes only in oculto, behind its button, and not in the body.
 */
export const correoConCodigo = (para: string, codigo: string): Correo => ({
  para,
  asunto: 'Tu código para entrar a Tarvi',
  cuerpo: `Alguien pidió entrar a tu tienda con este correo. Si fuiste tú, toca «Mostrar código» y escríbelo en la computadora. Vale ${minutos(LIMITES_ACCESO.codigoMs)} minutos.\n\nSi no fuiste tú, no hagas nada: sin el código nadie entra.`,
  oculto: { boton: 'Mostrar código', texto: codigo },
});

export const correoConContrasena = (para: string, nombre: string, contrasena: string): Correo => ({
  para,
  asunto: 'Tu contraseña temporal de Tarvi',
  cuerpo: `Hola, ${nombre}. Entra con esta contraseña y pon la tuya. Vale ${LIMITES_ACCESO.contrasenaEnviadaMs / 3_600_000} horas y, mientras tanto, la que ya tenías sigue sirviendo.`,
  oculto: { boton: 'Mostrar contraseña', texto: contrasena },
});

/**
 * avisarAlDueno accepts this function or correoDeAfuera, so both must keep the same parameters.
 */
export const correoDeBloqueo = (para: string, negocio: string): Correo => ({
  para,
  asunto: `Se bloqueó la entrada de ${negocio}`,
  cuerpo: `Alguien escribió ${LIMITES_ACCESO.intentos} contraseñas equivocadas en una computadora de ${negocio}. Esa computadora no deja entrar con contraseña durante ${minutos(LIMITES_ACCESO.bloqueoMs)} minutos.\n\nSi no fue nadie de tu equipo, revisa quién está en el mostrador.`,
});

/**
 * The one-day wait is written by hand here, not taken from a limit.
 */
export const correoDeAfuera = (para: string, negocio: string): Correo => ({
  para,
  asunto: `Alguien intenta adivinar una contraseña de ${negocio}`,
  cuerpo: `En computadoras nuevas o desactivadas de ${negocio} se escribieron hoy muchas contraseñas equivocadas. Durante un día, en ellas solo se entra con un código al correo. Tus demás cajas siguen igual.\n\nSi no fue nadie de tu equipo, alguien más tiene la llave de tu tienda o una computadora que te falta: cambia la llave en «Más sucursales» y las contraseñas de quienes usaban esa computadora.`,
});
