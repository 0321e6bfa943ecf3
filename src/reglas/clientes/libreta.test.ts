/*
 * Exercises the customer book as a whole: totals, corrections, drawer effects, statements, adding
 * and editing customers, and searching. One customer with a long history feeds the accounting
 * tests, so its amounts have to stay consistent with the totals expected in several places. The
 * later tests build their own small lists of customers to check duplicates, ids, the credit limit
 * and the search order. Dates are counted back from a fixed day, which keeps the printed texts
 * stable.
 */
import { expect, it } from 'vitest';
import type { Cliente } from '../../base/tipos/clientes.ts';
import { buscarEnLibreta } from './buscarEnLibreta.ts';
import { correccionesDeFiado, efectoCorreccionAbono } from './correcciones.ts';
import { abono, cargo, cliente, correccion, HOY, hace } from './ejemplos.prueba.ts';
import { estadoDeCuentaReporte, estadoDeCuentaTexto, mensajeDeAbono } from './estadoCuenta.ts';
import { armarCliente, cambiosDeCliente } from './ficha.ts';
import { abonosPorMetodo, rotuloMovimientoCliente, totalesDeCuenta } from './movimientos.ts';

const abiertaDesde = (dias: number) => ({ abierta: true, desde: hace(dias) });

/**
 * Movements go newest first, as the code under test expects. The cash payment of ten days ago went
 * from 200 to 150 by card and then to 180 back in cash, so the debt is 500 - 180 - 100 - 20 - 80 =
 * 120.
 */
const conHistoria = cliente({
  deuda: 120,
  referencia: 'la de la esquina',
  movimientos: [
    abono({ id: 'perdon', fecha: hace(1), monto: 80, perdon: 'absorbida', metodo: undefined }),
    correccion({
      id: 'c2',
      fecha: hace(2),
      antes: 150,
      despues: 180,
      delta: 30,
      metodoAntes: 'tarjeta',
      metodo: 'efectivo',
    }),
    correccion({ id: 'c1' }),
    abono({ id: 'devuelto', fecha: hace(8), monto: 20, deDevolucion: true, metodo: undefined }),
    abono(),
    abono({ id: 'con tarjeta', fecha: hace(11), monto: 100, metodo: 'tarjeta' }),
    cargo(),
  ],
});

it('toda suma usa lo que vale cada abono después de corregirlo', () => {
  // The 280 is 180 in cash plus 100 by card. The refund and the forgiven debt lower the balance
  // too, but they are kept apart and don't count as payments.
  expect(totalesDeCuenta(conHistoria)).toEqual({
    llevado: 500,
    abonado: 280,
    devuelto: 20,
    perdonado: 80,
    veces: 1,
    pagos: 2,
  });
  expect(abonosPorMetodo([conHistoria], hace(11), HOY)).toEqual({
    total: 280,
    efectivo: 180,
    tarjeta: 100,
    transferencia: 0,
    veces: 2,
  });
  // Both ends of the range are included, and the payment counts on its own day at its corrected
  // value, although the corrections came later.
  expect(abonosPorMetodo([conHistoria], hace(10), hace(10)).total).toBe(180);
});

it('enseña lo corregido y lo perdonado, de lo más nuevo a lo más viejo', () => {
  // Only the forgiven 80 is a loss; the corrections are listed with their signed difference but
  // don't add to it.
  const { filas, perdida } = correccionesDeFiado([conHistoria], hace(5), HOY);
  expect(perdida).toBe(80);
  expect(filas.map((f) => [f.id, f.que, f.detalle, f.monto])).toEqual([
    ['perdon', 'Deuda perdonada', 'Pérdida por omisión de deuda', 80],
    ['c2', 'Abono corregido', '$150.00 → $180.00 · de Tarjeta a Efectivo', 30],
    ['c1', 'Abono corregido', '$200.00 → $150.00 · de Efectivo a Tarjeta', -50],
  ]);
});

it('dice qué fue cada movimiento y si sube o baja la deuda', () => {
  // The sign follows the debt, not the correction: raising a payment by 30 lowers what is owed and
  // shows a minus, while cutting it by 50 shows a plus.
  const rotulos = conHistoria.movimientos.map(rotuloMovimientoCliente);
  expect(rotulos.map((r) => `${r.signo} ${r.titulo}`)).toEqual([
    '− Deuda perdonada',
    '− Corrección de abono',
    '+ Corrección de abono',
    '− Devolución',
    '− Abono',
    '− Abono (Tarjeta)',
    '+ Fiado',
  ]);
});

