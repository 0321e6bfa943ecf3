/*
 * Exercises printing, the cash drawer, recognition and the log through the public manager, against
 * simulated printers on a local socket, a simulated COM port or a simulated Windows queue. Each
 * test builds its own manager, so what it remembers about a printer starts blank. Most checks look
 * at two ends: the result given to the caller, and what reached the simulated roll or was written
 * in the log. Tests wait for reposar before reading the roll, because a result can arrive before
 * the simulator has finished with the bytes.
 */
import { once } from 'node:events';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import { afterEach, expect, it, vi } from 'vitest';
import { aEscPos } from '../aparatos-nucleo/index.ts';
import {
  crearColaSimulada,
  crearTicketeraSimulada,
  serieSimulada,
  servirEnRed,
} from '../aparatos-simulados/index.ts';
import { crearGestor } from './index.ts';

const alTerminar: (() => unknown)[] = [];
// splice(0) empties the list as it hands over the cleanups, so none of them runs again after the
// next test.
afterEach(async () => {
  await Promise.all(alTerminar.splice(0).map((soltar) => soltar()));
});

const ticket = (...textos: string[]) => ({ lineas: textos.map((texto) => ({ t: 'texto', texto })) });

/**
 * Each call opens its own server and registers its closing. The port comes from the server, so
 * several printers can live in one test.
 */
async function enRed(opciones: Parameters<typeof crearTicketeraSimulada>[0] = {}) {
  const ticketera = crearTicketeraSimulada({ pausa: 50, ...opciones });
  const { puerto, cerrar } = await servirEnRed(ticketera);
  alTerminar.push(cerrar);
  return { ticketera, conexion: { tipo: 'red', host: '127.0.0.1', puerto } };
}

/** Todo lo que hay en el rollo, sin los renglones en blanco. */
const impreso = (ticketera: ReturnType<typeof crearTicketeraSimulada>) =>
  ticketera.trabajos.flatMap(({ lineas }) => lineas.map(({ texto }) => texto)).filter(Boolean);

/**
 * The time is removed because it changes on every run; what remains can be compared exactly.
 */
const accionesDe = (gestor: ReturnType<typeof crearGestor>) =>
  gestor.leerBitacora().sucesos.map(({ ts, ...suceso }) => suceso);

// The twenty requests start together, so the order on the roll comes from the queue of that
// connection and not from awaiting them one by one.
it('los tickets seguidos salen una vez cada uno, en orden, y el que falla no detiene a los demás', async () => {
  const gestor = crearGestor({ cola: crearColaSimulada() });
  const { ticketera, conexion } = await enRed();
  const nombres = Array.from({ length: 20 }, (_, i) => `ticket ${i}`);
  const resultados = await Promise.all(
    nombres.map(async (nombre, i) => {
      // Number 3 carries a line type that can't be printed. It has to fail alone: nineteen tickets
      // come out, and number 4 follows number 2.
      if (i !== 3) return gestor.imprimir({ conexion, documento: ticket(nombre) });
      return gestor.imprimir({ conexion, documento: { lineas: [{ t: 'nada' }] } });
    }),
  );
  await ticketera.reposar();
  expect(resultados.filter(({ ok }) => !ok)).toEqual([{ ok: false, codigo: 'NadaQueImprimir' }]);
  expect(impreso(ticketera)).toEqual(nombres.filter((_, i) => i !== 3));
});

it('el cajón abre con la primera copia, y las copias son tres a lo más', async () => {
  const gestor = crearGestor({ cola: crearColaSimulada() });
  const { ticketera, conexion } = await enRed();
  // Five copies are asked for and three come out, as the roll shows below.
  const opciones = { papel: '80', copias: 5, cortar: true, avance: null };
  expect(await gestor.imprimir({ conexion, documento: ticket('a'), opciones, cajon: 1 })).toEqual({
    ok: true,
  });
  expect(await gestor.abrirCajon({ conexion, pin: 'x' })).toEqual({ ok: true });
  await ticketera.reposar();
  // Pulse 1 comes from the ticket and appears once despite the three copies. Pulse 0 comes from
  // abrirCajon, where the pin 'x' is not valid and falls back to 0.
  expect(ticketera.trabajos.flatMap(({ pulsos }) => pulsos)).toEqual([1, 0]);
  expect(impreso(ticketera)).toEqual(['a', 'a', 'a']);
  // The status reply is three bytes of 12 in hex, one for each question. There is a single status
  // entry because opening the drawer sends its bytes without asking first.
  expect(accionesDe(gestor)).toMatchObject([
    { accion: 'estado', rx: '121212' },
    { accion: 'imprimir', ok: true, cajon: 1, renglones: 1 },
    { aparato: 'cajon', accion: 'abrir', ok: true, pin: 0 },
  ]);
});

