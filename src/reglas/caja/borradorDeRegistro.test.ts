/*
 * Checks how a draft expense or income turns into stored data and into the drawer message. Each
 * table row changes a few fields of a default place and a new draft, and the result is matched
 * partially, so a row lists just the fields it cares about. The last test covers when the question
 * about the drawer blocks saving.
 */
import { expect, it } from 'vitest';
import type { Borrador, DondeSeEscribe } from './borradorDeRegistro.ts';
import { borradorNuevo, datosDelBorrador, leerBorrador } from './borradorDeRegistro.ts';

/**
 * Month 11 is December in a JavaScript Date, so this is the same month as the '2026-12-01' start
 * date used below.
 */
const AHORA = new Date(2026, 11, 21, 14, 35);

/**
 * Merges both readings into one object so that a row can assert on the data and on cajon together.
 * The default is an expense not paid from the till, with the till open and 500 expected in it;
 * that 500 is what splits a payment of 800 into 500 and 300.
 */
const escribir = (donde: Partial<DondeSeEscribe>, cambios: Partial<Borrador>) => {
  const lugar: DondeSeEscribe = { clase: 'gasto', desdeCaja: false, abierta: true, esperado: 500, ...donde };
  const borrador = { ...borradorNuevo(lugar.clase, AHORA), ...cambios };
  return { ...datosDelBorrador(borrador, lugar, AHORA), cajon: leerBorrador(borrador, lugar).cajon };
};

it.each<[string, Partial<DondeSeEscribe>, Partial<Borrador>, object]>([
  [
    'un gasto mayor que el cajón se completa con otro dinero',
    { desdeCaja: true },
    { monto: '800' },
    {
      externo: 300,
      fuente: 'Ventas guardadas de días anteriores',
      enEfectivoHoy: true,
      cajon: 'Salen $500.00',
    },
  ],
  [
    'lo que entra al cajón entra completo',
    { clase: 'ingreso', desdeCaja: true },
    { monto: '1000' },
    { externo: 0, fuente: null, enEfectivoHoy: true, cajon: 'Entran $1,000.00' },
  ],
  [
    'con la caja cerrada no entra nada al cajón',
    { clase: 'ingreso', desdeCaja: true, abierta: false, esperado: 0 },
    { monto: '1000' },
    { monto: 1000, enEfectivoHoy: false, cajon: 'No cambia' },
  ],
  [
    'pasarlo a transferencia deshace lo contestado del cajón',
    {},
    { monto: '150', enEfectivoHoy: true, metodoPago: 'transferencia' },
    { enEfectivoHoy: false, cajon: 'No cambia' },
  ],
  [
    'uno que se repite nunca mueve el cajón',
    {},
    { monto: '150', enEfectivoHoy: true, tipo: 'recurrente', fechaInicio: '2026-12-01' },
    { enEfectivoHoy: false, frecuencia: 'mensual', fechaInicio: new Date(2026, 11, 1), cajon: 'No cambia' },
  ],
])('%s', (_, donde, cambios, esperado) => {
  expect(escribir(donde, cambios)).toMatchObject(esperado);
});

it.each([
  ['gasto', 'Di si salió del cajón'],
  ['ingreso', 'Di si entró al cajón'],
] as const)('un %s en efectivo no se guarda sin decir si movió el cajón', (clase, falta) => {
  const lugar = { clase, desdeCaja: false, abierta: true, esperado: 500 };
  const faltaCon = (cambios: Partial<Borrador>) =>
    leerBorrador({ ...borradorNuevo(clase, AHORA), monto: '150', ...cambios }, lugar).falta;
  // Each of these alone removes the need for an answer: saying no, using another payment method,
  // or making the record recurrent.
  const otros = [{ enEfectivoHoy: false }, { metodoPago: 'otro' }, { tipo: 'recurrente' }] as const;
  expect([{}, ...otros].map(faltaCon)).toEqual([falta, '', '', '']);
});
