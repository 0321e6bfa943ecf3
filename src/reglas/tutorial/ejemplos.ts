/** Los registros de ejemplo que un tutorial pone sobre los de la tienda: se ven, pero nunca se guardan. */

/** Con esto empieza el id de todo registro de ejemplo. */
export const PREFIJO_EJEMPLO = 'tut-sim-';

const esIdDeEjemplo = (valor: unknown): boolean =>
  typeof valor === 'string' && valor.startsWith(PREFIJO_EJEMPLO);

export function esEjemplo(registro: unknown): boolean {
  if (typeof registro !== 'object' || registro === null) return false;
  const { simulado, id } = registro as { simulado?: unknown; id?: unknown };
  return simulado === true || esIdDeEjemplo(id);
}

/** Lo que se mira dentro de un valor: los registros de la tienda no son más hondos. */
const NIVELES = 4;

/** Si en alguna parte de lo que recibe una acción viene un dato de ejemplo. */
export function tieneEjemplo(valor: unknown, niveles = NIVELES): boolean {
  if (typeof valor !== 'object' || valor === null) return esIdDeEjemplo(valor);
  if ((valor as { simulado?: unknown }).simulado === true) return true;
  return niveles > 0 && Object.values(valor).some((interior) => tieneEjemplo(interior, niveles - 1));
}

export const juntarConEjemplos = <T>(lista: readonly T[], ejemplos: readonly T[]): readonly T[] =>
  ejemplos.length > 0 ? [...lista, ...ejemplos] : lista;

/** La lista sin sus ejemplos; si no trae, la misma. Lo que no es lista pasa igual. */
export const quitarEjemplosDeLista = <T>(lista: T): T =>
  Array.isArray(lista) && lista.some(esEjemplo) ? (lista.filter((r) => !esEjemplo(r)) as T) : lista;

/** El mismo guardado, pero lo que recibe (un valor o cómo cambiarlo) llega sin ejemplos. */
export const sinEjemplos =
  <T>(poner: (cambio: (anterior: T) => T) => void) =>
  (nuevo: T | ((anterior: T) => T)): void =>
    poner((anterior) =>
      quitarEjemplosDeLista(typeof nuevo === 'function' ? (nuevo as (anterior: T) => T)(anterior) : nuevo),
    );
