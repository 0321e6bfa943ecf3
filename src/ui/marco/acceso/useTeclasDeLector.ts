import { type KeyboardEvent, useRef } from 'react';
import { analizarRafaga, type TeclaDeRafaga } from '../../componentes/lector/rafaga.ts';

const LARGO_DE_CODIGO = 8;
/** En promedio, de un dígito a otro. Ni el cajero más rápido llega a esto; un lector, siempre. */
const ENTRE_TECLAS_MS = 35;

/** Distingue un código escaneado de una contraseña de puros números, tecleada por alguien. */
export function useTeclasDeLector() {
  const teclas = useRef<TeclaDeRafaga[]>([]);
  return {
    anotar({ key, code, timeStamp: t }: KeyboardEvent) {
      if (/^\d$/.test(key)) teclas.current.push({ key, code, t });
    },
    fueronDeUnLector(contrasena: string): boolean {
      const { texto, largo, msPorTecla } = analizarRafaga(teclas.current.splice(0).slice(-contrasena.length));
      return texto === contrasena && largo >= LARGO_DE_CODIGO && msPorTecla < ENTRE_TECLAS_MS;
    },
  };
}
