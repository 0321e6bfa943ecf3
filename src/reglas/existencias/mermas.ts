import {
  aCentavos,
  aPesos,
  cifraPositiva,
  leerNumero,
  pesosEscritos,
  redondearCantidad,
} from '../../base/dinero.ts';
import { formatearCantidad, haceCuantosDias } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import {
  CATEGORIAS_FRESCAS,
  MOTIVOS_DE_LO_FRESCO,
  MOTIVOS_MERMA,
  type MotivoMerma,
  SIN_CAJA_PARA_PONERLO,
  TOPE_MERMA_APROXIMADA,
} from './mermas.datos.ts';
import type { UnidadMerma } from './unidadesDeMerma.ts';
import { costoDeCantidad, precioDeCantidad } from './valor.ts';

export const motivoMerma = (id: unknown): MotivoMerma | null =>
  MOTIVOS_MERMA.find((m) => m.id === id) ?? null;

/** Los motivos, empezando por los que suelen pasarle a ese producto. */
export function motivosMermaPara(producto: Pick<Producto, 'categoria'>): readonly MotivoMerma[] {
  if (!CATEGORIAS_FRESCAS.includes(producto.categoria ?? '')) return MOTIVOS_MERMA;
  const primeros = MOTIVOS_DE_LO_FRESCO.flatMap((id) => motivoMerma(id) ?? []);
  return [...primeros, ...MOTIVOS_MERMA.filter((m) => !primeros.includes(m))];
}

/** "hoy", "ayer" o "hace 3 días"; nada si la fecha no se entiende. */
export function haceDiasTexto(
  fecha: Date | number | string | null | undefined,
  ahora: Date | number,
): string {
  const dia = new Date(fecha ?? Number.NaN);
  return Number.isNaN(dia.getTime()) ? '' : haceCuantosDias(dia, new Date(ahora));
}

/** Lo que no llega a un kilo o a un litro se lee en gramos o mililitros. */
export function cantidadConGramos(cantidad: Cantidad, base: UnidadBase): string {
  const chica = { kilo: 'g', litro: 'ml', pieza: null, metro: null }[base];
  return chica && cantidad > 0 && cantidad < 1
    ? `${Math.round(cantidad * 1000)} ${chica}`
    : formatearCantidad(cantidad, base);
}

export interface CantidadRapida {
  id: 'pedido' | 'todo';
  titulo: string;
  cantidad: Cantidad;
  detalle: string;
}

export function cantidadesRapidasMerma(
  producto: Producto,
  libre: Cantidad,
  ahora: Date | number,
): CantidadRapida[] {
  const hay = redondearCantidad(libre);
  if (!(hay > 0)) return [];
  const escribir = (cantidad: Cantidad) => formatearCantidad(cantidad, unidadBaseProducto(producto));
  const llegaron = redondearCantidad(producto.ultimaCompra?.unidades);
  const hace = haceDiasTexto(producto.ultimaCompra?.fecha, ahora);
  const todo = { id: 'todo', titulo: 'Todo lo que hay', cantidad: hay, detalle: escribir(hay) } as const;
  if (llegaron > 0 && llegaron < hay) {
    const detalle = escribir(llegaron) + (hace && `, llegó ${hace}`);
    return [{ id: 'pedido', titulo: 'Todo lo del último pedido', cantidad: llegaron, detalle }, todo];
  }
  const pedido = llegaron > 0 ? `; llegaron ${escribir(llegaron)}${hace && ` ${hace}`}` : '';
  return [{ ...todo, detalle: todo.detalle + pedido }];
}

export interface CalculoMerma {
  unidad: UnidadMerma;
  base: UnidadBase;
  /** Lo que está en tickets abiertos. */
  apartado: Cantidad;
  escrito: number | null;
  /** Lo que se descuenta, en la unidad base; 0 mientras hay un problema. */
  cantidad: Cantidad;
  factor: number | null;
  aprox: boolean;
  /** La cuenta al tanteo se pasaba y quedó en lo que hay. */
  topada: boolean;
  problema: string | null;
}

export interface DatosDeMerma {
  prod: Producto;
  /** Lo que ningún ticket tiene apartado. */
  libre: Cantidad;
  lista: readonly UnidadMerma[];
  unidadId: string | null;
  texto: unknown;
  /** Lo que pesa cada pieza, si se escribió. */
  gramos?: unknown;
}

