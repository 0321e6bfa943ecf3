/*
 * Runs the list sources through calcular with small made-up shops and compares title, rows and
 * column count. The table of cases covers filtering, sorting and cell text, one source per case,
 * with bajo_margen tried both with and without a target. The last test covers what the limit
 * changes and what it must leave alone: totals and the count of hidden rows.
 */
import { expect, it } from 'vitest';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import type { Baja } from '../../base/tipos/existencias.ts';
import { cliente, producto } from '../clientes/ejemplos.prueba.ts';
import { CONFIG_INICIAL } from '../configuracion/ajustes.datos.ts';
import { proveedor, recepcion } from '../proveedores/ejemplos.prueba.ts';
import { renglonReorden } from '../proveedores/reorden.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { ACEITE, ARROZ, COCA, calcular, gasto, JABON, marzo, merma, tienda } from './ejemplos.prueba.ts';
import type { Celda, FuenteDeLista } from './tipos.ts';

/**
 * Id and name come from the amount, so clients with different debts are told apart in the expected
 * rows. The overrides are spread last and win over these defaults.
 */
const debe = (deuda: number, datos: Partial<ClienteConAtraso> = {}): ClienteConAtraso => ({
  ...cliente({ id: `c${deuda}`, nombre: `Debe ${deuda}`, deuda }),
  diasSinPagar: 1,
  ultimoAbono: '',
  ...datos,
});

const conObjetivo = (margenObjetivo: number) => ({ ...CONFIG_INICIAL, precios: { margenObjetivo } });
/**
 * The double cast lets a case use a tipo outside the declared type, such as 'ajuste', which checks
 * that the list falls back to the raw value.
 */
const movimiento = (datos: object) =>
  ({ monto: 5, motivo: '', hora: marzo(31), ...datos }) as unknown as MovimientoCaja;

