/*
 * Tests the network functions against real TCP servers on this computer. poner opens a server
 * whose behaviour each test chooses, and queGuarda records what every connection received. The
 * tests can therefore check the result, the number of connections and the exact bytes sent.
 * Cleanup collects in alTerminar and runs after each test.
 */
import { once } from 'node:events';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import { afterEach, expect, it } from 'vitest';
import { abrirRed, conversarPorRed, enviarPorRed, probarRed } from './index.ts';

const alTerminar: (() => void)[] = [];
afterEach(() => {
  // splice empties the list while handing it over, so a test that has already released its servers
  // does not release them twice.
  for (const soltar of alTerminar.splice(0)) soltar();
});

/** Una impresora en esta computadora que hace lo que se le diga con cada conexión. */
async function poner(atender: (socket: Socket) => void = () => {}) {
  const sockets: Socket[] = [];
  const servidor = createServer((socket) => {
    // Without a listener, a connection reset by the other side would throw an uncaught error.
    sockets.push(socket.on('error', () => {}));
    atender(socket);
  });
  // Port 0 lets the system pick a free one.
  await once(servidor.listen(0, '127.0.0.1'), 'listening');
  alTerminar.push(() => {
    // close only stops new connections, so the open ones are destroyed by hand.
    for (const socket of sockets) socket.destroy();
    servidor.close();
  });
  return { host: '127.0.0.1', puerto: (servidor.address() as AddressInfo).port };
}

const TICKET = Buffer.from('un ticket');
const PREGUNTA = Buffer.from('?');

/** Guarda lo que recibe en cada conexión y hace algo con el primer trozo. */
function queGuarda(recibidos: string[], alPrimero: (socket: Socket) => void = () => {}) {
  return (socket: Socket) => {
    // push returns the new length, so minus 1 is this connection's own slot.
    const lugar = recibidos.push('') - 1;
    let todo = '';
    socket.once('data', () => alPrimero(socket));
    socket.on('data', (trozo) => {
      todo += trozo;
      recibidos[lugar] = todo;
    });
  };
}

it('entrega el ticket entero, aunque la impresora cuelgue al recibirlo', async () => {
  const recibidos: string[] = [];
  await enviarPorRed(await poner(queGuarda(recibidos)), TICKET);
  await enviarPorRed(await poner(queGuarda(recibidos, (socket) => socket.end())), TICKET);
  expect(recibidos).toEqual(['un ticket', 'un ticket']);
});

it('pregunta y entrega en una sola conexión, en cuanto la respuesta basta', async () => {
  const recibidos: string[] = [];
  const destino = await poner(queGuarda(recibidos, (socket) => socket.write('abc')));
  const resultado = await conversarPorRed(destino, PREGUNTA, {
    // Si esperara toda la ventana, la prueba no terminaría.
    esperar: 3_600_000,
    basta: (respuesta) => respuesta.length >= 3,
    despues: () => TICKET,
  });
  expect(resultado).toEqual({ respuesta: Buffer.from('abc'), enviado: true });
  // A single entry proves that the question and the ticket shared one connection.
  expect(recibidos).toEqual(['?un ticket']);
});

it('si la respuesta lo impide, no sale ni un byte del ticket', async () => {
  const recibidos: string[] = [];
  const destino = await poner(queGuarda(recibidos, (socket) => socket.write('sin papel')));
  const impedir = () => {
    throw new Error('no se puede');
  };
  await expect(conversarPorRed(destino, PREGUNTA, { esperar: 50, despues: impedir })).rejects.toMatchObject({
    codigo: 'NoSePudo',
    detalle: 'no se puede',
  });
  // despues throws after the 50 ms wait, so only the question has been sent.
  expect(recibidos).toEqual(['?']);
});

// An orderly close and a reset reach the client as different events, yet must give the same error.
// The 60 s wait is long enough that the hang-up decides, not the clock.
it.each([
  ['cierra', (socket: Socket) => socket.end()],
  ['corta de golpe', (socket: Socket) => socket.resetAndDestroy()],
])('se sabe que una impresora %s cuando se le pregunta', async (_, colgar) => {
  const destino = await poner(queGuarda([], colgar));
  await expect(
    conversarPorRed(destino, PREGUNTA, { esperar: 60_000, despues: () => TICKET }),
  ).rejects.toMatchObject({ codigo: 'SeCorto', detalle: 'se cerró antes de contestar' });
});

it('dice por qué no hay nadie', async () => {
  const apagada = await poner();
  // Frees the port just obtained, leaving an address where nobody listens.
  for (const soltar of alTerminar.splice(0)) soltar();
  await expect(enviarPorRed(apagada, TICKET)).rejects.toMatchObject({ codigo: 'Rechazada' });
  await expect(probarRed(apagada)).rejects.toMatchObject({ codigo: 'Rechazada' });
  await expect(abrirRed(apagada)).rejects.toMatchObject({ codigo: 'Rechazada' });
});

it('una impresora que deja de leer no detiene a la tienda', async () => {
  // With the reader paused, the system buffers fill up, the sending never finishes and the 100 ms
  // limit decides.
  const destino = await poner((socket) => socket.pause());
  // Más de lo que cabe en los búferes del sistema.
  const enorme = Buffer.alloc(64 * 1024 * 1024);
  await expect(enviarPorRed(destino, enorme, { plazoEnvio: 100 })).rejects.toMatchObject({
    codigo: 'SinRespuesta',
    detalle: 'no terminó de recibir',
  });
});

it('una conexión abierta avisa cuando se cae, y calla si se cerró a propósito', async () => {
  let otroLado: Socket | undefined;
  const destino = await poner((socket) => {
    otroLado = socket;
    socket.on('data', (trozo) => socket.write(`eco ${trozo}`));
  });
  expect(await probarRed(destino)).toBeGreaterThanOrEqual(0);

  const enlace = await abrirRed(destino);
  // Both listeners are set before writing, so neither the echo nor the fall can be missed.
  const caida = new Promise((oir) => enlace.alCaer(oir));
  const dato = new Promise((oir) => enlace.alDato((bytes) => oir(String(bytes))));
  await enlace.escribir(Buffer.from('W'));
  expect(await dato).toBe('eco W');
  otroLado?.end();
  expect(await caida).toMatchObject({ codigo: 'SeCorto', detalle: 'la báscula cerró la conexión' });

  const otro = await abrirRed(destino);
  const avisos: unknown[] = [];
  otro.alCaer((falla) => avisos.push(falla));
  // Subscribed before closing so the event is not lost. The list is checked only after the far
  // side has closed, when an unwanted notice would have had time to arrive.
  const cerrado = once(otroLado!, 'close');
  await otro.cerrar();
  await cerrado;
  expect(avisos).toEqual([]);
});
