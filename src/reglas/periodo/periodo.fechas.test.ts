/*
 * Checks how date ranges are recognised, compared and named, and how the month grid and the
 * picking of days behave. Dates go in and are mostly compared as day keys, which leaves the time
 * of day out. Each case passes its own "today", so results don't depend on when the tests run.
 */
import { describe, expect, it } from 'vitest';
import { claveDia, deClaveDia } from '../../base/fechas.ts';
import { semanasDelMes, tocarDia } from './calendario.ts';
import {
  lunesDeLaSemana,
  nombreRango,
  RANGOS_RAPIDOS,
  rangoAnterior,
  rangoDeDias,
  semanaDelAnio,
  tipoDeRango,
} from './periodo.ts';

const dia = deClaveDia;
/**
 * Takes both ends as day keys and goes through rangoDeDias, so the end reaches the last instant of
 * its day as in real ranges.
 */
const rango = (desde: string, hasta: string) => rangoDeDias(dia(desde), dia(hasta));

describe('periodo', () => {
  it.each([
    // hoy, desde, hasta, tipo, periodo anterior y cómo se lee
    ['2026-12-21', '2026-12-21', '2026-12-21', 'hoy', '2026-12-20', '2026-12-20', 'ayer'],
    ['2026-03-01', '2026-03-01', '2026-03-01', 'hoy', '2026-02-28', '2026-02-28', 'ayer'],
    ['2026-12-21', '2026-12-20', '2026-12-20', 'ayer', '2026-12-19', '2026-12-19', 'anteayer'],
    [
      '2026-03-31',
      '2026-03-01',
      '2026-03-31',
      'esteMes',
      '2026-02-01',
      '2026-02-28',
      'mismos días de febrero',
    ],
    [
      '2026-01-15',
      '2026-01-01',
      '2026-01-15',
      'esteMes',
      '2025-12-01',
      '2025-12-15',
      'mismos días de diciembre',
    ],
    // El cambio de horario de la frontera cae dentro de estas semanas.
    ['2026-03-12', '2026-03-06', '2026-03-12', 'ultimos7', '2026-02-27', '2026-03-05', 'los 7 días previos'],
    [
      '2026-11-09',
      '2026-11-02',
      '2026-11-08',
      'semanaPasada',
      '2026-10-26',
      '2026-11-01',
      'la semana antepasada',
    ],
    ['2026-06-10', '2026-01-05', '2026-01-14', 'personalizado', '2025-12-26', '2026-01-04', '26 dic–4 ene'],
  ])(
    'el %s, del %s al %s se compara con el periodo correcto',
    (hoy, desde, hasta, tipo, antes, fin, nombre) => {
      expect(tipoDeRango(rango(desde, hasta), dia(hoy))).toBe(tipo);
      // A custom range steps back by its own length: 5 to 14 January is ten days, so it is
      // compared with 26 December to 4 January. The current month instead keeps the same day
      // numbers, capped by the shorter month: 1 to 31 March goes against 1 to 28 February.
      const anterior = rangoAnterior(rango(desde, hasta), dia(hoy));
      expect([claveDia(anterior.desde), claveDia(anterior.hasta), anterior.nombre]).toEqual([
        antes,
        fin,
        nombre,
      ]);
    },
  );

  // Sunday is the delicate case because getDay gives 0 for it. It still belongs to the week begun
  // on Monday the 14th, so the week before is the 7th to the 13th.
  it.each([
    ['2026-12-21', '2026-12-14', '2026-12-20'], // lunes
    ['2026-12-20', '2026-12-07', '2026-12-13'], // domingo
  ])('la semana pasada del %s', (hoy, lunes, domingo) => {
    const semanaPasada = RANGOS_RAPIDOS.find(({ id }) => id === 'semanaPasada')!;
    expect(semanaPasada.dias(dia(hoy)).map(claveDia)).toEqual([lunes, domingo]);
  });

  it.each([
    ['2026-12-20', '2026-12-20', 'Ayer'],
    ['2026-02-03', '2026-02-03', '3 de febrero'],
    ['2026-12-20', '2026-12-21', '20 dic – 21 dic'],
    ['2025-12-29', '2026-01-04', '29 dic – 4 ene'],
    // El mismo día ya volvió a pasar: sin el año parecerían los de ahora.
    ['2025-12-21', '2025-12-21', '21 de diciembre de 2025'],
    ['2025-12-02', '2025-12-26', '2 dic – 26 dic 2025'],
    ['2025-10-01', '2026-12-21', '1 oct 2025 – 21 dic 2026'],
  ])('del %s al %s se nombra como lo diría la persona', (desde, hasta, nombre) => {
    // Today is fixed at 21 December 2026. The year shows up once the start is on or before 21
    // December 2025, which is why 29 December 2025 goes without it.
    expect(nombreRango(rango(desde, hasta), dia('2026-12-21'))).toBe(nombre);
  });
});

describe('calendario', () => {
  it('numera las semanas por su lunes, en el año del lunes', () => {
    const [primera, segunda] = semanasDelMes(dia('2025-01-20'));
    // Monday 30 December 2024 is 364 days after 1 January, itself a Monday: (364 + 1 + 1) / 7
    // rounds up to 53. For 6 January 2025 it is (5 + 3 + 1) / 7, which rounds up to 2.
    expect([primera![0]!, segunda![0]!].map((lunes) => [claveDia(lunes), semanaDelAnio(lunes)])).toEqual([
      ['2024-12-30', 53],
      ['2025-01-06', 2],
    ]);
  });

  // The grid ends when a row's Sunday reaches the first day of the next month. February 2027 fills
  // four rows exactly, but its last Sunday is the 28th, so a fifth row follows.
  it.each([
    ['2026-03-10', 6], // termina en martes
    ['2026-05-10', 6], // termina en domingo: sigue una semana del otro mes
    ['2027-02-10', 5], // 28 días exactos de lunes a domingo
    ['2026-12-21', 5],
  ])('el mes del %s se dibuja con %i semanas', (mes, cuantas) => {
    const semanas = semanasDelMes(dia(mes));
    expect(semanas).toHaveLength(cuantas);
    // Going back from each row's Sunday must land on that row's first day, which proves the rows
    // start on Monday.
    expect(semanas.every((semana) => claveDia(lunesDeLaSemana(semana[6]!)) === claveDia(semana[0]!))).toBe(
      true,
    );
  });

  it('el segundo toque cierra el intervalo en cualquier orden y el tercero empieza otro', () => {
    // One touch gives both ends on the same day, and that is how tocarDia knows the next touch
    // closes the range.
    const uno = tocarDia(null, dia('2026-12-20'));
    const dos = tocarDia(uno, dia('2026-12-12'));
    expect(dos.map(claveDia)).toEqual(['2026-12-12', '2026-12-20']);
    // The ends now differ, so a day inside the range starts over instead of shortening it.
    expect(tocarDia(dos, dia('2026-12-15')).map(claveDia)).toEqual(['2026-12-15', '2026-12-15']);
  });
});
