/*
 * Runs the device manager against simulated scales, over a fake serial port or a real local
 * socket, and checks what weighing, watching and searching answer. `conectar` builds a manager and
 * collects its weight notices; `deprisa` runs a request on a fake clock so that long waits cost
 * nothing. Closers pile up in `alTerminar` and run after every test. The later tests wrap the
 * simulated port's `crear` to delay its opening or make its `drain` fail.
 */
import { afterEach, expect, it, vi } from 'vitest';
import {
  type AparatoSimulado,
  crearBasculaSimulada,
  crearColaSimulada,
  serieSimulada,
  servirEnRed,
} from '../aparatos-simulados/index.ts';
import type { AvisoDePeso } from './enlace-bascula.ts';
import { FAMILIAS, SIETE_BITS } from './familias.prueba.ts';
import { crearGestor } from './index.ts';

const alTerminar: (() => unknown)[] = [];
// Real timers come back first, because a closer that waits on a timer would hang on a fake clock
// nobody advances. `splice(0)` empties the list as it reads it, so a closer doesn't run again
// after the next test.
afterEach(async () => {
  vi.useRealTimers();
  await Promise.all(alTerminar.splice(0).map((soltar) => soltar()));
});

function conectar(aparatos: Record<string, AparatoSimulado>) {
  const avisos: AvisoDePeso[] = [];
  const gestor = crearGestor({
    serie: serieSimulada(aparatos),
    cola: crearColaSimulada(),
    // The scale search announces its progress through this same function on 'aparatos:deteccion',
    // so the channel is checked to keep `avisos` to weights and their errors.
    avisar: (canal, dato) => canal === 'aparatos:peso' && avisos.push(dato as AvisoDePeso),
  });
  alTerminar.push(gestor.cerrarTodo);
  return { gestor, avisos };
}

/** Lo que conteste, sin esperar de verdad lo que tarda una báscula. */
async function deprisa<T>(pedir: () => Promise<T>): Promise<T> {
  // The clock must be faked before `pedir` is called, or the timers it sets would be real ones.
  // `finally` also runs on a rejection, so the loop below ends in that case too and the caller
  // gets the error.
  vi.useFakeTimers();
  let listo = false;
  const respuesta = pedir().finally(() => {
    listo = true;
  });
  while (!listo) await vi.advanceTimersByTimeAsync(10);
  return respuesta;
}

const COM1 = { tipo: 'serie', com: 'COM1' };
// A family with a `pide` is simulated as a scale that waits to be asked; without one, as a scale
// that sends by itself. The same `ajuste` goes to the simulated scale and to the requested
// connection, so both ends agree on the serial settings.
it.each(FAMILIAS)('pesa con una báscula %s', async (peticion, formato, pide, ajuste) => {
  const modo = pide ? 'peticion' : 'continuo';
  const { gestor } = conectar({
    COM1: crearBasculaSimulada({ modo, formato, pide, kg: 1.25, ajuste, cada: 50 }),
  });
  const pedido = { conexion: { ...COM1, ...ajuste }, peticion, unidad: 'auto' };
  expect(await deprisa(() => gestor.pesar(pedido))).toMatchObject({ ok: true, kg: 1.25, estable: true });
});

it.each([
  ['TOLEDO', 'toledo', '57', { baudios: 9600, ...SIETE_BITS }],
  ['CAS', 'casEcr', '05', { baudios: 9600, bitsDatos: 8, paridad: 'none' }],
] as const)('encuentra sola una %s', async (peticion, formato, pide, ajuste) => {
  // The search is told just COM1 and the unit. The serial settings and the protocol expected in
  // `cfg` have to come from the candidate that got a weight.
  const { gestor } = conectar({
    COM1: crearBasculaSimulada({ modo: 'peticion', formato, pide, kg: 1.25, ajuste }),
  });
  expect(await deprisa(() => gestor.detectarBascula({ conexion: COM1, unidad: 'kg' }))).toMatchObject({
    ok: true,
    kg: 1.25,
    cfg: { conexion: { com: 'COM1', ...ajuste }, peticion, unidad: 'kg' },
  });
  // El puerto quedó libre para pesar enseguida.
  const pedido = { conexion: { ...COM1, ...ajuste }, peticion };
  expect(await deprisa(() => gestor.pesar(pedido))).toMatchObject({ kg: 1.25 });
});

it('distingue una báscula que habla raro de un cable suelto', async () => {
  // Whatever it receives, it answers two bytes that don't make a weight. They still count as bytes
  // heard, and that is what separates BasculaIlegible from the BasculaMuda of COM2, which swallows
  // everything.
  const rara = {
    recibir: (_: Uint8Array, responder: (bytes: Uint8Array) => void = () => {}) =>
      responder(Buffer.from([0x81, 0x0d])),
  };
  const { gestor } = conectar({ COM1: rara, COM2: { recibir() {} } });
  const buscar = (com: string) => deprisa(() => gestor.detectarBascula({ conexion: { tipo: 'serie', com } }));
  expect(await buscar('COM1')).toMatchObject({ codigo: 'BasculaIlegible' });
  expect(await buscar('COM2')).toMatchObject({ codigo: 'BasculaMuda' });
  // A port that doesn't exist ends the search at the first candidate, hence a list with exactly
  // one attempt.
  expect(await buscar('COM9')).toMatchObject({ codigo: 'PuertoNoExiste', intentos: [expect.anything()] });
});

