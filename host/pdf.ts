import type { BrowserWindow } from 'electron';
import { pieDePagina } from '../src/base/hoja/plantilla.ts';
import { escribirArchivo } from './escribir.ts';
import type { Con } from './escritorio.ts';

/**
 * Imprime una página nuestra en un PDF tamaño carta. La pinta una ventana que nunca se ve y que se destruye
 * pase lo que pase: una por PDF, en una tienda que no apaga la computadora, acabaría con la memoria.
 */
export async function escribirPDF(
  { BrowserWindow }: Con<'BrowserWindow'>,
  html: string,
  ruta: string,
  tienda: unknown,
  detener?: AbortSignal,
): Promise<void> {
  const ventana = new BrowserWindow({
    show: false,
    width: ANCHO,
    webPreferences: { offscreen: true, sandbox: true, contextIsolation: true, nodeIntegration: false },
  });
  try {
    const pdf = await Promise.race([imprimir(ventana, html, tienda), alCaerse(ventana), alDetener(detener)]);
    await escribirArchivo(ruta, async () => pdf);
  } finally {
    if (!ventana.isDestroyed()) ventana.destroy();
  }
}

/** Más que el papel. */
const ANCHO = 1200;

/**
 * La hoja se acomoda una sola vez. Nadie la ve en pantalla; y al imprimirla, el navegador la acomodaría antes a lo
 * ancho de la ventana, nada más para saber de qué tamaño es el papel.
 */
const SOLO_EN_PAPEL = `@media screen,(min-width:${ANCHO - 100}px){body{display:none}}`;

async function imprimir(ventana: BrowserWindow, html: string, tienda: unknown): Promise<Buffer> {
  const { webContents } = ventana;
  const estilo = `<style>${SOLO_EN_PAPEL}${pieDePagina(tienda)}</style>`;
  // La página se escribe adentro: como dirección, un reporte de un año no cabría.
  await ventana.loadURL('data:text/html,');
  webContents.on('will-navigate', (evento) => evento.preventDefault());
  webContents.setWindowOpenHandler(() => ({ action: 'deny' }));
  await webContents.executeJavaScript(`(async () => {
    document.open();
    document.write(${JSON.stringify(html.replace('</head>', () => `${estilo}</head>`))});
    document.close();
    if (document.readyState !== 'complete') await new Promise((listo) => addEventListener('load', listo, { once: true }));
    // Lo que no se ve no pide su letra.
    await Promise.all([...document.fonts].map((letra) => letra.load()));
  })()`);
  return webContents.printToPDF({
    pageSize: 'Letter',
    printBackground: true,
    // Con etiquetas, un reporte de un año tarda y pesa varias veces más.
    generateTaggedPDF: false,
    margins: { top: 0.5, bottom: 0.55, left: 0.5, right: 0.5 },
  });
}

function alDetener(detener: AbortSignal | undefined): Promise<never> {
  return new Promise((_, fallar) => {
    detener?.addEventListener('abort', () => fallar(detener.reason), { once: true });
  });
}

function alCaerse(ventana: BrowserWindow): Promise<never> {
  return new Promise((_, fallar) => {
    ventana.webContents.once('render-process-gone', (_evento, { reason }) =>
      fallar(new Error(`La hoja no se pudo pintar (${reason}).`)),
    );
  });
}
