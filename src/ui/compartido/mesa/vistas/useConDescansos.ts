import { useEffect, useReducer, useRef } from 'react';
import { conDescansos, enSeguida } from '../../../../state/conDescansos.ts';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import { crearCola } from '../../../componentes/grafica/colaDeDibujo.ts';
import { useCalculoDeTienda } from './useCalculoDeTienda.ts';

export type Trabajo<T> = Iterator<unknown, T>;

/** Los resultados van envueltos: también null puede serlo. */
interface Hecho<T> {
  datos: T;
}

/**
 * Termina un trabajo sin detener la página; null mientras tanto. Lo corto queda listo al dibujar. Con otro `trabajo`
 * empieza de nuevo. `loEsperan`: falta para ver lo principal, y no aguarda a que la página descanse.
 */
export function useConDescansos<T>(trabajo: Trabajo<T>, loEsperan = false): Hecho<T> | null {
  const [, repintar] = useReducer((veces: number) => veces + 1, 0);
  const actual = useRef<{ trabajo: Trabajo<T>; hecho: Hecho<T> | null }>(null);
  if (actual.current?.trabajo !== trabajo) actual.current = { trabajo, hecho: adelantar(trabajo) };
  const calculo = actual.current;

  useEffect(() => {
    if (calculo.hecho) return;
    let vigente = true;
    const terminar = async () => {
      if (!vigente) return;
      const datos = await conDescansos(calculo.trabajo, () => vigente, loEsperan ? enSeguida : undefined);
      if (!vigente) return;
      calculo.hecho = { datos: datos as T };
      repintar();
    };
    void (loEsperan ? terminar() : encolar(terminar));
    return () => {
      vigente = false;
    };
  }, [calculo, loEsperan]);
  return calculo.hecho;
}

/**
 * Una cuenta larga hecha con la tienda, o null la primera vez que tarda. Si la tienda cambia se hace otra vez, y
 * mientras se sigue viendo la de antes; con otro `pedido` no, porque diría otra cosa.
 */
export function useCalculoConDescansos<T>(
  pedido: string,
  calcular: (tienda: ValorTienda) => Trabajo<T>,
): T | null {
  const hecho = useConDescansos(useCalculoDeTienda(pedido, calcular));
  const ultimo = useRef<Hecho<T> & { pedido: string }>(null);
  if (hecho) ultimo.current = { ...hecho, pedido };
  return ultimo.current?.pedido === pedido ? ultimo.current.datos : null;
}

const encolar = crearCola();

/** Lo que se calcula, entre todos, mientras se dibuja. En una tienda chica alcanza para no esperar. */
const AL_DIBUJAR_MS = 8;
let usado = 0;

function adelantar<T>(trabajo: Trabajo<T>): Hecho<T> | null {
  if (usado === 0) {
    queueMicrotask(() => {
      usado = 0;
    });
  }
  const inicio = performance.now() - usado;
  let hecho: Hecho<T> | null = null;
  while (!hecho && usado < AL_DIBUJAR_MS) {
    const paso = trabajo.next();
    if (paso.done) hecho = { datos: paso.value };
    usado = performance.now() - inicio;
  }
  return hecho;
}
