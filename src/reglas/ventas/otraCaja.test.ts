/*
 * Checks when a cut may still receive sales from another register, with the cut ending on 20
 * December at 20:00 and 'esta' as the asking register. One table gives only sales as evidence and
 * the other only a registered computer.
 */
import { expect, test } from 'vitest';
import type { Dispositivo } from '../../base/tipos/accesos.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { puedeLlegarMas } from './otraCaja.ts';

/**
 * Hour 20 is also the cut's hour, so `dia(20)` is exactly its end.
 */
const dia = (n: number, hora = 20) => new Date(2026, 11, n, hora);
const llega = (
  ahora: Date,
  ventas: { hora: Date; dispositivoId: IdDe<'dispositivo'> | null }[],
  ...computadoras: Dispositivo[]
) => puedeLlegarMas({ hasta: dia(20) }, { computadoras, ventas }, 'esta', ahora);

// The window opens on the 13th at 20:00, so a sale at 19:00 is out. On the 27th exactly seven days
// have passed, which is already too late.
test.each([
  ['otra caja vendió esa semana', 'otra', dia(14), dia(20), true],
  ['solo vende esta', 'esta', dia(19), dia(20), false],
  ['la venta no dice de qué caja es', null, dia(19), dia(20), false],
  ['la otra lleva más de una semana sin vender', 'otra', dia(13, 19), dia(20), false],
  ['la otra empezó a vender después del corte', 'otra', dia(20, 21), dia(21), false],
  ['el corte ya es de hace una semana', 'otra', dia(19), dia(27), false],
])('a un corte le puede llegar más: %s', (_, dispositivoId, hora, ahora, esperado) => {
  expect(llega(ahora, [{ hora, dispositivoId }])).toBe(esperado);
});

// Being seen after the cut still counts, but being created after it does not.
test.each([
  ['se abrió esa semana', {}, true],
  ['se abrió otra vez después del corte', { visto: dia(21) }, true],
  ['es esta', { id: 'esta' }, false],
  ['está desactivada', { desactivada: true }, false],
  ['lleva más de una semana sin abrirse', { visto: dia(13, 19) }, false],
  ['llegó a la tienda después del corte', { creado: dia(20, 21), visto: dia(20, 21) }, false],
])('de una computadora que no ha vendido le puede llegar más: %s', (_, cambios, esperado) => {
  const otra = { id: 'otra', creado: dia(1), visto: dia(14), ...cambios };
  expect(llega(dia(21), [], otra)).toBe(esperado);
});

// Sale and last visit both fall inside the week, so only the deactivation makes this false.
test('lo que vendió una desactivada ya no se espera', () => {
  const ventas = [{ hora: dia(19), dispositivoId: 'otra' }];
  expect(llega(dia(20), ventas, { id: 'otra', visto: dia(19), desactivada: true })).toBe(false);
});
