import { useCallback, useDeferredValue, useEffect, useMemo, useRef, useState } from 'react';
import { lugaresQueCambiaron } from '../../../base/alDia.ts';
import { type OpcionDeOrden, ordenarSegun } from '../../../base/orden.ts';
import { normalizarTexto } from '../../../base/texto.ts';
import { enTiempoLibre } from '../../../state/enTiempoLibre.ts';
import type { CriterioDeOrden } from '../controles/SelectorDeOrden.tsx';
import type { OrdenDeTabla } from './Tabla.tsx';

/** Sirve igual para los chips de la barra y para los encabezados de la tabla. */
export type OrdenDeLista<Fila> = CriterioDeOrden<string> & OpcionDeOrden<Fila>;

export interface FiltroDeLista<Fila> {
  id: string;
  label: string;
  pasa: (fila: Fila) => boolean;
}

export interface OpcionesDeLista<Fila> {
  clave: (fila: Fila) => string;
  /**
   * En qué se busca: nombre, código, teléfono. Sale solo de la fila: se arma una vez para cada una. Sin él, lo escrito
   * no quita filas: busca quien tiene reglas propias.
   */
  texto?: (fila: Fila) => readonly (string | null | undefined)[];
  ordenes?: readonly OrdenDeLista<Fila>[];
  /** Con el que empieza; sin él, como vengan. */
  orden?: OrdenDeTabla;
  /** El primero es con el que empieza. */
  filtros?: readonly FiltroDeLista<Fila>[];
}

export interface Lista<Fila> {
  /** Las que se ven, ya en orden. */
  filas: readonly Fila[];
  /** Cuántas hay sin buscar ni filtrar. */
  total: number;
  texto: string;
  buscar: (texto: string) => void;
  /** Hay algo escrito. */
  buscando: boolean;
  /** La única que queda con lo escrito, aunque la lista todavía no lo alcance. */
  unica: () => Fila | null;
  ordenes: readonly OrdenDeLista<Fila>[];
  orden: OrdenDeTabla | null;
  ordenar: (orden: OrdenDeTabla) => void;
  filtros: readonly FiltroDeLista<Fila>[];
  filtro: string | null;
  filtrar: (id: string) => void;
  /** Llega a una fila: si lo escrito o el filtro la esconden, los quita. */
  llegar: (clave: string) => void;
  /** Para la `Tabla`: `<Tabla {...lista.tabla} columnas={…} />`. */
  tabla: {
    filas: readonly Fila[];
    clave: (fila: Fila) => string;
    llegada: string | null;
    orden: OrdenDeTabla | null;
    alOrdenar: (id: string) => void;
  };
}

const NINGUNO: readonly never[] = [];

/**
 * Lo que hace cualquier lista: buscar, ordenar, filtrar y llegar a una fila. `ordenes` y `filtros` son constantes
 * o van en `useMemo`: si cambian, la lista se vuelve a ordenar.
 */
export function useLista<Fila extends object>(
  todas: readonly Fila[],
  { clave, texto: textoDe, ordenes = NINGUNO, orden: primerOrden, filtros = NINGUNO }: OpcionesDeLista<Fila>,
): Lista<Fila> {
  const [texto, buscar] = useState('');
  const [orden, ordenar] = useState<OrdenDeTabla | null>(primerOrden ?? null);
  const [filtro, filtrar] = useState<string | null>(filtros[0]?.id ?? null);
  const [llegada, setLlegada] = useState<string | null>(null);
  const coincide = useCoincidencia(todas, textoDe);

  // Lo que se teclea se ve al momento; las filas lo alcanzan.
  const buscado = normalizarTexto(useDeferredValue(textoDe ? texto : ''));
  const ordenadas = useAlDia(todas, clave, [ordenes, orden], () => {
    const valor = orden && ordenes.find(({ id }) => id === orden.id)?.valor;
    return {
      hacer: () => (orden ? ordenarSegun(todas, ordenes, orden.id, orden.desc) : todas),
      siguenIgual: (antes, ahora) => !valor || valor(antes) === valor(ahora),
    };
  });
  const pasa = filtros.find(({ id }) => id === filtro)?.pasa;
  const halladas = useRef({ buscado: '', filas: NINGUNO as readonly Fila[] });
  const quedaCon = (escrito: string) => {
    const { buscado: antes, filas: deAntes } = halladas.current;
    let claves: Set<string> | undefined;
    /** Lo que se encontró y se le cambió el nombre sigue a la vista hasta que se busque otra cosa. */
    const yaEstaba = (fila: Fila): boolean => {
      if (antes !== escrito) return false;
      claves ??= new Set(deAntes.map(clave));
      return claves.has(clave(fila));
    };
    return (fila: Fila) => (!pasa || pasa(fila)) && (!escrito || coincide(fila, escrito) || yaEstaba(fila));
  };
  const filas = useAlDia(ordenadas, clave, [filtros, filtro, buscado, coincide], () => {
    const queda = quedaCon(buscado);
    return {
      hacer: () => (pasa || buscado ? ordenadas.filter(queda) : ordenadas),
      siguenIgual: (antes, ahora) => queda(antes) === queda(ahora),
    };
  });

  useEffect(() => {
    halladas.current = { buscado, filas };
  });
  // Diría que no existe lo que solo está fuera del filtro.
  const primero = filtros[0]?.id ?? null;
  if (buscado && filas.length === 0 && filtro !== primero && todas.some((fila) => coincide(fila, buscado)))
    filtrar(primero);

  const alOrdenar = (id: string) => {
    // Las cifras empiezan por la mayor; los nombres, por la A.
    const primera = todas[0] && ordenes.find((criterio) => criterio.id === id)?.valor(todas[0]);
    ordenar({ id, desc: orden?.id === id ? !orden.desc : typeof primera === 'number' });
  };
  return {
    filas,
    total: todas.length,
    texto,
    buscar,
    buscando: texto.trim() !== '',
    unica: () => {
      const escrito = normalizarTexto(textoDe ? texto : '');
      const quedan = escrito === buscado ? filas : ordenadas.filter(quedaCon(escrito));
      return quedan.length === 1 ? quedan[0]! : null;
    },
    ordenes,
    orden,
    ordenar,
    filtros,
    filtro,
    filtrar,
    llegar: (buscada) => {
      if (!filas.some((fila) => clave(fila) === buscada)) {
        buscar('');
        filtrar(primero);
      }
      setLlegada(buscada);
    },
    tabla: { filas, clave, llegada, orden, alOrdenar },
  };
}

