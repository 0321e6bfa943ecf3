import { compararNombres, losPrimeros } from '../../base/orden.ts';
import { singular } from '../../reglas/palabras/singular.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';
import { LO_MAS_USADO } from './entradas/entradas.ts';
import type { Indice } from './indice.ts';
import { esVacia } from './prepararEntrada.ts';
import { buscarParecidas, type PalabraBuscada, puntuarPalabra } from './puntuarPalabra.ts';
import type { EntradaDeBusqueda, Preparada, ResultadoDeBusqueda, TipoDeEntrada } from './tipos.ts';
import { leerPalabra } from './vocabulario.ts';

/** Con lo mismo escrito, antes lo que se hace que lo que solo se ve. */
const PESO_DE_TIPO: Readonly<Record<TipoDeEntrada, number>> = {
  accion: 3,
  historial: 2.5,
  seccion: 2,
  sub: 1.5,
  ajuste: 1,
  producto: 0,
  cliente: 0,
  proveedor: 0,
  manual: 0,
};

/** Que los productos no dejen sin lugar a lo demás. */
const TOPE_POR_TIPO: ReadonlyMap<TipoDeEntrada, number> = new Map([
  ['producto', 4],
  ['cliente', 3],
  ['proveedor', 3],
]);

/** Con menos, también se buscan palabras parecidas. */
const MINIMO_DE_RESULTADOS = 5;

/** Lo que mejor responde a un texto, empezando por lo mejor. Sin texto, lo más usado. */
export function buscarEntradas<E extends EntradaDeBusqueda>(
  indice: Indice<E>,
  texto: string,
  maximo = 9,
): ResultadoDeBusqueda<E>[] {
  const escritas = textoParaBuscar(texto).split(' ').filter(Boolean);
  if (escritas.length === 0) return loMasUsado(indice);

  const conSentido = escritas.filter((palabra) => !esVacia(palabra));
  const palabras = (conSentido.length > 0 ? conSentido : escritas).map(singular);
  const hallados = hallar(indice, palabras, false);
  if (hallados.length < MINIMO_DE_RESULTADOS) {
    const yaEstan = new Set(hallados.map(({ entrada }) => entrada));
    hallados.push(...hallar(indice, palabras, true).filter(({ entrada }) => !yaEstan.has(entrada)));
  }
  return losMejores(hallados, maximo);
}

const loMasUsado = <E extends EntradaDeBusqueda>({ entradas }: Indice<E>): ResultadoDeBusqueda<E>[] =>
  LO_MAS_USADO.flatMap((id) => entradas.find((entrada) => entrada.id === id) ?? []).map((entrada) => ({
    entrada,
    puntos: 0,
  }));

/** Las entradas donde están todas las palabras; con `conFaltas`, también las que suenan parecido. */
function hallar<E extends EntradaDeBusqueda>(
  indice: Indice<E>,
  palabras: readonly string[],
  conFaltas: boolean,
): ResultadoDeBusqueda<E>[] {
  const buscadas: PalabraBuscada[] = [];
  for (const [i, palabra] of palabras.entries()) {
    const manera = { esUltima: i === palabras.length - 1, conFaltas };
    const buscada = buscarParecidas(leerPalabra(palabra), indice.lugares.keys(), manera);
    if (buscada.parecidas.size === 0 && !buscada.esCodigo) return [];
    buscadas.push(buscada);
  }
  const frase = palabras.join(' ');
  return candidatas(indice, buscadas).flatMap((entrada) => {
    const suma = sumarPalabras(buscadas, entrada);
    return suma > 0 ? { entrada, puntos: suma + puntosDeMas(entrada, frase, palabras.length) } : [];
  });
}

/** Las que llevan algo parecido a cada palabra, en el orden del índice: solo a ellas vale la pena darles puntos. */
function candidatas<E extends EntradaDeBusqueda>(
  { entradas, lugares }: Indice<E>,
  buscadas: readonly PalabraBuscada[],
): Preparada<E>[] {
  const llevan = new Uint8Array(entradas.length);
  for (const [i, { texto, esCodigo, parecidas }] of buscadas.entries()) {
    const anotar = (lugar: number) => {
      if (llevan[lugar] === i) llevan[lugar] = i + 1;
    };
    for (const palabra of parecidas.keys()) lugares.get(palabra)!.forEach(anotar);
    if (!esCodigo) continue;
    for (const [lugar, { codigo }] of entradas.entries()) if (codigo?.includes(texto)) anotar(lugar);
  }
  return entradas.filter((_, lugar) => llevan[lugar] === buscadas.length);
}

/** Tienen que estar todas: si falta una, nada. */
function sumarPalabras(buscadas: readonly PalabraBuscada[], entrada: Preparada): number {
  let suma = 0;
  for (const buscada of buscadas) {
    const puntos = puntuarPalabra(buscada, entrada);
    if (puntos === 0) return 0;
    suma += puntos;
  }
  return suma;
}

function puntosDeMas({ _norm, _largo, tipo }: Preparada, frase: string, cuantas: number): number {
  const porFrase = _norm.startsWith(frase) ? 8 : _norm.includes(frase) ? 4 : 0;
  return porFrase + 4 * Math.min(1, cuantas / Math.max(1, _largo)) + PESO_DE_TIPO[tipo];
}

const porPuntos = (a: ResultadoDeBusqueda, b: ResultadoDeBusqueda): number =>
  b.puntos - a.puntos || compararNombres(a.entrada.titulo, b.entrada.titulo);

/** "co" está en miles de productos: se apartan los mejores de cada tipo, sin ordenarlos a todos. */
function losMejores<E extends EntradaDeBusqueda>(
  hallados: readonly ResultadoDeBusqueda<E>[],
  maximo: number,
): ResultadoDeBusqueda<E>[] {
  const sinTope = hallados.filter(({ entrada }) => !TOPE_POR_TIPO.has(entrada.tipo));
  const conTope = [...TOPE_POR_TIPO].flatMap(([tipo, tope]) =>
    losPrimeros(
      hallados.filter(({ entrada }) => entrada.tipo === tipo),
      porPuntos,
      tope,
    ),
  );
  return [...sinTope, ...conTope].sort(porPuntos).slice(0, maximo);
}