it('una sola conexión sirve a todos los que miran el peso', async () => {
  const bascula = crearBasculaSimulada({ kg: 1, cada: 20 });
  const { gestor, avisos } = conectar({ COM1: bascula });
  const pedido = { conexion: COM1, peticion: 'continuo' };
  // The count of watchers goes 1, 2 and back to 1 with the first `detener`. `pesar` raises it to 2
  // while it works and leaves it at 1, so the port stays taken until the second `detener` brings
  // it to 0.
  await gestor.escuchar(pedido);
  await gestor.escuchar(pedido);
  await gestor.detener();
  expect(await gestor.pesar(pedido)).toMatchObject({ kg: 1 });
  // El puerto es de la báscula mientras alguien la mire.
  expect(await gestor.abrirCajon({ conexion: COM1 })).toMatchObject({
    codigo: 'PuertoDeLaBascula',
    detalle: 'COM1',
  });
  bascula.poner(2.5);
  await expect.poll(() => avisos.at(-1)).toMatchObject({ kg: 2.5 });
  await gestor.detener();
  expect(await gestor.abrirCajon({ conexion: COM1 })).toEqual({ ok: true });
  // Y si lo tenía el cajón, la báscula lo toma.
  expect(await gestor.pesar(pedido)).toMatchObject({ kg: 2.5 });
});

it('una báscula que se desconecta vuelve sola', async () => {
  const bascula = crearBasculaSimulada({ kg: 1, cada: 20 });
  const servidor = await servirEnRed(bascula);
  alTerminar.push(servidor.cerrar);
  const { gestor, avisos } = conectar({});
  await gestor.escuchar({ conexion: { tipo: 'red', host: '127.0.0.1', puerto: servidor.puerto } });
  await expect.poll(() => avisos.at(-1)).toMatchObject({ kg: 1 });
  // Whoever watches must hear of the cut as SeCorto and then get weights again without another
  // call to `escuchar`.
  servidor.tirar();
  await expect.poll(() => avisos.some((aviso) => 'error' in aviso && aviso.error === 'SeCorto')).toBe(true);
  bascula.poner(3);
  // The connection has to be opened again first, so this allows more than the one second
  // `expect.poll` waits by default.
  await expect.poll(() => avisos.at(-1), { timeout: 5000 }).toMatchObject({ kg: 3 });
});

it('volver a mirar el peso mientras el puerto apenas abría no lo encuentra ocupado', async () => {
  const { crear, ...simulada } = serieSimulada({ COM1: crearBasculaSimulada({ kg: 1, cada: 20 }) });
  const conBluetooth = async (opciones: Parameters<typeof crear>[0]) => {
    const puerto = await crear(opciones);
    const abrir = puerto.open.bind(puerto);
    // Puts 60 ms between asking for the port and having it, so the `detener` below arrives while
    // it is still opening. `open` was bound beforehand because it is called later without its
    // object.
    puerto.open = (listo) => void setTimeout(abrir, 60, listo);
    return puerto;
  };
  const avisos: AvisoDePeso[] = [];
  const gestor = crearGestor({
    serie: { ...simulada, crear: conBluetooth },
    cola: crearColaSimulada(),
    avisar: (_canal, dato) => avisos.push(dato as AvisoDePeso),
  });
  alTerminar.push(gestor.cerrarTodo);
  const pedido = { conexion: COM1, peticion: 'continuo' };
  await gestor.escuchar(pedido);
  // `detener` runs up to its first wait before `escuchar` starts, so the second request finds no
  // current link and creates its own, which has to wait for the first one to let go of the port.
  await Promise.all([gestor.detener(), gestor.escuchar(pedido)]);
  // Looks at the first notice, not the last: an error about a busy port before the weight would
  // make this fail.
  await expect.poll(() => avisos[0]).toMatchObject({ kg: 1 });
});