// Each case gives the source, the data it replaces, the title and the rows in order. With a target
// of 40, Arroz at price 30 and cost 20 has a margin of 33.3 and is listed, while Coca at 10 and 6
// has exactly 40 and is not. In deudores the debt of 0 drops out and 90 comes before 20. In mermas
// the record of 28 February falls outside March. In sin_ventas Coca is missing because it sold
// during the month.
it.each<[FuenteDeLista, Partial<DatosDePiezas>, string, Celda[][]]>([
  [
    'por_resurtir',
    {
      reorden: [
        renglonReorden({ ...COCA, stock: 2.5 }, 1, CONFIG_INICIAL.inventario),
        renglonReorden({ ...ACEITE, stock: 3, minimo: 4 }, 3, CONFIG_INICIAL.inventario),
        // Nadie lo ha comprado: no se sabe cuánto dura.
        renglonReorden({ ...JABON, stock: 1 }, 0, CONFIG_INICIAL.inventario),
      ],
    },
    'Por resurtir',
    [
      ['Coca 600', '2.5 pz', '2.5 días', '13 pz'],
      ['Aceite', '3 L', '1 día', '18 L'],
      ['Jabón', '1 pz', 'Sin ventas recientes', '14 pz'],
    ],
  ],
  [
    'agotados',
    {
      productos: [ARROZ, COCA, { ...JABON, stock: 0 }],
      bajas: [{ productoId: 'jabon', activa: true } as Baja],
    },
    'Agotados',
    [['Arroz', 30]],
  ],
  [
    'bajo_margen',
    { config: conObjetivo(40) },
    'Por debajo del 40% de margen',
    [
      ['Arroz', 30, 20, (10 / 30) * 100],
      ['Jabón', 12, 8, (10 / 30) * 100],
    ],
  ],
  [
    'bajo_margen',
    { config: conObjetivo(0), productos: [COCA, ACEITE] },
    'Margen por producto',
    [['Coca 600', 10, 6, 40]],
  ],
  [
    'deudores',
    {
      clientes: [
        debe(0),
        debe(20),
        debe(90, { referencia: 'la de la esquina', limite: 50, diasSinPagar: 3 }),
      ],
    },
    'Quién te debe',
    [
      ['Debe 90 (la de la esquina)', 90, '3 días', 'Pasó su límite'],
      ['Debe 20', 20, '1 día', 'Va bien'],
    ],
  ],
  [
    'deuda_proveedores',
    {
      proveedores: [proveedor(), proveedor({ id: 'sur', nombre: 'Sur' }), proveedor({ id: 'pagado' })],
      recepciones: [
        recepcion({ total: 900, fechaLimitePago: marzo(31) }),
        recepcion({ proveedorId: 'sur', total: 30, montoAbonado: 10, fechaLimitePago: marzo(26) }),
        recepcion({ proveedorId: 'pagado', pagado: true }),
      ],
    },
    'A quién le debes',
    [
      ['Sur', 20, '5 días'],
      ['Refrescos del Norte', 900, 'en plazo'],
    ],
  ],
  [
    'mermas',
    {
      mermas: [
        merma(),
        merma({ hora: new Date(2026, 1, 28) }),
        merma({ perdida: 9, motivo: '', cantidad: 0.5 }),
      ],
    },
    'Mermas · Este mes (marzo)',
    [
      ['Coca 600', '0.5', 9, '—'],
      ['Coca 600', '1', 6, 'Se rompió'],
    ],
  ],
  [
    'pedidos_sin_surtir',
    {
      solicitudes: [
        { texto: 'Hielo', veces: 2, resuelto: false, descartado: false },
        { texto: 'Pilas', veces: 3, resuelto: false, descartado: false },
        { texto: 'Velas', veces: 9, resuelto: true, descartado: false },
        { texto: 'Fuegos artificiales', veces: 9, resuelto: false, descartado: true },
      ],
    },
    'Lo que buscaron y no había',
    [
      ['Pilas', 3],
      ['Hielo', 2],
    ],
  ],
  [
    'productos_vendidos',
    {},
    'Lo vendido · Este mes (marzo)',
    [
      ['Arroz', '2.5 kg', 75, 25],
      ['Coca 600', '5 pz', 50, 20],
    ],
  ],
  [
    'sin_ventas',
    // Se vendió sin haber: no le resta al dinero parado.
    { productos: [producto({ id: 'x', nombre: 'Galletas', stock: -3, costo: 10 }), COCA, JABON] },
    'Sin vender · Este mes (marzo)',
    [
      ['Jabón', '5 pz', 40],
      ['Galletas', '-3 pz', 0],
    ],
  ],
  [
    'inventario',
    { productos: ['Ñame', 'Nuez', 'Árnica', 'azúcar'].map((nombre) => producto({ nombre })) },
    'Tu inventario',
    ['Árnica', 'azúcar', 'Nuez', 'Ñame'].map((nombre) => [nombre, 8, 10, 6, 40]),
  ],
  [
    'gastos',
    { gastos: [gasto({ monto: 5 }), { ...gasto({ id: 'viejo', monto: 7 }), concepto: 'Focos' } as never] },
    'Gastos · Este mes (marzo)',
    [
      ['Focos', 'Luz', 1, 7],
      ['Luz', 'Luz', 1, 5],
    ],
  ],
  [
    'movimientos_caja',
    {
      movsDelTurno: [
        movimiento({ hora: marzo(31, 9), tipo: 'salida', motivo: 'Hielo' }),
        movimiento({ hora: marzo(31, 10), tipo: 'ajuste' }),
      ],
    },
    'Movimientos del turno',
    [
      ['10:00 a.m.', 'ajuste', '—', 5],
      ['09:00 a.m.', 'Salida', 'Hielo', 5],
    ],
  ],
])('la lista %s', (fuente, datos, titulo, filas) => {
  // Every case asks for the same period; sources that take no period, such as inventario, ignore
  // it.
  const tabla = calcular({ tipo: 'tabla', fuente, periodo: 'este_mes' }, tienda(datos));
  expect([tabla.titulo, tabla.filas]).toEqual([titulo, filas]);
  // The column count is checked against the first expected row, so each case needs at least one
  // row.
  expect(tabla.columnas).toHaveLength(filas[0]!.length);
});

it('los totales cuentan también lo que no se enseña, y un renglón solo no lleva total', () => {
  // Adding 0.1 keeps even the first client above zero, so the filter on debts lets all ten
  // through. The debts run from 0.1 to 9.1 and add up to 45 + 1 = 46.
  const clientes = Array.from({ length: 10 }, (_, i) => debe(i + 0.1));
  const pieza = { tipo: 'tabla', fuente: 'deudores', limite: 3 } as const;
  // Only 3 rows are shown, and those alone would add up to 9.1 + 8.1 + 7.1 = 24.3, so a total of
  // 46 proves that hidden rows count. The nulls are the columns that are not summed.
  expect(calcular(pieza, tienda({ clientes }))).toMatchObject({
    totales: [null, 46, null, null],
    cuantas: 10,
    ocultas: 7,
  });
  expect(calcular(pieza, tienda({ clientes: clientes.slice(0, 1) }))).toMatchObject({
    totales: null,
    cuantas: 1,
    ocultas: 0,
  });
  // A limit of 0 is a real request for no rows, not a missing value that would fall back to 10.
  expect(calcular({ ...pieza, limite: 0 }, tienda({ clientes }))).toMatchObject({ filas: [], ocultas: 10 });
});
