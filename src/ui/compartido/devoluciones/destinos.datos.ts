/*
 * Turns a recorded return into the label and chip style a list shows for it. The destino alone
 * doesn't tell an exchange for the same product from one for another, so that case is settled by
 * looking inside cambio.
 */
import type { Devolucion } from '../../../base/tipos/devoluciones.ts';

export interface DestinoDeDevolucion {
  label: string;
  chip: 'chip-ok' | 'chip-warn' | 'chip-bad' | 'chip-info' | 'chip-mute';
}

/** Cómo se lee en una lista a dónde fue lo devuelto, en los dos tipos de registro. */
export const DESTINOS_DE_DEVOLUCION: Readonly<Record<Devolucion['destino'] | 'igual', DestinoDeDevolucion>> =
  {
    merma: { label: 'Ya no se pudo vender', chip: 'chip-bad' },
    stock: { label: 'Volvió al estante', chip: 'chip-ok' },
    estante: { label: 'Volvió al estante', chip: 'chip-ok' },
    revision: { label: 'Quedó en revisión', chip: 'chip-warn' },
    proveedor: { label: 'Para el proveedor', chip: 'chip-warn' },
    cambio: { label: 'Cambio por otro', chip: 'chip-info' },
    igual: { label: 'Cambio por uno igual', chip: 'chip-mute' },
  };

export function destinoDeDevolucion(devolucion: Devolucion): DestinoDeDevolucion {
  // The presence of the igual key decides, whatever its value. The null check must come first,
  // because the in operator throws on null.
  const porIgual =
    devolucion.destino === 'cambio' && devolucion.cambio !== null && 'igual' in devolucion.cambio;
  // A destino that isn't in the table at run time is shown with the cambio entry.
  return DESTINOS_DE_DEVOLUCION[porIgual ? 'igual' : devolucion.destino] ?? DESTINOS_DE_DEVOLUCION.cambio;
}
