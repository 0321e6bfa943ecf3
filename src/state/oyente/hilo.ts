import { type FirebaseOptions, initializeApp } from '@firebase/app';
import { abrirBaseConCopia } from './baseConCopia.ts';
import { prestarIdentidad } from './identidadPrestada.ts';
import { abrirLugarAparte, type LugarDeLaCopia } from './lugarDeLaCopia.ts';
import type { Aviso, Pedido } from './mensajes.ts';
import { crearOyente } from './oyente.ts';

/** Lo que la página le dice a este hilo. El primero es `empezar`. */
export type AlHilo =
  | Pedido
  | {
      tipo: 'empezar';
      opciones: FirebaseOptions;
      puerto: number | undefined;
      identidad: MessagePort;
      /** La copia local tiene su propio lugar. */
      copiaAparte: boolean;
    }
  /** Un pase nuevo. Viene por aquí, antes que las preguntas que ya son de otra tienda. */
  | { tipo: 'identidad'; uid: string | null }
  | { tipo: 'red'; suceso: 'online' | 'offline' };

const hilo = globalThis as unknown as EventTarget & { postMessage(aviso: Aviso | 'listo'): void };
// Firestore busca en la ventana los avisos de que se fue o volvió el internet.
Object.assign(hilo, { window: hilo });

let aparte: LugarDeLaCopia | null = null;
let atender: (pedido: Pedido) => void;
let cambiarIdentidad: (uid: string | null) => void;

hilo.addEventListener('message', (suceso) => {
  const mensaje = (suceso as MessageEvent<AlHilo>).data;
  if (mensaje.tipo === 'empezar') {
    // Firestore abre su copia en la que encuentre con este nombre.
    if (mensaje.copiaAparte)
      Object.defineProperty(hilo, 'indexedDB', { value: (aparte as LugarDeLaCopia).bases });
    const app = initializeApp(mensaje.opciones);
    cambiarIdentidad = prestarIdentidad(app, mensaje.identidad);
    const db = abrirBaseConCopia(app, { puerto: mensaje.puerto, soloUnaVentana: true });
    atender = crearOyente(db, (aviso) => hilo.postMessage(aviso));
  } else if (mensaje.tipo === 'identidad') cambiarIdentidad(mensaje.uid);
  else if (mensaje.tipo === 'red') hilo.dispatchEvent(new Event(mensaje.suceso));
  else atender(mensaje);
});

// Una promesa que falla no le avisa a la página; un error, sí.
hilo.addEventListener('unhandledrejection', (suceso) => {
  throw (suceso as PromiseRejectionEvent).reason;
});

// La página no empieza hasta entonces.
void abrirLugarAparte().then((lugar) => {
  aparte = lugar;
  hilo.postMessage('listo');
});
