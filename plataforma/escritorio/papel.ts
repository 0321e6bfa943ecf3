/*
 * Turns a page into a PDF and sends it to a printer through the system's `lp` and `lpstat`
 * commands. Printing checks the requested device, converts the Electron print options into the
 * inches and fractions that Chromium expects, has the PDF built over the page's session, and pipes
 * the bytes into `lp`. The PDF is held whole in memory between those two steps.
 */
import { execFile } from 'node:child_process';
import type { PrinterInfo, PrintToPDFOptions, WebContentsPrintOptions } from 'electron';
import type { Sesion } from './conexion.ts';

type Hoja = { width: number; height: number };

/** Tamaños en pulgadas, como los pide Chromium. */
const HOJAS: Record<string, Hoja> = {
  A0: { width: 33.1, height: 46.8 },
  A1: { width: 23.4, height: 33.1 },
  A2: { width: 16.54, height: 23.4 },
  A3: { width: 11.7, height: 16.54 },
  A4: { width: 8.27, height: 11.7 },
  A5: { width: 5.83, height: 8.27 },
  A6: { width: 4.13, height: 5.83 },
  Legal: { width: 8.5, height: 14 },
  Letter: { width: 8.5, height: 11 },
  Tabloid: { width: 11, height: 17 },
  Ledger: { width: 17, height: 11 },
};

const MICRAS_POR_PULGADA = 25400;
const PUNTOS_POR_PULGADA = 72;

/**
 * Chromium returns a stream handle instead of the whole document, so the PDF is collected with
 * repeated reads. `Letter` applies only when `pageSize` is undefined; a size given as an object is
 * taken as inches already.
 */
export async function hacerPDF(sesion: Sesion, opciones: PrintToPDFOptions): Promise<Buffer> {
  const { pageSize = 'Letter', margins = {}, ...resto } = opciones;
  const hoja = typeof pageSize === 'string' ? HOJAS[pageSize] : pageSize;
  const { stream } = await sesion.enviar('Page.printToPDF', {
    landscape: resto.landscape,
    displayHeaderFooter: resto.displayHeaderFooter,
    printBackground: resto.printBackground,
    scale: resto.scale,
    paperWidth: hoja?.width,
    paperHeight: hoja?.height,
    marginTop: margins.top,
    marginBottom: margins.bottom,
    marginLeft: margins.left,
    marginRight: margins.right,
    pageRanges: resto.pageRanges,
    headerTemplate: resto.headerTemplate,
    footerTemplate: resto.footerTemplate,
    preferCSSPageSize: resto.preferCSSPageSize,
    generateTaggedPDF: resto.generateTaggedPDF,
    generateDocumentOutline: resto.generateDocumentOutline,
    transferMode: 'ReturnAsStream',
  });
  const handle = stream ?? '';
  const pedazos: Buffer[] = [];
  // Each read continues where the previous one stopped, and the piece that arrives with `eof` is
  // still kept. Order matters, because the pieces are joined as they came.
  for (let fin = false; !fin; ) {
    const { data, base64Encoded, eof } = await sesion.enviar('IO.read', { handle });
    pedazos.push(Buffer.from(data, base64Encoded ? 'base64' : 'utf8'));
    fin = eof;
  }
  await sesion.enviar('IO.close', { handle });
  return Buffer.concat(pedazos);
}

/** Imprime sin preguntar: hace el PDF y se lo da al sistema de impresión. */
export async function imprimir(sesion: Sesion, opciones: WebContentsPrintOptions): Promise<void> {
  const { deviceName = '', copies = 1, pageSize, margins } = opciones;
  const impresoras = await listarImpresoras();
  if (deviceName && !impresoras.some(({ name }) => name === deviceName)) {
    throw new Error('Invalid deviceName provided');
  }
  const sinMargen = margins?.marginType === 'none';
  // Margins arrive in points and leave in inches: 36 becomes 0.5. An undefined margin stays
  // undefined rather than turning into zero, while type `none` forces 0 whatever the numbers say.
  const pulgadas = (puntos?: number) =>
    sinMargen ? 0 : puntos === undefined ? undefined : puntos / PUNTOS_POR_PULGADA;
  // The scale goes from percent to fraction, 80 to 0.8, and custom paper from microns to inches,
  // 210000 to about 8.27. A named size passes through unchanged for `hacerPDF` to look up.
  const pdf = await hacerPDF(sesion, {
    landscape: opciones.landscape,
    printBackground: opciones.printBackground,
    scale: opciones.scaleFactor === undefined ? undefined : opciones.scaleFactor / 100,
    pageSize:
      typeof pageSize === 'object'
        ? { width: pageSize.width / MICRAS_POR_PULGADA, height: pageSize.height / MICRAS_POR_PULGADA }
        : pageSize,
    margins: {
      top: pulgadas(margins?.top),
      bottom: pulgadas(margins?.bottom),
      left: pulgadas(margins?.left),
      right: pulgadas(margins?.right),
    },
  });
  // The final `-` makes `lp` read the document from standard input. Without a device name `-d` is
  // left out, and the system's default printer is used.
  await correr('lp', [...(deviceName ? ['-d', deviceName] : []), '-n', String(copies), '-'], pdf);
}

/**
 * A failed `lpstat` gives an empty list, so `imprimir` then rejects any named device but still
 * tries `lp` when no name was given.
 */
export async function listarImpresoras(): Promise<PrinterInfo[]> {
  try {
    const nombres = (await correr('lpstat', ['-e'])).split('\n').filter(Boolean);
    return nombres.map((name) => ({ name, displayName: name, description: '', options: {} }));
  } catch {
    // Sin sistema de impresión no hay impresoras.
    return [];
  }
}

/**
 * Resolves with standard output and rejects if the program can't start or exits with a nonzero
 * code. Standard input is closed even without `entrada`, so a program that reads it sees the end.
 */
function correr(programa: string, argumentos: string[], entrada?: Buffer): Promise<string> {
  return new Promise((cumplir, fallar) => {
    const proceso = execFile(programa, argumentos, (error, salida) =>
      error ? fallar(error) : cumplir(salida),
    );
    // Si el programa no existe o termina antes de leer, la falla ya la cuenta su propio error.
    proceso.stdin?.on('error', () => {});
    proceso.stdin?.end(entrada);
  });
}
