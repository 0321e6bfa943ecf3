/*
 * Follows a customer's debt as it is paid, corrected, returned or forgiven, in the ledger and in
 * the credit tickets. On the ledger side a check returns either a plan or the reason for refusing,
 * and anotarMovimiento writes it down separately. On the ticket side the changes are worked out
 * first, then ponerVentas or ponerGanancias merge them. The refusal tables start from a valid
 * request and alter one field, so the reason seen belongs to that field.
 */
import { describe, expect, it } from 'vitest';
import { claveDia } from '../../base/fechas.ts';
import { resumirDia } from '../ventas/resumen.ts';
import {
  abonoDeDevolucion,
  anotarMovimiento,
  diasSinPagar,
  revisarAbono,
  revisarCorreccionDeAbono,
  revisarPerdon,
  ultimoAbono,
} from './abonos.ts';
import { abono, cargo, cliente, correccion, fiada, HOY, hace } from './ejemplos.prueba.ts';
import { abonoVigente } from './movimientos.ts';
import {
  perdonarVentas,
  ponerGanancias,
  ponerVentas,
  repartirAbono,
  retirarAbono,
  saldarConDevolucion,
} from './ventasFiadas.ts';

it('una devolución baja la deuda tanto como el ticket, aunque lo fiado en otra caja aún no se vea en ella', () => {
  // Unlike an ordinary payment, a return is not capped at the debt: 8.75 - 33.5 leaves -24.75 in
  // the customer's favour.
  expect(abonoDeDevolucion({ deuda: 8.75 }, 33.5)).toMatchObject({ monto: 33.5, saldo: -24.75 });
  expect(abonoDeDevolucion({ deuda: 8.75 }, 0)).toBeNull();
});

describe('abonar', () => {
  // The starting request hands over 500 in cash against a debt of 300, which is valid because the
  // excess is not recorded.
  const revisar = (datos: Partial<Parameters<typeof revisarAbono>[0]> = {}) =>
    revisarAbono({
      cliente: cliente({ deuda: 300 }),
      monto: '500',
      metodo: 'efectivo',
      cajaAbierta: true,
      ...datos,
    });

  it('se queda con lo que debía y salda la cuenta', () => {
    const revision = revisar();
    expect(revision).toMatchObject({ plan: { monto: 300, saldo: 0, detalle: 'Cuenta saldada' } });
    // The check above has already failed if the payment was refused; this return lets TypeScript
    // know that plan exists.
    if (!revision.ok) return;
    const movimiento = { id: 'h', fecha: HOY, ...revision.plan };
    // The new debt is the saldo carried by the movement, not a fresh subtraction, so the plan and
    // the ledger cannot disagree.
    expect(anotarMovimiento(cliente({ deuda: 300 }), movimiento)).toMatchObject({
      deuda: 0,
      movimientos: [{ id: 'h' }],
    });
  });

  // The last two cases both end with nothing to record. The debt decides the message: with 300
  // owed the amount is missing, with 0 there is nothing to pay.
  it.each([
    [{ metodo: 'fiado' }, 'Esa forma de pago no existe: no se registró el abono.'],
    [{ cajaAbierta: false }, 'Abre la caja para recibir abonos: ese dinero entra al cajón.'],
    [{ cliente: undefined }, 'No encontré a ese cliente en la libreta: no se registró el abono.'],
    [{ monto: '' }, 'Escribe cuánto abonó: tiene que ser mayor que cero.'],
    [{ cliente: cliente() }, 'Luis Mora no debe nada.'],
  ])('no abona %#', (datos, motivo) => {
    expect(revisar(datos)).toEqual({ ok: false, motivo });
  });
});

