import type { AspectoId, TonoId } from '../../../../state/apariencia/apariencia.datos.ts';
import { IconBook, IconBox, IconCart } from '../../../componentes/iconos/iconos.ts';

/** Con estas clases las encuentran los tutoriales. */
const CLASES_VISTA_ASPECTO: Readonly<Record<AspectoId, string>> = {
  sistema: 'rend-mini-alta rend-mini-propia',
  esencial: 'rend-mini-esencial',
  ultra: 'rend-mini-ultra',
};

/** Una pantalla chiquita con la forma de ese aspecto: la toma de las mismas medidas que la de verdad. */
export const MiniaturaRendimiento = ({ aspecto }: { aspecto: AspectoId }) => (
  <span
    className={`rend-mini ${CLASES_VISTA_ASPECTO[aspecto]}`}
    data-aspecto={aspecto}
    data-sombras={aspecto === 'sistema' ? undefined : 'off'}
    aria-hidden="true"
  >
    <span className="rend-mini-riel">
      <i />
      <i />
      <i />
    </span>
    <span className="rend-mini-cuerpo">
      <b />
      <i />
      <i />
    </span>
    <span className="rend-mini-ventana">
      <b />
      <i />
      <em />
    </span>
  </span>
);

/** Una pantalla chiquita con los colores de ese tono, sea cual sea el que esté puesto. */
export const MiniaturaDeTono = ({ tono }: { tono: TonoId }) => (
  <span className="rend-mini tema-mini" data-tema={tono} aria-hidden="true">
    <span className="rend-mini-riel">
      <IconCart size={13} />
      <IconBook size={13} />
      <IconBox size={13} />
    </span>
    <span className="rend-mini-cuerpo">
      <b />
      <i>
        <small>Ganancia</small>
        <strong className="tema-mini-bien">$1,028</strong>
      </i>
      <i>
        <small>Vendido</small>
        <strong>$4,286</strong>
      </i>
      <span className="tema-mini-pie">
        <b />
        <em />
      </span>
    </span>
  </span>
);
