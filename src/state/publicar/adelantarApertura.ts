import { estadoFirebase } from '../nube/ajustes.ts';
import { obtenerOido } from '../nube/oidoDeLaPagina.ts';
import { tiendaGuardada } from '../nube/tienda.ts';
import { apurarIdentidad } from './apurarIdentidad.ts';
import { adelantarFoto } from './repositorioDeLaPagina.ts';

/**
 * Comprobar quién es esta computadora toma tiempo, y casi siempre es de la misma tienda: lo que va a hacer falta
 * empieza a cargarse desde antes. Va después de preparar la copia local.
 */
export function adelantarApertura(): void {
  const tiendaId = tiendaGuardada();
  if (!tiendaId || !estadoFirebase().listo) return;
  apurarIdentidad();
  obtenerOido();
  adelantarFoto(tiendaId);
}
