import type { Acceso } from '../../base/tipos/accesos.ts';
import type { Coleccion } from '../../base/tipos/tienda.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { type IdPermiso, TODOS_LOS_PERMISOS } from '../../reglas/configuracion/permisos.datos.ts';
import { datosVacios } from '../documento/colecciones.datos.ts';
import type { Semillas } from '../nucleo/fuente.ts';

const VACIAS: readonly Coleccion[] = [
  'productos',
  'clientes',
  'proveedores',
  'ventas',
  'recepciones',
  'mermas',
  'gastos',
  'ingresos',
  'solicitudes',
  'movimientos',
  'cancelaciones',
  'cortes',
  'movsCaja',
  'devoluciones',
  'resumenes',
];

const PERSONAS: readonly Acceso[] = [
  { id: 'dueno', nombre: 'Lupita', rol: 'dueno', correo: '', telefono: '', tieneContrasena: true },
  { id: 'empleado', nombre: 'Beto', rol: 'empleado', correo: '', telefono: '', tieneContrasena: true },
];

/** Lo que puede el empleado con `?equipo=encargado` o `?equipo=limitado`; si no, lo de fábrica. */
const PERMISOS_DEL_EMPLEADO: Readonly<Record<string, readonly IdPermiso[]>> = {
  encargado: TODOS_LOS_PERMISOS,
  limitado: [],
};

/**
 * En la página construida para probarla, la dirección dice cómo empieza la tienda de demostración: `?vacia`, y
 * con la caja `cerrada` o `abierta`. Una tienda vacía empieza con la caja cerrada. Con `equipo` pide entrar.
 */
export function semillasDelBanco(semillas: Semillas, direccion: URLSearchParams): Semillas {
  const vacia = direccion.has('vacia');
  const cerrada = direccion.has('cerrada') || (vacia && !direccion.has('abierta'));
  const nada = datosVacios(CONFIG_INICIAL);
  const cambian = [...(vacia ? VACIAS : []), ...(cerrada ? (['caja'] as const) : [])];
  const permisos = PERMISOS_DEL_EMPLEADO[direccion.get('equipo') ?? ''];
  return {
    ...semillas,
    ...Object.fromEntries(cambian.map((coleccion) => [coleccion, nada[coleccion]])),
    ...(direccion.has('equipo') && { accesos: [...PERSONAS] }),
    ...(permisos && {
      config: {
        ...CONFIG_INICIAL,
        equipo: { ...CONFIG_INICIAL.equipo, permisos: { empleado: [...permisos] } },
      },
    }),
  };
}
