import type { Coleccion } from '../../base/tipos/tienda.ts';
import type { OperacionDeDocumento } from './operaciones.ts';

export interface EscrituraGuardada {
  campo: Coleccion;
  id: string;
  operacion: OperacionDeDocumento;
  orden: number;
  nuevo: boolean;
  /** El documento como se veía antes, para no pisar después lo que alguien más haya cambiado. */
  antes: Record<string, unknown> | undefined;
}

export interface LoteGuardado {
  clave: number;
  escrituras: EscrituraGuardada[];
}

/**
 * Los lotes que la nube tarda en contestar, escritos en esta computadora. Lo que sale sin internet lo manda
 * después la base de datos, aunque se haya apagado de por medio; pero si la nube lo rechaza, ya no queda nadie a
 * quien avisarle.
 */
export interface Diario {
  apuntar(lote: LoteGuardado): void;
  tachar(clave: number): void;
  /** Los que quedaron de la vez anterior, del más viejo al más nuevo. */
  anteriores(): Promise<LoteGuardado[]>;
}

const LOTES = 'lotes';

export function abrirDiario(nombre: string): Diario {
  const abierta = new Promise<IDBDatabase>((listo, fallar) => {
    const peticion = indexedDB.open(nombre);
    peticion.onupgradeneeded = () => peticion.result.createObjectStore(LOTES, { keyPath: 'clave' });
    peticion.onsuccess = () => listo(peticion.result);
    peticion.onerror = () => fallar(peticion.error);
  });
  const almacen = async (modo: IDBTransactionMode) =>
    (await abierta).transaction(LOTES, modo).objectStore(LOTES);
  // Sin dónde escribir se sigue vendiendo: lo que se pierde es la red, no la venta.
  const intentar = (hacer: (lotes: IDBObjectStore) => void) =>
    void almacen('readwrite')
      .then(hacer)
      .catch(() => {});
  return {
    apuntar: (lote) => intentar((lotes) => lotes.put(lote)),
    tachar: (clave) => intentar((lotes) => lotes.delete(clave)),
    async anteriores() {
      const lotes = await almacen('readonly').catch(() => null);
      if (!lotes) return [];
      return new Promise((listo) => {
        const peticion = lotes.getAll();
        peticion.onsuccess = () => listo(peticion.result);
        peticion.onerror = () => listo([]);
      });
    },
  };
}
