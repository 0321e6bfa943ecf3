/*
 * Makes a cut that does not balance while another till of the same shop is offline, and expects
 * the notice that late sales may explain it. Both tills share one simulated cloud; the second
 * never sells anything, so the notice has to rest on its absence alone.
 */
import { expect } from 'vitest';
import type { Dispositivo } from '../../src/base/tipos/accesos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { apretar, llenar } from '../ayudas/teclado.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO } from '../ayudas/tienda.ts';

prueba(
  'a un corte que no cuadra le puede faltar lo de otra caja sin internet, aunque todavía no se sepa de ninguna venta suya',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos: [REFRESCO] });
    const mostrador = await abrirCaja({ banco: '' });
    const { pagina } = mostrador;
    await abrirTurno(mostrador);
    const trastienda = await abrirCaja({ banco: '', nombre: 'Trastienda' });
    const vistas = () => nube.leerTodos<Dispositivo>(`${ruta}/dispositivos`).filter(({ visto }) => visto);
    // The wait comes before the connection drops so that the cloud already holds a `visto` mark
    // for both devices; otherwise the second till could go offline unregistered.
    await expect.poll(vistas).toHaveLength(2);
    await trastienda.cortarInternet();

    await pagina.keyboard.press('F7');
    await apretar(pagina, 'Hacer corte');
    await apretar(pagina, 'Corte rápido');
    await llenar(mostrador, 'Efectivo contado en el cajón', '270');
    await apretar(pagina, 'Cerrar la caja con $270.00');
    await pagina.getByText('Si una caja vendió sin internet, espera a que lleguen sus ventas').waitFor();
  },
);
