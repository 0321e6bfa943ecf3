/*
 * Gathers in one object what the open shop needs from the page: time, session, devices, recovered
 * tickets, drawer and mail. Most entries hand over an existing function; the rest adapt its
 * arguments or result. Exit, drawer and mail are started without waiting, so the caller gets no
 * result back.
 */
import { uid } from '../../base/ids.ts';
import { llamarAcceso } from '../accesos/accesosNube.ts';
import { pulsoCajonPorMovimiento } from '../aparatos/pulsoCajon.ts';
import { mandarAvisoAlDueno } from '../correos/avisoAlDueno.ts';
import { dispositivoLocal, listarDispositivos } from '../dispositivos/dispositivosTienda.ts';
import { ahoraEnLaNube } from '../nube/reloj.ts';
import type { EstaComputadora } from '../nucleo/estaComputadora.ts';
import { tomarCarritoRecuperado, tomarEsperaRecuperada } from '../recuperacion/recuperado.ts';
import { anotarRecuperacion, recuperacionDeFalla } from '../recuperacion/registro.ts';
import {
  alCambiarSesion,
  olvidarHuerfana,
  sesionActual,
  sesionHuerfana,
  terminarSesion,
} from '../sesion/sesion.ts';

/** La computadora de verdad, como la ve la tienda abierta en esta página. */
export const computadoraDeLaPagina: EstaComputadora = {
  // Takes the time from ahoraEnLaNube instead of reading the local clock directly, with a new Date
  // on each call.
  ahora: () => new Date(ahoraEnLaNube()),
  uid,
  despues(ms, tarea) {
    // The caller gets the way to cancel; calling it after the task has run does nothing.
    const reloj = setTimeout(tarea, ms);
    return () => clearTimeout(reloj);
  },
  enLinea: () => navigator.onLine,
  sesion: {
    actual: sesionActual,
    suscribir: alCambiarSesion,
    terminar: terminarSesion,
    huerfana: sesionHuerfana,
    olvidarHuerfana,
    salir: (token) => void llamarAcceso('salir', { sesion: token }),
  },
  dispositivo: dispositivoLocal,
  computadoras: listarDispositivos,
  recuperacion: {
    tomarTickets() {
      // Both are taken before checking, so a recovered espera comes back even without a carrito.
      // Null means there was neither.
      const carrito = tomarCarritoRecuperado();
      const espera = tomarEsperaRecuperada();
      if (!carrito && !espera) return null;
      return { carrito, espera, porFalla: recuperacionDeFalla !== null };
    },
    anotar: anotarRecuperacion,
  },
  pulsoCajon: (movimiento, avisar) => void pulsoCajonPorMovimiento(movimiento, { avisar }),
  correo: (carta) => void mandarAvisoAlDueno(carta),
};
