/*
 * Checks that a scanned code typed as an amount is refused by each action in `RECIBEN`. Every case
 * tries 9999999, which must pass, and 75010553, which must not, so the accepted limit lies between
 * them.
 */
import { expect, test } from 'vitest';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import { crearTienda, type ValorTienda } from '../tienda/tienda.ts';

const ANA = { id: 'ana', nombre: 'Ana', deuda: 50, limite: 500, movimientos: [] };

/** Todo lo que recibe o paga dinero sin que nada más le ponga un tope. */
const RECIBEN: Readonly<Record<string, (t: ValorTienda, monto: string) => unknown>> = {
  'un gasto': (t, monto) => t.registrarGasto({ monto, categoria: 'Luz' }),
  'un ingreso': (t, monto) => t.registrarIngreso({ monto, categoria: 'Otro' }),
  'una entrada al cajón': (t, monto) => t.movimientoCaja({ tipo: 'entrada', monto, motivo: 'Cambio' }),
  'un abono': (t, monto) => t.abonar(ANA.id, monto),
  'el corte': (t, monto) => t.cerrarCaja(monto),
  'el fondo del siguiente turno': (t, monto) => t.cerrarCaja('0') && t.abrirCaja(monto),
};

test.each(Object.entries(RECIBEN))('un código que se coló como monto no se toma: %s', (_, recibir) => {
  // Each amount gets its own store with the drawer already open, so the first attempt cannot
  // affect the second. The last case has to close that drawer before it can open it with the
  // amount.
  const tomado = (monto: string) => {
    const tienda = crearTienda(crearFuenteDePrueba({ clientes: [ANA as never] }), crearComputadoraDePrueba());
    tienda.empezar();
    tienda.valor().abrirCaja(0);
    return Boolean(recibir(tienda.valor(), monto));
  };
  expect(['9999999', '75010553'].map(tomado)).toEqual([true, false]);
});
