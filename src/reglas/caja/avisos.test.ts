/*
 * Tests the messages an owner receives when the caja is opened or closed, who gets them, and the
 * corte written out as text. Almost everything starts from one sample corte, which each test
 * adjusts with only the fields it cares about. Texts are compared to the letter, so a change in
 * wording, spacing or line order shows up here.
 */
import { expect, it } from 'vitest';
import type { Corte, MovimientoCaja } from '../../base/tipos/caja.ts';
import {
  avisoDeCierre,
  correoDeApertura,
  correosDelDueno,
  debeAvisarAlDueno,
  duracionDeTurno,
} from './avisosDueno.ts';
import { correoParaReportes, textoCorte } from './textoCorte.ts';

/**
 * Months count from 0, so 5 is June; the day is the 10th unless given.
 */
const hora = (h: number, m = 0, dia = 10) => new Date(2026, 5, dia, h, m);
/**
 * The amounts agree with each other: 1380 counted against 1400 expected is -20, and 880 taken out
 * plus 500 left is 1380.
 */
const corte = (datos: Partial<Corte> = {}) =>
  ({
    empleado: 'Beto',
    empleadoId: 'e2',
    cerroNombre: 'Luz',
    cerroId: 'e1',
    desde: hora(8),
    hasta: hora(16, 5),
    fondo: 500,
    vendido: 1280,
    tickets: 1,
    porMetodo: { efectivo: 1200 },
    salidas: 300,
    devuelto: 20,
    esperado: 1400,
    contado: 1380,
    diferencia: -20,
    retirado: 880,
    queda: 500,
    conteos: [{ motivo: 'Di mal un cambio' }],
    movimientos: [
      { tipo: 'salida', hora: hora(9, 30), monto: 300, motivo: 'Hielo' },
      { tipo: 'entrada' },
    ] as MovimientoCaja[],
    ...datos,
  }) as Corte;

it('al dueño se le avisa de los demás, a cada dirección una vez', () => {
  // avisarCierre silences closings only; the opening is still announced. With the owner at the
  // caja there is no notice.
  const equipo = { avisarCierre: false };
  expect(debeAvisarAlDueno('apertura', { esDueno: false, equipo })).toBe(true);
  expect(debeAvisarAlDueno('cierre', { esDueno: false, equipo })).toBe(false);
  expect(debeAvisarAlDueno('apertura', { esDueno: true })).toBe(false);
  const acceso = (correo: string, activo = true) => ({ rol: 'dueno' as const, activo, correo });
  // The first two addresses become the same one, 'x' is not valid and the last owner is inactive.
  // One remains, so the shop's own address is not used.
  expect(
    correosDelDueno(
      [acceso('Ana@a.mx'), acceso(' ana@A.mx'), acceso('x'), acceso('b@b.mx', false)],
      'c@c.mx',
    ),
  ).toEqual(['ana@a.mx']);
  expect(correosDelDueno([acceso('x')], ' C@c.mx')).toEqual(['c@c.mx']);
  expect(correosDelDueno([], 'x')).toEqual([]);
});

it('avisa de una apertura', () => {
  const aviso = correoDeApertura({ negocio: 'La Esquina', empleado: 'Luz', hora: hora(8), fondo: 500 });
  expect(aviso.asunto).toBe('Luz abrió la caja · La Esquina');
  expect(aviso.cuerpo.split('\n')[1]).toBe('Momento exacto: miércoles, 10 de junio a las 08:00 a.m.');
});

it('el aviso de cierre cuenta el corte completo', () => {
  const hoy = corte();
  // Only the first two count for "número 2": the third was closed by someone else and the fourth
  // on the day before.
  const cortes = [hoy, corte({ hasta: hora(7) }), corte({ cerroId: 'e9' }), corte({ hasta: hora(7, 0, 9) })];
  const { asunto, cuerpo } = avisoDeCierre('La Esquina', hoy, cortes);
  expect(asunto).toBe('Luz cerró la caja · faltaron $20.00 · La Esquina');
  // From 08:00 to 16:05 is 8 h 05 min. Payment methods missing from the corte are printed as
  // $0.00, and only the salida is listed among the movements.
  expect(cuerpo.split('\n')).toEqual([
    'Luz cerró la caja de La Esquina.',
    'FALTARON $20.00 respecto a lo que debía haber.',
    '',
    'Abrió: miércoles, 10 de junio a las 08:00 a.m. con $500.00 de fondo.',
    'Cerró: a las 04:05 p.m. (turno de 8 h 05 min).',
    'Es su corte número 2 de hoy.',
    '',
    'Vendido: $1,280.00 en 1 ticket.',
    '  · Efectivo: $1,200.00',
    '  · Tarjeta: $0.00',
    '  · Transferencia: $0.00',
    '  · Fiado: $0.00',
    'Abonos de fiado recibidos: $0.00.',
    'Otras entradas de dinero: $0.00.',
    'Salidas de dinero del cajón: $300.00.',
    '  · 09:30 a.m. — $300.00 · Hielo',
    'Devoluciones: $20.00.',
    '',
    'Debía haber en el cajón: $1,400.00.',
    'Contó: $1,380.00.',
    'Retiró $880.00 y dejó $500.00 para el siguiente turno.',
    'Lo que explicó del descuadre: «Di mal un cambio».',
  ]);
  const limpio = avisoDeCierre(
    'La Esquina',
    corte({ diferencia: 0, movimientos: [], retirado: 0, devuelto: 0 }),
    [],
  );
  // The `s` flag lets the dots cross line breaks. The final `$` proves that nothing follows the
  // count: no withdrawal, and no explanation even though the sample still has one.
  expect(limpio.cuerpo).toMatch(
    /CUADRÓ exacto.*Es su único corte.*\n {2}· Ninguna\.\n\nDebía.*Contó: \$1,380\.00\.$/s,
  );
  // 59.6 minutes must round to 60 before being split into hours, or it would read "60 min".
  expect(duracionDeTurno(hora(8), new Date(hora(8).getTime() + 59.6 * 60_000))).toBe('1 h 00 min');
  expect(duracionDeTurno(hora(8), hora(8, 5))).toBe('5 min');
});

it('el corte por correo nombra a quien cerró', () => {
  const renglones = textoCorte(corte(), 'La Esquina').split('\n');
  expect(renglones).toHaveLength(14);
  expect(renglones.slice(1, 3)).toEqual(['mié, 10 de junio · de 08:00 a.m. a 04:05 p.m.', 'Cerró: Luz']);
  // Se quedó abierta toda la noche.
  expect(textoCorte(corte({ hasta: hora(7, 43, 11) }), 'x')).toContain('a 07:43 a.m. del 11/06\n');
  // The last of the 14 lines, after the closer's name has been checked near the top.
  expect(renglones[13]).toBe('FALTARON $20.00 respecto a lo esperado.');
  expect(textoCorte(corte({ cerroNombre: '', empleado: null }), 'x')).toContain('Cerró: sin registrar');
  // The shop's address is not valid, so the second one is used, trimmed and in lowercase. With
  // neither, the result is empty text.
  expect(correoParaReportes({ identidad: { correo: 'mal' } }, ' Ana@a.mx ')).toBe('ana@a.mx');
  expect(correoParaReportes({})).toBe('');
});
