/*
 * El navegador tira entero un archivo con un solo dato dañado. En el común están el diario y la identidad de esta
 * computadora, que no están en otra parte; la copia de la nube se escribe a cada rato, y tiene el suyo.
 */

export interface LugarDeLaCopia {
  bases: IDBFactory;
  pesar(): Promise<StorageEstimate>;
  aparte: boolean;
}

interface Cubeta {
  indexedDB: IDBFactory;
  estimate(): Promise<StorageEstimate>;
}

const NOMBRE = 'copia';

export const lugarComun = (): LugarDeLaCopia => ({
  bases: indexedDB,
  pesar: () => navigator.storage.estimate(),
  aparte: false,
});

let actual: LugarDeLaCopia | null = null;

/** Donde está la copia desde que abrió la página. */
export const lugarDeLaCopia = (): LugarDeLaCopia => actual ?? lugarComun();

export function usarLugar(lugar: LugarDeLaCopia): void {
  actual = lugar;
}

/** Null donde el navegador no tiene cubetas, o no la pudo abrir. */
export async function abrirLugarAparte(): Promise<LugarDeLaCopia | null> {
  const { storageBuckets } = navigator as { storageBuckets?: { open(nombre: string): Promise<Cubeta> } };
  const cubeta = await storageBuckets?.open(NOMBRE).catch(() => null);
  return cubeta ? { bases: cubeta.indexedDB, pesar: () => cubeta.estimate(), aparte: true } : null;
}
