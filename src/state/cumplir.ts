/** Lo que contesta una petición a las bases de datos del navegador. */
export const cumplir = <T>(peticion: IDBRequest<T>): Promise<T> =>
  new Promise((listo, fallar) => {
    peticion.onsuccess = () => listo(peticion.result);
    peticion.onerror = () => fallar(peticion.error);
  });
