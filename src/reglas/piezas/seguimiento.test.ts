/*
 * Covers the views that follow something over time or against a goal: timelines, record cards and
 * progress bars. Each group feeds a sample shop with just the data its case needs and compares
 * titles, values and tones. Helpers cut the results down to short tuples, so order is checked
 * together with content. Several cases are built so that a wrong source or a wrong sort would
 * change the expected list.
 */
import { describe, expect, it } from 'vitest';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { ClienteConAtraso, MovimientoCliente } from '../../base/tipos/clientes.ts';
import { abono, cargo, cliente, correccion, producto } from '../clientes/ejemplos.prueba.ts';
import { CONFIG_INICIAL } from '../configuracion/ajustes.datos.ts';
import { proveedor, recepcion } from '../proveedores/ejemplos.prueba.ts';
import { renglonReorden } from '../proveedores/reorden.ts';
import { calcularPieza } from './calcularPieza.ts';
import { AHORA, COCA, calcular, JABON, marzo, tienda } from './ejemplos.prueba.ts';

/**
 * The debt is fixed at 1200 and does not follow from the movements passed in. The overrides are
 * spread last, so a test can replace any field, including the limit.
 */
const deudor = (
  movimientos: MovimientoCliente[],
  datos: Partial<ClienteConAtraso> = {},
): ClienteConAtraso => ({
  ...cliente({ deuda: 1200, movimientos }),
  diasSinPagar: 40,
  ultimoAbono: '',
  ...datos,
});

/**
 * One movement a day, oldest first, with a different kind on each: charge, payment, correction,
 * return and forgiven debt. The last two are payments that carry a mark.
 */
const CUENTA = [
  cargo({ fecha: marzo(1) }),
  abono({ fecha: marzo(2) }),
  correccion({ fecha: marzo(3), despues: 0 }),
  abono({ id: 'dev', fecha: marzo(4), deDevolucion: true }),
  abono({ id: 'perdon', fecha: marzo(5), perdon: 'absorbida' }),
];

describe('línea de tiempo', () => {
  it('la cuenta de un cliente, de lo más nuevo a lo más viejo', () => {
    const datos = tienda({ clientes: [deudor(CUENTA)] });
    // Five movements with a limit of 4 leave out the oldest, the charge, and that one is reported
    // as hidden.
    const linea = calcular({ tipo: 'linea_tiempo', fuente: 'cliente', nombre: 'don Luis', limite: 4 }, datos);
    expect(linea.eventos.map((e) => e.titulo)).toEqual([
      'Deuda perdonada',
      'Devolución',
      'Corrección de abono',
      'Abonó',
    ]);
    expect(linea).toMatchObject({ titulo: 'Cuenta de Luis Mora', ocultos: 1, subtitulo: { valor: 1200 } });
  });

  it('el turno termina donde se abrió la caja', () => {
    const pieza = { tipo: 'linea_tiempo', fuente: 'caja' } as const;
    expect(calcularPieza(pieza, tienda(), AHORA).error).toMatch(/^La caja está cerrada/);
    const desde = marzo(31, 8);
    // The withdrawal has the same time as the opening, so sorting by time alone would not settle
    // which goes last; the opening must still close the list.
    const movsDelTurno = [{ hora: desde, tipo: 'salida', monto: 20, motivo: 'Hielo' } as MovimientoCaja];
    const caja = { abierta: true, fondo: 300, empleado: 'Ana', desde };
    const { eventos } = calcular(pieza, tienda({ caja, movsDelTurno }));
    expect(eventos.map((e) => [e.titulo, e.detalle, e.valor])).toEqual([
      ['Salió del cajón', 'Hielo', 20],
      ['Se abrió la caja', 'Abrió Ana', 300],
    ]);
  });

  it('los tickets de un día llevan hora; los de varios, también el día', () => {
    const tickets = { tipo: 'linea_tiempo', fuente: 'ventas' } as const;
    expect(calcular({ ...tickets, periodo: 'hoy' }).eventos).toMatchObject([
      { cuando: '01:05 p.m.', titulo: 'Venta', detalle: '1 artículo', valor: 10, tono: 'bien' },
      {
        cuando: '09:30 a.m.',
        titulo: 'Venta con fiado',
        detalle: '3 artículos',
        valor: 50,
        tono: 'pendiente',
      },
    ]);
    // The first "mar" is the weekday, since March 10, 2026 falls on Tuesday, and the second is the
    // month.
    expect(calcular({ ...tickets, periodo: 'este_mes' }).eventos[2]!.cuando).toMatch(/^mar.*10 .*mar.*06:40/);
    const mermas = calcular({ tipo: 'linea_tiempo', fuente: 'mermas', periodo: 'este_mes' });
    // The loss is worth 6, what the piece cost, and not its price of 10; showing a cost is what
    // goes with the sensitive mark.
    expect(mermas.eventos[0]).toMatchObject({
      titulo: '1 · Coca 600',
      valor: 6,
      sensible: true,
      tono: 'mal',
    });
  });
});

