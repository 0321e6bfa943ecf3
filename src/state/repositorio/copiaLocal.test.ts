/*
 * Opens a shop against a cloud started for each test, often shuts it and opens it again, and
 * checks what can be seen before the cloud answers and what remains once it does. What one opening
 * leaves to the next goes through named storage: the computer's disk, the journal and the photo,
 * so both openings have to use the same names. Closing comes after waiting for what must be kept,
 * or the second opening could find less than was done. Each test shuts its till before its cloud.
 */
import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { abrirComputadora } from '../../../plataforma/nube/computadora.ts';
import { abrirNube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import { COLECCIONES_TIENDA } from '../../base/colecciones.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { abrirCajaDePrueba, producto, venta } from './caja.prueba.ts';
import { abrirDiario } from './diario.ts';
import { abrirFoto } from './foto.ts';
import type { InstantaneaRepositorio, Repositorio } from './tipos.ts';

const TIENDA = 't1';
/**
 * Months count from zero: this is 21 December 2026, so the three-month window of sales starts on 1
 * September.
 */
const HOY = new Date(2026, 11, 21, 10);
const hace = (dias: number) => new Date(HOY.getTime() - dias * 24 * 60 * 60 * 1000);

/**
 * It waits on `faltan` and not on `cargando`: a shop stops loading while collections are still on
 * their way.
 */
const lista = (repo: Repositorio) =>
  vi.waitFor(() => expect(repo.leer().faltan.size).toBe(0), { timeout: 15_000 });

test('la tienda abre sin internet tal como se quedó, con lo que aún no sale', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  nube.sembrar(`tiendas/${TIENDA}/productos`, 120, (i) => ({
    id: `p${i}`,
    nombre: `Producto ${i}`,
    stock: i,
    precio: 0.5,
    __orden: -i,
  }));
  // Casi todas las ventas guardadas son más viejas que las que se abren.
  nube.sembrar(`tiendas/${TIENDA}/ventas`, 400, (i) => ({
    id: `v${i}`,
    hora: hace(i < 60 ? 1 : 300),
    lineas: [{ productoId: `p${i}`, cuando: hace(i) }],
    pagos: [],
    fiado: i === 399 ? 20 : 0,
    __orden: -i,
  }));

  // Both openings name the same disk and journal, so the second finds what the first left.
  const abrir = async (enLinea: boolean) => {
    const computadora = await abrirComputadora(nube, TIENDA, { disco: 'mostrador' });
    const caja = await abrirCajaDePrueba(computadora, TIENDA, {
      diario: abrirDiario('diario'),
      enLinea,
      yaSincronizo: !enLinea,
      // The clock stays at HOY; with the real one the window would move away from the dates that
      // `hace` gives.
      ahora: () => HOY.getTime(),
    });
    await lista(caja.repo);
    return caja;
  };

  const ayer = await abrir(true);
  // By default only v0 to v59 come in, and v399 because it owes 20. The other 339 are 300 days old
  // and must be asked for to be in the list.
  await ayer.repo.ampliar('ventas', hace(365));
  expect(ayer.repo.leer().datos.ventas).toHaveLength(400);
  // Disconnected before changing anything, so the changes below cannot reach the cloud and have to
  // survive here.
  await ayer.ponerEnLinea(false);
  // p7 disappears and p9 goes from 9 to 6.5: a deletion and a fractional difference, both to be
  // found again tomorrow.
  ayer.repo.cambiar('productos', (productos) =>
    productos.filter((p) => p.id !== 'p7').map((p) => (p.id === 'p9' ? { ...p, stock: p.stock - 2.5 } : p)),
  );
  ayer.repo.cambiar('ventas', (ventas) => [
    venta('nueva', HOY),
    ...ventas.map((v) => (v.id === 'v5' ? { ...v, notas: 'Pagó después', cobrado: 3 } : v)),
  ]);
  const dejada = ayer.repo.leer().datos;
  // Shutting down before this answer could lose the last changes, and the comparison below would
  // fail for the wrong reason.
  expect(await ayer.repo.guardado()).toBe('disco');
  await ayer.apagar();

  const hoy = await abrir(false);
  const { datos } = hoy.repo.leer();
  expect(datos.productos).toEqual(dejada.productos);
  // A cut at 100 days gives the same result as the real window, because the seeded sales are
  // either 1 or 300 days old.
  expect(datos.ventas).toEqual(dejada.ventas.filter((v) => v.hora > hace(100) || v.fiado > 0));
  // The 60 recent ones, v399 for its debt and the new one.
  expect(datos.ventas).toHaveLength(62);

  // Quien pide ventas más viejas las tiene al seguir, aunque no se pueda saber si están todas.
  await hoy.repo.ampliar('ventas', hace(365));
  expect(hoy.repo.leer().datos.ventas).toEqual(dejada.ventas);
  // The window still starts on 1 September although older sales are now in the list: without the
  // cloud it cannot claim to cover them.
  expect(hoy.repo.leer().ventanas.ventas.desde).toEqual(new Date(2026, 8, 1));
  await hoy.apagar();
  await nube.cerrar();
});

