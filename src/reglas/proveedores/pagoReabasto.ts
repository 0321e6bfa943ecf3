/*
 * Works out how a restocking purchase is paid when the money comes from several sources.
 * aplicarSaldoAFavor first lowers the total by what the supplier owes; revisarPagoReabasto then
 * splits it through repartirPagoReabasto and checks each marked form with its entry in
 * REVISAR_FORMA. datosDePago turns the result into what gets saved. Sums are done in cents and
 * converted to pesos at the edges. FUENTES_PAGO sets the order of forms, and so which blank one
 * takes the remainder and which problem shows first.
 */
import { diaDeMes } from '../../base/calendario.ts';
import { aCentavos, aPesos, cifraPositiva, leerNumero, pesosPositivos } from '../../base/dinero.ts';
import { fechaDeClaveDia } from '../../base/fechas.ts';
import { escribirPesos, formatearCentavos, formatearPesos } from '../../base/formatos.ts';
import type { Centavos, ClaveDia, Escrito, Pesos } from '../../base/tipos/comunes.ts';
import type { DatosPago, FuentePagoId, Proveedor } from '../../base/tipos/proveedores.ts';
import { FUENTES_PAGO, type FuentePago } from './pagoReabasto.datos.ts';

/** Con qué dinero se paga lo que llegó, repartido entre varias fuentes. */

interface FormaMarcada {
  /**
   * An unmarked form is left out of the split even if it still holds a typed amount.
   */
  on: boolean;
  /** Lo tecleado; null mientras no se teclea. */
  monto: string | null;
}

export interface PagoReabasto {
  generado: FormaMarcada;
  caja: FormaMarcada;
  externo: FormaMarcada;
  prestamo: FormaMarcada & { quien: string; fecha: string };
  /** Sin fecha vale la que dé el plazo del proveedor. */
  credito: FormaMarcada & { fecha: string | null };
}

export const pagoVacio = (): PagoReabasto => ({
  generado: { on: false, monto: null },
  caja: { on: false, monto: null },
  externo: { on: false, monto: null },
  prestamo: { on: false, monto: null, quien: '', fecha: '' },
  credito: { on: false, monto: null, fecha: null },
});

/**
 * In montos, a marked form with nothing readable typed has 0, while an unmarked one has no key.
 */
export interface RepartoDePago {
  marcados: FuentePagoId[];
  montos: Partial<Record<FuentePagoId, Centavos>>;
  /** Lo que se lee en el campo de cada forma marcada. */
  textos: Partial<Record<FuentePagoId, string>>;
  repartido: Centavos;
  /** Negativo cuando lo tecleado pasa del total. */
  faltaC: Centavos;
}

/**
 * problema holds the first obstacle, or null when the payment can go ahead. efectos may be filled
 * even while there is a problem.
 */
export interface RevisionPagoReabasto extends RepartoDePago {
  problema: string | null;
  efectos: string[];
}

/** Cuando un saldo a favor cubre todo el pedido y no hay nada que pagar. */
export const NADA_QUE_PAGAR: RevisionPagoReabasto = {
  marcados: [],
  montos: {},
  textos: {},
  repartido: 0,
  faltaC: 0,
  problema: null,
  efectos: [],
};

/**
 * Typed amounts count first, then the last marked form whose monto is null takes what remains. An
 * emptied field is '' and not null, so it does not get refilled while the person is editing it.
 */
export function repartirPagoReabasto(pago: PagoReabasto, total: Escrito<Pesos>): RepartoDePago {
  const totalC = aCentavos(leerNumero(total));
  const marcados = FUENTES_PAGO.map((f) => f.id).filter((id) => pago[id].on);
  const montos: RepartoDePago['montos'] = {};
  const textos: RepartoDePago['textos'] = {};
  const [unica] = marcados;
  // A lone form takes the whole total and its typed amount is ignored, so faltaC is 0 here
  // whatever was written.
  if (unica && marcados.length === 1) {
    montos[unica] = totalC;
    textos[unica] = leerNumero(total) === null ? '' : escribirPesos(aPesos(totalC));
    return { marcados, montos, textos, repartido: totalC, faltaC: 0 };
  }
  let repartido = 0;
  for (const id of marcados) {
    const tecleado = pago[id].monto;
    textos[id] = tecleado ?? '';
    montos[id] = aCentavos(cifraPositiva(tecleado));
    repartido += montos[id];
  }
  const ultimaSinTeclear = marcados.findLast((id) => pago[id].monto === null);
  // If the typed amounts already reach the total, the blank form stays at 0 and revisarForma asks
  // for its amount. With 300 typed of 1000, it receives 70000 cents and shows 700.00.
  if (ultimaSinTeclear && totalC > repartido) {
    montos[ultimaSinTeclear] = totalC - repartido;
    textos[ultimaSinTeclear] = escribirPesos(aPesos(totalC - repartido));
    repartido = totalC;
  }
  return { marcados, montos, textos, repartido, faltaC: totalC - repartido };
}

