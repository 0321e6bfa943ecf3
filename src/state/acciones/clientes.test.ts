/*
 * Drives a whole test store to check how correcting a payment reaches the debt, the tickets and
 * the drawer, and how an oversized ledger is trimmed. Data goes in through a fake source and comes
 * out through the store's current value. Where work goes on after the action has returned, the
 * test polls with vi.waitFor.
 */
import { expect, test, vi } from 'vitest';
import { abono, cargo, cliente, fiada, HOY, hace, linea } from '../../reglas/clientes/ejemplos.prueba.ts';
import { ponerVentas, repartirAbono } from '../../reglas/clientes/ventasFiadas.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda } from '../tienda/tienda.ts';

test('corregir un abono vuelve a deber el ticket, aunque ya pagado hubiera que traerlo de la nube', async () => {
  const debida = fiada('vieja', 100, 200);
  const pagada = ponerVentas([debida], repartirAbono([debida], 'mora', 100, HOY));
  const mora = cliente({
    movimientos: [abono({ monto: 100, fecha: HOY }), cargo({ monto: 100, fecha: debida.hora })],
  });
  const memoria = crearFuenteDePrueba({ clientes: [mora] });
  let desde = hace(90);
  // Starts with no tickets and a reach of hace(90). The paid ticket arrives once ampliar is
  // called, which also moves the reach back.
  const nube = {
    ...memoria,
    alcance: () => ({ desde, cargando: false }),
    async ampliar(hasta: Date) {
      desde = hasta;
      memoria.cambiar('ventas', (ventas) => [...ventas, ...pagada]);
    },
  };
  const t = crearTienda(nube, crearComputadoraDePrueba({ ahora: HOY })).valor;
  expect(t().corregirAbono(mora.id, 'h-abono', { monto: 30, motivo: 'Se tecleó mal' })).toBe(true);
  // Lowering 100 to 30 withdraws 70, so the ticket ends with 30 paid and 70 owed. corregirAbono
  // returns before that ticket is loaded, hence the wait.
  await vi.waitFor(() => expect(t().ventas).toMatchObject([{ id: 'vieja', cobrado: 30, fiado: 70 }]));
});

test.each([
  ['del turno abierto mueve el cajón', hace(2), [{ tipo: 'salida', monto: 50 }]],
  ['de un corte cerrado no toca el cajón de hoy', HOY, []],
])('corregir un abono %s', (_, desde, movimientos) => {
  // The debt goes from 300 to 350 because the payment drops by 50. It is dated hace(1), inside a
  // shift opened at hace(2) but before one opened at HOY.
  const mora = cliente({ deuda: 300, movimientos: [abono({ fecha: hace(1) }), cargo()] });
  const caja = { abierta: true, fondo: 500, empleado: null, desde };
  const t = crearTienda(
    crearFuenteDePrueba({ clientes: [mora], caja }),
    crearComputadoraDePrueba({ ahora: HOY }),
  ).valor;
  expect(t().corregirAbono(mora.id, 'h-abono', { monto: 150, motivo: 'Se tecleó mal' })).toBe(true);
  expect(t().movsCaja).toMatchObject(movimientos);
  expect(t().clientes).toMatchObject([{ deuda: 350 }]);
});

test('una libreta de muchos años se aligera con la caja cerrada, sin perder lo que se apunte mientras', async () => {
  const viejos = Array.from({ length: 1001 }, (_, i) =>
    cargo({ id: `m${i}`, fecha: hace(500), lineas: [linea()] }),
  );
  const computadora = crearComputadoraDePrueba({ ahora: HOY });
  const fuente = crearFuenteDePrueba({ clientes: [cliente({ id: 'mora', movimientos: viejos })] });
  const tienda = crearTienda(fuente, computadora);
  tienda.empezar();
  computadora.pasar(20_000);
  // A charge lands after the trimming timer fires. It takes index 0, so the first old charge is
  // checked at index 1, and 1001 + 1 movements must remain.
  fuente.cambiar('clientes', (lista) =>
    lista.map((c) => ({ ...c, movimientos: [cargo({ id: 'nuevo', fecha: HOY }), ...c.movimientos] })),
  );
  await vi.waitFor(() => expect(tienda.valor().clientes[0]?.movimientos[1]).toMatchObject({ lineas: null }));
  expect(tienda.valor().clientes[0]?.movimientos).toHaveLength(1002);
});
