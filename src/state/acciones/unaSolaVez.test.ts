/*
 * Checks how work done twice on separate tills is recognised as one. Each till here is a full
 * store over its own test source, which notes the seals it is given and lets the test announce
 * that one was lost. The first case compares the seals of two tills that start from equal data;
 * the second has a till learn that another had already closed the shift, and expects both counts
 * in a single record.
 */
import { expect, test } from 'vitest';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Restauracion } from '../../base/tipos/respaldos.ts';
import { producto } from '../../reglas/proveedores/ejemplos.prueba.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import type { Semillas } from '../nucleo/fuente.ts';
import type { SelloPerdido } from '../repositorio/tipos.ts';
import { crearTienda } from '../tienda/tienda.ts';

/** Una caja de la tienda que recuerda lo que selló. */
function abrir(computadora: string, datos: Partial<Semillas> = {}) {
  const sellos: string[] = [];
  let perder: (perdido: SelloPerdido) => void = () => {};
  const fuente = {
    ...crearFuenteDePrueba(datos),
    sellar: (sello: string) => void sellos.push(sello),
    alPerderSello(escucha: typeof perder) {
      const demas = perder;
      // Each new listener wraps the earlier ones, so one announced loss reaches them all in order
      // of registration.
      perder = (perdido) => {
        demas(perdido);
        escucha(perdido);
      };
      return () => {};
    },
  };
  const tienda = crearTienda(fuente, crearComputadoraDePrueba({ computadora }));
  tienda.empezar();
  // The wrapper reads perder when called; returning the variable itself would freeze the chain as
  // it stood at this moment.
  return { t: tienda.valor, fuente, sellos, perder: (perdido: SelloPerdido) => perder(perdido) };
}

test('lo mismo hecho en dos cajas lleva el mismo sello, y otro después de restaurar una copia', () => {
  const desde = new Date(2026, 11, 21, 8);
  const abono = { id: 'h1', tipo: 'abono', monto: 50, fecha: desde, metodo: 'tarjeta' };
  const datos = {
    caja: { abierta: true, fondo: 0, empleado: 'Ana', desde },
    productos: [producto({ id: 'arroz', stock: 9 })],
    clientes: [{ id: 'c1', nombre: 'Luis', deuda: 80, movimientos: [abono] } as unknown as Cliente],
    intercambios: [
      { id: 'ic1', estado: 'pendiente', productoId: 'arroz', cantidad: 6, proveedorNombre: 'Norte' },
    ],
  } as unknown as Semillas;
  const hacerTodo = (computadora: string, restauraciones: Restauracion[] = []) => {
    const { t, sellos } = abrir(computadora, { ...datos, restauraciones });
    t().regresarIntercambio(t().intercambios[0]!);
    t().corregirAbono('c1', 'h1', { monto: 40, motivo: 'Eran 40' });
    t().corregirAbono('c1', 'h1', { monto: 45, motivo: 'Eran 45' });
    t().cerrarCaja(0);
    return sellos;
  };
  const sellos = hacerTodo('a');
  // One seal for each of the four actions, with the two corrections of the same payment told
  // apart.
  expect(new Set(sellos).size).toBe(4);
  // La segunda corrección parte de la primera, y esa la hizo cada caja por su lado.
  const comunes = hacerTodo('b').filter((sello) => sellos.includes(sello));
  expect(comunes).toHaveLength(3);
  // Same till and same actions, but with a restoration in the data no seal may repeat.
  const despues = hacerTodo('a', [{ id: 'rs1', termino: desde } as Restauracion]);
  expect(despues.filter((sello) => sellos.includes(sello))).toEqual([]);
});

// The shift expects 500 and this till counts 480. In the open count the later figure stands, 480 -
// 500 = -20; in the blind one the first 500 stays. Both counts are kept either way.
test.each([
  { ciego: false, queda: { contado: 480, diferencia: -20 } },
  { ciego: true, queda: { contado: 500, diferencia: 0 } },
])('si otra caja ya había cerrado el turno, el conteo de esta se junta al suyo: %o', ({ ciego, queda }) => {
  const caja = { abierta: true, fondo: 500, empleado: 'Ana', desde: new Date(2026, 11, 21, 8) };
  const suyo = abrir('a', { caja }).t().cerrarCaja(500, { ciego })!;
  const { t, sellos, perder, fuente } = abrir('b', { caja });
  const mio = t().cerrarCaja(480, { ciego })!;
  // Replaces this till's own close with the other's, so its 480 can come back only through the
  // lost write announced below.
  fuente.cambiar('cortes', () => [suyo]);
  // Un apagón puede hacer que se entere dos veces.
  for (let veces = 0; veces < 2; veces++)
    perder({ sello: sellos[0]!, escrituras: [{ campo: 'cortes', id: mio.id, valor: { ...mio } }] });
  expect(t().cortes).toMatchObject([{ ...queda, conteos: [{ monto: 500 }, { monto: 480 }] }]);
});
