import { rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import type { Programa } from '../ayudas/programa.ts';
import { compartir } from './compartidas.ts';
import { cuadroMasLargo } from './cuadroMasLargo.ts';
import { tareasAlHacer } from './tareasLargas.ts';

/** Una fila de lo que pasa al ver la hoja de un mes con todo lo que puede llevar. */
export const alComponer = compartir(async ({ programa }) => {
  await pedirElMes(programa, 'Ver cómo sale la hoja');
  let hoja = 0;
  let tareas = { largas: 0, mayor: 0 };
  const cuadro = await cuadroMasLargo(programa, async () => {
    tareas = await tareasAlHacer(programa, async () => {
      hoja = await verLaHoja(programa);
    });
  });
  await cerrar(programa, 'Así sale la hoja', 'Exportar a PDF');
  return { hoja, cuadro, ...tareas };
});

/** Cuánto tarda en verse la primera página. Termina cuando ya está completa. */
async function verLaHoja({ pagina }: Programa): Promise<number> {
  const inicio = performance.now();
  await apretar(pagina);
  // Se pregunta desde la ventana: entrar a la hoja a buscar algo también la trabaría.
  const llegar = (completa: boolean) =>
    pagina.waitForFunction((toda) => {
      const hoja = document.querySelector<HTMLIFrameElement>('.hoja-caja iframe')?.contentDocument;
      return hoja?.querySelector('.panel-tit') && (!toda || hoja.readyState === 'complete');
    }, completa);
  await llegar(false);
  const tardo = performance.now() - inicio;
  await llegar(true);
  return tardo;
}

/** Cuánto tarda en estar guardado en un archivo. */
export async function guardarReporteDelMes(programa: Programa): Promise<number> {
  const { pagina } = programa;
  await pedirElMes(programa, 'Guardar PDF');
  const archivo = join(programa.datos, 'reporte-del-banco.pdf');
  programa.responderDialogo(archivo);
  const inicio = performance.now();
  await apretar(pagina);
  await pagina.waitForFunction(
    () => document.querySelector('.exp-estado')?.textContent?.startsWith('Reporte guardado en'),
    null,
    { timeout: 120_000 },
  );
  const tardo = performance.now() - inicio;
  rmSync(archivo);
  await cerrar(programa, 'Exportar a PDF');
  return tardo;
}

/** Deja el ratón sobre ese botón: buscarlo por su nombre traba la página, y no es parte de lo que se mide. */
async function pedirElMes({ pagina }: Programa, boton: string): Promise<void> {
  await pagina.locator('.rail [data-modulo="reportes"]').click();
  await pagina.getByRole('button', { name: 'Exportar a PDF' }).click();
  await pagina.getByRole('tab', { name: 'Exportación común' }).click();
  await pagina.getByText('Los últimos 30 días').first().click();
  await pagina.getByRole('button', { name: 'Marcar todo' }).click();
  await pagina.getByRole('button', { name: boton }).hover();
  // Las ventas de esos días llegan antes de componer: traerlas se mide aparte.
  await pagina.waitForTimeout(3000);
}

async function apretar({ mouse }: Page): Promise<void> {
  await mouse.down();
  await mouse.up();
}

async function cerrar({ pagina }: Programa, ...encima: string[]): Promise<void> {
  for (const name of encima) {
    await pagina.keyboard.press('Escape');
    await pagina.getByRole('dialog', { name }).waitFor({ state: 'detached' });
  }
}