describe('corregir un abono', () => {
  // The ledger runs from newest to oldest, so the correction to 180 sits ahead of the payment it
  // changes.
  const corregir = (datos: Partial<Parameters<typeof revisarCorreccionDeAbono>[0]>) =>
    revisarCorreccionDeAbono({
      puede: true,
      cliente: cliente({
        deuda: 100,
        movimientos: [correccion({ despues: 180, metodo: 'efectivo' }), abono()],
      }),
      movimientoId: 'h-abono',
      monto: '150',
      motivo: ' Se tecleó de más ',
      caja: { abierta: true, desde: hace(10) },
      cortes: [],
      ...datos,
    });

  it('parte de lo que valía después de la última corrección', () => {
    // Lowering the payment from 180 to 150 gives a delta of -30, which raises the debt from 100 to
    // 130. monto is that difference without its sign.
    expect(corregir({})).toMatchObject({
      plan: {
        efecto: { delta: -30, enTurno: true },
        movimiento: {
          antes: 180,
          despues: 150,
          delta: -30,
          monto: 30,
          saldo: 130,
          motivo: 'Se tecleó de más',
        },
      },
    });
  });

  it('el que dos cajas corrigieron sin verse vale lo que las dos le movieron a la deuda', () => {
    const movimientos = [correccion(), correccion({ id: 'otra', despues: 190 }), abono()];
    // Corrections add up by what each one moved, so the last value typed, 190, does not win over
    // the other.
    expect(abonoVigente(abono(), movimientos)).toMatchObject({ monto: 140, corregido: true });
  });

  it('a quien pagó lo mismo en dos cajas se le puede bajar, aunque tenga saldo a favor', () => {
    const conSaldoAFavor = cliente({ deuda: -50, movimientos: [abono({ monto: 200 })] });
    // Taking 20 off the payment brings the balance from -50 to -30. It is allowed although the
    // customer still owes nothing.
    expect(corregir({ cliente: conSaldoAFavor, monto: 180 })).toMatchObject({
      plan: { movimiento: { delta: -20, saldo: -30 } },
    });
    // A balance in favour counts as a debt of zero for the limit, so the payment cannot rise above
    // its current 200.
    expect(corregir({ cliente: conSaldoAFavor, monto: 201 })).toEqual({
      ok: false,
      motivo: 'Solo debe $0.00: ese abono no puede pasar de $200.00.',
    });
  });

  // In the last case the limit is the current 180 plus the 100 still owed, and 280.01 exceeds it
  // by one cent. Typing 180 is refused because the method does not change either.
  it.each([
    [{ puede: false }, 'Corregir un abono lo hace el dueño o quien tenga ese permiso.'],
    [{ movimientoId: 'h-correccion' }, 'No encontré ese abono en la libreta.'],
    [{ monto: '-1' }, 'Escribe cuánto abonó de verdad. Si no abonó nada, escribe 0.'],
    [{ metodo: 'fiado' }, 'Esa forma de pago no existe: no se corrigió el abono.'],
    [{ motivo: ' ' }, 'Escribe por qué se corrige: queda en el reporte.'],
    [{ monto: 180 }, 'Es lo mismo que ya estaba apuntado.'],
    [{ monto: 280.01 }, 'Solo debe $100.00: ese abono no puede pasar de $280.00.'],
  ])('se niega %#', (datos, motivo) => {
    expect(corregir(datos)).toEqual({ ok: false, motivo });
  });
});

describe('los días sin pagar', () => {
  const saldada = abono({ monto: 500, fecha: hace(20) });
  const otraVez = cargo({ monto: 50, fecha: hace(3) });

  // The count walks back from today's debt, subtracting charges until it reaches zero or meets a
  // payment that still stands. With 50 owed, the charge of 50 from 3 days ago covers it all, so
  // the older payment is not reached. With 100 owed after the correction, that charge leaves 50
  // and the walk goes on to the payment of 20 days ago. Returns and forgiven debts add their
  // amount back and do not count as payments.
  it.each([
    ['desde el último abono', 300, [abono(), cargo()], 10, 'hace 10 días'],
    [
      'el que se corrigió a nada no cuenta',
      300,
      [correccion({ despues: 0 }), abono(), abono({ id: 'antes', fecha: hace(20) }), cargo()],
      20,
      'hace 20 días',
    ],
    [
      'sin abonos, desde lo primero que se llevó',
      800,
      [abono({ deDevolucion: true }), cargo({ fecha: hace(3) }), cargo()],
      30,
      'todavía no abona',
    ],
    ['nunca ha debido', 0, [], 0, 'todavía no abona'],
    ['ya no debe', 0, [saldada, cargo()], 0, 'hace 20 días'],
    ['no debía nada y volvió a llevar', 50, [otraVez, saldada, cargo()], 3, 'hace 20 días'],
    [
      'se le había perdonado todo',
      100,
      [cargo({ monto: 50, fecha: HOY }), otraVez, { ...saldada, perdon: 'dueno' as const }, cargo()],
      3,
      'todavía no abona',
    ],
    [
      'corregido, su abono no había saldado la cuenta',
      100,
      [correccion({ antes: 500, despues: 450 }), otraVez, saldada, cargo()],
      20,
      'hace 20 días',
    ],
  ])('%s', (_, deuda, movimientos, dias, texto) => {
    expect(diasSinPagar({ deuda, movimientos }, HOY)).toBe(dias);
    // The text looks only at the movements and ignores the debt, so a settled account can show 0
    // days and still name its last payment.
    expect(ultimoAbono({ movimientos }, HOY)).toBe(texto);
  });
});

