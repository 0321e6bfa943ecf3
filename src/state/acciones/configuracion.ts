/*
 * Saves changes to one section of the store's settings. A change passes the permission checks, is
 * cleaned by sanearSeccion and compared with what was stored; if something really differs, it is
 * written, and logged when made by an employee using the configuration permission.
 */
import { comoRegistro } from '../../base/registro.ts';
import type { ConfigTienda, SeccionConfig } from '../../base/tipos/config.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { clavesDistintas, seccionConCambios } from '../../reglas/configuracion/guardar.ts';
import { SECCIONES_LIBRES } from '../../reglas/configuracion/permisos.datos.ts';
import { sanearSeccion } from '../../reglas/configuracion/sanear.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import type { Bitacora } from './bitacora.ts';

/** Los ajustes de la tienda, y quién puede cambiar cuáles. */
export function crearConfiguracion(nucleo: Nucleo, { bitacora }: { bitacora: Bitacora }) {
  const { cambiar, rechazar } = nucleo;

  function guardarConfig<S extends SeccionConfig>(seccion: S, cambios: Partial<ConfigTienda[S]>): boolean {
    const libre = SECCIONES_LIBRES.includes(seccion);
    // Checked before the general permission, so an employee who may change the configuration still
    // can't change this section.
    if (!nucleo.esDueno() && seccion === 'equipo') {
      rechazar('Los avisos y los permisos del equipo solo los cambia el dueño.');
      return false;
    }
    if (!nucleo.esDueno() && !libre && !nucleo.puede('configuracion')) {
      rechazar('No tienes permiso para cambiar la configuración. Pídeselo al dueño.');
      return false;
    }
    const actual = nucleo.config()[seccion];
    // True here means there was nothing to refuse, not that something was saved.
    if (!actual) return true;
    const nueva = sanearSeccion(seccion, { ...actual, ...cambios }, actual);
    // Un "7" tecleado sobre un 7 no cambió nada: cuenta lo que queda guardado.
    const distintas = clavesDistintas(comoRegistro(actual), comoRegistro(nueva));
    if (distintas.length === 0) return true;
    // Cleaning may also alter keys nobody sent, so the log names just those that came in the
    // request.
    const cambiaron = distintas.filter((clave) => clave in cambios);
    if (!nucleo.esDueno() && !libre && cambiaron.length > 0) anotarCambio(seccion, cambiaron);
    // Works on the configuration at the time of writing, passing the before and after so that just
    // the differences need applying.
    cambiar('config', (config) => ({
      ...config,
      [seccion]: seccionConCambios(config[seccion] ?? CONFIG_INICIAL[seccion], actual, nueva),
    }));
    return true;
  }

  const anotarCambio = (seccion: string, claves: readonly string[]) =>
    bitacora.acciones.registrarMovimiento({
      tipo: 'configuracion',
      nombre: `Configuración: ${seccion}`,
      monto: 0,
      detalle: `Cambió ${claves.join(', ')}`,
    });

  return { valores: { config: nucleo.config }, acciones: { guardarConfig } };
}
