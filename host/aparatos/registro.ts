/*
 * Answers the page's device requests over IPC and sends device news back to the windows. A single
 * promise builds either the real or the simulated counter at registration, and every handler waits
 * for it before calling the manager. Failures return as values instead of rejections. Page
 * navigation, page destruction and program exit all lead back to the manager so that it lets go of
 * the devices.
 */
import type { BrowserWindow, WebContents } from 'electron';
import type { PuenteAparatos, RespuestaA } from '../../src/base/tipos/puente.ts';
import { crearColaDeWindows, serieReal } from '../aparatos-conexiones/index.ts';
import { fallo, numero, objeto } from '../aparatos-nucleo/index.ts';
import type { Con } from '../escritorio.ts';
import type { ListarImpresoras } from './busqueda.ts';
import { crearDibujar } from './dibujo.ts';
import { crearGestor, type Gestor } from './gestor.ts';

interface Mostrador {
  gestor: Gestor;
  /** Direcciones de red que también se prueban. */
  extra: string[];
  /**
   * Answers { ok: false } when the real devices are in use.
   */
  simular(carga: unknown): { ok: boolean };
}

/** Los aparatos del mostrador, para la página. Registrarlos no abre ningún puerto. */
export function registrarAparatos({
  app,
  ipcMain,
  BrowserWindow,
}: Con<'app' | 'ipcMain' | 'BrowserWindow'>): void {
  // Shared with crearDibujar. A window in this set gets no notices and is never the one asked for
  // the printer list.
  const ocultas = new Set<BrowserWindow>();
  const ventanas = () =>
    BrowserWindow.getAllWindows().filter((ventana) => !ventana.isDestroyed() && !ocultas.has(ventana));

  // The windows are looked up on every notice, so one opened later receives it and a destroyed one
  // is skipped; sending to a destroyed window would throw.
  const avisar = (canal: string, dato: unknown) => {
    for (const { webContents } of ventanas()) webContents.send(canal, dato);
  };
  const impresoras: ListarImpresoras = async () => {
    // Electron lists printers through a page, so with no visible window the list is empty rather
    // than an error.
    const instaladas = (await ventanas()[0]?.webContents.getPrintersAsync()) ?? [];
    return instaladas.map(({ name }) => ({ nombre: name }));
  };

  // Runs synchronously up to the dynamic import, so the userData path and the simulation variable
  // are read during registration. The data folder must therefore be set before registrarAparatos
  // is called.
  async function armar(): Promise<Mostrador> {
    const real = {
      serie: serieReal(),
      cola: crearColaDeWindows({ carpeta: app.getPath('userData') }),
      impresoras,
    };
    const comun = { dibujar: crearDibujar({ BrowserWindow }, ocultas), avisar };
    if (app.isPackaged || process.env.TARVI_APARATOS_SIMULADOS !== '1')
      return { gestor: crearGestor({ ...real, ...comun }), extra: [], simular: () => ({ ok: false }) };

    // Loaded on demand, so a run with real devices never loads the simulators.
    const { armarMostrador } = await import('../aparatos-simulados/index.ts');
    // simular goes to the page's handler, and the rest replaces the real parts in the manager.
    const { simular, ...simulado } = armarMostrador({ ...real, avisar });
    // Only a positive finite number is used: 0.1 stays 0.1, while 0, a negative, NaN or Infinity
    // becomes 1.
    const escala = numero(process.env.TARVI_APARATOS_ESCALA);
    return {
      gestor: crearGestor({
        ...simulado,
        ...comun,
        escalaBusqueda: escala > 0 && Number.isFinite(escala) ? escala : 1,
        // Buscando aparatos que no existen no se toca la puerta de los vecinos.
        interfaces: () => ({}),
      }),
      extra: ['127.0.0.1'],
      simular,
    };
  }

  // Built once and shared by all handlers. Requests that arrive early simply wait, and if building
  // fails each of them gets that same failure as its answer.
  const mostrador = armar();
  // Quien pida algo se entera de la falla; sin esto, tiraría el programa antes de que alguien pida.
  mostrador.catch(() => {});

  /** Ningún error cruza el puente: llegaría a la página sin su código. */
  const atender = <Peticion extends Exclude<keyof PuenteAparatos, `al${string}`>>(
    canal: string,
    operacion: (
      listo: Mostrador,
      carga: unknown,
      pagina: WebContents,
    ) => RespuestaA<PuenteAparatos[Peticion]> | Promise<RespuestaA<PuenteAparatos[Peticion]>>,
  ) =>
    ipcMain.handle(`aparatos:${canal}`, async (evento, carga: unknown) => {
      try {
        // The await before returning matters: without it a rejected operation would leave the try
        // block and cross the bridge as an exception. Waiting for mostrador in here also covers a
        // failed start.
        return await operacion(await mostrador, carga, evento.sender);
      } catch (error) {
        return fallo(error);
      }
    });

  // The type argument is the key in PuenteAparatos and fixes the answer's type; the string is the
  // channel. They can differ, as probarRed and 'probar-red' do, so change them separately.
  atender<'buscar'>('buscar', ({ gestor }) => gestor.buscar());
  atender<'imprimir'>('imprimir', ({ gestor }, carga) => gestor.imprimir(carga));
  atender<'cajon'>('cajon', ({ gestor }, carga) => gestor.abrirCajon(carga));
  atender<'probarRed'>('probar-red', ({ gestor }, carga) => gestor.probarRed(carga));
  atender<'pesar'>('pesar', ({ gestor }, carga) => gestor.pesar(carga));
  atender<'escuchar'>('escuchar', ({ gestor }, carga, pagina) => {
    // Watching starts before listening, so a page that leaves while the port is still opening
    // already triggers the release.
    vigilar(pagina, gestor);
    return gestor.escuchar(carga);
  });
  atender<'detener'>('detener', ({ gestor }) => gestor.detener());
  atender<'paginas'>('paginas', ({ gestor }, carga) => gestor.imprimirPaginas(carga));
  atender<'reconocer'>('reconocer', ({ gestor }, carga) => gestor.detectarTicketera(carga));
  atender<'buscarBascula'>('buscar-bascula', ({ gestor }, carga) => gestor.detectarBascula(carga));
  atender<'bitacora'>('bitacora', ({ gestor }, carga) => gestor.leerBitacora(objeto(carga).cuantos));
  atender<'interrogar'>('interrogar', ({ gestor }, carga) => gestor.interrogar(carga));
  atender<'buscarEnRed'>('buscar-red', ({ gestor, extra }) => gestor.buscarEnRed({ extra }));
  atender<'instalar'>('instalar', ({ gestor }, carga) => gestor.instalarTicketera(carga));
  atender<'simular'>('simular', ({ simular }, carga) => simular(carga));

  // Hasta aquí ya nadie puede arrepentirse de salir.
  app.on('will-quit', () => void mostrador.then(({ gestor }) => gestor.cerrarTodo()).catch(() => {}));

  /** Una página que se recarga o se cierra no deja tomado el puerto de la báscula. */
  const vigiladas = new WeakSet<WebContents>();
  function vigilar(pagina: WebContents, gestor: Gestor): void {
    // A page may ask to listen many times. Without this check each request would add another pair
    // of listeners; the WeakSet does not keep closed pages in memory.
    if (vigiladas.has(pagina)) return;
    vigiladas.add(pagina);
    const soltar = () => void gestor.detenerTodo();
    pagina.on('destroyed', soltar);
    pagina.on('did-start-navigation', ({ isMainFrame, isSameDocument }) => {
      // Navigation inside an iframe, or a same-document change such as a new hash, keeps the
      // page's code running, so the scale stays on.
      if (isMainFrame && !isSameDocument) soltar();
    });
  }
}
