import type { Page } from 'playwright-core';
import { prueba } from '../ayudas/prueba.ts';

const REFRESCO = '7501055310241';

const boton = (pagina: Page, name: string | RegExp) => pagina.getByRole('button', { name });

async function armarDosHojas(pagina: Page): Promise<void> {
  await boton(pagina, 'Reportes').click();
  await boton(pagina, 'Exportar a PDF').click();
  await pagina.getByRole('tab', { name: 'Exportación avanzada' }).click();
  for (const seccion of ['Ventas', 'Gastos']) {
    await pagina.getByRole('button', { name: seccion, exact: true }).click();
    await boton(pagina, 'Cifras').click();
    await boton(pagina, 'Agregar al PDF').click();
    await pagina.locator('.taller-barra').getByRole('button', { name: 'Exportación avanzada' }).click();
  }
}

/** Lo que se abre, lo que se toca a un lado sin cerrarlo antes, y lo que tiene que aparecer. */
const CASOS: [string, (pagina: Page) => Promise<void>, (pagina: Page) => Promise<void>, string][] = [
  [
    'la ayuda del mostrador',
    (pagina) => boton(pagina, 'Ayuda').click(),
    async (pagina) => {
      await boton(pagina, 'Agregar uno').click();
      await boton(pagina, /^Cobrar/).click();
    },
    'Paga con',
  ],
  [
    'el nombre de una hoja que se está cambiando',
    async (pagina) => {
      await armarDosHojas(pagina);
      await boton(pagina, 'Opciones').first().click();
      await pagina.getByText('Cambiar el nombre').click();
    },
    (pagina) => boton(pagina, 'Opciones').last().click(),
    'Cambiar el nombre',
  ],
];

prueba.for(CASOS)('%s no estorba a lo de al lado', async ([, abrirlo, tocar, aparece], { abrir }) => {
  const caja = await abrir({ banco: 'abierta' });
  const { pagina } = caja;
  await pagina.keyboard.press('1');
  await pagina.getByLabel('Buscar producto').waitFor();
  await caja.escanear(REFRESCO);
  await abrirlo(pagina);
  await tocar(pagina);
  await pagina.getByText(aparece).waitFor();
});
