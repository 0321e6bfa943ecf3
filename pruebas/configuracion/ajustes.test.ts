/*
 * Drives the settings screen through its search box from four sides: reaching the searchable
 * settings, editing by keyboard, saving with the assistant open, and sharing between tills. Three
 * of the tests shrink the window to 1000 by 667, where the save bar and scrolling compete with the
 * controls for room. Settings of the shop travel through the cloud once saved, while the tone has
 * to stay with the data folder of one computer.
 */
import { expect } from 'vitest';
import { AJUSTES_BUSCABLES } from '../../src/reglas/configuracion/ajustesBuscables.datos.ts';
import { carpetaPasajera } from '../ayudas/carpeta.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';
import { conCursor, enfocado } from '../ayudas/teclado.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';
import { aceptarDocumentos } from '../marco/ayudas.ts';

/** Los de las versiones están en el programa instalado; el del ticket, con una ticketera en uso. */
const SOLO_A_VECES = new Set(['Versión nueva', 'Historial de cambios', 'Imprimir el ticket al cobrar']);

/** Solo está al desarrollar sin aparatos, y se ve si ya contestaron. */
const DE_DESARROLLO = 'Peso en la báscula simulada';

prueba(
  'cada ajuste de la pantalla se encuentra por su nombre, y se llega a su control',
  async ({ abrirTienda }) => {
    const { abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
    const caja = await abrirCaja();
    const { pagina } = caja;
    await aceptarDocumentos(pagina);
    await caja.medir(1000, 667);
    await pagina.getByRole('button', { name: 'Configuración', exact: true }).click();
    const buscador = pagina.getByPlaceholder('Buscar un ajuste…');
    const perdidos: string[] = [];
    // Gathers the anchors of the settings seen along the way, so the catalogue can be checked in
    // the opposite direction: a control on screen that no search entry names is also a failure.
    const enPantalla = new Set<string>();
    for (const { t } of AJUSTES_BUSCABLES) {
      if (SOLO_A_VECES.has(t)) continue;
      await buscador.fill(t);
      await pagina
        .locator('.cfg-resultado')
        .filter({ has: pagina.getByText(t, { exact: true }) })
        .first()
        .click();
      // Arrival means focus inside the setting when it has an enabled input or button; with none
      // to focus, the `es-alumbrado` highlight is enough. After three seconds the rejection
      // becomes null, so one lost setting is recorded and the loop goes on.
      const llego = await pagina
        .waitForFunction(
          (ancla) => {
            const ajuste = document.querySelector(`[data-ancla="${CSS.escape(ancla)}"]`);
            const control = ajuste?.querySelector('.ajuste-control :is(input, button):enabled');
            return control ? ajuste?.contains(document.activeElement) : ajuste?.matches('.es-alumbrado');
          },
          `ajuste:${t}`,
          { timeout: 3_000 },
        )
        .catch(() => null);
      // A positive `scrollY` means the whole window scrolled, not an inner panel, which would
      // carry the title bar out of view; that counts as lost even if the control was reached.
      const seFueLaBarraDeTitulo = await pagina.evaluate(() => scrollY > 0);
      if (!llego || seFueLaBarraDeTitulo) perdidos.push(t);
      const estos = await pagina
        .locator(
          '.ajuste[data-ancla]:has(.ajuste-control :is(input, select, [role=switch], .sel-btn, .mv-pestana))',
        )
        .evaluateAll((ajustes) => ajustes.map((ajuste) => (ajuste as HTMLElement).dataset.ancla!));
      for (const ancla of estos) enPantalla.add(ancla.replace('ajuste:', ''));
    }
    expect(perdidos).toEqual([]);
    const buscables = new Set([DE_DESARROLLO, ...AJUSTES_BUSCABLES.map(({ t }) => t)]);
    expect([...enPantalla].filter((titulo) => !buscables.has(titulo))).toEqual([]);
  },
);

prueba(
  'sin ratón se cambia un ajuste, se guarda y se sigue: la barra no tapa el cursor ni se lo lleva',
  async ({ abrir }) => {
    const caja = await abrir({ banco: 'abierta' });
    const { pagina } = caja;
    await caja.medir(1000, 667);
    await pagina.getByRole('button', { name: 'Configuración', exact: true }).click();
    await pagina.getByPlaceholder('Buscar un ajuste…').fill('Tu margen objetivo');
    await pagina.keyboard.press('Enter');
    const margen = pagina.getByLabel('Tu margen objetivo', { exact: true });
    await conCursor(margen);
    // 370 is out of range for this margin and must have become 95 by the time the tab walk ends,
    // before anything is saved.
    await caja.teclear('370');
    const barra = pagina.locator('.cfg-por-guardar');
    await barra.waitFor();

    const tapados: string[] = [];
    let foco = '';
    // The loop ends only when focus reaches 'Descartar', so that button must stay within reach of
    // the Tab key from the margin field.
    while (foco !== 'Descartar') {
      await pagina.keyboard.press('Tab');
      foco = await enfocado(pagina);
      // Focus counts as covered when its lower edge falls below the top of the bar: a control
      // ending at 610 with a bar starting at 600, for instance. The bar's own buttons are
      // excluded, since they are part of it.
      const tapado = await barra.evaluate((suya) => {
        const [cursor, tope] = [
          document.activeElement!.getBoundingClientRect(),
          suya.getBoundingClientRect().top,
        ];
        return !suya.contains(document.activeElement) && cursor.bottom > tope;
      });
      if (tapado) tapados.push(foco);
    }
    expect(tapados).toEqual([]);
    // Lo que no puede ser se ajusta a la vista, no al guardar.
    expect(await margen.inputValue()).toBe('95');
    await pagina.keyboard.press('Tab');
    await pagina.keyboard.press('Enter');
    await pagina.getByText('Ajuste guardado').waitFor();
    // After saving, the cursor must be on the `cfg-inventario` element instead of being lost with
    // the button that had it.
    await conCursor(pagina.locator('[data-guia="cfg-inventario"]'));
  },
);

prueba('con el asistente abierto los cambios también se pueden guardar', async ({ abrirTienda }) => {
  const { abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
  const caja = await abrirCaja({ banco: 'chat' });
  const { pagina } = caja;
  await caja.medir(1000, 667);
  await pagina.getByRole('button', { name: 'Configuración', exact: true }).click();
  await pagina.getByPlaceholder('Buscar un ajuste…').fill('Tu margen objetivo');
  await pagina.keyboard.press('Enter');
  await conCursor(pagina.getByLabel('Tu margen objetivo', { exact: true }));
  await caja.teclear('37');
  await pagina.locator('.chat-boton').click();
  await pagina.getByRole('dialog', { name: 'Asistente de Tarvi' }).waitFor();
  // The click needs the button itself to be able to receive it, so this step also proves that the
  // open assistant does not cover the save bar.
  await pagina.getByRole('button', { name: 'Guardar cambios' }).click();
  await pagina.getByText('Ajuste guardado').waitFor();
});

prueba(
  'los ajustes de la tienda llegan a las dos cajas y los de esta computadora se quedan en ella',
  async ({ abrir, abrirTienda }) => {
    // Keeping the folder in a variable lets the till be reopened later with the same local data,
    // which is where the chosen tone has to survive.
    const datos = carpetaPasajera();
    const { nube, abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
    const [una, otra] = [await abrirCaja({ datos }), await abrirCaja({ nombre: 'Caja 2' })];
    const abrirAjuste = async ({ pagina }: Programa, titulo: string) => {
      const configuracion = pagina.getByRole('button', { name: 'Configuración', exact: true });
      if ((await configuracion.getAttribute('aria-current')) === null) await configuracion.click();
      await pagina.getByPlaceholder('Buscar un ajuste…').fill(titulo);
      await pagina.keyboard.press('Enter');
      const ajuste = pagina.locator(`[data-ancla="ajuste:${titulo}"]`);
      await ajuste.waitFor();
      return ajuste;
    };
    for (const caja of [una, otra]) await aceptarDocumentos(caja.pagina);

    const margen = (await abrirAjuste(una, 'Tu margen objetivo')).getByRole('spinbutton');
    await margen.fill('37');
    await una.pagina.getByRole('button', { name: 'Guardar cambios' }).click();
    await una.pagina.getByText('Ajuste guardado').waitFor();
    await (await abrirAjuste(una, 'Tono')).getByText('Claro', { exact: true }).click();

    const enLaOtra = (await abrirAjuste(otra, 'Tu margen objetivo')).getByRole('spinbutton');
    await expect.poll(() => enLaOtra.inputValue()).toBe('37');
    // The tones are compared through the computed `--tx` property, so the check looks at what the
    // page really applies and not at which option is selected.
    const tono = ({ pagina }: Programa) =>
      pagina.evaluate(() => getComputedStyle(document.documentElement).getPropertyValue('--tx'));
    expect(await tono(una)).not.toBe(await tono(otra));

    // Read before the kill, because the page cannot be queried afterwards.
    const elegido = await tono(una);
    await una.matar();
    const deVuelta = await abrir({ datos, nube });
    await expect.poll(() => tono(deVuelta)).toBe(elegido);
    const alVolver = (await abrirAjuste(deVuelta, 'Tu margen objetivo')).getByRole('spinbutton');
    expect(await alVolver.inputValue()).toBe('37');
  },
);
