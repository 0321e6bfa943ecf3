/*
 * Pins down the limits of closing the till: how the counted money splits between what stays and
 * what is withdrawn, when closing is allowed, and how small a difference breaks the balance. The
 * table feeds repartoDelCierre directly and matches just the fields named in each row.
 */
import { expect, it } from 'vitest';
import { escribioCero, type OpcionDeCierre, repartoDelCierre, veredictoDelCorte } from './cierre.ts';

// Columns are the title, counted amount, option, opening float, typed text and expected fields. In
// the first row 1234.5 minus 500 leaves 734.5 to withdraw; typing 80.11 against 80.1 is one
// centavo too much.
it.each<[string, number, OpcionDeCierre, number, string, object]>([
  ['deja el fondo', 1234.5, 'fondo', 500, '', { queda: 500, retirado: 734.5, listo: true }],
  ['no alcanza para el fondo', 499.99, 'fondo', 500, '', { alcanzaElFondo: false, listo: false }],
  ['se abrió sin fondo', 100, 'fondo', 0, '', { listo: false }],
  ['se lleva todo', 80.1, 'todo', 500, '', { queda: 0, retirado: 80.1, listo: true }],
  ['deja justo lo que hay', 80.1, 'personalizado', 500, '80.1', { retirado: 0, listo: true }],
  ['deja de más', 80.1, 'personalizado', 500, '80.11', { dejaDeMas: true, retirado: 0, listo: false }],
  ['no dice cuánto deja', 80, 'personalizado', 500, '', { dejaDeMas: false, listo: false }],
  [
    'un monto negativo no saca dinero de más',
    80,
    'personalizado',
    500,
    '-20',
    { retirado: 80, listo: false },
  ],
  ['no contó nada', 0, 'todo', 500, '', { listo: false }],
])('%s', (_, contado, opcion, fondo, escrito, esperado) => {
  expect(repartoDelCierre(contado, { opcion, fondo, escrito })).toMatchObject(esperado);
});

it('un turno de puras tarjetas se cierra con el cajón vacío, si alguien lo escribe', () => {
  const datos = { opcion: 'todo', fondo: 0, escrito: '' } as const;
  // A count of 0 is accepted when somebody typed the zero; an empty box or no boxes at all doesn't
  // prove that anyone counted.
  const listo = (escritos: string[]) =>
    repartoDelCierre(0, { ...datos, vacio: escribioCero(escritos) }).listo;
  expect([listo(['0']), listo(['']), listo([])]).toEqual([true, false, false]);
});

it('un centavo ya no cuadra', () => {
  const veredictos = [-0.01, 0, 0.01].map((diferencia) => veredictoDelCorte({ diferencia }));
  expect(veredictos).toEqual(['falta', 'cuadra', 'sobra']);
});
