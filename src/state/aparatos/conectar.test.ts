/*
 * These tests run device setup, repair suggestions and live weighing against a fake bridge
 * installed by `ponerPuente`, so no hardware is needed. Candidate ordering, summary phrases and
 * unit detection are checked as plain input and output. The connection and listening tests go
 * further: they feed answers through the bridge, then look at the result, the saved settings and
 * the calls received. Saved settings are shared between tests, so they are reset before each one.
 */
import { beforeEach, expect, it, test } from 'vitest';
import type { ConexionSerie, ImpresoraInstalada, PuertoClasificado } from '../../base/tipos/aparatos.ts';
import { ajustarAparato, leerAjustesAparatos } from './ajustes.ts';
import { siguienteArreglo, unidadPorProporcion } from './arreglos.ts';
import { escucharBascula } from './bascula.ts';
import { candidatosTicketera, puertosParaBascula } from './candidatos.ts';
import { conectarMisAparatos } from './conectar.ts';
import { ponerPuente } from './puente.prueba.ts';
import { resumenDeHallazgos } from './resumenDeHallazgos.ts';
import { AJUSTES_APARATOS_INICIALES } from './sanearAjustes.ts';

/**
 * The `chip` key exists only when `clase` is given, because spreading `undefined` adds nothing.
 * That lets a test tell a port with no known chip from one whose chip is identified.
 */
const puerto = (com: string, tipo: PuertoClasificado['tipo'] = 'usb', clase?: string) =>
  ({
    com,
    tipo,
    nombre: '',
    nota: '',
    ...(clase && { chip: { clase, nombre: clase } }),
  }) as PuertoClasificado;
/**
 * `datos` is spread last so a test can override the defaults, for instance turning `ticketera` off
 * to get a sheet printer.
 */
const impresora = (nombre: string, datos: Partial<ImpresoraInstalada> = {}) =>
  ({ nombre, ticketera: true, predeterminada: false, papel: null, ...datos }) as ImpresoraInstalada;

beforeEach(() => {
  localStorage.clear();
  // The tests write settings through `ajustarAparato`, directly or by connecting. Without this
  // reset, a serial ticketera saved by one test could reserve its port in the next.
  for (const aparato of ['ticketera', 'cajon', 'bascula'] as const)
    ajustarAparato(aparato, AJUSTES_APARATOS_INICIALES[aparato]);
});

test('se prueba primero lo más probable, y nunca la entrada del Bluetooth', () => {
  const hallados = {
    impresoras: [
      impresora('POS-58'),
      impresora('Láser', { ticketera: false }),
      impresora('De red', { predeterminada: true, host: '10.0.0.5' }),
    ],
    puertos: [
      puerto('COM1', 'serie'),
      { ...puerto('COM2', 'bluetooth'), nota: 'entrante' as const },
      puerto('COM3', 'bluetooth'),
      puerto('COM4', 'usb', 'adaptador'),
      puerto('COM5', 'usb', 'ticketera'),
    ],
  };
  // Láser is missing because it is not marked as a ticketera, and COM2 because its note is
  // `entrante`. The network printer is identified by its host, not its Windows name. Among the
  // ports, the chip classed as `ticketera` goes first and the generic adapter last.
  expect(candidatosTicketera(hallados).map(({ id }) => id)).toEqual([
    'red:10.0.0.5',
    'win:POS-58',
    'com:COM5',
    'com:COM3',
    'com:COM1',
    'com:COM4',
  ]);
  // COM3 is passed as occupied, so it drops out. COM5 is free but is left out too, since its chip
  // belongs to a ticketera; only COM4 and COM1 remain.
  expect(puertosParaBascula(hallados, 'COM3').map(({ com }) => com)).toEqual(['COM4', 'COM1']);
});

test('un botón deja puestas la ticketera que contesta y la báscula, cada una en su puerto', async () => {
  const progreso: string[] = [];
  const puente = ponerPuente({
    buscar: async () => ({
      ok: true,
      impresoras: [],
      puertos: [puerto('COM3'), puerto('COM5'), puerto('COM6')],
    }),
    // Each port gives a successful reply, but only COM5 sets `contesta`. This proves that `ok`
    // alone is not enough for a serial candidate to be accepted.
    reconocer: async ({ conexion: { com } }: { conexion: ConexionSerie }) => ({
      ok: true,
      via: 'serie',
      contesta: com === 'COM5',
      baudios: 19_200,
      nombres: ['EPSON', 'TM-T20II'],
    }),
    buscarBascula: async ({ conexion }: { conexion: ConexionSerie }) =>
      conexion.com === 'COM6'
        ? {
            ok: true,
            kg: 0.385,
            cfg: {
              conexion: { ...conexion, baudios: 9600, bitsDatos: 7, paridad: 'even' },
              peticion: 'TOLEDO',
            },
          }
        : { ok: false, codigo: 'BasculaMuda' },
  });
  const resultado = await conectarMisAparatos((texto) => progreso.push(texto));
  expect(resultado).toMatchObject({
    ticketera: { nombre: 'EPSON TM-T20II', via: 'serie', papelSeguro: false },
    bascula: { com: 'COM6', kg: 0.385 },
    enRed: [],
  });
  // The speed saved is the 19200 the printer reported, and the scale keeps the whole serial format
  // found with it, not just the port.
  expect(leerAjustesAparatos()).toMatchObject({
    ticketera: { activa: true, conexion: 'serie', com: 'COM5', baudios: 19_200 },
    bascula: { activa: true, com: 'COM6', bitsDatos: 7, paridad: 'even', peticion: 'TOLEDO' },
  });
  // COM3 is tried and stays mute, COM5 is skipped because the ticketera has just taken it, and
  // COM6 answers. This fails if the scale search runs before the ticketera is saved.
  expect(puente.buscarBascula.mock.calls.map(([{ conexion }]) => conexion.com)).toEqual(['COM3', 'COM6']);
  expect(progreso.at(-1)).toBe('');
});

