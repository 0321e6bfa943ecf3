import type { Programa } from '../ayudas/programa.ts';

/** Cuánto tarda en verse, como va a salir impreso, el reporte de un mes con todo lo que puede llevar. */
export async function verReporteDelMes({ pagina }: Programa): Promise<number> {
  const boton = (nombre: string) => pagina.getByRole('button', { name: nombre });
  await pagina.locator('.rail [data-modulo="reportes"]').click();
  await boton('Exportar a PDF').click();
  await pagina.getByRole('tab', { name: 'Exportación común' }).click();
  await pagina.getByText('Los últimos 30 días').first().click();
  await boton('Marcar todo').click();
  // Las ventas de esos días llegan antes de componer: traerlas se mide aparte.
  await pagina.waitForTimeout(3000);

  const inicio = performance.now();
  await boton('Ver cómo sale la hoja').click();
  await pagina.frameLocator('iframe[title="Vista de la hoja"]').getByText('Ventas y ganancia').waitFor();
  const tardo = performance.now() - inicio;
  for (const encima of ['Así sale la hoja', 'Exportar a PDF']) {
    await pagina.keyboard.press('Escape');
    await pagina.getByRole('dialog', { name: encima }).waitFor({ state: 'detached' });
  }
  return tardo;
}
