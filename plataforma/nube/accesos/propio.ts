/*
 * Lets a person with an open session change their own password or email. Both operations take yo
 * and sesion from conSesion and save everything in one commit. The password change counts the
 * attempt before comparing anything, and that count is saved at once, so later refusals still use
 * it up.
 */
import {
  esCorreoValido,
  minusculasRecortadas,
  revisarContrasena,
} from '../../../src/reglas/accesos/campos.ts';
import { conSesion, exigirContrasenaLibre, exigirCorreoLibre, texto } from './contexto.ts';
import { negar, negarActual, negarDatos } from './negativas.ts';
import { esLaContrasena, guardarContrasena } from './secretos.ts';

export const cambiarContrasena = conSesion(async ({ registros, datos, ahora, yo, sesion }) => {
  const nueva = texto(datos.nueva);
  // Checked before counting, so a badly formed password costs no attempt.
  const problema = revisarContrasena(nueva);
  if (problema) throw negarDatos(problema);
  // La negativa "no se puede usar" dice que alguien la tiene: sin límite, se probarían todas.
  if (!registros.contar('cambioDeContrasena', yo.id, ahora)) throw negar('Espera');

  const contrasenas = registros.contrasenas(yo.id);
  const repetida = contrasenas.cambiadaPor === sesion.id && (await esLaContrasena(nueva, contrasenas.propia));
  if (repetida) return { cambiosContrasena: yo.cambiosContrasena ?? 0 }; // se perdió la primera respuesta

  // A session opened with a code or a temporary password need not give the current one, nor does a
  // person who has none of their own.
  const debeDarla = sesion.origen === 'contrasena' && contrasenas.propia !== null;
  if (debeDarla && !(await esLaContrasena(texto(datos.actual), contrasenas.propia))) throw negarActual();
  await exigirContrasenaLibre(registros, nueva, yo.id);
  // La temporal viajó por correo: volver a ponerla no es cambiarla.
  if (await esLaContrasena(nueva, contrasenas.temporal)) throw negar('ContrasenaOcupada');

  const cambiosContrasena = (yo.cambiosContrasena ?? 0) + 1;
  const propia = await guardarContrasena(nueva);
  // The session's origin becomes 'contrasena', so its next change will ask for the current
  // password. Other sessions of this person are closed.
  registros.confirmar([
    registros.ponerContrasenas(yo.id, { propia, temporal: null, cambiadaPor: sesion.id }),
    registros.ponerAcceso({ ...yo, tieneContrasena: true, debeCambiar: false, cambiosContrasena }),
    ...registros.quitarSesiones(yo.id, ahora, sesion.id),
    registros.ponerSesion({ ...sesion, origen: 'contrasena' }),
    registros.evento('contrasena', ahora, { nombre: yo.nombre }),
  ]);
  return { cambiosContrasena };
});

export const cambiarCorreo = conSesion(({ registros, datos, ahora, yo }) => {
  // Normalized first, so the validity check, the search for duplicates and the stored value all
  // use the same spelling.
  const correo = minusculasRecortadas(datos.correo);
  if (!esCorreoValido(correo)) throw negarDatos('Ese correo no es una dirección válida.');
  exigirCorreoLibre(registros, correo, yo.id);
  registros.confirmar([
    registros.ponerAcceso({ ...yo, correo }),
    registros.evento('correo', ahora, { nombre: yo.nombre }),
  ]);
  return { correo };
});
