import type { Movimiento } from '../../base/tipos/actividad.ts';
import type { Categoria } from '../../base/tipos/catalogo.ts';
import type { Conteo } from '../../base/tipos/existencias.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import type { DatosDePiezas } from '../piezas/datosDePiezas.ts';

/** Lo que lee el taller. El valor de la tienda (`useStore`) sirve tal cual. */
export interface DatosDeTaller extends DatosDePiezas {
  readonly categorias: readonly Categoria[];
  readonly conteos: readonly Conteo[];
  readonly movimientos: readonly Movimiento[];
  /** Las que ya están en esta computadora; las viejas llegan cuando alguien pregunta por sus días. */
  readonly ventas: readonly Venta[];
}

/**
 * La tienda en un instante, con lo que ya se sacó de ella. Una gráfica pregunta lo mismo de cada día para cada
 * serie: lo que cuesta se hace una sola vez. Sirve para todas las hojas; se abren otras cuando la tienda cambia.
 */
export interface CuentasTaller {
  readonly datos: DatosDeTaller;
  readonly ahora: Date;
  /** Lo que da ese cálculo; se hace la primera vez que alguien lo pide. */
  una<T>(calculo: (datos: DatosDeTaller) => T): T;
}

export function abrirCuentas(datos: DatosDeTaller, ahora: Date): CuentasTaller {
  const hechos = new Map<unknown, unknown>();
  return {
    datos,
    ahora,
    una<T>(calculo: (datos: DatosDeTaller) => T): T {
      if (!hechos.has(calculo)) hechos.set(calculo, calculo(datos));
      return hechos.get(calculo) as T;
    },
  };
}
