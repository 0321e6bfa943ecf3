/*
 * Checks how long someone asking for older sales is kept waiting: a silent cloud lets them go, one
 * that answers earns them more time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CargaDeVentas } from './cargaDeVentas.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test.each([
  ['una nube callada se deja de esperar', false, true],
  ['a la que contesta se le da lo que tarden en llegar', true, false],
])('%s', async (_, contesta, seSolto) => {
  const carga = new CargaDeVentas({
    hoy: new Date(2026, 11, 21),
    inicio: new Date(2026, 8, 1),
    conexion: { enLinea: () => true, alCambiar: () => () => {} },
    primerDia: () => null,
    abrir: () => ({ respondio: true, recibida: false, cierta: false }),
    contesta: () => new Promise((seguir) => setTimeout(() => seguir(contesta), contesta ? 50 : 10_000)),
    publicar() {},
  });
  let solto = false;
  void carga.ampliar(new Date(2026, 5, 1)).then(() => {
    solto = true;
  });
  // Ten seconds pass before asking and the silent cloud takes ten more to fail, so 20 seconds is
  // just enough.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(solto).toBe(seSolto);
  carga.cerrar();
});
