/*
 * Rates how urgent a credit account is and tests whether a new credit sale would pass the
 * customer's limit. The date calculation in diasParaPagar feeds both the overdue test and the risk
 * level, and the level in turn feeds the filter and the sorting number. Amounts are compared in
 * centavos, and the current time always comes in as an argument. A promised payment day takes
 * precedence over the days-without-paying tolerance.
 */
import { aCentavos, aPesos } from '../../base/dinero.ts';
import { diasEntre, fechaDeClaveDia } from '../../base/fechas.ts';
import { contarCon } from '../../base/texto.ts';
import type { Cliente, ClienteConAtraso } from '../../base/tipos/clientes.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { DIAS_AVISO_PAGO } from './libreta.datos.ts';

/** Qué tan atrasada va cada cuenta de la libreta. */

type CuentaDeCliente = Pick<Cliente, 'deuda' | 'limite' | 'pagaEl'> &
  Partial<Pick<ClienteConAtraso, 'diasSinPagar'>>;
type ReglasDeFiado = Pick<ConfigTienda['fiado'], 'diasTolerancia' | 'alertaLimite'>;

/** Negativo cuando ya pasó el día en que quedó de pagar; null si no debe o no quedó en ninguno. */
export function diasParaPagar(
  { deuda, pagaEl }: Pick<Cliente, 'deuda' | 'pagaEl'>,
  ahora: Date,
): number | null {
  const dia = fechaDeClaveDia(pagaEl);
  // Now goes first, so tomorrow gives 1, today 0 and yesterday -1.
  return dia && aCentavos(deuda) > 0 ? diasEntre(ahora, dia) : null;
}

export function clienteAtrasado(
  cliente: CuentaDeCliente,
  { diasTolerancia }: Pick<ReglasDeFiado, 'diasTolerancia'>,
  ahora: Date,
): boolean {
  // This must come first: diasParaPagar also gives null for a settled account, which would then be
  // judged by its silent days.
  if (aCentavos(cliente.deuda) <= 0) return false;
  const faltan = diasParaPagar(cliente, ahora);
  return faltan === null ? (cliente.diasSinPagar ?? 0) >= diasTolerancia : faltan < 0;
}

export const textoDias = (dias: number): string => contarCon(dias, 'día');

export interface NivelRiesgo {
  nivel: 'alto' | 'medio' | 'ok';
  txt: string;
  chip: 'chip-bad' | 'chip-warn' | 'chip-mute';
  /** Para ordenar: el más urgente es el más alto. */
  orden: 1 | 2 | 3;
}

const alto = (txt: string): NivelRiesgo => ({ nivel: 'alto', txt, chip: 'chip-bad', orden: 3 });
const medio = (txt: string): NivelRiesgo => ({ nivel: 'medio', txt, chip: 'chip-warn', orden: 2 });

/**
 * The first matching rule wins, so the order is the priority: limit reached, promise broken, too
 * long silent, payment near, limit near. A limit of 0 turns off the limit rules.
 */
export function riesgoDeCliente(
  cliente: CuentaDeCliente,
  { diasTolerancia, alertaLimite }: ReglasDeFiado,
  ahora: Date,
): NivelRiesgo {
  const deudaC = aCentavos(cliente.deuda);
  const limiteC = aCentavos(cliente.limite);
  const faltan = diasParaPagar(cliente, ahora);
  const sinPagar = cliente.diasSinPagar ?? 0;
  if (limiteC > 0 && deudaC > limiteC) return alto('Pasó su límite');
  if (limiteC > 0 && deudaC === limiteC) return alto('Llegó a su límite');
  if (faltan !== null && faltan < 0) return alto(`Atrasado ${textoDias(-faltan)}`);
  if (faltan === null && sinPagar >= diasTolerancia) return alto(`${textoDias(sinPagar)} sin abonar`);
  if (faltan !== null && faltan <= DIAS_AVISO_PAGO) return medio(cuandoPaga(faltan));
  // Multiplying both sides avoids a division. With a limit of 117 and an alert of 80, a debt of
  // 100 compares 1000000 with 936000 and warns.
  if (limiteC > 0 && deudaC * 100 >= limiteC * alertaLimite) return medio('Cerca del límite');
  return { nivel: 'ok', txt: 'Va bien', chip: 'chip-mute', orden: 1 };
}

/**
 * Broken promises have already returned, so faltan is never negative here.
 */
function cuandoPaga(faltan: number): string {
  if (faltan === 0) return 'Paga hoy';
  return faltan === 1 ? 'Paga mañana' : `Paga en ${faltan} días`;
}

/**
 * The debt check is needed because riesgoDeCliente can rate an account as alto on silent days
 * alone, even with nothing owed.
 */
export const clientesEnRiesgo = <C extends CuentaDeCliente>(
  clientes: readonly C[],
  fiado: ReglasDeFiado,
  ahora: Date,
): C[] => clientes.filter((c) => c.deuda > 0 && riesgoDeCliente(c, fiado, ahora).nivel === 'alto');

/** Para ordenar la libreta: primero el nivel, luego la deuda, luego el silencio. */
export const urgenciaDeCliente = (cliente: CuentaDeCliente, fiado: ReglasDeFiado, ahora: Date): number =>
  riesgoDeCliente(cliente, fiado, ahora).orden * 1_000_000_000 +
  cliente.deuda * 1000 +
  Math.min(cliente.diasSinPagar ?? 0, 90);

/**
 * Uses clienteAtrasado and not the risk level, so an account that is merely over its limit adds
 * nothing.
 */
export const deudaAtrasada = (
  clientes: readonly CuentaDeCliente[],
  fiado: Pick<ReglasDeFiado, 'diasTolerancia'>,
  ahora: Date,
): Pesos =>
  aPesos(clientes.reduce((suma, c) => suma + (clienteAtrasado(c, fiado, ahora) ? aCentavos(c.deuda) : 0), 0));

export interface LimiteFiado {
  pasa: boolean;
  /** Ya había llegado al límite antes de esta venta. */
  yaEstaba: boolean;
  /**
   * Measured from the limit, not from this sale: owing 520 and adding 10 with a limit of 500 gives
   * 30.
   */
  exceso: Pesos;
  final: Pesos;
}

interface VentaAFiado {
  deudaPrevia?: Pesos;
  aDeber?: Pesos;
  limite?: Pesos;
}

export function revisarLimiteFiado({ deudaPrevia = 0, aDeber = 0, limite = 0 }: VentaAFiado): LimiteFiado {
  const [previaC, nuevaC, limiteC] = [aCentavos(deudaPrevia), aCentavos(aDeber), aCentavos(limite)];
  const finalC: Centavos = previaC + nuevaC;
  // Landing exactly on the limit is allowed: 450 plus 50 with a limit of 500 does not pass. A sale
  // that adds no debt does not pass either, even if the account was already over.
  const pasa = limiteC > 0 && nuevaC > 0 && finalC > limiteC;
  return {
    pasa,
    yaEstaba: pasa && previaC >= limiteC,
    exceso: pasa ? aPesos(finalC - limiteC) : 0,
    final: aPesos(finalC),
  };
}
