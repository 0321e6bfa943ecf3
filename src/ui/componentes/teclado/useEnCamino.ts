import { useEffect, useLayoutEffect, useRef } from 'react';
import { esperarPantalla, type Pantalla } from '../../../state/navegacion/navegacion.ts';

/** Mientras `falta`, alguien ya pidió una pantalla o una ventana que todavía no se ve: se va la de antes, o carga. */
export function useEnCamino(falta: boolean, que: Pantalla = 'seccion'): void {
  const yaLlego = useRef(() => {});
  useLayoutEffect(() => {
    if (falta) yaLlego.current = esperarPantalla(que);
  }, [falta, que]);
  // Lo que llega se ve antes de oír al teclado: no termina de llegar hasta que corren sus efectos, y este va con ellos.
  useEffect(() => {
    if (falta) return () => yaLlego.current();
  }, [falta]);
}
