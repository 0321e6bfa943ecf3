/*
 * Pins down how typed text is read, first as a payment against a debt of 100.10 and then as a
 * correction to a payment already changed once. Both local helpers fix the customer and return
 * just the fields under test, so a row reads as input and result.
 */
import { expect, it } from 'vitest';
import { ABONO_VACIO, leerAbono, leerCorreccion } from './borradorDeAbono.ts';
import { abono, cliente, correccion } from './ejemplos.prueba.ts';

it('se aplica lo que se escribe, y nunca más de lo que debe', () => {
  const con = (monto: string, metodo: 'tarjeta' | 'efectivo' = 'efectivo') => {
    const borrador = { ...ABONO_VACIO, monto, metodo };
    const { aplicado, queda, sobra, cambio } = leerAbono(cliente({ deuda: 100.1 }), borrador, '2026-12-01');
    return [aplicado, queda, sobra, cambio];
  };
  expect(con('')).toEqual([0, 100.1, false, 0]);
  expect(con('0.2')).toEqual([0.2, 99.9, false, 0]);
  expect(con('100.10')).toEqual([100.1, 0, false, 0]);
  // A thirteen-digit entry counts as no amount, not as a huge overpayment that would clear the
  // debt.
  expect(con('7501055310241')).toEqual([0, 100.1, false, 0]);
  expect(con('500')).toEqual([100.1, 0, true, 399.9]);
  expect(con('500', 'tarjeta')).toEqual([100.1, 0, true, 0]);
  expect(con('-5')).toEqual([0, 100.1, false, 0]);
});

it('una corrección parte de lo último que valía el abono', () => {
  // Se apuntaron 200, ya se había corregido a 150 con tarjeta, y debe 350.
  const deMora = cliente({ deuda: 350, movimientos: [correccion(), abono()] });
  const corregir = (monto: string, motivo = 'Se tecleó mal', metodo: 'tarjeta' | 'efectivo' = 'tarjeta') => {
    const { queda, problema } = leerCorreccion(deMora, abono(), { monto, metodo, motivo });
    return [queda, problema];
  };
  // The difference is taken from 150, not from the first 200: 50 is 100 less, so the debt rises
  // from 350 to 450.
  expect(corregir('50')).toEqual([450, null]);
  expect(corregir('0')).toEqual([500, null]);
  expect(corregir('150', 'Fue en efectivo', 'efectivo')).toEqual([350, null]);
  expect(corregir('')).toEqual([350, 'Escribe cuánto abonó de verdad.']);
  expect(corregir('150')).toEqual([350, 'Cambia el monto o la forma de pago.']);
  expect(corregir('500', ' ')).toEqual([0, 'Escribe por qué se corrige.']);
  // The cap is 150 + 350 = 500, so one cent more fails, and what remains stops at zero.
  expect(corregir('500.01')).toEqual([0, 'Solo debe $350.00: ese abono no puede pasar de $500.00.']);
});
