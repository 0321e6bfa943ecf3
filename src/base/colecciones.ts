import type { Coleccion, ColeccionLista } from './tipos/tienda.ts';

/** En este orden se leen y se guardan. */
export const COLECCIONES_LISTA: readonly ColeccionLista[] = [
  'productos',
  'clientes',
  'categorias',
  'solicitudes',
  'ventas',
  'mermas',
  'cancelaciones',
  'devoluciones',
  'gastos',
  'ingresos',
  'proveedores',
  'recepciones',
  'movimientos',
  'cortes',
  'movsCaja',
  'cifrasPrevias',
  'accesos',
  'eventosAcceso',
  'sesiones',
  'intercambios',
  'promociones',
  'bajas',
  'conteos',
  'devolucionesProveedor',
  'historialCambios',
  'restauraciones',
];

export const COLECCIONES_TIENDA: readonly Coleccion[] = [...COLECCIONES_LISTA, 'resumenes', 'caja', 'config'];

const LISTAS = new Set<string>(COLECCIONES_LISTA);
export const esLista = (campo: Coleccion): campo is ColeccionLista => LISTAS.has(campo);
