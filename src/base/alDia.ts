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

/** Suma de cada registro varias cifras a la vez. Van en enteros: quitar lo de antes y poner lo nuevo da lo exacto. */
export function sumasAlDia<T extends { id: string }>(cifrasDe: (uno: T) => readonly number[]) {
  let previa: readonly T[] = [];
  let sumas: number[] = [];
  const agregar = (uno: T, signo: 1 | -1) =>
    cifrasDe(uno).forEach((cifra, i) => {
      sumas[i] = (sumas[i] ?? 0) + signo * cifra;
    });
  return (lista: readonly T[]): readonly number[] => {
    const lugares = lugaresQueCambiaron(previa, lista, porId);
    if (lugares?.size === 0) return sumas;
    sumas = lugares ? [...sumas] : [];
    if (lugares) {
      for (const i of lugares) {
        agregar(previa[i]!, -1);
        agregar(lista[i]!, 1);
      }
    } else for (const uno of lista) agregar(uno, 1);
    previa = lista;
    return sumas;
  };
}

/** Los ids de los que cumplen. Es el mismo conjunto mientras sean los mismos: quien depende de él no se rehace. */
export function conjuntoAlDia<T extends { id: string }>(cumple: (uno: T) => boolean) {
  let previa: readonly T[] = [];
  let ids: ReadonlySet<string> = new Set();
  return (lista: readonly T[]): ReadonlySet<string> => {
    const lugares = lugaresQueCambiaron(previa, lista, porId);
    previa = lista;
    if (!lugares) {
      ids = new Set(lista.filter(cumple).map(porId));
      return ids;
    }
    const otros = [...lugares].map((i) => lista[i]!).filter((uno) => cumple(uno) !== ids.has(uno.id));
    if (otros.length === 0) return ids;
    const nuevos = new Set(ids);
    for (const { id } of otros) if (!nuevos.delete(id)) nuevos.add(id);
    ids = nuevos;
    return ids;
  };
}