interface ComoSeHace<Fila> {
  hacer: () => readonly Fila[];
  /** Si la fila nueva va donde iba la de antes. */
  siguenIgual: (antes: Fila, ahora: Fila) => boolean;
}

/** Más que estas se hacen de nuevo: buscarles su lugar una por una saldría más caro. */
const POCAS = 20;

/**
 * Una lista que sale de otra. Guardar el precio de un producto no ordena ni busca otra vez entre miles: si todo sigue
 * en su lugar, solo entra la fila nueva donde estaba la de antes.
 */
function useAlDia<Fila>(
  base: readonly Fila[],
  clave: (fila: Fila) => string,
  entradas: readonly unknown[],
  comoSeHace: () => ComoSeHace<Fila>,
): readonly Fila[] {
  const previa = useRef<{ base: readonly Fila[]; entradas: readonly unknown[]; lista: readonly Fila[] }>(
    null,
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: `entradas` es todo lo que lee `comoSeHace`
  const lista = useMemo(() => {
    const { hacer, siguenIgual } = comoSeHace();
    const antes = previa.current;
    if (!antes || entradas.some((entrada, i) => entrada !== antes.entradas[i])) return hacer();
    const lugares = lugaresQueCambiaron(antes.base, base, clave);
    if (!lugares || lugares.size > POCAS) return hacer();
    const nueva = [...antes.lista];
    for (const i of lugares) {
      const [vieja, actual] = [antes.base[i]!, base[i]!];
      if (!siguenIgual(vieja, actual)) return hacer();
      const lugar = nueva.indexOf(vieja);
      if (lugar >= 0) nueva[lugar] = actual;
    }
    return nueva;
  }, [base, ...entradas]);
  useEffect(() => {
    previa.current = { base, entradas, lista };
  });
  return lista;
}

/** Filas que se preparan de una vez mientras nadie usa la página. */
const FILAS_POR_RATO = 500;

/** Si una fila tiene lo buscado. Los acentos se quitan una vez por fila y antes de la primera tecla. */
function useCoincidencia<Fila extends object>(
  todas: readonly Fila[],
  textoDe: OpcionesDeLista<Fila>['texto'],
) {
  const ultimo = useRef(textoDe);
  ultimo.current = textoDe;
  const [listos] = useState(() => new WeakMap<Fila, string>());
  const preparar = useCallback(
    (fila: Fila): string => {
      const guardado = listos.get(fila);
      if (guardado !== undefined) return guardado;
      // Parte por parte: lo buscado no empieza en el nombre y termina en el código.
      const partes = ultimo.current?.(fila) ?? [];
      const texto = partes.map((parte) => normalizarTexto(parte ?? '')).join('\n');
      listos.set(fila, texto);
      return texto;
    },
    [listos],
  );
  const seBusca = textoDe !== undefined;
  useEffect(() => {
    if (!seBusca || todas.length <= FILAS_POR_RATO) return;
    let hechas = 0;
    let cancelar = () => {};
    const seguir = () => {
      for (const fila of todas.slice(hechas, hechas + FILAS_POR_RATO)) preparar(fila);
      hechas += FILAS_POR_RATO;
      if (hechas < todas.length) cancelar = enTiempoLibre(seguir);
    };
    cancelar = enTiempoLibre(seguir);
    return () => cancelar();
  }, [todas, seBusca, preparar]);
  return useCallback((fila: Fila, buscado: string) => preparar(fila).includes(buscado), [preparar]);
}
