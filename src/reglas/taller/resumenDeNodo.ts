/*
 * Writes the one-line summary of a node: what a sheet holds, which period a common report covers,
 * or how much a folder contains.
 */
import { contarCon } from '../../base/texto.ts';
import { contarElementos } from './arbol.ts';
import { resolverPeriodoTaller } from './periodos.ts';
import type { Lienzo, NodoTaller, TipoElemento } from './tipos.ts';

/** Cómo se cuenta cada clase de elemento; una lista también es una tabla para quien la lee. */
const CUENTAS: readonly [tipos: readonly TipoElemento[], uno: string, varios: string][] = [
  [['grafica'], 'gráfica', 'gráficas'],
  [['tabla', 'lista'], 'tabla', 'tablas'],
  [['cifras'], 'cifras', 'cifras'],
  [['texto'], 'texto', 'textos'],
  [['pieza'], 'cuadro', 'cuadros'],
];

/**
 * Both defaults matter: a sheet without a canvas, or a canvas without elements, reads as empty
 * instead of failing.
 */
function deHoja({ elementos = [] }: Partial<Lienzo> = {}): string {
  // The order of `CUENTAS` sets the order of the text. One 'tabla' and one 'lista' share an entry,
  // so they count as 2, and kinds with none are dropped.
  const partes = CUENTAS.flatMap(([tipos, uno, varios]) => {
    const cuantos = elementos.filter(({ tipo }) => tipos.includes(tipo)).length;
    return cuantos ? contarCon(cuantos, uno, varios) : [];
  });
  return partes.join(' · ') || 'Hoja vacía';
}

/** Qué lleva, en un renglón. */
export function resumenDeNodo(nodo: NodoTaller, ahora: Date): string {
  // Sheets and common reports return early, so the code below can rely on `hijos`.
  if (nodo.tipo === 'pieza') return deHoja(nodo.lienzo);
  if (nodo.tipo === 'comun')
    return `Del reporte común · ${resolverPeriodoTaller(nodo.periodo, ahora)?.nombre ?? ''}`;
  const elementos = contarElementos(nodo);
  // `hijos.length` counts direct children. The element count is left out when it is zero.
  return `Carpeta · ${nodo.hijos.length} dentro${elementos ? ` · ${contarCon(elementos, 'elemento', 'elementos')}` : ''}`;
}
