/*
 * Plays out the life of staff accounts on two tills at once, the owner's and the employee's. The
 * first test is one continuous story, from protecting the shop to removing an access, so its steps
 * depend on the state left by the earlier ones. The second begins with a shop already protected
 * and covers the password sent by mail, the owner's activity list and the change of shop key. Many
 * actions on one till are checked on the other's screen, with no restart in between.
 */
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor, contestar, darEnter } from '../ayudas/teclado.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';
import { aceptarDocumentos, protegerTienda } from '../marco/ayudas.ts';

prueba(
  'el dueño protege su caja, da un acceso, desactiva una computadora y quita el acceso',
  async ({ abrirTienda }) => {
    const { abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
    const deLupita = await abrirCaja();
    const { pagina } = deLupita;
    await aceptarDocumentos(pagina);
    // Photos are optional: without TARVI_FOTOS this returns undefined, awaiting it does nothing,
    // and the test runs the same.
    const foto = (nombre: string) =>
      process.env.TARVI_FOTOS ? deLupita.foto(`${process.env.TARVI_FOTOS}/${nombre}.png`) : undefined;

    await pagina.getByRole('button', { name: 'Empleados', exact: true }).click();
    // Su nombre y su correo ya están: con Enter se llega a lo que falta.
    await conCursor(pagina.getByLabel('Tu nombre'));
    await contestar(pagina);
    await conCursor(pagina.getByLabel('Tu contraseña'));
    // The second entry differs in its last digit to provoke the mismatch; only the repeat field is
    // then corrected, so the first must have kept its value.
    await deLupita.teclear('20301010', '20301011');
    await pagina.getByText('Las dos contraseñas no son iguales.').waitFor();
    await foto('proteger');
    await pagina.getByLabel('Repítela').fill('20301010');
    await contestar(pagina);

    await pagina.getByRole('button', { name: 'Crear nuevo acceso' }).click();
    await deLupita.teclear('Beto Ramírez');
    const beto = pagina.getByRole('dialog', { name: 'Crear nuevo acceso' });
    await beto.getByText('Ahora dale su contraseña').waitFor();
    await foto('creado');
    await beto.getByLabel('Contraseña', { exact: true }).fill('4455');
    await beto.getByLabel('Repítela').fill('4455');
    await contestar(pagina);
    await beto.waitFor({ state: 'detached' });

    // A null name leaves the new till unnamed, so that a name can be typed on it after Beto signs
    // in.
    const deBeto = await abrirCaja({ nombre: null });
    await aceptarDocumentos(deBeto.pagina);
    await deBeto.pagina.getByLabel('Tu contraseña').waitFor();
    await deBeto.teclear('4455');
    await deBeto.pagina
      .getByText('se inició el punto de venta La Esquina en un segundo dispositivo')
      .waitFor();
    await foto('nueva');
    // El producto que ya trae en la mano no le pone nombre.
    await deBeto.escanear('7501055310241');
    await deBeto.teclear('Caja de la entrada');
    await deBeto.pagina.getByRole('button', { name: /^Mi cuenta/ }).click();
    await deBeto.pagina.getByText('Empleado · sin correo').waitFor();
    // A locator is evaluated at each use, so this one finds nothing now and, after the owner
    // grants more permissions, the same variable waits for the button to appear.
    const configuracion = deBeto.pagina.getByRole('button', { name: 'Configuración', exact: true });
    expect(await configuracion.count()).toBe(0);

    await pagina.getByRole('button', { name: /Beto Ramírez/ }).click();
    await pagina.getByText('sigue dentro').waitFor();
    await foto('ficha');
    await pagina.getByRole('button', { name: 'Permisos', exact: true }).click();
    await pagina.getByRole('radio', { name: /Encargado: control total/ }).click();
    await foto('permisos');
    await pagina.getByRole('button', { name: 'Guardar permisos' }).click();
    // Vale desde su siguiente acción, sin volver a entrar.
    await configuracion.waitFor();

    await pagina.keyboard.press('Escape');
    await pagina.getByRole('button', { name: 'Más sucursales', exact: true }).click();
    await pagina.getByRole('button', { name: 'Mostrar' }).click();
    // Filtering by the name typed on Beto's till also confirms that the name reached the owner's
    // list.
    const entrada = pagina.getByRole('article').filter({ hasText: 'Caja de la entrada' });
    await entrada.getByRole('button', { name: 'Mandar mensaje' }).click();
    await deLupita.teclear('Cierra a las 9');
    await pagina.keyboard.press('Tab');
    await pagina.getByRole('button', { name: 'Mandar mensaje' }).last().click();
    await deBeto.pagina.getByRole('button', { name: 'Entendido' }).click();
    // The receipt carries two facts, that the message was acknowledged and by whom, and it can
    // appear only after Entendido is pressed on the other till.
    await entrada.getByText('Leyó tu mensaje (Beto Ramírez)').waitFor();
    await foto('sucursales');
    await entrada.getByRole('button', { name: 'Desactivar' }).click();
    await pagina.getByRole('button', { name: 'Sí, desactivarla' }).click();
    await deBeto.pagina.getByText('Esta computadora está desactivada').waitFor();
    if (process.env.TARVI_FOTOS) await deBeto.foto(`${process.env.TARVI_FOTOS}/desactivada.png`);
    // Ni escaneando ni con atajos se le hace nada a la tienda de abajo.
    await deBeto.escanear('7501055310241');
    await entrada.getByRole('button', { name: 'Volver a activar' }).click();
    await deBeto.pagina.getByText('Esta computadora está desactivada').waitFor({ state: 'detached' });

    await pagina.getByRole('button', { name: 'Empleados', exact: true }).click();
    await pagina.getByRole('button', { name: /Beto Ramírez/ }).click();
    // Con una contraseña nueva, quien esté dentro con la de antes la tiene que escribir.
    await pagina.getByRole('button', { name: 'Cambiar su contraseña' }).click();
    const nueva = pagina.getByRole('dialog', { name: 'Contraseña de Beto Ramírez' });
    await nueva.getByLabel('Contraseña', { exact: true }).fill('5566');
    await nueva.getByLabel('Repítela').fill('5566');
    await contestar(pagina);
    await deBeto.pagina.getByText('La contraseña de Beto Ramírez cambió.').waitFor();
    if (process.env.TARVI_FOTOS) await deBeto.foto(`${process.env.TARVI_FOTOS}/cambiada.png`);
    await deBeto.teclear('5566');
    // The field going away shows that 5566 was accepted, so its return below comes from removing
    // the access.
    await deBeto.pagina.getByLabel('Tu contraseña').waitFor({ state: 'detached' });
    await pagina.getByRole('button', { name: 'Quitar acceso' }).click();
    await pagina.getByRole('button', { name: 'Sí, quitarle el acceso' }).click();
    await deBeto.pagina.getByLabel('Tu contraseña').waitFor();
    await pagina.getByRole('button', { name: 'Cerrar', exact: true }).last().click();
    await pagina.getByText('Sin acceso', { exact: true }).waitFor();
    await foto('personas');
  },
);

prueba(
  'quien recibe su contraseña por correo pone la suya, y el dueño sabe qué hizo en la caja',
  async ({ abrirTienda }) => {
    const { nube, tiendaId, llave, abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
    // Protecting the shop straight through the cloud skips the setup steps that the first test
    // already walks through, and leaves a known owner password.
    await protegerTienda(nube, tiendaId, '20301010');
    const deLupita = await abrirCaja();
    const { pagina } = deLupita;
    await aceptarDocumentos(pagina);
    await pagina.getByLabel('Tu contraseña').waitFor();
    await deLupita.teclear('20301010');
    await pagina.getByRole('button', { name: 'Empleados', exact: true }).click();
    await pagina.getByRole('button', { name: 'Crear nuevo acceso' }).click();
    await pagina.getByLabel('Correo (opcional)').fill('rocio@correo.mx');
    await pagina.getByLabel('Nombre del empleado').fill('Rocío Domínguez');
    await contestar(pagina);
    await pagina.getByRole('button', { name: /Mandarla a su correo/ }).click();
    await pagina.getByRole('button', { name: 'Enviar contraseña' }).click();
    await pagina.getByText('la contraseña va en camino a').waitFor();
    await pagina.getByRole('button', { name: 'Terminar' }).click();

    const deRocio = await abrirCaja({ nombre: 'Caja de la entrada' });
    await aceptarDocumentos(deRocio.pagina);
    await deRocio.pagina.getByLabel('Tu contraseña').waitFor();
    // The test cannot know the temporary password beforehand, so it takes it from the mail
    // captured by the simulated cloud, looking up Rocío's address among the messages.
    const temporal = nube.correos.find(({ para }) => para === 'rocio@correo.mx')?.oculto?.texto ?? '';
    await deRocio.teclear(temporal);
    await deRocio.pagina.getByText('Pon tu propia contraseña').waitFor();
    // Choosing her own password comes between the mailed one and the till; it is typed twice, and
    // only then is the shift opened.
    await deRocio.teclear('7788', '7788');
    await deRocio.pagina.getByRole('button', { name: 'Abrir caja' }).click();
    await deRocio.pagina.getByLabel('Fondo inicial').waitFor();
    await deRocio.teclear('250');

    await pagina.getByRole('tab', { name: 'Hoy' }).click();
    await pagina.getByText('Rocío Domínguez abrió la caja · $250.00 · de fondo').waitFor();
    // Polled because the mail may arrive some time after the shift opens. Each message is
    // flattened to `recipient: subject`, so one string checks both who was told and about what.
    await expect
      .poll(() => nube.correos.map(({ para, asunto }) => `${para}: ${asunto}`))
      .toContain('lupita@tienda.mx: Rocío Domínguez abrió la caja · La Esquina');

    // Con la llave de antes ya nadie abre la tienda en otra computadora.
    await pagina.getByRole('button', { name: 'Más sucursales', exact: true }).click();
    await pagina.getByRole('button', { name: 'Cambiar llave' }).click();
    await deLupita.teclear('cambiar');
    await darEnter(pagina.getByRole('button', { name: 'Cambiar llave' }).last());
    await pagina.getByText('La anterior ya no sirve').waitFor();
    const nueva = await pagina.getByRole('status', { name: 'Llave de la tienda' }).textContent();
    expect(nueva).toMatch(/^TRV-/);
    // Old and new keys can share the `TRV-` prefix, so it takes the comparison with the old one to
    // prove that the key changed.
    expect(nueva).not.toBe(llave);
  },
);
