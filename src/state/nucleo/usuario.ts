/*
 * Works out who is at the screen from the access list, the store configuration and the open
 * session, and from that what they may do and which figures are covered. Whether some active
 * access has a password decides the user, and both feed the permission set. Until one has, whoever
 * is there counts as owner, under the manager's name from the configuration.
 */
import { OCULTO } from '../../base/formatos.ts';
import type { Acceso, Sesion } from '../../base/tipos/accesos.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { ID_SIN_ACCESOS } from '../../reglas/accesos/deQuien.ts';
import type { IdPermiso } from '../../reglas/configuracion/permisos.datos.ts';
import { permisosDe } from '../../reglas/configuracion/permisos.ts';
import { derivar } from './derivar.ts';

export interface UsuarioActual {
  id: string;
  nombre: string;
  rol: 'dueno' | 'empleado' | 'ninguno';
  correo: string;
}

interface Entradas {
  accesos(): readonly Acceso[];
  config(): ConfigTienda;
  sesion(): Sesion | null;
}

const SIN_SESION: UsuarioActual = { id: 'sin-sesion', nombre: 'Sin sesión', rol: 'ninguno', correo: '' };

/** Quién está frente a la pantalla, qué puede hacer y qué cifras se le tapan. */
export function crearUsuario({ accesos, config, sesion }: Entradas) {
  // A missing activo counts as active; a password on an access with activo false protects nothing.
  const protegido = derivar(
    () => [accesos()],
    (lista) => lista.some((a) => a.activo !== false && Boolean(a.tieneContrasena)),
  );

  const usuario = derivar(
    () => [protegido(), sesion()?.acceso, accesos(), config().identidad],
    (conContrasena, entro, lista, identidad): UsuarioActual => {
      if (!conContrasena) {
        return {
          id: ID_SIN_ACCESOS,
          nombre: identidad.encargado,
          rol: 'dueno',
          correo: identidad.correo || '',
        };
      }
      // With passwords in use and nobody signed in, the role is 'ninguno', so esDueno gives false.
      if (!entro) return SIN_SESION;
      // The current list wins over the session's copy, so a changed name or role applies without
      // signing in again; an id no longer listed keeps the session's values.
      const acceso = lista.find((a) => a.id === entro.id);
      return {
        id: entro.id,
        nombre: acceso?.nombre || entro.nombre,
        rol: acceso?.rol ?? entro.rol,
        correo: acceso?.correo || entro.correo || '',
      };
    },
  );

  const esDueno = () => !protegido() || usuario().rol === 'dueno';
  const permisos = derivar(
    () => [esDueno(), usuario(), config().equipo.permisos],
    (dueno, { rol, id }, mapa) => permisosDe({ rol: dueno ? 'dueno' : rol, id }, mapa),
  );
  const puede = (permiso: IdPermiso) => permisos().has(permiso);
  // Discreet mode covers figures even for the owner.
  const discreto = () => config().ui.modoDiscreto === true || !puede('verCifras');

  return {
    protegido,
    usuario,
    esDueno,
    permisos,
    puede,
    discreto,
    /** La cifra, o su tapa para quien no puede verla. */
    oculta: <T>(valor: T): T | typeof OCULTO => (discreto() ? OCULTO : valor),
    /** Con qué se firma lo que se escribe. */
    firma: () => ({ empleado: usuario().nombre, empleadoId: usuario().id }),
  };
}
