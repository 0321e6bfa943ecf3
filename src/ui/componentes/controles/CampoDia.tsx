/*
 * Draws a date field that hands its parent the interpreted day while still showing the raw typed
 * text. That text is shown only while it interprets to `value`, so a different day set by the
 * parent replaces it at once.
 */
import { type ComponentProps, useState } from 'react';
import { type ClaveDia, diaEscrito } from '../../../base/fechas.ts';

interface PropiedadesDeCampoDia extends Omit<ComponentProps<'input'>, 'type' | 'value' | 'onChange'> {
  value: string;
  alElegir: (dia: ClaveDia | '') => void;
}

/** Un día, del calendario o tecleado. Lo tecleado se queda como va hasta salir del campo. */
export function CampoDia({ value, alElegir, onBlur, ...resto }: PropiedadesDeCampoDia) {
  const [tecleado, setTecleado] = useState('');
  return (
    <input
      className="input"
      type="date"
      {...resto}
      value={diaEscrito(tecleado) === value ? tecleado : value}
      onChange={({ target }) => {
        setTecleado(target.value);
        alElegir(diaEscrito(target.value));
      }}
      onBlur={(evento) => {
        setTecleado('');
        onBlur?.(evento);
      }}
    />
  );
}
