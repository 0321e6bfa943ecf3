/*
 * Writes the short notices that tell how much a price leaves or loses against its cost. One
 * function compares a price with the cost of the same amount; the other two prepare that pair, for
 * a sale form with its own quantity or for each active part of a bulk measure. Where price or cost
 * gives nothing to compare, there is no notice.
 */
import { cantidadPositiva, cifraPositiva, pesosPorCantidad, redondearPesos } from '../../base/dinero.ts';
import { formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Cantidad, Escrito, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import { esMedidaGranel, MEDIDAS_GRANEL, type ParteId, type PreciosPorParte } from './preciosPorParte.ts';

/** Lo que deja o se pierde a un precio, dicho junto a la casilla. */
export interface AvisoMargen {
  pierde: boolean;
  texto: string;
  corto: string;
  id?: ParteId;
}

interface DatosDeAviso {
  precio: Escrito<Pesos>;
  costo: Pesos | null;
  /** "pieza", "kilo", "medio kilo". */
  unidad: string;
}

export function avisoDeMargen({ precio, costo, unidad }: DatosDeAviso): AvisoMargen | null {
  const cobrado = cifraPositiva(precio);
  // The negated comparison also rejects a NaN cost, which a plain "less than or equal to zero"
  // would let through.
  if (cobrado === null || costo === null || !(costo > 0)) return null;
  const gana = redondearPesos(cobrado - costo);
  if (gana < 0) {
    const pierde = formatearPesos(-gana);
    return {
      pierde: true,
      texto: `A este precio pierdes ${pierde} por ${unidad}.`,
      corto: `Pierdes ${pierde}`,
    };
  }
  const deja = formatearPesos(gana);
  // The percentage is taken over the price, not the cost: charging 20 for what costs 15 leaves 5,
  // which is 25 %. Selling exactly at cost also lands here, with 0 %.
  const porciento = Math.round((gana / cobrado) * 100);
  return {
    pierde: false,
    texto: `Te deja ${deja} por ${unidad} (${porciento} %).`,
    corto: `Deja ${deja} · ${porciento} %`,
  };
}

interface FormaConCosto {
  cantidad: Escrito<Cantidad>;
  precio: Escrito<Pesos>;
  /** De una unidad. */
  costo: Pesos | null;
  base: UnidadBase;
}

/** Lo que deja una forma de venta. Si pierde, también lo que cuesta lo que lleva: "1 pz" puede ser la cajetilla entera. */
export function avisoDeForma({ cantidad, precio, costo, base }: FormaConCosto): AvisoMargen | null {
  // An unreadable quantity counts as 0.
  const lleva = cantidadPositiva(cantidad) ?? 0;
  const cuesta = pesosPorCantidad(costo, lleva);
  const unidad = formatearCantidad(lleva, base);
  const aviso = avisoDeMargen({ precio, costo: cuesta, unidad });
  if (!aviso?.pierde) return aviso;
  const verbo = lleva > 1 ? 'te cuestan' : 'te cuesta';
  return { ...aviso, texto: `${aviso.corto}: ${unidad} ${verbo} ${formatearPesos(cuesta)}.` };
}

interface DatosDeAvisos {
  venta: 'pieza' | 'suelto' | null;
  medida: unknown;
  precio: Escrito<Pesos>;
  precios: PreciosPorParte;
  costo: Pesos | null;
}

/** Un aviso por cada precio que se ofrece. */
export function avisosDeMargen({ venta, medida, precio, precios, costo }: DatosDeAvisos): AvisoMargen[] {
  if (venta === 'pieza') {
    const aviso = avisoDeMargen({ precio, costo, unidad: 'pieza' });
    return aviso ? [aviso] : [];
  }
  if (venta !== 'suelto' || !esMedidaGranel(medida)) return [];
  const { singular } = MEDIDAS_GRANEL[medida];
  return precios.activas.flatMap((parte) => {
    // The cost is for the whole measure, so it is divided to match the part: at 30 a kilo, a part
    // with divisor 2 is compared with 15. A null cost passes through and gives no notice.
    const aviso = avisoDeMargen({
      precio: parte.numero,
      costo: costo && redondearPesos(costo / parte.divisor),
      unidad: parte.id === 'entero' ? singular : parte.con,
    });
    return aviso ? [{ ...aviso, id: parte.id }] : [];
  });
}
