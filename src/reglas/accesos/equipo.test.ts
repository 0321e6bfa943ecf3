/*
 * Tests the figures per person, the line of today's events, the personal log and the date ranges
 * against one made-up day in a shop. The tests share the same fixture, in which Beto opens and
 * sells and Lupita closes, so changing one record there can move the expected result of several
 * tests. The second test copies the fixture and replaces its sales and cortes instead of altering
 * it.
 */
import { expect, it } from 'vitest';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import { bitacoraDePersona } from './bitacoraDePersona.ts';
import { cifrasDeVarios } from './cifrasDePersona.ts';
import { lineaDeHoy } from './lineaDeHoy.ts';
import { inicioDeRango, textoDuracion } from './rangos.ts';

/**
 * Without a zone, the text is read as local time, so the tests don't depend on where they run.
 */
const hoy = (hora: string) => new Date(`2026-12-21T${hora}:00`);
const ahora = hoy('15:00');
const lupita = { id: 'lupita', nombre: 'Lupita' };
const beto = { id: 'beto', nombre: 'Beto' };
const deBeto = { empleadoId: 'beto', empleado: 'Beto' };

/**
 * Opened by Beto and closed by Lupita on purpose: the opening must go to him and the shortage to
 * her.
 */
const corte = {
  ...deBeto,
  id: 'k1',
  desde: hoy('08:00'),
  hasta: hoy('12:00'),
  fondo: 500,
  cerroId: 'lupita',
  cerroNombre: 'Lupita',
  diferencia: -44.5,
};
/**
 * Holds just the fields these tests need, hence the cast through unknown at the end.
 */
const datos = {
  ventas: [
    { ...deBeto, hora: hoy('09:00'), total: 10.1, fiado: 4, lineas: [{}] },
    { ...deBeto, hora: hoy('09:30'), total: 20.2, lineas: [{}, {}] },
    // De antes de que hubiera accesos: solo el nombre.
    { empleado: 'Lupita', hora: hoy('10:00'), total: 5, lineas: [{}] },
    // Se llama igual, pero es de otro acceso.
    { empleado: 'Beto', empleadoId: 'otro', hora: hoy('10:30'), total: 99, lineas: [{}] },
  ],
  cortes: [corte],
  movsCaja: [
    { ...deBeto, hora: hoy('11:00'), tipo: 'salida', monto: 350, motivo: 'Pan' },
    { ...deBeto, hora: hoy('11:05'), tipo: 'abono', monto: 120, motivo: 'Doña Carmen' },
    { ...deBeto, hora: hoy('14:30'), tipo: 'apertura', monto: 0, motivo: '' },
  ],
  devoluciones: [],
  cancelaciones: [{ ...deBeto, hora: hoy('11:10'), monto: 64, producto: 'Café' }],
  sesiones: [{ accesoId: 'beto', nombre: 'Beto', entrada: hoy('14:00'), salida: null, modo: 'sin conexión' }],
  mermas: [{ ...deBeto, hora: hoy('11:20'), producto: 'Pan', motivo: 'Caducó', perdida: 9, deuda: true }],
  historialCambios: [
    {
      quien: 'Beto',
      fecha: hoy('11:30').getTime(),
      ventana: 'Reabastecer',
      accion: 'Surtió',
      renglones: [{}, {}],
    },
    { quien: 'Beto', fecha: hoy('11:40').getTime(), ventana: 'Registrar merma', accion: '', renglones: [] },
  ],
  movimientos: [{ ...deBeto, fecha: hoy('11:50'), tipo: 'perdon', nombre: 'Juan', detalle: '$9' }],
  eventosAcceso: [
    { id: 'e1', tipo: 'entrada', nombre: 'Beto', hora: hoy('14:00') },
    { id: 'e2', tipo: 'bloqueo', hora: hoy('13:00') },
  ],
  caja: { ...deBeto, abierta: true, fondo: 640, desde: hoy('14:02') },
} as unknown as DatosTienda;

