import 'fake-indexeddb/auto';
import { IDBFactory } from 'fake-indexeddb';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { abrirNube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import { usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { cumplir } from '../cumplir.ts';

beforeEach(() => {
  vi.resetModules(); // cada página abre una sola copia
  vi.stubGlobal('indexedDB', new IDBFactory());
  vi.spyOn(console, 'info').mockImplementation(() => {});
  vi.spyOn(console, 'error').mockImplementation(() => {}); // aquí no hay otros hilos
});

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test.each([
  [
    'la dejó una versión más nueva',
    async () => (await cumplir(indexedDB.open('firestore/[DEFAULT]/tarvi-local/main', 99))).close(),
  ],
  [
    'en el disco ya no cabe nada',
    () =>
      vi.spyOn(IDBTransaction.prototype, 'commit').mockImplementation(function (this: IDBTransaction) {
        Object.defineProperty(this, 'error', { value: new DOMException('', 'QuotaExceededError') });
        this.abort();
      }),
  ],
])('si %s, la lista vacía que contesta Firestore no pasa por completa', async (_, estropear) => {
  const { prepararCopia } = await import('./copiaLocal.ts');
  const { entrarConLlave } = await import('./llave.ts');
  const { obtenerOido } = await import('./oidoDeLaPagina.ts');
  const { recordarRecibidas } = await import('./recibidas.ts');
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  usarNube(nube);
  await entrarConLlave(nube.crearTienda({ id: 't1', iniciada: true }).llave);
  vi.stubGlobal('app', {});
  const recibidas = recordarRecibidas('t1');
  const abrir = vi.spyOn(indexedDB, 'open');
  await prepararCopia();
  recibidas.anotar('config');
  await vi.waitFor(async () => {
    await prepararCopia();
    expect(recibidas.tiene('config')).toBe(true);
  });
  const dondeSeAnota = abrir.mock.results.at(-1)!.value.result as IDBDatabase;

  await estropear();
  await nube.servicio.cerrar();
  const deLaNube = await new Promise((seguir) =>
    obtenerOido().escuchar({ ruta: 'tiendas/t1/config' }, (parte) => seguir(parte.deLaNube), seguir),
  );
  expect([deLaNube, recibidas.tiene('config')]).toEqual([false, false]);

  // Si el navegador cierra después lo que se sabía de la otra, no se vuelve a leer.
  dondeSeAnota.onclose!(new Event('close'));
  await cumplir(indexedDB.open(dondeSeAnota.name));
  await new Promise((seguir) => setTimeout(seguir, 100));
  expect(recibidas.tiene('config')).toBe(false);
  await nube.cerrar();
});
