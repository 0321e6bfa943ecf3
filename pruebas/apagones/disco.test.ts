/*
 * Drives a real Tarvi window through a full disk, a deleted local copy and one with a newer
 * version, and checks which sales and products survive. Helpers seed a store with an open till and
 * agua in stock, then wait until the page knows that product. Functions such as haberLugar and
 * cobrarAgua are serialized and run inside the browser, so they can use their arguments and page
 * globals but nothing from this module. The tests switch cloud and disk off and on in a fixed
 * order, and that order shows where a sale or price must have come from.
 */
import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import type { Programa } from '../ayudas/programa.ts';
import { type Ayudas, prueba } from '../ayudas/prueba.ts';
import { conSusDatos } from '../ayudas/teclado.ts';

declare const tiendaDelBanco: () => ValorTienda;
declare global {
  /** Cómo guardaba el navegador antes de que se llenara el disco. */
  var confirmar: IDBTransaction['commit'] | undefined;
}

/**
 * Both documents are written before a till opens, so a sale can be charged as soon as agua
 * arrives. The stock of 10 is the starting point for the count at the end of the last test.
 */
async function abrirTiendaConAgua({ abrirTienda }: Pick<Ayudas, 'abrirTienda'>) {
  const tienda = await abrirTienda();
  const { nube, ruta } = tienda;
  nube.escribir(`${ruta}/caja/actual`, { abierta: true, fondo: 0, empleado: null, desde: new Date() });
  nube.escribir(`${ruta}/productos/agua`, { ...PRODUCTOS_DEMO[0]!, id: 'agua', stock: 10 });
  return tienda;
}

/**
 * The optional chaining covers the time while the page is loading and there is no store yet,
 * despite the declared type.
 */
const verAgua = ({ pagina }: Programa) =>
  pagina.waitForFunction(() => tiendaDelBanco()?.getProducto('agua') !== undefined);

/** Con el disco lleno el navegador acepta lo que se le da, y al confirmarlo lo deshace todo. */
function haberLugar(cabe: boolean): void {
  // Keeps the browser's own commit the first time and reuses it afterwards. Without ??= a second
  // call would save the replacement, and making room again would still end in the failing version.
  globalThis.confirmar ??= IDBTransaction.prototype.commit;
  const { confirmar } = globalThis;
  IDBTransaction.prototype.commit = function () {
    // Reads go through even with no room, as they would on a full disk.
    if (cabe || this.mode === 'readonly') {
      confirmar.call(this);
      return;
    }
    // A plain abort() leaves the transaction's error as null, so an own property is placed over it
    // to make the abort look like a quota failure.
    Object.defineProperty(this, 'error', { value: new DOMException('', 'QuotaExceededError') });
    this.abort();
  };
}

/** El disco es el mismo para la página y para el hilo que escucha a la nube. */
async function ponerLugar({ pagina }: Programa, cabe: boolean): Promise<void> {
  await pagina.evaluate(haberLugar, cabe);
  // A worker has its own IDBTransaction.prototype, so patching the page does not reach it.
  for (const hilo of pagina.workers()) await hilo.evaluate(haberLugar, cabe);
}

/** Al cargar la página, el hilo que escucha a la nube encuentra el disco lleno. */
function escucharSinLugar(haberLugar: string): void {
  const Hilo = Worker;
  globalThis.Worker = class extends Hilo {
    constructor(direccion: string | URL, opciones?: WorkerOptions) {
      // The patch runs before the import, so the worker's code finds the disk full from its first
      // commit. The parameter is the source text of haberLugar, because a function cannot be
      // passed as an argument to an init script. The address has to be absolute: a relative one
      // does not resolve from a blob.
      const guion = new Blob([`(${haberLugar})(false); import('${direccion}');`], {
        type: 'text/javascript',
      });
      super(URL.createObjectURL(guion), opciones);
    }
  };
}

/** Al cargar la página, su copia se borró sola o la escribió un Tarvi con un Firestore que este no conoce. */
async function estropearCopia(como: string): Promise<void> {
  type Cubetas = { storageBuckets: { open(nombre: string): Promise<{ indexedDB: IDBFactory }> } };
  // The copy lives in a storage bucket with its own IndexedDB factory, so the global indexedDB
  // would not find it.
  const { indexedDB } = await (navigator as unknown as Cubetas).storageBuckets.open('copia');
  const copia = 'firestore/[DEFAULT]/tarvi-local/main';
  if (como === 'borrada') {
    indexedDB.deleteDatabase(copia);
    return;
  }
  // Opening with 99 raises the stored version, and a later open that asks for a lower one fails
  // with VersionError. The connection is closed at once so that it does not hold the database.
  const abrir = indexedDB.open(copia, 99);
  abrir.onsuccess = () => abrir.result.close();
}

