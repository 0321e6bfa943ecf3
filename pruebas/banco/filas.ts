import type { Nube } from '../../plataforma/nube/index.ts';
import type { Programa } from '../ayudas/programa.ts';

/** Un renglón de la tabla: cada archivo `*.fila.ts` de esta carpeta exporta uno. */
export interface Fila {
  nombre: string;
  unidad: 'ms' | 'MB' | 'tareas' | 'componentes' | 'elementos';
  /** Se mide varias veces y queda la de en medio. */
  medir(tienda: TiendaAbierta): Promise<number>;
}

/** Una computadora que ya tiene guardada su tienda, con el procesador cuatro veces más lento. */
export interface TiendaAbierta {
  /** La ventana abierta de esta tienda, lista para usarse. */
  programa: Programa;
  /** Por aquí llega lo que hacen las otras computadoras de la tienda. */
  nube: Nube;
  /** Dónde están sus datos en la nube. */
  ruta: string;
  /**
   * Cierra la ventana, la abre otra vez y dice cuánto tardó en poderse usar. `alAbrir` corre en ese momento, con el
   * resto de la tienda todavía en camino; al terminar ya llegó todo.
   */
  reabrir(alAbrir?: (programa: Programa) => Promise<void>): Promise<number>;
  /** Termina cuando ya llegó toda la tienda. */
  completa(programa: Programa): Promise<unknown>;
}
