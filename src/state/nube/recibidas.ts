import type { Coleccion } from '../../base/tipos/tienda.ts';
import { cumplir } from '../cumplir.ts';
import type { LugarDeLaCopia } from '../oyente/lugarDeLaCopia.ts';
import type { Alrededores } from '../repositorio/tipos.ts';

/*
 * Qué colecciones de cada tienda tuvo completas cada copia local. De otra copia no se sabe nada, y nadie toma por vacía una
 * tienda que no lo está. Se guardan en el mismo archivo que ella: lo que dicen ya llegó al disco.
 */

const BASE = 'tarvi.completas';
const TODAS = 'todas';

/** "id de la copia/tienda/colección". */
let completas = new Set<string>();
let base: IDBDatabase | null = null;
/** El id de la copia con la que se escucha. */
let copia = '';

export async function leerRecibidas({ bases }: LugarDeLaCopia): Promise<void> {
  const peticion = bases.open(BASE);
  peticion.onupgradeneeded = () => peticion.result.createObjectStore(TODAS);
  base = await cumplir(peticion);
  completas = (await cumplir(base.transaction(TODAS).objectStore(TODAS).get(TODAS))) ?? new Set();
}

export function reconocerCopia(id: string): void {
  copia = id;
}

export function recordarRecibidas(tiendaId: string): Alrededores['recibidas'] {
  const nota = (campo: Coleccion) => `${copia}/${tiendaId}/${campo}`;
  return {
    copia: () => copia,
    tiene: (campo) => completas.has(nota(campo)),
    anotar(campos) {
      for (const campo of campos) completas.add(nota(campo));
      // Sale de una vez: quien cierra la ventana ya no la espera.
      try {
        const paso = base?.transaction(TODAS, 'readwrite', { durability: 'strict' });
        paso?.objectStore(TODAS).put(completas, TODAS);
        paso?.commit();
      } catch {
        // Se cerró. Sin saber que la copia está completa, se le pregunta a la nube.
      }
    },
  };
}
