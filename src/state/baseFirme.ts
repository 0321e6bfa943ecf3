import { aTiempo } from './aTiempo.ts';

/** Abrirla toma un momento. La que tarda tanto ya no contesta, y todo lo que se guarda la estaría esperando. */
const ABRIR_MS = 30_000;

/**
 * Una base del navegador en la que lo escrito aguanta un apagón. Cada transacción queda entera o no queda, y termina cuando
 * el disco ya la tiene, no cuando el sistema promete escribirla: entonces se tiene lo que regresó `hacer`, ya contestado.
 */
export function abrirBaseFirme(
  nombre: string,
  almacen: string,
  /** La primera vez, o cuando el navegador la tiró por dañada. */
  nacer: (base: IDBDatabase) => void,
) {
  let abierta: Promise<IDBDatabase> | null = null;

  const abrir = () =>
    new Promise<IDBDatabase>((listo, fallar) => {
      const peticion = indexedDB.open(nombre);
      peticion.onupgradeneeded = () => nacer(peticion.result);
      peticion.onerror = () => fallar(peticion.error);
      peticion.onsuccess = () => {
        // Con el disco lleno el navegador las cierra todas por su cuenta.
        peticion.result.onclose = () => {
          abierta = null;
        };
        listo(peticion.result);
      };
    });

  return async function transaccion<T>(
    modo: IDBTransactionMode,
    hacer: (guardado: IDBObjectStore) => T,
  ): Promise<T> {
    // Abrirla cada vez tardaría más, y lo que se pide abrir mientras se llena el disco puede quedarse sin respuesta.
    abierta ??= abrir();
    const esta = abierta;
    try {
      const base = await aTiempo(esta, ABRIR_MS);
      return await new Promise<T>((listo, fallar) => {
        const paso = base.transaction(almacen, modo, { durability: 'strict' });
        const pedido = hacer(paso.objectStore(almacen));
        // Sin pedirlo, esperaría a que la página tenga un respiro.
        paso.commit();
        // Si la cierra mientras confirma, la transacción no contesta ni sí ni no.
        const alCerrarse = () => fallar(new Error('El navegador cerró la base.'));
        base.addEventListener('close', alCerrarse);
        paso.oncomplete = () => {
          base.removeEventListener('close', alCerrarse);
          listo(pedido);
        };
        paso.onabort = () => fallar(paso.error);
      });
    } catch (error) {
      // Cerrada, ya no sirve para la siguiente.
      if (abierta === esta) abierta = null;
      void esta.then(
        (base) => base.close(),
        () => {},
      );
      throw error;
    }
  };
}
