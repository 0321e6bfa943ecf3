/**
 * Un valor que se calcula de otros y solo se rehace cuando alguno cambia de identidad. Nadie lo calcula
 * hasta que alguien lo lee.
 */
export function derivar<E extends readonly unknown[], F extends (...entradas: [...E]) => unknown>(
  entradas: () => readonly [...E],
  calcular: F,
): () => ReturnType<F> {
  let previas: readonly unknown[] | null = null;
  let resultado: ReturnType<F>;
  return () => {
    const actuales = entradas();
    if (!previas || actuales.some((entrada, i) => entrada !== (previas as readonly unknown[])[i])) {
      resultado = calcular(...([...actuales] as [...E])) as ReturnType<F>;
      previas = actuales;
    }
    return resultado;
  };
}

// biome-ignore lint/suspicious/noExplicitAny: cualquier función sirve; su tipo exacto se conserva.
export type Funcion = (...argumentos: any[]) => unknown;

export interface Consulta<F extends Funcion> {
  (...argumentos: Parameters<F>): ReturnType<F>;
  entradas(): readonly unknown[];
}

/**
 * Una función que lee. Publicada, cambia de identidad cuando cambia lo que lee y solo entonces: las
 * pantallas vuelven a calcular por eso.
 */
export const consulta = <F extends Funcion>(entradas: () => readonly unknown[], leer: F): Consulta<F> =>
  Object.assign((...argumentos: Parameters<F>) => leer(...argumentos) as ReturnType<F>, { entradas });