it('perdonar deja la cuenta en cero y dice quién la pagó', () => {
  const perdonar = (modo: string, deuda = 80) =>
    revisarPerdon({ puede: true, cliente: cliente({ deuda }), modo });
  // Both modes write a movement for the entire debt and differ in perdon, which records who bears
  // the loss.
  expect(perdonar('poner')).toMatchObject({ plan: { monto: 80, saldo: 0, perdon: 'dueno' } });
  expect(perdonar('absorber')).toMatchObject({ plan: { perdon: 'absorbida' } });
  expect(perdonar('')).toEqual({ ok: false, motivo: 'Elige cómo queda esa deuda.' });
  expect(perdonar('poner', 0)).toEqual({ ok: false, motivo: 'Luis Mora no debe nada.' });
});

describe('los tickets fiados', () => {
  // The tickets are listed newest first, so paying the oldest first cannot come from their
  // position. The third is the oldest of all but belongs to another customer.
  const nueva = fiada('nueva', 80, 2);
  const vieja = fiada('vieja', 100, 9);
  const ajena = { ...fiada('ajena', 50, 20), clienteId: 'otro' };
  const ventas = [nueva, vieja, ajena];
  const cifras = (lista: typeof ventas) => lista.map((v) => [v.id, v.cobrado, v.fiado, v.gananciaRealizada]);

  it('un abono paga primero el más viejo, y corregirlo se lo quita al más nuevo', () => {
    // Of the 120, 100 settle the old ticket and 20 go to the new one. Profit is realised in
    // proportion: half of what is collected, 50 and 10.
    const abonado = repartirAbono(ventas, 'mora', 120, HOY);
    const conAbono = ponerVentas(ventas, abonado);
    expect(cifras(conAbono)).toEqual([
      ['nueva', 20, 60, 10],
      ['vieja', 100, 0, 50],
      ['ajena', 0, 50, 0],
    ]);
    expect([...abonado.ganancias]).toEqual([
      [claveDia(vieja.hora), 50],
      [claveDia(nueva.hora), 10],
    ]);
    // Taking back 50 removes the 20 from the newest ticket and 30 from the older one, which is
    // left with 70 collected and 35 of profit.
    const retirado = retirarAbono(conAbono, 'mora', 50, HOY);
    expect(cifras(ponerVentas(conAbono, retirado)).slice(0, 2)).toEqual([
      ['nueva', 0, 80, 0],
      ['vieja', 70, 30, 35],
    ]);
  });

  it('lo perdonado ya no está pendiente, pero no se cobró', () => {
    const conAbono = ponerVentas(ventas, repartirAbono(ventas, 'mora', 120, HOY));
    // The 60 forgiven are what the new ticket still lacked. They leave fiado but do not enter
    // cobrado, which stays at 20.
    const perdonado = perdonarVentas(conAbono, 'mora', 60, HOY);
    expect(perdonado.ventas.get('nueva')).toMatchObject({
      cobrado: 20,
      fiado: 0,
      perdonado: 60,
      cobros: [{ monto: 20 }, { monto: 0, perdon: 60 }],
    });
    // Only tickets that change are returned; the old one was already paid, hence the size of 1.
    expect([perdonado.aplicado, perdonado.ventas.size]).toEqual([60, 1]);
    expect(repartirAbono(ponerVentas(conAbono, perdonado), 'mora', 10, HOY).aplicado).toBe(0);
  });

  it('una devolución paga solo su ticket, y a lo más lo que falta de él', () => {
    const saldada = saldarConDevolucion(nueva, 100, HOY);
    expect(saldada.aplicado).toBe(80);
    expect(saldada.ventas.get('nueva')).toMatchObject({
      fiado: 0,
      cobros: [{ monto: 80, devolucion: true }],
    });
    // What a return settled is not money received, so withdrawing a payment finds nothing to take
    // from it.
    expect(retirarAbono([...saldada.ventas.values()], 'mora', 80, HOY).aplicado).toBe(0);
  });

  it('la ganancia cobrada se apunta en el día en que se vendió', () => {
    const dia = claveDia(vieja.hora);
    // Only the old ticket's day has a summary. The 10 earned on the other day are not added to it,
    // nor do they create a new entry.
    const resumenes = { [dia]: resumirDia(dia, [vieja]) };
    const alDia = ponerGanancias(resumenes, repartirAbono(ventas, 'mora', 120, HOY));
    expect(Object.entries(alDia).map(([clave, r]) => [clave, r.gananciaCobrada])).toEqual([[dia, 50]]);
  });
});
