import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { abrirTurno, LA_ESQUINA, REFRESCO, venderRefresco } from '../ayudas/tienda.ts';

prueba(
  'después de una venta que la nube no aceptó, la siguiente empieza de cero, y al final entran las dos',
  async ({ abrirTienda }) => {
    const { nube, ruta, abrirCaja } = await abrirTienda({ config: LA_ESQUINA, productos: [REFRESCO] });
    const caja = await abrirCaja({ banco: '' });
    await abrirTurno(caja);

    nube.permitir(({ escribe, ruta: cual }) => !(escribe && cual.includes('/ventas/')));
    await venderRefresco(caja);
    // La tienda sigue abierta: la que no entró espera en el diario, y no regresa al ticket.
    await venderRefresco(caja);
    nube.permitir();
    const total = REFRESCO.precio;
    // Lo negado se vuelve a mandar cada medio minuto.
    const enLaNube = expect.poll(() => nube.leerTodos(`${ruta}/ventas`), { timeout: 60_000 });
    await enLaNube.toMatchObject([{ total }, { total }]);
  },
);
