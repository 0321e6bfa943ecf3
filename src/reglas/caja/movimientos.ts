/*
 * Builds cash movements and checks whether the drawer can cover them. partesDelDinero splits each
 * amount into drawer money and outside money, and the other functions judge or store those parts.
 * armarSalida adds the funds check and then hands over to armarMovimiento, which makes the
 * movement and its notice. Sums and comparisons are done in centavos. Nothing is saved here:
 * callers get a result or a rejection.
 */
import { recortarTexto } from '../../base/contacto.ts';
import { aCentavos, aPesos, leerNumero, pesosEscritos, redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Rechazo } from '../../base/revision.ts';
import type { EstadoCaja, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Centavos, Escrito, Firma, Pesos } from '../../base/tipos/comunes.ts';

/** Quién hace algo, cuándo y con qué id queda. */
export interface QuienYCuando {
  id: string;
  /**
   * Comes from the caller instead of the clock, so the same input gives the same movement.
   */
  ahora: Date;
  quien: Firma;
}

export interface DatosDeMovimiento {
  monto: Escrito<Pesos>;
  /**
   * Required in practice: if nothing is left after recortarTexto, armarMovimiento refuses the
   * movement.
   */
  motivo: string;
  clase?: string | null;
  /**
   * Points back to the record behind the movement, such as the expense or income armarRegistro is
   * noting.
   */
  origen?: MovimientoCaja['origen'];
  /** La parte que se paga con dinero de fuera del cajón. */
  externo?: unknown;
  fuente?: string | null;
}

/** Lo que pasa por el cajón y lo que viene de otro lado. */
export function partesDelDinero(
  monto: Escrito<Pesos>,
  externo: unknown,
): { total: Pesos; delCajon: Pesos; externo: Pesos } {
  const totalC = aCentavos(pesosEscritos(monto));
  // The outside part is held between 0 and the total, so the drawer part can't go negative and the
  // two always add up. For 100 with 130 external, it gives 100 external and 0 from the drawer.
  const externoC: Centavos = Math.min(totalC, Math.max(0, aCentavos(leerNumero(externo) ?? 0)));
  return { total: aPesos(totalC), delCajon: aPesos(totalC - externoC), externo: aPesos(externoC) };
}

function avisoDeMovimiento({ tipo, monto, externo = 0 }: MovimientoCaja): string {
  // This case must come first, or a payment made wholly with outside money would read as taking
  // $0.00 from the drawer.
  if (externo > 0 && monto === 0) return `${formatearPesos(externo)} pagados sin tocar el cajón`;
  if (externo > 0)
    return `Salida de ${formatearPesos(monto)} del cajón + ${formatearPesos(externo)} de otro dinero`;
  return `${tipo === 'salida' ? 'Salida' : 'Entrada'} de ${formatearPesos(monto)} registrada`;
}

export function armarMovimiento(
  caja: Pick<EstadoCaja, 'abierta'>,
  tipo: 'entrada' | 'salida',
  datos: DatosDeMovimiento,
  { id, ahora, quien }: QuienYCuando,
): { ok: true; movimiento: MovimientoCaja; aviso: string } | Rechazo {
  if (!caja.abierta) return { ok: false, motivo: 'Abre la caja para registrar movimientos de efectivo.' };
  const { total, delCajon, externo } = partesDelDinero(datos.monto, datos.externo);
  const motivo = recortarTexto(datos.motivo);
  // A null motivo rejects without any text to show, unlike the closed drawer above.
  if (total <= 0 || !motivo) return { ok: false, motivo: null };
  // monto is only what passes through the drawer; total keeps the whole amount. Paying 500 with
  // 200 external stores monto 300, externo 200 and total 500.
  const movimiento: MovimientoCaja = {
    id,
    hora: ahora,
    tipo,
    monto: delCajon,
    externo,
    total,
    fuente: externo > 0 ? datos.fuente?.trim() || 'Dinero externo' : null,
    motivo,
    clase: datos.clase ?? null,
    origen: datos.origen ?? null,
    ...quien,
  };
  return { ok: true, movimiento, aviso: avisoDeMovimiento(movimiento) };
}

/** Lo que no sale del cajón se puede pagar aunque a él le falte dinero. */
export const fondosSuficientes = (monto: Pesos, esperado: Pesos): boolean =>
  aCentavos(monto) <= Math.max(0, aCentavos(esperado));

export const textoFondosInsuficientes = (monto: Pesos, esperado: Pesos): string =>
  `Fondos insuficientes en caja. Quieres sacar ${formatearPesos(monto)} y en el cajón hay ${formatearPesos(esperado)}. Registra primero una entrada de dinero y vuelve a intentarlo.`;

/** Una salida que el cajón tiene que poder cubrir. */
export function armarSalida(
  caja: Pick<EstadoCaja, 'abierta'>,
  esperado: Pesos,
  datos: DatosDeMovimiento,
  quienYCuando: QuienYCuando,
): ReturnType<typeof armarMovimiento> {
  const { delCajon } = partesDelDinero(datos.monto, datos.externo);
  // Only the drawer part has to be covered: 500 with 300 external needs 200. A closed drawer skips
  // this check so that armarMovimiento answers with the request to open it.
  if (caja.abierta && !fondosSuficientes(delCajon, esperado)) {
    return { ok: false, motivo: textoFondosInsuficientes(delCajon, esperado) };
  }
  return armarMovimiento(caja, 'salida', datos, quienYCuando);
}

/** Lo que se advierte antes de devolver dinero que el cajón no debería tener; null si alcanza. */
export function avisoCajonCorto(
  monto: Escrito<Pesos>,
  caja: Pick<EstadoCaja, 'abierta'>,
  esperado: Pesos,
): string | null {
  const pedido = redondearPesos(leerNumero(monto) ?? 0);
  // With the drawer closed there is no expected cash to compare with, so there is no warning.
  if (!caja.abierta || pedido <= 0 || fondosSuficientes(pedido, esperado)) return null;
  // A negative expected amount counts as an empty drawer. With -30 expected and 50 to return, the
  // missing amount is 50, not 80.
  const hay = Math.max(0, esperado);
  const falta = aPesos(aCentavos(pedido) - aCentavos(hay));
  return `En el cajón solo debería haber ${formatearPesos(hay)}: te faltarían ${formatearPesos(falta)} para devolver ${formatearPesos(pedido)}. Revisa la cifra. Si completaste con otro dinero, registra antes esa entrada en Flujo de caja para que el corte cuadre.`;
}

/** El cajón abierto sin vender: no mueve dinero, pero queda escrito quién lo abrió. */
export function armarAperturaDeCajon(
  caja: Pick<EstadoCaja, 'abierta'>,
  paraElCorte: boolean,
  { id, ahora, quien }: QuienYCuando,
): { ok: true; movimiento: MovimientoCaja } | Rechazo<string> {
  if (!caja.abierta) return { ok: false, motivo: 'Abre la caja antes de abrir el cajón.' };
  // Built directly, without armarMovimiento, which would refuse a total of zero.
  const movimiento: MovimientoCaja = {
    id,
    hora: ahora,
    tipo: 'apertura',
    monto: 0,
    externo: 0,
    total: 0,
    fuente: null,
    motivo: paraElCorte ? 'Cajón abierto para el corte' : 'Cajón abierto sin venta',
    clase: paraElCorte ? 'corte' : null,
    origen: null,
    ...quien,
  };
  return { ok: true, movimiento };
}
