/*
 * Checks the rules around a connection: which raw data passes and with what defaults, which is
 * refused and over which field, when two connections share a queue, how a listed port is
 * classified and which code an error gets. The tables use exact equality for cleaned connections
 * and refusals, so an extra field would fail; ports are compared only on the fields written in
 * each row.
 */
import { expect, it } from 'vitest';
import { canalDe, clasificarPuerto, codigoDeError, ErrorDeAparato, sanearConexion } from './index.ts';

// Optional settings are forgiven: 'mark' becomes 'none', 1.5 stop bits become 1, and unknown
// fields vanish. The grafico flag needs a real true, so 'sí' counts as false.
it.each([
  [
    {
      tipo: 'serie',
      com: ' com9 ',
      baudios: '9600',
      bitsDatos: '7',
      paridad: 'mark',
      bitsParada: 1.5,
      otro: 1,
    },
    { tipo: 'serie', com: 'COM9', baudios: 9600, bitsDatos: 7, paridad: 'none', bitsParada: 1 },
  ],
  [
    { tipo: 'serie', com: 'COM999' },
    { tipo: 'serie', com: 'COM999', baudios: 9600, bitsDatos: 8, paridad: 'none', bitsParada: 1 },
  ],
  [
    { tipo: 'red', host: ' caja-1.local ', puerto: '' },
    { tipo: 'red', host: 'caja-1.local', puerto: 9100 },
  ],
  [
    { tipo: 'windows', impresora: 'Térmica ñ', grafico: 'sí' },
    { tipo: 'windows', impresora: 'Térmica ñ', grafico: false },
  ],
])('pasa %o', (cruda, conexion) => expect(sanearConexion(cruda)).toEqual({ ok: true, conexion }));

// Edges just past each limit: a host holds 253 characters and a printer name 220, so 254 and 221
// fail. 'toString' exists on every plain object, which is why the type is checked against a list
// before it is used as a key. An empty speed is refused, although an empty network port means the
// default one.
it.each<[unknown, string, string]>([
  [null, 'ConexionInvalida', 'tipo'],
  [{ tipo: 'usb' }, 'ConexionInvalida', 'tipo'],
  [{ tipo: 'toString' }, 'ConexionInvalida', 'tipo'],
  ...['COM0', 'COM01', 'COM1000', 'LPT1', '/dev/ttyS0', ['COM1']].map((com): [unknown, string, string] => [
    { tipo: 'serie', com },
    'FaltaPuerto',
    'com',
  ]),
  ...[9601, 0, '', {}].map((baudios): [unknown, string, string] => [
    { tipo: 'serie', com: 'COM1', baudios },
    'VelocidadInvalida',
    'baudios',
  ]),
  ...['', '-a', 'a_b', 'a:1', '::1', 'a/b', 'a'.repeat(254)].map((host): [unknown, string, string] => [
    { tipo: 'red', host },
    'FaltaDireccion',
    'host',
  ]),
  ...[0, 65536, 91.5, '9100x', []].map((puerto): [unknown, string, string] => [
    { tipo: 'red', host: '10.0.0.1', puerto },
    'PuertoDeRedInvalido',
    'puerto',
  ]),
  ...['  ', 'a\tb', 'x'.repeat(221), 7].map((impresora): [unknown, string, string] => [
    { tipo: 'windows', impresora },
    'FaltaImpresora',
    'impresora',
  ]),
])('no pasa %o', (cruda, codigo, campo) =>
  expect(sanearConexion(cruda)).toEqual({ ok: false, codigo, campo }),
);

it('una báscula no se conecta como impresora', () => {
  // The data itself is valid; it is refused because the caller's list leaves out 'windows'.
  expect(sanearConexion({ tipo: 'windows', impresora: 'Caja' }, ['serie', 'red'])).toMatchObject({
    codigo: 'ConexionInvalida',
  });
});

it('dos formas de nombrar un aparato esperan en la misma fila', () => {
  const canal = (cruda: unknown) => {
    const limpia = sanearConexion(cruda);
    return limpia.ok && canalDe(limpia.conexion);
  };
  expect(canal({ tipo: 'windows', impresora: 'CAJA' })).toBe(canal({ tipo: 'windows', impresora: 'Caja' }));
  // Both become 'red:caja.local:9100': the host is lowercased and the missing port takes its
  // default before the key is built.
  expect(canal({ tipo: 'red', host: 'Caja.Local' })).toBe(
    canal({ tipo: 'red', host: 'caja.local', puerto: 9100 }),
  );
  expect(canal({ tipo: 'red', host: 'a', puerto: 1 })).not.toBe(canal({ tipo: 'red', host: 'a', puerto: 2 }));
});

/**
 * Builds the same identifier with a different address, so the two Bluetooth rows below differ in
 * nothing else that decides their nota.
 */
const bluetooth = (direccion: string) =>
  `BTHENUM\\{00001101-0000-1000-8000-00805F9B34FB}_LOCALMFG&0000\\7&1F2E&0&${direccion}_C00000000`;

// COM6 has no vendorId and must be recognized from its pnpId. COM91 carries a USB vendorId, but
// being simulated wins.
it.each([
  [
    { path: 'com3', friendlyName: 'USB-SERIAL CH340 (COM3)', vendorId: '1A86', productId: '7523' },
    { com: 'COM3', nombre: 'USB-SERIAL CH340', tipo: 'usb', nota: '', chip: { clase: 'adaptador' } },
  ],
  [
    { path: 'COM4', pnpId: bluetooth('000000000000') },
    { tipo: 'bluetooth', nota: 'entrante' },
  ],
  [
    { path: 'COM5', pnpId: bluetooth('AC67B2001122') },
    { tipo: 'bluetooth', nota: '' },
  ],
  [{ path: 'COM6', pnpId: 'FTDIBUS\\VID_0403' }, { tipo: 'usb' }],
  [
    { path: 'COM1', manufacturer: '(Tipos estándar)', pnpId: 'ACPI\\PNP0501' },
    { nombre: '(Tipos estándar)', tipo: 'serie' },
  ],
  [{ path: 'COM91', vendorId: '1a86', simulado: true as const }, { tipo: 'simulado' }],
])('el puerto %o', (info, puerto) => expect(clasificarPuerto(info)).toMatchObject(puerto));

it.each([
  [new ErrorDeAparato('PuertoDeLaBascula', 'COM3'), 'PuertoDeLaBascula'],
  [Object.assign(new Error('read'), { code: 'ECONNRESET' }), 'SeCorto'],
  [Object.assign(new Error('connect'), { code: 'EHOSTUNREACH' }), 'SinRespuesta'],
  [new Error('Opening COM3: Access denied'), 'PuertoOcupado'],
  [new Error('Error: Resource temporarily unavailable Cannot lock port'), 'NoSePudo'],
  [new Error('Opening COM9: File not found'), 'PuertoNoExiste'],
  [new Error('Se agotó el tiempo de espera del sem�foro'), 'SinRespuesta'],
  [new Error('Opening COM4: Unknown error code 121'), 'SinRespuesta'],
  ['quién sabe', 'NoSePudo'],
  [undefined, 'NoSePudo'],
])('%s es %s', (error, codigo) => expect(codigoDeError(error)).toBe(codigo));
