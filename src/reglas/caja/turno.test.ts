/*
 * Exercises a drawer shift from end to end: which open shift survives when two computers disagree,
 * which sales belong to it, what cash it should hold, and how it is opened, counted, corrected and
 * closed. The figures from cifrasDelTurno feed armarCorte, whose cortes are then corrected or
 * merged with juntarArqueo. Cash movements and expenses are checked against the expected amount.
 * The clock, ids and employee are fixed and shared, so results can be compared exactly.
 */
import { describe, expect, it } from 'vitest';
import type { Corte, EstadoCaja, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Escrito, Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { armarApertura, armarCorte, corregirCorte, juntarArqueo, tieneElArqueo } from './corte.ts';
import { armarRegistro, type DatosDeRegistro, problemaAlEliminar } from './gastos.ts';
import { armarMovimiento, armarSalida, avisoCajonCorto } from './movimientos.ts';
import {
  CAJA_CERRADA,
  cifrasDelTurno,
  fondoSugerido,
  turnoQueSigue,
  turnosConocidos,
  ventasDelTurno,
} from './turno.ts';

/**
 * Months count from zero, so this is 10 June at 20:00 local time, twelve hours after the shift
 * below opened.
 */
const ahora = new Date(2026, 5, 10, 20);
/**
 * Luz acts now while Beto opened the shift; using two people lets the tests tell who opened from
 * who closed.
 */
const quien = { empleado: 'Luz', empleadoId: 'e1' };
const quienYCuando = { id: 'x_1', ahora, quien };
const abierta: EstadoCaja = {
  abierta: true,
  fondo: 500,
  empleado: 'Beto',
  empleadoId: 'e2',
  desde: new Date(2026, 5, 10, 8),
};

/**
 * Cost and profit are each half the total, and the sale is fully paid in cash unless datos, spread
 * last, says otherwise.
 */
const venta = (hora: Date, total: number, datos: Partial<Venta> = {}) =>
  ({
    hora,
    total,
    costo: total / 2,
    ganancia: total / 2,
    pagos: [{ metodo: 'efectivo', monto: total }],
    ...datos,
  }) as Venta;
/**
 * Only these three fields are filled because cifrasDelTurno reads no others from a movement.
 */
const mov = (tipo: MovimientoCaja['tipo'], monto: number, externo = 0) =>
  ({ tipo, monto, externo }) as MovimientoCaja;

describe('cuando dos computadoras no se vieron', () => {
  const alas = (hora: number) => new Date(2026, 5, 10, hora);
  // The columns are the opening hour that must win, the rival's hour (null for a closed drawer)
  // and the cortes as hour pairs. In the fourth row both shifts lack a corte of their own, but one
  // ends at 14, after the 13 opening, so only 15 is still current.
  it.each<[string, number, number | null, [desde: number, hasta: number][]]>([
    ['el corte de otro turno no cierra el de ahora', 14, null, [[8, 15]]],
    ['de dos aperturas vale la primera', 8, 9, []],
    ['una apertura de antes del último corte ya pasó', 14, 7, [[8, 13]]],
    [
      'cada una cerró y volvió a abrir',
      15,
      13,
      [
        [8, 12],
        [8, 14],
      ],
    ],
    ['el que ya tiene su corte no vuelve', 9, 8, [[8, 9]]],
  ])('%s, y las dos siguen con el mismo turno', (_, sigue, otro, cortes) => {
    const turno = { ...abierta, desde: alas(sigue) };
    const elOtro = otro === null ? CAJA_CERRADA : { ...abierta, desde: alas(otro) };
    const hechos = cortes.map(([desde, hasta]) => ({ desde: alas(desde), hasta: alas(hasta) }));
    expect(turnoQueSigue(turno, elOtro, hechos)).toBe(turno);
    // Swapping the arguments is the point: each computer sees its own state first, and both must
    // settle on the same shift.
    expect(turnoQueSigue(elOtro, turno, hechos)).toBe(turno);
  });
});

describe('las cifras del turno', () => {
  it('el cajón espera fondo, ventas en efectivo, entradas y abonos, menos salidas', () => {
    const ventas = [
      venta(ahora, 1200),
      venta(ahora, 100, { pagos: [{ metodo: 'fiado', monto: 100 }], fiado: 100, cobrado: 0 }),
    ];
    // Return adjustments are negative: they bring sales from 1300 to 1280 and generated profit
    // from 650 to 642. They do not touch the expected cash by themselves.
    const devolucion = { ventaExtra: -20, gananciaExtra: -8, costoExtra: -12 } as Devolucion;
    const movimientos = [mov('entrada', 100), mov('abono', 50), mov('salida', 300, 40), mov('apertura', 0)];
    // Expected cash is 500 + 1200 + 100 + 50 - 300 = 1550. The credit sale and the 40 paid with
    // outside money stay out of it, and the 'apertura' movement adds nothing.
    expect(cifrasDelTurno(500, { ventas, movimientos, devoluciones: [devolucion] })).toEqual({
      porMetodo: { efectivo: 1200, tarjeta: 0, transferencia: 0, fiado: 100 },
      vendido: 1280,
      devuelto: 20,
      gananciaGenerada: 642,
      gananciaCobrada: 592,
      gananciaEnEspera: 50,
      costoRecuperado: 588,
      porCobrar: 100,
      tickets: 2,
      salidas: 300,
      salidasExternas: 40,
      entradas: 100,
      abonos: 50,
      esperado: 1550,
    });
  });

  it('cada venta es del turno que dice; la que no lo dice, o quedó sin corte, se sabe por la hora', () => {
    const alas = (hora: number) => new Date(2026, 5, 10, hora);
    const a = (hora: number, sesion?: Date) => venta(alas(hora), hora, sesion && { sesion });
    const deAntes = alas(6);
    // Each total equals the hour of its sale, so the expected lists show directly which sales were
    // picked. They run from newest to oldest, the order delTurno expects.
    const ventas = [
      a(13, deAntes), // la trae después del corte una caja sin internet
      a(12),
      { ...a(11), simulado: true },
      a(10, alas(9)), // otra caja abrió sin verse
      a(9, new Date(2026, 5, 10, 6, 30)), // y antes de que se cerrara el de antes
      a(7, abierta.desde!), // con el reloj atrasado
      a(5),
    ];
    // Only 6:00 and 8:00 are known openings. Sales marked 9:00 or 6:30 go to the last known shift
    // begun by the later of their mark and their hour, which is 8:00 for both.
    const conocidos = turnosConocidos([{ desde: deAntes }], abierta);
    const delTurno = (turno: Parameters<typeof ventasDelTurno>[1]) =>
      ventasDelTurno(ventas, turno, conocidos).map((v) => v.total);
    // The 7 is included although it precedes the opening, because its own mark names this shift;
    // 11 is left out as a tutorial sale.
    expect(delTurno(abierta)).toEqual([12, 10, 9, 7]);
    // The late 13 belongs here despite the 7:00 close: a mark with a known opening outranks the
    // hour.
    expect(delTurno({ desde: deAntes, hasta: alas(7) })).toEqual([13]);
    expect(delTurno(CAJA_CERRADA)).toEqual([]);
  });
});

describe('abrir y cerrar', () => {
  it('abre con lo escrito, o con cero', () => {
    expect(armarApertura(CAJA_CERRADA, '', quienYCuando)).toMatchObject({
      caja: { abierta: true, fondo: 0, desde: ahora },
    });
    // Empty text opens with 0, but a negative amount is refused instead of being raised to 0.
    expect(armarApertura(CAJA_CERRADA, '-5', quienYCuando)).toEqual({
      ok: false,
      motivo: 'Escribe con cuánto abres la caja.',
    });
    expect(armarApertura(abierta, 100, quienYCuando).ok).toBe(false);
  });

  // With no activity the expected cash is just the opening 500, the base for the differences
  // below.
  const turno = {
    cifras: cifrasDelTurno(500, { ventas: [], movimientos: [], devoluciones: [] }),
    movimientos: [],
  };
  // Throws with the refusal reason, so a corte that unexpectedly fails stops the test there and
  // the callers get a plain Corte.
  const cerrar = (datos: Parameters<typeof armarCorte>[2]): Corte => {
    const cierre = armarCorte(abierta, turno, datos, quienYCuando);
    if (!cierre.ok) throw new Error(String(cierre.motivo));
    return cierre.corte;
  };

  it('el corte dice quién abrió, quién contó y cerró, y cuánto faltó', () => {
    // Nobody can leave more than was counted: the 600 asked for is cut to 499.9, so nothing counts
    // as withdrawn.
    expect(cerrar({ contado: '499.9', queda: 600 })).toMatchObject({
      empleado: 'Beto',
      cerroNombre: 'Luz',
      diferencia: -0.1,
      queda: 499.9,
      retirado: 0,
      conteos: [{ monto: 499.9, ...quien, motivo: 'Conteo al cerrar' }],
    });
    expect(cerrar({ contado: 500, queda: 200 }).retirado).toBe(300);
    // Not saying what stays is kept as null, distinct from leaving 0, and no withdrawal is
    // assumed.
    expect(cerrar({ contado: 500 })).toMatchObject({ queda: null, retirado: 0 });
    expect(armarCorte(abierta, turno, { contado: 'x' }, quienYCuando).ok).toBe(false);
    // The first corte has no queda and is skipped; the second left 0, which is a real answer and
    // wins over the base of 300.
    expect(fondoSugerido([cerrar({ contado: 500 }), cerrar({ contado: 500, queda: 0 })], 300)).toBe(0);
  });

  it('un arqueo se corrige sin perder el anterior; uno a ciegas no se toca', () => {
    // The correction adds a second count after the first, and a blank reason is accepted.
    const corregido = corregirCorte(cerrar({ contado: 480 }), '500', ' ', quienYCuando);
    expect(corregido).toMatchObject({ ok: true, corte: { contado: 500, diferencia: 0 } });
    expect(corregido.ok && corregido.corte.conteos.map((c) => c.monto)).toEqual([480, 500]);
    expect(corregirCorte(cerrar({ contado: 480, ciego: true }), 500, null, quienYCuando)).toMatchObject({
      motivo: 'Este corte se contó a ciegas y quedó cerrado: no se puede modificar.',
    });
  });

  // Counts differ by minute but share the same closing time, as when two registers close one
  // drawer. Unless told otherwise, all the counted money stays in it.
  const contar = (contado: number, minuto: number, ciego = false, queda = contado): Corte => {
    const [ahora, hasta] = [new Date(2026, 6, 20, 21, minuto), new Date(2026, 6, 20, 21, 30)];
    const cierre = armarCorte(abierta, turno, { contado, ciego, queda }, { ...quienYCuando, ahora, hasta });
    if (!cierre.ok) throw new Error(String(cierre.motivo));
    return cierre.corte;
  };

  it.each([
    ['el último', contar(480, 5), contar(490, 9), 490],
    ['el último, aunque llegue antes', contar(480, 9), contar(490, 5), 480],
    ['el que se hizo a ciegas', contar(480, 5, true), contar(490, 9), 480],
  ])('si dos cajas contaron el mismo cajón, quedan los dos conteos y vale %s', (_cual, uno, otro, vale) => {
    // The later count wins unless the other was blind. Both counts are kept in argument order, so
    // 480 stays first even when it was made later.
    expect(juntarArqueo(uno, otro)).toMatchObject({
      contado: vale,
      diferencia: vale - 500,
      conteos: [{ monto: 480 }, { monto: 490 }],
    });
  });

  it.each([false, true])(
    'después de sacar el dinero solo se cuenta lo que quedó: vale el de antes (a ciegas: %o)',
    (ciego) => {
      // 900 counted with 300 left means 600 withdrawn. A later count of 300 therefore matches the
      // remainder and must not replace the 900.
      const completo = contar(900, 5, ciego, 300);
      const loQueQuedo = contar(300, 9, ciego);
      // This one also starts from the 300 but leaves 100, so the merged withdrawal is 900 - 100 =
      // 800.
      const sacoMas = contar(300, 9, ciego, 100);
      // An ordinary corte keeps the correction to 910; a blind one goes back to 900. The withdrawn
      // amount stays at 600 either way.
      const corregido = {
        ...completo,
        contado: 910,
        conteos: [...completo.conteos, ...contar(910, 20).conteos],
      };
      for (const [corte, otro, vale, queda] of [
        [completo, loQueQuedo, 900, 300],
        [loQueQuedo, completo, 900, 300],
        [corregido, loQueQuedo, ciego ? 900 : 910, 300],
        [completo, sacoMas, 900, 100],
        [sacoMas, completo, 900, 100],
      ] as const)
        expect(juntarArqueo(corte, otro)).toMatchObject({
          ...{ contado: vale, diferencia: vale - 500, queda, retirado: 900 - queda },
          conteos: [...corte.conteos, ...otro.conteos],
        });
    },
  );

  it('a un corte a ciegas no lo mueve que la otra caja corrigiera el suyo antes de saber de él', () => {
    const aCiegas = contar(480, 5, true);
    // This correction was written over a blind corte. After merging, the blind 480 stands again,
    // 20 short of 500, over both the 470 and the later 490.
    const deLaOtra = { monto: 470, hora: quienYCuando.ahora, empleado: 'Luz', motivo: 'Se contó mal' };
    const corregido = { ...aCiegas, contado: 470, conteos: [...aCiegas.conteos, deLaOtra] };
    expect(juntarArqueo(corregido, contar(490, 9))).toMatchObject({ contado: 480, diferencia: -20 });
  });

  it('dos cajas que contaron lo mismo hicieron dos arqueos', () => {
    const [uno, otro] = [contar(500, 5), contar(500, 9)];
    expect(uno.hasta).toEqual(otro.hasta);
    // Same amount and same closing time are not enough to call two counts one; only the minute of
    // counting separates these.
    expect([tieneElArqueo(uno, otro), tieneElArqueo(uno, uno)]).toEqual([false, true]);
  });
});

describe('mover dinero', () => {
  const salida = (esperado: number, externo: number) =>
    armarSalida(abierta, esperado, { monto: 1000, externo, motivo: ' Hielo ' }, quienYCuando);

  it('del cajón solo sale lo que tiene; el resto viene de otro lado', () => {
    expect(salida(400, 600)).toMatchObject({
      movimiento: {
        monto: 400,
        externo: 600,
        total: 1000,
        fuente: 'Dinero externo',
        motivo: 'Hielo',
        empleado: 'Luz',
      },
      aviso: 'Salida de $400.00 del cajón + $600.00 de otro dinero',
    });
    // Outside money covers the whole 1000, so even a negative expected drawer does not block the
    // payment.
    expect(salida(-50, 5000)).toMatchObject({ aviso: '$1,000.00 pagados sin tocar el cajón' });
    // The remaining 400 is more than the 300 available, so the whole exit is refused, not reduced
    // to what fits.
    expect(salida(300, 600)).toEqual({
      ok: false,
      motivo:
        'Fondos insuficientes en caja. Quieres sacar $400.00 y en el cajón hay $300.00. Registra primero una entrada de dinero y vuelve a intentarlo.',
    });
  });

  it('sin caja abierta, sin monto o sin motivo no hay movimiento', () => {
    const entrada = (caja: EstadoCaja, monto: Escrito<Pesos>, motivo: string) =>
      armarMovimiento(caja, 'entrada', { monto, motivo }, quienYCuando);
    expect(entrada(CAJA_CERRADA, 10, 'x')).toMatchObject({
      motivo: 'Abre la caja para registrar movimientos de efectivo.',
    });
    // Less than a centavo counts as no amount. The null reason marks a refusal without a message,
    // unlike the closed drawer.
    expect(entrada(abierta, 0.001, 'x')).toEqual({ ok: false, motivo: null });
    expect(entrada(abierta, 10, ' ')).toEqual({ ok: false, motivo: null });
    expect(avisoCajonCorto(50, abierta, 50)).toBeNull();
    // A drawer at -10 is treated as 0, so the shortfall is 50 and not 60.
    expect(avisoCajonCorto(50, abierta, -10)).toMatch(
      /^En el cajón solo debería haber \$0\.00: te faltarían \$50\.00/,
    );
  });
});

describe('gastos e ingresos', () => {
  const gasto = (caja: EstadoCaja, esperado: number, datos: Partial<DatosDeRegistro> = {}) =>
    armarRegistro(
      'gasto',
      { categoria: 'Luz', monto: 200, enEfectivoHoy: true, ...datos },
      { caja, esperado },
      { ...quienYCuando, idMovimiento: 'mc_1' },
    );

  it('un gasto en efectivo sale del cajón si alcanza', () => {
    // The link runs both ways: the expense holds the movement id and the movement names the
    // expense as its origin. Exactly 200 is enough; one centavo less is refused.
    expect(gasto(abierta, 200)).toMatchObject({
      registro: { movCajaId: 'mc_1', metodoPago: 'efectivo', frecuencia: null },
      movimiento: { tipo: 'salida', monto: 200, motivo: 'Luz', origen: { coleccion: 'gasto', id: 'x_1' } },
    });
    expect(gasto(abierta, 199.99)).toMatchObject({ ok: false });
    // A recurring expense leaves the drawer alone even when marked as cash today, so an expected 0
    // does not stop it.
    expect(gasto(abierta, 0, { tipo: 'recurrente', frecuencia: 'mensual' })).toMatchObject({
      registro: { fechaInicio: ahora, movCajaId: null },
      movimiento: null,
    });
  });

  it('con la caja cerrada se anota sin mover el cajón, y luego se puede borrar', () => {
    const plan = gasto(CAJA_CERRADA, 0);
    expect(plan).toMatchObject({ ok: true, registro: { movCajaId: null }, movimiento: null });
    expect(plan.ok && plan.avisos.map((a) => a.tipo)).toEqual(['bad', 'ok']);
    expect(problemaAlEliminar('gasto', { movCajaId: null }, [])).toBeNull();
    // Deleting a linked record requires its movement in the list passed in; when it is absent, as
    // below, the deletion is refused.
    expect(problemaAlEliminar('gasto', { movCajaId: 'mc_1' }, [{ id: 'mc_1' }])).toBeNull();
    expect(problemaAlEliminar('ingreso', { movCajaId: 'mc_1' }, [])).toMatch(/^Este ingreso movió el cajón/);
  });
});
