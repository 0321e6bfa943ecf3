/*
 * Saves, reads back and clears a local copy of the configuration; the key is worked out on every
 * call, so a change of the remembered shop also changes which copy is touched.
 */
import type { ConfigTienda } from '../../base/tipos/config.ts';
import { configDeCopia } from '../../reglas/configuracion/sanear.ts';
import { guardarLocal, leerLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import { tiendaGuardada } from '../nube/recordada.ts';

/** Copia de la configuración en esta computadora, para quien la lee sin tener la tienda abierta. */
const clave = () => `tarvi.config.v2.${tiendaGuardada() ?? 'demo'}`;

export const cargarConfig = (): ConfigTienda => configDeCopia(leerRegistroLocal(clave()));

export function persistirConfig(config: ConfigTienda): boolean {
  const copia = JSON.stringify(config);
  guardarLocal(clave(), copia);
  // Reading the text back is what proves the write: any difference from what was sent answers
  // false.
  const quedo = leerLocal(clave()) === copia;
  if (!quedo) console.error('[config] no se pudo guardar la configuración en este equipo.');
  return quedo;
}

export const olvidarConfig = (): void => guardarLocal(clave(), null);
