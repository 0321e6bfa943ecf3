import type { Nucleo } from './nucleo.ts';

interface Vigilancia {
  espera: number;
  /** Cambió algo desde la última vez. */
  falta(): boolean;
  revisar(): void;
}

/**
 * Lo que la tienda revisa sola al abrir y un rato después de cada cambio, con todo entregado y recibido: lo que hicieron
 * varias cajas sin verse se juzga completo. Regresa cómo dejar de hacerlo.
 */
export function vigilar({ fuente, estaComputadora, suscribir }: Nucleo, vigilancia: Vigilancia): () => void {
  const { espera, falta, revisar } = vigilancia;
  const intentar = () => {
    dejar = null;
    if (fuente.alCorriente()) revisar();
    else dejar = estaComputadora.despues(espera, intentar);
  };
  let dejar: (() => void) | null = estaComputadora.despues(espera, intentar);
  const dejarDeVer = suscribir(() => {
    if (falta()) dejar ??= estaComputadora.despues(espera, intentar);
  });
  return () => {
    dejarDeVer();
    dejar?.();
  };
}
