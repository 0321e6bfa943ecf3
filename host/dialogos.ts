/*
 * Asks the user for a path on behalf of a page and turns every way of not choosing into null. The
 * dialog is attached to the page's window when there is one. The PDF variant builds on the general
 * save question and then settles the extension.
 */
import type { OpenDialogOptions, SaveDialogOptions, WebContents } from 'electron';
import type { Con } from './escritorio.ts';

type Partes = Con<'BrowserWindow' | 'dialog'>;

/** Dónde guardar, preguntado sobre la ventana que lo pidió; null cuando se arrepiente. */
export async function preguntarDondeGuardar(
  { BrowserWindow, dialog }: Partes,
  pagina: WebContents,
  opciones: SaveDialogOptions,
): Promise<string | null> {
  const ventana = BrowserWindow.fromWebContents(pagina);
  const { canceled, filePath } = await (ventana
    ? dialog.showSaveDialog(ventana, opciones)
    : dialog.showSaveDialog(opciones));
  return (!canceled && filePath) || null;
}

/**
 * Returns one path at most: if the options allow several, only the first is used, and cancelling
 * gives null.
 */
export async function preguntarQueAbrir(
  { BrowserWindow, dialog }: Partes,
  pagina: WebContents,
  opciones: OpenDialogOptions,
): Promise<string | null> {
  const ventana = BrowserWindow.fromWebContents(pagina);
  const { canceled, filePaths } = await (ventana
    ? dialog.showOpenDialog(ventana, opciones)
    : dialog.showOpenDialog(opciones));
  return (!canceled && filePaths[0]) || null;
}

/** Dónde dejar un PDF; el nombre siempre acaba en ".pdf". */
export async function preguntarDondeGuardarPDF(
  partes: Partes,
  pagina: WebContents,
  titulo: string,
  nombre: string,
): Promise<string | null> {
  const ruta = await preguntarDondeGuardar(partes, pagina, {
    title: titulo,
    defaultPath: `${nombre}.pdf`,
    filters: [{ name: 'Documento PDF', extensions: ['pdf'] }],
    properties: ['createDirectory', 'showOverwriteConfirmation'],
  });
  // A cancelled question stays null. "ticket" becomes "ticket.pdf", while "ticket.PDF" is kept as
  // typed.
  return ruta && (esPDF(ruta) ? ruta : `${ruta}.pdf`);
}

/**
 * Looks only at the end of the name, in upper or lower case, and never opens the file.
 */
export const esPDF = (ruta: string): boolean => /\.pdf$/i.test(ruta);
