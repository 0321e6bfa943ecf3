/*
 * Moves an update through the phases of one shared state: a search offers a version, a download
 * fetches and checks it, and an installation checks it again before starting the installer.
 * arrancar has to run first, because it creates the installer that the other steps wait for.
 * Changes of state go through publicar, which also reports them through alCambiar. The phase
 * decides what may run next: a download needs 'disponible' and an installation needs 'lista'. The
 * accepted manifest and the path of the file stay outside the published state and link the search,
 * the download and the checks.
 */
import { rm, stat } from 'node:fs/promises';
import { join } from 'node:path';
import type { EstadoActualizacion, ProgresoDescarga } from '../src/base/tipos/actualizaciones.ts';
import type { PuenteActualizaciones, RespuestaA } from '../src/base/tipos/puente.ts';
import {
  type AvanceDeDescarga,
  type CargarInstalador,
  esArchivoAjeno,
  type Instalador,
} from './actualizaciones-instalador.ts';
import {
  bytesADescargar,
  compararVersiones,
  cotejarConFeed,
  historialVisible,
  type ManifiestoDeActualizacion,
  sha512DeArchivo,
} from './actualizaciones-nucleo.ts';
import { crearRegistro } from './actualizaciones-registro.ts';
import { crearSitio, ErrorActualizacion, type OpcionesDelSitio } from './actualizaciones-sitio.ts';

/** Para que la respuesta llegue a la página antes de que el programa salga. */
const ANTES_DE_SALIR_MS = 400;

const MENSAJES_DE_DESCARGA = {
  DescargaCorrupta:
    'El archivo descargado no coincide con la versión firmada y se descartó. Vuelve a descargar.',
  Descarga: 'La descarga no terminó. Revisa la conexión y vuelve a intentarlo: lo ya bajado se aprovecha.',
};

interface Opciones extends OpcionesDelSitio {
  versionActual: string;
  cargar: CargarInstalador;
  permitirSalir: () => void;
  alCambiar: (estado: EstadoActualizacion) => void;
}

/**
 * Cuándo se busca, se baja y se instala una versión nueva. Nada se baja sin un manifiesto firmado que diga
 * lo mismo que el instalador automático; nada se baja ni se instala solo, y antes de instalar se vuelve a
 * revisar el archivo.
 */
