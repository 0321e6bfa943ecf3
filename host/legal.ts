/*
 * Turns a legal document sent by the page into a numbered HTML sheet and saves it as a PDF where
 * the person chooses. The handler reads the untyped payload, proposes a file name and asks for the
 * path; only with a path does it build the sheet and pass it to `escribirPDF`. Success,
 * cancellation and failure all come back as a reply with `ok`, so the page gets no exception.
 */
import type { WebContents } from 'electron';
import { esc, lista } from '../src/base/hoja/texto.ts';
import { nombreDeArchivo } from '../src/base/nombreDeArchivo.ts';
import type { DocumentoLegal, PuenteLegal, RespuestaA } from '../src/base/tipos/puente.ts';
import { preguntarDondeGuardarPDF } from './dialogos.ts';
import type { Con } from './escritorio.ts';
import { escribirPDF } from './pdf.ts';

/** Secciones, párrafos y viñetas que se imprimen; un documento de verdad queda muy por debajo. */
const TOPE = 400;

/**
 * `break-after:avoid` keeps a section heading from being left alone at the foot of a page.
 */
const ESTILOS = `
@page{size:Letter}
body{margin:0;font:10.5pt/1.5 "Segoe UI",Arial,sans-serif;color:#1a1d24}
h1{margin:0 0 2pt;font-size:17pt}
.meta{margin:0 0 14pt;font-size:9pt;color:#555}
h2{margin:14pt 0 4pt;font-size:11.5pt;break-after:avoid}
p{margin:0 0 6pt}
ul{margin:0 0 6pt;padding-left:18pt}
li{margin-bottom:3pt}
`;

/** El documento como página. Llega por partes y todo se escapa: quien lo acepta guarda el texto que leyó. */
export function plantillaLegal(documento: Partial<DocumentoLegal>): string {
  const { titulo, version, fecha, intro, secciones } = documento;
  const cuerpo = lista(secciones)
    .slice(0, TOPE)
    .map((seccion, i) => {
      // The cap applies at each level and not to the whole document: up to 400 sections, 400
      // blocks in each, and 400 points in each list.
      const parrafos = lista(seccion?.parrafos).slice(0, TOPE).map(pintarParrafo);
      // The number comes from the position, so the third section, 'Pagos', prints as "3. Pagos"
      // and its title should not bring its own number.
      return `<h2>${i + 1}. ${esc(seccion?.titulo)}</h2>${parrafos.join('')}`;
    });
  // `</head>` has to stay in this text: `escribirPDF` inserts its print styles by replacing it,
  // and without it they would be lost.
  return (
    `<!doctype html><html lang="es"><head><meta charset="utf-8"><title>${esc(titulo)}</title><style>${ESTILOS}</style></head>` +
    `<body><h1>${esc(titulo)}</h1><p class="meta">Versión ${esc(version)} · ${esc(fecha)}</p>` +
    `${intro ? `<p>${esc(intro)}</p>` : ''}${cuerpo.join('')}</body></html>`
  );
}

function pintarParrafo(parrafo: string | string[]): string {
  // An inner array is a bulleted list; anything else is one paragraph.
  if (!Array.isArray(parrafo)) return `<p>${esc(parrafo)}</p>`;
  const puntos = parrafo.slice(0, TOPE).map((punto) => `<li>${esc(punto)}</li>`);
  return `<ul>${puntos.join('')}</ul>`;
}

export const sanear = (nombre: unknown): string =>
  nombreDeArchivo(String(nombre ?? ''), { por: ' ', sinNombre: 'Documento' });

export function registrarLegal(escritorio: Con<'BrowserWindow' | 'dialog' | 'ipcMain'>): void {
  const guardarPDF = async (
    pagina: WebContents,
    carga: unknown,
  ): Promise<RespuestaA<PuenteLegal['guardarPDF']>> => {
    try {
      // The double `Object` turns a null payload or a missing `documento` into an empty object, so
      // the fields read as undefined instead of throwing.
      const documento: Partial<DocumentoLegal> = Object(Object(carga).documento);
      const nombre = sanear(`${documento.titulo ?? 'Documento'} (versión ${documento.version ?? ''})`);
      const ruta = await preguntarDondeGuardarPDF(escritorio, pagina, 'Guardar documento', nombre);
      if (!ruta) return { ok: false, codigo: 'Cancelado' };
      await escribirPDF(escritorio, plantillaLegal(documento), ruta, 'Tarvi');
      return { ok: true, ruta };
    } catch (error) {
      // The detail stays in the console; the page receives only the code.
      console.error('[legal] no se pudo guardar el PDF:', error);
      return { ok: false, codigo: 'ErrorPDF' };
    }
  };
  escritorio.ipcMain.handle('legal:guardar-pdf', ({ sender }, carga) => guardarPDF(sender, carga));
}
