import type { Cantidad, IdDe } from '../../base/tipos/comunes.ts';
import type { IdApartado } from './apartados.datos.ts';
import type { IdSeccion } from './secciones.ts';
import { TAREAS, type TareaDe } from './tareas.datos.ts';

/** Lo que cada sección sabe atender al llegar a ella, además de abrirse. */
interface LoQueEntiende extends Record<IdSeccion, unknown> {
  resumen: { ancla?: 'ponte' };
  pos: { accion?: TareaDe<'pos'> };
  fiado: { clienteId?: IdDe<'cliente'> };
  inventario: {
    accion?: TareaDe<'inventario'>;
    productoId?: IdDe<'producto'>;
    /** Lo que se buscó donde no estaba. */
    buscado?: string;
  };
  abastecimiento: {
    vista?: 'surtir' | 'proveedores' | 'pidieron';
    accion?: TareaDe<'abastecimiento'>;
    productoId?: IdDe<'producto'>;
    /** Cuánto de ese producto, si ya se había escrito. */
    cantidad?: Cantidad;
    proveedorId?: IdDe<'proveedor'>;
    devolucionId?: IdDe<'devolucionProveedor'>;
    intercambioId?: IdDe<'intercambio'>;
    solicitudClave?: string;
    /** Lo que pidieron de ese día a hoy. */
    desde?: Date | undefined;
  };
  'flujo-caja': {
    vista?: 'corte' | 'gastos' | 'movimientos';
    accion?: TareaDe<'flujo-caja'>;
    ancla?: string;
    /** Los gastos y los ingresos de ese día a hoy. */
    desde?: Date;
    gastoId?: IdDe<'gasto'>;
    ingresoId?: IdDe<'ingreso'>;
    movimientoId?: IdDe<'movCaja'>;
    filtro?: string;
  };
  manual: { buscado?: string };
  configuracion: { vista?: IdApartado };
}

export type SolicitudA<S extends IdSeccion> = { modulo: S } & LoQueEntiende[S];

/** Pide ir a una sección y, si se dice, a algo dentro de ella. */
export type SolicitudDeNavegacion = { [S in IdSeccion]: SolicitudA<S> }[IdSeccion];

/** Las que se abren con una solicitud, y no solo con su botón. */
export type TareaPedible = TareaDe<IdSeccion>;

export const esTareaPedible = (id: string | undefined): id is TareaPedible =>
  id !== undefined && Object.hasOwn(TAREAS, id) && TAREAS[id as TareaPedible].modulo !== undefined;

/** A dónde hay que ir para que se abra. */
export function destinoDe(tarea: TareaPedible): SolicitudDeNavegacion {
  const { modulo, vista } = TAREAS[tarea];
  return { modulo, ...(vista && { vista }), accion: tarea } as SolicitudDeNavegacion;
}