// The difference counts cash only: 200 moved to card takes out the full 200, and card to transfer
// takes out nothing. Which shift it belongs to depends on more than the date: a payment received
// in an earlier session is closed only if that session is among the cuts, and otherwise still
// belongs to the open drawer.
it.each([
  [
    { antes: 200, despues: 150 },
    { delta: -50, enTurno: true, corteCerrado: false },
  ],
  [
    { antes: 200, despues: 200, metodo: 'tarjeta' as const },
    { delta: -200, enTurno: true, corteCerrado: false },
  ],
  [
    { antes: 200, despues: 150, caja: abiertaDesde(9) },
    { delta: -50, enTurno: false, corteCerrado: true },
  ],
  [
    // Lo recibió en el turno anterior una computadora adelantada.
    {
      ...{ antes: 200, despues: 150, caja: abiertaDesde(9), cortes: [{ desde: hace(10) }] },
      abono: abono({ fecha: hace(8), sesion: hace(10) }),
    },
    { delta: -50, enTurno: false, corteCerrado: true },
  ],
  [
    // Dos cajas abrieron turno sin verse: el cajón que siguió espera también lo de la otra.
    {
      ...{ antes: 200, despues: 150, caja: abiertaDesde(9) },
      abono: abono({ fecha: hace(8), sesion: hace(10) }),
    },
    { delta: -50, enTurno: true, corteCerrado: false },
  ],
  [
    { antes: 9, despues: 5, metodoAntes: 'tarjeta' as const, metodo: 'transferencia' as const },
    { delta: 0, enTurno: false, corteCerrado: false },
  ],
])('corregir un abono mueve el cajón solo si era efectivo de este turno %#', (datos, efecto) => {
  // Each case is spread last, so it replaces only the defaults it names. By default the payment
  // falls in the open shift and no shift has been cut.
  const deEsteTurno = { abono: abono(), caja: abiertaDesde(10), cortes: [] };
  expect(
    efectoCorreccionAbono({ ...deEsteTurno, metodoAntes: 'efectivo', metodo: 'efectivo', ...datos }),
  ).toEqual(efecto);
});

it('la cuenta se manda por mensaje con sus diez movimientos más nuevos', () => {
  const texto = estadoDeCuentaTexto(conHistoria, { negocio: 'La Esquina' });
  expect(texto.split('\n').slice(0, 8)).toEqual([
    'Estado de cuenta de Luis Mora en La Esquina',
    'Se ha llevado: $500.00',
    'Ha abonado: $280.00',
    'Devuelto: $20.00',
    'Perdonado: $80.00',
    'Saldo: $120.00',
    '',
    'jue, 9 de abril 12:00 p.m. · Deuda perdonada −$80.00',
  ]);
  // Fifteen lines are the heading, three figures, the blank line and ten of the 25 movements; with
  // nothing refunded or forgiven, those two lines are missing.
  const largo = cliente({ movimientos: Array.from({ length: 25 }, () => cargo()) });
  expect(estadoDeCuentaTexto(largo).split('\n')).toHaveLength(15);
  // The wording follows the balance passed in, not the 120 the customer still owes in the sample.
  expect(mensajeDeAbono(conHistoria, { monto: 50, saldo: 0 })).toBe(
    'Hola Luis Mora, recibimos su abono de $50.00. Su cuenta quedó saldada. Gracias.',
  );
});

it('la cuenta se imprime completa', () => {
  const { secciones, ...encabezado } = estadoDeCuentaReporte(
    { ...conHistoria, limite: 600, pagaEl: '2026-04-15' },
    { negocio: '', ahora: HOY },
  );
  expect(encabezado).toEqual({
    tienda: 'Mi tienda',
    periodo: 'Estado de cuenta',
    detallePeriodo: 'Luis Mora (la de la esquina)',
    generado: expect.stringMatching(/^10 de abril de 2026.* 06:00 p\.m\.$/),
  });
  const [cuenta, movimientos] = secciones;
  expect(cuenta?.tipo === 'cifras' && cuenta.filas.map((f) => `${f.etiqueta}: ${f.valor}`)).toEqual([
    'Debe ahora: $120.00',
    'Se ha llevado: $500.00',
    'Ha abonado: $280.00',
    'Devuelto: $20.00',
    'Perdonado: $80.00',
    'Límite de fiado: $600.00',
    'Quedó de pagar el: 15 abr 2026',
  ]);
  const filas = movimientos?.tipo === 'tabla' ? movimientos.filas : [];
  // One row for each movement, without the limit of ten that the text has; the oldest closes the
  // table.
  expect(filas).toHaveLength(7);
  expect(filas.at(-1)).toEqual(['mié, 11 de marzo 12:00 p.m.', 'Fiado', 'Coca 600', '+$500.00', '$500.00']);
});

it('dos clientes que se llaman igual se distinguen por su referencia', () => {
  const libreta = { clientes: [cliente({ id: 'otro', nombre: 'JOSÉ' })], limiteDefault: 300 };
  // Case, accents and outer spaces don't tell two people apart, so ' jose ' clashes with 'JOSÉ'.
  expect(armarCliente('c', { nombre: ' jose ' }, libreta)).toEqual({
    ok: false,
    motivo: 'Ya tienes a JOSÉ en la libreta. Escribe una referencia para distinguirlos.',
  });
  // A reference is enough to tell them apart, and a negative limit is discarded in favour of the
  // default 300.
  expect(armarCliente('c', { nombre: 'José', referencia: 'taller', limite: '-5' }, libreta)).toMatchObject({
    ok: true,
    plan: { referencia: 'taller', limite: 300, deuda: 0, movimientos: [] },
  });
  const editado = cliente({ nombre: 'José', referencia: 'taller' });
  // Clearing the reference is a real change, and it would leave this customer with the same key as
  // the other one.
  expect(cambiosDeCliente(editado, { referencia: '' }, { ...libreta, puedeLimite: true }).ok).toBe(false);
});

