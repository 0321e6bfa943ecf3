import type { Solicitud } from '../../base/tipos/catalogo.ts';
import type { RangoFechas } from '../periodo/periodo.ts';

/** Cuántas veces tienen que pedir algo para que convenga venderlo. */
export const MENCIONES_PARA_ALTA = 3;

/** Desde cuándo piden algo de lo que todavía no hay. */
export const pidenDesde = (solicitudes: readonly Solicitud[]): Date | undefined =>
  solicitudes
    .filter(({ resuelto, descartado }) => !resuelto && !descartado)
    .flatMap(({ menciones }) => menciones)
    .sort((a, b) => a.getTime() - b.getTime())[0];

export interface SolicitudDelPeriodo<S extends Solicitud = Solicitud> {
  solicitud: S;
  /** Las veces que se pidió en el periodo, no desde siempre. */
  veces: number;
  ultima: Date;
  alcanza: boolean;
}

/** Lo que se pidió y no había entre esas fechas, de lo más pedido a lo menos. */
export const solicitudesDelPeriodo = <S extends Solicitud>(
  solicitudes: readonly S[],
  { desde, hasta }: RangoFechas,
): SolicitudDelPeriodo<S>[] =>
  solicitudes
    .filter((solicitud) => !solicitud.descartado)
    .flatMap((solicitud) => {
      const menciones = solicitud.menciones.filter((fecha) => fecha >= desde && fecha <= hasta);
      const veces = menciones.length;
      // Vienen de la más nueva a la más vieja.
      const [ultima] = menciones;
      return ultima ? [{ solicitud, veces, ultima, alcanza: veces >= MENCIONES_PARA_ALTA }] : [];
    })
    .sort((a, b) => b.veces - a.veces);
