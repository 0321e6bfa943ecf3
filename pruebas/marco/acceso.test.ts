/*
 * Follows the password screen through its whole life: a wrong and a right entry, closing the
 * session, and entering once the cloud is gone. Both tests protect the shop in the cloud before
 * anyone types a password, and later shut the cloud service down to work offline. The second also
 * keeps one data folder across two runs of the program, which is how a password changed before the
 * power cut can still be known after it.
 */
import { expect } from 'vitest';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import { vincular } from '../ayudas/nube.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor } from '../ayudas/teclado.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';
import { aceptarDocumentos, agregarEmpleado, protegerTienda } from './ayudas.ts';

prueba(
  'a una tienda con contraseñas se entra con la suya, con y sin internet',
  async ({ abrir, abrirTienda }) => {
    const { nube, ruta } = await abrirTienda({ config: LA_ESQUINA });
    // The id is the second part of the path, between the first slash and the next.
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
    // Differs from the right one only in its last digit. The message must say 4 left after this
    // single mistake; a scan counted as an attempt would have lowered it further.
    await programa.teclear('20301011');
    await pagina.getByRole('alert').filter({ hasText: 'Te quedan 4 intentos' }).waitFor();
    await programa.teclear('20301010');
    await campo.waitFor({ state: 'detached' });

    // Con la sesión abierta la ventana no se cierra, y dice por qué.
    const sesiones = () => nube.leerTodos<{ salida: Date | null }>(`${ruta}/sesiones`);
    // The list has to match in length too, so this also requires that there be a single session. A
    // null salida means that it is still open.
    await expect.poll(sesiones).toMatchObject([{ salida: null }]);
    // Exact, because Cerrar is also part of Cerrar sesión.
    await pagina.getByRole('button', { name: 'Cerrar', exact: true }).click();
    const cerrarSesion = pagina.getByRole('alert').getByRole('button', { name: 'Cerrar sesión' });
    await cerrarSesion.click();
    await expect.poll(sesiones).toMatchObject([{ salida: expect.any(Date) }]);

    // From here on there is no cloud. The same password was accepted online earlier in this run,
    // and now it has to be enough by itself.
    await nube.servicio.cerrar();
    await campo.waitFor();
    await programa.teclear('20301010');
    await pagina.getByText('Entraste sin internet').waitFor();
    await pagina.getByRole('button', { name: 'Cerrar la sesión de Lupita Morales' }).click();
    await campo.waitFor();
    const cerrar = pagina.getByRole('button', { name: 'Cerrar', exact: true });
    // With no session open the same button does end the program, and it has to exit with 0.
    expect(await programa.finalizar(() => cerrar.click())).toBe(0);
  },
);

prueba(
  'después de un apagón, y sin internet, se entra con la contraseña que se acaba de poner',
  async ({ abrir, abrirTienda }) => {
    const { nube, tiendaId, abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
    // The owner's session is kept because adding an employee requires it.
    const sesion = await protegerTienda(nube, tiendaId, '20301010');
    await agregarEmpleado(nube, tiendaId, { sesion, nombre: 'Beto Ramírez', contrasena: '4455' });
    const datos = carpetaPasajera();
    const caja = await abrirCaja({ datos });
    const { pagina } = caja;
    await aceptarDocumentos(pagina);
    await pagina.getByLabel('Tu contraseña').waitFor();
    await caja.teclear('4455');
    await pagina.getByRole('button', { name: /^Mi cuenta/ }).click();
    await pagina.getByRole('button', { name: 'Cambiar mi contraseña' }).click();
    await conCursor(pagina.getByLabel('Contraseña actual'));
    // The current password, then the new one twice.
    await caja.teclear('4455', '7788', '7788');
    await pagina.getByText('Contraseña cambiada').waitFor();
    await pagina.waitForTimeout(1000); // lo que tarda el disco, no el minuto que espera el navegador
    await caja.cortarLaLuz();
    await nube.servicio.cerrar();

    // Same folder as before the cut, with the service already closed: only what reached the disk
    // can decide who enters.
    const otraVez = await abrir({ datos, nube });
    await otraVez.pagina.getByLabel('Tu contraseña').waitFor();
    // The old password is tried first, since entering with the new one would not show that the old
    // one stopped working.
    await otraVez.teclear('4455');
    await otraVez.pagina.getByRole('alert').filter({ hasText: 'Te quedan 4 intentos' }).waitFor();
    await otraVez.teclear('7788');
    await otraVez.pagina.getByText('Entraste sin internet').waitFor();
  },
);
