import { type RefObject, useEffect, useRef, useState } from 'react';

/** Filas que se dibujan de más arriba y abajo de lo que se ve; también cada cuántas se vuelve a dibujar. */
const DE_MAS = 4;
const ALTO_SUPUESTO = 54;
/** Lo menos que ocupa en la ventana lo que no es la lista. */
const LO_DEMAS_PX = 200;

const antesDeMedir = () => ({
  alto: ALTO_SUPUESTO,
  primera: 0,
  caben: Math.ceil((window.innerHeight - LO_DEMAS_PX) / ALTO_SUPUESTO),
});

interface Opciones {
  columnas?: number;
  /** Lugar del elemento marcado: la lista se desplaza para que se vea. */
  marcado?: number;
  /** Al cambiar es otra lista: se ve desde el principio. */
  clave?: string;
}

export interface RenglonesALaVista<E extends HTMLElement> {
  recuadro: RefObject<E | null>;
  /** Del elemento `desde` al `hasta`, sin incluirlo. */
  desde: number;
  hasta: number;
  /** Lo que ocupan, en pixeles, los que no se dibujan. */
  antes: number;
  despues: number;
  alDesplazar: () => void;
}

/**
 * Qué parte de una lista larga dibujar. Los renglones miden todos lo mismo: lo dice `--alto-renglon` en la
 * hoja de la lista.
 */
export function useRenglonesALaVista<E extends HTMLElement>(
  total: number,
  { columnas = 1, marcado = 0, clave }: Opciones = {},
): RenglonesALaVista<E> {
  const recuadro = useRef<E>(null);
  /** Alguien la desplazó. Preguntarlo al dibujar acomodaría la página otra vez. */
  const bajada = useRef(false);
  const [{ alto, primera, caben }, setVista] = useState(antesDeMedir);

  const medir = () => {
    const lista = recuadro.current;
    if (!lista) return;
    bajada.current = lista.scrollTop > 0;
    const altoReal = Number.parseFloat(getComputedStyle(lista).getPropertyValue('--alto-renglon'));
    const nuevoAlto = altoReal || ALTO_SUPUESTO;
    const nueva = {
      alto: nuevoAlto,
      primera: Math.floor(lista.scrollTop / nuevoAlto / DE_MAS) * DE_MAS,
      caben: Math.ceil((lista.clientHeight || window.innerHeight) / nuevoAlto),
    };
    setVista((v) =>
      v.alto === nueva.alto && v.primera === nueva.primera && v.caben === nueva.caben ? v : nueva,
    );
  };
  const medirAhora = useRef(medir);
  medirAhora.current = medir;

  useEffect(() => {
    const alCambiar = () => medirAhora.current();
    // En el cuadro que viene: medir ahora acomodaría la página dos veces, con alguien esperando para cobrar.
    const cuadro = requestAnimationFrame(alCambiar);
    window.addEventListener('resize', alCambiar);
    return () => {
      cancelAnimationFrame(cuadro);
      window.removeEventListener('resize', alCambiar);
    };
  }, []);

  useEffect(() => {
    const lista = recuadro.current;
    // Al principio de una lista que nadie movió no hay nada que preguntar.
    if ((marcado === 0 && !bajada.current) || !lista?.clientHeight) return;
    const arriba = Math.floor(marcado / columnas) * alto;
    if (arriba < lista.scrollTop) lista.scrollTop = arriba;
    else if (arriba + alto > lista.scrollTop + lista.clientHeight) {
      lista.scrollTop = arriba + alto - lista.clientHeight;
    }
  }, [marcado, columnas, alto]);

  const claveVista = useRef(clave);
  useEffect(() => {
    if (claveVista.current === clave) return;
    claveVista.current = clave;
    if (bajada.current && recuadro.current) recuadro.current.scrollTop = 0;
  }, [clave]);

  const filas = Math.ceil(total / columnas);
  const desde = Math.max(0, Math.min(primera - DE_MAS, filas - caben));
  // Mientras nadie la desplaza sobra con menos: buscar dibuja la lista en cada letra.
  const hasta = Math.min(filas, primera + caben + (primera > 0 ? 2 : 1) * DE_MAS);
  return {
    recuadro,
    desde: desde * columnas,
    hasta: Math.min(total, hasta * columnas),
    antes: desde * alto,
    despues: (filas - hasta) * alto,
    alDesplazar: medir,
  };
}