export function crearActualizador(opciones: Opciones) {
  const { versionActual, carpeta, base } = opciones;
  const anotar = crearRegistro(join(carpeta, 'registro.log'));
  const sitio = crearSitio(opciones, anotar);
  let estado: EstadoActualizacion = {
    fase: 'inactivo',
    versionActual,
    ultimaRevision: null,
    nueva: null,
    progreso: null,
    error: null,
    historial: [],
  };
  /** El manifiesto de la versión ofrecida: contra él se revisa lo que se baje. */
  let ofrecido: ManifiestoDeActualizacion | null = null;
  let descargado: string | undefined;
  let instalador: Promise<Instalador> | undefined;
  let busqueda: Promise<EstadoActualizacion> | undefined;
  let instalacion: ReturnType<typeof hacerInstalacion> | undefined;

  // Builds a new object instead of changing the old one, so a state handed out earlier keeps its
  // values. Fields missing from cambio carry over.
  function publicar(cambio: Partial<EstadoActualizacion>): EstadoActualizacion {
    estado = { ...estado, ...cambio };
    opciones.alCambiar(estado);
    return estado;
  }

  // Reads the published manifest first and asks the installer only when that version is newer. No
  // manifest, an equal version or an older one ends in 'al-dia'; a mismatch is thrown for
  // hacerBusqueda to publish.
  async function revisarServidor(): Promise<EstadoActualizacion> {
    const alDia = (cambio: Partial<EstadoActualizacion> = {}) =>
      publicar({ fase: 'al-dia', nueva: null, ultimaRevision: Date.now(), ...cambio });
    const manifiesto = await sitio.leerPublicado();
    if (!manifiesto) return alDia();
    const historial = historialVisible(manifiesto, versionActual);
    if (compararVersiones(manifiesto.version, versionActual) <= 0) return alDia({ historial });

    const cotejo = cotejarConFeed(manifiesto, await (await instalador!).revisar());
    if (!cotejo.ok) {
      anotar('ERROR', 'lo que ofrece el servidor no es lo firmado:', cotejo.motivo);
      throw new ErrorActualizacion(
        'NoCoincide',
        'La actualización del servidor no coincide con la versión firmada y se descartó. Vuelve a intentarlo más tarde.',
      );
    }
    // Set only after the match, because descargar and comprobarArchivo take the expected size and
    // hash from here.
    ofrecido = manifiesto;
    const { version, publicada, visible, notas, tamano } = manifiesto;
    return publicar({
      fase: 'disponible',
      historial,
      ultimaRevision: Date.now(),
      nueva: {
        version,
        publicada,
        visible,
        notas: visible ? (notas ?? null) : null,
        tamano,
        descarga: bytesADescargar(manifiesto, versionActual),
      },
    });
  }

  async function hacerBusqueda(manual: boolean): Promise<EstadoActualizacion> {
    // Kept from before 'buscando' so a quiet failure can put them back. An automatic search begun
    // in 'disponible' that finds no network returns to 'disponible' with nueva intact, so the
    // download is still possible.
    const { fase, error: antes } = estado;
    publicar({ fase: 'buscando', error: null });
    try {
      return await revisarServidor();
    } catch (error) {
      // An error that is not an ErrorActualizacion is reported as 'SinRed'.
      const { codigo, message: mensaje } =
        error instanceof ErrorActualizacion
          ? error
          : new ErrorActualizacion('SinRed', 'No se pudo consultar el servidor de actualizaciones.');
      anotar('WARN', 'búsqueda:', codigo, (error as Error).cause ?? error);
      // Una tienda sin internet es cosa de todos los días: solo se dice a quien lo pidió.
      if (!manual && codigo === 'SinRed') return publicar({ fase, error: antes });
      return publicar({ fase: 'error', nueva: null, error: { codigo, mensaje } });
    }
  }

  function buscar({ manual = false } = {}): Promise<EstadoActualizacion> {
    // A search publishes its own phases and would overwrite a download or an installation under
    // way, so here the current state is returned untouched.
    if (['no-disponible', 'descargando', 'lista', 'instalando'].includes(estado.fase))
      return Promise.resolve(estado);
    // Calls made during a search share its promise. Clearing it on success or failure lets the
    // next call ask the server again.
    busqueda ??= hacerBusqueda(manual).finally(() => {
      busqueda = undefined;
    });
    return busqueda;
  }

  /** Falla cuando el archivo bajado no es, byte por byte, el que se firmó. */
  async function comprobarArchivo(): Promise<void> {
    const corrupta = (detalle: string) => new ErrorActualizacion('DescargaCorrupta', detalle);
    if (!descargado || !ofrecido) throw corrupta('sin archivo');
    const datos = await stat(descargado).catch(() => null);
    if (!datos) throw corrupta('el archivo descargado no está');
    // The size goes first because comparing it needs no reading of the file; the hash is computed
    // only when the size fits.
    if (datos.size === ofrecido.tamano && (await sha512DeArchivo(descargado)) === ofrecido.sha512) return;
    // A failed deletion is swallowed so the caller still gets the corruption error.
    await rm(descargado, { force: true }).catch(() => {});
    throw corrupta('el archivo no coincide con lo firmado');
  }

  async function descargar(): Promise<{ ok: boolean; codigo?: string }> {
    // After a failed download the phase is 'error', so a new search has to bring back 'disponible'
    // before this gets past the check.
    if (estado.fase !== 'disponible' || !ofrecido) return { ok: false, codigo: 'NoHayActualizacion' };
    descargado = undefined;
    publicar({ fase: 'descargando', error: null, progreso: avanceDe({ total: ofrecido.tamano }) });
    try {
      descargado = await (await instalador!).descargar((avance) => publicar({ progreso: avanceDe(avance) }));
      await comprobarArchivo();
      publicar({ fase: 'lista', progreso: null });
      return { ok: true };
    } catch (error) {
      // Errors thrown by comprobarArchivo are ErrorActualizacion, so a bad file and one the
      // installer itself rejects share a code. Other failures count as an unfinished download.
      const ajeno = error instanceof ErrorActualizacion || esArchivoAjeno(error);
      const codigo = ajeno ? 'DescargaCorrupta' : 'Descarga';
      anotar('ERROR', 'descarga:', codigo, error);
      publicar({ fase: 'error', progreso: null, error: { codigo, mensaje: MENSAJES_DE_DESCARGA[codigo] } });
      return { ok: false, codigo };
    }
  }

  async function hacerInstalacion(): Promise<RespuestaA<PuenteActualizaciones['instalar']>> {
    if (estado.fase !== 'lista') return { ok: false, codigo: 'NoEstaLista' };
    try {
      // Time may pass between 'lista' and this call, so the file on disk is hashed again.
      await comprobarArchivo();
    } catch (error) {
      anotar('ERROR', 'instalar:', error);
      const mensaje = 'El archivo descargado cambió desde que se verificó. Vuelve a descargarlo.';
      publicar({ fase: 'error', error: { codigo: 'DescargaCorrupta', mensaje } });
      return { ok: false, codigo: 'DescargaCorrupta' };
    }
    const listo = await instalador!;
    publicar({ fase: 'instalando' });
    anotar('INFO', 'instalando', ofrecido?.version);
    opciones.permitirSalir();
    // The reply has already been returned when this runs, so ok: true means the installation was
    // scheduled, not finished. An exception here would reach no caller, hence the inner try.
    setTimeout(() => {
      try {
        listo.instalar();
      } catch (error) {
        alFallarInstalador(error);
      }
    }, ANTES_DE_SALIR_MS);
    return { ok: true };
  }

  /** Si el instalador no arranca el programa sigue abierto: se puede volver a pedir. */
  function alFallarInstalador(error: unknown): void {
    anotar('ERROR', 'electron-updater', error);
    // Also given to the loader as alFallar, so it may run in other phases; there it only logs.
    if (estado.fase === 'instalando') publicar({ fase: 'lista' });
  }

  return {
    estado: () => estado,
    buscar,
    descargar,
    /** Pedirlo dos veces es pedirlo una. */
    instalar() {
      // The promise settles once the timer is set, before the installer starts. A call made after
      // that finds 'instalando' and gets 'NoEstaLista'.
      instalacion ??= hacerInstalacion().finally(() => {
        instalacion = undefined;
      });
      return instalacion;
    },
    noDisponible: () => publicar({ fase: 'no-disponible', error: null }),
    async arrancar(): Promise<void> {
      const guardado = sitio.leerGuardado();
      if (guardado) publicar({ historial: historialVisible(guardado, versionActual) });
      try {
        // Stored before it is awaited, so a search that starts during loading waits for the same
        // installer.
        instalador = opciones.cargar({ base, anotar, alFallar: alFallarInstalador });
        await instalador;
      } catch (error) {
        anotar('ERROR', 'no se pudo cargar el instalador automático:', error);
        publicar({ fase: 'no-disponible' });
      }
    },
  };
}

/**
 * Fills in missing figures with 0 and keeps the percentage a whole number from 0 to 100: 45.6
 * becomes 46 and 100.7 becomes 100.
 */
function avanceDe({
  percent = 0,
  transferred = 0,
  total = 0,
  bytesPerSecond = 0,
}: AvanceDeDescarga): ProgresoDescarga {
  return {
    porcentaje: Math.min(100, Math.max(0, Math.round(percent))),
    bytes: transferred,
    total,
    velocidad: bytesPerSecond,
  };
}
