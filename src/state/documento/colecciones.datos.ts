import { COLECCIONES_LISTA, type RegistroDe } from '../../base/colecciones.ts';
import { diaLocal } from '../../base/fechas.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { Coleccion, ColeccionLista, DatosTienda } from '../../base/tipos/tienda.ts';
import { CAJA_CERRADA } from '../../reglas/caja/turno.ts';

/**
 * Lo que varias computadoras cambian a la vez no se escribe como valor, sino como diferencia: si dos reciben
 * un abono del mismo cliente sin verse, tienen que quedar los dos.
 */
export interface ReglaDeFusion {
  /** Las cifras que se suman viajan como incremento; las demás, como valor. */
  seSuma?: Readonly<Record<string, boolean>>;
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
  /** Cómo se lee lo que nadie llenó. Al crearlo no viaja: borraría lo que sí llenó la otra. */
  opcionales?: Readonly<Record<string, unknown>>;
  /** Sus campos solo dicen algo juntos: se escriben todos. */
  entera?: boolean;
}

/** Cada texto y lo que puede ser null se nombran siempre: olvidados, borrarían lo que llenó la otra. */
type Opcionales<R> = Partial<R> & {
  [C in Exclude<keyof R, 'id' | 'nombre'> as SinLlenar<R[C]> extends true ? C : never]-?: R[C];
};
/** El id de otro registro es un texto, pero nunca falta. */
type SinLlenar<Valor> = null extends Valor ? true : IdDe<string> extends Valor ? true : false;
/** Cada cifra dice si se suma: callada, la segunda caja borraría lo que hizo la primera. */
type SeSuma<R> = Readonly<Record<CifrasDe<R>, boolean>>;
type CifrasDe<R> = R extends unknown
  ? keyof { [C in keyof R as number extends NonNullable<R[C]> ? C : never]: true }
  : never;
type ReglaDe<R> = Omit<ReglaDeFusion, 'seSuma'> &
  ([CifrasDe<R>] extends [never] ? unknown : { seSuma: SeSuma<R> }) &
  ({ compartida: true; opcionales: Opcionales<R> } | { compartida?: never });

export const REGLAS_FUSION: Partial<Record<Coleccion, ReglaDeFusion>> = {
  productos: {
    seSuma: {
      stock: true,
      ajustado: true,
      minimo: false,
      costo: false,
      costoProveedor: false,
      precio: false,
      precioMedio: false,
      precioCuarto: false,
      ventaDiaria: false,
      fijo: false,
      deMasDicho: false,
    },
  },
  clientes: {
    seSuma: { deuda: true, limite: false, deMasDicho: false },
    uniones: ['movimientos'],
    compartida: true,
    opcionales: { referencia: '', telefono: '', correo: '', pagaEl: null, desde: 'hoy' },
  },
  ventas: {
    seSuma: {
      cobrado: true,
      fiado: true,
      gananciaRealizada: true,
      perdonado: true,
      total: false,
      costo: false,
      ganancia: false,
      fiadoOriginal: false,
      recibido: false,
      cambio: false,
      lista: false,
      ahorro: false,
      redondeo: false,
    },
    anexos: ['cobros'],
  },
  recepciones: {
    seSuma: {
      total: true,
      montoAbonado: true,
      unidades: false,
      costoUnitario: false,
      declarado: false,
      pesado: false,
      deMasDicho: false,
    },
    anexos: ['abonos', 'ajustes'],
  },
  intercambios: {
    seSuma: {
      usado: true,
      cantidad: false,
      costo: false,
      creado: false,
      hechoEn: false,
      perdidaSaldo: false,
      deMasDicho: false,
    },
    anexos: ['cobros'],
  },
  solicitudes: { anexos: ['menciones'] },
  bajas: {
    seSuma: { desde: false, reserva: false, reactivada: false, avisoVisto: false },
    anexos: ['salidas'],
    compartida: true,
    opcionales: { quien: '' },
  },
  cortes: {
    seSuma: {
      vendido: false,
      devuelto: false,
      gananciaGenerada: false,
      gananciaCobrada: false,
      gananciaEnEspera: false,
      costoRecuperado: false,
      porCobrar: false,
      tickets: false,
      salidas: false,
      salidasExternas: false,
      entradas: false,
      abonos: false,
      esperado: false,
      fondo: false,
      contado: false,
      diferencia: false,
      queda: false,
      retirado: false,
    },
    anexos: ['conteos'],
  },
  conteos: {
    seSuma: {
      fecha: false,
      hora: false,
      sistema: false,
      real: false,
      dif: false,
      ajustado: false,
      entro: false,
      final: false,
      perdida: false,
      costo: false,
      cuando: false,
    },
    anexos: ['faltaba'],
  },
  mermas: { seSuma: { cantidad: false, perdida: false, puso: false } },
  cancelaciones: { seSuma: { cantidad: false, monto: false } },
  devoluciones: {
    seSuma: {
      creado: false,
      linea: false,
      cantidad: false,
      costo: false,
      valorDevuelto: false,
      costoDevuelto: false,
      stockPrevio: false,
      stockFinal: false,
      dineroFuera: false,
      dineroDentro: false,
      perdida: false,
      ventaExtra: false,
      gananciaExtra: false,
      costoExtra: false,
      deMasDicho: false,
    },
  },
  gastos: { seSuma: { monto: false } },
  ingresos: { seSuma: { monto: false } },
  proveedores: { seSuma: { diasCredito: false } },
  movimientos: { seSuma: { cantidad: false, monto: false } },
  movsCaja: { seSuma: { monto: false, total: false, externo: false } },
  cifrasPrevias: { seSuma: { vendido: false, ganancia: false } },
  accesos: { seSuma: { cambiosContrasena: false } },
  devolucionesProveedor: { seSuma: { valor: false, creado: false, cerrada: false } },
  historialCambios: { seSuma: { fecha: false } },
  restauraciones: { seSuma: { total: false, hechas: false } },
  categorias: {},
  promociones: {},
  eventosAcceso: {},
  sesiones: {},
  resumenes: { profunda: true },
  caja: { entera: true },
  config: { porDentro: true },
} satisfies Readonly<Record<Exclude<Coleccion, ColeccionLista>, ReglaDeFusion>> & {
  [C in ColeccionLista]: ReglaDe<RegistroDe<C>>;
};