it('contesta aunque el puerto no termine de abrir, y al volver a pesar ya está libre', async () => {
  const { crear, ...simulada } = serieSimulada({ COM1: crearBasculaSimulada({ kg: 1, cada: 20 }) });
  const aperturas: string[] = [];
  const primeraLenta = async (opciones: Parameters<typeof crear>[0]) => {
    const puerto = await crear(opciones);
    const abrir = puerto.open.bind(puerto);
    puerto.open = (listo) => {
      // `push` returns the new length, so it gives 1 just for the first opening, which takes 6000
      // ms; later ones find a longer list and don't wait.
      const espera = aperturas.push('empieza') === 1 ? 6000 : 0;
      setTimeout(() => {
        aperturas.push('abre');
        abrir(listo);
      }, espera);
    };
    return puerto;
  };
  const gestor = crearGestor({ serie: { ...simulada, crear: primeraLenta }, cola: crearColaSimulada() });
  alTerminar.push(gestor.cerrarTodo);
  await deprisa(async () => {
    expect(await gestor.pesar({ conexion: COM1 })).toEqual({ ok: false, codigo: 'BasculaCallada' });
    // `pesar` gave up at 3500 ms, and there is no 'abre' yet: the answer didn't wait for the port
    // to finish opening.
    expect(aperturas).toEqual(['empieza']);
    // This weighing starts at about 3500 ms and has until about 7000. The port is let go once the
    // slow opening ends at 6000, which leaves around one second to open it again and read the
    // weight.
    expect(await gestor.pesar({ conexion: COM1 })).toMatchObject({ kg: 1 });
  });
});

it('si la báscula calla se avisa una vez, y no hace falta volver a conectarla', async () => {
  vi.useFakeTimers();
  const bascula = crearBasculaSimulada({ kg: 1 });
  bascula.estado.muda = true;
  const { gestor, avisos } = conectar({ COM1: bascula });
  await gestor.escuchar({ conexion: COM1 });
  await vi.advanceTimersByTimeAsync(20_000);
  // Compares the whole list, so a second notice during the twenty seconds of silence would fail
  // the test.
  expect(avisos).toEqual([{ error: 'BasculaCallada' }]);
  bascula.estado.muda = false;
  await vi.advanceTimersByTimeAsync(500);
  expect(avisos.at(-1)).toMatchObject({ kg: 1 });
});

it('si la desenchufan sin que el puerto se entere, se nota y vuelve sola', async () => {
  vi.useFakeTimers();
  const bascula = crearBasculaSimulada({ kg: 1 });
  const { crear, ...simulada } = serieSimulada({ COM1: bascula });
  let desenchufada = false;
  const avisos: AvisoDePeso[] = [];
  const gestor = crearGestor({
    serie: {
      ...simulada,
      async crear(opciones) {
        const puerto = await crear(opciones);
        // The port emits neither 'error' nor 'close'; the failure shows in the `drain` callback
        // alone. The flag is read on each call, so changing it later affects a port that is
        // already open.
        puerto.drain = (listo) => listo(desenchufada ? new Error('Input/output error, cannot drain') : null);
        return puerto;
      },
    },
    cola: crearColaSimulada(),
    avisar: (_canal, dato) => avisos.push(dato as AvisoDePeso),
  });
  alTerminar.push(gestor.cerrarTodo);
  await gestor.escuchar({ conexion: COM1 });
  await vi.advanceTimersByTimeAsync(1000);
  bascula.estado.muda = true;
  desenchufada = true;
  await vi.advanceTimersByTimeAsync(6000);
  // The log is where the fall is checked, before plugging the scale back in; otherwise the last
  // weight alone wouldn't prove that the link had noticed.
  expect(gestor.leerBitacora().sucesos).toContainEqual(expect.objectContaining({ accion: 'cayo' }));
  bascula.estado.muda = false;
  desenchufada = false;
  await vi.advanceTimersByTimeAsync(6000);
  expect(avisos.at(-1)).toMatchObject({ kg: 1 });
});

it('dice por qué no hay peso', async () => {
  // COM1 speaks when asked, yet below it is listened to as 'continuo', so nobody asks and it stays
  // silent. COM2 answers with a frame that means a negative weight. COM3 doesn't settle, so its
  // answer comes when the deadline runs out, marked as not stable.
  const { gestor } = conectar({
    COM1: crearBasculaSimulada({ modo: 'peticion', formato: 'simple' }),
    COM2: { recibir: (_, responder) => responder?.(Buffer.from('\x02?\x04\r')) },
    COM3: crearBasculaSimulada({ kg: 2, estable: false }),
  });
  const pesar = (com: string, peticion: string) =>
    deprisa(() => gestor.pesar({ conexion: { tipo: 'serie', com }, peticion }));
  expect(await pesar('COM9', 'P')).toEqual({ ok: false, codigo: 'PuertoNoExiste' });
  expect(await pesar('COM1', 'continuo')).toEqual({ ok: false, codigo: 'BasculaCallada' });
  expect(await pesar('COM2', 'TOLEDO')).toEqual({ ok: false, codigo: 'PesoNegativo' });
  expect(await pesar('COM3', 'continuo')).toMatchObject({ ok: true, kg: 2, estable: false });
  // A Windows printer isn't a valid connection for a scale: it is turned down before any port is
  // opened, so the fake clock isn't needed.
  expect(await gestor.pesar({ conexion: { tipo: 'windows', impresora: 'x' } })).toMatchObject({
    codigo: 'ConexionInvalida',
  });
});
