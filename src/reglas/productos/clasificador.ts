/*
 * Guesses how a product is sold from its name alone. The name is split into plain words, the keys
 * and brands of the archetypes are scored against them, and the best hit is expanded into a full
 * suggestion. A second pass by sound runs only when the literal one finds nothing. The expansion
 * also accepts incomplete archetypes and fills their gaps from the unit tables.
 */
import { sinAcentos } from '../../base/texto.ts';
import type { ModoVentaId } from '../../base/tipos/catalogo.ts';
import type { UnidadBase } from '../../base/tipos/comunes.ts';
import { claveFonetica } from '../palabras/textoBusqueda.ts';
import { ARQUETIPOS_PRODUCTO, type Arquetipo, type FormaTipica } from './arquetipos.datos.ts';
import { buscarUnidad, esUnidadBase, modosParaUnidad, unidadBaseDeUnidad } from './unidades.ts';

/** Cómo suele venderse un producto y dónde va, adivinado por su nombre. */
export interface SugerenciaDeProducto {
  fuente: 'local';
  confianza: 'alta' | 'media';
  /** La clave o la marca que lo delató. */
  porQue: string;
  que: string | null;
  porque: string | null;
  categoria: string | null;
  sub: string | null;
  base: UnidadBase;
  compra: { unidad: string; unidadContenido: string; contiene: number | null };
  modos: ModoVentaId[];
  formas: FormaSugerida[];
  pesoVariable: boolean;
  dosFormas: boolean;
}

export interface FormaSugerida {
  nombre: string;
  deCompra: number | null;
  cantidad: number | null;
  aprox: boolean;
}

/** Una marca dice más que una palabra: "Marlboro" antes que "caja". */
const PUNTOS_MARCA = 6;
/**
 * Total that earns 'alta' without a brand. A five-letter key reaches it as a whole word, but as a
 * mere prefix it scores 4 and stays 'media'.
 */
const PUNTOS_SEGURO = 5;
const PUNTOS_FRASE = 3;
const LARGO_PARA_PREFIJO = 5;
const MAX_FORMAS = 6;
const LARGO_NOMBRE_FORMA = 40;

/**
 * After sinAcentos, anything outside a-z and 0-9 separates words. match returns null when it finds
 * none, hence the empty list.
 */
export const palabrasDe = (texto: string): string[] => sinAcentos(texto).match(/[a-z0-9]+/g) ?? [];

const comoFrase = (palabras: readonly string[]): string => ` ${palabras.join(' ')} `;

/** Cuánto se parece el nombre a una clave; 0 si nada. `frase` es el nombre con un espacio en cada orilla. */
export function puntajeDeClave(frase: string, palabras: readonly string[], clave: string): number {
  if (!clave) return 0;
  // The spaces around both sides force whole words: " coca cola 2l " contains " coca cola ", which
  // scores 9 + 3 = 12.
  if (clave.includes(' ')) return frase.includes(` ${clave} `) ? clave.length + PUNTOS_FRASE : 0;
  if (palabras.includes(clave)) return clave.length;
  // Short keys are not tried as prefixes, so papa doesn't match papas. refresco matches refrescos
  // with 7, one point less than the exact word would give.
  const empieza = clave.length >= LARGO_PARA_PREFIJO && palabras.some((palabra) => palabra.startsWith(clave));
  return empieza ? clave.length - 1 : 0;
}

interface Hallazgo {
  arquetipo: Arquetipo;
  clave: string;
  marca: boolean;
  total: number;
}

function mejorClave(
  arquetipos: readonly Arquetipo[],
  palabras: readonly string[],
  leer: (clave: string) => string,
): Hallazgo | null {
  const frase = comoFrase(palabras);
  let mejor: Hallazgo | null = null;
  for (const arquetipo of arquetipos) {
    for (const marca of [false, true]) {
      for (const clave of (marca ? arquetipo.marcas : arquetipo.claves) ?? []) {
        const puntos = puntajeDeClave(frase, palabras, leer(clave));
        const total = puntos + (marca ? PUNTOS_MARCA : 0);
        // puntos must be positive by itself, or a brand that doesn't match would still win with
        // its bonus. The strict > keeps the first hit on a tie, so the order of the archetypes and
        // their keys matters.
        if (puntos > 0 && total > (mejor?.total ?? 0)) mejor = { arquetipo, clave, marca, total };
      }
    }
  }
  return mejor;
}

