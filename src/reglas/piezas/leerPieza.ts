/** Los campos de una pieza los escribe también el asistente: aquí se leen sin confiar en ellos. */

/** El número que haya, también escrito como texto; lo que no es un número vale 0. */
export function leerCifra(valor: unknown): number {
  const n = typeof valor === 'symbol' ? 0 : Number(valor);
  return Number.isFinite(n) ? n : 0;
}

/** Cuántos renglones se pidieron. */
export const leerLimite = (limite: unknown, porDefecto: number): number =>
  limite === null || limite === undefined ? porDefecto : Math.max(0, Math.trunc(leerCifra(limite)));

/** Lo que una pieza necesita para calcularse. Si falta, quien la calcula lo dice en su lugar. */
export function exigir<T>(valor: T | null | undefined, que: string): T {
  if (valor === null || valor === undefined) throw new Error(`a la pieza le falta ${que}`);
  return valor;
}
