/*
 * Checks that the note saying a list was fully received stops counting once the local Firestore
 * copy behind it is lost or unusable. A fake cloud and a fake IndexedDB stand in for the real
 * ones, and each simulated page load shares that disk. The test first loads pages until the note
 * survives a reopening, then damages the copy, shuts the service and expects the next load not to
 * trust the note.
 */
import 'fake-indexeddb/auto';
import { IDBFactory } from 'fake-indexeddb';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { abrirNube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import { usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { cumplir } from '../cumplir.ts';

const COPIA = 'firestore/[DEFAULT]/tarvi-local/main';

beforeEach(() => {
  vi.stubGlobal('indexedDB', new IDBFactory());
  // A truthy `app` takes the desktop path: a worker is tried first, and its failure falls back to
  // listening in this thread.
  vi.stubGlobal('app', {});
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {}); // aquí no hay otros hilos
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

/** Carga la página y escucha. Contesta si la lista ya se conocía completa cuando llegó lo primero. */
async function abrirPagina(): Promise<{ seConocia: boolean; completar(): void; cerrar(): Promise<void> }> {
  // Drops module state such as the cached listener, so the imports below behave like a reload;
  // only what was stored carries over.
  vi.resetModules();
  const { deleteApp } = await import('@firebase/app');
  const { obtenerApp } = await import('./conexion.ts');
  const { prepararCopia } = await import('./copiaLocal.ts');
  const { obtenerOido } = await import('./oidoDeLaPagina.ts');
  const { recordarRecibidas } = await import('./recibidas.ts');
  await prepararCopia();
  const recibidas = recordarRecibidas('t1');
  const seConocia = await new Promise<boolean>((seguir, fallar) =>
    obtenerOido().escuchar({ ruta: 'tiendas/t1/config' }, () => seguir(recibidas.tiene('config')), fallar),
  );
  return { seConocia, completar: () => recibidas.anotar(['config']), cerrar: () => deleteApp(obtenerApp()) };
}

test.each([
  ['se borró sola', () => cumplir(indexedDB.deleteDatabase(COPIA))],
  [
    'se borró, y la segunda bajada se cortó',
    async () => {
      await cumplir(indexedDB.deleteDatabase(COPIA));
      await (await abrirPagina()).cerrar();
    },
  ],
  ['la dejó una versión más nueva', async () => (await cumplir(indexedDB.open(COPIA, 99))).close()],
  [
    'en el disco ya no cabe nada',
    () =>
      vi.spyOn(IDBTransaction.prototype, 'commit').mockImplementation(function (this: IDBTransaction) {
        Object.defineProperty(this, 'error', { value: new DOMException('', 'QuotaExceededError') });
        this.abort();
      }),
  ],
])('lo que se sabía de la copia ya no vale si %s', async (_, estropear) => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  usarNube(nube);
  const { llave } = nube.crearTienda({ id: 't1', iniciada: true });
  nube.escribir('tiendas/t1/config/actual', {});
  vi.resetModules();
  await (await import('./llave.ts')).entrarConLlave(llave);

  // Cerrada y abierta otra vez, de la misma se sigue sabiendo.
  await vi.waitFor(async () => {
    // A failed try still calls `completar`, which leaves the note that a later try can find.
    const { seConocia, completar, cerrar } = await abrirPagina();
    completar();
    await new Promise((seguir) => setTimeout(seguir, 100));
    await cerrar();
    expect(seConocia).toBe(true);
  }, 20_000);

  await estropear();
  await nube.servicio.cerrar();
  const { seConocia, cerrar } = await abrirPagina();
  expect(seConocia).toBe(false);
  await cerrar();
  await nube.cerrar();
});
