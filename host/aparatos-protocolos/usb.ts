import type { ChipUsb } from '../../src/base/tipos/aparatos.ts';
import { CHIPS, FABRICANTES } from './usb.datos.ts';

const identificador = (crudo: unknown) =>
  String(crudo ?? '')
    .toLowerCase()
    .padStart(4, '0');

/** Qué hay detrás de un puerto, según sus identificadores USB. */
export function chipDe(info: { vendorId?: unknown; productId?: unknown }): ChipUsb | null {
  const vid = identificador(info.vendorId);
  const pid = identificador(info.productId);
  if (!/^[0-9a-f]{4}$/.test(vid) || vid === '0000') return null;
  const conocido = CHIPS[`${vid}:${pid}`];
  if (conocido) return { vid, pid, ...conocido };
  const fabricante = FABRICANTES[vid];
  return fabricante
    ? { vid, pid, nombre: `Aparato ${fabricante}`, clase: 'aparato' }
    : { vid, pid, nombre: `USB ${vid}:${pid}`, clase: 'desconocido' };
}

/** La dirección de un aparato Bluetooth va dentro de su identificador y no debe salir de la computadora. */
export const taparDirecciones = (texto: string): string =>
  texto.replace(/(?<![0-9a-f])[0-9a-f]{12}(?![0-9a-f])/gi, '#'.repeat(12));
