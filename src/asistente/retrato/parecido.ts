import { PALABRAS_DE_TRATO } from '../../reglas/palabras/buscarPorNombre.ts';
import { distanciaAcotada } from '../../reglas/palabras/distancia.ts';
import { normalizarParaBuscar } from '../../reglas/palabras/palabrasDeBusqueda.ts';
import { claveFonetica } from '../../reglas/palabras/textoBusqueda.ts';

/** Encontrar por nombre lo que un modelo entendió de oídas. */

const PALABRAS_SIN_PESO: ReadonlySet<string> = new Set(
  'de del la el los las un una unos unas y o a en con para por que mi me se'.split(' '),
);

const LETRAS_MINIMAS = 3;
const PREFIJO_QUE_BASTA = 5;

/** "Doña Mari" no es doña Meche: el trato no dice de quién se habla. */
const SIN_PESO_EN_PERSONAS: ReadonlySet<string> = new Set([...PALABRAS_SIN_PESO, ...PALABRAS_DE_TRATO]);

const palabrasConPeso = (texto: string, sinPeso = PALABRAS_SIN_PESO): string[] =>
  normalizarParaBuscar(texto)
    .split(' ')
    .filter((palabra) => palabra.length >= LETRAS_MINIMAS && !sinPeso.has(palabra));

/** Menos que al buscar en pantalla: aquí nadie ve la lista para escoger. */
const toleranciaDeLetras = (largo: number): number => {
  if (largo <= 5) return 0;
  return largo <= 8 ? 1 : 2;
};

export function palabrasSeParecen(a: string, b: string): boolean {
  if (a.includes(b) || b.includes(a)) return true;
  const tolerancia = toleranciaDeLetras(Math.min(a.length, b.length));
  if (tolerancia > 0 && distanciaAcotada(a, b, tolerancia) <= tolerancia) return true;
  return a.length >= PREFIJO_QUE_BASTA && b.startsWith(a.slice(0, PREFIJO_QUE_BASTA));
}

/**
 * Qué parte de lo buscado, de 0 a 1, aparece en cada texto que se le dé. Recuerda las palabras: en un catálogo se
 * repiten miles de veces.
 */
export function crearPuntaje(buscado: string, sinPeso = PALABRAS_SIN_PESO): (texto: string) => number {
  const claves = palabrasConPeso(buscado, sinPeso).map(claveFonetica).filter(Boolean);
  const sabidas = new Map<string, readonly number[]>();
  const cualesToca = (palabra: string): readonly number[] => {
    let toca = sabidas.get(palabra);
    if (!toca) {
      const suya = claveFonetica(palabra);
      toca = suya ? claves.flatMap((clave, i) => (palabrasSeParecen(clave, suya) ? i : [])) : [];
      sabidas.set(palabra, toca);
    }
    return toca;
  };
  return (texto) =>
    claves.length > 0 ? new Set(palabrasConPeso(texto, sinPeso).flatMap(cualesToca)).size / claves.length : 0;
}

/** El que más se parece; si empatan, el primero de la lista. Va por pasos. */
export function* mejorPorNombre<T extends { nombre: string }>(
  nombre: string,
  lista: readonly T[],
): Generator<undefined, T | null> {
  const puntaje = crearPuntaje(nombre, SIN_PESO_EN_PERSONAS);
  let [mejor, puntos]: [T | null, number] = [null, 0];
  for (const uno of lista) {
    const suyos = puntaje(uno.nombre);
    if (suyos > puntos) [mejor, puntos] = [uno, suyos];
    yield;
  }
  return mejor;
}
