/*
 * Manages a store's team: adding people, editing them, setting or mailing passwords, switching
 * access off and on. An operation reads and checks first, throwing a negativa when something does
 * not fit, and leaves its own writes for a single registros.confirmar at the end, so a refusal
 * leaves no half-made access. Password hashing is awaited between the checks and that commit, so
 * the checks stay true only because Accesos runs one operation at a time per store. The very first
 * access is the exception to delDueno, since nobody can have a session yet.
 */
import type { Acceso } from '../../../src/base/tipos/accesos.ts';
import { LIMITES_ACCESO } from '../../../src/reglas/accesos/accesos.datos.ts';
import { revisarContrasena, validarAcceso } from '../../../src/reglas/accesos/campos.ts';
import {
  abrirSesion,
  type Contexto,
  type ContextoDePersona,
  delDueno,
  elegido,
  estaActivo,
  estaProtegida,
  exigirContrasenaLibre,
  exigirCorreoLibre,
  type Operacion,
  presentar,
  texto,
} from './contexto.ts';
import { correoConContrasena } from './correos.ts';
import { negar, negarDatos } from './negativas.ts';
import type { Registros } from './registros.ts';
import { guardarContrasena, inventarContrasena } from './secretos.ts';

/**
 * What gets spread into the stored access is the result of validarAcceso, not the raw request, so
 * new fields have to pass through there.
 */
function datosLimpios({ datos }: Contexto) {
  const revision = validarAcceso(datos);
  if (!revision.ok) throw negarDatos(revision.motivo);
  return revision.datos;
}

/**
 * Deactivated people take no place. The count runs before the write: with a limit of 5, four
 * active people let one more in and five do not.
 */
function exigirLugar(registros: Registros): void {
  if (registros.accesos().filter(estaActivo).length >= LIMITES_ACCESO.accesos) throw negar('Limite');
}

/** Sin este dueño tiene que quedar otro que pueda entrar con una contraseña suya. */
function exigirOtroDueno(registros: Registros, { id }: Acceso): void {
  // The person is excluded by id because their stored record still says active owner at this
  // point. A temporary password does not count, since it expires.
  const queda = registros
    .accesos()
    .some(
      (a) => a.id !== id && a.rol === 'dueno' && estaActivo(a) && registros.contrasenas(a.id).propia !== null,
    );
  if (!queda) throw negar('UltimoDueno');
}

/**
 * The new access starts with no password record, so registros.contrasenas gives nulls for it until
 * fijarContrasena or enviarContrasena runs.
 */
const crearEmpleado = delDueno((contexto) => {
  const { registros, ahora } = contexto;
  const datos = datosLimpios(contexto);
  exigirLugar(registros);
  exigirCorreoLibre(registros, datos.correo);
  const acceso: Acceso = {
    id: `acc_${crypto.randomUUID()}`,
    ...datos,
    activo: true,
    tieneContrasena: false,
    debeCambiar: false,
    ultimaEntrada: null,
    cambiosContrasena: 0,
  };
  registros.confirmar([
    registros.ponerAcceso(acceso, ahora),
    registros.evento('alta', ahora, { nombre: acceso.nombre }),
  ]);
  return { acceso: presentar(acceso) };
});

/** El primer acceso protege la tienda, así que quien lo crea es el dueño y entra de una vez. */
const crearPrimero: Operacion = async (contexto) => {
  const { registros, datos, ahora } = contexto;
  // This route asks for no session, so this check is what keeps it from adding another owner
  // later.
  if (estaProtegida(registros)) throw negar('YaProtegida');
  if (!registros.empezada()) throw negar('SinEmpezar');
  const limpios = datosLimpios(contexto);
  const contrasena = texto(datos.contrasena);
  const problema = revisarContrasena(contrasena);
  if (problema) throw negarDatos(problema);
  exigirCorreoLibre(registros, limpios.correo);
  await exigirContrasenaLibre(registros, contrasena);
  const propia = await guardarContrasena(contrasena);
  // The role comes after the spread, so it wins over whatever role the data carried. The counter
  // starts at 1, not 0, because the password is set in this same step.
  const acceso: Acceso = {
    id: `acc_${crypto.randomUUID()}`,
    ...limpios,
    rol: 'dueno',
    activo: true,
    tieneContrasena: true,
    debeCambiar: false,
    ultimaEntrada: new Date(ahora),
    cambiosContrasena: 1,
  };
  // The session comes back as pending writes, so it is saved in the same commit as the access it
  // belongs to.
  const { pase, escrituras } = abrirSesion(contexto, acceso.id, 'contrasena');
  registros.confirmar([
    ...escrituras,
    registros.ponerContrasenas(acceso.id, { propia, temporal: null, cambiadaPor: null }),
    registros.ponerAcceso(acceso, ahora),
    registros.evento('alta', ahora, { nombre: acceso.nombre }),
  ]);
  return { acceso: presentar(acceso), sesion: pase };
};

