import { distanciaAcotada, toleranciaPorLargo } from '../../reglas/palabras/distancia.ts';
import { claveDe, type Indice, type PalabraDelIndice, type Puntos, type Vocabulario } from './indice.ts';

type Palabras = readonly Pick<PalabraDelIndice, 'lugares'>[];

/** De lo que más dice a lo que menos: cada entrada se queda con lo primero que le toca. */
function dar(puntos: Puntos, cuantos: number, palabras: Palabras): void {
  for (const { lugares } of palabras)
    for (const lugar of lugares) if (puntos[lugar] === 0) puntos[lugar] = cuantos;
}

/** Anota en `puntos`, que llega en ceros. */
export function puntuarPalabra(indice: Indice, palabra: string, puntos: Puntos): void {
  const { titulos, claves, sinonimos } = indice;
  dar(puntos, 12, titulos.iguales(palabra));
  if (palabra.length >= 2) dar(puntos, 9, titulos.queEmpiezan(palabra));
  if (/^\d{3,}$/.test(palabra)) dar(puntos, 10, conCodigo(indice, palabra));
  dar(puntos, 7, claves.iguales(palabra));
  if (palabra.length >= 3) dar(puntos, 5, claves.queEmpiezan(palabra));
  dar(puntos, 4, sinonimos.iguales(palabra));
}

/** Donde la palabra no está cuentan, con menos, las que suenan parecido. La última puede estar a medio escribir. */
export function perdonarFaltas(indice: Indice, palabra: string, puntos: Puntos, esUltima: boolean): void {
  const clave = claveDe(palabra);
  if (clave === null) return;
  // "Pan" es el principio de Pancho, pero casi nunca se quiso decir Paco.
  dar(puntos, 4, indice.sinonimos.queEmpiezan(palabra));
  const enTitulo = parecidas(indice.titulos, clave, esUltima);
  for (const [faltas, cuantos] of [6, 3.5, 2.5].entries()) dar(puntos, cuantos, enTitulo[faltas]!);
  const enClave = parecidas(indice.claves, clave, esUltima);
  for (const [faltas, cuantos] of [4, 2, 2].entries()) dar(puntos, cuantos, enClave[faltas]!);
  dar(puntos, 1.5, parecidas(indice.sinonimos, clave, false).flat());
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
  for (const palabra of vocabulario.queSuenan) {
    const suya = palabra.clave!;
    let faltas = distanciaAcotada(clave, suya, tolerancia);
    if (aMedias && suya.length > clave.length)
      faltas = Math.min(faltas, distanciaAcotada(clave, suya.slice(0, clave.length), tolerancia));
    if (faltas <= tolerancia) porFaltas[faltas]!.push(palabra);
  }
  return porFaltas;
}
