/*
 * Builds an in-memory computer whose time moves only when a test says so. Scheduled tasks wait in
 * a set until the clock is advanced far enough, and session changes reach subscribers
 * synchronously. Emails, drawer pulses and saved tickets are kept in objects the test can inspect
 * directly.
 */
import type { Sesion } from '../../base/tipos/accesos.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { EstaComputadora, TicketsGuardados } from './estaComputadora.ts';

export interface ComputadoraDePrueba extends EstaComputadora {
  /** Adelanta el reloj y corre lo que tocaba en ese rato. */
  pasar(ms: number): void;
  /** Alguien le mueve la hora. Lo que estaba por correr espera lo mismo que antes. */
  moverHora(ms: number): void;
  cambiarSesion(sesion: Sesion | null): void;
  readonly correos: { para: string; asunto: string; cuerpo: string }[];
  readonly pulsos: { tipo: string; monto: Pesos }[];
  /** Lo que quedaría en esta computadora si se apagara ahora. */
  readonly guardado: TicketsGuardados;
}

interface Opciones {
  ahora?: Date;
  computadora?: string;
  guardado?: Partial<TicketsGuardados>;
}

/** Una computadora sin pantalla: con su reloj, sus ids y su memoria. */
export function crearComputadoraDePrueba({
  ahora = new Date(2026, 11, 21, 10),
  computadora = 'c1',
  guardado = {},
}: Opciones = {}): ComputadoraDePrueba {
  let reloj = ahora.getTime();
  let siguienteId = 0;
  let sesion: Sesion | null = null;
  const escuchas = new Set<() => void>();
  const tareas = new Set<{ cuando: number; correr: () => void }>();
  const memoria: TicketsGuardados = { carrito: [], espera: [], porFalla: true, ...guardado };
  const correos: ComputadoraDePrueba['correos'] = [];
  const pulsos: ComputadoraDePrueba['pulsos'] = [];

  return {
    correos,
    pulsos,
    guardado: memoria,
    ahora: () => new Date(reloj),
    // One counter serves all prefixes: on c1, `venta` and then `pago` give venta_c1-1 and
    // pago_c1-2.
    uid: (prefijo) => `${prefijo}_${computadora}-${++siguienteId}`,
    despues(ms, correr) {
      const tarea = { cuando: reloj + ms, correr };
      tareas.add(tarea);
      return () => void tareas.delete(tarea);
    },
    pasar(ms) {
      // The clock jumps to the end first, so a task due after 1 s sees 5 s gone when 5 are
      // advanced.
      reloj += ms;
      // Goes over a copy in due order: what a task schedules meanwhile waits for the next call.
      for (const tarea of [...tareas].sort((a, b) => a.cuando - b.cuando)) {
        // A failed delete means an earlier task in this round already cancelled it.
        if (tarea.cuando > reloj || !tareas.delete(tarea)) continue;
        tarea.correr();
      }
    },
    moverHora(ms) {
      reloj += ms;
      // Due times shift with the clock, so a task 500 ms away remains 500 ms away.
      for (const tarea of tareas) tarea.cuando += ms;
    },
    enLinea: () => true,
    sesion: {
      actual: () => sesion,
      suscribir(escucha) {
        escuchas.add(escucha);
        return () => void escuchas.delete(escucha);
      },
      terminar: () => cambiarSesion(null),
      huerfana: () => null,
      olvidarHuerfana: () => {},
      salir: () => {},
    },
    cambiarSesion,
    dispositivo: () => ({ id: computadora, nombre: `Computadora ${computadora}` }),
    computadoras: async () => null,
    recuperacion: {
      tomarTickets: () => ({ ...memoria }),
      anotar(campo, valor) {
        memoria[campo] = valor;
      },
    },
    pulsoCajon: ({ tipo, monto }) => void pulsos.push({ tipo, monto }),
    correo: (carta) => void correos.push(carta),
  };

  function cambiarSesion(nueva: Sesion | null): void {
    sesion = nueva;
    // The session is already set, and the copy keeps subscriptions made meanwhile out of this
    // round.
    for (const avisar of [...escuchas]) avisar();
  }
}
