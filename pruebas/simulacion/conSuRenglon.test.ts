/*
 * Runs the simulation's actions for thirty rounds on one shop and checks, after each one, that a
 * stock view taken beforehand can be brought up to date from the records alone. The views are
 * labelled as coming from another device, loQueFaltaba receives just the sales and movements the
 * action added, and habiaAlVerla must then give the current stock.
 */
import { expect, test } from 'vitest';
import { crearAzar } from '../../src/reglas/demo/azar.ts';
import { habiaAlVerla, loQueFaltaba } from '../../src/reglas/existencias/contadoSinVer.ts';
import { crearComputadoraDePrueba } from '../../src/state/nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../../src/state/nucleo/fuente.prueba.ts';
import { crearTienda } from '../../src/state/tienda/tienda.ts';
import { ACCIONES } from './acciones/index.ts';
import { sembrar } from './acciones/sembrar.ts';
import { Apunte } from './libro/apunte.ts';

const VUELTAS = 30;

test('quien contó sin ver lo que hizo otra caja lo encuentra después en las ventas y la bitácora', async () => {
  const computadora = crearComputadoraDePrueba();
  const t = crearTienda(crearFuenteDePrueba(), computadora).valor;
  const azar = crearAzar(7);
  const libro = new Apunte({ quien: 'c1', turno: null, hora: 0, sabidos: 0 });
  sembrar(t(), libro);
  t().abrirCaja(500);

  for (let vuelta = 1; vuelta <= VUELTAS; vuelta++) {
    for (const [accion, { hacer }] of Object.entries(ACCIONES)) {
      const { productos, ventas, movimientos } = t();
      const miradas = productos.map((p) => ({
        ...t().verExistencia(p),
        ...{ productoId: p.id, dispositivoId: 'otra', cuando: Number.POSITIVE_INFINITY },
      }));
      // The shelf holds 0, 1 or 2 units more than the system says, depending on the round, so
      // actions that count find differences too.
      const enElEstante = (id: string) => (t().getProducto(id)?.stock ?? 0) + (vuelta % 3);
      hacer({ t: t(), azar, libro, enElEstante, enSusManos: () => true, yaSeSabe: () => true });
      await null; // el cambio que se atiende junto con un pedido

      // New records go at the front of both lists, so the growth in length tells how many to take:
      // from 5 sales to 6, slice(0, 1).
      const faltaba = loQueFaltaba(miradas, {
        ventas: t().ventas.slice(0, t().ventas.length - ventas.length),
        movimientos: t().movimientos.slice(0, t().movimientos.length - movimientos.length),
        llego: () => 1,
        ahora: computadora.ahora(),
      });
      for (const vista of miradas) {
        const p = t().getProducto(vista.productoId)!;
        expect(habiaAlVerla(vista, faltaba.get(vista), p), `${accion}: ${p.nombre}`).toBe(p.stock);
      }
    }
  }
});
