/*
 * Takes a turn through the real closing steps, from figures to `armarCorte` to the printed sheet,
 * and checks the sheet's amounts. `secciones` does the whole trip; the tests vary the count, its
 * breakdown, the blind mode and the permission.
 */
import { expect, it } from 'vitest';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import { armarCorte, type DatosDeCierre } from '../caja/corte.ts';
import { cifrasDelTurno } from '../caja/turno.ts';
import { CONFIG_INICIAL } from '../configuracion/ajustes.datos.ts';
import { marzo, VENTAS } from '../piezas/ejemplos.prueba.ts';
import { armarReporteCorte } from './armarReporteCorte.ts';

const movimiento = (tipo: MovimientoCaja['tipo'], monto: number, dia: number): MovimientoCaja => ({
  id: tipo,
  hora: marzo(dia),
  tipo,
  monto,
  motivo: '',
  empleado: 'Ana',
});
/**
 * Given newest first, so the sheet has to put them in order.
 */
const MOVIMIENTOS = [movimiento('salida', 20, 30), movimiento('entrada', 5.5, 10)];

function secciones(datos: DatosDeCierre, puede = true) {
  const cifras = cifrasDelTurno(500, { ventas: VENTAS, movimientos: MOVIMIENTOS, devoluciones: [] });
  const caja = { abierta: true, fondo: 500, empleado: 'Ana', desde: marzo(1) };
  const paso = armarCorte(caja, { cifras, movimientos: MOVIMIENTOS }, datos, {
    ahora: marzo(31, 20),
    quien: { empleado: 'Ana' },
  });
  // A rejected closing stops the test with its reason; past this point `paso.corte` exists.
  if (!paso.ok) throw new Error(paso.motivo ?? '');
  return armarReporteCorte({ config: CONFIG_INICIAL, puede: () => puede }, paso.corte, marzo(31, 20))
    .secciones;
}

/**
 * Counts arrive as typed text: "05" is 5 pieces, while "" and "x" count as none. 500 + 5 × 1 +
 * 0.50 = 505.50.
 */
const desglose = { '500': '1', '5': '', '1': '05', '20': 'x', '0.5': '1' };

it('la hoja de un corte cuadra con lo que pasó en el cajón y dice qué faltó y por qué', () => {
  const [cajon, turno, movimientos, conteo] = secciones({ contado: 505.5, desglose, motivo: 'Le di de más' });
  // 500.00 + 40.00 + 0.00 + 5.50 − 20.00 = 525.50 expected; 505.50 counted leaves 20.00 missing.
  expect(cajon).toMatchObject({
    filas: [
      { etiqueta: 'Fondo inicial', valor: '$500.00' },
      { etiqueta: 'Ventas en efectivo', valor: '$40.00' },
      { etiqueta: 'Abonos de fiado recibidos', valor: '$0.00' },
      { etiqueta: 'Entradas que no son venta', valor: '$5.50' },
      { etiqueta: 'Salidas del cajón', valor: '$20.00' },
      { etiqueta: 'Debería haber', valor: '$525.50' },
      { etiqueta: 'Contado', valor: '$505.50' },
      { etiqueta: 'Faltante', valor: '$20.00', tono: 'malo', nota: 'Le di de más' },
    ],
  });
  expect(turno).toMatchObject({ titulo: 'El turno', ancho: 'medio' });
  // Key 2 is the third column, the type.
  expect(movimientos).toMatchObject({ filas: [{ 2: 'entrada' }, { 2: 'salida' }] });
  expect(conteo).toMatchObject({
    filas: [
      ['$500.00', 1, '$500.00'],
      ['$1.00', 5, '$5.00'],
      ['$0.50', 1, '$0.50'],
    ],
    total: ['Total contado', '', '$505.50'],
  });
});

it('el que se contó a ciegas solo dice lo contado, y las ganancias son para quien puede verlas', () => {
  const aCiegas = JSON.stringify(secciones({ contado: 505, desglose: null, ciego: true }));
  // The one amount in the whole sheet is the count, so the expected sum doesn't leak.
  expect(aCiegas.match(/\$[\d,.]+/g)).toEqual(['$505.00']);
  const [, turno] = secciones({ contado: 505, desglose: null }, false);
  // Rows 5 and 6 are the two profits, after sales, tickets and three payment methods; a refund row
  // would shift them.
  expect(turno).toMatchObject({ filas: { 5: { valor: '•••' }, 6: { valor: '•••' } } });
});
