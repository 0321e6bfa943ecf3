import { onIdTokenChanged } from '@firebase/auth';
import type { ErrorDeNube } from '../errorDeNube.ts';
import type { AlHilo } from '../oyente/hilo.ts';
import type { PedidoDePase, RespuestaDePase } from '../oyente/identidadPrestada.ts';
import { lugarDeLaCopia } from '../oyente/lugarDeLaCopia.ts';
import type { Aviso, Pedido } from '../oyente/mensajes.ts';
import { crearOido, type Oido } from '../oyente/oido.ts';
import { opcionesDeApp, puertosLocales } from './ajustes.ts';
import { obtenerApp, obtenerAuth } from './conexion.ts';
import { pedirOtraCopia } from './copiaPorTirar.ts';
import { reconocerCopia } from './recibidas.ts';
import { identidadRecordada } from './recordada.ts';

type Pedir = (pedido: Pedido) => void;
type Recibir = (aviso: () => Aviso) => void;

/** Lo que se espera para abrir otro hilo cuando el que escuchaba falló; si sigue fallando, cada vez el doble. */
const ANTES_DE_OTRO_MS = 1_000;
/** Si el nuevo también falla antes de esto, lo que está mal es la copia local. */
const SEGUIDAS_MS = 60_000;
/** Cada cuánto se ve si el pase está por vencer. */
const REVISAR_PASE_MS = 10_000;

let oido: Oido | null = null;

/** Por donde la página se entera de lo que hay en la nube. */
export function obtenerOido(): Oido {
  oido ??= abrirOido();
  return oido;
}

function abrirOido(): Oido {
  obtenerAuth(); // sin ella abierta, se preguntaría sin decir de qué equipo
  const { oido, recibir, preguntarDeNuevo } = crearOido((pedido) => {
    const { id } = pedido;
    abierto.then(
      (pedir) => pedir(pedido),
      (error) => recibir(() => ({ tipo: 'fallo', id, error })),
    );
  }, reconocerCopia);
  let espera = ANTES_DE_OTRO_MS;
  let ultimaFalla = Number.NEGATIVE_INFINITY;
  const abrirOtro = () => {
    const ahora = performance.now();
    if (ahora - ultimaFalla < SEGUIDAS_MS) {
      espera *= 2;
      pedirOtraCopia();
    } else espera = ANTES_DE_OTRO_MS;
    ultimaFalla = ahora;
    abierto = new Promise((seguir) => setTimeout(seguir, espera)).then(abrirHilo);
    preguntarDeNuevo();
  };
  const abrirHilo = () =>
    escucharEnOtroHilo(recibir, abrirOtro).catch((error) => {
      console.error('[nube] se escucha en el hilo de la pantalla:', error);
      return escucharAqui(recibir);
    });
  // En un navegador puede haber otra pestaña con la misma copia, y desde otro hilo no se ponen de acuerdo.
  let abierto = window.app ? abrirHilo() : escucharAqui(recibir);
  return oido;
}

async function escucharAqui(recibir: Recibir): Promise<Pedir> {
  const [{ abrirBaseConCopia }, { crearOyente }] = await Promise.all([
    import('../oyente/baseConCopia.ts'),
    import('../oyente/oyente.ts'),
  ]);
  const opciones = { puerto: puertosLocales()?.base, soloUnaVentana: Boolean(window.app) };
  const db = abrirBaseConCopia(obtenerApp(), opciones);
  return crearOyente(db, (aviso) => recibir(() => aviso), opciones);
}

let adelantado: Promise<Worker> | null = null;

/** Cargarse le toma un rato, y no depende de nada: va antes de saber cuál es la copia. */
export function adelantarHilo(): void {
  if (!window.app) return;
  adelantado = cargarHilo();
  adelantado.catch(() => {}); // se sabrá al usarlo
}

function cargarHilo(): Promise<Worker> {
  const hilo = new Worker(new URL('../oyente/hilo.ts', import.meta.url), { type: 'module' });
  return new Promise((listo, fallar) => {
    hilo.onerror = ({ message }) => fallar(new Error(message || 'el otro hilo no abrió'));
    hilo.onmessage = () => listo(hilo);
  });
}

/** Firestore no se repone de una falla suya: sigue ahí, sin contestar. Entonces el hilo se cierra, y `alFallar`. */
async function escucharEnOtroHilo(recibir: Recibir, alFallar: () => void): Promise<Pedir> {
  const cargado = adelantado ?? cargarHilo();
  adelantado = null;
  const hilo = await cargado;
  const decir = (mensaje: AlHilo, ceder: Transferable[] = []) => hilo.postMessage(mensaje, ceder);
  const dejar = new AbortController();
  const { signal } = dejar;
  hilo.onerror = ({ message }) => {
    if (signal.aborted) return;
    hilo.terminate();
    dejar.abort();
    // Como si hubiera fallado aquí.
    reportError(new Error(message));
    alFallar();
  };
  hilo.onmessage = (suceso: MessageEvent<Aviso>) => {
    if (!signal.aborted) recibir(() => suceso.data);
  };
  const { port1, port2: identidad } = new MessageChannel();
  const puerto = puertosLocales()?.base;
  const copiaAparte = lugarDeLaCopia().aparte;
  decir({ tipo: 'empezar', opciones: opcionesDeApp(), puerto, identidad, copiaAparte }, [identidad]);
  signal.addEventListener('abort', cuidarIdentidad(port1, decir));
  for (const suceso of ['online', 'offline'] as const) {
    window.addEventListener(suceso, () => decir({ tipo: 'red', suceso }), { signal });
  }
  return decir;
}

/** Le dice quién es esta computadora a quien escucha en otro hilo, y le da sus pases. Regresa cómo dejar de hacerlo. */
function cuidarIdentidad(puerto: MessagePort, decir: (mensaje: AlHilo) => void): () => void {
  const auth = obtenerAuth();
  const contestar = (respuesta: RespuestaDePase) => puerto.postMessage(respuesta);
  puerto.onmessage = async ({ data: { id, forzar } }: MessageEvent<PedidoDePase>) => {
    try {
      await auth.authStateReady();
      const accessToken = await auth.currentUser?.getIdToken(forzar);
      contestar({ id, pase: accessToken ? { accessToken } : null });
    } catch (error) {
      const { code = '', message = '' } = error as ErrorDeNube;
      contestar({ id, pase: null, falla: { code, message } });
    }
  };
  // Con la que se conoce ya puede leer la copia; a la nube le pregunta con su pase, que espera a la de verdad.
  let yaDicha = identidadRecordada()?.uid;
  if (yaDicha) decir({ tipo: 'identidad', uid: yaDicha });
  const dejarDeVer = onIdTokenChanged(auth, (usuario) => {
    const uid = usuario?.uid ?? null;
    if (uid !== yaDicha) decir({ tipo: 'identidad', uid });
    yaDicha = undefined;
  });
  let cuidando = true;
  const cuidarPase = async () => {
    while (cuidando) {
      // Pedirlo lo renueva cinco minutos antes de que venza, y el nuevo dice si la computadora ya es de otra tienda.
      await auth.currentUser?.getIdToken().catch(() => {});
      await new Promise((seguir) => setTimeout(seguir, REVISAR_PASE_MS));
    }
  };
  void cuidarPase();
  return () => {
    cuidando = false;
    dejarDeVer();
  };
}
