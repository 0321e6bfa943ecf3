/*
 * Draws a telephone field whose defaults yield to whatever props the caller passes.
 */
import type { ComponentProps } from 'react';

export const CampoTelefono = (propiedades: ComponentProps<'input'>) => (
  <input
    className="input"
    type="tel"
    inputMode="numeric"
    autoComplete="off"
    placeholder="55 1234 5678"
    {...propiedades}
  />
);
