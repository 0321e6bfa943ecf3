/*
 * Sets up the channels through which the page saves, lists, reads and restores backups of a store
 * on this computer's disk, plus the note about what is pending upload. Registration first clears
 * half-written copies, then hangs one handler per operation on `ipcMain`. A handler checks what
 * the page sent, hands the file work to the archive and note helpers, and answers with an object
 * whose `ok` tells the outcome. Exceptions become answers as well, so the page reads a result
 * instead of catching a rejected call.
 */
import { mkdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { WebContents } from 'electron';
import { claveDia } from '../src/base/fechas.ts';
import type { PuenteRespaldos, RespuestaA } from '../src/base/tipos/puente.ts';
import { preguntarDondeGuardar, preguntarQueAbrir } from './dialogos.ts';
import { type Con, motivoDe } from './escritorio.ts';
import {
  CUANTOS,
  esContenido,
  escribir,
  guardar,
  leerCopia,
  listar,
  quitarAMedias,
} from './respaldos-archivos.ts';
import { anotarPorSubir, esNota, hayDeAlgunaTienda, leerPorSubir } from './respaldos-testigo.ts';

const INVALIDO = { ok: false, codigo: 'Invalido' } as const;
const CANCELADO = { ok: false, codigo: 'Cancelado' } as const;
/**
 * The message is cut to 200 characters, so a long system error does not travel whole to the page.
 */
const noSePudo = (error: unknown) =>
  ({ ok: false, codigo: 'NoSePudo', error: motivoDe(error).slice(0, 200) }) as const;

/**
 * Copias de la tienda en archivos, para cuando la computadora se descompone con días sin internet. Los
 * nombres los pone siempre este lado: la página no puede escribir ni leer fuera de la carpeta, salvo
 * donde la dueña elija en un diálogo.
 */
export function registrarRespaldos(
  escritorio: Con<'app' | 'BrowserWindow' | 'dialog' | 'ipcMain' | 'shell'>,
): void {
  const { app, ipcMain, shell } = escritorio;
  // A function and not a constant: the path is worked out on each use and follows whatever
  // `userData` is at that moment.
  const carpeta = () => join(app.getPath('userData'), 'respaldos');
  const porSubir = () => join(app.getPath('userData'), 'por-subir');
  // Todavía no hay ventana: ninguna copia se está escribiendo.
  quitarAMedias(carpeta());

  // The type parameter names a member of the bridge, and the compiler then holds both the
  // operation and its failure answer to that member's reply. `alFallar` is for replies with a
  // different shape, such as the list, which must still carry an array.
  const atender = <Peticion extends keyof PuenteRespaldos>(
    canal: string,
    operacion: (carga: unknown, pagina: WebContents) => Promise<RespuestaA<PuenteRespaldos[Peticion]>>,
    alFallar: (
      error: unknown,
    ) => RespuestaA<PuenteRespaldos[Peticion]> | ReturnType<typeof noSePudo> = noSePudo,
  ) =>
    ipcMain.handle(`respaldos:${canal}`, async (evento, carga: unknown) => {
      try {
        // The `await` matters: returning the bare promise would leave this `try` before it
        // settles, and a rejection would skip `alFallar`.
        return await operacion(carga, evento.sender);
      } catch (error) {
        return alFallar(error);
      }
    });

  atender<'guardar'>('guardar', async (carga) => {
    // `Object()` turns null or undefined into an empty object, so a missing payload ends in
    // `Invalido` below instead of throwing while it is taken apart.
    const { tiendaId, contenido, etiqueta, reemplaza } = Object(carga);
    if (!esContenido(contenido)) return INVALIDO;
    return { ok: true, ...(await guardar(carpeta(), tiendaId, contenido, etiqueta, reemplaza)) };
  });

  atender<'guardarComo'>('guardar-como', async (carga, pagina) => {
    const { contenido } = Object(carga);
    if (!esContenido(contenido)) return INVALIDO;
    const ruta = await preguntarDondeGuardar(escritorio, pagina, {
      title: 'Guardar una copia de tu tienda',
      defaultPath: join(app.getPath('documents'), `Respaldo Tarvi ${claveDia(new Date())}.json.gz`),
      filters: [{ name: 'Respaldo de Tarvi', extensions: ['gz'] }],
    });
    // Nothing is written until a path has been chosen; closing the dialog without one gives
    // `Cancelado`, which is not a failure.
    return ruta ? { ok: true, bytes: await escribir(ruta, contenido), ruta } : CANCELADO;
  });

  atender<'lista'>(
    'lista',
    async (tiendaId) => ({
      ok: true,
      carpeta: carpeta(),
      respaldos: (await listar(carpeta(), tiendaId)).slice(0, CUANTOS),
    }),
    () => ({ ok: false, respaldos: [] }),
  );

  atender<'leer'>('leer', async (carga) => {
    const { tiendaId, nombre } = Object(carga);
    // The requested name is only compared with the names in the listing, and the path is built
    // from the entry found. The search covers the whole listing, not just the first `CUANTOS` that
    // the page is shown.
    const copia = (await listar(carpeta(), tiendaId)).find((una) => una.nombre === nombre);
    return copia ? leerCopia(join(carpeta(), copia.nombre)) : { ok: false, codigo: 'NoExiste' };
  });

  atender<'elegir'>('elegir', async (_carga, pagina) => {
    const ruta = await preguntarQueAbrir(escritorio, pagina, {
      title: 'Elige la copia que quieres restaurar',
      defaultPath: app.getPath('documents'),
      properties: ['openFile'],
      filters: [{ name: 'Respaldo de Tarvi', extensions: ['gz', 'json'] }],
    });
    return ruta ? leerCopia(ruta) : CANCELADO;
  });

  atender<'hay'>('hay', async () => ({ ok: true, hay: await hayDeAlgunaTienda(carpeta(), porSubir()) }));

  atender<'porSubir'>('por-subir', async (tiendaId) => ({
    ok: true,
    nota: await leerPorSubir(porSubir(), tiendaId),
  }));

  atender<'anotarPorSubir'>('anotar-por-subir', async (carga) => {
    const { tiendaId, nota } = Object(carga);
    if (!esNota(nota)) return INVALIDO;
    await anotarPorSubir(porSubir(), tiendaId, nota);
    return { ok: true };
  });

  atender<'abrirCarpeta'>(
    'abrir-carpeta',
    async () => {
      // Before the first copy the folder may not exist; `recursive` also makes this harmless when
      // it already does.
      await mkdir(carpeta(), { recursive: true });
      return { ok: (await shell.openPath(carpeta())) === '' };
    },
    () => ({ ok: false }),
  );
}
