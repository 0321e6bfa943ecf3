/** Cuentas de una lista larga que no se rehacen completas cuando cambia uno de sus registros. */

/** Los lugares con otro registro de lo mismo; null si los registros se movieron. */
export function lugaresQueCambiaron<T>(
  antes: readonly T[],
  ahora: readonly T[],
  clave: (uno: T) => string,
): Set<number> | null {
  if (antes.length !== ahora.length) return null;
  const lugares = new Set<number>();
  for (let i = 0; i < ahora.length; i++) {
    if (antes[i] === ahora[i]) continue;
    if (clave(antes[i]!) !== clave(ahora[i]!)) return null;
    lugares.add(i);
  }
  return lugares;
}

const porId = ({ id }: { id: string }) => id;

/** Registros que se leen de corrido: un rato corto, también en una computadora lenta. */
const TANDA = 200;

/**
 * Suma de cada registro varias cifras a la vez. Van en enteros: quitar lo de antes y poner lo nuevo da lo exacto. Una
 * lista nueva se lee por tandas, para quien no quiera detener la página.
 */
export function sumasAlDia<T extends { id: string }>(cifrasDe: (uno: T) => readonly number[]) {
  let previa: readonly T[] = [];
  let ultimas: readonly number[] = [];
  return function* (lista: readonly T[]): Generator<void, readonly number[]> {
    const antes = previa;
    const lugares = lugaresQueCambiaron(antes, lista, porId);
    if (lugares?.size === 0) return ultimas;
    const sumas = lugares ? [...ultimas] : [];
    const agregar = (uno: T, signo: 1 | -1) =>
      cifrasDe(uno).forEach((cifra, i) => {
        sumas[i] = (sumas[i] ?? 0) + signo * cifra;
      });
    let leidos = 0;
    for (const i of lugares ?? lista.keys()) {
      if (lugares) agregar(antes[i]!, -1);
      agregar(lista[i]!, 1);
      if (++leidos % TANDA === 0) yield;
    }
    previa = lista;
    ultimas = sumas;
    return sumas;
  };
}

/**
 * Los ids de los que cumplen. Es el mismo conjunto mientras sean los mismos: quien depende de él no se rehace. También
 * se lee por tandas.
 */
export function conjuntoAlDia<T extends { id: string }>(cumple: (uno: T) => boolean) {
  let previa: readonly T[] = [];
  let ultimos: ReadonlySet<string> = new Set();
  return function* (lista: readonly T[]): Generator<void, ReadonlySet<string>> {
    const lugares = lugaresQueCambiaron(previa, lista, porId);
    const ids = new Set(lugares ? ultimos : []);
    let leidos = 0;
    let otros = !lugares;
    for (const i of lugares ?? lista.keys()) {
      const uno = lista[i]!;
      if (cumple(uno) !== ids.has(uno.id)) {
        otros = true;
        if (!ids.delete(uno.id)) ids.add(uno.id);
      }
      if (++leidos % TANDA === 0) yield;
    }
    previa = lista;
    if (otros) ultimos = ids;
    return ultimos;
  };
}

/** Lo que dio la última vez, mientras le pregunten lo mismo: lo que cuesta hacer sirve de una visita a otra. */
export function recordarUltima<E extends readonly unknown[], R>(
  hacer: (...entradas: E) => R,
): (...entradas: E) => R {
  let ultima: { entradas: E; resultado: R } | null = null;
  return (...entradas) => {
    if (!ultima?.entradas.every((entrada, i) => entrada === entradas[i]))
      ultima = { entradas, resultado: hacer(...entradas) };
    return ultima.resultado;
  };
}
