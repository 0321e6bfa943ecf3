import { onIdTokenChanged } from 'firebase/auth';
import type { AlHilo } from '../oyente/hilo.ts';
import type { DeLaIdentidad, PedidoDePase } from '../oyente/identidadPrestada.ts';
import type { Aviso, Pedido } from '../oyente/mensajes.ts';
import { crearOido, type Oido } from '../oyente/oido.ts';
import { opcionesDeApp, puertosLocales } from './ajustes.ts';
import { obtenerApp, obtenerAuth } from './conexion.ts';
import type { ErrorDeNube } from './errores.ts';

type Pedir = (pedido: Pedido) => void;
type Recibir = (aviso: () => Aviso) => void;

let oido: Oido | null = null;

/** Por donde la página se entera de lo que hay en la nube. */
export function obtenerOido(): Oido {
  oido ??= abrirOido();
  return oido;
}

function abrirOido(): Oido {
  obtenerAuth(); // sin ella abierta, se preguntaría sin decir de qué equipo
  const { oido, recibir } = crearOido((pedido) => {
    const { id } = pedido;
    abierto.then(
      (pedir) => pedir(pedido),
      (error) => recibir(() => ({ tipo: 'fallo', id, error })),
    );
  });
  // En un navegador puede haber otra pestaña con la misma copia, y desde otro hilo no se ponen de acuerdo.
  const abierto = window.app
    ? escucharEnOtroHilo(recibir).catch((error) => {
        console.error('[nube] se escucha en el hilo de la pantalla:', error);
        return escucharAqui(recibir);
      })
    : escucharAqui(recibir);
  return oido;
}

async function escucharAqui(recibir: Recibir): Promise<Pedir> {
  const [{ abrirBaseConCopia }, { crearOyente }] = await Promise.all([
    import('../oyente/baseConCopia.ts'),
    import('../oyente/oyente.ts'),
  ]);
  const opciones = { puerto: puertosLocales()?.base, soloUnaVentana: Boolean(window.app) };
  return crearOyente(abrirBaseConCopia(obtenerApp(), opciones), (aviso) => recibir(() => aviso));
}

function escucharEnOtroHilo(recibir: Recibir): Promise<Pedir> {
  const hilo = new Worker(new URL('../oyente/hilo.ts', import.meta.url), { type: 'module' });
  const decir = (mensaje: AlHilo, ceder: Transferable[] = []) => hilo.postMessage(mensaje, ceder);
  return new Promise((seguir, fallar) => {
    hilo.onerror = ({ message }) => fallar(new Error(message || 'el otro hilo no abrió'));
    hilo.onmessage = () => {
      // Lo que falle allá se reporta como si fallara aquí.
      hilo.onerror = ({ message }) => reportError(new Error(message));
      hilo.onmessage = (suceso: MessageEvent<Aviso>) => recibir(() => suceso.data);
      const { port1, port2: identidad } = new MessageChannel();
      const puerto = puertosLocales()?.base;
      decir({ tipo: 'empezar', opciones: opcionesDeApp(), puerto, identidad }, [identidad]);
      cuidarIdentidad(port1);
      for (const suceso of ['online', 'offline'] as const) {
        window.addEventListener(suceso, () => decir({ tipo: 'red', suceso }));
      }
      seguir(decir);
    };
  });
}

/** Contesta quién es esta computadora a quien escucha en otro hilo. */
function cuidarIdentidad(puerto: MessagePort): void {
  const auth = obtenerAuth();
  const contestar = (mensaje: DeLaIdentidad) => puerto.postMessage(mensaje);
  puerto.onmessage = async ({ data: { id, forzar } }: MessageEvent<PedidoDePase>) => {
    try {
      await auth.authStateReady();
      const accessToken = await auth.currentUser?.getIdToken(forzar);
      contestar({ tipo: 'pase', id, pase: accessToken ? { accessToken } : null });
    } catch (error) {
      const { code = '', message = '' } = error as ErrorDeNube;
      contestar({ tipo: 'pase', id, pase: null, falla: { code, message } });
    }
  };
  onIdTokenChanged(auth, (usuario) => contestar({ tipo: 'cambio', uid: usuario?.uid ?? null }));
}
