import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { abrirComputadora } from '../../../plataforma/nube/computadora.ts';
import { abrirNube, PUERTOS_LIBRES } from '../../../plataforma/nube/index.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { abrirCajaDePrueba } from './caja.prueba.ts';
import { abrirDiario } from './diario.ts';
import type { Repositorio } from './tipos.ts';

const TIENDA = 't1';
const HOY = new Date(2026, 11, 21, 10);
const hace = (dias: number) => new Date(HOY.getTime() - dias * 24 * 60 * 60 * 1000);

const lista = (repo: Repositorio) =>
  vi.waitFor(() => expect(repo.leer().faltan.size).toBe(0), { timeout: 15_000 });

test('la tienda abre sin internet tal como se quedó, con lo que aún no sale', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  nube.sembrar(`tiendas/${TIENDA}/productos`, 120, (i) => ({
    id: `p${i}`,
    stock: i,
    precio: 0.5,
    __orden: -i,
  }));
  // Casi todas las ventas guardadas son más viejas que las que se abren.
  nube.sembrar(`tiendas/${TIENDA}/ventas`, 400, (i) => ({
    id: `v${i}`,
    hora: hace(i < 60 ? 1 : 300),
    lineas: [{ productoId: `p${i}`, cuando: hace(i) }],
    fiado: i === 399 ? 20 : 0,
    __orden: -i,
  }));

  const abrir = async (enLinea: boolean) => {
    const computadora = await abrirComputadora(nube, TIENDA, { disco: 'mostrador' });
    const caja = await abrirCajaDePrueba(computadora, TIENDA, {
      diario: abrirDiario('diario'),
      enLinea,
      yaSincronizo: !enLinea,
      ahora: () => HOY.getTime(),
    });
    await lista(caja.repo);
    return caja;
  };

  const ayer = await abrir(true);
  await ayer.repo.ampliar('ventas', hace(365));
  expect(ayer.repo.leer().datos.ventas).toHaveLength(400);
  await ayer.ponerEnLinea(false);
  ayer.repo.cambiar('productos', (productos) =>
    productos.filter((p) => p.id !== 'p7').map((p) => (p.id === 'p9' ? { ...p, stock: p.stock - 2.5 } : p)),
  );
  ayer.repo.cambiar('ventas', (ventas) => [
    { id: 'nueva', hora: HOY, fiado: 0 } as Venta,
    ...ventas.map((v) => (v.id === 'v5' ? { ...v, notas: 'Pagó después', cobrado: 3 } : v)),
  ]);
  const dejada = ayer.repo.leer().datos;
  expect(await ayer.repo.guardado()).toBe('disco');
  await ayer.apagar();

  const hoy = await abrir(false);
  const { datos } = hoy.repo.leer();
  expect(datos.productos).toEqual(dejada.productos);
  expect(datos.ventas).toEqual(dejada.ventas.filter((v) => v.hora > hace(100) || v.fiado > 0));
  expect(datos.ventas).toHaveLength(62);

  // Quien pide ventas más viejas las tiene al seguir, aunque no se pueda saber si están todas.
  await hoy.repo.ampliar('ventas', hace(365));
  expect(hoy.repo.leer().datos.ventas).toEqual(dejada.ventas);
  expect(hoy.repo.leer().ventanas.ventas.desde).toEqual(new Date(2026, 8, 1));
  await hoy.apagar();
  await nube.cerrar();
});

test('una tienda grande abre con lo que hace falta para cobrar, y ya sabe qué tickets se habían cobrado', async () => {
  const nube = await abrirNube({ puertos: PUERTOS_LIBRES });
  nube.crearTienda({ id: TIENDA, iniciada: true });
  nube.sembrar(`tiendas/${TIENDA}/productos`, 1600, (i) => ({ id: `p${i}` }));
  nube.sembrar(`tiendas/${TIENDA}/ventas`, 30, (i) => ({ id: `v${i}`, hora: hace(i), fiado: 0 }));
  const abrir = async (ventasPorRevisar: string[]) => {
    const computadora = await abrirComputadora(nube, TIENDA, { disco: 'grande' });
    return abrirCajaDePrueba(computadora, TIENDA, {
      ventasPorRevisar,
      yaSincronizo: true,
      ahora: () => HOY.getTime(),
    });
  };
  const ayer = await abrir([]);
  await lista(ayer.repo);
  await ayer.apagar();

  const hoy = await abrir(['v3', 'no se cobró']);
  const alAbrir = new Promise<string[]>((listo) => {
    hoy.repo.suscribir(
      () => !hoy.repo.leer().cargando && listo(hoy.repo.leer().datos.ventas.map((v) => v.id)),
    );
  });
  expect(await alAbrir).toEqual(['v3']);
  expect(hoy.repo.leer().datos.productos).toHaveLength(1600);
  await lista(hoy.repo);
  expect(hoy.repo.leer().datos.ventas).toHaveLength(30);
  await hoy.apagar();
  await nube.cerrar();
});
