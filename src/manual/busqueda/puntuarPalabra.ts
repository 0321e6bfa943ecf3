import { distanciaAcotada, toleranciaPorLargo } from '../../reglas/palabras/distancia.ts';
import type { Preparada } from './tipos.ts';
import type { Palabra } from './vocabulario.ts';

/** En qué se parece una palabra de las entradas a la que se busca. */
interface Parecido {
  coincide: 'igual' | 'empieza' | null;
  /** Las letras que cambian entre cómo suenan, si son pocas. */
  faltas: number | null;
  /** Lo mismo, cuando la buscada puede estar a medio escribir. */
  faltasAlInicio: number | null;
}

/** Una palabra de lo que se busca, y todas las que se le parecen. */
export interface PalabraBuscada extends Palabra {
  /** Las cifras de un código, no una cantidad. */
  esCodigo: boolean;
  parecidas: ReadonlyMap<Palabra, Parecido>;
}

interface Manera {
  /** Puede estar a medio escribir. */
  esUltima: boolean;
  /** Se perdonan las faltas de ortografía. */
  conFaltas: boolean;
}

export function buscarParecidas(
  buscada: Palabra,
  palabras: Iterable<Palabra>,
  manera: Manera,
): PalabraBuscada {
  const parecidas = new Map<Palabra, Parecido>();
  for (const palabra of palabras) {
    const parecido = comparar(buscada, palabra, manera);
    if (parecido) parecidas.set(palabra, parecido);
  }
  return { ...buscada, esCodigo: /^\d{3,}$/.test(buscada.texto), parecidas };
}

function comparar(
  { texto, clave }: Palabra,
  otra: Palabra,
  { esUltima, conFaltas }: Manera,
): Parecido | null {
  const empieza = texto.length >= 2 && otra.texto.startsWith(texto);
  const coincide = otra.texto === texto ? 'igual' : empieza ? 'empieza' : null;
  const faltas = conFaltas ? faltasEntre(clave, otra.clave) : null;
  const aMedias = conFaltas && esUltima && clave && otra.clave && otra.clave.length > clave.length;
  const alInicio = aMedias ? faltasEntre(clave, otra.clave!.slice(0, clave.length)) : null;
  if (!coincide && faltas === null && alInicio === null) return null;
  return { coincide, faltas, faltasAlInicio: laMenor([faltas, alInicio]) };
}

function faltasEntre(clave: string | null, otra: string | null): number | null {
  const tolerancia = clave === null || otra === null ? 0 : toleranciaPorLargo(clave);
  if (tolerancia === 0) return null;
  const faltas = distanciaAcotada(clave!, otra!, tolerancia);
  return faltas > tolerancia ? null : faltas;
}

const laMenor = (faltas: readonly (number | null)[]): number | null =>
  faltas.reduce(
    (menor, suyas) => (menor === null || (suyas !== null && suyas < menor) ? suyas : menor),
    null,
  );

const POR_FALTAS_EN_TITULO = [6, 3.5, 2.5];

/** Cuánto dice esa palabra a favor de una entrada; 0 es que no está. */
export function puntuarPalabra(buscada: PalabraBuscada, entrada: Preparada): number {
  const { texto, esCodigo, parecidas } = buscada;
  const coincidencia = (palabras: readonly Palabra[]) => {
    let mejor: Parecido['coincide'] = null;
    for (const palabra of palabras) {
      const suya = parecidas.get(palabra)?.coincide;
      if (suya === 'igual') return suya;
      mejor = suya ?? mejor;
    }
    return mejor;
  };
  const faltas = (palabras: readonly Palabra[], cuales: 'faltas' | 'faltasAlInicio') =>
    laMenor(palabras.map((palabra) => parecidas.get(palabra)?.[cuales] ?? null));

  const enTitulo = coincidencia(entrada._tit);
  if (enTitulo) return enTitulo === 'igual' ? 12 : 9;
  if (esCodigo && entrada.codigo?.includes(texto)) return 10;
  const seEmpieza = texto.length >= 3;
  const enClave = coincidencia(entrada._clave);
  if (enClave === 'igual') return 7;
  if (enClave && seEmpieza) return 5;
  const enSinonimos = coincidencia(entrada._sin);
  if (enSinonimos === 'igual' || (enSinonimos && seEmpieza)) return 4;

  const faltasEnTitulo = faltas(entrada._tit, 'faltasAlInicio');
  if (faltasEnTitulo !== null) return POR_FALTAS_EN_TITULO[faltasEnTitulo]!;
  const faltasEnClave = faltas(entrada._clave, 'faltasAlInicio');
  if (faltasEnClave !== null) return faltasEnClave === 0 ? 4 : 2;
  return faltas(entrada._sin, 'faltas') === null ? 0 : 1.5;
}
