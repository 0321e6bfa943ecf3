import { type KeyboardEvent, useRef } from 'react';

const LARGO_DE_CODIGO = 8;
/** En promedio, de un dígito a otro. Ni el cajero más rápido llega a esto; un lector, siempre. */
const ENTRE_TECLAS_MS = 35;

/** Distingue un código escaneado de una contraseña de puros números, tecleada por alguien. */
export function useTeclasDeLector() {
  const horas = useRef<number[]>([]);
  return {
    anotar({ key, timeStamp }: KeyboardEvent) {
      if (/^\d$/.test(key)) horas.current.push(timeStamp);
    },
    fueronDeUnLector(texto: string): boolean {
      const ultimas = horas.current.slice(-texto.length);
      horas.current = [];
      if (!/^\d+$/.test(texto) || texto.length < LARGO_DE_CODIGO || ultimas.length < texto.length)
        return false;
      return (ultimas.at(-1)! - ultimas[0]!) / (ultimas.length - 1) < ENTRE_TECLAS_MS;
    },
  };
}
