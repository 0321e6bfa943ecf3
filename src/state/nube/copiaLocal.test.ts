/*
 * Follows the local Firestore copy through two changes: being discarded because another version
 * wrote it, and moving to a storage place of its own. The first test leaves unsent writes on a
 * disk, lets prepararCopia remove the old databases, and opens a till on that same disk to see the
 * writes delivered. The second tracks whether the copy is recorded as complete while its place
 * changes. Each test opens and closes its own cloud.
 */
import 'fake-indexeddb/auto';
import {
  arrayUnion,
  disableNetwork,
  doc,
  FieldPath,
  increment,
  serverTimestamp,
  setDoc,
  writeBatch,
} from '@firebase/firestore';
import { IDBFactory } from 'fake-indexeddb';
import { expect, test, vi } from 'vitest';
import { abrirComputadora } from '../../../plataforma/nube/computadora.ts';
import { abrirNube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import { usarNube } from '../../../plataforma/nube/nube.prueba.ts';
import { lugarDeLaCopia } from '../oyente/lugarDeLaCopia.ts';
import { abrirCajaDePrueba } from '../repositorio/caja.prueba.ts';
import { abrirDiario } from '../repositorio/diario.ts';
import { prepararCopia } from './copiaLocal.ts';
import { entrarConLlave } from './llave.ts';
import { recordarRecibidas } from './recibidas.ts';

test('una copia de otra versión se tira, y lo que no había salido llega a la nube una vez', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: 't1', iniciada: true });
  nube.escribir('tiendas/t1/productos/arroz', { id: 'arroz', nombre: 'Arroz', stock: 10, marcas: ['a'] });

  // Así escribía la versión anterior.
  const antes = await abrirComputadora(nube, 't1', { disco: 'mostrador' });
  // Offline, the writes remain in Firestore's local queue. Their promises settle only when the
  // server answers, so they are not awaited below.
  await disableNetwork(antes.db);
  const en = (ruta: string) => doc(antes.db, 'tiendas/t1', ruta);
  const lote = writeBatch(antes.db);
  lote.set(en('ventas/v1'), {
    id: 'v1',
    hora: new Date(2026, 11, 20),
    lineas: [{ cantidad: 1.5 }],
    pagos: [],
    __orden: -3,
  });
  lote.set(en('productos/arroz'), { 'a-b': { c: 'x' } }, { mergeFields: [new FieldPath('a-b', 'c')] });
  // Increments and unions must travel as operations, not as results. Stock 10 with -1.5 applied
  // once gives 8.5; a second delivery would leave 7.
  lote.set(en('productos/arroz'), { stock: increment(-1.5), marcas: arrayUnion('b') }, { merge: true });
  void lote.commit();
  void setDoc(en('cola_correos/c1'), {
    para: 'a@b.mx',
    asunto: 'Corte',
    cuerpo: 'Cuadró',
    estado: 'pendiente',
    intentos: 0,
    creado: serverTimestamp(),
  });
  // Leaves time for the queued writes to reach the disk before the computer is shut down.
  await new Promise((seguir) => setTimeout(seguir, 100));
  await antes.apagar();

  await prepararCopia();
  // The second run finds the work done and must neither fail nor cause a second delivery.
  await prepararCopia();
  expect((await indexedDB.databases()).filter(({ name }) => name?.startsWith('firestore/'))).toEqual([]);

  const computadora = await abrirComputadora(nube, 't1', { disco: 'mostrador' });
  const caja = await abrirCajaDePrueba(computadora, 't1', { diario: abrirDiario('tarvi.diario.t1') });
  await vi.waitFor(() => expect(caja.repo.leer().faltan.size).toBe(0), { timeout: 15_000 });
  await caja.repo.entregado();
  expect(caja.repo.leer().datos.ventas).toMatchObject([{ id: 'v1', lineas: [{ cantidad: 1.5 }] }]);
  expect(nube.leer('tiendas/t1/ventas/v1')).toMatchObject({ hora: new Date(2026, 11, 20), __orden: -3 });
  expect(nube.leer('tiendas/t1/productos/arroz')).toMatchObject({
    stock: 8.5,
    marcas: ['a', 'b'],
    'a-b': { c: 'x' },
  });
  expect(nube.correos).toHaveLength(1);
  await caja.apagar();
  await nube.cerrar();
});

test('la copia se muda a su propio lugar cuando se puede bajar otra, y lo que se sabe de ella vive ahí', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  usarNube(nube);
  await entrarConLlave(nube.crearTienda({ id: 't1', iniciada: true }).llave);
  const estaCompleta = () => recordarRecibidas('t1').tiene('config');
  /** Anota que llegó completa, y espera a que esté en el disco. */
  const completar = async () => {
    recordarRecibidas('t1').anotar(['config']);
    // Repeats because the note reaches the disk later: each prepararCopia reads the record again
    // until it is there.
    await vi.waitFor(async () => {
      await prepararCopia();
      expect(estaCompleta()).toBe(true);
    });
  };
  await prepararCopia();
  await completar();

  // A storage bucket with its own IndexedDB factory, so nothing saved in the ordinary place is
  // visible in it.
  const cubeta = { indexedDB: new IDBFactory(), estimate: async () => ({}) };
  vi.stubGlobal('app', {});
  vi.stubGlobal('navigator', { onLine: false, storageBuckets: { open: async () => cubeta } });
  await prepararCopia();
  // Without internet another copy could not be downloaded, so the complete one stays where it is.
  expect([lugarDeLaCopia().aparte, estaCompleta()]).toEqual([false, true]);

  // Possible because navigator is now the plain stub object; the real onLine property is
  // read-only.
  Object.assign(navigator, { onLine: true });
  await prepararCopia();
  // The new place starts empty, so the record of completeness left in the old one must not count
  // for it.
  expect([lugarDeLaCopia().aparte, estaCompleta()]).toEqual([true, false]);
  await completar();

  cubeta.indexedDB = new IDBFactory(); // se dañó su archivo
  await prepararCopia();
  // The replaced factory holds no record, so the copy has to count as incomplete and be downloaded
  // again.
  expect(estaCompleta()).toBe(false);
  await nube.cerrar();
});
