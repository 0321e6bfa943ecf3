/*
 * Feeds hand-written answer strings to the readers in respuestas.ts and checks the typed values
 * that come out. Broken, empty or oversized answers matter as much as good ones here: they must
 * end in a default or a code, not in an exception.
 */
import { expect, it } from 'vitest';
import {
  codigoDeLaCola,
  leerIdentidad,
  leerInstalacion,
  leerInventario,
  leerProblemas,
} from './respuestas.ts';

// The step matters as well as the number: 5 is a refusal in ABRIR, yet 12 in CORTO has no code of
// its own. 'ERROR: 5' splits into 'ERROR' and ' 5', and that leading space keeps it from matching
// '5'.
it.each([
  ['ABRIR:1801', 'ImpresoraNoExiste'],
  ['ABRIR:5', 'SinPermiso'],
  ['DOC:1804', 'ImpresoraNoAceptaDirecto'],
  ['ESCRIBIR:1722', 'SinRespuesta'],
  ['CORTO:12', 'NoSePudo'],
  ['ERROR: 5', 'NoSePudo'],
])('%s es %s', (respuesta, codigo) => expect(codigoDeLaCola(respuesta)).toBe(codigo));

const b64 = (datos: unknown) =>
  Buffer.from(typeof datos === 'string' ? datos : JSON.stringify(datos)).toString('base64');

it('el inventario queda limpio aunque Windows mande uno solo o cosas raras', () => {
  const vacio = { impresoras: [], usbLibres: [], dispositivos: [] };
  // Three ways to reach the default: nothing after the mark, content that does not decode to JSON,
  // and another mark.
  expect(['INV:', 'INV:zzz', 'ERROR:algo'].map(leerInventario)).toEqual([vacio, vacio, vacio]);
  expect(
    leerInventario(
      `INV:${b64({
        impresoras: {
          nombre: ' Caja\n1 ',
          puerto: 'IP_1',
          host: '10.0.0.9',
          puertoTcp: 0,
          predeterminada: true,
        },
        usbLibres: ['USB001', 'usb004', 'LPT1', null],
        dispositivos: { nombre: 'Impresora', id: 'BTH\\AC67B2001122_C0', servicio: 'usbprint' },
      })}`,
    ),
  ).toEqual({
    impresoras: [
      {
        nombre: 'Caja 1',
        controlador: '',
        puerto: 'IP_1',
        predeterminada: true,
        host: '10.0.0.9',
        puertoTcp: 9100,
        estado: '',
      },
    ],
    usbLibres: ['USB001'],
    dispositivos: [{ nombre: 'Impresora', id: 'BTH\\############_C0', servicio: 'usbprint' }],
  });
  // Names 0, 10, 20, 30 and 40 are empty, so 45 of the 50 remain and the cap leaves 40. Cutting
  // before filtering would leave only 36.
  const muchas = Array.from({ length: 50 }, (_, i) => ({ nombre: i % 10 ? `P${i}` : '' }));
  expect(leerInventario(`INV:${b64({ impresoras: muchas })}`).impresoras).toHaveLength(40);
});

it('los problemas, la identidad y la instalación se leen igual de bien', () => {
  const malo = { Name: 'CH340', PNPDeviceID: 'USB\\VID_1A86', ConfigManagerErrorCode: 10 };
  expect(leerProblemas(`DIS:${b64(malo)}`)).toEqual([{ nombre: 'CH340', id: 'USB\\VID_1A86', codigo: 10 }]);
  expect(leerProblemas('DIS:')).toEqual([]);
  // The null and the list disappear, while the number 0 is kept as text.
  expect(leerIdentidad(`IDN:${b64({ id: 'X&AC67B2001122_C', error: 0, nada: null, lista: [1] })}`)).toEqual({
    id: 'X&############_C',
    error: '0',
  });
  expect(
    [`INS:OK:${b64('Ticketera (Tarvi)')}`, 'INS:PERMISO', 'INS:PUERTO', 'INS:ERROR:sin espacio'].map(
      leerInstalacion,
    ),
  ).toEqual([
    { ok: true, impresora: 'Ticketera (Tarvi)' },
    { ok: false, codigo: 'SinPermisoInstalar' },
    { ok: false, codigo: 'ConexionInvalida' },
    { ok: false, codigo: 'NoSePudo', detalle: 'sin espacio' },
  ]);
});