/** De lo escrito a lo que se descuenta, o lo primero que no cuadra. */
export function calcularCantidadMerma(datos: DatosDeMerma): CalculoMerma {
  const { prod, libre, lista, unidadId, texto, gramos = null } = datos;
  const unidad = (lista.find((u) => u.id === unidadId) ?? lista[0]) as UnidadMerma;
  const base = unidadBaseProducto(prod);
  const apartado = redondearCantidad(prod.stock - libre);
  const hay = formatearCantidad(libre, base);
  const calculo: CalculoMerma = {
    unidad,
    base,
    apartado,
    escrito: null,
    cantidad: 0,
    factor: null,
    aprox: unidad.aprox,
    topada: false,
    problema: null,
  };
  const no = (problema: string): CalculoMerma => ({ ...calculo, problema });
  const demasiado = `Eso es mucho más de lo que hay (${hay}). Si se perdió todo, usa «Todo lo que hay».`;

  if (!(libre > 0)) {
    return no(
      apartado > 0
        ? 'Todo lo que hay está apartado en un ticket abierto.'
        : 'No hay existencia que descontar. Si sí hay, usa «Pesar o contar lo que hay».',
    );
  }
  const escrito = cifraPositiva(texto);
  if (escrito === null) return no(esCifraEnorme(texto) ? demasiado : 'Escribe cuánto se perdió.');
  calculo.escrito = escrito;
  if (unidad.entera && !Number.isInteger(escrito)) return no(`Escribe un número entero de ${unidad.plural}.`);
  const factor = unidad.pesada ? kilosPorPieza(gramos ?? unidad.gramos) : (unidad.factor ?? 1);
  if (factor === null) return no(`Escribe cuánto pesa cada ${unidad.singular}.`);
  calculo.factor = factor;
  const exacta = escrito * factor;
  const cantidad = redondearCantidad(exacta);
  if (cantidad <= 0) return no('Es muy poquito para descontarlo.');
  if (cantidad <= libre) return { ...calculo, cantidad };
  if (unidad.aprox) {
    return exacta > libre * TOPE_MERMA_APROXIMADA
      ? no(demasiado)
      : { ...calculo, cantidad: libre, topada: true };
  }
  return no(
    `Solo puedes descontar ${hay}${apartado > 0 ? ': lo demás está apartado en un ticket abierto' : ''}.`,
  );
}

/** Un número que se entiende pero es tan grande que no puede ser una cantidad. */
const esCifraEnorme = (texto: unknown): boolean => leerNumero(texto) === null && Number(texto) > 999_999_999;

function kilosPorPieza(gramos: unknown): number | null {
  const peso = cifraPositiva(gramos);
  return peso === null ? null : peso / 1000;
}

/** Quién absorbe la pérdida: la tienda, o quien pone el dinero en el cajón. */
export type QuienPagaMerma = 'tienda' | 'pongo';

export interface MermaPorRevisar {
  calculo: Pick<CalculoMerma, 'problema'>;
  motivoId: string | null;
  otro?: string;
  quien?: QuienPagaMerma;
  /** Lo que escribió quien pone el dinero; null si no tocó la cifra. */
  puesto?: unknown;
  cajaAbierta?: boolean;
}

export function revisarMerma(merma: MermaPorRevisar): string | null {
  const { calculo, motivoId, otro = '', quien = 'tienda', puesto = null, cajaAbierta = true } = merma;
  if (calculo.problema) return calculo.problema;
  const motivo = motivoMerma(motivoId);
  if (!motivo) return 'Di por qué se perdió.';
  if (motivo.id === 'otro' && !otro.trim()) return 'Escribe qué pasó.';
  if (!motivo.pagable || quien !== 'pongo') return null;
  if (!cajaAbierta) return SIN_CAJA_PARA_PONERLO;
  return puesto !== null && !pesosEscritos(puesto) ? 'Escribe cuánto pones.' : null;
}

export interface DineroMerma {
  perdida: Pesos;
  entra: Pesos;
}

export interface MermaConDinero {
  prod: Producto;
  cantidad: Cantidad;
  motivo: MotivoMerma | null;
  quien?: QuienPagaMerma;
  puesto?: unknown;
}

/** Lo que pierde la tienda, a lo que le costó, y lo que entra al cajón si alguien lo paga. */
export function dineroDeMerma(merma: MermaConDinero): DineroMerma {
  const { prod, cantidad, motivo, quien = 'tienda', puesto = null } = merma;
  const perdida = costoDeCantidad(prod, cantidad);
  if (!motivo?.pagable || quien !== 'pongo') return { perdida, entra: 0 };
  const entraC = aCentavos(puesto === null ? precioDeCantidad(prod, cantidad) : pesosEscritos(puesto));
  return { perdida: aPesos(Math.max(0, aCentavos(perdida) - entraC)), entra: aPesos(entraC) };
}