// The first case has two problems at once and fixes the priority: missing paper is reported ahead
// of the open cover.
it.each([
  [{ sinPapel: true, tapaAbierta: true }, 'SinPapel'],
  [{ tapaAbierta: true }, 'TapaAbierta'],
  [{ fueraDeLinea: true }, 'TicketeraFueraDeLinea'],
])('con %o la venta sabe que su ticket no salió', async (estado, codigo) => {
  const gestor = crearGestor({ cola: crearColaSimulada() });
  const { ticketera, conexion } = await enRed({ estado });
  expect(await gestor.imprimir({ conexion, documento: ticket('a') })).toMatchObject({ ok: false, codigo });
  // The same printer recovers, and the next ticket goes through. The roll then holds just 'b': the
  // bytes of 'a' were held back, since the status is judged before they are sent, and nothing
  // keeps them for later.
  Object.assign(ticketera.estado, { sinPapel: false, tapaAbierta: false, fueraDeLinea: false });
  expect(await gestor.imprimir({ conexion, documento: ticket('b') })).toEqual({ ok: true });
  await ticketera.reposar();
  expect(impreso(ticketera)).toEqual(['b']);
});

it('a la que nunca contesta se le deja de preguntar; a la que ya contestó, no', async () => {
  const gestor = crearGestor({ cola: crearColaSimulada() });
  const preguntas = () => accionesDe(gestor).filter(({ accion }) => accion === 'estado').length;
  const muda = await enRed({ estado: { contesta: false } });
  for (let i = 0; i < 4; i++) await gestor.imprimir({ conexion: muda.conexion, documento: ticket('a') });
  // Four tickets but two questions: the second silence reaches SILENCIOS_MAX while responde is
  // still null, so it turns false and tickets 3 and 4 skip the question.
  expect(preguntas()).toBe(2);

  const otra = await enRed();
  for (let i = 0; i < 4; i++) {
    await gestor.imprimir({ conexion: otra.conexion, documento: ticket('a') });
    // Silenced after the first ticket, when its one answer has already set responde to true. Later
    // silences no longer stop the questions.
    otra.ticketera.estado.contesta = false;
  }
  // Two from the mute printer plus four from this one.
  expect(preguntas()).toBe(6);
});

// The cut must not be taken for a printer that hangs up on questions. The first ticket sets
// responde to true, and the ??= in the delivery code leaves that value alone when the second is
// cut off.
it('a la que ya contestó se le sigue preguntando, aunque una vez se corte', async () => {
  const gestor = crearGestor({ cola: crearColaSimulada() });
  const ticketera = crearTicketeraSimulada({ pausa: 50 });
  let seCorta = false;
  const { puerto, cerrar, tirar } = await servirEnRed({
    ...ticketera,
    recibir(bytes, responder) {
      // Drops the connection once, on the status question. The flag is cleared straight away, so
      // the ticket that is then sent without asking gets through.
      if (seCorta) tirar();
      else ticketera.recibir(bytes, responder);
      seCorta = false;
    },
  });
  alTerminar.push(cerrar);
  const conexion = { tipo: 'red', host: '127.0.0.1', puerto };
  const imprimir = () => gestor.imprimir({ conexion, documento: ticket('a') });
  await imprimir();
  seCorta = true;
  await imprimir();
  ticketera.estado.sinPapel = true;
  // This error can be known only by asking, so it proves that the question is still being sent.
  expect(await imprimir()).toMatchObject({ ok: false, codigo: 'SinPapel' });
});

it.each([
  ['cierra', (socket: Socket) => socket.end()],
  ['corta de golpe', (socket: Socket) => socket.resetAndDestroy()],
])('la que %s cuando se le pregunta también imprime', async (_, colgar) => {
  const recibidos: Buffer[] = [];
  const servidor = createServer((socket) => {
    // An error event with no listener would bring down the test process.
    socket.on('error', () => {});
    socket.once('data', (bytes) => {
      // The status question starts with byte 0x10, which is how this server tells it apart from a
      // ticket.
      if (bytes[0] === 0x10) colgar(socket);
      else recibidos.push(bytes);
    });
  });
  await once(servidor.listen(0, '127.0.0.1'), 'listening');
  alTerminar.push(() => servidor.close());
  const conexion = { tipo: 'red', host: '127.0.0.1', puerto: (servidor.address() as AddressInfo).port };
  const gestor = crearGestor({ cola: crearColaSimulada() });
  for (let i = 0; i < 2; i++)
    expect(await gestor.imprimir({ conexion, documento: ticket('a') })).toEqual({ ok: true });
  // Exactly two tickets, byte for byte: the retry after the hang-up neither loses nor repeats one.
  expect(recibidos).toEqual([aEscPos(ticket('a')), aEscPos(ticket('a'))]);
  // The first ticket logs the hang-up and then the print. The second logs just the print, because
  // responde is already false and the question is skipped.
  expect(accionesDe(gestor).map(({ accion, cuelga }) => cuelga ?? accion)).toEqual([
    true,
    'imprimir',
    'imprimir',
  ]);
});

