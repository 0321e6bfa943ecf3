/*
 * Shows fixed instructions for connecting another computer, with the download address taken from
 * DESCARGA so that the text follows that constant if it changes.
 */
import { DESCARGA } from '../../../state/direcciones.ts';
import { Panel } from '../../componentes/datos/Panel.tsx';

export const AgregarComputadora = () => (
  <Panel titulo="Agregar otra computadora">
    <ol className="suc2-pasos">
      <li>
        En la otra computadora, abre <strong data-copiable="">{DESCARGA}</strong>, descarga Tarvi e instálalo.
      </li>
      <li>En la bienvenida, escribe la llave y pulsa Entrar.</li>
      <li>Ponle un nombre («Caja de la entrada»…). Aparecerá aquí, lista para cobrar.</li>
    </ol>
  </Panel>
);
