import type { ComponentProps, FocusEvent, ReactNode } from 'react';
import '../controles/Campo.css';

export interface PropiedadesDeCampoDinero extends Omit<ComponentProps<'input'>, 'type'> {
  sufijo?: ReactNode;
}

/** Al entrar se marca lo escrito: teclear otro monto lo reemplaza. */
export function CampoDinero({ sufijo, onFocus, value, ...resto }: PropiedadesDeCampoDinero) {
  const marcar = (evento: FocusEvent<HTMLInputElement>) => {
    const campo = evento.currentTarget;
    // El clic que trajo el foco todavía va a poner el cursor: se marca después de él.
    if (campo.value) requestAnimationFrame(() => document.activeElement === campo && campo.select());
    onFocus?.(evento);
  };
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
        onFocus={marcar}
      />
      {sufijo && <span>{sufijo}</span>}
    </span>
  );
}
