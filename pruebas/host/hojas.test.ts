/*
 * Prints reports to PDF from the page and checks how their sections fall on the pages. `imprimir`
 * prepares the dialog's answer, asks for the PDF and returns its path; the tests then count pages
 * in the raw file or read its text with pdftotext.
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect } from 'vitest';
import type { DocumentoReporte, SeccionReporte } from '../../src/base/tipos/reporte.ts';
import type { Programa } from '../ayudas/programa.ts';
import { prueba } from '../ayudas/prueba.ts';

declare const app: { reportes: { guardarPDF(pedido: unknown): Promise<{ ok: boolean }> } };

/**
 * When the command is not installed, spawnSync does not throw: its status is null, and the test
 * that needs it is skipped.
 */
const hayPdftotext = spawnSync('pdftotext', ['-v']).status === 0;

/** El archivo donde queda impreso ese reporte. */
async function imprimir(programa: Programa, secciones: SeccionReporte[]): Promise<string> {
  // The path is the same for each print of a program, so a file must be read before the next one
  // replaces it.
  const ruta = join(programa.datos, 'hoja.pdf');
  const documento: Partial<DocumentoReporte> = { tienda: 'Doña Lupe', periodo: 'Este mes', secciones };
  programa.responderDialogo(ruta);
  const respuesta = await programa.pagina.evaluate((pedido) => app.reportes.guardarPDF(pedido), {
    nombre: 'hoja',
    documento,
  });
  expect(respuesta).toMatchObject({ ok: true });
  return ruta;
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
  // The word boundary leaves out `/Type /Pages`, the node that groups pages. Reading as latin1
  // gives one character per byte, so binary content does no harm.
  const paginas = async (...secciones: SeccionReporte[]) =>
    readFileSync(await imprimir(programa, secciones), 'latin1').match(/\/Type \/Page\b/g)!.length;

  // Una hoja llena ocupa una página y no una y un pedacito.
  expect(await paginas(hoja(), hoja({ saltoAntes: true }))).toBe(3);
  // Encogida, comparte la primera con el encabezado y con el título de su carpeta.
  const carpeta: SeccionReporte = { tipo: 'titulo', nivel: 1, texto: 'Mi carpeta' };
  expect(await paginas(hoja({ escala: 0.91 }))).toBe(1);
  expect(await paginas(carpeta, hoja({ escala: 0.86 }))).toBe(1);
});

prueba.skipIf(!hayPdftotext)(
  'una tabla corta no se parte entre dos páginas, y cada una lleva su número (pide pdftotext)',
  async ({ abrir }) => {
    const tablas = Array.from(
      { length: 40 },
      (_, i): SeccionReporte => ({
        tipo: 'tabla',
        titulo: `Tabla ${i}`,
        grupo: `Parte ${Math.floor(i / 7)}`,
        columnas: ['Producto'],
        filas: [[`Renglón ${i}`]],
      }),
    );
    const ruta = await imprimir(await abrir(), tablas);
    // pdftotext ends each page with a form feed, so the split leaves one empty piece at the end,
    // which is dropped.
    const paginas = execFileSync('pdftotext', [ruta, '-'], { encoding: 'utf8' }).split('\f').slice(0, -1);
    expect(paginas.length).toBeGreaterThan(2);
    for (const [i, pagina] of paginas.entries()) {
      expect(pagina).toContain(`Página ${i + 1} de ${paginas.length}`);
      // Table and row share a number. If 'Tabla 12' ended one page and 'Renglón 12' began the
      // next, the two lists would differ on both pages.
      const cuales = (que: string) =>
        [...pagina.matchAll(new RegExp(`${que} (\\d+)`, 'g'))].map(([, n]) => n);
      expect(cuales('Renglón')).toEqual(cuales('Tabla'));
    }
  },
);
