import type { Documento } from './almacen.ts';
import { claseDe, comparar, iguales, leerCampo, partirRuta, type Valor } from './valores.ts';

interface FiltroDeCampo {
  field: { fieldPath: string };
  op: string;
  value: Valor;
}

/** Los filtros de una consulta como los manda la página. */
export interface Filtro {
  fieldFilter?: FiltroDeCampo;
  unaryFilter?: { field: { fieldPath: string }; op: string };
  compositeFilter?: { op: string; filters: Filtro[] };
}

export type Casa = (documento: Documento) => boolean;

/** El orden y el límite los pone la página, que vuelve a ordenar lo que recibe. */
export function prepararFiltro(filtro: Filtro | undefined): Casa {
  if (!filtro) return () => true;
  if (filtro.compositeFilter) {
    const partes = filtro.compositeFilter.filters.map(prepararFiltro);
    return filtro.compositeFilter.op === 'OR'
      ? (d) => partes.some((casa) => casa(d))
      : (d) => partes.every((casa) => casa(d));
  }
  const { field, op, value } = filtro.fieldFilter ?? comoFiltroDeCampo(filtro);
  const ruta = partirRuta(field.fieldPath);
  const cumple = OPERACIONES[op];
  if (!cumple) throw new Error(`La nube local no conoce la comparación ${op}.`);
  const casa = (documento: Documento) => {
    const valor = leerCampo(documento.campos, ruta);
    return valor !== undefined && cumple(valor, value);
  };
  return casa;
}

function comoFiltroDeCampo({ unaryFilter }: Filtro): FiltroDeCampo {
  const esNulo = unaryFilter?.op === 'IS_NULL' || unaryFilter?.op === 'IS_NOT_NULL';
  return {
    field: unaryFilter!.field,
    op: unaryFilter!.op.includes('NOT') ? 'NOT_EQUAL' : 'EQUAL',
    value: esNulo ? { nullValue: null } : { doubleValue: 'NaN' },
  };
}

const listaDe = (valor: Valor): Valor[] => ('arrayValue' in valor ? (valor.arrayValue.values ?? []) : []);
const esta = (lista: Valor[], valor: Valor) => lista.some((uno) => iguales(uno, valor));
const esNulo = (valor: Valor) => 'nullValue' in valor;

// Mayor y menor solo comparan valores de la misma clase: un texto no es mayor que una fecha.
const delMismoTipo = (cumple: (orden: number) => boolean) => (a: Valor, b: Valor) =>
  claseDe(a) === claseDe(b) && cumple(comparar(a, b));

const OPERACIONES: Record<string, (valor: Valor, pedido: Valor) => boolean> = {
  EQUAL: iguales,
  NOT_EQUAL: (a, b) => !iguales(a, b) && !esNulo(a),
  LESS_THAN: delMismoTipo((orden) => orden < 0),
  LESS_THAN_OR_EQUAL: delMismoTipo((orden) => orden <= 0),
  GREATER_THAN: delMismoTipo((orden) => orden > 0),
  GREATER_THAN_OR_EQUAL: delMismoTipo((orden) => orden >= 0),
  IN: (a, b) => esta(listaDe(b), a),
  NOT_IN: (a, b) => !esta(listaDe(b), a) && !esNulo(a),
  ARRAY_CONTAINS: (a, b) => esta(listaDe(a), b),
  ARRAY_CONTAINS_ANY: (a, b) => listaDe(b).some((uno) => esta(listaDe(a), uno)),
};