test('un ticket viejo y ya pagado que se vuelve a deber sin internet se sigue viendo al abrir', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  // Older than the window and owing nothing, so neither is opened unless someone asks for it.
  nube.sembrar(`tiendas/${TIENDA}/ventas`, 2, (i) => venta(`v${i}`, hace(300)));
  const abrir = async (enLinea: boolean) => {
    const caja = await abrirCajaDePrueba(await abrirComputadora(nube, TIENDA, { disco: 'viejas' }), TIENDA, {
      diario: abrirDiario('diario-viejas'),
      enLinea,
      yaSincronizo: !enLinea,
      ahora: () => HOY.getTime(),
    });
    await lista(caja.repo);
    return caja;
  };
  // Touches only v1; v0 stays paid and is the one that must not appear.
  const deber = ({ repo }: { repo: Repositorio }, fiado: number) =>
    repo.cambiar('ventas', (ventas) => ventas.map((v) => (v.id === 'v1' ? { ...v, fiado } : v)));
  const seVen = ({ repo }: { repo: Repositorio }) => repo.leer().datos.ventas.map((v) => [v.id, v.fiado]);

  const ayer = await abrir(true);
  await ayer.repo.ampliar('ventas', hace(365));
  await ayer.ponerEnLinea(false);
  // The debt of 8 is known only here: the cloud still has v1 as paid, so looking there for debts
  // would miss it.
  deber(ayer, 8);
  await ayer.repo.guardado();
  await ayer.apagar();

  const hoy = await abrir(false);
  expect(seVen(hoy)).toEqual([['v1', 8]]);
  // Pagada otra vez, nadie la entrega: se va cuando la nube ya lo sabe.
  deber(hoy, 0);
  await hoy.ponerEnLinea(true);
  await vi.waitFor(() => expect(seVen(hoy)).toEqual([]), { timeout: 30_000 });
  // `fiado` is a counter, so the 8 that was added and the 8 taken off must cancel out. The total
  // shows that the rest of the ticket was not overwritten.
  expect(nube.leer(`tiendas/${TIENDA}/ventas/v1`)).toMatchObject({ fiado: 0, total: 10 });
  await hoy.apagar();
  await nube.cerrar();
});

test('una tienda grande abre con lo que hace falta para cobrar, y ya sabe qué tickets se habían cobrado', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  nube.sembrar(`tiendas/${TIENDA}/productos`, 1600, (i) => ({
    id: `p${i}`,
    nombre: `Producto ${i}`,
    ultimaCompra: { fecha: hace(i) },
  }));
  nube.sembrar(`tiendas/${TIENDA}/ventas`, 30, (i) => venta(`v${i}`, hace(i)));
  const abrir = async (ventasPorRevisar: string[]) => {
    const computadora = await abrirComputadora(nube, TIENDA, { disco: 'grande' });
    return abrirCajaDePrueba(computadora, TIENDA, {
      ventasPorRevisar,
      foto: abrirFoto('foto'),
      yaSincronizo: true,
      ahora: () => HOY.getTime(),
    });
  };
  const ayer = await abrir([]);
  await lista(ayer.repo);
  // The photo is waited for separately, by reading it back, because `lista` says nothing about
  // whether it has been written.
  await vi.waitFor(async () => expect(await abrirFoto('foto').leer()).toHaveLength(1600), {
    timeout: 15_000,
  });
  await ayer.apagar();
  // With the till off, the cloud loses p7 and changes p8: the photo is now behind in two known
  // places.
  nube.borrar(`tiendas/${TIENDA}/productos/p7`);
  nube.escribir(`tiendas/${TIENDA}/productos/p8`, { id: 'p8', nombre: 'Producto 8', precio: 9 });

  // One id has a sale and the other does not; the second must neither add a record nor hold up the
  // opening.
  const hoy = await abrir(['v3', 'no se cobró']);
  // A promise keeps its first value, so this is the first notified state that is no longer
  // loading, even if `listo` is called again later.
  const alAbrir = await new Promise<InstantaneaRepositorio>((listo) => {
    hoy.repo.suscribir(() => !hoy.repo.leer().cargando && listo(hoy.repo.leer()));
  });
  expect(alAbrir.datos.ventas.map((v) => v.id)).toEqual(['v3']);
  // Still counts p7, which the cloud no longer has.
  expect(alAbrir.datos.productos).toHaveLength(1600);
  // A date nested inside a record has to come back from the photo as a date, not as text.
  expect(alAbrir.datos.productos.find(({ id }) => id === 'p9')?.ultimaCompra?.fecha).toEqual(hace(9));
  // Son los de la foto: los de verdad vienen en camino.
  expect(alAbrir.faltan).toContain('productos');
  await lista(hoy.repo);
  const { productos, ventas } = hoy.repo.leer().datos;
  expect(ventas).toHaveLength(30);
  // v3 was in the list before the other sales, so its deletion also has to undo that early
  // arrival.
  nube.borrar(`tiendas/${TIENDA}/ventas/v3`);
  await vi.waitFor(() => expect(hoy.repo.leer().datos.ventas).toHaveLength(29));
  // 1600 less p7; p8 was replaced, not added a second time.
  expect(productos).toHaveLength(1599);
  expect(productos.find((p) => p.id === 'p8')).toMatchObject({ precio: 9 });
  // The photo has to catch up too, or the next opening would show p7 again and p8 without its
  // price.
  await vi.waitFor(async () => {
    const retratos = await abrirFoto('foto').leer();
    expect(retratos).toHaveLength(1599);
    expect(retratos.find(({ id }) => id === 'p8')?.valor).toMatchObject({ precio: 9 });
  });
  await hoy.apagar();
  await nube.cerrar();
});

