/*
 * Plants malformed records in the cloud before a till starts, then shows that it still opens,
 * sells and draws its sections. The bad data goes in straight through the simulated cloud, past
 * the program, so it is already waiting when the till loads the shop. Afterwards a damaged record
 * must still be there as written.
 */
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { irASeccion } from '../ayudas/teclado.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO, venderRefresco } from '../ayudas/tienda.ts';

prueba(
  'con registros que nadie puede leer, la caja abre, cobra y enseña todo lo demás',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos: [REFRESCO] });
    const danados = {
      'ventas/sinHora': { id: 'sinHora', total: 10, lineas: [], pagos: [] },
      'promociones/otraCosa': { id: 'otraCosa', compra: 'x' },
      'clientes/sinLibreta': { id: 'sinLibreta', nombre: 'Rosa', deuda: 5, movimientos: 'x' },
      'solicitudes/vacia': { id: 'vacia' },
    };
    for (const [donde, datos] of Object.entries(danados)) nube.escribir(`${ruta}/${donde}`, datos);
    const caja = await abrirCaja({ banco: '' });
    await abrirTurno(caja);
    await venderRefresco(caja);
    // Two is the damaged `sinHora` sale plus the one just rung up, so the new sale got in and the
    // unreadable one was not deleted.
    await expect.poll(() => nube.leerTodos(`${ruta}/ventas`).length, { timeout: 20_000 }).toBe(2);
    for (const seccion of [
      'resumen',
      'fiado',
      'inventario',
      'abastecimiento',
      'flujo-caja',
      'reportes',
    ] as const) {
      await irASeccion(caja.pagina, seccion);
      await caja.pagina.locator(`.page[data-pagina="${seccion}"]`).waitFor();
    }
    expect(nube.leer(`${ruta}/promociones/otraCosa`)).toMatchObject({ compra: 'x' });
  },
);