it('el id sale del nombre y la referencia sin dejarlos leer; si a ese le cambiaron el nombre, es otro', () => {
  const idDe = (nombre: string, referencia = '', clientes: Cliente[] = []) => {
    const armado = armarCliente('otro', { nombre, referencia }, { clientes, limiteDefault: 300 });
    return armado.ok && armado.plan.id;
  };
  // The helper gives false when the customer is rejected, hence the cast.
  const id = idDe('Doña Mari', 'La del 5') as string;
  expect(id).toMatch(/^c_[0-9a-z]{8,13}$/);
  // Two registers that type the same person differently must reach the same id, so that the
  // accounts can be joined.
  expect(idDe(' DONA  mari', 'la del 5')).toBe(id);
  // Name and reference are kept as separate parts of the key, so moving a word from one to the
  // other gives another id.
  expect(new Set([id, idDe('Doña Mari'), idDe('Doña', 'Mari'), idDe('Doña Mari La del 5')]).size).toBe(4);
  // The holder of this id now has another name, so there is no duplicate to reject and the spare
  // id is used.
  expect(idDe('Doña Mari', 'La del 5', [cliente({ id, nombre: 'María López' })])).toBe('otro');
});

it('al editar ignora lo que no se entiende y cuida el límite', () => {
  const editar = (datos: Parameters<typeof cambiosDeCliente>[1], puedeLimite = false) =>
    cambiosDeCliente(cliente({ limite: 100 }), datos, { clientes: [], puedeLimite });
  const negado = 'El límite de fiado no cambió: no tienes ese permiso.';
  // A blank name and a day that doesn't exist are both ignored; with nothing left to change, the
  // rejection carries no reason.
  expect(editar({ nombre: ' ', pagaEl: '2026-02-30' })).toEqual({ ok: false, motivo: null });
  expect(editar({ limite: 200 })).toEqual({ ok: false, motivo: negado });
  // The refused limit doesn't block the rest: the empty date clears the promise to pay, and the
  // notice goes along with it.
  expect(editar({ limite: 200, pagaEl: '' })).toEqual({
    ok: true,
    plan: { cambios: { pagaEl: null }, aviso: negado },
  });
  expect(editar({ limite: '200.005' }, true)).toMatchObject({ plan: { cambios: { limite: 200.01 } } });
});

/**
 * The order matters: Mariana comes before Ana so that the exact match has to overtake her, and
 * ties such as the two Juans keep this order.
 */
const LIBRETA = [
  cliente({ nombre: 'Mariana', telefono: '5551234567' }),
  cliente({ nombre: 'Ana', referencia: 'La de las flores' }),
  cliente({ nombre: 'Juan Ruiz', referencia: 'El del mercado' }),
  cliente({ nombre: 'Juan Pérez', referencia: 'El del taller' }),
  cliente({ nombre: 'Don José Ruiz' }),
  cliente({ nombre: 'José' }),
  cliente({ nombre: 'Chela', referencia: 'La del 20' }),
];

// Each row gives the text typed, the names found in order and the one customer meant, if any.
// Finding somebody isn't enough to name them: a full phone number does, while '55 51' only finds
// Mariana.
it.each([
  // Lo más cercano va primero, y si nadie más queda así de cerca, es de quien se habla.
  ['ana', 'Ana, Mariana', 'Ana'],
  ['JOSÉ', 'José, Don José Ruiz', 'José'],
  ['ana (la de las flores)', 'Ana', 'Ana'],
  ['juan p', 'Juan Pérez', 'Juan Pérez'],
  ['riana', 'Mariana', 'Mariana'],
  ['juan', 'Juan Ruiz, Juan Pérez', null],
  // Palabra por palabra, solo si nadie lo trae junto.
  ['juan taller', 'Juan Pérez', 'Juan Pérez'],
  ['juan ruiz', 'Juan Ruiz', 'Juan Ruiz'],
  ['juan tienda', '', null],
  // "20" también es una cantidad: encuentra a alguien, y no habla de él.
  ['20', 'Chela', null],
  ['del 20', 'Chela', 'Chela'],
  ['55 5123 4567', 'Mariana', 'Mariana'],
  ['55 51', 'Mariana', null],
  ['51', '', null],
  ['juan123', '', null],
  [' ', 'Mariana, Ana, Juan Ruiz, Juan Pérez, Don José Ruiz, José, Chela', null],
])('con «%s» se encuentra a %s, y se habla de %s', (texto, encontrados, nombrado) => {
  const hallazgo = buscarEnLibreta(LIBRETA, texto);
  // Joining the names checks their order as well as who was found.
  expect(hallazgo.encontrados.map(({ nombre }) => nombre).join(', ')).toBe(encontrados);
  expect(hallazgo.nombrado?.nombre ?? null).toBe(nombrado);
});
