/*
 * Builds the errors with which the service refuses, each a Falla with a status, a phrase for the
 * person and a detail holding a codigo. The functions return the error and the caller throws it,
 * which lets TypeScript see where the flow ends. Fixed phrases go through negar; the rest need a
 * number, a time or a phrase chosen by the caller.
 */
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';
import { Falla } from '../comun.ts';

/** Por qué el servicio dice que no. El código lo usa la página; la frase la lee la persona. */
const FRASES = {
  SinTienda: 'Este equipo aún no está vinculado a una tienda.',
  LlaveInvalida: 'Esa llave no abre ninguna tienda. Revísala e inténtalo otra vez.',
  DemasiadasComputadoras:
    'Con esta llave ya entraron muchas computadoras en una hora. Espera un rato e inténtalo otra vez.',
  SesionVencida: 'Tu sesión terminó. Sal y vuelve a entrar con tu contraseña.',
  SoloDueno: 'Eso solo lo puede hacer el dueño.',
  NoExiste: 'Esa persona ya no está en la lista. Vuelve a abrirla.',
  SinComputadora: 'Esa computadora ya no está en la lista. Vuelve a abrirla.',
  SinAccesos: 'Esta tienda todavía no tiene accesos con contraseña.',
  Bloqueado: 'El sistema se bloqueó por varios intentos fallidos. Inténtalo en unos minutos.',
  MuchosDeAfuera:
    'Hoy se escribieron muchas contraseñas equivocadas en computadoras nuevas o desactivadas. Entra con un código a tu correo, o inténtalo mañana.',
  TemporalVencida: 'Esa contraseña temporal ya venció. Pide otra al dueño o entra con un código a tu correo.',
  DemasiadosCodigos: 'Ya pediste varios códigos. Espera unos minutos antes de pedir otro.',
  CodigoInvalido: 'Ese código no sirve. Revísalo o pide otro.',
  DemasiadosErrores:
    'Hoy ya se escribieron muchos códigos equivocados. Inténtalo mañana o pídele una contraseña al dueño.',
  ContrasenaOcupada: 'Esa contraseña no se puede usar. Elige otra.',
  Espera: 'Ya lo intentaste varias veces. Espera unos minutos y vuelve a intentarlo.',
  CorreoOcupado: 'Ese correo ya es de otra persona de la tienda, quizá con el acceso desactivado.',
  Limite: `La tienda ya tiene ${LIMITES_ACCESO.accesos} personas con acceso. Desactiva a alguna para agregar otra.`,
  YaProtegida: 'La tienda ya tiene contraseñas. Entra con la tuya.',
  SinEmpezar: 'Primero pulsa «Empezar» para abrir tu tienda.',
  SinCorreo: 'Esa persona no tiene correo. Agrégaselo o ponle tú una contraseña.',
  UltimoDueno: 'Tiene que quedar al menos un dueño activo con su propia contraseña.',
  ConUnoMismo: 'Tu propio acceso no lo puedes activar ni desactivar.',
  AccionDesconocida: 'El servicio no conoce esa operación. Actualiza Tarvi.',
} as const;

/**
 * Taken from the keys of FRASES, so adding a phrase adds its code, and a misspelled code does not
 * compile.
 */
export type CodigoDeNegativa = keyof typeof FRASES;

/**
 * Every fixed refusal shares one status, even NoExiste, so only codigo tells them apart.
 */
export const negar = (codigo: CodigoDeNegativa): Falla =>
  new Falla('PERMISSION_DENIED', FRASES[codigo], { codigo });

/** Lo que escribió la persona no sirve, con la frase que le toca al campo. */
export const negarDatos = (frase: string): Falla =>
  new Falla('INVALID_ARGUMENT', frase, { codigo: 'DatosInvalidos' });

/**
 * Only 1 is singular: 3 gives "Te quedan 3 intentos." and 0 also takes the plural.
 */
const quedan = (restantes: number) =>
  restantes === 1 ? 'Te queda 1 intento.' : `Te quedan ${restantes} intentos.`;

/**
 * The number also travels in the detail, so the page need not read it out of the phrase.
 */
export const negarEntrada = (restantes: number): Falla =>
  new Falla('PERMISSION_DENIED', `Esa contraseña no es correcta. ${quedan(restantes)}`, {
    codigo: 'Incorrecta',
    restantes,
  });

/**
 * Same phrase and code as negar('Bloqueado'), plus the time the block ends.
 */
export const negarBloqueado = (bloqueadoHasta: number): Falla =>
  new Falla('PERMISSION_DENIED', FRASES.Bloqueado, { codigo: 'Bloqueado', bloqueadoHasta });

/**
 * Shares its codigo with negarEntrada but has no restantes, so whoever reads the detail must
 * accept its absence.
 */
export const negarActual = (): Falla =>
  new Falla('PERMISSION_DENIED', 'Tu contraseña actual no es esa.', { codigo: 'Incorrecta' });
