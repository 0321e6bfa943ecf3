import { guardarLocal, leerRegistroLocal } from '../memoriaLocal.ts';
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

/** Las claves dicen cuándo se hizo cada lote. */
export const momentoDe = (clave: string): number => Number.parseInt(clave, 36);

/** Lo que había en el diario y ya no está, sin que nadie lo haya tachado. */
export interface Faltante {
  desde: Date;
  /** Si está en la nube, lo último que había sí llegó, y con ello lo demás. Null: no se sabe qué había. */
  sello: string | null;
}

/** Lo último que se supo del diario. Está en otro archivo, que tarda hasta un minuto en llegar al disco. */
interface Testigo {
  /** Del lote más viejo; si no había, de cuándo se tachó el último. */
  desde: number;
  ultimo?: { clave: string; sello: string };
}

/** Si su archivo se daña, el navegador abre el diario vacío o sin lo último: entonces se avisa por `alFaltar`. */
export function abrirDiario(nombre: string, alFaltar = (_falta: Faltante): void => {}): Diario {
  let abierta: Promise<IDBDatabase> | null = null;
  /** Lo que hay en él, desde que se leyó. */
  let quedan: Map<string, Lote> | null = null;
  const enTestigo = `${nombre}.testigo`;
  const testigo = leerRegistroLocal(enTestigo) as Testigo | null;
  let nacio = false;

  function nacer(base: IDBDatabase): void {
    nacio = true;
    const lotes = base.createObjectStore(LOTES, { keyPath: 'clave' });
    // Se dañó con la tienda abierta: nada se ha perdido todavía.
    if (quedan) for (const lote of quedan.values()) lotes.put(lote);
    else if (testigo) alFaltar({ desde: new Date(testigo.desde), sello: null });
  }

  function revisar(lotes: readonly Lote[]): void {
    const ultimo = testigo?.ultimo;
    if (!ultimo || lotes.some(({ clave }) => clave === ultimo.clave)) return;
    const desde = Math.max(testigo.desde, ...lotes.map(({ clave }) => momentoDe(clave)));
    alFaltar({ desde: new Date(desde), sello: ultimo.sello });
  }

  function atestiguar(): void {
    if (!quedan) return;
    const lotes = [...quedan.values()];
    const [primero, ultimo] = [lotes[0], lotes.at(-1)];
    const nuevo: Testigo = {
      desde: (primero && momentoDe(primero.clave)) || Date.now(),
      ...(ultimo && { ultimo: { clave: ultimo.clave, sello: ultimo.sellos[0] ?? ultimo.clave } }),
    };
    guardarLocal(enTestigo, JSON.stringify(nuevo));
  }

  const abrir = () =>
    new Promise<IDBDatabase>((listo, fallar) => {
      const peticion = indexedDB.open(nombre);
      peticion.onupgradeneeded = () => nacer(peticion.result);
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
      const lotes =
        (await transaccion('readonly', (almacen) => almacen.getAll() as IDBRequest<Lote[]>)) ?? [];
      if (!quedan && !nacio) revisar(lotes);
      quedan = new Map(lotes.map((lote) => [lote.clave, lote]));
      atestiguar();
      return lotes.sort((a, b) => (lugarDe(a) < lugarDe(b) ? -1 : 1));
    },
    async guardar(lotes, tachar) {
      await transaccion('readwrite', (almacen) => {
        for (const clave of tachar) almacen.delete(clave);
        for (const lote of lotes) almacen.put(lote);
        return null;
      });
      for (const clave of tachar) quedan?.delete(clave);
      for (const lote of lotes) quedan?.set(lote.clave, lote);
      atestiguar();
    },
  };
}
