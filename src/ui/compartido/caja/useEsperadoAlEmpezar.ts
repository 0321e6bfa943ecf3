import { useState } from 'react';
import type { Pesos } from '../../../base/tipos/comunes.ts';

/** Lo que debería haber en el cajón cuando se empezó a contarlo; `llevaba`, si es un arqueo que se retoma. */
export function useEsperadoAlEmpezar(
  contando: boolean,
  esperado: Pesos | null,
  llevaba: Pesos | null = null,
): Pesos | null {
  const [alEmpezar, setAlEmpezar] = useState(llevaba);
  // Si todavía llegaban las ventas del turno, vale lo primero que se sepa.
  const yaEmpezo = contando && alEmpezar !== null;
  if (!yaEmpezo && alEmpezar !== esperado) setAlEmpezar(esperado);
  return alEmpezar;
}
