/*
 * Checks that a success message waits for the save to settle, and gives way to a warning when the
 * data stayed in memory. The helper prepares a working store and returns the function that settles
 * its pending save; the table pairs an expected text with an action, and the test runs each pair
 * against both outcomes.
 */
import { expect, test } from 'vitest';
import { planDevolucion } from '../../reglas/clientes/devoluciones.ts';
import { devolucion } from '../../reglas/clientes/ejemplos.prueba.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import type { Guardado } from '../repositorio/tipos.ts';
import { crearTienda, type ValorTienda } from './tienda.ts';

/** Un turno abierto, con algo en el estante y un cliente que debe. */
async function abrir() {
  let guardar: (donde: Guardado) => void = () => {};
  // The source reads this variable at call time, so setup saves settle at once and later ones wait
  // on the promise assigned below.
  let espera: Promise<Guardado> = Promise.resolve('disco');
  const computadora = crearComputadoraDePrueba();
  const { valor: t } = crearTienda({ ...crearFuenteDePrueba(), guardado: () => espera }, computadora);
  t().abrirCaja(500);
  t().altaProducto({ nombre: 'Pan', unidad: 'pieza', precio: 20, costo: 12, stock: 10 });
  const ana = t().altaCliente({ nombre: 'Ana' })!;
  t().agregar(t().productos[0]!);
  t().cobrar({ pagos: [{ metodo: 'fiado', monto: 20 }], clienteId: ana.id });
  await Promise.resolve();
  // Lets the setup messages expire, so the list starts empty for the action under test.
  computadora.pasar(10_000);
  espera = new Promise((seguir) => {
    guardar = seguir;
  });
  const dijo = () => t().toasts.map(({ texto }) => texto);
  // The promise executor runs synchronously, so guardar is already the real resolver here.
  return { t, dijo, guardar };
}

const HACER: [dice: string, (t: ValorTienda) => unknown][] = [
  ['Abono registrado', (t) => t.abonar(t.clientes[0]!.id, 5)],
  ['Corte cerrado', (t) => t.cerrarCaja(500)],
  ['Entrada de $5.00 registrada', (t) => t.movimientoCaja({ tipo: 'entrada', monto: 5, motivo: 'Cambio' })],
  ['Pan: +3 pz', (t) => t.reabastecer(t.productos[0]!.id, { unidades: 3, totalPagado: 30, pagado: true })],
  ['Gasto', (t) => t.registrarGasto({ categoria: 'Luz', monto: 10, enEfectivoHoy: true })],
  [
    // Lo demás lo dice su ventana.
    '',
    (t) => {
      const caso = devolucion({ prod: t.productos[0]!, caja: 'fuera' });
      return t.devolverDeTicket(caso, planDevolucion(caso));
    },
  ],
];

test.each(HACER)(
  '«%s» se dice cuando ya no se puede perder, o que solo está en la memoria',
  async (dice, hacer) => {
    // A promise settles once, so each outcome needs a store of its own.
    for (const donde of ['disco', 'memoria'] as const) {
      const { t, dijo, guardar } = await abrir();
      expect(hacer(t())).toBeTruthy();
      await Promise.resolve();
      expect(dijo()).toEqual([]);
      guardar(donde);
      // A timer turn lets the chained promise callbacks finish before the messages are read.
      await new Promise((seguir) => setTimeout(seguir));
      if (donde === 'disco') expect(dijo().join()).toContain(dice);
      else expect(dijo()).toEqual([expect.stringContaining('solo está en la memoria')]);
    }
  },
);
