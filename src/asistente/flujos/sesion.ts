/*
 * Ends the current session without asking anything, since the list of steps is empty. The user's
 * name is derived from the store and used only for wording, while the objection depends on the
 * store's own flags.
 */
import { type DatosDeFlujo, type FlujoGuiado, seHizo } from '../../ui/compartido/guiado/tipos.ts';

const NADIE = 'quien está en la caja';

/** Cierra la sesión: para seguir, alguien tiene que escribir su contraseña. */
export const FLUJO_SESION: FlujoGuiado<DatosDeFlujo, { quien: string }> = {
  id: 'sesion',
  titulo: 'Cerrar sesión',
  rapido: true,
  exito: 'Sesión cerrada',
  pasos: [],
  inicial: () => ({}),
  derivar: (_, { usuario }) => ({ quien: usuario.nombre }),
  resumen: (_, { quien }) => [{ clave: 'quien', etiqueta: 'Sesión de', valor: quien || NADIE, fuerte: true }],
  objecion(_, __, { protegido, cobroEnCurso }) {
    // Tested first because a pending charge matters only when there is a session to close.
    if (!protegido) return 'Tu tienda no tiene accesos con contraseña: no hay sesión que cerrar.';
    return cobroEnCurso ? 'Hay un cobro a medias. Termínalo antes de cerrar la sesión.' : null;
  },
  ejecutar(tienda) {
    tienda.cerrarSesion('Cerró sesión');
    return seHizo('Sesión cerrada.');
  },
  hecho: (_, { quien }) => quien,
  propuesta: (_, { quien }) => `cerrar la sesión de ${quien || NADIE}`,
};
