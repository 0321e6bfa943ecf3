/*
 * Explains a short promotion form in a sentence and converts it into a full Promocion.
 * tiposPromoPara decides which types are on offer, and revisarPromoSimple uses that list as a gate
 * before passing the form to the piece or bulk check and then to the validity text. Each check
 * returns a text or a problem, and the first problem ends the path. promocionDeFormaSimple does
 * not repeat the checks: it needs a form that already passed them and copies the typed text into
 * the trade.
 */
import { aCentavos, cifraPositiva, enteroONulo, leerNumero, pesosPositivos } from '../../base/dinero.ts';
import type { ClaveDia } from '../../base/fechas.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import { leerNxM } from '../../base/mostrador.ts';
import type { Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { PremioDePromo, Promocion } from '../../base/tipos/promociones.ts';
import {
  esMedidaGranel,
  MEDIDAS_GRANEL,
  type ParteConPrecio,
  type ParteId,
  type PreciosPorParte,
} from '../productos/preciosPorParte.ts';
import { calcularLinea } from '../ventas/linea.ts';
import { TIPOS_PROMO_GRANEL, TIPOS_PROMO_PIEZA, type TipoPromoSimple } from './formaSimple.datos.ts';
import { CUALQUIER_PESO, esDescuento, promocionVacia } from './promocion.ts';
import { cuandoDeVigencia, textoDeVigencia, type Vigencia } from './vigencia.ts';

/** La promoción que se pone al dar de alta un producto. Los números van como se teclearon. */
export interface PromoSimple {
  /**
   * Matches the `id` of an offered type; null means no promotion was chosen.
   */
  tipo: string | null;
  lleva: string;
  paga: string;
  piezas: string;
  /**
   * Shared by three types: the total of a package, the special price, and the unit price of a
   * volume offer.
   */
  valor: string;
  pct: string;
  /** La medida de lo suelto de que se trata; sin elegir, la primera que se ofrece. */
  parte: ParteId | null;
  regalo: ParteId | null;
  desde: string;
  vigencia: Vigencia;
}

/**
 * The starting numbers already form valid trades, 4x3 and a package of 3, so choosing one of those
 * types leaves at most the price to type.
 */
export const promoSimpleVacia = (inicio: ClaveDia = ''): PromoSimple => ({
  tipo: null,
  lleva: '4',
  paga: '3',
  piezas: '3',
  valor: '',
  pct: '',
  parte: null,
  regalo: null,
  desde: '',
  vigencia: { modo: 'siempre', inicio, dias: '2', semana: [], diaMes: '1', mes: '', semanaMes: '' },
});

export type VentaSencilla = 'pieza' | 'suelto' | null;

/** Las promociones que se ofrecen según cómo se vende; `libre` es lo que no tiene precio fijo. */
export function tiposPromoPara(
  venta: VentaSencilla,
  medidaId?: string | null,
  libre = false,
): readonly TipoPromoSimple[] {
  if (venta === 'pieza') return TIPOS_PROMO_PIEZA;
  // An empty list here also makes revisarPromoSimple return null, so changing how a product is
  // sold silently sets aside a type that no longer fits.
  if (venta !== 'suelto' || !esMedidaGranel(medidaId) || libre) return [];
  const { partes, corta } = MEDIDAS_GRANEL[medidaId];
  return TIPOS_PROMO_GRANEL.map((tipo) => {
    // Copies the entry rather than editing the shared constant. For litres the note becomes '1
    // litro y otro gratis', and the volume note ends in 'L'.
    if (tipo.id === 'regalo') return { ...tipo, nota: `${partes[0]?.con} ${tipo.nota}` };
    return tipo.id === 'volumen' ? { ...tipo, nota: `${tipo.nota} ${corta}` } : tipo;
  });
}

/** El tipo como lo entiende el precio de un renglón, y las piezas con que se da el ejemplo. */
export function tokenPromoSimple(p: PromoSimple): { tipo: string; muestra: number } {
  const tipo = p.tipo ?? '';
  if (tipo === 'nxm') {
    // Typed '4' and '3' give the token '4x3' with 4 sample pieces; a number that cannot be read
    // counts as 0.
    const lleva = enteroONulo(p.lleva) ?? 0;
    return { tipo: `${lleva}x${enteroONulo(p.paga) ?? 0}`, muestra: lleva };
  }
  if (tipo === 'paquete') return { tipo, muestra: enteroONulo(p.piezas) ?? 0 };
  // '3x2' yields a sample of 3. 'precio' and 'descuento' are not pairs, so their example uses a
  // single piece.
  return { tipo, muestra: leerNxM(tipo)?.lleva ?? 1 };
}

export type RevisionDeTexto = { texto: string } | { problema: string };

const SIN_REBAJA = { problema: 'Esa promoción no le baja el precio al cliente.' };
const FALTA_PRECIO = { problema: 'Escribe el precio de la promoción.' };
const PCT_FUERA = { problema: 'El descuento va de 1 a 99 %.' };

/**
 * The form's own fields are checked before the public price, so an incomplete promotion is
 * reported first. The example is then priced by calcularLinea, the same line calculation used by
 * sales, instead of a separate formula: 3 pieces at $18.00 in a $45.00 package give a list of
 * $54.00 and a total of $45.00.
 */
export function revisarPromoPieza(p: PromoSimple, precio: Pesos | null): RevisionDeTexto {
  const { tipo, muestra } = tokenPromoSimple(p);
  // Looks at `p.tipo` because `tipo` has already been replaced by the built pair and no longer
  // says 'nxm'.
  if (p.tipo === 'nxm' && !leerNxM(tipo)) {
    return { problema: 'Tiene que pagar menos piezas de las que se lleva.' };
  }
  if (tipo === 'paquete' && muestra < 2) return { problema: 'El paquete lleva 2 piezas o más.' };
  if ((tipo === 'paquete' || tipo === 'precio') && pesosPositivos(p.valor) === null) return FALTA_PRECIO;
  if (tipo === 'descuento' && !esDescuento(p.pct)) return PCT_FUERA;
  if (precio === null) return { problema: 'Escribe primero el precio al público.' };
  const promo = {
    activa: true,
    tipo,
    valor: leerNumero(tipo === 'descuento' ? p.pct : p.valor) ?? 0,
    piezas: enteroONulo(p.piezas) ?? 0,
  };
  const { ahorroC, total, lista } = calcularLinea({ cantidad: muestra }, { precio, promo }, 0);
  // A promotion that merely equals the normal price is rejected too: $18.00 for an $18.00 piece
  // saves 0.
  if (ahorroC <= 0) return SIN_REBAJA;
  const cuantas = muestra === 1 ? 'cada pieza' : `${muestra} piezas`;
  return {
    texto: `El cliente paga ${formatearPesos(total)} por ${cuantas}; normalmente, ${formatearPesos(lista)}.`,
  };
}

/** La medida elegida de las que se ofrecen, o la primera. */
const parteElegida = (p: PromoSimple, { activas }: PreciosPorParte): ParteConPrecio | undefined =>
  activas.find((a) => a.id === p.parte) ?? activas[0];

export function revisarPromoGranel(
  p: PromoSimple,
  medidaId: string | null | undefined,
  precios: PreciosPorParte,
): RevisionDeTexto {
  const parte = parteElegida(p, precios);
  if (!esMedidaGranel(medidaId) || !parte) return { problema: 'Elige una promoción.' };
  const medida = MEDIDAS_GRANEL[medidaId];
  const valor = pesosPositivos(p.valor);
  switch (p.tipo) {
    case 'descuento':
      return esDescuento(p.pct)
        ? { texto: `${p.pct.trim()} % menos en todo lo que se lleve de este producto.` }
        : PCT_FUERA;
    case 'regalo': {
      const regalo = precios.partes.find((r) => r.id === p.regalo);
      if (!regalo) return { problema: 'Elige cuánto se lleva gratis.' };
      // A smaller divisor is a larger portion: giving a whole (1) for buying a half (2) is
      // refused. Equal portions pass, which allows buying one and getting the same again.
      return regalo.divisor < parte.divisor
        ? { problema: 'Lo que se regala no puede ser más de lo que paga.' }
        : { texto: `Lleva ${parte.con} y se lleva ${regalo.con} gratis.` };
    }
    case 'precio': {
      if (valor === null) return FALTA_PRECIO;
      if (parte.numero === null) {
        return { problema: `Escribe primero el precio de ${parte.etiqueta.toLowerCase()}.` };
      }
      // Compares whole cents, so decimal noise in pesos cannot decide whether the price went down.
      return aCentavos(valor) < aCentavos(parte.numero)
        ? {
            texto: `${parte.etiqueta} a ${formatearPesos(valor)}; normalmente, ${formatearPesos(parte.numero)}.`,
          }
        : SIN_REBAJA;
    }
    case 'volumen': {
      const desde = cifraPositiva(p.desde);
      if (desde === null || valor === null) {
        return { problema: `Escribe desde cuántos ${medida.corta} y a cómo.` };
      }
      const { porUnidad } = precios;
      // The new price is compared with the normal unit price only when there is one: 26 against 30
      // passes, 30 against 30 does not. With no unit price the sentence is given without that
      // comparison.
      return porUnidad !== null && aCentavos(valor) >= aCentavos(porUnidad)
        ? SIN_REBAJA
        : {
            texto: `Desde ${escribirCantidad(desde)} ${medida.corta}, el ${medida.singular} a ${formatearPesos(valor)}.`,
          };
    }
    default:
      return { problema: 'Elige una promoción.' };
  }
}

/** Cómo se vende el producto que se está dando de alta. */
export interface VentaPorRevisar {
  venta: VentaSencilla;
  medida: string | null;
  precio: Escrito<Pesos>;
  precios: PreciosPorParte;
}

/** Lo que paga el cliente y cuándo aplica; null si no hay promoción que revisar. */
export function revisarPromoSimple(
  p: PromoSimple,
  { venta, medida, precio, precios }: VentaPorRevisar,
): { problema: string } | { texto: string; cuando: string } | null {
  // Null means there is nothing to review, which callers must tell apart from a problem.
  if (!tiposPromoPara(venta, medida, precios.libre).some((t) => t.id === p.tipo)) return null;
  const revision =
    venta === 'pieza' ? revisarPromoPieza(p, cifraPositiva(precio)) : revisarPromoGranel(p, medida, precios);
  // The trade is settled before the dates, so a validity problem shows up only once the promotion
  // itself is right.
  if ('problema' in revision) return revision;
  const vigencia = textoDeVigencia(p.vigencia);
  return 'problema' in vigencia ? vigencia : { texto: revision.texto, cuando: vigencia.texto };
}

export interface DatosDeFormaSimple {
  p: PromoSimple;
  id: string;
  productoId: IdDe<'producto'>;
  venta: VentaSencilla;
  medida?: string | null;
  precios: PreciosPorParte;
  hoy: ClaveDia;
}

/** La promoción completa que sale de una forma ya revisada. */
export function promocionDeFormaSimple(datos: DatosDeFormaSimple): Promocion {
  const { p, id, productoId, venta, precios, hoy } = datos;
  const vacia = promocionVacia(id, hoy);
  // Everything but 'suelto' takes the piece route. The result overrides just the prize fields it
  // sets; the rest keep the values of the empty promotion.
  const { cantidad, premio } = venta === 'suelto' ? tratoDeGranel(p, precios) : tratoDePieza(p);
  return {
    ...vacia,
    compra: [{ productoId, cantidad }],
    premio: { ...vacia.premio, ...premio },
    cuando: cuandoDeVigencia(p.vigencia, hoy),
  };
}

/** Cuánto hay que comprar y qué se gana. */
interface Trato {
  cantidad: string;
  premio: Partial<PremioDePromo>;
}

const rebaja = (cantidad: string, premio: Partial<PremioDePromo>): Trato => ({
  cantidad,
  premio: { forma: 'rebaja', ...premio },
});
/**
 * Quantities are stored as text, hence the conversions.
 */
const gratis = (cantidad: number, regalo: number): Trato => ({
  cantidad: String(cantidad),
  premio: { forma: 'extra', cantidad: String(regalo), cobro: 'gratis' },
});

function tratoDePieza(p: PromoSimple): Trato {
  const nxm = leerNxM(tokenPromoSimple(p).tipo);
  // The engine counts what is bought and what is added, not what is taken in total: 3x2 becomes
  // buy 2 and get 1 free, and 5x3 becomes buy 3 and get 2 free.
  if (nxm) return gratis(nxm.paga, nxm.lleva - nxm.paga);
  if (p.tipo === 'paquete') return rebaja(p.piezas, { rebaja: 'total', total: p.valor });
  if (p.tipo === 'precio') return rebaja('1', { rebaja: 'unidad', precio: p.valor });
  return rebaja('1', { rebaja: 'pct', pct: p.pct });
}

function tratoDeGranel(p: PromoSimple, precios: PreciosPorParte): Trato {
  // Turns the divisor into a fraction of the unit, so a half is 0.5. With a quarter as the gift,
  // 0.75 kilos complete one set.
  const parte = 1 / (parteElegida(p, precios)?.divisor ?? 1);
  const regalo = precios.partes.find((r) => r.id === p.regalo);
  if (p.tipo === 'regalo') return gratis(parte, 1 / (regalo?.divisor ?? 1));
  // The price belongs to the portion, not to the kilo: halves at $10.00 make a full kilo cost
  // $20.00.
  if (p.tipo === 'precio') return rebaja(String(parte), { rebaja: 'total', total: p.valor });
  // The typed amount is a threshold: from 2 kilos at $20.00, a purchase of 2.5 pays that price on
  // the whole weight, not just on the excess.
  if (p.tipo === 'volumen') return rebaja(p.desde, { rebaja: 'unidad', precio: p.valor });
  // The discount has no minimum portion, so a quarter of a kilo gets its 10 % as well.
  return rebaja(CUALQUIER_PESO, { rebaja: 'pct', pct: p.pct });
}