interface PagoPorRevisar {
  pago: PagoReabasto;
  total: Escrito<Pesos>;
  /** El efectivo que hay en el cajón. */
  enCaja: Pesos;
  cajaAbierta: boolean;
  proveedor: Pick<Proveedor, 'nombre'> | null | undefined;
  fechaCredito: string | null;
  hoy: ClaveDia;
}

/**
 * Gathers every check but reports one problem at a time, in the order of the array below.
 */
export function revisarPagoReabasto(datos: PagoPorRevisar): RevisionPagoReabasto {
  const reparto = repartirPagoReabasto(datos.pago, datos.total);
  const hayTotal = pesosPositivos(datos.total) !== null;
  const formas = FUENTES_PAGO.filter((f) => datos.pago[f.id].on).map((f) =>
    revisarForma(f, reparto.montos[f.id] ?? 0, datos),
  );
  // Order is priority: no form marked, no total, each form's own problem, and last the mismatch of
  // the split. That last check needs two or more forms, since a lone one matches by construction.
  // The false and null entries are skipped by the search for a string.
  const problemas = [
    formas.length === 0 && 'Di cómo se pagó.',
    !hayTotal && 'Escribe cuánto costó todo.',
    ...formas.map((f) => f.problema),
    formas.length > 1 && hayTotal && problemaDelReparto(reparto.faltaC),
  ];
  return {
    ...reparto,
    problema: problemas.find((p) => typeof p === 'string') ?? null,
    efectos: formas.flatMap((f) => f.efecto ?? []),
  };
}

function problemaDelReparto(faltaC: Centavos): string | null {
  if (faltaC === 0) return null;
  const monto = formatearCentavos(Math.abs(faltaC));
  return faltaC > 0 ? `Faltan ${monto} por repartir.` : `Te pasas por ${monto} del total.`;
}

interface FormaRevisada {
  problema: string | null;
  efecto: string | null;
}

/**
 * A missing amount outranks the form's own problem: a closed drawer or an absent lender is not
 * mentioned until there is money assigned to that form.
 */
function revisarForma(fuente: FuentePago, montoC: Centavos, datos: PagoPorRevisar): FormaRevisada {
  const monto = montoC > 0 ? formatearCentavos(montoC) : null;
  const { problema, efecto } = REVISAR_FORMA[fuente.id](monto, montoC, datos);
  return { problema: monto ? problema : `Escribe cuánto va por «${fuente.titulo}».`, efecto };
}

/**
 * One check per source. monto arrives already formatted, or null when it is zero, and the effect
 * then uses wording without a figure.
 */
const REVISAR_FORMA: Record<
  FuentePagoId,
  (monto: string | null, montoC: Centavos, datos: PagoPorRevisar) => FormaRevisada
> = {
  generado: (monto) => ({
    problema: null,
    efecto: monto
      ? `${monto} salen de ventas guardadas: del cajón no sale nada.`
      : 'Sale de ventas guardadas: del cajón no sale nada.',
  }),

  // A closed drawer ends the check before the cash is compared. Otherwise the comparison is in
  // cents and paying exactly what the drawer holds is accepted.
  caja(monto, montoC, { enCaja, cajaAbierta }) {
    if (!cajaAbierta)
      return {
        problema: 'La caja está cerrada: elige otra forma de pago o ábrela primero.',
        efecto: null,
      };
    const alcanza = montoC <= aCentavos(enCaja);
    return {
      problema: alcanza
        ? null
        : `En el cajón solo hay ${formatearPesos(enCaja)}: baja el monto o marca otra forma para completar.`,
      efecto:
        monto && alcanza
          ? `${monto} salen del cajón y quedan en el corte.`
          : 'Sale del cajón y queda en el corte.',
    };
  },

  externo: (monto) => ({
    problema: null,
    efecto: monto
      ? `${monto} vienen de fuera: no se debe nada y no se resta de las ventas.`
      : 'Viene de fuera: no se debe nada y no se resta de las ventas.',
  }),

  // The lender is asked for before the date, so a bad date stays hidden until there is a name.
  prestamo(monto, _, { pago, hoy }) {
    const quien = pago.prestamo.quien.trim();
    const plazo = revisarFechaLimite(pago.prestamo.fecha, hoy);
    return {
      problema: quien ? problemaDelPlazo('Préstamo', plazo) : 'Escribe quién prestó el dinero.',
      efecto: `La tienda le deberá ${monto ?? 'ese dinero'} a ${quien || 'quien lo prestó'}${aMasTardar(plazo)}.`,
    };
  },

  // The deadline comes from fechaCredito and not from pago.credito.fecha, so the caller must have
  // applied the supplier's term beforehand, as fechaDeCredito does.
  credito(monto, _, { proveedor, fechaCredito, hoy }) {
    const plazo = revisarFechaLimite(fechaCredito, hoy);
    return {
      problema: proveedor
        ? problemaDelPlazo('Crédito', plazo)
        : 'Elige a qué proveedor se le queda debiendo.',
      efecto: `Le deberás ${monto ?? 'ese dinero'} a ${proveedor?.nombre ?? 'tu proveedor'}${aMasTardar(plazo)}.`,
    };
  },
};