test('una computadora nueva no da por completo lo que apenas va llegando', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  nube.sembrar(`tiendas/${TIENDA}/productos`, 1600, (i) => producto(`p${i}`, 1));
  // La fiada llega antes que las demás de su semana, que es la última en pedirse.
  const hora = new Date(2026, 8, 3);
  nube.sembrar(`tiendas/${TIENDA}/ventas`, 20, (i) => venta(`v${i}`, hora, i === 0 ? 5 : 0));
  const computadora = await abrirComputadora(nube, TIENDA, { disco: 'nueva' });
  const { repo, apagar } = await abrirCajaDePrueba(computadora, TIENDA, { ahora: () => HOY.getTime() });
  // Takes the sales at the first notice with nothing pending. Looking later would hide a
  // collection that was declared complete too soon.
  const alCompletarse = await new Promise<readonly Venta[]>((listo) => {
    repo.suscribir(() => repo.leer().faltan.size === 0 && listo(repo.leer().datos.ventas));
  });
  // If the arrival of v0, which owes 5, were enough to complete its week, there could be fewer
  // than 20 here.
  expect(alCompletarse).toHaveLength(20);
  await apagar();
  await nube.cerrar();
});

test('lo que solo estaba en la foto se va cuando vuelve el internet', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  nube.escribir(`tiendas/${TIENDA}/productos/arroz`, producto('arroz', 1));
  const enLaFoto = ['arroz', 'borrado'].map((id, orden) => ({
    id,
    valor: { ...producto(id, 1) },
    orden,
    hora: 1,
  }));
  // Only `productos` is left out of `recibidas`, so it is the collection that has to come from the
  // photo.
  const caja = await abrirCajaDePrueba(await abrirComputadora(nube, TIENDA), TIENDA, {
    foto: { hay: async () => true, leer: async () => enLaFoto, actualizar() {} },
    enLinea: false,
    recibidas: new Set(COLECCIONES_TIENDA.filter((campo) => campo !== 'productos')),
  });
  const productos = () => caja.repo.leer().datos.productos.map(({ id }) => id);
  await lista(caja.repo);
  // Without the cloud there is no way to know that one of them no longer exists.
  expect(productos()).toEqual(['arroz', 'borrado']);
  await caja.ponerEnLinea(true);
  await vi.waitFor(() => expect(productos()).toEqual(['arroz']), { timeout: 15_000 });
  await caja.apagar();
  await nube.cerrar();
});

test('sin copia local y sin que la nube conteste dice por qué no abre, y al volver abre sola', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  const computadora = await abrirComputadora(nube, TIENDA);
  // Closed after preparing the computer and before opening the till, so the till has neither a
  // copy nor an answer.
  await nube.servicio.cerrar();
  const { repo, apagar } = await abrirCajaDePrueba(computadora, TIENDA);
  await vi.waitFor(() => expect(repo.leer().error).toMatch('no está la copia'), { timeout: 20_000 });
  await nube.servicio.abrir();
  // The same repository recovers: nothing is opened again here.
  await vi.waitFor(
    () => expect(repo.leer()).toMatchObject({ error: null, cargando: false, iniciado: true }),
    { timeout: 20_000 },
  );
  await apagar();
  await nube.cerrar();
});

test('sin copia local ni internet no se abre la de demostración en lugar de la propia', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  const computadora = await abrirComputadora(nube, TIENDA);
  const caja = await abrirCajaDePrueba(computadora, TIENDA, { enLinea: false });
  const abiertas: boolean[] = [];
  // Every state that is no longer loading is noted, because a wrong one could last an instant and
  // the last state would not show it.
  caja.repo.suscribir(() => {
    const { cargando, iniciado } = caja.repo.leer();
    if (!cargando) abiertas.push(iniciado);
  });
  await vi.waitFor(() => expect(caja.repo.leer().error).toMatch('no está la copia'), { timeout: 15_000 });
  await caja.ponerEnLinea(true);
  await vi.waitFor(() => expect(abiertas).toContain(true), { timeout: 15_000 });
  expect(abiertas).not.toContain(false);
  await caja.apagar();
  await nube.cerrar();
});