/**
 * En qué tanda llega cada colección. La tienda abre con la primera, que es lo que hace falta para cobrar; en una
 * grande, cada una de las demás espera a la anterior. Las ventas son muchas y van al final, de semana en semana.
 */
const TANDA_AL_ABRIR: Readonly<Record<Exclude<Coleccion, 'ventas'>, number>> = {
  productos: 0,
  categorias: 0,
  promociones: 0,
  bajas: 0,
  caja: 0,
  cortes: 0,
  config: 0,
  accesos: 0,
  restauraciones: 0,

  movsCaja: 1,
  devoluciones: 1,
  sesiones: 1,
  solicitudes: 1,
  gastos: 1,
  ingresos: 1,
  proveedores: 1,
  intercambios: 1,

  clientes: 2,

  recepciones: 3,
  devolucionesProveedor: 3,
  conteos: 3,
  cifrasPrevias: 3,
  eventosAcceso: 3,
  mermas: 3,

  resumenes: 4,

  movimientos: 5,
  cancelaciones: 5,
  historialCambios: 5,
};

const COLECCIONES = Object.keys(TANDA_AL_ABRIR) as (keyof typeof TANDA_AL_ABRIR)[];
export const TANDAS_AL_ABRIR: readonly (readonly Coleccion[])[] = [
  ...new Set(Object.values(TANDA_AL_ABRIR)),
].map((tanda) => COLECCIONES.filter((campo) => TANDA_AL_ABRIR[campo] === tanda));

/** Las ventas se cargan desde el primer día de hace tres meses, más todas las que se siguen debiendo. */
export const VENTANAS_TIEMPO = { ventas: { fecha: 'hora', meses: 3, ademas: 'fiado' } } as const;
export function inicioDeVentas(ahora: Date): Date {
  return diaLocal(ahora.getFullYear(), ahora.getMonth() - VENTANAS_TIEMPO.ventas.meses, 1);
}
export type ColeccionPorFecha = keyof typeof VENTANAS_TIEMPO;

export function datosVacios(config: DatosTienda['config']): DatosTienda {
  const listas = Object.fromEntries(COLECCIONES_LISTA.map((c) => [c, []]));
  return { ...listas, resumenes: {}, caja: CAJA_CERRADA, config } as unknown as DatosTienda;
}
