/*
 * Draws a switch without state of its own: a click reports the opposite of `on`, and the parent
 * must pass it back.
 */
import './Interruptor.css';

export interface PropiedadesDeInterruptor {
  on: boolean;
  onChange: (on: boolean) => void;
  etiqueta: string;
  disabled?: boolean;
}

export const Interruptor = ({ on, onChange, etiqueta, disabled }: PropiedadesDeInterruptor) => (
  <button
    type="button"
    role="switch"
    className="interruptor"
    aria-checked={on}
    aria-label={etiqueta}
    disabled={disabled}
    onClick={() => onChange(!on)}
  />
);
