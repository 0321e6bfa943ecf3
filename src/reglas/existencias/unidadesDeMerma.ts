import { cantidadPositiva } from '../../base/dinero.ts';
import { formatearCantidad } from '../../base/formatos.ts';
import { normalizarTexto, plural } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad } from '../../base/tipos/comunes.ts';
import { claveFonetica, textoParaBuscar } from '../palabras/textoBusqueda.ts';
import { PESOS_POR_PIEZA, type PesoPorPieza } from '../productos/pesosPorPieza.datos.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { UNIDADES_BASE_MERMA } from './mermas.datos.ts';

/** Una manera de contar lo que se perdió. */
export interface UnidadMerma {
  /** "pieza", "base", "forma:0" o "empaque". */
  id: string;
  singular: string;
  plural: string;
  /** Unidades base de cada una; las piezas de lo que se pesa no lo tienen. */
  factor?: Cantidad;
  /** Lo que pesa una pieza; null si hay que preguntarlo. */
  gramos?: number | null;
  /** Se cuenta en piezas, pero el producto se lleva por peso. */
  pesada?: boolean;
  aprox: boolean;
  entera: boolean;
  detalle?: string;
}

const comoSuenan = (palabras: string) => palabras.split(' ').map(claveFonetica).join(' ');

const FRASES_DE_PIEZA = PESOS_POR_PIEZA.flatMap((fila) =>
  fila.claves.map((frase) => ({ fila, largo: frase.length, suena: comoSuenan(frase) })),
).sort((a, b) => b.largo - a.largo);

/** La fruta o verdura que nombra el producto, aunque esté mal escrita; gana la frase más larga. */
export function piezaPorNombre(nombre: string): PesoPorPieza | null {
  const suena = ` ${comoSuenan(textoParaBuscar(nombre))} `;
  const nombrada = ({ suena: clave }: { suena: string }) =>
    ['', 's', 'es'].some((final) => suena.includes(` ${clave}${final} `));
  return FRASES_DE_PIEZA.find(nombrada)?.fila ?? null;
}

/** La unidad en que se lleva el producto. */
export const unidadPropia = (producto: Producto): UnidadMerma => ({
  id: 'base',
  ...UNIDADES_BASE_MERMA[unidadBaseProducto(producto)],
  factor: 1,
  aprox: false,
});

/** Las maneras de contar la merma de un producto: por pieza, en su unidad, en sus formas de venta o su empaque. */
export function unidadesParaMerma(producto: Producto): UnidadMerma[] {
  const unidades = [unidadPropia(producto), ...envases(producto)];
  const pieza = unidadBaseProducto(producto) === 'kilo' ? piezaPesada(producto) : null;
  return pieza ? [pieza, ...unidades] : unidades;
}

function piezaPesada({ nombre, categoria }: Producto): UnidadMerma | null {
  const fila = piezaPorNombre(nombre);
  if (!fila && categoria !== 'frutas' && categoria !== 'verduras') return null;
  const { singular, plural, gramos } = fila ?? { singular: 'pieza', plural: 'piezas', gramos: null };
  return { id: 'pieza', singular, plural, gramos, pesada: true, aprox: true, entera: true };
}

function envases(producto: Producto): UnidadMerma[] {
  const { venta, empaque } = producto;
  const candidatos = [
    ...(venta?.formas ?? []).map((f, i) => ({
      id: `forma:${i}`,
      nombre: f.nombre,
      contiene: f.cantidadBase,
      aprox: !!f.aprox,
    })),
    { id: 'empaque', nombre: empaque?.nombre, contiene: empaque?.contiene, aprox: false },
  ];
  const vistos = new Set<string>();
  return candidatos.flatMap(({ id, nombre, contiene, aprox }) => {
    const singular = (nombre ?? '').trim().toLowerCase();
    const factor = cantidadPositiva(contiene);
    const clave = normalizarTexto(singular);
    if (!singular || factor === null || factor === 1 || vistos.has(clave)) return [];
    vistos.add(clave);
    const detalle = formatearCantidad(factor, unidadBaseProducto(producto));
    return { id, singular, plural: plural(singular), factor, aprox, entera: true, detalle };
  });
}
