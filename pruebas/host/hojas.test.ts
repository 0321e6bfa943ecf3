import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect } from 'vitest';
import type { DocumentoReporte, SeccionReporte } from '../../src/base/tipos/reporte.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';

declare const app: { reportes: { guardarPDF(pedido: unknown): Promise<{ ok: boolean }> } };

/** Cuántas páginas salen al imprimir ese reporte. */
async function paginas(programa: Programa, secciones: SeccionReporte[]): Promise<number> {
  const ruta = join(programa.datos, 'hoja.pdf');
  const documento: Partial<DocumentoReporte> = { tienda: 'Doña Lupe', periodo: 'Este mes', secciones };
  programa.responderDialogo(ruta);
  const respuesta = await programa.pagina.evaluate((pedido) => app.reportes.guardarPDF(pedido), {
    nombre: 'hoja',
    documento,
  });
  expect(respuesta).toMatchObject({ ok: true });
  return readFileSync(ruta, 'latin1').match(/\/Type \/Page\b/g)!.length;
}

const hoja = (mas: object = {}): SeccionReporte => ({
  tipo: 'lienzo',
  titulo: 'El mes',
  alto: 930,
  elementos: [],
  ...mas,
});

prueba('una hoja del taller llena ocupa una página, también debajo del encabezado', async ({ abrir }) => {
  const programa = await abrir();
  const imprimir = (...secciones: SeccionReporte[]) => paginas(programa, secciones);

  // Una hoja llena ocupa una página y no una y un pedacito.
  expect(await imprimir(hoja(), hoja({ saltoAntes: true }))).toBe(3);
  // Encogida, comparte la primera con el encabezado y con el título de su carpeta.
  const carpeta: SeccionReporte = { tipo: 'titulo', nivel: 1, texto: 'Mi carpeta' };
  expect(await imprimir(hoja({ escala: 0.91 }))).toBe(1);
  expect(await imprimir(carpeta, hoja({ escala: 0.86 }))).toBe(1);
});
