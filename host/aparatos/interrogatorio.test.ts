/*
 * Checks the interrogation of devices against simulated ones, and then the helpers that judge,
 * name and trim its record. The first three tests go through a full manager, with the network
 * devices served on a loopback port that is closed afterwards. The later tests skip the devices
 * and feed hand-built steps or records straight to `concluir`, `nombreDe`, `viaDe` and `caber`.
 */
import { expect, it } from 'vitest';
import type { AnalisisDeBytes, FichaAparato } from '../../src/base/tipos/aparatos.ts';
import { analizarBytes } from '../aparatos-nucleo/index.ts';
import {
  crearAparatoGrabado,
  crearBasculaSimulada,
  crearColaSimulada,
  crearTicketeraSimulada,
  serieSimulada,
  servirEnRed,
} from '../aparatos-simulados/index.ts';
import { caber, concluir, nombreDe, TOPE_FICHA, viaDe } from './ficha.ts';
import { crearGestor } from './index.ts';

/**
 * The default serial factory holds no ports, which is what makes COM7 missing in the test without
 * a port.
 */
const crear = (serie = serieSimulada({})) =>
  crearGestor({ serie, cola: crearColaSimulada(), escalaBusqueda: 0.001 });

/**
 * The cast skips the `ok` check: a failed answer gives undefined here, and the expectation on the
 * record then fails.
 */
const fichaDe = (resultado: object) => (resultado as { ficha: FichaAparato }).ficha;

it('una ticketera de red dice quién es sin imprimir nada', async () => {
  const ticketera = crearTicketeraSimulada({ pausa: 1 });
  const { puerto, cerrar } = await servirEnRed(ticketera);
  const ficha = fichaDe(
    await crear().interrogar({
      aparato: 'ticketera',
      conexion: { tipo: 'red', host: '127.0.0.1', puerto },
      motivo: 'No imprime bien ¡ñ!',
      quePaso: 'sale\nchino',
    }),
  );
  await cerrar();
  // The reason loses its spaces, signs and non-ASCII letters, while the account keeps its words
  // and turns the line break into a space. A network connection has no speeds to try, so the 12
  // steps are one pass over the printer questions, of which 6 got an answer.
  expect(ficha).toMatchObject({
    motivo: 'Noimprimebien',
    quePaso: 'sale chino',
    nombres: ['EPSON', 'TM-T20II'],
    nombre: 'EPSON TM-T20II',
    via: 'por la red',
    conclusion: { pasos: 12, pasosConRespuesta: 6, habloSolo: false },
  });
  // The questions must leave no paper behind, so the simulated printer's job list has to stay
  // empty.
  expect(ticketera.trabajos).toEqual([]);
});

it('lo que se grabó de una báscula sirve para volver a pesar con ella', async () => {
  const bascula = crearBasculaSimulada({ modo: 'peticion', formato: 'casEcr', kg: 2.5 });
  const { puerto, cerrar } = await servirEnRed(bascula);
  const conexion = { tipo: 'red', host: '127.0.0.1', puerto };
  const ficha = fichaDe(await crear().interrogar({ aparato: 'bascula', conexion }));
  await cerrar();
  expect(ficha).toMatchObject({ motivo: 'PedidoDesdeLaTienda', conclusion: { mejor: { envio: '05' } } });

  // The record itself now plays the scale. Weighing against it must give the same 2.5 kg, which
  // proves that the recorded bytes are enough to reproduce the device.
  const repetida = await servirEnRed(crearAparatoGrabado(ficha));
  const gestor = crear();
  const otra = { tipo: 'red', host: '127.0.0.1', puerto: repetida.puerto };
  expect(await gestor.pesar({ conexion: otra, peticion: 'CAS' })).toMatchObject({ ok: true, kg: 2.5 });
  await gestor.cerrarTodo();
  await repetida.cerrar();
});

