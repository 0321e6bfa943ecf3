import { COLECCIONES_LISTA } from '../../base/colecciones.ts';
import type { Coleccion, DatosTienda } from '../../base/tipos/tienda.ts';

/**
 * Lo que varias computadoras cambian a la vez no se escribe como valor, sino como diferencia: si dos reciben
 * un abono del mismo cliente sin verse, tienen que quedar los dos.
 */
export interface ReglaDeFusion {
  /** Viajan como incremento. */
  contadores?: readonly string[];
  /** Registros con id, del más nuevo al más viejo: viajan solo los nuevos. */
  uniones?: readonly string[];
  /** Listas que crecen por el final: viaja solo lo agregado. */
  anexos?: readonly string[];
  /** Se compara y se escribe campo por campo, a cualquier profundidad. */
  profunda?: boolean;
  /** Viaja solo lo que cambió dentro de cada registro, como valor. */
  porDentro?: boolean;
  /** Su id se sabe de antemano: dos computadoras pueden crear el mismo sin verse. */
  compartida?: boolean;
  /** Sus campos solo dicen algo juntos: se escriben todos. */
  entera?: boolean;
}

export const REGLAS_FUSION: Partial<Record<Coleccion, ReglaDeFusion>> = {
  productos: { contadores: ['stock'] },
  clientes: { contadores: ['deuda'], uniones: ['movimientos'] },
  ventas: { contadores: ['cobrado', 'fiado', 'gananciaRealizada', 'perdonado'], anexos: ['cobros'] },
  recepciones: { contadores: ['total', 'montoAbonado'], anexos: ['abonos', 'ajustes'] },
  intercambios: { contadores: ['usado'], anexos: ['cobros'] },
  solicitudes: { anexos: ['menciones'] },
  bajas: { anexos: ['salidas'], compartida: true },
  resumenes: { profunda: true },
  caja: { entera: true },
  config: { porDentro: true },
};

/** Las ventas se cargan desde el primer día de hace tres meses, más todas las que se siguen debiendo. */
export const VENTANAS_TIEMPO = { ventas: { fecha: 'hora', meses: 3, ademas: 'fiado' } } as const;
export type ColeccionConVentana = keyof typeof VENTANAS_TIEMPO;

export const CAJA_CERRADA: DatosTienda['caja'] = { abierta: false, fondo: 0, empleado: null, desde: null };

export function datosVacios(config: DatosTienda['config']): DatosTienda {
  const listas = Object.fromEntries(COLECCIONES_LISTA.map((c) => [c, []]));
  return { ...listas, resumenes: {}, caja: CAJA_CERRADA, config } as unknown as DatosTienda;
}
