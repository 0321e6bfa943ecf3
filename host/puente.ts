/*
 * Builds one object of plain functions over `ipcRenderer` and exposes it to the page as `app`, so
 * the page gets named operations and never `ipcRenderer` itself. Traffic takes three shapes:
 * requests that return a promise, notices that expect no answer, and subscriptions that hand back
 * their own cancellation. The crash mark is read synchronously while the object is being built, so
 * it is already a plain value when the page receives it.
 */
import { contextBridge, ipcRenderer } from 'electron';
import type { MarcaDeFalla, PuenteDeEscritorio } from '../src/base/tipos/puente.ts';

/**
 * Lo que la página ve del programa de escritorio. Aquí no se revisa nada: cada petición se revisa donde
 * se atiende, el único lado que la página no puede saltarse.
 */

const pedir = (canal: string) => () => ipcRenderer.invoke(canal);
/**
 * The page passes a single `carga`, so an operation with several values has to send them as fields
 * of one object.
 */
const pedirCon = (canal: string) => (carga: unknown) => ipcRenderer.invoke(canal, carga);
/**
 * Nothing comes back from `send`: the page cannot learn from this call whether the notice was
 * attended.
 */
const avisar = (canal: string) => () => ipcRenderer.send(canal);

/**
 * Each subscription makes its own `oyente`, and the function returned removes exactly that one.
 * Subscribing twice with the same `escucha` therefore delivers twice, until both are cancelled.
 */
function alOir<Dato>(canal: string) {
  return (escucha: (dato: Dato) => void) => {
    // Drops the Electron event, so the page receives the data alone.
    const oyente = (_evento: unknown, dato: Dato) => escucha(dato);
    ipcRenderer.on(canal, oyente);
    return () => {
      ipcRenderer.removeListener(canal, oyente);
    };
  };
}

/** Se lee antes de que corra la página: necesita saber que viene de una falla para armar su estado. */
function leerMarcaDeFalla(): MarcaDeFalla | null {
  try {
    // `sendSync` stops this process until the other side answers, so its handler must reply
    // quickly.
    return ipcRenderer.sendSync('fallas:marca') ?? null;
  } catch {
    // A failed read counts as no previous crash, and the rest of the bridge still gets built.
    return null;
  }
}

/**
 * A missing version becomes an empty string, so the three fields are strings in any case.
 */
const { electron = '', chrome = '', node = '' } = process.versions as Record<string, string>;

const app: PuenteDeEscritorio = {
  versions: { electron, chrome, node },
  fallaPrevia: leerMarcaDeFalla(),
  fallaRecibida: avisar('fallas:recibida'),
  ventana: {
    minimizar: avisar('ventana:minimizar'),
    maximizar: avisar('ventana:maximizar'),
    cerrar: avisar('ventana:cerrar'),
    alCambiar: alOir('ventana:estado'),
  },
  disco: {
    libre: pedir('disco:libre'),
    guardando: (hay) => ipcRenderer.send('disco:guardando', hay),
  },
  sesion: {
    estado: (abierta) => ipcRenderer.send('sesion:estado', Boolean(abierta)),
    // The inner arrow discards whatever came with the message; the cancellation from `alOir` is
    // still returned.
    alIntentarCerrar: (escucha) => alOir('sesion:cierre-bloqueado')(() => escucha()),
  },
  respaldos: {
    guardar: pedirCon('respaldos:guardar'),
    guardarComo: pedirCon('respaldos:guardar-como'),
    lista: pedirCon('respaldos:lista'),
    leer: pedirCon('respaldos:leer'),
    elegir: pedir('respaldos:elegir'),
    abrirCarpeta: pedir('respaldos:abrir-carpeta'),
    hay: pedir('respaldos:hay'),
    porSubir: pedirCon('respaldos:por-subir'),
    anotarPorSubir: pedirCon('respaldos:anotar-por-subir'),
  },
  aparatos: {
    buscar: pedir('aparatos:buscar'),
    imprimir: pedirCon('aparatos:imprimir'),
    cajon: pedirCon('aparatos:cajon'),
    probarRed: pedirCon('aparatos:probar-red'),
    pesar: pedirCon('aparatos:pesar'),
    escuchar: pedirCon('aparatos:escuchar'),
    detener: pedir('aparatos:detener'),
    paginas: pedirCon('aparatos:paginas'),
    reconocer: pedirCon('aparatos:reconocer'),
    buscarBascula: pedirCon('aparatos:buscar-bascula'),
    // Wraps the number, so the handler receives `{ cuantos: 20 }` and not a bare 20.
    bitacora: (cuantos) => ipcRenderer.invoke('aparatos:bitacora', { cuantos }),
    interrogar: pedirCon('aparatos:interrogar'),
    buscarEnRed: pedir('aparatos:buscar-red'),
    instalar: pedirCon('aparatos:instalar'),
    alBuscar: alOir('aparatos:deteccion'),
    alPeso: alOir('aparatos:peso'),
    simular: pedirCon('aparatos:simular'),
    alPapel: alOir('aparatos:papel'),
  },
  legal: { guardarPDF: pedirCon('legal:guardar-pdf') },
  reportes: {
    guardarPDF: pedirCon('reportes:guardar-pdf'),
    elegirRuta: pedirCon('reportes:elegir-ruta'),
    escribir: pedirCon('reportes:escribir-pdf'),
    alComponer: (escucha) => alOir('reportes:componiendo')(() => escucha()),
    detener: avisar('reportes:detener'),
  },
  copiar: pedirCon('portapapeles:copiar'),
  mensajeria: { abrirWhatsApp: pedirCon('mensajeria:abrir-whatsapp') },
  actualizaciones: {
    estado: pedir('actualizaciones:estado'),
    buscar: pedir('actualizaciones:buscar'),
    descargar: pedir('actualizaciones:descargar'),
    instalar: pedir('actualizaciones:instalar'),
    alCambiar: alOir('actualizaciones:estado'),
  },
  ia: {
    disponible: pedir('ia:disponible'),
    chatear: pedirCon('ia:chatear'),
    analizar: pedirCon('ia:analizar'),
  },
};

// Has to come after `app` is complete, because the page gets a bridged copy and later changes here
// would not reach it.
contextBridge.exposeInMainWorld('app', app);

// Contesta el hilo que pinta la página: si se congela, se calla, y ese silencio es la señal.
ipcRenderer.on('vigia:ping', () => ipcRenderer.send('vigia:pong'));
