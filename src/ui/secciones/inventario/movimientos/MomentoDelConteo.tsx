import { formatearCantidad } from '../../../../base/formatos.ts';
import type { Cantidad, UnidadBase } from '../../../../base/tipos/comunes.ts';
import type { MomentoDelConteo as Momento } from '../../../../reglas/existencias/borradorDeConteo.ts';
import { type Chip, Chips } from '../../../piezas/controles/Opciones.tsx';

const MOMENTOS: readonly Chip<Momento>[] = [
  { id: 'antes', titulo: 'Conté antes de eso' },
  { id: 'despues', titulo: 'Conté después de eso' },
];

interface Propiedades {
  /** Lo que salió (negativo) o entró mientras se contaba. */
  movido: Cantidad;
  base: UnidadBase;
  valor: Momento | null;
  onCambio: (momento: Momento) => void;
}

/** Se vendió o llegó algo mientras se contaba: lo contado puede tenerlo en cuenta o no. */
export const MomentoDelConteo = ({ movido, base, valor, onCambio }: Propiedades) => (
  <div className="mov-momento">
    <span>
      Mientras contabas {movido < 0 ? 'salieron' : 'entraron'} {formatearCantidad(Math.abs(movido), base)}.
    </span>
    <Chips pide nombre="Cuándo contaste" opciones={MOMENTOS} elegida={valor} alElegir={onCambio} />
  </div>
);
