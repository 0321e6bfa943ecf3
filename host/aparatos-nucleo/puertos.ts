import type { PuertoClasificado } from '../../src/base/tipos/aparatos.ts';
import { chipDe } from '../aparatos-protocolos/index.ts';
import type { InfoPuerto } from './contratos.ts';

/** Windows pone el puerto al final del nombre: "USB-SERIAL CH340 (COM3)". */
export const sinPuerto = (nombre: string): string => nombre.replace(/\s*\(COM\d+\)\s*$/i, '').trim();

/** Un puerto COM como lo enseñan los ajustes. */
export function clasificarPuerto(info: InfoPuerto): PuertoClasificado {
  const pnp = info.pnpId ?? '';
  const chip = chipDe(info);
  return {
    com: info.path.toUpperCase(),
    nombre: sinPuerto(info.friendlyName || info.manufacturer || ''),
    tipo: info.simulado ? 'simulado' : tipoDe(pnp, info.vendorId),
    nota: esBluetooth(pnp) && direccionBluetooth(pnp) === SIN_DIRECCION ? 'entrante' : '',
    ...(chip && { chip }),
  };
}

const esBluetooth = (pnp: string) => /BTHENUM/i.test(pnp);

function tipoDe(pnp: string, vendorId: unknown): PuertoClasificado['tipo'] {
  if (esBluetooth(pnp)) return 'bluetooth';
  return vendorId || /^USB|FTDIBUS|VID_/i.test(pnp) ? 'usb' : 'serie';
}

// Cada aparato Bluetooth tiene dos puertos; el de entrada lleva la dirección en ceros y no llega a él.
const SIN_DIRECCION = '0'.repeat(12);
const direccionBluetooth = (pnp: string) => /&([0-9a-f]{12})_C[0-9a-f]+$/i.exec(pnp)?.[1];
