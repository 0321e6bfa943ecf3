/*
 * Applies a list of changes to a document's fields, in order, so a later change sees what an
 * earlier one left. Each turn reads the value at its path, calculates the new one and puts it into
 * a copy, so the caller's fields stay as they were.
 */
import {
  aDoble,
  type Campos,
  conCampo,
  iguales,
  leerCampo,
  NULO,
  numeroDe,
  partirRuta,
  type Valor,
} from './valores.ts';

/** Cambios que la base calcula sobre lo que ya tiene: sumar, unir a una lista, poner la hora. */
export interface Transformacion {
  fieldPath: string;
  setToServerValue?: 'REQUEST_TIME';
  increment?: Valor;
  appendMissingElements?: { values?: Valor[] };
  removeAllFromArray?: { values?: Valor[] };
}

/** Devuelve los campos ya cambiados y lo que la página espera saber de cada cambio. */
export function transformar(campos: Campos, lista: Transformacion[], hora: string) {
  const resultados: Valor[] = [];
  for (const una of lista) {
    const ruta = partirRuta(una.fieldPath);
    const [valor, resultado] = calcular(una, leerCampo(campos, ruta), hora);
    campos = conCampo(campos, ruta, valor);
    // One result per change, in the same order as the list.
    resultados.push(resultado);
  }
  return { campos, resultados };
}

function calcular(una: Transformacion, actual: Valor | undefined, hora: string): [Valor, Valor] {
  if (una.increment) {
    const suma = sumar(actual, una.increment);
    return [suma, suma];
  }
  if (una.appendMissingElements || una.removeAllFromArray) {
    const lista = actual && 'arrayValue' in actual ? (actual.arrayValue.values ?? []) : [];
    const values = una.appendMissingElements
      ? unir(lista, una.appendMissingElements.values ?? [])
      : lista.filter((v) => !una.removeAllFromArray?.values?.some((quitar) => iguales(v, quitar)));
    // A list change answers null, not the resulting list.
    return [{ arrayValue: { values } }, NULO];
  }
  return [{ timestampValue: hora }, { timestampValue: hora }];
}

function unir(lista: Valor[], nuevos: Valor[]): Valor[] {
  const todos = [...lista];
  // Compares against the growing list, so repeats among the new ones also enter once: [1] with [2,
  // 2] gives [1, 2].
  for (const nuevo of nuevos) if (!todos.some((valor) => iguales(valor, nuevo))) todos.push(nuevo);
  return todos;
}

function sumar(actual: Valor | undefined, cuanto: Valor): Valor {
  const esNumero = actual && ('integerValue' in actual || 'doubleValue' in actual);
  // A missing or non-numeric value is replaced by the increment itself.
  if (!esNumero) return cuanto;
  const suma = numeroDe(actual) + numeroDe(cuanto);
  // The sum stays an integer only if both sides are: 5 and 2 give "7", while 5 and 0.5 give the
  // double 5.5.
  const enteros = 'integerValue' in actual && 'integerValue' in cuanto;
  return enteros ? { integerValue: String(suma) } : aDoble(suma);
}
