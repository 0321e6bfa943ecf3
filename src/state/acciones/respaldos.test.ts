/*
 * Runs the backup and restore actions through a real store built on an in-memory source, with the
 * desktop bridge replaced by the `guardar` mock. Tests open a store with `abrir`, move a fake
 * clock or call actions, then look at what reached the mock. `copiaGuardada` unzips and validates
 * the last copy, so the assertions see real contents. The mock and `localStorage` are shared
 * between tests and reset after each one, while each opened store has to be stopped with its own
 * `parar`.
 */
import { gunzipSync } from 'node:zlib';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { PuenteRespaldos } from '../../base/tipos/puente.ts';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { validarRespaldo } from '../../reglas/respaldo/respaldo.ts';
import { crearComputadoraDePrueba } from '../nucleo/estaComputadora.prueba.ts';
import { crearFuenteDePrueba } from '../nucleo/fuente.prueba.ts';
import type { Fuente } from '../nucleo/fuente.ts';
import { comprimirPartes } from '../respaldo/comprimir.ts';
import { leerRespaldo, tocaRespaldo } from '../respaldo/copias.ts';
import { crearTienda } from '../tienda/tienda.ts';

// With `spy: true` the real compression still runs, so saved copies can be unzipped; a test can
// still replace a single result.
vi.mock('../respaldo/comprimir.ts', { spy: true });

const MES = new Date(2026, 11, 1);
const guardar = vi.fn(async (_copia: Parameters<PuenteRespaldos['guardar']>[0]) => ({ ok: true }));

beforeEach(() => vi.stubGlobal('app', { respaldos: { guardar } }));
afterEach(() => {
  vi.unstubAllGlobals();
  localStorage.clear();
  guardar.mockReset().mockResolvedValue({ ok: true });
});

/** Una tienda vinculada con todo su historial cargado desde `MES`. */
function abrir(datos: Partial<DatosTienda> = {}, nube: Partial<Fuente> = {}) {
  const memoria = crearFuenteDePrueba(datos);
  // `abrir` returns this same object, so a test can change `desde` after opening and the source
  // reports the new range.
  const alcance = { desde: MES, cargando: false };
  const computadora = crearComputadoraDePrueba();
  const tienda = crearTienda({ ...memoria, tiendaId: 't1', alcance: () => alcance, ...nube }, computadora);
  return { t: tienda.valor, computadora, parar: tienda.empezar(), alcance };
}

function copiaGuardada() {
  const texto = gunzipSync(guardar.mock.lastCall![0].contenido as Uint8Array).toString();
  const copia = validarRespaldo(texto, { tiendaId: 't1' });
  if (!copia.ok) throw new Error(copia.codigo);
  return { texto, ...copia.respaldo };
}

test('se respalda sola al abrir, si la última es vieja, y después de cada corte', async () => {
  const { t, computadora, parar } = abrir();
  // The first copy waits 45,000 ms after opening: nothing may be saved at 44,000, and one more
  // second triggers it.
  computadora.pasar(44_000);
  expect(guardar).not.toHaveBeenCalled();
  computadora.pasar(1000);
  await vi.waitFor(() => expect(guardar).toHaveBeenCalledTimes(1));
  expect(copiaGuardada()).toMatchObject({ ventasDesde: MES, datos: { productos: [], cortes: [] } });

  t().abrirCaja(0);
  t().cerrarCaja(0);
  // Lets pending microtasks run, so the subscriber has seen the new corte and set its two-second
  // timer before the clock moves.
  await Promise.resolve();
  computadora.pasar(2000);
  await vi.waitFor(() => expect(guardar).toHaveBeenCalledTimes(2));
  expect(copiaGuardada().datos.cortes).toHaveLength(1);
  parar();
});

test('la siguiente copia automática toca a las veinte horas', () => {
  const horas = (cuantas: number) => new Date(2026, 0, 5, cuantas).getTime();
  localStorage.setItem('tarvi.respaldo.ultimo.t1', String(horas(0)));
  expect([1, 19, 21].map((hora) => tocaRespaldo('t1', { ahora: horas(hora) }))).toEqual([false, false, true]);
});

