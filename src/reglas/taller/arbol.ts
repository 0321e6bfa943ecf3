import { nuevoIdTaller } from './crear.ts';
import type { CarpetaTaller, HojaAbierta, NodoTaller } from './tipos.ts';

/**
 * El árbol del PDF: sale en el orden en que se lee. Nada de aquí cambia el árbol que recibe; lo que no se toca se
 * comparte con el nuevo.
 */

type Arbol = readonly NodoTaller[];

export type Lugar = 'antes' | 'despues' | 'dentro';

export interface Ubicacion {
  /** null en el primer nivel. */
  padre: CarpetaTaller | null;
  indice: number;
}

const hijosDe = (nodo: NodoTaller): NodoTaller[] => (nodo.tipo === 'carpeta' ? (nodo.hijos ?? []) : []);

export interface EntradaDeArbol {
  nodo: NodoTaller;
  nivel: number;
}

/** Todos, también lo de las carpetas cerradas. */
export const aplanarArbol = (arbol: Arbol, nivel = 0): EntradaDeArbol[] =>
  arbol.flatMap((nodo) => [{ nodo, nivel }, ...aplanarArbol(hijosDe(nodo), nivel + 1)]);

export const buscarNodo = (arbol: Arbol, id: string): NodoTaller | null =>
  aplanarArbol(arbol).find(({ nodo }) => nodo.id === id)?.nodo ?? null;

export function ubicarNodo(arbol: Arbol, id: string, padre: CarpetaTaller | null = null): Ubicacion | null {
  const indice = arbol.findIndex((nodo) => nodo.id === id);
  if (indice >= 0) return { padre, indice };
  for (const nodo of arbol) {
    const dentro = nodo.tipo === 'carpeta' && ubicarNodo(hijosDe(nodo), id, nodo);
    if (dentro) return dentro;
  }
  return null;
}

export const contieneNodo = (nodo: NodoTaller, id: string): boolean => buscarNodo([nodo], id) !== null;

/** Cambia el nodo por los que diga `cambio`; los demás quedan como estaban. */
function reemplazar(arbol: Arbol, id: string, cambio: (nodo: NodoTaller) => NodoTaller[]): NodoTaller[] {
  if (arbol.some((nodo) => nodo.id === id))
    return arbol.flatMap((nodo) => (nodo.id === id ? cambio(nodo) : [nodo]));
  return arbol.map((nodo) =>
    nodo.tipo === 'carpeta' && contieneNodo(nodo, id)
      ? { ...nodo, hijos: reemplazar(hijosDe(nodo), id, cambio) }
      : nodo,
  );
}

export const quitarNodo = (arbol: Arbol, id: string): [arbol: NodoTaller[], quitado: NodoTaller | null] => [
  reemplazar(arbol, id, () => []),
  buscarNodo(arbol, id),
];

/** Sin destino, o si ya no está, va al final. "Dentro" de una hoja es después de ella. */
export function insertarNodo(
  arbol: Arbol,
  nodo: NodoTaller,
  destino?: string | null,
  donde: Lugar = 'despues',
): NodoTaller[] {
  if (!destino || !buscarNodo(arbol, destino)) return [...arbol, nodo];
  return reemplazar(arbol, destino, (junto) => {
    if (donde === 'dentro' && junto.tipo === 'carpeta')
      return [{ ...junto, abierta: true, hijos: [...hijosDe(junto), nodo] }];
    return donde === 'antes' ? [nodo, junto] : [junto, nodo];
  });
}

/** Una carpeta no se mete en sí misma. */
export function moverNodo(
  arbol: NodoTaller[],
  id: string,
  destino?: string | null,
  donde?: Lugar,
): NodoTaller[] {
  const nodo = buscarNodo(arbol, id);
  if (!nodo || (destino && contieneNodo(nodo, destino))) return arbol;
  return insertarNodo(quitarNodo(arbol, id)[0], nodo, destino, donde);
}

type Cambios = Partial<Omit<CarpetaTaller, 'tipo' | 'id'>> | Record<string, unknown>;

export const actualizarNodo = (
  arbol: Arbol,
  id: string,
  cambios: Cambios | ((nodo: NodoTaller) => Cambios),
): NodoTaller[] =>
  reemplazar(arbol, id, (nodo) => [
    { ...nodo, ...(typeof cambios === 'function' ? cambios(nodo) : cambios) } as NodoTaller,
  ]);

