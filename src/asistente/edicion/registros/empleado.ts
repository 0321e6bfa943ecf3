/*
 * Edits the people who can enter the shop's system. Reading and validation work on the store's
 * records, but saving goes through `editarAcceso`, which calls the access service and answers with
 * a promise. That makes the engine take its asynchronous path and trust the service's reply
 * instead of reading the record again. The rules also keep the current user from removing their
 * own owner role or their own access.
 */
import type { Acceso, RolAcceso } from '../../../base/tipos/accesos.ts';
import { NOMBRES_ROL } from '../../../reglas/accesos/accesos.datos.ts';
import { validarAcceso } from '../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { sesionActual } from '../../../state/sesion/sesion.ts';
import type { OpcionGuiada } from '../../../ui/compartido/guiado/campos/Elegir.tsx';
import type { ClavesDe } from '../campos.datos.ts';
import { opcionDicha } from '../lectura.ts';
import { otroConElMismoNombre } from '../nombres.ts';
import type { ManejadorCampo, Respuesta, TiendaLeida } from '../tipos.ts';
import { revisarCorreo, revisarTelefono } from './contacto.ts';

type DeEmpleado<V> = ManejadorCampo<Acceso, V>;
type Entrada = 'sin_acceso' | 'con_acceso';

const esUnoMismo = ({ id }: Acceso, { usuario }: TiendaLeida): boolean => id === usuario.id;

/** A la gente la escribe el servicio de accesos, nunca la página. */
async function editarAcceso(acceso: Acceso, cambios: Partial<Acceso>): Promise<Respuesta> {
  // A session token is required before anything is sent. The reason starts in lower case and has
  // no period because the engine places it after a colon.
  const sesion = sesionActual()?.token;
  if (!sesion) {
    return { ok: false, motivo: 'hace falta internet y haber entrado con tu contraseña de dueño' };
  }
  const quien = { sesion, accesoId: acceso.id };
  // Turning access on or off has its own operations and returns here, so other changes passed
  // together with `activo` would not be sent. The fields below pass one change at a time.
  if (cambios.activo !== undefined) {
    return llamarAcceso(cambios.activo ? 'reactivar' : 'desactivar', quien);
  }
  // The whole record is validated with the change merged in, and what gets sent is the validated
  // `datos`, not the raw input. A failed check becomes the answer itself, without a call to the
  // service.
  const revision = validarAcceso({ ...acceso, ...cambios });
  return revision.ok ? llamarAcceso('editar', { ...quien, ...revision.datos }) : revision;
}

/**
 * A missing phone or email reads as empty text, the same value that clears it, so clearing what is
 * already empty counts as no change.
 */
const dato = (
  clave: 'nombre' | 'telefono' | 'correo',
  validar: DeEmpleado<string>['validar'],
): DeEmpleado<string> => ({
  leer: (acceso) => acceso[clave] ?? '',
  validar,
  aplicar: (_, acceso, valor) => editarAcceso(acceso, { [clave]: valor }),
});

export const OPCIONES_DE_ROL: readonly OpcionGuiada<RolAcceso>[] = [
  { id: 'empleado', titulo: NOMBRES_ROL.empleado, detalle: 'Cobra, fía, surte y hace cortes' },
  { id: 'dueno', titulo: NOMBRES_ROL.dueno, detalle: 'Ve y cambia todo, como tú' },
];

/**
 * If a phrase names both roles, the owner's words win because they are tried first.
 */
const permiso: DeEmpleado<RolAcceso> = {
  leer: ({ rol }) => rol,
  etiquetas: NOMBRES_ROL,
  opcionesUI: OPCIONES_DE_ROL,
  leerOpcion: opcionDicha<RolAcceso>([
    ['dueno', ['due', 'admin', 'jefe', 'todo']],
    ['empleado', ['emple', 'cajer', 'normal', 'vendedor']],
  ]),
  // Only the move away from owner is refused, and only on the user's own record; choosing owner
  // passes.
  validar: (rol, acceso, tienda) =>
    rol !== 'dueno' && esUnoMismo(acceso, tienda)
      ? 'No te puedes quitar a ti mismo el permiso de dueño.'
      : null,
  aplicar: (_, acceso, rol) => editarAcceso(acceso, { rol }),
};

/**
 * Words for removing access are tried first, since "desactivar" also contains "activ" from the
 * other option.
 */
const entrada: DeEmpleado<Entrada> = {
  // Only an explicit false means no access; a record without the mark counts as having it.
  leer: ({ activo }) => (activo === false ? 'sin_acceso' : 'con_acceso'),
  etiquetas: { sin_acceso: 'Sin acceso', con_acceso: 'Con acceso' },
  opcionesUI: [
    {
      id: 'sin_acceso',
      titulo: 'Quitarle el acceso',
      detalle: 'Ya no puede entrar; su historial se queda',
    },
    { id: 'con_acceso', titulo: 'Devolverle el acceso', detalle: 'Vuelve a entrar con su contraseña' },
  ],
  leerOpcion: opcionDicha<Entrada>([
    ['sin_acceso', ['quit', 'sin acceso', 'baja', 'desactiv', 'bloque', 'ya no', 'correr', 'corri']],
    ['con_acceso', ['devolv', 'reactiv', 'activ', 'con acceso', 'regres', 'vuelv', 'dale']],
  ]),
  validar: (valor, acceso, tienda) =>
    valor === 'sin_acceso' && esUnoMismo(acceso, tienda) ? 'No te puedes quitar el acceso a ti mismo.' : null,
  // Sends a boolean even for removal, so `editarAcceso` sees it as defined and picks "desactivar".
  aplicar: (_, acceso, valor) => editarAcceso(acceso, { activo: valor === 'con_acceso' }),
};

export const DE_EMPLEADO: Record<ClavesDe<'empleado'>, ManejadorCampo> = {
  'empleado.nombre': dato('nombre', (valor, acceso, { accesos }) =>
    otroConElMismoNombre(accesos, acceso, valor)
      ? `Ya hay alguien en el equipo que se llama «${valor}».`
      : null,
  ),
  'empleado.telefono': dato('telefono', revisarTelefono),
  'empleado.correo': dato('correo', revisarCorreo),
  'empleado.permiso': permiso,
  'empleado.estado': entrada,
};
