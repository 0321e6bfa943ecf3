import { act, type ReactNode } from 'react';
import type { Acceso, Sesion } from '../../../base/tipos/accesos.ts';
import { CONFIG_INICIAL } from '../../../reglas/configuracion/ajustes.datos.ts';
import { crearComputadoraDePrueba } from '../../../state/nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../../../state/nucleo/fuente.prueba.ts';
import type { Fuente, Semillas } from '../../../state/nucleo/fuente.ts';
import { ProveedorDeTienda } from '../../../state/publicar/useStore.tsx';
import { crearTienda } from '../../../state/tienda/tienda.ts';

const LUIS = {
  id: 'luis',
  nombre: 'Luis',
  rol: 'empleado',
  correo: '',
  activo: true,
  tieneContrasena: true,
} as Acceso;

/** Una tienda en memoria para dibujar una pantalla con ella; `nube` es lo que su fuente tiene de distinto. */
export function abrirTienda(semillas: Partial<Semillas> = {}, nube: Partial<Fuente> = {}) {
  const computadora = crearComputadoraDePrueba();
  const fuente = { ...crearFuenteDePrueba(semillas), ...nube };
  const tienda = crearTienda(fuente, computadora);
  tienda.empezar();
  return {
    computadora,
    t: tienda.valor,
    /** Lo que cambia otra computadora. */
    llega: fuente.cambiar,
    avisos: () => tienda.valor().toasts.map(({ texto }) => texto),
    /** Lo que la tienda cambió ya se ve en la pantalla. */
    alDia: () => act(async () => {}),
    con: (contenido: ReactNode) => <ProveedorDeTienda tienda={tienda}>{contenido}</ProveedorDeTienda>,
  };
}

/** La misma tienda, con un empleado adentro que solo tiene esos permisos. */
export function abrirTiendaComoEmpleado(permisos: string[], semillas: Partial<Semillas> = {}) {
  const equipo = { ...CONFIG_INICIAL.equipo, permisos: { [LUIS.id]: permisos } };
  const tienda = abrirTienda({
    ...semillas,
    accesos: [LUIS],
    config: { ...CONFIG_INICIAL, equipo } as never,
  });
  tienda.computadora.cambiarSesion({ sesionId: 's', acceso: LUIS, token: null, desde: new Date() } as Sesion);
  return tienda;
}
