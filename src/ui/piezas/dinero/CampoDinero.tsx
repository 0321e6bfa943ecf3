import type { ComponentProps, ReactNode } from 'react';
import { useMarcarAlEntrar } from '../comunes/useMarcarAlEntrar.ts';
import '../controles/Campo.css';

export interface PropiedadesDeCampoDinero extends Omit<ComponentProps<'input'>, 'type'> {
  sufijo?: ReactNode;
}

/** Al entrar se marca lo escrito: teclear otro monto lo reemplaza. */
export function CampoDinero({ sufijo, onFocus, onInput, value, ...resto }: PropiedadesDeCampoDinero) {
  const alEntrar = useMarcarAlEntrar({ value, onFocus, onInput });
  return (
    <span className="entrada dinero-input">
      <span aria-hidden="true">$</span>
      <input
        type="number"
        min={0}
        step={0.5}
        inputMode="decimal"
        placeholder="0.00"
        {...resto}
        // Como texto: React da por iguales "050" y 50, y no lo volvería a escribir.
        value={value === undefined ? undefined : String(value)}
        {...alEntrar}
      />
      {sufijo && <span>{sufijo}</span>}
    </span>
  );
}
