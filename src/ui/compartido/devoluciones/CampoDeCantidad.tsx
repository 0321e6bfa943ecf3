/*
 * Draws a numeric field that asks how much of a product, wording the question and the suffix by
 * its base unit and falling back to "pz" when the unit has no short form.
 */
import { cuantasUnidades, unidadDe } from '../../../reglas/productos/unidades.ts';
import { Campo, Entrada } from '../../componentes/controles/Campo.tsx';

interface Propiedades {
  /** "trajo", "se lleva". */
  verbo: string;
  base: string;
  hint?: string | null;
  autoFocus?: boolean;
  value: string;
  /**
   * Receives the raw text, which may be empty; turning it into a number is left to the caller.
   */
  onChange: (cantidad: string) => void;
}

/** Cuánto de un producto, en la unidad en que se cuenta. */
export function CampoDeCantidad({ verbo, base, hint, autoFocus, value, onChange }: Propiedades) {
  return (
    <Campo label={`¿${cuantasUnidades(base)} ${verbo}?`} hint={hint}>
      <Entrada
        autoFocus={autoFocus}
        type="number"
        min={0}
        step="any"
        inputMode="decimal"
        sufijo={unidadDe(base).corta || 'pz'}
        value={value}
        onChange={({ target }) => onChange(target.value)}
      />
    </Campo>
  );
}
