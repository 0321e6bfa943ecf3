import type { OperacionDeDocumento } from './operaciones.ts';

/** Lo que se escribe en un documento de la tienda. */
export interface Escritura {
  /** La colección, dentro de la tienda. */
  campo: string;
  id: string;
  operacion: OperacionDeDocumento;
  /** Su lugar en la lista, si es de una. */
  orden?: number;
  /** El documento no existía para esta computadora. */
  nuevo?: boolean;
  /** La nube no la aceptó, y ya se contó. */
  rechazada?: boolean;
  /** Cómo queda. Solo en lo que puede perderse con un sello: hay que poder contar qué era. */
  valor?: Record<string, unknown>;
}

/** Lo que la nube aplica entero o nada, y una sola vez. */
export interface Lote {
  /** Dice también cuál va antes: crece con cada lote. */
  clave: string;
  escrituras: readonly Escritura[];
  /** Lo que solo puede pasar una vez en la tienda; si otra computadora se adelantó, el lote no vale. */
  sellos: readonly string[];
  /** El que lleva los sellos de su turno, y los anteriores que pusieron o atendieron lo mismo: sin uno, no vale. */
  con?: readonly string[];
  /** Otros le pasaron adelante, y se formó otra vez: en la fila va aquí, no donde dice su clave. */
  lugar?: string;
  /** Es una venta que la nube no aceptó, y ya se contó. */
  negada?: boolean;
}

/**
 * Lo que esta computadora escribió y la nube todavía no confirma. Es la única fila: la copia local de la nube solo
 * escucha, y se puede borrar.
 */
export interface Diario {
  /** En el orden en que salen. */
  leer(): Promise<Lote[]>;
  /** Termina cuando ya está en el disco. Todo queda, o nada. */
  guardar(lotes: readonly Lote[], tachar: readonly string[]): Promise<void>;
}

const LOTES = 'lotes';

const lugarDe = ({ lugar, clave }: Lote): string => lugar ?? clave;

export function abrirDiario(nombre: string): Diario {
  let abierta: Promise<IDBDatabase> | null = null;

  const abrir = () =>
    new Promise<IDBDatabase>((listo, fallar) => {
      const peticion = indexedDB.open(nombre);
      peticion.onupgradeneeded = () => peticion.result.createObjectStore(LOTES, { keyPath: 'clave' });
      peticion.onerror = () => fallar(peticion.error);
      peticion.onsuccess = () => {
        // Con el disco lleno el navegador la cierra por su cuenta.
        peticion.result.onclose = () => {
          abierta = null;
        };
        listo(peticion.result);
      };
    });

  async function transaccion<T>(
    modo: IDBTransactionMode,
    hacer: (lotes: IDBObjectStore) => IDBRequest<T> | null,
  ): Promise<T | undefined> {
    abierta ??= abrir();
    try {
      const base = await abierta;
      return await new Promise<T | undefined>((listo, fallar) => {
        // Estricta: termina cuando el disco ya lo tiene, no cuando el sistema promete escribirlo.
        const paso = base.transaction(LOTES, modo, { durability: 'strict' });
        const peticion = hacer(paso.objectStore(LOTES));
        // Sin pedirlo, esperaría a que la página tenga un respiro.
        paso.commit();
        paso.oncomplete = () => listo(peticion?.result);
        paso.onabort = () => fallar(paso.error);
      });
    } catch (error) {
      // Cerrada, ya no sirve para la siguiente.
      void abierta?.then(
        (base) => base.close(),
        () => {},
      );
      abierta = null;
      throw error;
    }
  }

  return {
    async leer() {
      const lotes = await transaccion('readonly', (almacen) => almacen.getAll() as IDBRequest<Lote[]>);
      return (lotes ?? []).sort((a, b) => (lugarDe(a) < lugarDe(b) ? -1 : 1));
    },
    async guardar(lotes, tachar) {
      await transaccion('readwrite', (almacen) => {
        for (const clave of tachar) almacen.delete(clave);
        for (const lote of lotes) almacen.put(lote);
        return null;
      });
    },
  };
}
