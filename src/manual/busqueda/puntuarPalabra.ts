import { distanciaAcotada, toleranciaPorLargo } from '../../reglas/palabras/distancia.ts';
import { claveDe, type Indice, type PalabraDelIndice, type Vocabulario } from './indice.ts';

interface Manera {
  /** Puede estar a medio escribir. */
  esUltima: boolean;
  /** También cuentan las que suenan parecido. */
  conFaltas: boolean;
}

type Palabras = Iterable<Pick<PalabraDelIndice, 'lugares'>>;

/** Cuánto dice una palabra a favor de cada entrada, por su lugar en el índice; 0 es que no está. */
export function puntuarPalabra(indice: Indice, palabra: string, manera: Manera): Float32Array {
  const { entradas, titulos, claves, sinonimos } = indice;
  const puntos = new Float32Array(entradas.length);
  // De lo que más dice a lo que menos: cada entrada se queda con lo primero que le toca.
  const dar = (cuantos: number, palabras: Palabras) => {
    for (const { lugares } of palabras)
      for (const lugar of lugares) if (puntos[lugar] === 0) puntos[lugar] = cuantos;
  };

  dar(12, iguales(titulos, palabra));
  if (palabra.length >= 2) dar(9, queEmpiezan(titulos, palabra));
  if (/^\d{3,}$/.test(palabra)) dar(10, conCodigo(indice, palabra));
  dar(7, iguales(claves, palabra));
  if (palabra.length >= 3) dar(5, queEmpiezan(claves, palabra));
  dar(4, iguales(sinonimos, palabra));
  if (palabra.length >= 3) dar(4, queEmpiezan(sinonimos, palabra));

  const clave = manera.conFaltas ? claveDe(palabra) : null;
  if (clave === null) return puntos;
  const [enTitulo, enClave] = [titulos, claves].map((suyas) => parecidas(suyas, clave, manera.esUltima));
  for (const [faltas, cuantos] of [6, 3.5, 2.5].entries()) dar(cuantos, enTitulo![faltas]!);
  for (const [faltas, cuantos] of [4, 2, 2].entries()) dar(cuantos, enClave![faltas]!);
  dar(1.5, parecidas(sinonimos, clave, false).flat());
  return puntos;
}

function iguales(vocabulario: Vocabulario, palabra: string): Palabras {
  const suya = vocabulario.get(palabra);
  return suya ? [suya] : [];
}

function* queEmpiezan(vocabulario: Vocabulario, inicio: string): Palabras {
  for (const [palabra, suya] of vocabulario) if (palabra.startsWith(inicio)) yield suya;
}

function conCodigo({ entradas }: Indice, cifras: string): Palabras {
  const lugares: number[] = [];
  entradas.forEach(({ codigo }, lugar) => {
    if (codigo?.includes(cifras)) lugares.push(lugar);
  });
  return [{ lugares }];
}

/** Las que suenan igual, las que tienen una falta y las que tienen dos. */
function parecidas(vocabulario: Vocabulario, clave: string, aMedias: boolean): PalabraDelIndice[][] {
  const porFaltas: PalabraDelIndice[][] = [[], [], []];
  const tolerancia = toleranciaPorLargo(clave);
  if (tolerancia === 0) return porFaltas;
  for (const palabra of vocabulario.values()) {
    const suya = palabra.clave;
    if (suya === null) continue;
    let faltas = distanciaAcotada(clave, suya, tolerancia);
    if (aMedias && suya.length > clave.length)
      faltas = Math.min(faltas, distanciaAcotada(clave, suya.slice(0, clave.length), tolerancia));
    if (faltas <= tolerancia) porFaltas[faltas]!.push(palabra);
  }
  return porFaltas;
}
