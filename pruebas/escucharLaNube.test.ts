/*
 * Checks that a register keeps showing the right shop's products when its cloud listener, its
 * pass, the network, the disk or its local copy fails. The tests write products to a test cloud,
 * open a register and poll the ids held in the page's store. A fault is then caused in the page,
 * its worker or the cloud, and the ids must still reach the expected list. The two functions at
 * the end run inside the browser, so they can use browser globals and their arguments but nothing
 * from this module.
 */
import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../src/state/tienda/tienda.ts';
import { tomarPase } from './ayudas/nube.ts';
import type { Programa } from './ayudas/programa.ts';
import { prueba } from './ayudas/prueba.ts';

declare const tiendaDelBanco: () => ValorTienda | null;

/**
 * Copies the first demo product and changes only its id, so the id alone tells products apart.
 */
const producto = (id: string) => ({ ...PRODUCTOS_DEMO[0]!, id });

/**
 * Polls until the page's store holds exactly these ids. They are sorted in the page, so callers
 * must pass them in order: 'pan', 'agua' would never match. While there is no store yet the result
 * is undefined and the poll tries again.
 */
const esperarProductos = ({ pagina }: Programa, ...ids: string[]) =>
  expect
    .poll(() =>
      pagina.evaluate(() =>
        tiendaDelBanco()
          ?.productos.map(({ id }) => id)
          .sort(),
      ),
    )
    .toEqual(ids);

prueba(
  'si falla lo que escucha a la nube, se reporta y la caja se pone al día sola',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    for (const id of ['agua', 'pan']) nube.escribir(`${ruta}/productos/${id}`, producto(id));
    const caja = await abrirCaja({ banco: '' });
    await esperarProductos(caja, 'agua', 'pan');

    // The worker has its own globals, so the replacement has to be made there; changing the
    // prototype in the page would not reach it.
    await caja.pagina.workers()[0]!.evaluate(() => {
      IDBObjectStore.prototype.put = () => {
        throw new TypeError('se dañó la copia');
      };
    });
    // One product goes and another arrives, so a list left over from before the failure cannot
    // pass for the new one.
    nube.borrar(`${ruta}/productos/pan`);
    nube.escribir(`${ruta}/productos/sal`, producto('sal'));
    await esperarProductos(caja, 'agua', 'sal');
    // The report may still be queued in the page or already be in the cloud; joining both texts
    // accepts it in either place.
    const porSubir = await caja.pagina.evaluate(() => localStorage.getItem('tarvi.incidencias.cola'));
    expect(porSubir + JSON.stringify(nube.leerTodos('incidencias'))).toMatch('se dañó la copia');
  },
);

prueba(
  'el pase se renueva antes de vencer, y si ya es de otra tienda la caja pasa a ella',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    const { tiendaId: otra } = nube.crearTienda({ iniciada: true });
    nube.escribir(`${ruta}/productos/agua`, producto('agua'));
    // Each shop has a different product, so the id on screen tells which shop the register belongs
    // to.
    nube.escribir(`tiendas/${otra}/productos/pan`, producto('pan'));
    const caja = await abrirCaja({ banco: '' });
    await esperarProductos(caja, 'agua');

    // Se renueva cinco minutos antes: a los pocos segundos de abrir.
    const pase = await caja.pagina.evaluate(tomarPase, Date.now() + 305_000);
    // The uid stays the same and only its shop changes, so after the reload 'pan' has to replace
    // 'agua'.
    nube.vincular(pase!.uid, otra);
    await caja.pagina.reload();
    await esperarProductos(caja, 'pan');
  },
);

prueba(
  'una falla pasajera de la nube al abrir no hace que la caja olvide su tienda',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    nube.escribir(`${ruta}/productos/agua`, producto('agua'));
    const caja = await abrirCaja({ banco: '' });
    await esperarProductos(caja, 'agua');
    const antes = await caja.pagina.evaluate(tomarPase, null);

    let veces = 0;
    await caja.pagina.route(/accounts:lookup/, (peticion) => {
      veces++;
      return peticion.fulfill({
        status: 503,
        // Sin esto la página la tomaría por falta de internet.
        headers: { 'access-control-allow-origin': '*' },
        json: { error: { code: 503, message: 'UNAVAILABLE' } },
      });
    });
    await caja.pagina.reload();
    // Without this wait the products could match before the page had asked, and the failed answer
    // would go untested.
    await expect.poll(() => veces).toBeGreaterThan(0);
    // Le llega lo nuevo: sigue siendo de su tienda también para la nube.
    nube.escribir(`${ruta}/productos/pan`, producto('pan'));
    await esperarProductos(caja, 'agua', 'pan');
    // An identity created anew would carry another uid, so equality shows that the register kept
    // its own.
    expect((await caja.pagina.evaluate(tomarPase, null))?.uid).toBe(antes!.uid);
  },
);

