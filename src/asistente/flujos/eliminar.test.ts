/*
 * Checks what the delete flow removes, refuses and asks, running it through `pedirFlujo` on a test
 * store. The two expense tests share one setup, in which the expense has also moved cash in the
 * open drawer.
 */
import { expect, it } from 'vitest';
import { producto, proveedor } from '../../reglas/proveedores/ejemplos.prueba.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { FLUJO_ELIMINAR } from './eliminar.ts';
import { pedirFlujo } from './flujo.prueba.ts';

/** Un gasto de $50 que salió del cajón, ya elegido para borrarse. */
function borrarGasto() {
  const flujo = pedirFlujo(
    FLUJO_ELIMINAR,
    { que: 'gasto' },
    {
      antes(t: ValorTienda) {
        t.abrirCaja(300);
        t.registrarGasto({ categoria: 'Gas', monto: 50, metodoPago: 'efectivo', enEfectivoHoy: true });
      },
    },
  );
  // The id exists only once the store has registered the expense, so it is answered afterwards
  // instead of being passed at the start.
  flujo.contestar({ id: flujo.t().gastos[0]!.id });
  return flujo;
}

it('un gasto se va con lo que movió en el cajón', async () => {
  const flujo = borrarGasto();
  expect(flujo.preguntas()).toEqual(['cual']);
  expect(flujo.propuesta()).toMatch(/^borrar el gasto «Gas · \$50\.00 · /);
  expect(await flujo.hacer()).toMatchObject({ ok: true });
  // Both lists must end up empty: a cash movement left without its expense would throw off the
  // drawer.
  expect([flujo.t().gastos, flujo.t().movsCaja]).toEqual([[], []]);
});

it('lo de un turno cerrado ya no se borra', async () => {
  const flujo = borrarGasto();
  // 300 at opening minus the 50 spent leaves 250, so the count matches and only the closing itself
  // can block the deletion.
  flujo.t().cerrarCaja(250);
  const motivo = flujo.objecion();
  expect(motivo).toMatch(/^Este gasto movió el cajón en una caja que ya se cerró/);
  expect(await flujo.hacer()).toMatchObject({ ok: false, mensaje: motivo });
});

it('un proveedor con productos se queda, y lo que no se borra se pregunta', () => {
  const semillas = { productos: [producto({ proveedorId: 'norte' })], proveedores: [proveedor()] };
  // This supplier owes nothing, which shows that one assigned product is enough to refuse.
  expect(pedirFlujo(FLUJO_ELIMINAR, { que: 'proveedor', id: 'norte' }, { semillas }).objecion()).toBe(
    'Refrescos del Norte tiene $0.00 pendientes y 1 producto asignado. Salda las cuentas y reasigna los productos antes de borrarlo.',
  );
  // 'constructor' exists on every plain object, so a kind checked by property lookup would let it
  // through. It must be dropped, and then the id has no list to be found in.
  expect(pedirFlujo(FLUJO_ELIMINAR, { que: 'constructor', id: 'norte' }, { semillas }).preguntas()).toEqual([
    'que',
    'cual',
  ]);
});
