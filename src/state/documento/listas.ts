import { iguales } from '../../base/iguales.ts';

export interface ConId {
  id: string;
}

export interface Cambio<T = unknown> {
  id: string;
  /** Sin valor: el documento se borra. */
  valor?: T;
  antes?: T;
}

export interface ComparacionDeListas<T> {
  cambios: Cambio<T>[];
  /** Dónde quedaron los registros nuevos cuando los demás siguen en su lugar; null si hay que revisar todo. */
  nuevos: { desde: number; hasta: number } | null;
}

/**
 * Las dos maneras en que casi siempre cambia una lista. Recuerdan en qué difiere de la anterior, para que el
 * repositorio no tenga que recorrer cien mil ventas por cada una que se cobra.
 */
const conocidas = new WeakMap<readonly ConId[], ComparacionDeListas<ConId> & { previa: Previa }>();
/** Sin retenerla: cada lista guardaría viva a la anterior, y esa a la suya, todo el día. */
type Previa = WeakRef<readonly ConId[]>;

/** La lista con esos registros nuevos al frente. */
export function alFrente<T extends ConId>(lista: readonly T[], ...nuevos: T[]): T[] {
  const nueva = nuevos.concat(lista);
  conocidas.set(nueva, {
    previa: new WeakRef(lista),
    cambios: nuevos.map((valor) => ({ id: valor.id, valor })),
    nuevos: { desde: 0, hasta: nuevos.length },
  });
  return nueva;
}

/** La lista con los registros de esos lugares cambiados. Un lugar que no existe se salta. */
export function enSuLugar<T extends ConId>(
  lista: readonly T[],
  lugares: Iterable<number>,
  cambio: (registro: T) => T,
): T[] {
  const nueva = lista.slice();
  const cambios = [...lugares].flatMap((lugar) => {
    const antes = lista[lugar];
    if (!antes) return [];
    const valor = cambio(nueva[lugar] as T);
    nueva[lugar] = valor;
    return iguales(antes, valor) ? [] : [{ id: valor.id, valor, antes }];
  });
  conocidas.set(nueva, { previa: new WeakRef(lista), cambios, nuevos: { desde: 0, hasta: 0 } });
  return nueva;
}

export function diferenciaConocida<T extends ConId>(
  previa: readonly T[],
  nueva: readonly T[],
): ComparacionDeListas<T> | null {
  const conocida = conocidas.get(nueva);
  return conocida?.previa.deref() === previa ? (conocida as unknown as ComparacionDeListas<T>) : null;
}
