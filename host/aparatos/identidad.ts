/*
 * Gathers what the operating system knows about a device: the cleaned connection, the platform,
 * and the serial port or Windows printer details when they apply. Lookups that fail don't reject;
 * they leave an absent port or an empty object, so the rest of the identity still arrives.
 */
import { arch, platform, version } from 'node:os';
import type { FichaAparato } from '../../src/base/tipos/aparatos.ts';
import {
  type ConexionLimpia,
  clasificarPuerto,
  type FabricaDePuertos,
  resumenDe,
  taparDirecciones,
} from '../aparatos-nucleo/index.ts';
import type { ColaDelGestor } from './windows.ts';

type Identidad = FichaAparato['identidad'];

/** Quién es un aparato según la computadora, sin preguntarle a él. */
export async function identidadDe(
  conexion: ConexionLimpia,
  { serie, cola }: { serie: FabricaDePuertos; cola: ColaDelGestor },
): Promise<Identidad> {
  // A network device has no name that Windows could look up, so null skips that query.
  const nombre =
    conexion.tipo === 'serie' ? conexion.com : conexion.tipo === 'windows' ? conexion.impresora : null;
  return {
    conexion: resumenDe(conexion),
    sistema: {
      plataforma: platform(),
      arquitectura: arch(),
      windows: version(),
      electron: process.versions.electron ?? null,
    },
    ...(conexion.tipo === 'serie' && { puerto: await describirPuerto(conexion.com, serie) }),
    ...(nombre && cola.identidad && { windows: await cola.identidad(nombre).catch(() => ({})) }),
  };
}

async function describirPuerto(com: string, serie: FabricaDePuertos): Promise<Identidad['puerto']> {
  const puertos = await serie.listar().catch(() => []);
  // Only the listed path is uppercased, so com must already arrive in capitals; 'com3' would come
  // out as absent.
  const info = puertos.find(({ path }) => path.toUpperCase() === com);
  if (!info) return { ausente: true };
  const { tipo, chip = null } = clasificarPuerto(info);
  return {
    tipo,
    chip,
    fabricante: (info.manufacturer ?? '').slice(0, 80),
    nombre: (info.friendlyName ?? '').slice(0, 120),
    pnp: taparDirecciones(info.pnpId ?? '').slice(0, 200),
    vendorId: info.vendorId ?? null,
    productId: info.productId ?? null,
  };
}
