import type { ConfigTienda, SeccionConfig } from '../../base/tipos/config.ts';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { SECCIONES_LIBRES } from '../../reglas/configuracion/permisos.datos.ts';
import { sanearSeccion } from '../../reglas/configuracion/sanear.ts';
import type { Nucleo } from '../tienda/nucleo.ts';
import type { Bitacora } from './bitacora.ts';

/** Los ajustes de la tienda, y quién puede cambiar cuáles. */
export function crearConfiguracion(nucleo: Nucleo, { bitacora }: { bitacora: Bitacora }) {
  const { cambiar, rechazar } = nucleo;

  function guardarConfig<S extends SeccionConfig>(seccion: S, cambios: Partial<ConfigTienda[S]>): boolean {
    const libre = SECCIONES_LIBRES.includes(seccion);
    if (!nucleo.esDueno() && seccion === 'equipo') {
      rechazar('Los avisos y los permisos del equipo solo los cambia el dueño.');
      return false;
    }
    if (!nucleo.esDueno() && !libre && !nucleo.puede('configuracion')) {
      rechazar('No tienes permiso para cambiar la configuración. Pídeselo al dueño.');
      return false;
    }
    const actual = nucleo.config()[seccion] ?? CONFIG_INICIAL[seccion];
    if (!actual) return true;
    if (!nucleo.esDueno() && !libre) anotarCambio(seccion, actual, cambios);
    const nueva = sanearSeccion(seccion, { ...actual, ...cambios }, actual);
    cambiar('config', (config) => ({ ...config, [seccion]: nueva }));
    return true;
  }

  function anotarCambio(seccion: string, actual: object, cambios: object): void {
    const antes = actual as Record<string, unknown>;
    const claves = Object.entries(cambios)
      .filter(([clave, valor]) => JSON.stringify(valor) !== JSON.stringify(antes[clave]))
      .map(([clave]) => clave);
    if (claves.length === 0) return;
    bitacora.acciones.registrarMovimiento({
      tipo: 'configuracion',
      nombre: `Configuración: ${seccion}`,
      monto: 0,
      detalle: `Cambió ${claves.join(', ')}`,
    });
  }

  return { valores: { config: nucleo.config }, acciones: { guardarConfig } };
}
