/** Sorteos que salen iguales en toda computadora con la misma semilla. Cada uno gasta un solo número. */
export interface Azar {
  /** De 0 a 1, sin llegar a 1. */
  numero: () => number;
  uniforme: (a: number, b: number) => number;
  /** Entero de `a` a `b`, los dos incluidos. */
  entero: (a: number, b: number) => number;
  elemento: <T>(lista: readonly T[]) => T;
}

export function crearAzar(semilla: number): Azar {
  let estado = semilla >>> 0;
  const numero = () => {
    estado = (estado + 0x6d2b79f5) >>> 0;
    let a = estado;
    a = Math.imul(a ^ (a >>> 15), a | 1);
    a ^= a + Math.imul(a ^ (a >>> 7), a | 61);
    return ((a ^ (a >>> 14)) >>> 0) / 2 ** 32;
  };
  const uniforme = (a: number, b: number) => a + numero() * (b - a);
  return {
    numero,
    uniforme,
    entero: (a, b) => Math.floor(uniforme(a, b + 1)),
    elemento: (lista) => lista[Math.floor(numero() * lista.length)]!,
  };
}

/** La semilla de un día: 15 de marzo de 2026 → 20260315. */
export const semillaDelDia = (dia: Date): number =>
  dia.getFullYear() * 10_000 + (dia.getMonth() + 1) * 100 + dia.getDate();

/**
 * Revuelve por inserción, con un número por comparación. El orden de la plataforma no sirve: cada
 * motor compara distintas parejas y la historia cambiaría de una computadora a otra.
 */
export function revolver<T>(lista: readonly T[], azar: Azar): T[] {
  const revuelta: T[] = [];
  for (const elemento of lista) {
    let lugar = revuelta.length;
    while (lugar > 0 && azar.numero() < 0.5) lugar--;
    revuelta.splice(lugar, 0, elemento);
  }
  return revuelta;
}