test('sin ticketera se ofrecen las de la red, menos la impresora de hojas', async () => {
  ponerPuente({
    buscar: async () => ({
      ok: true,
      puertos: [],
      impresoras: [impresora('Láser', { ticketera: false, host: '10.0.0.9' })],
    }),
    buscarEnRed: async () => ({ ok: true, hosts: ['10.0.0.5', '10.0.0.9'] }),
  });
  expect(await conectarMisAparatos()).toMatchObject({ ticketera: null, enRed: ['10.0.0.5'] });
});

it.each([
  [0, 0, 'Tarvi no encontró impresoras instaladas en Windows ni puertos para báscula, cajón o Bluetooth.'],
  [
    1,
    0,
    'Tarvi encontró 1 impresora instalada en Windows (P1). No encontró puertos para báscula, cajón o Bluetooth.',
  ],
  [
    6,
    2,
    'Tarvi encontró 6 impresoras instaladas en Windows (P1, P2, P3 y 3 más) y 2 puertos para báscula, cajón o Bluetooth (COM1, COM2).',
  ],
])('con %i impresoras y %i puertos', (cuantas, puertos, frase) => {
  // Names run from P1 upwards. With six printers the phrase lists three and counts the remaining
  // 3, while one printer checks the singular wording.
  const impresoras = Array.from({ length: cuantas }, (_, i) => impresora(`P${i + 1}`));
  expect(
    resumenDeHallazgos({
      impresoras,
      puertos: Array.from({ length: puertos }, (_, i) => puerto(`COM${i + 1}`)),
    }),
  ).toBe(frase);
});

test('cada arreglo se prueba una vez, hasta que no queda ninguno', () => {
  const ajustes = structuredClone(AJUSTES_APARATOS_INICIALES);
  // Applies each suggested patch and records its key before asking again, as repeated failed
  // attempts would. The loop ends only when the suggester returns null, so a key offered forever
  // would hang the test.
  const recorrer = (
    dar: (probados: string[]) => { clave: string; parche: object } | null,
    aparato: 'ticketera' | 'cajon',
  ) => {
    const probados: string[] = [];
    for (let uno = dar(probados); uno; uno = dar(probados)) {
      probados.push(uno.clave);
      Object.assign(ajustes[aparato], uno.parche);
    }
    return probados;
  };
  ajustes.ticketera.pagina = 'wpc1252';
  expect(recorrer((p) => siguienteArreglo('ticketera', 'simbolos', ajustes, p), 'ticketera')).toEqual([
    'pagina:ascii',
    'grafico',
  ]);
  ajustes.ticketera.papel = '80b';
  expect(siguienteArreglo('ticketera', 'angosta', ajustes, [])?.parche).toEqual({ papel: '58' });
  // Pin 1 is the current setting and is also passed as already tried, so the walk has to offer 0
  // and then 2.
  ajustes.cajon.pin = 1;
  expect(recorrer((p) => siguienteArreglo('cajon', 'noAbrio', ajustes, ['pin:1', ...p]), 'cajon')).toEqual([
    'pin:0',
    'pin:2',
  ]);
});

// What decides is the ratio of reading to stated weight: 385 / 0.385 = 1000 gives `g`, 0.849 /
// 0.385 ≈ 2.205 gives `lb`, and 0.001 gives `kg`. A ratio near 1.04 matches no unit, and a zero
// reading gives null.
it.each([
  [385, 0.385, 'g'],
  [0.849, 0.385, 'lb'],
  [0.000385, 0.385, 'kg'],
  [0.4, 0.385, null],
  [0, 0.385, null],
])('leyó %f y marca %f: %s', (leido, dicho, unidad) => {
  expect(unidadPorProporcion(leido, dicho)).toBe(unidad);
});

test('el peso en vivo se reporta una vez si falla, y se deja de oír una sola vez', async () => {
  ajustarAparato('bascula', { activa: true, com: 'COM3' });
  let mandar = (_: object) => {};
  const puente = ponerPuente({
    alPeso: (oir: (lectura: object) => void) => {
      mandar = oir;
      // Unsubscribing does nothing here, so `mandar` keeps delivering after `dejar`. The last
      // reading must therefore be dropped by `escucharBascula` itself.
      return () => {};
    },
  });
  const leido: unknown[] = [];
  const dejar = escucharBascula(({ kg, error }) => leido.push(error ?? kg));
  mandar({ error: 'BasculaCallada' });
  // Silence from the scale reaches the listener but is not logged. Of the two failures that
  // follow, only one is logged.
  expect(puente.bitacora).not.toHaveBeenCalled();
  mandar({ error: 'PuertoNoExiste' });
  mandar({ error: 'SeCorto' });
  mandar({ kg: 0.5, estable: true, aviso: null });
  expect(puente.bitacora).toHaveBeenCalledTimes(1);
  dejar();
  dejar();
  mandar({ kg: 1, estable: true, aviso: null });
  // Polling allows for `detener` being called asynchronously; two calls to `dejar` must still add
  // up to one stop.
  await expect.poll(() => puente.detener.mock.calls.length).toBe(1);
  expect(leido).toEqual(['BasculaCallada', 'PuertoNoExiste', 'SeCorto', 0.5]);
});
