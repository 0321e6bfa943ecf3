/*
 * Saves the same report twice through the app, once online and once after the connection is cut,
 * with the reading of the period ticked both times. Both saves go through one helper, so only the
 * file name and the network differ, and what gets compared is the text the app adds after the
 * path. The online save has to come first, because nothing here restores the connection.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect } from 'vitest';
import { prueba } from '../ayudas/prueba.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';
import { aceptarDocumentos } from '../marco/ayudas.ts';

prueba('el reporte lleva la lectura del asistente, y sin internet sale sin ella', async ({ abrirTienda }) => {
  const { abrirCaja } = await abrirTienda({ config: LA_ESQUINA });
  const caja = await abrirCaja();
  const { pagina } = caja;
  await aceptarDocumentos(pagina);
  await pagina.getByRole('button', { name: 'Reportes', exact: true }).click();
  await pagina.getByRole('button', { name: 'Exportar a PDF' }).click();
  await pagina.getByRole('checkbox', { name: /^Lectura del periodo/ }).click();

  // The answer to the save dialog is prepared before the click that opens it. The result is what
  // the status says beyond the path, so '' means the report was saved with nothing to add.
  const guardar = async (nombre: string) => {
    const archivo = join(caja.datos, nombre);
    caja.responderDialogo(archivo);
    await pagina.getByRole('button', { name: 'Guardar PDF' }).click();
    const dicho = pagina.locator('.exp-estado', { hasText: `Reporte guardado en ${archivo}` });
    await dicho.waitFor();
    expect(readFileSync(archivo).subarray(0, 5).toString()).toBe('%PDF-');
    return (await dicho.textContent())!.replace(`Reporte guardado en ${archivo}`, '');
  };
  expect(await guardar('con-lectura.pdf')).toBe('');
  await caja.cortarInternet();
  expect(await guardar('sin-lectura.pdf')).toBe(
    ' (No se pudo redactar la lectura del periodo. Las cifras del reporte están completas.)',
  );
});
