/** Lo que un campo dice que se escribe en él. `billetes` es cuántos hay, también de monedas. */
export type QueSeEscribe = 'pesos' | 'billetes' | 'porcentaje' | 'cantidad';

export interface TeclaDeCifra {
  signo: string;
  /** La que está en esa tecla: con Shift apretado sin querer, manda un signo. */
  cifra?: string | undefined;
}

const FRACCIONES: Readonly<Record<string, number>> = { '1/2': 0.5, '1/4': 0.25, '3/4': 0.75 };

/**
 * Lo que dice el campo después de esas teclas, desde que estaba vacío. El signo de pesos de adelante no es nada, ni el que
 * va detrás de la cifra; cualquier otro es la cifra de su tecla. La coma separa miles si la siguen tres cifras, y si no, es
 * el punto; detrás de un cero no hay miles: "0,250" son 250 gramos. Un signo que rebotó es uno solo.
 */
export function leerTecleado(teclas: readonly TeclaDeCifra[], conFracciones: boolean): string {
  const escrita = teclas.slice(
    teclas.findIndex(({ signo }) => signo !== '$'),
    teclas.findLastIndex(({ signo }) => !/[$¢%]/.test(signo)) + 1,
  );
  const seLee = (signo: string, i: number): boolean =>
    /[\d.,]/.test(signo) || (i === 0 ? signo === '-' : conFracciones && /[/ ]/.test(signo));
  const texto = escrita
    .map(({ signo, cifra = '' }, i) => (seLee(signo, i) ? signo : cifra))
    .join('')
    .replace(/(\D)\1+/g, '$1')
    .replace(/ ?\/ ?/, '/');
  if (texto.includes('/')) {
    const [, entero = 0, fraccion = ''] = /^(?:(\d+) )?(\d\/\d)$/.exec(texto) ?? [];
    const parte = FRACCIONES[fraccion];
    // Mientras no sea una de las que se piden en una tienda, lo último no dice nada.
    return parte ? String(Number(entero) + parte) : leerTecleado(escrita.slice(0, -1), conFracciones);
  }
  const sinMiles = /^-?0*,/.test(texto) ? texto : texto.replace(/,(?=\d{3})/g, '');
  const [enteros, ...decimales] = sinMiles.replaceAll(' ', '').split(/[.,]/);
  return decimales.length > 0 ? `${enteros}.${decimales.join('')}` : enteros!;
}

/** Lo mismo de un texto que ya está completo: lo pegado, o lo que alguien dijo. */
export const leerCifraEscrita = (texto: string): string =>
  leerTecleado(
    [...texto.trim()].map((signo) => ({ signo })),
    true,
  );
