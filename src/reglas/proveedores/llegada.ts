import {
  aCentavos,
  aMilesimas,
  aPesos,
  cantidadPositiva,
  dividirRedondeando,
  importeDeCantidad,
  leerNumero,
  pesosPositivos,
  redondearCantidad,
} from '../../base/dinero.ts';
import { formatearCentavos, formatearPesos } from '../../base/formatos.ts';
import type { Cantidad, Centavos, Escrito, Pesos } from '../../base/tipos/comunes.ts';

/** Cuánto llegó de un producto y cuánto costó cada unidad. */

export type SobraAlgo = 'si' | 'no' | null;

export interface Llegada {
  entra: Cantidad | null;
  /** Lo que el sistema creía que había; nunca menos que nada. */
  conocido: Cantidad;
  /** Lo que había antes de la entrega, según quien lo contó o, si nadie, según el sistema. */
  contado: Cantidad | null;
  /** Lo que de eso sigue en el estante, si después se vendió algo. */
  base: Cantidad | null;
  final: Cantidad | null;
}

interface DatosDeLlegada {
  /** Se vende a granel: al llegar se pregunta lo que sobró. */
  suelto: boolean;
  stock: Cantidad;
  llego: Escrito<Cantidad>;
  sobra: SobraAlgo;
  /** Lo tecleado; null mientras no se teclea nada y vale lo que el sistema conoce. */
  sobrante: Escrito<Cantidad>;
  /** Lo que decía el sistema cuando se contó; sin él, lo que dice ahora. */
  habia?: Cantidad;
}

export function calcularLlegada(datos: DatosDeLlegada): Llegada {
  const { suelto, stock, llego, habia = stock } = datos;
  const entra = cantidadPositiva(llego);
  const conocido = Math.max(0, redondearCantidad(stock));
  // Por pieza se suma a lo que diga el sistema, aunque deba: así quedará.
  const contado = suelto ? loQueSobro(datos, conocido) : habia;
  const base = contado === null ? null : redondearCantidad(contado + stock - habia);
  return {
    entra,
    conocido,
    contado,
    base,
    final: base === null || entra === null ? null : redondearCantidad(base + entra),
  };
}

function loQueSobro({ sobra, sobrante }: DatosDeLlegada, conocido: Cantidad): Cantidad | null {
  if (sobra === 'no') return 0;
  if (sobra !== 'si') return null;
  if (sobrante == null) return conocido;
  const contado = leerNumero(sobrante);
  return contado === null || contado < 0 ? null : redondearCantidad(contado);
}

interface PreguntaDeLlegada {
  suelto: boolean;
  /** "Cuántos kilos", "Cuántas piezas". */
  pregunta: string;
  sobra: SobraAlgo;
  c: Llegada;
}

export function revisarLlegada({ suelto, pregunta, sobra, c }: PreguntaDeLlegada): string | null {
  if (c.entra === null) return `Escribe ${pregunta.toLowerCase()} llegaron.`;
  if (!suelto) return Number.isInteger(c.entra) ? null : 'Por pieza van enteros.';
  if (!sobra) return 'Di si aún sobra algo de la vez pasada.';
  return c.base === null ? 'Escribe cuánto sobró de la vez pasada.' : null;
}

export function costoPorUnidad(total: Escrito<Pesos>, unidades: Escrito<Cantidad>): Pesos | null {
  const pagado = pesosPositivos(total);
  const cantidad = cantidadPositiva(unidades);
  if (pagado === null || cantidad === null) return null;
  return aPesos(dividirRedondeando(aCentavos(pagado) * 1000, aMilesimas(cantidad)));
}

export interface CambioDeCosto {
  tono: 'igual' | 'caro' | 'barato';
  texto: string;
  detalle: string | null;
}

interface CostosAComparar {
  ahora: Pesos | null | undefined;
  antes: Pesos | null | undefined;
  cantidad: Cantidad | null;
  /** En singular: "pieza", "kilo". */
  unidad: string;
}

export function cambioDeCosto({ ahora, antes, cantidad, unidad }: CostosAComparar): CambioDeCosto | null {
  const ahoraC = aCentavos(ahora);
  const antesC = aCentavos(antes);
  if (ahoraC <= 0 || antesC <= 0) return null;
  if (ahoraC === antesC)
    return { tono: 'igual', texto: `Cuesta lo mismo por ${unidad} que antes.`, detalle: null };
  const sube = ahoraC > antesC;
  const cambioC: Centavos = Math.abs(ahoraC - antesC);
  const enElPedido = formatearCentavos(importeDeCantidad(cambioC, cantidad ?? 0));
  return {
    tono: sube ? 'caro' : 'barato',
    texto: `${formatearCentavos(cambioC)} más ${sube ? 'caro' : 'barato'} por ${unidad} que antes.`,
    detalle:
      `Antes te costaba ${formatearPesos(antes)} y ahora ${formatearPesos(ahora)}. ` +
      (sube ? `En este pedido pagas ${enElPedido} de más.` : `En este pedido ahorras ${enElPedido}.`),
  };
}
