import { NUMEROS_EN_PALABRAS, SUSTANTIVOS_CON_ARTICULO } from './numerosEnPalabras.datos.ts';

/** Un número dicho con una o varias palabras seguidas. */
export interface NumeroEnPalabras {
  total: number;
  /** Lo que vale cada palabra y lo que se llevaba al llegar a ella: "dos mil" pasa por 2 y por 1000. */
  parciales: number[];
  /** Dónde están su primera y su última palabra. */
  desde: number;
  hasta: number;
}

/** Lo que puede seguir dentro del mismo número: "doce cincuenta" son dos, y "doscientos cincuenta", uno. */
const cabeDespues = (valor: number, previo: number): boolean => {
  if (valor === 1000) return previo < 1000;
  if (previo >= 100) return valor < (previo === 1000 ? 1000 : 100);
  return previo >= 20 && previo % 10 === 0 && valor < 10;
};

const esArticulo = (palabra: string, siguiente = ''): boolean =>
  ['un', 'una', 'uno'].includes(palabra) && SUSTANTIVOS_CON_ARTICULO.has(siguiente);

/** Los números que se dicen en unas palabras que ya están en minúsculas y sin acentos. */
export function numerosEnPalabras(palabras: readonly string[]): NumeroEnPalabras[] {
  const numeros: NumeroEnPalabras[] = [];
  let actual: NumeroEnPalabras | null = null;
  let previo = 0;
  for (const [i, palabra] of palabras.entries()) {
    if (palabra === 'y' && actual) continue;
    const valor = esArticulo(palabra, palabras[i + 1]) ? undefined : NUMEROS_EN_PALABRAS.get(palabra);
    if (valor === undefined) {
      actual = null;
      continue;
    }
    if (actual && cabeDespues(valor, previo))
      actual.total = valor === 1000 ? actual.total * 1000 : actual.total + valor;
    else {
      actual = { total: valor, parciales: [], desde: i, hasta: i };
      numeros.push(actual);
    }
    actual.parciales.push(valor, actual.total);
    actual.hasta = i;
    previo = valor;
  }
  return numeros;
}
