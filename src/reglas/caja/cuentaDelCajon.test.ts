/*
 * Checks the drawer breakdown against an empty shift opened with 500, so the expected cash stays
 * 500 even with 40 paid from elsewhere.
 */
import { expect, it } from 'vitest';
import { cuentaDelCajon } from './cuentaDelCajon.ts';
import { cifrasDelTurno } from './turno.ts';

it('lo que se pagó con otro dinero se dice solo si lo hubo, y no cambia el total', () => {
  const cifras = cifrasDelTurno(500, { ventas: [], movimientos: [], devoluciones: [] });
  const cuenta = { fondo: 500, ...cifras, salidasExternas: 40 };
  expect(cuentaDelCajon(cuenta, 'corte').slice(-2)).toEqual([
    {
      parte: 'externo',
      nombre: 'Pagado sin tocar el cajón',
      nota: '$40.00 que no salieron de este cajón.',
      monto: 40,
    },
    { parte: 'esperado', nombre: 'Esperado', nota: null, monto: 500 },
  ]);
  // With zero external money only the externo row goes, leaving six of the seven.
  expect(cuentaDelCajon({ ...cuenta, salidasExternas: 0 }, 'corte')).toHaveLength(6);
});
