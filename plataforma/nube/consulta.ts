import type { Documento } from './almacen.ts';
import { Falla } from './comun.ts';
import {
  claseDe,
  comparar,
  iguales,
  leerCampo,
  partirRuta,
  type RutaDeCampo,
  type Valor,
} from './valores.ts';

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

/** Desde o hasta dónde llega una consulta: los valores de su orden, contados antes o después de ellos. */
interface Corte {
  values?: Valor[];
  before?: boolean;
}

export interface Consulta {
  from: { collectionId: string; allDescendants?: boolean }[];
  where?: Filtro;
  orderBy?: { field: { fieldPath: string }; direction?: 'ASCENDING' | 'DESCENDING' }[];
  startAt?: Corte;
  endAt?: Corte;
  offset?: number;
  limit?: number | { value: number };
}

export type Casa = (documento: Documento) => boolean;

/** La ruta del documento cuenta como un campo más; en los valores viaja con el nombre de la base por delante. */
function valorDe({ ruta, campos }: Documento, campo: RutaDeCampo): Valor | undefined {
  return campo[0] === '__name__' ? { referenceValue: ruta } : leerCampo(campos, campo);
}

const sinBase = (valor: Valor): Valor =>
  'referenceValue' in valor
    ? { referenceValue: valor.referenceValue.replace(/^projects\/[^/]+\/databases\/[^/]+\/documents\//, '') }
    : valor;

const filtrosDe = (filtro: Filtro | undefined): Filtro[] =>
  filtro?.compositeFilter ? filtro.compositeFilter.filters.flatMap(filtrosDe) : filtro ? [filtro] : [];

const ES_IGUALDAD = /^(EQUAL|IN|ARRAY_CONTAINS.*|IS_NULL|IS_NAN)$/;

/**
 * La base de internet ordena por cada campo sin que nadie se lo pida, pero no por dos a la vez: esa consulta fallaría
 * allá hasta que alguien creara su índice.
 */
export function exigirIndice({ where, orderBy = [] }: Consulta): void {
  const iguales = new Set<string>();
  const ordenados = new Set(orderBy.map(({ field }) => field.fieldPath));
  for (const { fieldFilter, unaryFilter } of filtrosDe(where)) {
    const { op, field } = (fieldFilter ?? unaryFilter)!;
    (ES_IGUALDAD.test(op) ? iguales : ordenados).add(field.fieldPath);
  }
  ordenados.delete('__name__');
  const otros = [...iguales].filter((campo) => !ordenados.has(campo));
  if (ordenados.size > 1 || (ordenados.size === 1 && otros.length > 0)) {
    const campos = [...otros, ...ordenados].join(', ');
    throw new Falla('FAILED_PRECONDITION', `La consulta necesita un índice de ${campos}.`);
  }
}

/** Lo que cumple una consulta, en su orden y dentro de sus cortes. */
export function consultar(consulta: Consulta, documentos: Iterable<Documento>): Documento[] {
  const { where, orderBy = [], startAt, endAt, offset = 0, limit } = consulta;
  const orden = orderBy.map(({ field, direction }) => ({
    campo: partirRuta(field.fieldPath),
    sentido: direction === 'DESCENDING' ? -1 : 1,
  }));
  const casa = prepararFiltro(where);
  const comparado = (claves: Valor[], otras: Valor[]) => {
    for (const [i, { sentido }] of orden.entries()) {
      const otra = otras[i];
      const resultado = otra ? sentido * comparar(claves[i]!, otra) : 0;
      if (resultado !== 0) return resultado;
    }
    return 0;
  };
  const contra = (claves: Valor[], corte: Corte) => comparado(claves, (corte.values ?? []).map(sinBase));
  const encontrados = [...documentos].filter(casa).flatMap((documento) => {
    const claves = orden.flatMap(({ campo }) => valorDe(documento, campo) ?? []);
    // A quien le falta un campo del orden no tiene lugar en la lista.
    if (claves.length < orden.length) return [];
    if (startAt && contra(claves, startAt) < (startAt.before ? 0 : 1)) return [];
    if (endAt && contra(claves, endAt) > (endAt.before ? -1 : 0)) return [];
    return [{ documento, claves }];
  });
  const tope = typeof limit === 'object' ? limit.value : limit;
  return encontrados
    .sort((a, b) => comparado(a.claves, b.claves))
    .slice(offset, tope === undefined ? undefined : offset + tope)
    .map(({ documento }) => documento);
}

/** El orden y el límite de lo que se escucha los pone la página, que vuelve a ordenar lo que recibe. */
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
  const pedido = sinBase(value);
  return (documento) => {
    const valor = valorDe(documento, ruta);
    return valor !== undefined && cumple(valor, pedido);
  };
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
