/*
 * Lets a till sell while offline, deactivates it from the cloud in the meantime, and checks that
 * the sale waits on that computer until it is activated again. The deactivation must be written
 * before the internet returns, or the sale could be sent first.
 */
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { apretar } from '../ayudas/teclado.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO, venderRefresco } from '../ayudas/tienda.ts';

prueba(
  'lo que vendió sin internet una computadora desactivada espera en ella hasta que se activa',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos: [REFRESCO] });
    const caja = await abrirCaja({ banco: '' });
    const { pagina } = caja;
    await abrirTurno(caja);
    const equipos = () => nube.leerTodos<{ computadora: string }>(`${ruta}/equipos`);
    // Waiting for this record matters because its `computadora` id is used below to find the
    // device to deactivate.
    await expect.poll(equipos).toHaveLength(1);

    await caja.cortarInternet();
    await venderRefresco(caja);
    await pagina.getByText('Venta cobrada').first().waitFor();

    const mia = `${ruta}/dispositivos/${equipos()[0]!.computadora}`;
    nube.escribir(mia, { nombre: 'Caja', desactivada: true, desactivadaPor: 'Lupita' });
    await caja.volverInternet();
    await pagina.getByText('Queda 1 venta por mandar a la nube').waitFor();
    if (process.env.TARVI_FOTOS) await caja.foto(`${process.env.TARVI_FOTOS}/desactivada-con-ventas.png`);
    // The pending notice appears first, so an empty list here means the sale was held back and not
    // that the till had yet to reconnect.
    expect(nube.leerTodos(`${ruta}/ventas`)).toEqual([]);
    await apretar(pagina, 'Volver a activarla');
    await expect.poll(() => nube.leerTodos(`${ruta}/ventas`)).toMatchObject([{ total: REFRESCO.precio }]);
  },
);
