import type { ComponentProps, ReactNode } from 'react';
import { problemaDeCifra } from '../../../base/dinero.ts';
import { useMarcarAlEntrar } from '../comunes/useMarcarAlEntrar.ts';
import { ErrorDeCampo } from '../controles/Campo.tsx';

export interface PropiedadesDeCampoDinero extends Omit<ComponentProps<'input'>, 'type'> {
  sufijo?: ReactNode;
}

/** Al entrar se marca lo escrito: teclear otro monto lo reemplaza. Si es más de lo que se toma como dinero, lo dice. */
export function CampoDinero({ sufijo, onFocus, onInput, value, ...resto }: PropiedadesDeCampoDinero) {
  const alEntrar = useMarcarAlEntrar({ value, onFocus, onInput });
  const problema = problemaDeCifra(value);
  return (
    <>
      <span className="entrada dinero-input">
        <span aria-hidden="true">$</span>
        <input
          type="number"
          data-se-escribe="pesos"
          min={0}
          step={0.5}
          inputMode="decimal"
          placeholder="0.00"
          aria-invalid={problema ? true : undefined}
          {...resto}
          // Como texto: React da por iguales "050" y 50, y no lo volvería a escribir.
          value={value === undefined ? undefined : String(value)}
          {...alEntrar}
        />
        {sufijo && <span>{sufijo}</span>}
      </span>
      {problema && <ErrorDeCampo>{problema}</ErrorDeCampo>}
    </>
  );
}
