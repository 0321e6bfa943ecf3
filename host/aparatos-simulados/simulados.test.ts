/*
 * Checks the simulated devices by what can be heard on the cable and, for frames and receipts, by
 * feeding their bytes to the real parsers or building them with the real encoder. Printer and
 * serial tests wait on short real timers, while the recorded device runs on fake ones so that
 * exact milliseconds can be asserted. Each test builds its own devices, so no state passes from
 * one to another.
 */
import { expect, it, vi } from 'vitest';
import type { PasoGrabado } from '../../src/base/tipos/aparatos.ts';
import { aEscPos, analizarBytes, deHex, hex, leerTrama } from '../aparatos-nucleo/index.ts';
import {
  type AparatoSimulado,
  crearAparatoGrabado,
  crearBasculaSimulada,
  crearColaSimulada,
  crearTicketeraSimulada,
  FORMATOS,
  serieSimulada,
} from './index.ts';

/** Lo que contesta el aparato a unos bytes. */
function preguntar(aparato: AparatoSimulado, pregunta: string): string {
  // Collects only what is answered during the call itself; a reply sent later from a timer would
  // be missed.
  const respuestas: string[] = [];
  aparato.recibir(deHex(pregunta), (bytes) => respuestas.push(hex(bytes)));
  return respuestas.join(' ');
}

it('la ticketera contesta cómo está, y lo que le llega sin papel se pierde', async () => {
  const ticketera = crearTicketeraSimulada({ pausa: 20 });
  // Three healthy status bytes and one name. The last question asks for name 68, which is not
  // among the defaults, so it adds nothing.
  expect(preguntar(ticketera, '100401 100402 100404 1d4942 1d4944')).toBe(
    `12 12 12 ${Buffer.from('_EPSON\0').toString('hex')}`,
  );
  Object.assign(ticketera.estado, { sinPapel: true, tapaAbierta: true });
  // Out of paper gives 0x12 | 0x60 = 0x72 to question 4, and with the cover open too, question 2
  // gives 0x12 | 0x04 | 0x20 = 0x36. The receipt sent along with them must leave no job behind.
  expect(preguntar(ticketera, `100404 100402 ${hex(aEscPos({}))}`)).toBe('72 36');
  Object.assign(ticketera.estado, { sinPapel: false, tapaAbierta: false, contesta: false });
  expect(preguntar(ticketera, '100404')).toBe('');

  const ticket = aEscPos({ lineas: [{ t: 'texto', texto: 'Año' }] });
  // Two pieces that arrive within the pause make one job; the ticket sent after reposar makes
  // another. Exactly two jobs also proves that the one sent without paper was lost.
  ticketera.recibir(ticket.subarray(0, 7));
  ticketera.recibir(ticket.subarray(7));
  await ticketera.reposar();
  ticketera.recibir(ticket);
  await ticketera.reposar();
  expect(ticketera.trabajos.map(({ bytes, lineas }) => [bytes, lineas[0]?.texto])).toEqual([
    [ticket.length, 'Año'],
    [ticket.length, 'Año'],
  ]);
});

it('cada báscula habla en el protocolo de su familia', () => {
  const pesada = { kg: 1.25, estable: true };
  for (const formato of ['simple', 'cas', 'sinUnidad', 'sma', 'adam', 'and'] as const)
    expect(leerTrama(FORMATOS[formato](pesada)), formato).toMatchObject({ kg: 1.25 });
  const deCaja = crearBasculaSimulada({ modo: 'peticion', formato: 'casEcr', kg: 2.5 });
  // The weight takes two steps in this format: 05 is acknowledged with 06, and 11 brings the
  // frame.
  expect(preguntar(deCaja, '05')).toBe('06');
  expect(Buffer.from(preguntar(deCaja, '11'), 'hex').toString()).toContain('S  2.500kg');
  deCaja.poner(100);
  // A weight of 100 must come out with F's where the digits go, not as a cut number.
  expect(Buffer.from(preguntar(deCaja, '11'), 'hex').toString()).toContain('SFFFFFFFkg');
  deCaja.poner('nada');
  expect(deCaja.estado.kg).toBe(0);
  deCaja.poner(-3);
  expect(deCaja.estado.kg).toBe(0);
});

