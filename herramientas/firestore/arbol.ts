/** Lo que Firestore usa de un árbol: cada nodo nuevo se hace con el suyo. */
export type HacerNodo<N> = (lugar: number, rojo: boolean, izquierdo: N | null, derecho: N | null) => N;

const aMenos = (altura: number) => 2 ** altura - 1;
const aMas = (altura: number) => 3 ** altura - 1;

/**
 * Un árbol rojinegro cargado a la izquierda, de `cuantos` valores que ya vienen en orden. Meterlos uno por uno
 * compara cada uno con otros quince y copia su rama; así no se compara ninguno.
 */
export function armarArbol<N>(cuantos: number, hacer: HacerNodo<N>): N | null {
  /** `altura`: los nodos negros que hay de aquí a cualquier hoja; en todas las ramas son los mismos. */
  const armar = (desde: number, n: number, altura: number): N | null => {
    if (n === 0) return null;
    const mitad = Math.ceil((n - 1) / 2);
    if (mitad <= aMas(altura - 1)) {
      return hacer(
        desde + mitad,
        false,
        armar(desde, mitad, altura - 1),
        armar(desde + mitad + 1, n - 1 - mitad, altura - 1),
      );
    }
    // No caben en dos ramas: a la izquierda va un nodo rojo, que abre una más.
    const tercio = Math.ceil((n - 2) / 3);
    const medio = Math.ceil((n - 2 - tercio) / 2);
    const izquierdo = hacer(
      desde + tercio,
      true,
      armar(desde, tercio, altura - 1),
      armar(desde + tercio + 1, medio, altura - 1),
    );
    const raiz = desde + tercio + 1 + medio;
    return hacer(raiz, false, izquierdo, armar(raiz + 1, n - 2 - tercio - medio, altura - 1));
  };
  let altura = 0;
  while (aMenos(altura + 1) <= cuantos) altura++;
  return armar(0, cuantos, altura);
}
