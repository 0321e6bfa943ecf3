/*
 * Draws two money fields for one price, per unit and for everything. The parent keeps what was
 * typed and in which field, and passes back both computed prices; typing in either field reports
 * its text and mode through onCambio.
 */
import { escribirPesos } from '../../../base/formatos.ts';
import type { ImporteTecleado, PorPiezaYTotal } from '../../../reglas/productos/precioPorPiezaYTotal.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { CampoDinero } from '../../componentes/dinero/CampoDinero.tsx';
import './PrecioPorPiezaOTodo.css';

export interface PropiedadesDePrecio extends ImporteTecleado {
  titulo: string;
  /** En singular: "kilo", "pieza". */
  unidad: string;
  valor: PorPiezaYTotal;
  onCambio: (tecleado: ImporteTecleado) => void;
  autoFocus?: boolean;
}

/** Un precio por unidad o por todo; el otro sale solo y manda el último que se escribió. */
export function PrecioPorPiezaOTodo(propiedades: PropiedadesDePrecio) {
  const { titulo, unidad, modo, texto, valor, onCambio, autoFocus = false } = propiedades;
  // With modo 'pieza' and texto '12.', the unit field shows '12.' exactly as typed, while the
  // total shows its formatted calculation, or stays blank when that is null.
  const campo = (suyo: ImporteTecleado['modo'], calculado: number | null) => ({
    value: modo === suyo ? texto : calculado === null ? '' : escribirPesos(calculado),
    'data-calculado': modo === suyo ? undefined : '',
    autoFocus: autoFocus && modo === suyo,
    // Typing in the calculated field sends that field's own mode, which is how the two swap roles.
    onChange: (e: { target: { value: string } }) => onCambio({ modo: suyo, texto: e.target.value }),
  });
  return (
    <fieldset className="precio-doble">
      <legend>{titulo}</legend>
      <Campo label={`Por ${unidad}`}>
        <CampoDinero {...campo('pieza', valor.porPieza)} />
      </Campo>
      <Campo label="Por todo">
        <CampoDinero {...campo('todo', valor.total)} />
      </Campo>
    </fieldset>
  );
}
