import { distanciaAcotada, toleranciaPorLargo } from '../../reglas/palabras/distancia.ts';
import type { Preparada } from './tipos.ts';
import { claveDe, cuantasPalabras, type Palabra } from './vocabulario.ts';

const NADA = 0;
const EMPIEZA = 1;
const IGUAL = 2;
type Coincidencia = typeof NADA | typeof EMPIEZA | typeof IGUAL;

/** Todavía no se calcula. */
const PENDIENTE = -1;

/** Una palabra de lo que se busca, con lo que ya se sabe de ella contra cada palabra del vocabulario. */
export interface PalabraBuscada {
  texto: string;
  clave: string | null;
  /** Las cifras de un código, no una cantidad. */
  esCodigo: boolean;
  /** Puede estar a medio escribir. */
  esUltima: boolean;
  coincidencias: Int8Array;
  distancias: Int8Array;
  distanciasAlInicio: Int8Array;
}

export function palabraBuscada(texto: string, esUltima: boolean): PalabraBuscada {
  const tabla = () => new Int8Array(cuantasPalabras()).fill(PENDIENTE);
  return {
    texto,
    clave: claveDe(texto),
    esCodigo: /^\d{3,}$/.test(texto),
    esUltima,
    coincidencias: tabla(),
    distancias: tabla(),
    distanciasAlInicio: tabla(),
  };
}

/** Cuánto dice esa palabra a favor de una entrada; 0 es que no está. Con `parecidas` se perdonan las faltas. */
export function puntuarPalabra(buscada: PalabraBuscada, entrada: Preparada, parecidas: boolean): number {
  const enTitulo = coincidencia(buscada, entrada._tit);
  if (enTitulo === IGUAL) return 12;
  if (enTitulo === EMPIEZA) return 9;
  if (buscada.esCodigo && entrada.codigo?.includes(buscada.texto)) return 10;
  const seEmpieza = buscada.texto.length >= 3;
  const enClave = coincidencia(buscada, entrada._clave);
  if (enClave === IGUAL) return 7;
  if (enClave === EMPIEZA && seEmpieza) return 5;
  const enSinonimos = coincidencia(buscada, entrada._sin);
  if (enSinonimos === IGUAL || (enSinonimos === EMPIEZA && seEmpieza)) return 4;
  return parecidas && buscada.clave ? puntuarParecida(buscada, entrada) : 0;
}

const POR_FALTAS_EN_TITULO = [6, 3.5, 2.5];

function puntuarParecida(buscada: PalabraBuscada, entrada: Preparada): number {
  const enTitulo = coincidenciaAproximada(buscada, entrada._tit, buscada.esUltima);
  if (enTitulo !== null) return POR_FALTAS_EN_TITULO[enTitulo]!;
  const enClave = coincidenciaAproximada(buscada, entrada._clave, buscada.esUltima);
  if (enClave !== null) return enClave === 0 ? 4 : 2;
  return coincidenciaAproximada(buscada, entrada._sin, false) === null ? 0 : 1.5;
}

function coincidencia({ texto, coincidencias }: PalabraBuscada, palabras: readonly Palabra[]): Coincidencia {
  let mejor: number = NADA;
  for (const palabra of palabras) {
    let suya = coincidencias[palabra.lugar]!;
    if (suya === PENDIENTE) {
      const empieza = texto.length >= 2 && palabra.texto.startsWith(texto);
      suya = palabra.texto === texto ? IGUAL : empieza ? EMPIEZA : NADA;
      coincidencias[palabra.lugar] = suya;
    }
    if (suya > mejor) mejor = suya;
  }
  return mejor as Coincidencia;
}

/** Las faltas de la palabra que más se le parece, o null si ninguna se parece lo bastante. */
function coincidenciaAproximada(
  { clave, distancias, distanciasAlInicio }: PalabraBuscada,
  palabras: readonly Palabra[],
  conInicio: boolean,
): number | null {
  const tolerancia = toleranciaPorLargo(clave!);
  if (tolerancia === 0) return null;
  const tabla = conInicio ? distanciasAlInicio : distancias;
  let menor = tolerancia + 1;
  for (const { clave: suya, lugar } of palabras) {
    if (suya === null) continue;
    if (tabla[lugar] === PENDIENTE) {
      let faltas = distanciaAcotada(clave!, suya, tolerancia);
      if (conInicio && suya.length > clave!.length)
        faltas = Math.min(faltas, distanciaAcotada(clave!, suya.slice(0, clave!.length), tolerancia));
      tabla[lugar] = faltas;
    }
    menor = Math.min(menor, tabla[lugar]!);
  }
  return menor > tolerancia ? null : menor;
}
