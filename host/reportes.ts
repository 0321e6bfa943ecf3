import { basename } from 'node:path';
import type { WebContents } from 'electron';
import { plantilla } from '../src/base/hoja/plantilla.ts';
import { nombreDeArchivo } from '../src/base/nombreDeArchivo.ts';
import type { PuenteReportes, RespuestaA } from '../src/base/tipos/puente.ts';
import type { DocumentoReporte } from '../src/base/tipos/reporte.ts';
import { esPDF, preguntarDondeGuardarPDF } from './dialogos.ts';
import { porQueNoSeEscribio } from './escribir.ts';
import type { Con } from './escritorio.ts';
import { escribirPDF } from './pdf.ts';

const CANCELADO = { ok: false, codigo: 'Cancelado' } as const;

/** El nombre propuesto, sin lo que un sistema no admite en un archivo. */
export const sanear = (nombre: unknown): string =>
  nombreDeArchivo(String(nombre ?? '').replace(/\.pdf$/i, ''), { sinNombre: 'reporte' });

/** Reportes en PDF: la página manda las cifras ya hechas y aquí se arma y se imprime la hoja. */
export function registrarReportes(escritorio: Con<'BrowserWindow' | 'dialog' | 'ipcMain'>): void {
  /** Donde cada página eligió guardar: solo ahí puede escribir después. */
  const elegidas = new WeakMap<WebContents, string>();

  const preguntarRuta = (pagina: WebContents, nombre: unknown) =>
    preguntarDondeGuardarPDF(escritorio, pagina, 'Guardar reporte', sanear(nombre));

  /** Lo que cada página está esperando, por si se arrepiente. */
  const enCurso = new WeakMap<WebContents, AbortController>();
  escritorio.ipcMain.on('reportes:detener', ({ sender }) => enCurso.get(sender)?.abort());

  async function componer(
    pagina: WebContents,
    documento: unknown,
    ruta: string,
  ): Promise<RespuestaA<PuenteReportes['guardarPDF']>> {
    const datos: DocumentoReporte = Object(documento);
    const control = new AbortController();
    enCurso.set(pagina, control);
    escritorio.BrowserWindow.fromWebContents(pagina)?.webContents.send('reportes:componiendo');
    try {
      await escribirPDF(escritorio, plantilla(datos), ruta, datos.tienda, control.signal);
      return { ok: true, ruta, nombre: basename(ruta) };
    } catch (error) {
      if (control.signal.aborted) return CANCELADO;
      throw error;
    }
  }

  const atender = <Peticion extends 'guardarPDF' | 'elegirRuta' | 'escribir'>(
    canal: string,
    operacion: (
      carga: Record<string, unknown>,
      pagina: WebContents,
    ) => Promise<RespuestaA<PuenteReportes[Peticion]>>,
  ) =>
    escritorio.ipcMain.handle(`reportes:${canal}`, async (evento, carga: unknown) => {
      try {
        return await operacion(Object(carga), evento.sender);
      } catch (error) {
        console.error('[reportes] no se pudo generar el PDF:', error);
        return { ok: false, codigo: 'ErrorPDF', error: porQueNoSeEscribio(error) || 'Error desconocido' };
      }
    });

  atender<'guardarPDF'>('guardar-pdf', async ({ nombre, documento }, pagina) => {
    const ruta = await preguntarRuta(pagina, nombre);
    return ruta ? componer(pagina, documento, ruta) : CANCELADO;
  });

  // En dos pasos: entre elegir y escribir, la página prepara lo que tarda, y cancelar no cuesta nada.
  atender<'elegirRuta'>('elegir-ruta', async ({ nombre }, pagina) => {
    const ruta = await preguntarRuta(pagina, nombre);
    if (!ruta) return CANCELADO;
    elegidas.set(pagina, ruta);
    return { ok: true, ruta };
  });

  atender<'escribir'>('escribir-pdf', async ({ ruta, documento }, pagina) => {
    if (typeof ruta !== 'string' || !esPDF(ruta) || ruta !== elegidas.get(pagina))
      return { ok: false, codigo: 'RutaInvalida', error: 'No hay un archivo donde escribir.' };
    return componer(pagina, documento, ruta);
  });
}
