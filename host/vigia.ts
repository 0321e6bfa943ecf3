import type { BrowserWindow } from 'electron';
import type { MarcaDeFalla } from '../src/base/tipos/puente.ts';
import type { Con } from './escritorio.ts';

const LATIDO_MS = 3000;
/** Un silencio más largo que esto es una página colgada. */
const COLGADA_MS = 20_000;
const RESPIRO_TRAS_CARGAR_MS = 15_000;
/** Un latido que llega así de tarde quiere decir que la computadora durmió, no que la página calló. */
const DURMIO_MS = 3 * LATIDO_MS;
const SIN_CONTESTAR_CLIC_MS = 10_000;
const ENTRE_TIROS_MS = 10_000;
const ANTES_DE_RECARGAR_MS = 400;
const VENTANA_TOPE_MS = 2 * 60_000;
const TOPE_RECARGAS = 3;
const VIDA_MARCA_MS = 2 * 60_000;

/**
 * La página no puede ver su propia muerte. Desde aquí se le pregunta cada tres segundos si sigue viva; si
 * se cuelga o se cae, se vuelve a cargar y se deja una marca para que sepa que viene de una falla.
 */
export function registrarVigia({ ipcMain }: Con<'ipcMain'>) {
  let marca: MarcaDeFalla | null = null;
  /** Momentos de las recargas recientes, de la más vieja a la más nueva. */
  const recargas: number[] = [];
  const ultimaRespuesta = new Map<number, number>();
  /** Las esperas no se miden con la hora: Windows la corrige al conectarse, a veces hacia atrás. */
  const reloj = () => performance.now();

  const olvidarMarcaVieja = () => {
    if (marca && Date.now() - marca.ts > VIDA_MARCA_MS) marca = null;
  };

  ipcMain.on('fallas:marca', (evento) => {
    olvidarMarcaVieja();
    // Leerla no la borra: una carga a medias no se la quita a la que sí arranca.
    evento.returnValue = marca;
  });
  ipcMain.on('fallas:recibida', () => {
    marca = null;
  });
  ipcMain.on('vigia:pong', (evento) => ultimaRespuesta.set(evento.sender.id, reloj()));

  function quedanRecargas(ahora: number): boolean {
    while (recargas[0] !== undefined && ahora - recargas[0] > VENTANA_TOPE_MS) recargas.shift();
    return recargas.length < TOPE_RECARGAS;
  }

  return function vigilarVentana(ventana: BrowserWindow): void {
    const { webContents } = ventana;
    const { id } = webContents;
    let espera: NodeJS.Timeout | undefined;
    let tiradaEn = Number.NEGATIVE_INFINITY;
    let latidoPrevio = reloj();
    /** Sin proceso no hay a quién preguntarle; se vuelve a preguntar cuando empieza otra carga. */
    let conProceso = true;

    /** El silencio se cuenta desde que termina el respiro. */
    const darRespiro = (ms = RESPIRO_TRAS_CARGAR_MS) => ultimaRespuesta.set(id, reloj() + ms);

    const tirar = () => {
      const ahora = reloj();
      if (ventana.isDestroyed() || ahora - tiradaEn < ENTRE_TIROS_MS) return;
      tiradaEn = ahora;
      marca = { motivo: 'colgada', ts: Date.now() };
      try {
        webContents.forcefullyCrashRenderer();
      } catch {
        webContents.reload();
      }
    };

    const latir = () => {
      if (ventana.isDestroyed()) return clearInterval(latido);
      const ahora = reloj();
      const tarde = ahora - latidoPrevio > DURMIO_MS;
      latidoPrevio = ahora;
      if (!conProceso) return;
      if (tarde || webContents.isLoading() || webContents.isDevToolsOpened()) {
        darRespiro(LATIDO_MS);
        return;
      }
      if (ahora - (ultimaRespuesta.get(id) ?? ahora) > COLGADA_MS) {
        darRespiro();
        tirar();
        return;
      }
      try {
        webContents.send('vigia:ping');
      } catch {
        // La ventana se está cerrando.
      }
    };

    const empezarCarga = () => {
      conProceso = true;
      darRespiro();
    };

    darRespiro();
    webContents.on('did-start-loading', empezarCarga);
    webContents.on('did-finish-load', () => darRespiro());
    ventana.on('unresponsive', () => {
      clearTimeout(espera);
      espera = setTimeout(tirar, SIN_CONTESTAR_CLIC_MS);
    });
    ventana.on('responsive', () => clearTimeout(espera));

    webContents.on('render-process-gone', (_evento, { reason }) => {
      clearTimeout(espera);
      conProceso = false;
      const ahora = reloj();
      // Lo que falla en cada arranque no se cura recargando sin fin: a la cuarta se deja como está.
      if (ventana.isDestroyed() || reason === 'clean-exit' || !quedanRecargas(ahora)) return;
      recargas.push(ahora);
      olvidarMarcaVieja();
      marca ??= { motivo: reason || 'caida', ts: Date.now() };
      darRespiro();
      setTimeout(() => {
        if (!ventana.isDestroyed()) webContents.reload();
      }, ANTES_DE_RECARGAR_MS);
    });

    const latido = setInterval(latir, LATIDO_MS);
    ventana.on('closed', () => {
      clearInterval(latido);
      clearTimeout(espera);
      ultimaRespuesta.delete(id);
    });
  };
}
