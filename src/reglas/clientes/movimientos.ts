import { aCentavos, aPesos, sumarEnCentavos } from '../../base/dinero.ts';
import { fechaYHora, formatearPesos } from '../../base/formatos.ts';
import type {
  AbonoCliente,
  CargoCliente,
  Cliente,
  CorreccionCliente,
  MetodoAbono,
  MovimientoCliente,
} from '../../base/tipos/clientes.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { METODOS_ABONO, NOMBRES_METODO_ABONO, NOMBRES_PERDON } from './libreta.datos.ts';

/** Qué es cada movimiento de la libreta y cuánto vale. Vienen del más nuevo al más viejo. */

type Movimientos = readonly MovimientoCliente[];

export const esCargo = (m: MovimientoCliente): m is CargoCliente => m.tipo === 'cargo';

/** Dinero que trajo el cliente; ni devolución ni perdón. */
export const esAbono = (m: MovimientoCliente): m is AbonoCliente =>
  m.tipo === 'abono' && !m.deDevolucion && !m.perdon;

export const esAbonoDeDevolucion = (m: MovimientoCliente): m is AbonoCliente =>
  m.tipo === 'abono' && m.deDevolucion === true;

export const esPerdon = (m: MovimientoCliente): m is AbonoCliente => m.tipo === 'abono' && !!m.perdon;

export const esCorreccion = (m: MovimientoCliente): m is CorreccionCliente => m.tipo === 'correccion';

export interface AbonoVigente {
  monto: Pesos;
  metodo: MetodoAbono;
  corregido: boolean;
}

/** Sus correcciones, de la más nueva a la más vieja. */
export const correccionesDe = (abonoId: IdDe<'movimiento'>, movimientos: Movimientos): CorreccionCliente[] =>
  movimientos.filter((m): m is CorreccionCliente => esCorreccion(m) && m.corrige === abonoId);

/**
 * Lo que vale un abono con todas sus correcciones: toda suma de abonos usa esto. Se suma lo que movió cada una, y no
 * lo que dejó la última: dos cajas pudieron corregirlo sin verse.
 */
export function abonoVigente(abono: AbonoCliente, movimientos: Movimientos): AbonoVigente {
  const correcciones = correccionesDe(abono.id, movimientos);
  return {
    monto: aPesos(aCentavos(abono.monto) + sumarEnCentavos(correcciones.map((c) => c.delta))),
    metodo: correcciones[0]?.metodo ?? abono.metodo ?? 'efectivo',
    corregido: correcciones.length > 0,
  };
}

export const ultimoAbonoValido = (movimientos: Movimientos): AbonoCliente | null =>
  movimientos.find((m): m is AbonoCliente => esAbono(m) && abonoVigente(m, movimientos).monto > 0) ?? null;

export interface TotalesCuenta {
  llevado: Pesos;
  abonado: Pesos;
  devuelto: Pesos;
  perdonado: Pesos;
  /** Cuántas veces se le fió. */
  veces: number;
  pagos: number;
}

export function totalesDeCuenta({ movimientos }: Pick<Cliente, 'movimientos'>): TotalesCuenta {
  let [llevadoC, abonadoC, devueltoC, perdonadoC, veces, pagos] = [0, 0, 0, 0, 0, 0];
  for (const m of movimientos) {
    const montoC = aCentavos(m.monto);
    if (m.tipo === 'cargo') {
      llevadoC += montoC;
      veces++;
    } else if (m.tipo === 'abono') {
      if (m.deDevolucion) devueltoC += montoC;
      else if (m.perdon) perdonadoC += montoC;
      else {
        const vigenteC = aCentavos(abonoVigente(m, movimientos).monto);
        abonadoC += vigenteC;
        if (vigenteC > 0) pagos++;
      }
    }
  }
  return {
    llevado: aPesos(llevadoC),
    abonado: aPesos(abonadoC),
    devuelto: aPesos(devueltoC),
    perdonado: aPesos(perdonadoC),
    veces,
    pagos,
  };
}

export interface RotuloMovimiento {
  titulo: string;
  dia: string;
  /** Qué le hace a la deuda: "+" la sube, "−" la baja. */
  signo: '+' | '−' | '';
  /** "+$50.00". */
  monto: string;
}

export function rotuloMovimientoCliente(m: MovimientoCliente): RotuloMovimiento {
  const fecha = new Date(m.fecha);
  const dia = Number.isNaN(fecha.getTime()) ? '' : fechaYHora(fecha);
  const con = (titulo: string, signo: RotuloMovimiento['signo']) => ({
    titulo,
    dia,
    signo,
    monto: `${signo}${formatearPesos(m.monto)}`,
  });
  if (esCargo(m)) return con('Fiado', '+');
  if (esCorreccion(m)) return con('Corrección de abono', m.delta > 0 ? '−' : m.delta < 0 ? '+' : '');
  return con(tituloDeAbono(m), '−');
}

function tituloDeAbono({ deDevolucion, perdon, metodo }: AbonoCliente): string {
  if (deDevolucion) return 'Devolución';
  if (perdon) return NOMBRES_PERDON[perdon] ?? NOMBRES_PERDON.absorbida;
  return metodo && metodo !== 'efectivo' ? `Abono (${nombreDeMetodo(metodo)})` : 'Abono';
}

export const nombreDeMetodo = (metodo: MetodoAbono): string => NOMBRES_METODO_ABONO[metodo] ?? metodo;

export interface AbonosPorMetodo extends Record<MetodoAbono, Pesos> {
  total: Pesos;
  veces: number;
}

export type Instante = Date | number;

/** Los movimientos de esas fechas, con ambos extremos; deja de buscar en cuanto llega a los más viejos. */
export function* movimientosEntre(movimientos: Movimientos, desde: Instante, hasta: Instante) {
  for (const m of movimientos) {
    const cuando = m.fecha.valueOf();
    if (cuando < desde.valueOf()) return;
    if (cuando <= hasta.valueOf()) yield m;
  }
}

export function abonosPorMetodo(
  clientes: readonly Cliente[],
  desde: Instante,
  hasta: Instante,
): AbonosPorMetodo {
  const sumas: Record<MetodoAbono, number> = { efectivo: 0, tarjeta: 0, transferencia: 0 };
  let veces = 0;
  for (const { movimientos } of clientes)
    for (const m of movimientosEntre(movimientos, desde, hasta)) {
      if (!esAbono(m)) continue;
      const { monto, metodo } = abonoVigente(m, movimientos);
      const montoC = aCentavos(monto);
      if (montoC <= 0) continue;
      sumas[METODOS_ABONO.includes(metodo) ? metodo : 'efectivo'] += montoC;
      veces++;
    }
  return {
    total: aPesos(sumas.efectivo + sumas.tarjeta + sumas.transferencia),
    efectivo: aPesos(sumas.efectivo),
    tarjeta: aPesos(sumas.tarjeta),
    transferencia: aPesos(sumas.transferencia),
    veces,
  };
}
