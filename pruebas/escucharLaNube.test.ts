import { expect } from 'vitest';
import { PRODUCTOS_DEMO } from '../src/reglas/demo/catalogo.datos.ts';
import type { ValorTienda } from '../src/state/tienda/tienda.ts';
import { tomarPase } from './ayudas/nube.ts';
import type { Programa } from './ayudas/programa.ts';
import { prueba } from './ayudas/prueba.ts';

declare const tiendaDelBanco: () => ValorTienda | null;

const producto = (id: string) => ({ ...PRODUCTOS_DEMO[0]!, id });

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

    await caja.pagina.workers()[0]!.evaluate(() => {
      IDBObjectStore.prototype.put = () => {
        throw new TypeError('se dañó la copia');
      };
    });
    nube.borrar(`${ruta}/productos/pan`);
    nube.escribir(`${ruta}/productos/sal`, producto('sal'));
    await esperarProductos(caja, 'agua', 'sal');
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
    nube.escribir(`tiendas/${otra}/productos/pan`, producto('pan'));
    const caja = await abrirCaja({ banco: '' });
    await esperarProductos(caja, 'agua');

    // Se renueva cinco minutos antes: a los pocos segundos de abrir.
    const pase = await caja.pagina.evaluate(tomarPase, Date.now() + 305_000);
    nube.vincular(pase!.uid, otra);
    await caja.pagina.reload();
    await esperarProductos(caja, 'pan');
  },
);
