/*
 * Turns the printers and ports found on the computer into one message for the person, naming a few
 * of each and counting the rest.
 */
import { contarCon } from '../../base/texto.ts';
import type { HallazgoAparatos } from '../../base/tipos/aparatos.ts';

const CABEN = 4;

/** " (COM3, COM4)"; de cinco en adelante, tres y cuántos faltan. */
function lista(nombres: readonly string[]): string {
  const sabidos = nombres.filter(Boolean);
  if (sabidos.length === 0) return '';
  // Up to four names are all shown; with five, three are shown and the text ends in "y 2 más", so
  // the remainder is never just one.
  const vistos = sabidos.slice(0, nombres.length > CABEN ? CABEN - 1 : CABEN);
  // Counts from nombres, not sabidos, so that a device with a blank name still figures among the
  // remaining ones.
  const faltan = nombres.length > CABEN ? ` y ${nombres.length - vistos.length} más` : '';
  return ` (${vistos.join(', ')}${faltan})`;
}

/** Lo que hay conectado a esta computadora, en una frase. */
export function resumenDeHallazgos(
  hallados: Pick<HallazgoAparatos, 'impresoras' | 'puertos'> | null | undefined,
): string | null {
  // null means there was no search result to describe; a search that found nothing gets its own
  // sentence at the end.
  if (!hallados) return null;
  const impresoras = hallados.impresoras.map(({ nombre }) => nombre);
  // Ports marked entrante are left out before counting, so they affect neither the number nor the
  // choice of sentence.
  const puertos = hallados.puertos.filter(({ nota }) => nota !== 'entrante').map(({ com }) => com);
  const lasImpresoras = `${contarCon(impresoras.length, 'impresora instalada', 'impresoras instaladas')} en Windows${lista(impresoras)}`;
  const losPuertos = `${contarCon(puertos.length, 'puerto', 'puertos')} para báscula, cajón o Bluetooth${lista(puertos)}`;
  if (impresoras.length && puertos.length) return `Tarvi encontró ${lasImpresoras} y ${losPuertos}.`;
  if (impresoras.length)
    return `Tarvi encontró ${lasImpresoras}. No encontró puertos para báscula, cajón o Bluetooth.`;
  if (puertos.length) return `Tarvi encontró ${losPuertos}. No encontró impresoras instaladas en Windows.`;
  return 'Tarvi no encontró impresoras instaladas en Windows ni puertos para báscula, cajón o Bluetooth.';
}
