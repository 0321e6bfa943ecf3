import { expect, test } from 'vitest';
import type { IdDe } from '../../base/tipos/comunes.ts';
import { puedeLlegarMas } from './otraCaja.ts';

const dia = (n: number, hora = 20) => new Date(2026, 11, n, hora);

test.each([
  ['otra caja vendió esa semana', 'otra', dia(14), dia(20), true],
  ['solo vende esta', 'esta', dia(19), dia(20), false],
  ['la venta no dice de qué caja es', null, dia(19), dia(20), false],
  ['la otra lleva más de una semana sin vender', 'otra', dia(13, 19), dia(20), false],
  ['la otra empezó a vender después del corte', 'otra', dia(20, 21), dia(21), false],
  ['el corte ya es de hace una semana', 'otra', dia(19), dia(27), false],
])('a un corte le puede llegar más: %s', (_, caja, hora, ahora, esperado) => {
  const ventas = [{ hora, dispositivoId: caja as IdDe<'dispositivo'> | null }];
  expect(puedeLlegarMas({ hasta: dia(20) }, ventas, 'esta', ahora)).toBe(esperado);
});