it('Windows avisa lo que sabe, y lo que se atora se cancela para que no salga después', async () => {
  const ticketera = crearTicketeraSimulada({ pausa: 5 });
  const cola = crearColaSimulada({ alRecibir: (bytes) => ticketera.recibir(bytes) });
  // A short wait, so the stuck job is given up within the test.
  const gestor = crearGestor({ cola, esperaCola: 600 });
  const conexion = { tipo: 'windows', impresora: 'Caja' };
  const imprimir = (opciones = {}) => gestor.imprimir({ conexion, documento: ticket('a'), opciones });
  expect(await imprimir()).toEqual({ ok: true });

  cola.atorar = true;
  expect(await imprimir()).toMatchObject({
    codigo: 'SeQuedoEnCola',
    detalle: 'el trabajo no salió de la cola',
  });
  // Job 1 was the ticket that came out; job 2 is the stuck one. Cancelling it keeps an old ticket
  // from printing once the queue moves again.
  expect(cola.cancelados).toEqual([2]);

  // Being offline with jobs waiting is reported as a blocked queue, and the detail carries the
  // count.
  Object.assign(cola.estadoSimulado, { fueraDeLinea: true, trabajos: 2 });
  expect(await imprimir()).toMatchObject({
    codigo: 'ColaAtorada',
    detalle: '2 trabajo(s) esperando y la impresora desconectada',
  });
  expect(await imprimir({ estado: false })).toMatchObject({ detalle: 'Windows la marca desconectada' });
  // The printer is still offline with two jobs waiting, so this also shows that missing paper
  // takes precedence.
  cola.estadoSimulado.sinPapel = true;
  expect(await imprimir()).toMatchObject({ codigo: 'SinPapel' });
  await ticketera.reposar();
  // Of all the attempts so far, just the first reached the printer.
  expect(ticketera.trabajos).toHaveLength(1);
  // Sin saber cómo está la cola, se imprime.
  const soloEnvia = crearGestor({ cola: { enviar: async () => 7 } });
  // This queue can send and nothing else: it has no way to report its state or cancel, and the
  // ticket must still count as printed.
  expect(await soloEnvia.imprimir({ conexion, documento: ticket('a') })).toEqual({ ok: true });
});

// The drawing function is a mock, so no window or real printer is involved. The drawer request
// doesn't fail the ticket; it comes back as cajonOmitido.
it('dibujado por Windows sale en cualquier impresora, pero sin cajón', async () => {
  const dibujar = vi.fn(async (_impresora: string, _html: string, _papel: unknown) => {});
  const gestor = crearGestor({ cola: crearColaSimulada(), dibujar });
  const conexion = { tipo: 'windows', impresora: 'Láser', grafico: true };
  const carga = { conexion, documento: ticket('Señal'), opciones: { papel: '80', copias: '2' }, cajon: 0 };
  expect(await gestor.imprimir(carga)).toEqual({ ok: true, cajonOmitido: true });
  // The copies arrive as the text '2' and still give two calls, one per copy. The paper '80'
  // reaches the function as an object with its width in millimetres.
  expect(dibujar.mock.calls.map(([nombre, html, papel]) => [nombre, /Señal/.test(html), papel])).toEqual(
    Array(2).fill(['Láser', true, expect.objectContaining({ id: '80', mm: 80 })]),
  );
  expect(await gestor.abrirCajon({ conexion })).toMatchObject({ codigo: 'CajonNecesitaDirecto' });
  expect(await gestor.imprimirPaginas({ conexion })).toMatchObject({ codigo: 'CajonNecesitaDirecto' });
  // Without a drawing function the same request is refused with a code instead of throwing.
  const sinVentana = crearGestor({ cola: crearColaSimulada() });
  expect(await sinVentana.imprimir(carga)).toEqual({ ok: false, codigo: 'SoloEnLaApp' });
});

it('por un puerto COM el cajón abre aunque el puerto apenas se esté cerrando', async () => {
  const ticketera = crearTicketeraSimulada({ pausa: 5 });
  const serie = serieSimulada({ COM3: ticketera });
  // With a wait of 1 ms the port starts closing almost as soon as a job ends. The growing pauses
  // below, from 0 to 9 ms, make the next request land before, during and after that closing.
  const gestor = crearGestor({ serie, cola: crearColaSimulada(), esperaAbierto: 1 });
  // Written in lowercase on purpose: it has to find the simulated COM3.
  const conexion = { tipo: 'serie', com: 'com3' };
  expect(await gestor.imprimir({ conexion, documento: ticket('a') })).toEqual({ ok: true });
  for (let i = 0; i < 10; i++) {
    expect(await gestor.abrirCajon({ conexion })).toEqual({ ok: true });
    await new Promise((seguir) => setTimeout(seguir, i));
  }
  // A different speed on the same port means the settings of the earlier opening no longer fit.
  expect(await gestor.abrirCajon({ conexion: { ...conexion, baudios: 19200 } })).toEqual({ ok: true });
  await gestor.cerrarTodo();
  await ticketera.reposar();
  // Ten pulses from the loop and one at the new speed; the ticket asked for none.
  expect(ticketera.trabajos.flatMap(({ pulsos }) => pulsos)).toHaveLength(11);
});

