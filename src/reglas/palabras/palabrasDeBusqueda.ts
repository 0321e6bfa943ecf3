import { textoParaBuscar, unirCantidadYUnidad } from './textoBusqueda.ts';
import { PALABRAS_VACIAS } from './vacias.datos.ts';

/** Como `textoParaBuscar`, con cada medida en una palabra: "600 mililitros" es "600ml". */
export const normalizarParaBuscar = (texto: unknown): string => unirCantidadYUnidad(textoParaBuscar(texto));

/** De las palabras de un nombre, las que lo distinguen; si ninguna, todas. */
export function lasQueDistinguen(palabras: string[]): string[] {
  const distinguen = palabras.filter((palabra) => !PALABRAS_VACIAS.has(palabra));
  return distinguen.length > 0 ? distinguen : palabras;
}

export const palabrasDeBusqueda = (texto: unknown): string[] =>
  lasQueDistinguen(normalizarParaBuscar(texto).split(' ').filter(Boolean));

const raiz = (palabra: string): string => palabra.slice(0, Math.max(3, Math.min(5, palabra.length - 2)));

/** Dos palabras son parientes si empiezan igual; dos números, solo si son el mismo: 7501 no es 7502. */
function seParecen(a: string, b: string): boolean {
  const [cifras, otras] = [a, b].map((palabra) => /^\d+/.exec(palabra)?.[0]);
  return cifras || otras ? cifras === otras : a.startsWith(raiz(b)) || b.startsWith(raiz(a));
}

/** Alguna palabra de un texto se dijo en el otro, aunque fuera en plural o en otro tiempo. */
export function compartenPalabra(texto: string, otro: string): boolean {
  const largas = (t: string) => palabrasDeBusqueda(t).filter((palabra) => palabra.length >= 3);
  const dichas = largas(otro);
  return largas(texto).some((palabra) => dichas.some((dicha) => seParecen(palabra, dicha)));
}
