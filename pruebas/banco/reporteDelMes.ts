import { rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Programa } from '../ayudas/programa.ts';
import { compartir } from './compartidas.ts';
import { cuadroMasLargo } from './cuadroMasLargo.ts';
import { tareasAlHacer } from './tareasLargas.ts';

/** Una fila de lo que pasa al ver la hoja de un mes con todo lo que puede llevar. */
export const alComponer = compartir(async ({ programa }) => {
  await pedirElMes(programa);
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
  await pagina.getByRole('button', { name: 'Ver cómo sale la hoja' }).click();
  const hoja = pagina.frameLocator('iframe[title="Vista de la hoja"]');
  await hoja.locator('.panel-tit').first().waitFor();
  const tardo = performance.now() - inicio;
  // Buscar un texto entre miles de renglones trabaría la página que se mide: el estado se pregunta de una vez.
  await pagina.waitForFunction(
    () =>
      document.querySelector<HTMLIFrameElement>('.hoja-caja iframe')?.contentDocument?.readyState ===
      'complete',
  );
  return tardo;
}

/** Cuánto tarda en estar guardado en un archivo. */
export async function guardarReporteDelMes(programa: Programa): Promise<number> {
  const { pagina } = programa;
  await pedirElMes(programa);
  const archivo = join(programa.datos, 'reporte-del-banco.pdf');
  programa.responderDialogo(archivo);
  const inicio = performance.now();
  await pagina.getByRole('button', { name: 'Guardar PDF' }).click();
  await pagina.getByText('Reporte guardado en').waitFor({ timeout: 120_000 });
  const tardo = performance.now() - inicio;
  rmSync(archivo);
  await cerrar(programa, 'Exportar a PDF');
  return tardo;
}

async function pedirElMes({ pagina }: Programa): Promise<void> {
  await pagina.locator('.rail [data-modulo="reportes"]').click();
  await pagina.getByRole('button', { name: 'Exportar a PDF' }).click();
  await pagina.getByRole('tab', { name: 'Exportación común' }).click();
  await pagina.getByText('Los últimos 30 días').first().click();
  await pagina.getByRole('button', { name: 'Marcar todo' }).click();
  // Las ventas de esos días llegan antes de componer: traerlas se mide aparte.
  await pagina.waitForTimeout(3000);
}

async function cerrar({ pagina }: Programa, ...encima: string[]): Promise<void> {
  for (const name of encima) {
    await pagina.keyboard.press('Escape');
    await pagina.getByRole('dialog', { name }).waitFor({ state: 'detached' });
  }
}
