/*
 * Lays out summary lines as a list of labels and texts, or nothing when there are none.
 */
import { mayusculaInicial } from '../../../base/texto.ts';

/** Lo esencial de un documento: cada renglón es "Etiqueta: texto". */
export function LineasSimplificadas({ lineas }: { lineas?: readonly string[] }) {
  if (!lineas?.length) return null;
  return (
    <dl className="legal-lineas">
      {lineas.map((linea) => {
        const corte = linea.indexOf(': ');
        // "Uso: cobrar" cuts at 3, leaving "cobrar"; without a label the whole line is text.
        const texto = corte > 0 ? linea.slice(corte + 2) : linea;
        return (
          <div key={linea}>
            <dt>{corte > 0 && linea.slice(0, corte)}</dt>
            <dd>{mayusculaInicial(texto)}</dd>
          </div>
        );
      })}
    </dl>
  );
}
