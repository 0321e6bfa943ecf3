/** Dónde escucha la nube local: la base de datos, la identidad de los equipos y las funciones. */
export interface PuertosNube {
  base: number;
  identidad: number;
  funciones: number;
}

export const PUERTOS_NUBE: PuertosNube = { base: 8080, identidad: 9099, funciones: 5001 };

/** "8080-9099-5001": la forma en que los puertos viajan en la dirección de la página. */
export const escribirPuertos = (p: PuertosNube): string => `${p.base}-${p.identidad}-${p.funciones}`;

/** Los puertos escritos con `escribirPuertos`; null si falta alguno o no existe. */
export function leerPuertos(texto: string | null | undefined): PuertosNube | null {
  const numeros = (texto ?? '').split('-').map(Number);
  const [base = 0, identidad = 0, funciones = 0] = numeros;
  const sirve = numeros.length === 3 && numeros.every((n) => Number.isInteger(n) && n > 0 && n < 65_536);
  return sirve ? { base, identidad, funciones } : null;
}
