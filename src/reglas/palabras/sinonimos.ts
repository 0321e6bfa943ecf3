import { tokensDe } from './singular.ts';
import { SINONIMOS } from './sinonimos.datos.ts';

/** De la primera palabra de cada frase a los grupos donde está: "contar" lleva a los de "contar dinero". */
export const INDICE_DE_SINONIMOS: ReadonlyMap<string, ReadonlySet<number>> = (() => {
  const indice = new Map<string, Set<number>>();
  for (const [grupo, frases] of SINONIMOS.entries()) {
    for (const frase of frases) {
      const primera = tokensDe(frase)[0]!;
      indice.set(primera, (indice.get(primera) ?? new Set()).add(grupo));
    }
  }
  return indice;
})();

const PALABRAS_DE_GRUPO = SINONIMOS.map((frases) => frases.flatMap(tokensDe));

/** Las demás maneras de decir lo que dicen esas palabras. */
export function sinonimosDe(palabras: ReadonlySet<string>): string[] {
  const grupos = new Set<number>();
  for (const palabra of palabras)
    for (const grupo of INDICE_DE_SINONIMOS.get(palabra) ?? []) grupos.add(grupo);
  return [...grupos]
    .flatMap((grupo) => PALABRAS_DE_GRUPO[grupo]!)
    .filter((palabra) => !palabras.has(palabra));
}
