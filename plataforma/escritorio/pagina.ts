/**
 * Corre en cada página antes que la página misma: le da al guion de precarga un `require('electron')`
 * y lleva sus mensajes. Se construye aparte y llega a la página como texto.
 */
import { codificar, decodificar } from './clonar.ts';

/** Lo que la capa escribe delante de este guion. */
declare const CONFIGURACION: {
  /** Nombre, distinto en cada arranque, por el que el anfitrión le habla a la página. */
  clave: string;
  sincrono: string;
  versiones: Record<string, string>;
  plataforma: string;
};
declare const PRECARGA:
  | ((requerir: (modulo: string) => unknown, modulo: object, exports: object, proceso: object) => void)
  | null;

type Funcion = (...argumentos: unknown[]) => unknown;
type Respuesta = { error: string } | { valor: unknown };

const global = window as unknown as Record<string, unknown>;
const puente = global.__puente as ((texto: string) => void) | undefined;
delete global.__puente;

// Como en Electron, los marcos de adentro (vistas previas, reportes) no ven el puente.
if (window.top === window && puente) preparar(puente);

/** Un mensaje más largo detendría la página mientras cruza: va en pedazos, y entre uno y otro se atiende lo demás. */
const PEDAZO = 100_000;

function preparar(enviar: (texto: string) => void): void {
  const oyentes = new Map<string, Funcion[]>();
  const espera = new Map<number, { cumplir: (valor: unknown) => void; fallar: (error: Error) => void }>();
  let ultimo = 0;

  let junto = '';
  Object.defineProperty(window, CONFIGURACION.clave, {
    value(pedazo: string, empieza: boolean, termina: boolean) {
      junto = empieza ? pedazo : junto + pedazo;
      if (!termina) return;
      const [tipo, a, b] = decodificar(junto) as [string, never, never];
      junto = '';
      if (tipo === 'respuesta') responder(a, b);
      else
        for (const oyente of [...(oyentes.get(a) ?? [])])
          oyente({ sender: ipcRenderer }, ...(b as unknown[]));
    },
  });

  function responder(id: number, respuesta: Respuesta): void {
    const pendiente = espera.get(id);
    espera.delete(id);
    if ('error' in respuesta) pendiente?.fallar(new Error(respuesta.error));
    else pendiente?.cumplir(respuesta.valor);
  }

  async function enviarEnPedazos(id: number, texto: string): Promise<void> {
    for (let i = 0; i < texto.length; i += PEDAZO) {
      const pedazo = texto.slice(i, i + PEDAZO);
      enviar(JSON.stringify({ id, pedazo, empieza: i === 0, termina: i + PEDAZO >= texto.length }));
      await new Promise((seguir) => setTimeout(seguir));
    }
  }

  const ipcRenderer = {
    send: (canal: string, ...datos: unknown[]) => enviar(codificar(['enviar', canal, datos])),
    invoke: (canal: string, ...datos: unknown[]) =>
      new Promise((cumplir, fallar) => {
        const id = ++ultimo;
        const texto = codificar(['pedir', canal, datos, id]);
        espera.set(id, { cumplir, fallar });
        if (texto.length > PEDAZO) void enviarEnPedazos(id, texto);
        else enviar(texto);
      }),
    sendSync(canal: string, ...datos: unknown[]) {
      const peticion = new XMLHttpRequest();
      peticion.open('POST', CONFIGURACION.sincrono, false);
      peticion.send(codificar([canal, datos]));
      return decodificar(peticion.responseText);
    },
    on(canal: string, oyente: Funcion) {
      oyentes.set(canal, [...(oyentes.get(canal) ?? []), oyente]);
      return ipcRenderer;
    },
    off(canal: string, oyente: Funcion) {
      const lista = [...(oyentes.get(canal) ?? [])];
      const lugar = lista.indexOf(oyente);
      if (lugar >= 0) lista.splice(lugar, 1);
      oyentes.set(canal, lista);
      return ipcRenderer;
    },
    removeListener: (canal: string, oyente: Funcion) => ipcRenderer.off(canal, oyente),
  };
  const contextBridge = {
    exposeInMainWorld: (nombre: string, api: unknown) =>
      Object.defineProperty(window, nombre, { value: cruzar(api), enumerable: true }),
  };

  vigilarVentana(() => enviar(codificar(['ventana', document.hasFocus()])));

  const modulo = { exports: {} };
  const requerir = (nombre: string) => {
    if (nombre === 'electron') return { contextBridge, ipcRenderer };
    throw new Error(`module not found: ${nombre}`);
  };
  const proceso = { versions: CONFIGURACION.versiones, platform: CONFIGURACION.plataforma, env: {} };
  try {
    PRECARGA?.(requerir, modulo, modulo.exports, proceso);
  } catch (error) {
    enviar(codificar(['precarga', error instanceof Error ? (error.stack ?? error.message) : String(error)]));
  }
}

/** Lo que pasa por el puente se copia y se congela; de una función solo cruza la llamada. */
function cruzar(valor: unknown): unknown {
  if (typeof valor === 'function') return (...datos: unknown[]) => cruzar(valor(...datos.map(cruzar)));
  if (valor instanceof Promise) {
    return valor.then(cruzar, (error) => {
      throw cruzar(error);
    });
  }
  if (valor === null || typeof valor !== 'object') return valor;
  if (Array.isArray(valor)) return Object.freeze(valor.map(cruzar));
  const prototipo = Object.getPrototypeOf(valor);
  if (prototipo !== Object.prototype && prototipo !== null) return structuredClone(valor);
  return Object.freeze(Object.fromEntries(Object.entries(valor).map(([clave, v]) => [clave, cruzar(v)])));
}

function vigilarVentana(avisar: () => void): void {
  for (const evento of ['resize', 'focus', 'blur']) addEventListener(evento, avisar);
  document.addEventListener('visibilitychange', avisar);
  // Así Chromium pregunta antes de cada cierre, y quien decide es el anfitrión.
  addEventListener('beforeunload', (evento) => evento.preventDefault());
}