prueba('un disco lento al abrir no hace que la caja olvide su tienda', async ({ abrirTienda }) => {
  const { nube, ruta, abrirCaja } = await abrirTienda();
  nube.escribir(`${ruta}/productos/agua`, producto('agua'));
  const caja = await abrirCaja({ banco: '' });
  await esperarProductos(caja, 'agua');
  const antes = await caja.pagina.evaluate(tomarPase, null);

  // An init script runs before the page's own scripts on each load, so the store is already being
  // held when they try to read it.
  await caja.pagina.addInitScript(atorarIdentidad, 6_000);
  await caja.pagina.reload();
  // Written after the reload, so the products saved locally are not enough to pass.
  nube.escribir(`${ruta}/productos/pan`, producto('pan'));
  await esperarProductos(caja, 'agua', 'pan');
  expect((await caja.pagina.evaluate(tomarPase, null))?.uid).toBe(antes!.uid);
});

prueba('una copia dañada no deja cerrada la tienda: al reintentar se baja otra', async ({ abrirTienda }) => {
  const { nube, ruta, abrirCaja } = await abrirTienda();
  nube.escribir(`${ruta}/productos/agua`, producto('agua'));
  const caja = await abrirCaja({ banco: '' });
  await esperarProductos(caja, 'agua');
  await caja.pagina.evaluate(danarCopia);
  await caja.pagina.reload();
  // The first reload meets the damaged copy and leaves this mark. The second is the retry, so it
  // has to wait until the mark exists.
  await caja.pagina.waitForFunction(() => localStorage.getItem('tarvi.copia.porTirar'));
  await caja.pagina.reload();
  await esperarProductos(caja, 'agua');
});

/** Lo que Firebase guarda de esta computadora tarda en leerse, y su segunda copia no está. */
function atorarIdentidad(ms: number): void {
  for (const clave of Object.keys(localStorage))
    if (clave.startsWith('firebase:authUser')) localStorage.removeItem(clave);
  const abrir = indexedDB.open('firebaseLocalStorageDb');
  abrir.onsuccess = () => {
    const hasta = performance.now() + ms;
    const registros = abrir.result
      .transaction('firebaseLocalStorage', 'readwrite')
      .objectStore('firebaseLocalStorage');
    // Mientras no termine, nadie más la lee.
    const seguir = () => {
      // IndexedDB ends a transaction once it has no requests left, so each count asks for the next
      // to keep it alive. With 6,000 ms the store stays locked for six seconds; closing then lets
      // the page read it.
      if (performance.now() < hasta) registros.count().onsuccess = seguir;
      else abrir.result.close();
    };
    seguir();
  };
}

/** Los documentos guardados dejan de entenderse. */
async function danarCopia(): Promise<void> {
  type Cubetas = { storageBuckets: { open(nombre: string): Promise<{ indexedDB: IDBFactory }> } };
  const { indexedDB } = await (navigator as unknown as Cubetas).storageBuckets.open('copia');
  // Only the start of the database name is known here. The register must have saved its copy
  // already, or there is no name to open.
  const copia = (await indexedDB.databases()).find(({ name }) => name?.startsWith('firestore/'));
  const abrir = indexedDB.open(copia!.name!);
  await new Promise((seguir) => {
    abrir.onsuccess = seguir;
  });
  const paso = abrir.result.transaction('remoteDocumentsV14', 'readwrite');
  paso.objectStore('remoteDocumentsV14').openCursor().onsuccess = ({ target }) => {
    const cursor = (target as IDBRequest<IDBCursorWithValue | null>).result;
    // Replaces just the `document` field and keeps the rest of the record. Past the last record
    // the cursor is null, neither call runs, and the transaction can finish.
    cursor?.update({ ...cursor.value, document: { name: 7 } });
    cursor?.continue();
  };
  // Returning before the transaction completes would let the reload come ahead of the damage.
  await new Promise((seguir) => {
    paso.oncomplete = seguir;
  });
  abrir.result.close();
}
