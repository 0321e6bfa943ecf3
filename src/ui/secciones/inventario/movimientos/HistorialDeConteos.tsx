/*
 * Shows past stock counts in a modal, one row per count with the system amount, the real amount
 * and the verdict. The modal is a shell around a list that reads the counts from the store and
 * draws them progressively. Going back and closing are separate exits, both decided by the caller.
 */
import { formatearCantidad, formatearFecha, formatearHora } from '../../../../base/formatos.ts';
import type { Conteo } from '../../../../base/tipos/existencias.ts';
import { conSigno } from '../../../../reglas/existencias/conteos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useListaProgresiva } from '../../../componentes/comunes/useListaProgresiva.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Modal } from '../../../componentes/ventanas/Modal.tsx';
import './HistorialDeConteos.css';

interface Propiedades {
  open: boolean;
  /** De vuelta a elegir qué se cuenta. */
  onVolver: () => void;
  onClose: () => void;
}

export const HistorialDeConteos = ({ open, onVolver, onClose }: Propiedades) => (
  <Modal
    open={open}
    onClose={onClose}
    wide
    title="Historial de conteos"
    sub="Lo que se contó, cuánto faltó o sobró, por qué y quién."
    footer={
      <Boton tipo="discreto" autoFocus onClick={onVolver}>
        Volver
      </Boton>
    }
  >
    <Lista />
  </Modal>
);

function Lista() {
  const conteos = useStore((t) => t.conteos);
  // Runs before the empty check because React needs the same hooks in the same order on every
  // render. The number it returns limits how many rows are drawn from the start of the list.
  const cuantos = useListaProgresiva(conteos.length);
  if (conteos.length === 0) return <p>Todavía no hay conteos.</p>;
  return (
    <ul className="historial-conteos">
      {conteos.slice(0, cuantos).map((conteo) => (
        <Renglon key={conteo.id} conteo={conteo} />
      ))}
    </ul>
  );
}

function Renglon({ conteo }: { conteo: Conteo }) {
  const { nombre, fecha, quien, sistema, real, base, dif, motivo, revertido } = conteo;
  const cuando = new Date(fecha);
  // The sign is real minus system: 11 found against 12 expected is −1 and gets 'neg', a surplus
  // gets 'warn' and an exact match 'pos'. A reverted count keeps its tone and difference, but
  // 'Revertido' takes the place of its reason.
  const tono = dif === 0 ? 'pos' : dif < 0 ? 'neg' : 'warn';
  return (
    <li data-revertido={revertido ? '' : undefined}>
      <div>
        <strong>{nombre}</strong>
        <small>
          {formatearFecha(cuando)} · {formatearHora(cuando)}
          {quien && ` · ${quien}`}
        </small>
      </div>
      <span>
        {formatearCantidad(sistema, base)} → {formatearCantidad(real, base)}
      </span>
      <div>
        <strong data-juicio={tono}>{dif === 0 ? 'Cuadró' : conSigno(dif, base)}</strong>
        <small>{revertido ? 'Revertido' : dif === 0 ? '' : motivo}</small>
      </div>
    </li>
  );
}
