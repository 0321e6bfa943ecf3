/*
 * Asks whether the count was made before or after stock that moved in the meantime, and shows
 * nothing when there was no movement. The answer is turned into draft changes and handed to the
 * caller, so no state is kept here.
 */
import { formatearCantidad } from '../../../../base/formatos.ts';
import type { ExistenciaVista } from '../../../../base/tipos/existencias.ts';
import {
  type BorradorDeConteo,
  decirMomento,
  type MomentoDelConteo as Momento,
  momentoVigente,
} from '../../../../reglas/existencias/borradorDeConteo.ts';
import type { EvaluacionConteo } from '../../../../reglas/existencias/conteos.ts';
import { type Chip, Chips } from '../../../componentes/controles/Opciones.tsx';

const MOMENTOS: readonly Chip<Momento>[] = [
  { id: 'antes', titulo: 'Conté antes de eso' },
  { id: 'despues', titulo: 'Conté después de eso' },
];

interface Propiedades {
  /**
   * Used both to read the current answer and to record a new one, so the two refer to the same
   * view of the stock.
   */
  ahora: ExistenciaVista;
  contado: BorradorDeConteo;
  /**
   * A negative movido means stock went out: −2 reads as 2 that left, with the sign moved into the
   * verb.
   */
  c: Pick<EvaluacionConteo, 'movido' | 'base'>;
  escribir: (cambios: Partial<BorradorDeConteo>) => void;
}

/** Se vendió o llegó algo mientras se contaba: lo contado puede tenerlo en cuenta o no. */
export const MomentoDelConteo = ({ ahora, contado, c: { movido, base }, escribir }: Propiedades) =>
  movido !== 0 && (
    <div className="mov-momento">
      <span>
        Mientras contabas {movido < 0 ? 'salieron' : 'entraron'} {formatearCantidad(Math.abs(movido), base)}.
      </span>
      <Chips
        pide
        nombre="Cuándo contaste"
        opciones={MOMENTOS}
        elegida={momentoVigente(contado, ahora).momento}
        alElegir={(momento) => escribir(decirMomento(contado, ahora, momento))}
      />
    </div>
  );