/** Una medida no suena a nada: "2l" se queda como está. */
const comoSuena = (palabra: string): string => (/\d/.test(palabra) ? palabra : claveFonetica(palabra));

/** Qué clase de producto es, solo por su nombre; si nada coincide, por cómo suena: "gitomate" es jitomate. */
export function clasificarPorNombre(
  nombre: string,
  arquetipos = ARQUETIPOS_PRODUCTO,
): SugerenciaDeProducto | null {
  const palabras = palabrasDe(nombre);
  if (palabras.length === 0) return null;
  // Even a weak literal hit prevents the pass by sound. In that second pass the keys go through
  // claveFonetica like the words, so scores count the letters of the phonetic form, not of the
  // written key.
  const hallazgo =
    mejorClave(arquetipos, palabras, (clave) => sinAcentos(clave).trim()) ??
    mejorClave(arquetipos, palabras.map(comoSuena), (clave) =>
      palabrasDe(clave).map(claveFonetica).join(' '),
    );
  if (!hallazgo) return null;
  const { arquetipo, clave, marca, total } = hallazgo;
  return {
    ...normalizarArquetipo(arquetipo),
    confianza: marca || total >= PUNTOS_SEGURO ? 'alta' : 'media',
    porQue: clave,
  };
}

/**
 * Missing amounts end as null: Number(null) is 0 and Number(undefined) is NaN, and both fail the
 * test.
 */
const positivo = (valor: unknown): number | null => {
  const n = Number(valor);
  return Number.isFinite(n) && n > 0 ? n : null;
};

type ArquetipoPorLeer = Partial<Omit<Arquetipo, 'compra' | 'base'>> & {
  base?: string;
  compra?: Partial<Arquetipo['compra']>;
};

/** La sugerencia de un arquetipo, con todo lo que le falte. */
export function normalizarArquetipo(arquetipo: ArquetipoPorLeer): SugerenciaDeProducto {
  // A missing or unknown purchase unit falls back to caja, which the unit table has to contain.
  const compra = buscarUnidad(arquetipo.compra?.unidad) ?? buscarUnidad('caja')!;
  const base = esUnidadBase(arquetipo.base) ? arquetipo.base : unidadBaseDeUnidad(compra.id);
  // The order of this list matters: when none of the archetype's modes is permitted for the base,
  // the first permitted one is used.
  const permitidos = modosParaUnidad(base).map(({ id }) => id);
  const modos = (arquetipo.modos ?? []).filter((modo) => permitidos.includes(modo));
  return {
    fuente: 'local',
    confianza: 'media',
    porQue: '',
    que: arquetipo.que ?? null,
    porque: arquetipo.porque ?? null,
    categoria: arquetipo.categoria ?? null,
    sub: arquetipo.sub ?? null,
    base,
    compra: {
      unidad: compra.id,
      unidadContenido: buscarUnidad(arquetipo.compra?.unidadContenido)?.id ?? compra.agrupa ?? base,
      contiene: compra.suelto ? null : positivo(arquetipo.compra?.contieneTipico),
    },
    modos: modos.length > 0 ? modos : permitidos.slice(0, 1),
    formas: (arquetipo.formas ?? []).flatMap(formaSugerida).slice(0, MAX_FORMAS),
    pesoVariable: arquetipo.pesoVariable === true,
    dosFormas: arquetipo.dosFormas === true,
  };
}

/**
 * Returns one form or none, so flatMap drops blank names before the list is cut to MAX_FORMAS and
 * they take up no places.
 */
function formaSugerida({ nombre, deCompra, cantidad, aprox }: FormaTipica): FormaSugerida[] {
  const limpio = nombre.trim().slice(0, LARGO_NOMBRE_FORMA);
  return limpio
    ? [{ nombre: limpio, deCompra: positivo(deCompra), cantidad: positivo(cantidad), aprox: aprox === true }]
    : [];
}
