/*
 * Follows out-of-stock products from the cloud to two tills, reading the pending count on the
 * Abastecimiento button. One till loses its connection, misses a change and catches up on
 * reconnecting; the other reloads after the cloud has shut down and must work from what it stored.
 */
import { expect } from 'vitest';
import { contarCon } from '../src/base/texto.ts';
import { PRODUCTOS_DEMO } from '../src/reglas/demo/catalogo.datos.ts';
import type { Programa } from './ayudas/programa.ts';
import { prueba } from './ayudas/prueba.ts';

const [refresco, agua] = PRODUCTOS_DEMO.map((producto) => ({ ...producto, stock: 0 }));

const esperarPorSurtir = ({ pagina }: Programa, cuantos: number) =>
  pagina
    .getByRole('button', { name: `Abastecimiento, ${contarCon(cuantos, 'pendiente')}`, exact: true })
    .waitFor();

prueba(
  'lo que se acaba en la tienda se ve en todas sus cajas, aunque se vaya el internet',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda();
    const cajas = await Promise.all([abrirCaja(), abrirCaja()]);
    nube.escribir(`${ruta}/productos/${refresco!.id}`, refresco!);
    for (const caja of cajas) await esperarPorSurtir(caja, 1);

    const [primera, segunda] = cajas;
    await primera.cortarInternet();
    nube.escribir(`${ruta}/productos/${agua!.id}`, agua!);
    await esperarPorSurtir(segunda, 2);
    // The second till already showing 2 proves that the change went out, so the 1 here comes from
    // being offline and not from a general delay.
    await esperarPorSurtir(primera, 1);
    await primera.volverInternet();
    await esperarPorSurtir(primera, 2);

    // Sin internet, lo guardado basta para abrir la tienda.
    await nube.servicio.cerrar();
    await segunda.pagina.reload();
    await esperarPorSurtir(segunda, 2);
    expect(segunda.terminado).toBe(false);
  },
);