export function copiarConIdsNuevos(nodo: NodoTaller): NodoTaller {
  const copia = structuredClone(nodo);
  if (copia.tipo === 'carpeta')
    return { ...copia, id: nuevoIdTaller('c'), hijos: hijosDe(copia).map(copiarConIdsNuevos) };
  const id = nuevoIdTaller('n');
  if (copia.tipo !== 'pieza') return { ...copia, id };
  const elementos = (copia.lienzo?.elementos ?? []).map((e) => ({ ...e, id: nuevoIdTaller('e') }));
  return { ...copia, id, lienzo: { ...copia.lienzo, elementos } };
}

export const SIN_TITULO = 'Sin título';

export const duplicarNodo = (arbol: Arbol, id: string): NodoTaller[] =>
  reemplazar(arbol, id, (nodo) => [
    nodo,
    { ...copiarConIdsNuevos(nodo), titulo: `${nodo.titulo || SIN_TITULO} (copia)` },
  ]);

export function sacarDeCarpeta(arbol: NodoTaller[], id: string): NodoTaller[] {
  const padre = ubicarNodo(arbol, id)?.padre;
  return padre ? moverNodo(arbol, id, padre.id, 'despues') : arbol;
}

/** Lo que llevaba se queda en su lugar. */
export const deshacerCarpeta = (arbol: Arbol, id: string): NodoTaller[] =>
  reemplazar(arbol, id, (nodo) => (nodo.tipo === 'carpeta' ? hijosDe(nodo) : [nodo]));

export function desplazarNodo(arbol: NodoTaller[], id: string, paso: -1 | 1): NodoTaller[] {
  const lugar = ubicarNodo(arbol, id);
  const vecino = lugar && (lugar.padre ? hijosDe(lugar.padre) : arbol)[lugar.indice + paso];
  return vecino ? moverNodo(arbol, id, vecino.id, paso < 0 ? 'antes' : 'despues') : arbol;
}

export interface Agrupados {
  arbol: NodoTaller[];
  /** null si no había nada que agrupar. */
  carpetaId: string | null;
}

/** Los mete en una carpeta nueva, en el lugar del primero. Una carpeta elegida trae lo suyo. */
export function agruparEnCarpeta(
  arbol: NodoTaller[],
  elegidos: readonly string[],
  titulo = SIN_TITULO,
  intro = '',
): Agrupados {
  const sueltos = (nodos: Arbol): NodoTaller[] =>
    nodos.flatMap((nodo) => (elegidos.includes(nodo.id) ? [nodo] : sueltos(hijosDe(nodo))));
  const hijos = sueltos(arbol);
  const [primero] = hijos;
  if (!primero) return { arbol, carpetaId: null };
  const carpeta: CarpetaTaller = {
    tipo: 'carpeta',
    id: nuevoIdTaller('c'),
    titulo,
    intro,
    abierta: true,
    hijos,
  };
  const conCarpeta = reemplazar(arbol, primero.id, () => [carpeta]);
  return {
    arbol: hijos.slice(1).reduce((queda, { id }) => quitarFuera(queda, id, carpeta.id), conCarpeta),
    carpetaId: carpeta.id,
  };
}

/** Quita el nodo de donde estaba, no de la carpeta a la que ya pasó. */
const quitarFuera = (arbol: Arbol, id: string, carpetaId: string): NodoTaller[] =>
  arbol
    .filter((nodo) => nodo.id !== id)
    .map((nodo) =>
      nodo.tipo === 'carpeta' && nodo.id !== carpetaId && contieneNodo(nodo, id)
        ? { ...nodo, hijos: quitarFuera(hijosDe(nodo), id, carpetaId) }
        : nodo,
    );

/** Cuánto lleva: los elementos de una hoja, lo de una carpeta, uno por cada sección común. */
export function contarElementos(nodo: NodoTaller): number {
  if (nodo.tipo === 'pieza') return nodo.lienzo?.elementos?.length ?? 0;
  if (nodo.tipo === 'comun') return 1;
  return hijosDe(nodo).reduce((suma, hijo) => suma + contarElementos(hijo), 0);
}

/** Lo que se perdería al cerrarla, y todavía no sale en el papel. */
export const tieneCambios = (hoja: HojaAbierta | null): boolean =>
  !!hoja?.cambios && hoja.lienzo.elementos.length > 0;
