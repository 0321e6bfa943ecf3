import { type ReactNode, startTransition, useEffect, useState } from 'react';
import { encolarDibujo, esperarRespiro } from './colaDeDibujo.ts';

interface PropiedadesDeSinPrisa {
  /** Lo que se ve mientras tanto, del mismo alto: así nada cambia de lugar. */
  espera: ReactNode;
  children: ReactNode;
}

/** Lo que está más abajo o cuesta dibujar: se forma en la misma cola que las gráficas que ya están arriba. */
export function SinPrisa({ espera, children }: PropiedadesDeSinPrisa) {
  const [toca, setToca] = useState(false);
  useEffect(() => {
    let viva = true;
    // Las gráficas de lo que se ve se forman primero.
    void esperarRespiro().then(() =>
      encolarDibujo(() => {
        if (viva) startTransition(() => setToca(true));
      }),
    );
    return () => {
      viva = false;
    };
  }, []);
  return toca ? children : espera;
}