function cobrarAgua(yCerrar: boolean): string {
  tiendaDelBanco().agregar(tiendaDelBanco().getProducto('agua')!, 1);
  const monto = tiendaDelBanco().totales.subtotal;
  const venta = tiendaDelBanco().cobrar({ pagos: [{ metodo: 'efectivo', monto }] });
  // The close waits for a later task, so the function can finish and return the sale's id first.
  if (yCerrar) setTimeout(() => window.app!.ventana.cerrar());
  return venta!.id;
}

prueba(
  'la ventana se cierra con lo recién cobrado en el disco, sin esperar a la nube',
  { retry: 0 },
  async ({ abrir, abrirTienda }) => {
    const { nube, abrirCaja } = await abrirTiendaConAgua({ abrirTienda });
    const datos = carpetaPasajera();
    let caja = await abrirCaja({ banco: '', datos });
    await verAgua(caja);
    // With the cloud closed from here on, the sales counted after each restart can come only from
    // the disk: 1, then 2, then 3.
    await nube.servicio.cerrar();
    for (let ventas = 1; ventas <= 3; ventas++) {
      const { pagina } = caja;
      await caja.finalizar(() => pagina.evaluate(cobrarAgua, true));
      caja = await abrir({ banco: '', datos, nube });
      await verAgua(caja);
      expect(await caja.pagina.evaluate(() => tiendaDelBanco().ventas.length)).toBe(ventas);
    }
  },
);

prueba(
  'lo que otra caja hizo mientras el disco estaba lleno se ve en cuanto hay lugar',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTiendaConAgua({ abrirTienda });
    const caja = await abrirCaja({ banco: '' });
    const { pagina } = caja;
    await verAgua(caja);
    const seVe = () => pagina.evaluate(() => tiendaDelBanco().getProducto('agua')?.precio);

    await pagina.waitForTimeout(3_000); // que no le quede nada por guardar
    await ponerLugar(caja, false);
    nube.escribir(`${ruta}/productos/agua`, { ...PRODUCTOS_DEMO[0]!, id: 'agua', precio: 31 });
    await pagina.waitForTimeout(2_000); // de sobra para que llegue y no quepa
    // Proves that the change really was held back; otherwise the last check could pass without the
    // disk ever having been full.
    expect(await seVe()).not.toBe(31);
    // Nothing more is written to the cloud, so the 31 has to come from the change that did not
    // fit.
    await ponerLugar(caja, true);
    await expect.poll(seVe, { timeout: 60_000 }).toBe(31);
  },
);

prueba(
  'sin internet, una tienda cuya copia se borró o no se puede abrir no parece vacía: abre cuando vuelve',
  async ({ abrirTienda }) => {
    const { nube, abrirCaja } = await abrirTiendaConAgua({ abrirTienda });
    const llena = await abrirCaja({ banco: '' });
    const masNueva = await abrirCaja({ banco: '' });
    const borrada = await abrirCaja({ banco: '' });
    const cajas = [llena, masNueva, borrada];
    for (const caja of cajas) await conSusDatos(caja);
    // Init scripts take effect on the next load, so the three tills keep working normally until
    // the reload, which comes once the cloud is closed and cannot refill them.
    await llena.pagina.addInitScript(escucharSinLugar, haberLugar.toString());
    await masNueva.pagina.addInitScript(estropearCopia, 'más nueva');
    await borrada.pagina.addInitScript(estropearCopia, 'borrada');

    await nube.servicio.cerrar();
    for (const { pagina } of cajas) await pagina.reload();
    for (const { pagina } of cajas)
      await pagina.getByText('En esta computadora no está la copia de tu tienda').waitFor();
    await nube.servicio.abrir();
    for (const caja of cajas) await verAgua(caja);
  },
);

prueba(
  'con el disco lleno se sigue vendiendo, y la pantalla dice dónde quedó cada venta',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTiendaConAgua({ abrirTienda });
    const caja = await abrirCaja({ banco: '' });
    const { pagina } = caja;
    await verAgua(caja);
    const hayLugar = (hay: boolean) => ponerLugar(caja, hay);

    await hayLugar(false);
    const una = await pagina.evaluate(cobrarAgua, false);
    await pagina.getByText('El disco de esta computadora está lleno.').waitFor();
    // Read once, without polling: when the notice shows, the sale must already be in the cloud.
    expect(nube.leer(`${ruta}/ventas/${una}`)).toMatchObject({ id: una });

    await nube.servicio.cerrar();
    const otra = await pagina.evaluate(cobrarAgua, false);
    const noCierres = pagina.getByText('No cierres Tarvi ni apagues la computadora.');
    await noCierres.waitFor();
    // The cloud is still closed, so the warning can go away only because the sale now fits on the
    // disk.
    await hayLugar(true);
    await noCierres.waitFor({ state: 'detached' });

    await nube.servicio.abrir();
    await expect.poll(() => nube.leer(`${ruta}/ventas/${otra}`)).toMatchObject({ id: otra });
    // 10 minus the two sales is 8: the one that went straight to the cloud and the one that waited
    // were each discounted once.
    expect(nube.leer(`${ruta}/productos/agua`)).toMatchObject({ stock: 8 });
  },
);
