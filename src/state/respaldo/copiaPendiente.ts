/** La copia que se está poniendo, guardada aquí: si se va la luz, al volver se sigue donde iba. */
export interface CopiaPendiente {
  /** La restauración a la que pertenece. */
  id: string;
  contenido: string;
}

const COPIAS = 'copias';

function abrir(): Promise<IDBDatabase> {
  return new Promise((listo, fallar) => {
    const peticion = indexedDB.open('tarvi.restauracion');
    peticion.onupgradeneeded = () => peticion.result.createObjectStore(COPIAS);
    peticion.onsuccess = () => listo(peticion.result);
    peticion.onerror = () => fallar(peticion.error);
  });
}

/** Contesta null si no se pudo: entonces la copia se vuelve a elegir a mano. */
async function pedir<T>(
  modo: IDBTransactionMode,
  que: (copias: IDBObjectStore) => IDBRequest<T>,
): Promise<T | null> {
  try {
    const base = await abrir();
    const paso = base.transaction(COPIAS, modo, { durability: 'strict' });
    const peticion = que(paso.objectStore(COPIAS));
    return await new Promise((listo, fallar) => {
      paso.oncomplete = () => {
        base.close();
        listo(peticion.result);
      };
      paso.onabort = () => fallar(paso.error);
    });
  } catch {
    return null;
  }
}

export const guardarCopiaPendiente = (tienda: string, copia: CopiaPendiente) =>
  pedir('readwrite', (copias) => copias.put(copia, tienda));
export const leerCopiaPendiente = (tienda: string): Promise<CopiaPendiente | null> =>
  pedir('readonly', (copias) => copias.get(tienda) as IDBRequest<CopiaPendiente>);
export const olvidarCopiaPendiente = (tienda: string) =>
  pedir('readwrite', (copias) => copias.delete(tienda));