/**
 * Either the reason the date can't be used or the date written out, never both; the two helpers
 * below tell them apart by which key is present.
 */
type Plazo = { problema: string } | { texto: string };

const problemaDelPlazo = (forma: string, plazo: Plazo): string | null =>
  'problema' in plazo ? `${forma}: ${plazo.problema}` : null;

const aMasTardar = (plazo: Plazo): string => ('texto' in plazo ? `, a más tardar el ${plazo.texto}` : '');

/**
 * Accepts unknown because the date may be missing or half chosen; whatever fechaDeClaveDia can't
 * turn into a date asks for one again.
 */
export function revisarFechaLimite(fecha: unknown, hoy: ClaveDia): Plazo {
  const dia = fechaDeClaveDia(fecha);
  if (!dia) return { problema: 'elige la fecha límite.' };
  // Day keys are compared as text, which follows the calendar because year, month and day come in
  // that order with fixed width. Today itself is still accepted.
  if ((fecha as ClaveDia) < hoy) return { problema: 'la fecha límite ya pasó.' };
  return { texto: `${diaDeMes(dia)} de ${dia.getFullYear()}` };
}

export interface SaldoAplicado {
  /** Lo que se debía antes de usar el saldo. */
  bruta: Pesos | null;
  descuento: Pesos;
  /** Como texto, porque sigue siendo lo que la persona tecleó. */
  aPagar: string;
  sinPago: boolean;
}

interface CuentaConSaldo {
  total: string;
  /** Lo que los cambios con el proveedor le suman al pedido. */
  suma?: Pesos;
  /** Lo que el proveedor le debe a la tienda. */
  saldo?: Pesos;
}

/**
 * Total '100' plus suma 20 is 120; with a saldo of 50, aPagar is '70'. When the balance covers
 * everything, sinPago tells the caller to skip the payment check, which would otherwise complain
 * about a total of zero.
 */
export function aplicarSaldoAFavor({ total, suma = 0, saldo = 0 }: CuentaConSaldo): SaldoAplicado {
  const totalC = aCentavos(cifraPositiva(total));
  // Without a positive total nothing is discounted and suma is not added; the text goes back as
  // typed so the later check can ask for the cost.
  if (totalC <= 0) return { bruta: null, descuento: 0, aPagar: total, sinPago: false };
  const brutaC: Centavos = totalC + aCentavos(suma);
  // The discount can't go below zero or above what is owed, so any leftover balance remains with
  // the supplier.
  const descuentoC: Centavos = Math.min(brutaC, Math.max(0, aCentavos(saldo)));
  return {
    bruta: aPesos(brutaC),
    descuento: aPesos(descuentoC),
    aPagar: String(aPesos(brutaC - descuentoC)),
    sinPago: brutaC === descuentoC,
  };
}

interface PagoRevisado {
  revision: RepartoDePago;
  pago: PagoReabasto;
  fechaCredito: string | null;
}

/**
 * Does not look at problema, so having this data does not mean the payment passed its check. The
 * lender's name and date are copied even if prestamo is not marked; without a loan they are
 * normally empty text.
 */
export const datosDePago = ({ revision, pago, fechaCredito }: PagoRevisado): Required<DatosPago> => ({
  montos: Object.fromEntries(Object.entries(revision.montos).map(([id, c]) => [id, aPesos(c)])),
  quien: pago.prestamo.quien.trim(),
  fechaPrestamo: pago.prestamo.fecha,
  fechaCredito,
});

/**
 * cantidad is a message about the quantity, not the quantity itself; null means it has no problem.
 */
interface ReabastoDeUnProducto {
  /** Lo que dijo `revisarLlegada`. */
  cantidad: string | null;
  precio: Escrito<Pesos>;
  /** Se vende por dinero y puede seguir sin precio. */
  puedeIrSinPrecio?: boolean;
  pago: RevisionPagoReabasto;
}

/**
 * Returns the first problem in the order quantity, sale price, payment, or null when none is left.
 * puedeIrSinPrecio skips just the price, not the payment.
 */
export function problemaDeReabasto(reabasto: ReabastoDeUnProducto): string | null {
  const { cantidad, precio, puedeIrSinPrecio = false, pago } = reabasto;
  if (cantidad) return cantidad;
  return pesosPositivos(precio) === null && !puedeIrSinPrecio ? 'Escribe el precio de venta.' : pago.problema;
}
