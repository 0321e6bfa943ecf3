/*
 * Checks the promotion calendar from end to end: date arithmetic, which days and hours apply,
 * editing the chosen days, the text shown for them, reminders and overlaps between promotions.
 * Cases build a calendar with cuando or a dated promotion with conFechas, and pass HOY explicitly,
 * so results don't depend on the day the tests run.
 */
import { describe, expect, it } from 'vitest';
import type { CalendarioPromo } from '../../base/tipos/promociones.ts';
import { avisosDePromociones } from './avisos.ts';
import {
  aplicaElDia,
  diasEntreClaves,
  estadoDePromocion,
  promoAplicaAhora,
  promocionQueCoincide,
  proximoDiaQueAplica,
  sumarDiasAClave,
} from './calendario.ts';
import { buscar, promo } from './ejemplos.prueba.ts';
import {
  agregarRango,
  alternarDia,
  extenderPromocion,
  primerDiaPorVer,
  quitarFechas,
  reusarPromocion,
} from './elegirDias.ts';
import { textoDeCalendario } from './textoDeCalendario.ts';

/**
 * A Tuesday, weekday 2 in getDay, which the weekly cases rely on.
 */
const HOY = '2026-03-10';
const cuando = (
  repite: CalendarioPromo['repite'],
  resto: Partial<CalendarioPromo> = {},
): CalendarioPromo => ({
  repite,
  dias: [],
  semana: [],
  desde: HOY,
  horario: { on: false, de: '', a: '' },
  ...resto,
});
const conFechas = (...dias: string[]) => promo('1 sprite', {}, { cuando: cuando('no', { dias }) });

it('los días se cuentan por el calendario, también al cambiar el horario', () => {
  // Where clocks go back on 1 November, adding 7 times 24 hours to local midnight would land on
  // the 1st instead of the 2nd.
  expect([sumarDiasAClave('2026-10-26', 7), sumarDiasAClave('2026-03-01', -1)]).toEqual([
    '2026-11-02',
    '2026-02-28',
  ]);
  expect(diasEntreClaves('2026-03-07', '2026-11-07')).toBe(245);
});

// Monthly and yearly repeats match the day literally, so the 31st skips April and 29 February
// waits until 2028. Neither repeats backwards: a day chosen in March 2025 doesn't apply in
// January. The weekly case on 8 March is a Sunday, but falls before desde, so the next one is the
// 15th.
it.each([
  ['mes', { dias: ['2025-03-31'] }, '2025-04-30', false, '2025-05-31'],
  ['mes', { dias: ['2025-03-31'] }, '2025-01-31', false, '2025-03-31'],
  ['anio', { dias: ['2024-02-29'] }, '2026-02-28', false, '2028-02-29'],
  ['siempre', { desde: '2026-03-11' }, HOY, false, '2026-03-11'],
  ['semana', { semana: [2, 0] }, '2026-03-10', true, '2026-03-10'],
  ['semana', { semana: [0] }, '2026-03-08', false, '2026-03-15'],
  ['semana', {}, HOY, false, null],
  ['no', { dias: ['2026-03-05'] }, HOY, false, null],
  ['no', { dias: ['2026-04-02', '2026-03-30'] }, HOY, false, '2026-03-30'],
] as const)('%s %j el %s: %s, y luego el %s', (repite, resto, dia, aplica, proximo) => {
  const c = cuando(repite, resto as Partial<CalendarioPromo>);
  expect([aplicaElDia(c, dia), proximoDiaQueAplica(c, dia)]).toEqual([aplica, proximo]);
});

it('el horario incluye sus dos extremos', () => {
  const con = (de: string, a: string) =>
    promo('1 sprite', {}, { cuando: cuando('siempre', { horario: { on: true, de, a } }) });
  // The 59 seconds matter: 12:00:59 still counts as 12:00, because hours are compared to the
  // minute.
  const alas = (h: number, m: number) => new Date(2026, 2, 10, h, m, 59).getTime();
  const deOchoADoce = con('08:00', '12:00');
  expect(
    [alas(7, 59), alas(8, 0), alas(12, 0), alas(12, 1)].map((t) => promoAplicaAhora(deOchoADoce, t)),
  ).toEqual([false, true, true, false]);
  // An empty end leaves the schedule open until the day is over.
  expect(promoAplicaAhora(con('20:00', ''), alas(23, 59))).toBe(true);
});

it('dice en qué va una promoción', () => {
  expect(estadoDePromocion(conFechas(HOY), HOY).id).toBe('vigente');
  expect(estadoDePromocion(conFechas('2026-03-12'), HOY)).toMatchObject({
    id: 'programada',
    dia: '2026-03-12',
  });
  expect(estadoDePromocion(conFechas('2026-03-01'), HOY).id).toBe('terminada');
  // The pause wins even though the promotion has today among its dates.
  expect(estadoDePromocion({ ...conFechas(HOY), pausada: true }, HOY).id).toBe('pausada');
});

