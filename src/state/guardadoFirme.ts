/**
 * Lo que tiene que seguir en esta computadora aunque se vaya la luz: lo que va a `localStorage` puede tardar un minuto en
 * llegar al disco.
 */
export interface GuardadoFirme<T> {
  guardar(clave: string, valor: T): Promise<unknown>;
  /** null si no hay, o si no se pudo leer. */
  leer(clave: string): Promise<T | null>;
  leerTodo(): Promise<[clave: string, valor: T][]>;
  olvidar(clave: string): Promise<unknown>;
}

export function abrirGuardadoFirme<T>(nombre: string, almacen: string): GuardadoFirme<T> {
  const abrir = () =>
    new Promise<IDBDatabase>((listo, fallar) => {
      const peticion = indexedDB.open(nombre);
      peticion.onupgradeneeded = () => peticion.result.createObjectStore(almacen);
      peticion.onsuccess = () => listo(peticion.result);
      peticion.onerror = () => fallar(peticion.error);
    });

  async function pedir<R>(
    modo: IDBTransactionMode,
    que: (guardado: IDBObjectStore) => IDBRequest<R>,
  ): Promise<R | null> {
    try {
      const base = await abrir();
      const paso = base.transaction(almacen, modo, { durability: 'strict' });
      const peticion = que(paso.objectStore(almacen));
      return await new Promise((listo, fallar) => {
        paso.oncomplete = () => {
          base.close();
          listo(peticion.result);
        };
        paso.onabort = () => fallar(paso.error);
        // Con el disco lleno el navegador la cierra mientras confirma, y no contesta ni sí ni no.
        base.onclose = () => fallar(new Error('El navegador cerró la base.'));
      });
    } catch {
      return null;
    }
  }

  return {
    guardar: (clave, valor) => pedir('readwrite', (guardado) => guardado.put(valor, clave)),
    leer: async (clave) =>
      (await pedir('readonly', (guardado) => guardado.get(clave) as IDBRequest<T | undefined>)) ?? null,
    async leerTodo() {
      const [claves, valores] = await Promise.all([
        pedir('readonly', (guardado) => guardado.getAllKeys()),
        pedir('readonly', (guardado) => guardado.getAll() as IDBRequest<T[]>),
      ]);
      if (claves?.length !== valores?.length) return [];
      return (claves ?? []).map((clave, i) => [clave as string, valores?.[i] as T]);
    },
    olvidar: (clave) => pedir('readwrite', (guardado) => guardado.delete(clave)),
  };
}
