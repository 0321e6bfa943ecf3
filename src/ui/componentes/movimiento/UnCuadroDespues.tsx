import { Activity, type ReactNode, startTransition, useEffect, useState } from 'react';

/**
 * Lo de adentro se dibuja con lo de alrededor y se ve un cuadro después: acomodar de una vez una pantalla llena detiene
 * a quien la pidió.
 */
export function UnCuadroDespues({ children }: { children: ReactNode }) {
  const [toca, setToca] = useState(false);
  useEffect(() => startTransition(() => setToca(true)), []);
  return <Activity mode={toca ? 'visible' : 'hidden'}>{children}</Activity>;
}