describe('ficha', () => {
  // A missing tone becomes null, so each tuple states it and an unexpected tone breaks the
  // comparison.
  const campos = (pieza: Parameters<typeof calcular<'ficha'>>[0], datos = tienda()) =>
    calcular(pieza, datos).campos.map(({ etiqueta, valor, tono }) => [etiqueta, valor, tono ?? null]);

  it('de un producto', () => {
    // The reorder list holds Jabón alone, so the coca card has no "Alcanza para" field and the
    // Jabón card does.
    const reorden = [renglonReorden(JABON, 0, CONFIG_INICIAL.inventario)];
    const ficha = { tipo: 'ficha', entidad: 'producto' } as const;
    expect(campos({ ...ficha, nombre: 'coca' }, tienda({ reorden }))).toEqual([
      ['Precio', 10, null],
      ['Costo', 6, null],
      ['Margen', 40, 'bien'],
      ['Existencia', '8 pz', null],
      ['Vendido en 7 días', '2 pz', null],
      ['Dinero en 7 días', 20, null],
    ]);
    expect(campos({ ...ficha, nombre: 'jabón' }, tienda({ reorden })).at(-1)).toEqual([
      'Alcanza para',
      'Sin ventas recientes',
      'pendiente',
    ]);
    const promo = { tipo: '3x2', activa: true };
    // With a target of 0 the margin is still 40 but loses its tone, as there is nothing to judge
    // it by.
    const config = { ...CONFIG_INICIAL, precios: { margenObjetivo: 0 } };
    const vacio = campos(
      { ...ficha, nombre: 'coca' },
      tienda({ productos: [{ ...COCA, stock: 0, promo }], config }),
    );
    expect(vacio).toContainEqual(['Margen', 40, null]);
    expect(vacio).toContainEqual(['Existencia', '0 pz', 'mal']);
    expect(vacio).toContainEqual(['Promoción', '3x2', null]);
  });

  it('de un cliente: el último abono es dinero que sí llegó', () => {
    const ficha = { tipo: 'ficha', entidad: 'cliente', nombre: 'Luis' } as const;
    const dias = ['Días sin pagar', '40 días', 'mal'];
    // No last payment is expected: the newest entries are forgiven debt and a return, which
    // brought no money, and the correction below them leaves the payment at 0. The limit is
    // exceeded, 1200 / 1000 = 120%.
    expect(campos(ficha, tienda({ clientes: [deudor(CUENTA.toReversed(), { limite: 1000 })] }))).toEqual([
      ['Debe', 1200, 'pendiente'],
      ['Límite de crédito', 1000, null],
      ['Usado del límite', 120, 'mal'],
      dias,
    ]);
    // Here the correction leaves 150, and that corrected amount is shown as the last payment.
    // Without a credit limit, both limit fields disappear.
    const corregido = [correccion({ despues: 150 }), abono(), cargo()];
    expect(campos(ficha, tienda({ clientes: [deudor(corregido)] }))).toEqual([
      ['Debe', 1200, 'pendiente'],
      dias,
      ['Último abono', 150, 'bien'],
    ]);
  });

  it('de un proveedor', () => {
    // The first delivery leaves 100 − 40 = 60 owed and was due the day before. The paid one adds
    // to the purchases, 100 + 50 = 150, but not to the debt; the third belongs to another supplier
    // and counts nowhere.
    const recepciones = [
      recepcion({ total: 100, montoAbonado: 40, fechaLimitePago: marzo(30) }),
      recepcion({ total: 50, pagado: true }),
      recepcion({ total: 9, proveedorId: 'otro' }),
    ];
    const datos = tienda({ proveedores: [proveedor()], recepciones });
    expect(campos({ tipo: 'ficha', entidad: 'proveedor', nombre: 'refrescos' }, datos)).toEqual([
      ['Le debes', 60, 'pendiente'],
      ['Atraso', '1 día', 'mal'],
      ['Días de crédito', '7 días', null],
      ['Entregas registradas', 2, null],
      ['Comprado en total', 150, null],
    ]);
  });
});