it('cada quien lleva lo suyo, y el corte es de quien lo cerró', () => {
  // Beto's sales are 10.1 + 20.2 = 30.3, over 2 tickets 15.15; the 99 sale bears his name but
  // another id and stays out. His session is still open, so it runs from 14:00 to `ahora`, 60
  // minutes.
  const cifras = cifrasDeVarios([lupita, beto], datos, { desde: inicioDeRango('hoy', ahora), ahora });
  expect(cifras.get('beto')).toMatchObject({
    tickets: 2,
    vendido: 30.3,
    ticketPromedio: 15.15,
    turnos: 0,
    salidas: 350,
    abonos: 120,
    quitadosMonto: 64,
    minutos: 60,
  });
  // Her one ticket has no id and reaches her by name; the corte reaches her through cerroId.
  expect(cifras.get('lupita')).toMatchObject({ tickets: 1, turnos: 1, cuadrados: 0, faltantes: -44.5 });
});

it('lo que hizo el dueño antes de poner contraseñas sigue siendo suyo', () => {
  // 'encargado' is the id used while nobody has a password, so it is ignored and the name decides,
  // both for the sale and for the corte.
  const antes = { empleadoId: 'encargado', empleado: 'Lupita' };
  const cierre = { cerroId: 'encargado', cerroNombre: 'Lupita' };
  const suyos = {
    ...datos,
    ventas: [{ ...antes, hora: hoy('09:00'), total: 81, lineas: [{}] }],
    cortes: [{ ...corte, ...antes, ...cierre }],
  } as unknown as DatosTienda;
  const cifras = cifrasDeVarios([lupita, beto], suyos, { desde: inicioDeRango('hoy', ahora), ahora });
  expect(cifras.get('lupita')).toMatchObject({ vendido: 81, turnos: 1, faltantes: -44.5 });
  expect(cifras.get('beto')).toMatchObject({ vendido: 0, turnos: 0 });
});

it('el día se lee en orden, sin repetir la apertura ni la entrada', () => {
  // Newest first, from 14:30 down to 08:00. The abono is left out, and the entry at 14:00 shows
  // once although it is both a session and an access event. The two openings of the caja are
  // different: 14:02 comes from the open caja and 08:00 from the corte.
  expect(lineaDeHoy(datos, ahora).map(({ quien, texto }) => `${quien} ${texto}`)).toEqual([
    'Beto abrió el cajón sin venta',
    'Beto abrió la caja',
    'Beto entró al sistema (sin internet)',
    'Alguien bloqueó la entrada por intentos fallidos',
    'Lupita hizo el corte',
    'Beto sacó dinero del cajón',
    'Beto abrió la caja',
  ]);
});

it('la bitácora cuenta lo que hizo y marca lo delicado', () => {
  const renglones = bitacoraDePersona(beto, datos).map(
    ({ texto, monto, detalle, delicado }) =>
      `${delicado ? '! ' : ''}${[texto, monto, detalle].filter(Boolean).join(' · ')}`,
  );
  // The "!" stands for `delicado`. Neither the merma nor its 'Registrar merma' change appears
  // among the rows, and the session doesn't either.
  expect(renglones).toEqual([
    '! abrió el cajón sin venta',
    'abrió la caja · 640 · de fondo',
    '! perdonó una deuda · Juan · $9',
    'usó «Reabastecer» · Surtió · 2 cambios',
    '! quitó un producto del ticket · 64 · Café',
    'recibió un abono de fiado · 120 · Doña Carmen',
    '! sacó dinero del cajón · 350 · Pan',
    'cobró un ticket · 20.2 · 2 productos',
    'cobró un ticket · 10.1 · 1 producto · fió $4.00',
    'abrió la caja · 500 · de fondo',
  ]);
  // Her newest record is the 12:00 corte, later than her 10:00 sale, so it comes first.
  expect(bitacoraDePersona(lupita, datos)[0]).toMatchObject({ detalle: 'faltaron $44.50', delicado: true });
});

it('"7 días" es hoy y los seis de antes', () => {
  // December 21 less six days is the 15th, at midnight. 125 minutes are 2 hours and 5, written
  // with two digits.
  expect(inicioDeRango('7', ahora)).toEqual(new Date('2026-12-15T00:00:00'));
  expect([textoDuracion(125), textoDuracion(45)]).toEqual(['2 h 05 min', '45 min']);
});
