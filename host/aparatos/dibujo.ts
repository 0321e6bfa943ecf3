import type { BrowserWindow } from 'electron';
import { ErrorDeAparato } from '../aparatos-nucleo/index.ts';
import type { Con } from '../escritorio.ts';
import type { Dibujar } from './impresion.ts';

const PLAZO_MS = 25_000;
const MICRAS_POR_MM = 1000;
const MICRAS_POR_PIXEL = 25400 / 96;
const MARGEN_MM = 6;
const ALTO_MINIMO_MM = 40;
const ALTO_SI_NO_SE_SABE = 600;

// Lo que mide el ticket: el documento nunca mide menos que su ventana.
const MEDIR = 'Math.ceil(document.body.getBoundingClientRect().height)';

/** El papel es un rollo: la página mide lo que mida el ticket. */
export function altoDePapel(pixeles: unknown): number {
  const alto = typeof pixeles === 'number' && pixeles > 0 ? pixeles : ALTO_SI_NO_SE_SABE;
  const micras = Math.ceil(alto * MICRAS_POR_PIXEL) + MARGEN_MM * MICRAS_POR_MM;
  return Math.max(micras, ALTO_MINIMO_MM * MICRAS_POR_MM);
}

/**
 * Imprime el ticket con el controlador de Windows, desde una ventana que nunca se ve. Así sirve cualquier
 * impresora instalada, aunque no sea de tickets.
 */
export function crearDibujar({ BrowserWindow }: Con<'BrowserWindow'>, ocultas: Set<BrowserWindow>): Dibujar {
  return async (impresora, html, papel) => {
    const ventana = new BrowserWindow({
      show: false,
      width: 420,
      height: 800,
      webPreferences: { sandbox: true, contextIsolation: true, nodeIntegration: false },
    });
    ocultas.add(ventana);
    let reloj: NodeJS.Timeout | undefined;
    try {
      const vencer = new Promise<never>((_, fallar) => {
        const error = new ErrorDeAparato('SinRespuesta', 'la impresora no contestó');
        reloj = setTimeout(() => fallar(error), PLAZO_MS);
      });
      await Promise.race([imprimir(ventana, impresora, html, papel.mm), vencer]);
    } finally {
      clearTimeout(reloj);
      ocultas.delete(ventana);
      if (!ventana.isDestroyed()) ventana.destroy();
    }
  };
}

async function imprimir(ventana: BrowserWindow, impresora: string, html: string, mm: number): Promise<void> {
  const { webContents } = ventana;
  // Pasar por bytes quita las medias letras que dejó un texto recortado; la dirección no las admite.
  const entero = Buffer.from(html).toString();
  await ventana.loadURL(`data:text/html;charset=utf-8,${encodeURIComponent(entero)}`);
  const height = altoDePapel(await webContents.executeJavaScript(MEDIR));
  await new Promise<void>((listo, fallar) => {
    webContents.print(
      {
        silent: true,
        deviceName: impresora,
        printBackground: false,
        margins: { marginType: 'none' },
        pageSize: { width: mm * MICRAS_POR_MM, height },
      },
      (bien, motivo) => (bien ? listo() : fallar(comoFalla(motivo))),
    );
  });
}

const comoFalla = (motivo: string) =>
  new ErrorDeAparato(
    /invalid (?:printer|devicename)|not found/i.test(motivo) ? 'ImpresoraNoExiste' : 'NoSePudo',
    motivo,
  );
