import type { Programa } from '../ayudas/programa.ts';

/** Lo que se lee del árbol de React. */
interface Nodo {
  tag: number;
  flags: number;
  alternate: Nodo | null;
  child: Nodo | null;
  sibling: Nodo | null;
}

/** Cuántos componentes vuelve a dibujar la página mientras pasa eso. */
export async function contarDibujados({ pagina }: Programa, hacer: () => Promise<unknown>): Promise<number> {
  const cuenta = await pagina.evaluateHandle(observar);
  await hacer();
  const cuantos = await cuenta.evaluate((hasta) => hasta.dejar());
  await cuenta.dispose();
  return cuantos;
}

/** React anota en cada componente si lo dibujó, y estrena árbol cada vez que pinta. */
function observar() {
  /** Funciones, clases, y los envueltos en `forwardRef` o `memo`. */
  const COMPONENTES = [0, 1, 11, 14, 15];
  const DIBUJADO = 1;
  let cuantos = 0;
  const contar = (primero: Nodo | null) => {
    for (let nodo = primero; nodo; nodo = nodo.sibling) {
      if (COMPONENTES.includes(nodo.tag) && nodo.flags & DIBUJADO) cuantos++;
      // Con los mismos hijos que antes, de ahí para abajo no se tocó nada.
      if (nodo.child !== nodo.alternate?.child) contar(nodo.child);
    }
  };

  const contenedor = document.getElementById('root') as unknown as Record<string, { stateNode: unknown }>;
  const propiedad = Object.keys(contenedor).find((clave) => clave.startsWith('__reactContainer$'))!;
  const raiz = contenedor[propiedad]!.stateNode as { current: Nodo };
  let actual = raiz.current;
  Object.defineProperty(raiz, 'current', {
    configurable: true,
    get: () => actual,
    set(nuevo: Nodo) {
      actual = nuevo;
      contar(nuevo.child);
    },
  });
  return {
    dejar(): number {
      Object.defineProperty(raiz, 'current', { configurable: true, writable: true, value: actual });
      return cuantos;
    },
  };
}
