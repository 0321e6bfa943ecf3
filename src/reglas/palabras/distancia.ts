/** Las faltas que se perdonan en una palabra, según su largo. */
export const toleranciaPorLargo = (palabra: string): number =>
  palabra.length < 4 ? 0 : palabra.length < 7 ? 1 : 2;

/** Se comparan miles de palabras por tecla: los renglones de la cuenta se usan una y otra vez. */
let antepasada: number[] = [];
let anterior: number[] = [];
let actual: number[] = [];

/**
 * Cambios de una letra (poner, quitar, cambiar o voltear dos seguidas) que separan dos textos.
 * Pasado `limite` deja de contar y contesta `limite + 1`.
 */
export function distanciaAcotada(a: string, b: string, limite: number): number {
  if (Math.abs(a.length - b.length) > limite) return limite + 1;
  for (let j = 0; j <= b.length; j++) anterior[j] = j;
  for (let i = 1; i <= a.length; i++) {
    actual[0] = i;
    let menor = i;
    for (let j = 1; j <= b.length; j++) {
      const igual = a[i - 1] === b[j - 1];
      let pasos = Math.min(anterior[j]! + 1, actual[j - 1]! + 1, anterior[j - 1]! + (igual ? 0 : 1));
      const volteadas = i > 1 && j > 1 && a[i - 1] === b[j - 2] && a[i - 2] === b[j - 1];
      if (volteadas) pasos = Math.min(pasos, antepasada[j - 2]! + 1);
      actual[j] = pasos;
      if (pasos < menor) menor = pasos;
    }
    if (menor > limite) return limite + 1;
    [antepasada, anterior, actual] = [anterior, actual, antepasada];
  }
  return anterior[b.length]!;
}
