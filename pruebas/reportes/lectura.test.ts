import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect } from 'vitest';
import { CONFIG_INICIAL } from '../../src/reglas/configuracion/ajustes.datos.ts';
import { prueba } from '../ayudas/prueba.ts';
import { aceptarDocumentos } from '../marco/ayudas.ts';

const IDENTIDAD = { negocio: 'La Esquina', encargado: 'Lupita', correo: 'lupita@tienda.mx', telefono: '' };

prueba('el reporte lleva la lectura del asistente, y sin internet sale sin ella', async ({ abrirTienda }) => {
  const { nube, ruta, abrirCaja } = await abrirTienda();
  nube.escribir(`${ruta}/config/actual`, { ...CONFIG_INICIAL, identidad: IDENTIDAD });
  const caja = await abrirCaja();
  const { pagina } = caja;
  await aceptarDocumentos(pagina);
  await pagina.getByRole('button', { name: 'Reportes', exact: true }).click();
  await pagina.getByRole('button', { name: 'Exportar a PDF' }).click();
  await pagina.getByRole('checkbox', { name: /^Lectura del periodo/ }).click();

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
