/*
 * Checks the risk rules for credit accounts with fixed inputs and a fixed today, HOY, which the
 * expected texts place on 2026-04-10. Each test builds accounts through cuenta, which starts from
 * a debt of 100 and zero days without paying and overrides only what the case needs. The cases sit
 * on the edges of the rules, where a changed comparison would show.
 */
import { expect, it } from 'vitest';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import { cliente, HOY } from './ejemplos.prueba.ts';
import {
  clienteAtrasado,
  deudaAtrasada,
  revisarLimiteFiado,
  riesgoDeCliente,
  urgenciaDeCliente,
} from './riesgo.ts';

const reglas = { diasTolerancia: 21, alertaLimite: 80 };
const cuenta = (datos: Partial<ClienteConAtraso>) => ({
  ...cliente({ deuda: 100 }),
  diasSinPagar: 0,
  ...datos,
});

// Each row pins a boundary or a precedence. With a debt of 100 and an alert of 80, a limit of 117
// warns because 80% of it is 93.60, while 126 gives 100.80 and does not. In the fifth row, a
// promise for tomorrow overrides 40 silent days.
it.each([
  [{ limite: 99.99 }, 'Pasó su límite'],
  [{ limite: 100 }, 'Llegó a su límite'],
  [{ pagaEl: '2026-04-09', limite: 110 }, 'Atrasado 1 día'],
  [{ diasSinPagar: 21 }, '21 días sin abonar'],
  [{ diasSinPagar: 40, pagaEl: '2026-04-11' }, 'Paga mañana'],
  [{ pagaEl: '2026-04-10' }, 'Paga hoy'],
  [{ pagaEl: '2026-04-14', limite: 117 }, 'Cerca del límite'],
  [{ limite: 126 }, 'Va bien'],
])('%o → %s', (datos, texto) => {
  expect(riesgoDeCliente(cuenta(datos), reglas, HOY).txt).toBe(texto);
});

it('lo atrasado es lo que ya se venció, aunque no haya pasado su límite', () => {
  const cuentas = [
    cuenta({ pagaEl: '2026-04-09', deuda: 10.1 }),
    cuenta({ diasSinPagar: 21, deuda: 20.2 }),
    cuenta({ diasSinPagar: 90, pagaEl: '2026-04-10' }),
    cuenta({ diasSinPagar: 90, deuda: 0 }),
    cuenta({ limite: 50 }),
  ];
  // The last three are not overdue: one promised to pay today, one owes nothing, and one has only
  // passed its limit.
  expect(cuentas.map((c) => clienteAtrasado(c, reglas, HOY))).toEqual([true, true, false, false, false]);
  expect(deudaAtrasada(cuentas, reglas, HOY)).toBe(30.3);
});

it('ordena por nivel, luego por deuda y luego por silencio', () => {
  const cuentas = [
    cuenta({ deuda: 9000 }),
    cuenta({ deuda: 50, diasSinPagar: 22 }),
    cuenta({ deuda: 50, diasSinPagar: 30 }),
    cuenta({ deuda: 51, diasSinPagar: 22 }),
  ];
  // Account 0 goes last despite the largest debt, because level outweighs amount. The rest score
  // 3000050022, 3000050030 and 3000051022.
  const orden = cuentas
    .map((c, i) => [urgenciaDeCliente(c, reglas, HOY), i] as const)
    .sort(([a], [b]) => b - a)
    .map(([, i]) => i);
  expect(orden).toEqual([3, 2, 1, 0]);
});

it('avisa cuánto pasa del límite una venta', () => {
  expect(revisarLimiteFiado({ deudaPrevia: 450, aDeber: 100, limite: 500 })).toEqual({
    pasa: true,
    yaEstaba: false,
    exceso: 50,
    final: 550,
  });
  expect(revisarLimiteFiado({ deudaPrevia: 500, aDeber: 0.01, limite: 500 })).toMatchObject({
    yaEstaba: true,
    exceso: 0.01,
  });
  expect(revisarLimiteFiado({ deudaPrevia: 450, aDeber: 50, limite: 500 }).pasa).toBe(false);
  expect(revisarLimiteFiado({ deudaPrevia: 450, aDeber: 100 }).pasa).toBe(false);
});
