import { abrirBaseFirme } from '../baseFirme.ts';
import type { OperacionDeDocumento } from '../documento/operaciones.ts';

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
  /**
   * El que lleva los sellos de lo que se cambió con él, y los anteriores que pusieron o atendieron lo mismo: sin uno,
   * no vale.
   */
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

/**
 * Recuerda en otra parte lo que hay en el diario: cuando se daña, el navegador lo abre vacío o sin lo último, y no avisa.
 */
export interface Testigo {
  alLeer(lotes: readonly Lote[]): Promise<void>;
  alCambiar(lotes: ReadonlyMap<string, Lote>): void;
}

export function abrirDiario(nombre: string, testigo?: Testigo): Diario {
  /** Lo que hay en él, desde que se leyó. */
  let quedan: Map<string, Lote> | null = null;

  function nacer(base: IDBDatabase): void {
    const lotes = base.createObjectStore(LOTES, { keyPath: 'clave' });
    // Con la tienda abierta, lo que se dañó sigue en la memoria.
    for (const lote of quedan?.values() ?? []) lotes.put(lote);
  }

  const transaccion = abrirBaseFirme(nombre, LOTES, nacer);

  return {
    async leer() {
      const { result } = await transaccion('readonly', (lotes) => lotes.getAll() as IDBRequest<Lote[]>);
      const lotes = result.sort((a, b) => (lugarDe(a) < lugarDe(b) ? -1 : 1));
      if (!quedan) await testigo?.alLeer(lotes);
      quedan = new Map(lotes.map((lote) => [lote.clave, lote]));
      testigo?.alCambiar(quedan);
      return lotes;
    },
    async guardar(nuevos, tachar) {
      await transaccion('readwrite', (lotes) => {
        for (const clave of tachar) lotes.delete(clave);
        for (const lote of nuevos) lotes.put(lote);
      });
      if (!quedan) return;
      for (const clave of [...tachar, ...nuevos.map(({ clave }) => clave)]) quedan.delete(clave);
      for (const lote of nuevos) quedan.set(lote.clave, lote);
      testigo?.alCambiar(quedan);
    },
  };
}