it('con otra velocidad o paridad ni el aparato entiende ni se le entiende', async () => {
  const ajuste = { baudios: 9600, bitsDatos: 7, paridad: 'even' } as const;
  const toledo = crearBasculaSimulada({ modo: 'peticion', formato: 'toledo', pide: '57', kg: 1.25, ajuste });
  // Talks before open has returned, which checks that the port is ready to emit by the time it
  // connects the device.
  const terca = {
    ajuste,
    recibir() {},
    conectar(emitir: (bytes: Uint8Array) => void) {
      emitir(deHex('30'));
      return () => {};
    },
  };
  const fabrica = serieSimulada({ COM1: toledo, COM2: terca });
  // Listens before opening, or the bytes sent during open would be lost, and waits for the close
  // so that the same path can be opened again by the next call.
  const oir = async (path: string, dataBits: 7 | 8, parity: 'even' | 'none') => {
    const puerto = await fabrica.crear({ path, baudRate: 9600, dataBits, parity, stopBits: 1 });
    const oidos: string[] = [];
    puerto.on('data', (bytes) => oidos.push(hex(bytes)));
    puerto.open(() => {});
    puerto.write(deHex('57'), () => {});
    await new Promise((listo) => puerto.close(listo));
    return oidos.join('');
  };
  expect(Buffer.from(await oir('COM1', 7, 'even'), 'hex').toString()).toBe('\x0201.250\r');
  // The question 0x57 reaches the scale scrambled as 0x93, so it does not recognise it and stays
  // silent.
  expect(await oir('COM1', 8, 'none')).toBe('');
  expect(await oir('COM2', 7, 'even')).toBe('30');
  // Here 0x30 arrives as 0xf0: 48 * 37 = 1776, whose low seven bits are 0x70, plus the high bit.
  expect(Number.parseInt(await oir('COM2', 8, 'none'), 16)).toBeGreaterThanOrEqual(0x80);
});

it('la cola atorada guarda el trabajo hasta que se cancela', async () => {
  const recibido = vi.fn();
  const cola = crearColaSimulada({ alRecibir: recibido, atorar: true });
  const trabajo = (await cola.enviar('Caja', deHex('00')))!;
  expect([await cola.sigue('Caja', trabajo), (await cola.estado('Caja')).trabajos]).toEqual([true, 1]);
  expect(await cola.cancelar('Caja', trabajo)).toBe('OK');
  expect([await cola.sigue('Caja', trabajo), cola.cancelados, cola.estadoSimulado.trabajos]).toEqual([
    false,
    [trabajo],
    0,
  ]);
  // Cancelling must not let the held bytes out to the printer.
  expect(recibido).not.toHaveBeenCalled();
});

it('un aparato grabado contesta lo que contestó en la tienda, en orden y con sus tiempos', () => {
  vi.useFakeTimers();
  const paso = (envio: string, ...recibido: [t: number, hex: string][]): PasoGrabado => ({
    forma: { tipo: 'red' },
    envio,
    que: '',
    recibido: recibido.map(([t, bytes]) => ({ t, hex: bytes })),
    analisis: analizarBytes([]),
    codigo: null,
  });
  const grabado = crearAparatoGrabado({
    grabacion: [
      paso('', [9000, 'aa']),
      paso('50', [0, '01']),
      paso('500d0a', [30, '02'], [10, '03']),
      paso('05', [0, '04']),
    ],
  });
  const oidos: string[] = [];
  const oir = (bytes: Uint8Array) => void oidos.push(hex(bytes));
  const soltar = grabado.conectar(oir);
  // The step without a question plays on connecting, and its 9000 ms are cut to the 5000 limit, so
  // it arrives just now.
  vi.advanceTimersByTime(5000);
  expect(oidos.splice(0)).toEqual(['aa']);
  // '50' also matches the start of these bytes, but the longest question wins, so '01' is never
  // heard.
  grabado.recibir(deHex('500d0a'), oir);
  grabado.recibir(deHex('05'), oir);
  vi.advanceTimersByTime(9);
  // The second call starts its own count from 0 and does not wait for the first, so '04' comes
  // before '03' at 10 ms and '02' at 30.
  expect(oidos).toEqual(['04']);
  vi.advanceTimersByTime(100);
  expect(oidos.splice(0)).toEqual(['04', '03', '02']);

  // Once opened as serial, the steps recorded over the network no longer apply and the same
  // question gets silence.
  grabado.alAbrir({ baudios: 2400, bitsDatos: 8, paridad: 'none' });
  grabado.recibir(deHex('50'), oir);
  soltar();
  vi.advanceTimersByTime(5000);
  expect(oidos).toEqual([]);
  vi.useRealTimers();
});
