import { sinAcentos } from '../../base/texto.ts';
import { textoParaBuscar } from './textoBusqueda.ts';
import { PALABRAS_VACIAS } from './vacias.datos.ts';

const ENLACES = `(?: (?:a|${[...PALABRAS_VACIAS].join('|')}))*`;

/** "La alpura no, la otra", "que no sea lala", "no fue Rosa, fue Rosario", "a todos menos a Juan": para decir que ese no es. */
const formasDeDescartar = (palabra: string): readonly string[] => [
  `\\b${palabra}s? (?:ya |mejor )?no *(?:[,.;!]|$)`,
  `\\bno (?:sean?|fue|fueron|era|es|son)${ENLACES} ${palabra}s?\\b`,
  `\\bno${ENLACES} ${palabra}s?\\b[^,;]*(?:[,;]|\\bsino\\b)`,
  `\\w no${ENLACES} ${palabra}s? *$`,
  `\\b(?:tod[oa]s?\\b.*\\bmenos|excepto|salvo)${ENLACES} ${palabra}s?\\b`,
];

/** Lo nombró la persona, pero para que no sea. */
export function seDescarto(nombre: string, dicho: string): boolean {
  const texto = sinAcentos(dicho).toLowerCase();
  if (!/\b(?:no|menos|excepto|salvo)\b/.test(texto)) return false;
  return textoParaBuscar(nombre)
    .split(' ')
    .filter((palabra) => /^(?:[a-z]{3,}|\d{2,})$/.test(palabra) && !PALABRAS_VACIAS.has(palabra))
    .flatMap(formasDeDescartar)
    .some((forma) => new RegExp(forma).test(texto));
}