it('la hoja de acentos trae la misma frase en cada tabla', async () => {
  const ticketera = crearTicketeraSimulada({ pausa: 5 });
  const gestor = crearGestor({ serie: serieSimulada({ COM3: ticketera }), cola: crearColaSimulada() });
  expect(await gestor.imprimirPaginas({ conexion: { tipo: 'serie', com: 'COM3' } })).toEqual({
    ok: true,
    paginas: ['pc850', 'pc858', 'wpc1252', 'ascii'],
  });
  await ticketera.reposar();
  // All the tables come in one job. The prefix 'Se' catches both 'Señor' and the unaccented
  // 'Senor', and leaves out the other lines on the sheet.
  const frases = ticketera.trabajos[0]?.lineas
    .map(({ texto }) => texto)
    .filter((texto) => texto.startsWith('Se'));
  // Same order as paginas. PC850 has no euro sign, so it prints EUR, while PC858 and WPC1252 do
  // have it. Plain ASCII also loses the accents and the opening marks.
  expect(frases).toEqual([
    'Señor ¿cuánto? áéíóú ñÑ ¡Sí! 5EUR',
    'Señor ¿cuánto? áéíóú ñÑ ¡Sí! 5€',
    'Señor ¿cuánto? áéíóú ñÑ ¡Sí! 5€',
    'Senor ?cuanto? aeiou nN ?Si! 5EUR',
  ]);
  await gestor.cerrarTodo();
});

it('reconoce una ticketera por lo que contesta, a la velocidad que sea', async () => {
  // The printer answers at 19200 alone, so the attempt at 9600 has to stay silent before the
  // search moves on.
  const ajuste = { baudios: 19200 };
  const serie = serieSimulada({ COM3: crearTicketeraSimulada({ ajuste }), COM4: { recibir() {} } });
  const gestor = crearGestor({ serie, cola: crearColaSimulada({ estado: { pausada: true } }) });
  const reconocer = (conexion: object) => gestor.detectarTicketera({ conexion });
  expect(await reconocer({ tipo: 'serie', com: 'COM3' })).toMatchObject({
    ok: true,
    baudios: 19200,
    nombres: ['EPSON', 'TM-T20II'],
    impide: null,
    intentos: [
      { baudios: 9600, contesta: false },
      { baudios: 19200, contesta: true },
    ],
  });
  // A port that doesn't exist ends the search at the first speed, since trying others can't help.
  expect(await reconocer({ tipo: 'serie', com: 'COM9' })).toMatchObject({
    codigo: 'PuertoNoExiste',
    intentos: [{ baudios: 9600, codigo: 'PuertoNoExiste' }],
  });
  expect(await reconocer({ tipo: 'windows', impresora: 'Caja' })).toMatchObject({
    via: 'windows',
    sabe: true,
  });
  const { conexion } = await enRed({ estado: { sinPapel: true } });
  // Missing paper doesn't prevent recognition: the printer answers, and the problem is reported
  // separately in impide.
  expect(await reconocer(conexion)).toMatchObject({ via: 'red', contesta: true, impide: 'SinPapel' });
  expect(await gestor.probarRed(conexion)).toMatchObject({ ok: true, ms: expect.any(Number) });
  await gestor.cerrarTodo();
});

it('la bitácora guarda lo último y nunca el texto de un ticket', async () => {
  const gestor = crearGestor({ cola: crearColaSimulada() });
  const { conexion } = await enRed();
  await gestor.imprimir({ conexion, documento: ticket('secreto') });
  expect(JSON.stringify(gestor.leerBitacora())).not.toContain('secreto');
  // More entries than the log gives back, so the limits can be seen.
  for (let i = 0; i < 400; i++) gestor.anotar('puertos', `${i}`);
  const cuantos = [undefined, 0, 'x', 1000, -5].map((n) => gestor.leerBitacora(n).sucesos.length);
  // A missing, zero or non-numeric amount falls back to 80, 1000 is capped at 300, and a negative
  // one is raised to 1.
  expect(cuantos).toEqual([80, 80, 80, 300, 1]);
  // Asking for one entry gives the newest, not the oldest.
  expect(gestor.leerBitacora(1).sucesos[0]?.accion).toBe('399');
});