test('la copia que alguien hizo o abrió para restaurarla no se pierde con el corte', async () => {
  const hoy = { ok: true, nombre: 'la de hoy', contenido: '{}' };
  vi.stubGlobal('app', { respaldos: { guardar, leer: async () => hoy } });
  guardar.mockResolvedValue(hoy);
  const { t, computadora, parar } = abrir();
  const reemplazaAlCortar = async () => {
    // Forgets earlier calls, so the wait below counts only the copy this corte produces.
    guardar.mockClear();
    t().abrirCaja(0);
    t().cerrarCaja(0);
    await Promise.resolve();
    computadora.pasar(2000);
    await vi.waitFor(() => expect(guardar).toHaveBeenCalledOnce());
    return guardar.mock.lastCall![0].reemplaza;
  };
  await t().hacerRespaldo();
  // The first automatic copy must not name the manual one for replacement; the second names the
  // automatic copy before it. The mock gives all of them the same name, so the order of the two
  // results is what matters.
  expect([await reemplazaAlCortar(), await reemplazaAlCortar()]).toEqual(['', 'la de hoy']);
  await leerRespaldo('t1', 'la de hoy');
  expect([await reemplazaAlCortar(), await reemplazaAlCortar()]).toEqual(['', 'la de hoy']);
  parar();
});

test('un respaldo hecho con el reloj adelantado años no detiene a los que siguen', async () => {
  // Subtracting a 2031 time from an earlier clock gives a negative age, which would stay under
  // twenty hours for years.
  localStorage.setItem('tarvi.respaldo.ultimo.t1', String(new Date(2031, 0, 1).getTime()));
  const { computadora, parar } = abrir();
  computadora.pasar(45_000);
  await vi.waitFor(() => expect(guardar).toHaveBeenCalledOnce());
  parar();
});

test('si no cabe, deja fuera las ventas viejas que ya se pagaron', async () => {
  const venta = (id: string, hora: Date, fiado = 0) => ({ id, hora, fiado, lineas: [], pagos: [] });
  const ventas = [
    venta('nueva', new Date(2026, 11, 20)),
    venta('debida', new Date(2026, 5, 2), 10),
    venta('pagada', new Date(2026, 5, 1)),
  ] as unknown as Venta[];
  const { t, parar, alcance } = abrir({ ventas });
  // Widens the loaded history to 1 June, so the first attempt covers all three sales.
  alcance.desde = new Date(2026, 5, 1);
  // Reports 200 MiB without building it, which sends `escribirLoQueQuepa` to its second, shorter
  // attempt.
  const pesada = { gzip: new Uint8Array(), bytes: 200 * 1024 * 1024 };
  // Only the first compression is faked; the second is real and is the one saved.
  vi.mocked(comprimirPartes).mockResolvedValueOnce(pesada);
  expect(await t().hacerRespaldo()).toEqual({ ok: true });
  const { datos, ventasDesde } = copiaGuardada();
  // With the cut at 1 September, `pagada` (1 June, fiado 0) is dropped, while `debida` (2 June,
  // fiado 10) stays because it is still owed.
  expect(datos.ventas?.map((v) => v.id)).toEqual(['nueva', 'debida']);
  expect(ventasDesde).toEqual(new Date(2026, 8, 1));
  parar();
});

test('no restaura si no pudo guardar lo de ahora, ni si mientras tanto se abrió la caja', async () => {
  const { t, parar } = abrir();
  await t().hacerRespaldo();
  const { texto } = copiaGuardada();
  // Ana is added after the copy, so she disappears only if a restore really happens.
  t().altaCliente({ nombre: 'Ana' });
  const restaurar = () => t().restaurarRespaldo(texto, { confirmacion: 'RESTAURAR' });

  guardar.mockResolvedValueOnce({ ok: false });
  expect(await restaurar()).toMatchObject({ ok: false });
  // The caja opens during the safety save, after the first check has passed, so only the second
  // check, made once the restore is marked, can stop it.
  guardar.mockImplementationOnce(async () => {
    t().abrirCaja(0);
    return { ok: true };
  });
  expect(await restaurar()).toMatchObject({ ok: false });
  expect(t().clientes).toHaveLength(1);

  t().cerrarCaja(0);
  expect(await restaurar()).toMatchObject({ ok: true });
  expect(guardar.mock.lastCall![0].etiqueta).toBe('antes-de-restaurar');
  expect(t().clientes).toEqual([]);
  parar();
});

test('si la tienda se cierra mientras se restaura, no se da por terminada', async () => {
  let partes = 0;
  // The first delivery is the restore's mark and the second its first part. Stopping the store
  // there leaves the restore waiting on a promise that never settles.
  const { t, parar } = abrir({}, { entregado: async () => void (++partes === 2 && parar()) });
  await t().hacerRespaldo();
  const { texto } = copiaGuardada();
  t().altaCliente({ nombre: 'Ana' });
  const termino = vi.fn();
  void t().restaurarRespaldo(texto, { confirmacion: 'RESTAURAR' })?.then(termino);
  await vi.waitFor(() => expect(partes).toBe(2));
  // A promise that never settles can't be awaited, so the test gives it 50 ms of real time to
  // prove it stays silent.
  await new Promise((seguir) => setTimeout(seguir, 50));
  expect(termino).not.toHaveBeenCalled();
  expect(t().restauracion).toMatchObject({ termino: null });
});
