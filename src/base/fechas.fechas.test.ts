/*
 * Checks local calendar days: day keys survive a round trip, impossible keys yield null, adding
 * and counting days ignores clock changes, and the spoken distance follows the date and not the
 * hours.
 */
import { describe, expect, it } from 'vitest';
import { claveDia, deClaveDia, diasEntre, fechaDeClaveDia, sumarDias } from './fechas.ts';
import { haceCuantosDias } from './formatos.ts';

describe('días del calendario', () => {
  it('la clave es la del día local, también a unos minutos de la medianoche', () => {
    expect(claveDia(new Date(2026, 11, 31, 23, 30))).toBe('2026-12-31');
    // Goes through local midnight. `new Date('2026-03-08')` would be read as UTC, and west of
    // Greenwich it would give the 7th.
    expect(claveDia(deClaveDia('2026-03-08'))).toBe('2026-03-08');
  });

  it('una clave que no existe no es un día', () => {
    // '2025-02-30' has the right shape but rolls over to March 2, so its key no longer matches.
    // '2025-1-01' already fails the pattern, and year 0000 is turned away by its prefix.
    for (const mala of ['2025-02-30', '2025-13-01', '2025-1-01', '0000-01-01', '', null]) {
      expect(fechaDeClaveDia(mala)).toBeNull();
    }
  });

  it('un cambio de horario no pierde ni gana días', () => {
    const antes = new Date(2026, 9, 26);
    expect(claveDia(sumarDias(antes, 7))).toBe('2026-11-02');
    expect(diasEntre(antes, new Date(2026, 10, 2))).toBe(7);
    // Only 26 hours by the clock, or 25 where the hour moves forward that night, yet two midnights
    // are crossed: 7 to 9 is 2.
    expect(diasEntre(new Date(2026, 2, 7, 23), new Date(2026, 2, 9, 1))).toBe(2);
  });

  it('dice hace cuánto', () => {
    const hoy = new Date(2026, 10, 2, 9);
    // At 9:00, 23:00 of the day before is just ten hours back and still 'ayer'. 23:00 of the same
    // day is in the future and still 'hoy'.
    const casos = [
      [new Date(2026, 10, 2, 23), 'hoy'],
      [new Date(2026, 10, 1, 23), 'ayer'],
      [new Date(2026, 9, 26), 'hace 7 días'],
      [null, 'sin fecha'],
    ] as const;
    for (const [fecha, texto] of casos) expect(haceCuantosDias(fecha, hoy)).toBe(texto);
  });
});
