import { connect } from 'node:net';
import { type NetworkInterfaceInfo, networkInterfaces } from 'node:os';
import { PUERTO_DE_RED } from '../aparatos-nucleo/index.ts';

export type Interfaces = NodeJS.Dict<NetworkInterfaceInfo[]>;

const MAX_REDES = 3;
const A_LA_VEZ = 64;
const PLAZO_MS = 450;
const IPV4 = /^\d{1,3}(?:\.\d{1,3}){3}$/;
/** Las direcciones de las redes de casa y de negocio. Una pública nunca se recorre. */
const PRIVADA = /^(?:10\.|192\.168\.|172\.(?:1[6-9]|2\d|3[01])\.)/;

/**
 * Quién acepta conexiones en el puerto de las impresoras. No se manda ni un byte: las impresoras de hojas
 * escuchan ahí mismo e imprimirían lo que llegue.
 */
export async function barrer(
  { puerto = PUERTO_DE_RED, extra = [] }: { puerto?: number; extra?: readonly string[] } = {},
  interfaces: Interfaces = networkInterfaces(),
): Promise<{ hosts: string[]; redes: string[] }> {
  const propias = Object.values(interfaces)
    .flatMap((direcciones) => direcciones ?? [])
    .filter(({ family, internal }) => family === 'IPv4' && !internal)
    .map(({ address }) => address);
  const redes = [...new Set(propias.filter((propia) => PRIVADA.test(propia)).map(redDe))].slice(0, MAX_REDES);
  const vecinas = redes
    .flatMap((red) => Array.from({ length: 254 }, (_, i) => `${red}.${i + 1}`))
    .filter((direccion) => !propias.includes(direccion));
  const direcciones = [...extra.filter((una) => IPV4.test(una)), ...vecinas];

  const hosts: string[] = [];
  for (let desde = 0; desde < direcciones.length; desde += A_LA_VEZ) {
    const grupo = direcciones.slice(desde, desde + A_LA_VEZ);
    await Promise.all(
      grupo.map(async (host) => {
        if (await acepta(host, puerto)) hosts.push(host);
      }),
    );
  }
  return { hosts, redes };
}

const redDe = (direccion: string) => direccion.slice(0, direccion.lastIndexOf('.'));

function acepta(host: string, puerto: number): Promise<boolean> {
  return new Promise((contestar) => {
    const socket = connect({ host, port: puerto });
    const terminar = (abierto: boolean) => () => {
      clearTimeout(reloj);
      socket.destroy();
      contestar(abierto);
    };
    const reloj = setTimeout(terminar(false), PLAZO_MS);
    socket.on('connect', terminar(true));
    socket.on('error', terminar(false));
  });
}
