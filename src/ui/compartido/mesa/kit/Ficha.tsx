/*
 * Draws a titled list of label and value pairs, each formatted by its own format, with an optional
 * subtitle and notes.
 */
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PropiedadesDeVista } from '../vistas/vista.ts';
import { TemaDelKit } from './TemaDelKit.tsx';

/** Lo que se sabe de un producto, un cliente o un proveedor. */
export const Ficha = ({ datos, discreto, oculta }: PropiedadesDeVista<'ficha'>) => (
  <TemaDelKit>
    <header className="kit-cabeza">
      <h3>{datos.titulo}</h3>
      {datos.subtitulo && <small>{datos.subtitulo}</small>}
    </header>
    <dl className="kit-ficha">
      {datos.campos.map(({ etiqueta, valor, formato, sensible, tono, nota }) => {
        // Formatting comes before masking, so oculta receives the finished text and only for
        // sensitive fields in discreet mode.
        const texto = formatearValor(valor, formato);
        return (
          <div key={etiqueta}>
            <dt>{etiqueta}</dt>
            <dd data-tono={tono ?? undefined}>{discreto && sensible ? oculta(texto) : texto}</dd>
            {nota && <dd className="kit-nota">{nota}</dd>}
          </div>
        );
      })}
    </dl>
  </TemaDelKit>
);