it('sin puerto se detiene, y aun así entrega lo que sabe', async () => {
  const conexion = { tipo: 'serie', com: 'COM7' };
  const ficha = fichaDe(await crear().interrogar({ aparato: 'bascula', conexion }));
  // A missing port stops the plan at its first step, yet that step is still in the record. The
  // array match also fixes the length, so a second attempt would fail the test.
  expect(ficha).toMatchObject({
    error: 'PuertoNoExiste',
    identidad: { puerto: { ausente: true } },
    grabacion: [{ que: 'escuchar 9600 8N', codigo: 'PuertoNoExiste' }],
    conclusion: { pasosConRespuesta: 0, mejor: null },
  });
  const deWindows = { aparato: 'cajon', conexion: { tipo: 'windows', impresora: 'Caja' } };
  // A Windows printer gets no byte steps; what is known comes from its queue.
  expect(fichaDe(await crear().interrogar(deWindows))).toMatchObject({
    grabacion: [],
    windows: { trabajos: 0 },
    via: 'como impresora de Windows',
  });
  // The connection is well formed here; it is the unknown device kind that gets refused.
  expect(await crear().interrogar({ aparato: 'lector', conexion })).toEqual({
    ok: false,
    codigo: 'ConexionInvalida',
  });
});

/**
 * Starts from the analysis of no bytes and overrides what a test cares about, so `{}` stands for a
 * step without an answer.
 */
const paso = (analisis: Partial<AnalisisDeBytes>, recibido: { t: number; hex: string }[] = []) => ({
  forma: { tipo: 'red' as const },
  envio: '',
  que: `${analisis.legibles}`,
  recibido,
  analisis: { ...analizarBytes([]), ...analisis },
  codigo: null,
});

it('el mejor paso es el que mejor se lee, y entre iguales el más largo', () => {
  const pasos = [{ bytes: 9, legibles: 40 }, { bytes: 3, legibles: 90 }, { bytes: 5, legibles: 90 }, {}].map(
    (uno) => paso(uno),
  );
  // Two steps tie at 90 legible and the one with 5 bytes beats the one with 3; the 9 bytes at 40
  // lose despite being longer. The empty step counts among the 4 steps but not among the 3
  // answers.
  expect(concluir(pasos, 7)).toMatchObject({
    pasos: 4,
    pasosConRespuesta: 3,
    habloSolo: true,
    mejor: { bytes: 5 },
    ms: 7,
  });
});

it('detrás de un adaptador no se sabe quién es, pero sí por dónde está', () => {
  const chip = { vid: '1a86', pid: '7523', nombre: 'Adaptador USB-serie CH340', clase: 'adaptador' as const };
  const puerto = {
    tipo: 'usb' as const,
    chip,
    fabricante: '',
    nombre: 'USB-SERIAL CH340 (COM3)',
    pnp: '',
    vendorId: null,
    productId: null,
  };
  const identidad = (datos: object) =>
    ({
      nombres: [],
      identidad: { conexion: { tipo: 'serie', com: 'COM3' }, puerto: { ...puerto, ...datos } },
    }) as unknown as FichaAparato;
  // A known adapter chip names the cable and not the device, so the name is null and the chip only
  // describes the route.
  expect([nombreDe(identidad({})), viaDe(identidad({}))]).toEqual([null, 'por un adaptador USB-serie CH340']);
  // Without a chip the port's own name is used, minus its "(COM3)" ending.
  const propio = identidad({ chip: null, nombre: 'Báscula X (COM3)', tipo: 'bluetooth' });
  expect([nombreDe(propio), viaDe(propio)]).toEqual(['Báscula X', 'por Bluetooth']);
});

it('una ficha enorme se recorta por lo más largo hasta que cabe', () => {
  const trozos = (cuantos: number) =>
    Array.from({ length: cuantos }, (_, t) => ({ t, hex: 'ab'.repeat(50) }));
  // The second step alone carries 2000 chunks of 100 hex characters, or 200,000 characters; the
  // first has 10 chunks and must come out untouched.
  const ficha = { grabacion: [paso({}, trozos(10)), paso({}, trozos(2000))] } as unknown as FichaAparato;
  const { grabacion } = caber(ficha);
  // The length is measured on the object passed in and not on the returned one, so the trimming
  // has to happen in place.
  expect(JSON.stringify(ficha).length).toBeLessThanOrEqual(TOPE_FICHA);
  expect(grabacion.map(({ recortado, recibido }) => [recortado, recibido.length > 1])).toEqual([
    [undefined, true],
    [true, true],
  ]);
});