describe('progreso', () => {
  const items = (fuente: 'credito' | 'resurtido' | 'margen', datos: ReturnType<typeof tienda>) =>
    calcular({ tipo: 'progreso', fuente }, datos).items.map((i) => [i.nombre, i.parte, i.tono]);

  it('el crédito más usado, el estante más vacío y el margen más lejos del objetivo van primero', () => {
    // With a debt of 1200, the shares are 1200 / 2400 = 0.5 and 1200 / 1000 = 1.2, so going over
    // the limit is not capped at 1. A client without a limit has no share and is left out.
    const clientes = [
      deudor([], { nombre: 'A medias', limite: 2400 }),
      deudor([], { nombre: 'Pasado', limite: 1000 }),
      deudor([], { nombre: 'Sin límite' }),
    ];
    expect(items('credito', tienda({ clientes }))).toEqual([
      ['Pasado', 1.2, 'mal'],
      ['A medias', 0.5, 'pendiente'],
    ]);
    // The missing 8.4 goes up to 9, which gives 3 / (3 + 9) = 0.25; unrounded it would be about
    // 0.26.
    const reorden = [
      // Las piezas se traen enteras.
      { ...COCA, nombre: 'Queda', stock: 3, faltan: 8.4 },
      { ...COCA, nombre: 'Vacío', stock: 0, faltan: 12 },
    ].map((r) => ({ ...r, sinRitmo: true, diasRestantes: 0, empaques: 0 }));
    expect(items('resurtido', tienda({ reorden }))).toEqual([
      ['Vacío', 0, 'mal'],
      ['Queda', 0.25, 'pendiente'],
    ]);
    // At a price of 20 the margins are 50, 30 and 15. Against a target of 30 they give 50 / 30, 1
    // and 0.5, and the order comes out reversed.
    const productos = [10, 14, 17].map((costo) => producto({ nombre: `a ${costo}`, precio: 20, costo }));
    expect(items('margen', tienda({ productos }))).toEqual([
      ['a 17', 0.5, 'pendiente'],
      ['a 14', 1, 'bien'],
      ['a 10', 50 / 30, 'bien'],
    ]);
  });

  it('sin un margen objetivo no hay con qué comparar', () => {
    // A target of 0 would be the divisor of every share, so the piece answers with an error
    // instead.
    const datos = tienda({ config: { ...CONFIG_INICIAL, precios: { margenObjetivo: 0 } } });
    expect(calcularPieza({ tipo: 'progreso', fuente: 'margen' }, datos, AHORA).error).toBe(
      'No tienes un margen objetivo en Configuración.',
    );
  });
});
