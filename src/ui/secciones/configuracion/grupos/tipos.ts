import type { ConfigTienda } from '../../../../base/tipos/config.ts';
import type { BorradorConfig, SeccionDeAjustes } from '../../../../reglas/configuracion/borrador.ts';
import type { PonerAjuste } from '../useBorrador.ts';

/** Lo que recibe cada pantalla de la configuración. */
export interface PropiedadesDeApartado {
  /** Lo que se está cambiando. */
  b: BorradorConfig;
  set: PonerAjuste;
  guardado: ConfigTienda;
  sucias: readonly SeccionDeAjustes[];
}