describe('elegir los días', () => {
  it('un toque pone el día o quita los que lo hacían aplicar', () => {
    const cadaMes = cuando('mes', { dias: ['2026-03-05', '2026-04-05', '2026-04-08'] });
    // 5 June applies because of both 5 March and 5 April, so one tap must remove the two; removing
    // just one would leave the day on.
    expect(alternarDia(cadaMes, '2026-06-05').dias).toEqual(['2026-04-08']);
    expect(alternarDia(cadaMes, '2026-03-20').dias).toHaveLength(4);
    expect(alternarDia(cuando('semana', { semana: [1] }), HOY).semana).toEqual([1, 2]);
  });

  it('un tramo al revés es el mismo, sin los días que ya pasaron ni más de un año', () => {
    const agregar = (a: string, b: string) =>
      agregarRango(cuando('no', { dias: ['2026-03-11'] }), a, b, HOY).dias;
    expect(agregar('2026-03-12', '2026-03-01')).toEqual(['2026-03-10', '2026-03-11', '2026-03-12']);
    // The count starts today and includes 11 March, which was already chosen and isn't duplicated.
    expect(agregar('2026-03-10', '2030-01-01')).toHaveLength(366);
    // 30 February doesn't exist, so the calendar comes back unchanged.
    expect(agregar('2026-02-30', '2026-03-12')).toEqual(['2026-03-11']);
  });

  it('se ve primero el tramo en curso o el que sigue; quitar las fechas deja las que ya pasaron', () => {
    const dias = ['2026-02-27', '2026-03-09', HOY, '2026-05-01'];
    // 9 and 10 March form one range that is still running, so it opens at its start, before today.
    expect(primerDiaPorVer(cuando('no', { dias }), HOY)).toBe('2026-03-09');
    expect(primerDiaPorVer(cuando('no', { dias: dias.slice(0, 2) }), HOY)).toBe(HOY);
    expect(quitarFechas(cuando('no', { dias }), HOY).dias).toEqual(['2026-02-27', '2026-03-09']);
  });

  it('se extiende desde su último día, o desde hoy si ya terminó', () => {
    const dias = (p: ReturnType<typeof conFechas>, n: unknown) => extenderPromocion(p, n, HOY)?.cuando.dias;
    expect(dias(conFechas('2026-03-14'), '2')).toEqual(['2026-03-14', '2026-03-15', '2026-03-16']);
    expect(dias(conFechas('2026-03-01'), 2)).toEqual(['2026-03-01', '2026-03-10', '2026-03-11']);
    // Rejected in turn: a fraction, one day over the maximum, and a promotion with no dates to
    // extend.
    expect([dias(conFechas(HOY), '1.5'), dias(conFechas(HOY), 367), dias(conFechas(), 3)]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
    expect(reusarPromocion({ ...conFechas(HOY), pausada: true }, 'otra', HOY)).toMatchObject({
      id: 'otra',
      pausada: false,
      cuando: { dias: [] },
    });
  });
});

// Consecutive days are read as a range whatever order they were chosen in. For monthly repeats the
// month is ignored, so 31 March and 30 April become 30 to 31.
it.each([
  [
    'no',
    { dias: ['2026-03-10', '2026-03-03', '2026-03-04', '2026-03-05'] },
    'Del 3 al 5 de marzo y el 10 de marzo.',
  ],
  ['no', { dias: ['2026-03-31', '2026-04-01'] }, 'Del 31 de marzo al 1 de abril.'],
  ['anio', { dias: ['2026-12-24'] }, 'El 24 de diciembre, cada año.'],
  [
    'mes',
    { dias: ['2026-03-31', '2026-04-30'] },
    'Del 30 al 31 de cada mes. Los meses que no tienen ese día, no aplica.',
  ],
  ['mes', { dias: ['2026-03-01', '2026-04-15', '2026-04-20'] }, 'Los días 1, 15 y 20 de cada mes.'],
  ['semana', { semana: [0, 1] }, 'Cada semana: lunes y domingo.'],
  ['siempre', { horario: { on: true, de: '08:00', a: '12:00' } }, 'Hasta que la quites. De 08:00 a 12:00.'],
  ['no', {}, ''],
] as const)('%s %j se lee «%s»', (repite, resto, texto) => {
  expect(textoDeCalendario(cuando(repite, resto as Partial<CalendarioPromo>))).toBe(texto);
});

// Both ends fall in March, a year apart; shortening them as one month would read as 10 to 9 March.
it('un año completo de días seguidos no se lee como un solo mes', () => {
  const todo = agregarRango(cuando('no'), HOY, '2027-03-09', HOY);
  expect(textoDeCalendario(todo)).toBe('Del 10 de marzo al 9 de marzo.');
});

it('avisa lo que está por empezar o terminar, lo más próximo primero', () => {
  const con = (id: string, ...dias: string[]) => ({ ...conFechas(...dias), id, nombre: id });
  // Relies on the notice periods that promocionVacia sets: an end 2 days away is announced, a
  // start 3 days away is not.
  const promos = [
    con('Fin', '2026-03-09', HOY, '2026-03-11', '2026-03-12'),
    con('Lejana', '2026-03-13'),
    con('Mañana', '2026-03-11'),
    con('Hoy', HOY),
    { ...con('Pausa', HOY), pausada: true },
  ];
  expect(avisosDePromociones(promos, buscar, HOY).map((a) => [a.id, a.texto])).toEqual([
    ['Hoy:fin', '«Hoy» termina hoy.'],
    ['Mañana:inicio', '«Mañana» empieza mañana.'],
    ['Fin:fin', '«Fin» termina en 2 días.'],
  ]);
});

it('encuentra la promoción que coincide en producto y día', () => {
  const otra = (id: string, compra: string, ...dias: string[]) =>
    promo(compra, {}, { id, cuando: cuando('no', { dias }) });
  // Each of the others fails or passes for one reason: a shares the day but not the product, b the
  // product but not the day, and c both on the 12th. The differing quantity in c doesn't matter,
  // and mia is skipped by its own id.
  const mia = otra('mia', '1 sprite', HOY, '2026-03-12');
  const promos = [
    mia,
    otra('a', '1 papas', HOY),
    otra('b', '1 sprite', '2026-03-11'),
    otra('c', '3 sprite', '2026-03-12'),
  ];
  expect(promocionQueCoincide(mia, promos, HOY)).toEqual({ promo: promos[3], dia: '2026-03-12' });
});
