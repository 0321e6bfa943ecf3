import { expect } from 'vitest';
import { vincular } from '../ayudas/nube.ts';
import { prueba } from '../ayudas/prueba.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';
import { aceptarDocumentos, protegerTienda } from './ayudas.ts';

prueba(
  'a una tienda con contraseñas se entra con la suya, con y sin internet',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta } = await abrirTienda({ config: LA_ESQUINA });
    const tiendaId = ruta.split('/')[1]!;
    await protegerTienda(nube, tiendaId, '20301010');
    const programa = await abrir({ nube });
    const { pagina } = programa;
    await vincular(programa, nube, tiendaId);
    await aceptarDocumentos(pagina);

    const campo = pagina.getByLabel('Tu contraseña');
    await campo.waitFor();
    // Un producto escaneado aquí no gasta un intento.
    await programa.escanear('7501055310241');
    await programa.teclear('20301011');
    await pagina.getByRole('alert').filter({ hasText: 'Te quedan 4 intentos' }).waitFor();
    await programa.teclear('20301010');
    await campo.waitFor({ state: 'detached' });

    // Con la sesión abierta la ventana no se cierra, y dice por qué.
    const sesiones = () => nube.leerTodos<{ salida: Date | null }>(`${ruta}/sesiones`);
    await expect.poll(sesiones).toMatchObject([{ salida: null }]);
    await pagina.getByRole('button', { name: 'Cerrar', exact: true }).click();
    const cerrarSesion = pagina.getByRole('alert').getByRole('button', { name: 'Cerrar sesión' });
    await cerrarSesion.click();
    await expect.poll(sesiones).toMatchObject([{ salida: expect.any(Date) }]);

    await nube.servicio.cerrar();
    await campo.waitFor();
    await programa.teclear('20301010');
    await pagina.getByText('Entraste sin internet').waitFor();
    await pagina.getByRole('button', { name: 'Cerrar la sesión de Lupita Morales' }).click();
    await campo.waitFor();
    const cerrar = pagina.getByRole('button', { name: 'Cerrar', exact: true });
    expect(await programa.finalizar(() => cerrar.click())).toBe(0);
  },
);
