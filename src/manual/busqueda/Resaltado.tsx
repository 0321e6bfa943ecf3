import { singular } from '../../reglas/palabras/singular.ts';
import { textoParaBuscar } from '../../reglas/palabras/textoBusqueda.ts';

/** Lo escrito, como se compara con cada título para ponerlo en negritas. */
export const palabrasPorResaltar = (texto: string): string[] =>
  textoParaBuscar(texto)
    .split(' ')
    .filter((palabra) => palabra.length >= 2)
    .map(singular);

/** Un título con lo que coincide en negritas. */
export function Resaltado({ texto, palabras }: { texto: string; palabras: readonly string[] }) {
  if (palabras.length === 0) return texto;
  return texto.split(/(\s+)/).map((pedazo, i) => {
    const suyo = singular(textoParaBuscar(pedazo));
    const coincide = suyo && palabras.some((p) => suyo.startsWith(p) || p.startsWith(suyo));
    // biome-ignore lint/suspicious/noArrayIndexKey: los pedazos de un título no cambian de lugar
    return coincide ? <b key={i}>{pedazo}</b> : pedazo;
  });
}
