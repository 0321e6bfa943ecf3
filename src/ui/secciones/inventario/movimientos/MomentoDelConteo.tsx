import { formatearCantidad } from '../../../../base/formatos.ts';
import type { Cantidad, UnidadBase } from '../../../../base/tipos/comunes.ts';
import type { MomentoDelConteo as Momento } from '../../../../reglas/existencias/conteoTecleado.ts';
import { ChipDeOpcion } from '../../../piezas/controles/Opciones.tsx';

interface Propiedades {
  /** Lo que salió (negativo) o entró mientras se contaba. */
  movido: Cantidad;
  base: UnidadBase;
  valor: Momento | null;
  onCambio: (momento: Momento) => void;
}

/** Se vendió o llegó algo mientras se contaba: lo contado puede tenerlo en cuenta o no. */
export const MomentoDelConteo = ({ movido, base, valor, onCambio }: Propiedades) => (
  // biome-ignore lint/a11y/useSemanticElements: un fieldset no se deja acomodar como fila
  <div className="opts mov-momento" role="group" aria-label="Cuándo contaste" data-pregunta="">
    <span>
      Mientras contabas {movido < 0 ? 'salieron' : 'entraron'} {formatearCantidad(Math.abs(movido), base)}.
    </span>
    <ChipDeOpcion elegido={valor === 'antes'} onClick={() => onCambio('antes')}>
      Conté antes de eso
    </ChipDeOpcion>
    <ChipDeOpcion elegido={valor === 'despues'} onClick={() => onCambio('despues')}>
      Conté después de eso
    </ChipDeOpcion>
  </div>
);
