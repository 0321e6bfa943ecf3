import { once } from 'node:events';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import type { AparatoSimulado } from './aparato.ts';

/** Pone un aparato simulado en un puerto de red de esta computadora; con 0, en cualquiera libre. */
export async function servirEnRed(aparato: AparatoSimulado, puerto = 0, host = '127.0.0.1') {
  const conexiones = new Set<Socket>();
  const servidor = createServer((socket) => {
    conexiones.add(socket);
    const emitir = (bytes: Uint8Array) => void (socket.writable && socket.write(bytes));
    const soltar = aparato.conectar?.(emitir);
    socket.on('data', (bytes) => aparato.recibir(bytes, emitir));
    socket.on('error', () => {});
    socket.on('close', () => {
      conexiones.delete(socket);
      soltar?.();
    });
  });
  await once(servidor.listen(puerto, host), 'listening');

  /** Corta a todos, como un aparato que se apaga. */
  const tirar = () => {
    for (const socket of conexiones) socket.destroy();
  };
  return {
    puerto: (servidor.address() as AddressInfo).port,
    tirar,
    async cerrar() {
      tirar();
      await new Promise((listo) => servidor.close(listo));
    },
  };
}
