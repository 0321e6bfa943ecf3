/*
 * Runs the serial functions against a fake port that can fail or stay silent when opening or
 * writing. Each test opens through abrirSerie, as real callers do, so the port already carries the
 * error listener that function installs. Short deadlines of 10 ms make the silent cases end
 * quickly.
 */
import { EventEmitter } from 'node:events';
import { expect, it } from 'vitest';
import type { FabricaDePuertos, PuertoSerie } from '../aparatos-nucleo/index.ts';
import { abrirSerie, cerrarSerie, conversarSerie, escribirSerie } from './index.ts';

type AlTerminar = (error?: Error | null) => void;

/** Un puerto que falla donde se le diga; "nunca" es que no contesta. */
function puertoQue({ abrir, escribir }: { abrir?: Error | 'nunca'; escribir?: Error | 'nunca' } = {}) {
  const puerto = Object.assign(new EventEmitter(), {
    isOpen: false,
    alAbrir: null as AlTerminar | null,
    open(listo: AlTerminar) {
      // Kept on the port so that a test can complete the opening later, after the deadline has
      // passed. Called without an error, it leaves isOpen true.
      puerto.alAbrir = (error) => {
        puerto.isOpen = !error;
        listo(error);
      };
      if (abrir !== 'nunca') puerto.alAbrir(abrir);
    },
    write(_bytes: Uint8Array, listo: AlTerminar) {
      if (escribir === 'nunca') return;
      // The writer hears first and the event follows. An EventEmitter throws on 'error' when
      // nobody listens, so this also proves that abrirSerie left a listener.
      listo(escribir);
      // Como el puerto de verdad: la misma falla sale también como evento.
      if (escribir) puerto.emit('error', escribir);
      else queueMicrotask(() => puerto.emit('data', Buffer.from('abc')));
    },
    drain: (listo: AlTerminar) => listo(),
    close(listo: AlTerminar) {
      puerto.isOpen = false;
      listo();
    },
  });
  const fabrica = { listar: async () => [], crear: async () => puerto as PuertoSerie } as FabricaDePuertos;
  return { puerto, fabrica };
}

const COM3 = { com: 'COM3', baudios: 9600 };
const BYTES = Buffer.from('x');

it('una escritura que falla se le dice a quien escribió y no tira el programa', async () => {
  const { fabrica } = puertoQue({ escribir: new Error('Writing to COM3: Access denied') });
  const puerto = await abrirSerie(fabrica, COM3);
  await expect(escribirSerie(puerto, BYTES)).rejects.toMatchObject({ codigo: 'PuertoOcupado' });
  await expect(conversarSerie(puerto, BYTES)).rejects.toMatchObject({ codigo: 'PuertoOcupado' });
});

it('el silencio de un aparato no es una falla', async () => {
  const puerto = await abrirSerie(puertoQue().fabrica, COM3);
  // With an hour to wait, only basta can end this in time: 'abc' has 3 bytes, more than 2.
  expect(
    String(await conversarSerie(puerto, BYTES, { esperar: 3_600_000, basta: (r) => r.length > 2 })),
  ).toBe('abc');
  // An empty question is not written, so the fake sends nothing and the 10 ms run out with an
  // empty answer. The next check confirms that the listener was removed.
  expect(await conversarSerie(puerto, Buffer.alloc(0), { esperar: 10 })).toHaveLength(0);
  expect(puerto.listenerCount('data')).toBe(0);
  await cerrarSerie(puerto);
  // The second close finds isOpen false and finishes at once, as does null.
  await cerrarSerie(puerto);
  await cerrarSerie(null);
});

it('el puerto que abre tarde se vuelve a cerrar', async () => {
  const { puerto, fabrica } = puertoQue({ abrir: 'nunca' });
  await expect(abrirSerie(fabrica, COM3, { plazo: 10 })).rejects.toMatchObject({
    codigo: 'SinRespuesta',
    detalle: 'el puerto no abrió',
  });
  // At the deadline the port was still closed, so that close had nothing to do. Opening now sets
  // isOpen to true, and the late callback has to close it again.
  puerto.alAbrir?.();
  expect(puerto.isOpen).toBe(false);
});

it('dice por qué no se pudo abrir o terminar', async () => {
  const ocupado = puertoQue({ abrir: new Error('Opening COM3: Access denied') });
  await expect(abrirSerie(ocupado.fabrica, COM3)).rejects.toMatchObject({ codigo: 'PuertoOcupado' });
  // The write never calls back, so only the deadline can reject it.
  const atorado = await abrirSerie(puertoQue({ escribir: 'nunca' }).fabrica, COM3);
  await expect(escribirSerie(atorado, BYTES, { plazo: 10 })).rejects.toMatchObject({
    codigo: 'SinRespuesta',
  });
});
