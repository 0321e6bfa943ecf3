export { CAMPOS_DE_LA_TIENDA } from '../../base/perfilTienda.ts';

/** Los nombres de la base de datos de las tiendas. Las rutas se arman con estas funciones; el repositorio, que no conoce esta carpeta, las dice por partes. */
export const COLECCIONES = { tiendas: 'tiendas' } as const;

export const SUB = {
  productos: 'productos',
  ventas: 'ventas',
  resumenes: 'resumenes',
  clientes: 'clientes',
  proveedores: 'proveedores',
  movimientos: 'movimientos',
  cortes: 'cortes',
  gastos: 'gastos',
  ingresos: 'ingresos',
  mermas: 'mermas',
  solicitudes: 'solicitudes',
  categorias: 'categorias',
  cancelaciones: 'cancelaciones',
  devoluciones: 'devoluciones',
  recepciones: 'recepciones',
  movsCaja: 'movsCaja',
  config: 'config',
  caja: 'caja',
  entorno: 'entorno',
  dispositivos: 'dispositivos',
  equipos: 'equipos',
  telemetria: 'telemetria',
  colaCorreos: 'cola_correos',
} as const;

export const rutaTienda = (id: string): string => `${COLECCIONES.tiendas}/${id}`;
export const rutaSub = (id: string, sub: string): string => `${rutaTienda(id)}/${sub}`;
export const rutaDoc = (id: string, sub: string, doc: string): string => `${rutaSub(id, sub)}/${doc}`;
export const rutaResumenDia = (id: string, dia: string): string => rutaDoc(id, SUB.resumenes, dia);
