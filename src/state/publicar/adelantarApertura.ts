import { estadoFirebase } from '../nube/ajustes.ts';
import { obtenerAuth } from '../nube/conexion.ts';
import { adelantarHilo, obtenerOido } from '../nube/oidoDeLaPagina.ts';
import { identidadRecordada, tiendaGuardada } from '../nube/recordada.ts';
import { apurarIdentidad } from './apurarIdentidad.ts';
import { adelantarRepositorio } from './repositorioDeLaPagina.ts';

let conIdentidad = false;

/** Comprobar quién es esta computadora y abrir el otro hilo es lo que más tarda, y no depende de nada: va antes que todo. */
export function adelantarIdentidad(): void {
  if (conIdentidad || !tiendaGuardada() || !estadoFirebase().listo) return;
  conIdentidad = true;
  apurarIdentidad();
  obtenerAuth();
  adelantarHilo();
}

/**
 * Casi siempre es de la misma tienda: lo que va a hacer falta empieza a cargarse desde antes de saberlo. Va después de
 * preparar la copia local.
 */
export function adelantarApertura(): void {
  if (!tiendaGuardada() || !estadoFirebase().listo) return;
  // Después de un apagón, hasta ahora se sabe que hay una.
  adelantarIdentidad();
  obtenerOido();
  const conocida = identidadRecordada();
  if (conocida) adelantarRepositorio(conocida.tiendaId);
}
