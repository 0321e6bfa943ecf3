/*
 * Maps what became of a returned item to the label and tone shown for it. The keys are the destino
 * values of Devolucion plus 'igual', so a destino added there fails type checking until it has an
 * entry here.
 */
import type { Devolucion } from '../../../base/tipos/devoluciones';
import type { TonoDeFicha } from '../../controles/Ficha';

export interface DestinoDeDevolucion {
  nombre: string;
  tono?: TonoDeFicha;
}

/** Qué fue de lo que un cliente regresó. */
export const DESTINOS_DE_DEVOLUCION: Readonly<Record<Devolucion['destino'] | 'igual', DestinoDeDevolucion>> =
  {
    merma: { nombre: 'Ya no se pudo vender', tono: 'bad' },
    stock: { nombre: 'Volvió al estante', tono: 'ok' },
    estante: { nombre: 'Volvió al estante', tono: 'ok' },
    revision: { nombre: 'Quedó en revisión', tono: 'warn' },
    proveedor: { nombre: 'Para el proveedor', tono: 'warn' },
    cambio: { nombre: 'Cambio por otro', tono: 'info' },
    igual: { nombre: 'Cambio por uno igual' },
  };
