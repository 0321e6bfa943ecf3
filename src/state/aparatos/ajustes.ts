/*
 * Keeps the device settings in one live value, filled from local storage and sanitised on the way
 * in. A change is merged over the current settings of its device, sanitised with the rest, stored
 * and then published to subscribers.
 */
import type { Aparato } from '../../base/tipos/aparatos.ts';
import { guardarFirme } from '../memoriaFirme.ts';
import { leerRegistroLocal } from '../memoriaLocal.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { type AjustesAparatos, sanearAjustesAparatos } from './sanearAjustes.ts';

const CLAVE = 'tarvi.aparatos.v1';

const ajustes = crearValorVivo(() => sanearAjustesAparatos(leerRegistroLocal(CLAVE)));

/** Siempre el mismo objeto hasta el siguiente cambio; nadie lo modifica. */
export const leerAjustesAparatos = ajustes.ahora;
export const suscribirAjustesAparatos = ajustes.suscribir;
export const useAjustesAparatos = (): AjustesAparatos => useValorVivo(ajustes);

/** Cambia algo de un aparato; queda guardado en esta computadora. */
export function ajustarAparato<A extends Aparato>(
  aparato: A,
  cambios: Partial<AjustesAparatos[A]>,
): AjustesAparatos {
  const actuales = leerAjustesAparatos();
  // An unknown key gives back the current object, with nothing stored or announced.
  if (!Object.hasOwn(actuales, aparato)) return actuales;
  const nuevos = sanearAjustesAparatos({ ...actuales, [aparato]: { ...actuales[aparato], ...cambios } });
  guardarFirme(CLAVE, JSON.stringify(nuevos));
  ajustes.poner(nuevos);
  return nuevos;
}