/**
 * Having a session value only picks the route and proves nothing by itself; crearPrimero still
 * checks whether the store is protected.
 */
export const crear: Operacion = (contexto) =>
  contexto.datos.sesion ? crearEmpleado(contexto) : crearPrimero(contexto);

export const fijarContrasena = delDueno(async (contexto) => {
  const { registros, datos, ahora, sesion } = contexto;
  const acceso = elegido(contexto);
  const contrasena = texto(datos.contrasena);
  const problema = revisarContrasena(contrasena);
  if (problema) throw negarDatos(problema);
  await exigirContrasenaLibre(registros, contrasena, acceso.id);
  // A record without a counter is read as 0, so its first change gives 1; one at 4 goes to 5.
  const cambiosContrasena = (acceso.cambiosContrasena ?? 0) + 1;
  const propia = await guardarContrasena(contrasena);
  // Passing sesion.id spares the session making the change: owners who set their own password stay
  // in, while another person loses all their sessions. With cambiadaPor at null, cambiarContrasena
  // will not mistake a later change for a repeat.
  registros.confirmar([
    registros.ponerContrasenas(acceso.id, { propia, temporal: null, cambiadaPor: null }),
    registros.ponerAcceso({ ...acceso, tieneContrasena: true, debeCambiar: false, cambiosContrasena }),
    ...registros.quitarSesiones(acceso.id, ahora, sesion.id),
    registros.evento('contrasena', ahora, { nombre: acceso.nombre }),
  ]);
  return { cambiosContrasena };
});

export const enviarContrasena = delDueno(async (contexto) => {
  const { registros, buzon, ahora } = contexto;
  const acceso = elegido(contexto);
  if (!acceso.correo) throw negar('SinCorreo');
  const contrasena = inventarContrasena();
  const temporal = {
    ...(await guardarContrasena(contrasena)),
    hasta: ahora + LIMITES_ACCESO.contrasenaEnviadaMs,
  };
  // The spread keeps propia, so the old password still stands beside the temporary one. Here
  // tieneContrasena becomes true even if the temporary is all there is.
  registros.confirmar([
    registros.ponerContrasenas(acceso.id, { ...registros.contrasenas(acceso.id), temporal }),
    registros.ponerAcceso({ ...acceso, tieneContrasena: true, debeCambiar: true }),
    registros.evento('contrasena', ahora, {
      nombre: acceso.nombre,
      detalle: 'se le mandó una temporal a su correo',
    }),
  ]);
  // Goes after the commit: if saving fails, nobody receives a password the store does not know.
  // The mail carries the plain text; the record keeps only its hash.
  buzon.entregar(correoConContrasena(acceso.correo, acceso.nombre, contrasena));
  return { correo: acceso.correo };
});

export const editar = delDueno((contexto) => {
  const { registros, ahora } = contexto;
  const acceso = elegido(contexto);
  const datos = datosLimpios(contexto);
  exigirCorreoLibre(registros, datos.correo, acceso.id);
  // Matters only when an owner loses the role; renaming an owner who stays one skips it.
  if (acceso.rol === 'dueno' && datos.rol !== 'dueno') exigirOtroDueno(registros, acceso);
  registros.confirmar([
    registros.ponerAcceso({ ...acceso, ...datos }),
    registros.evento('edicion', ahora, { nombre: datos.nombre }),
  ]);
  return {};
});

function otraPersona(contexto: ContextoDePersona): Acceso {
  const acceso = elegido(contexto);
  if (acceso.id === contexto.yo.id) throw negar('ConUnoMismo');
  return acceso;
}

export const desactivar = delDueno((contexto) => {
  const { registros, ahora } = contexto;
  const acceso = otraPersona(contexto);
  // Repeating the request changes nothing and adds no second event to the history.
  if (!estaActivo(acceso)) return {};
  if (acceso.rol === 'dueno') exigirOtroDueno(registros, acceso);
  // Open sessions and the pending code go in the same commit as the flag, so no way in outlives
  // it. The password record stays, which lets reactivar bring the person back without setting a
  // new one.
  registros.confirmar([
    registros.ponerAcceso({ ...acceso, activo: false }),
    ...registros.quitarSesiones(acceso.id, ahora),
    registros.quitarCodigo(acceso.id),
    registros.evento('baja', ahora, { nombre: acceso.nombre }),
  ]);
  return {};
});

export const reactivar = delDueno((contexto) => {
  const { registros, ahora } = contexto;
  const acceso = otraPersona(contexto);
  if (estaActivo(acceso)) return {};
  // Comes after the early return, so asking again for someone already active works even in a full
  // store.
  exigirLugar(registros);
  registros.confirmar([
    registros.ponerAcceso({ ...acceso, activo: true }),
    registros.evento('reactivacion', ahora, { nombre: acceso.nombre }),
  ]);
  return {};
});
