import type { Dispositivo, LatidoSesion, Sesion } from '../../base/tipos/accesos.ts';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';

export type Avisar = (texto: string, tipo?: 'ok' | 'bad') => void;

export interface MovimientoDeDinero {
  /** "fondo" es con lo que se abre la caja. */
  tipo: MovimientoCaja['tipo'] | 'fondo';
  /** Lo que pasa por el cajón. */
  monto: Pesos;
}

export interface TicketsGuardados {
  carrito: unknown;
  espera: unknown;
  porFalla: boolean;
}

/**
 * Lo que la tienda toma de la computadora. Entra como argumento para que varias computadoras de una misma
 * tienda puedan vivir en un solo proceso, con su propio reloj.
 */
export interface EstaComputadora {
  ahora(): Date;
  uid(prefijo: string): string;
  /** Corre la tarea más tarde; regresa cómo cancelarla. */
  despues(ms: number, tarea: () => void): () => void;
  enLinea(): boolean;

  sesion: {
    actual(): Sesion | null;
    suscribir(escucha: () => void): () => void;
    terminar(): void;
    /** La que dejó abierta una ventana que se cerró. */
    huerfana(): LatidoSesion | null;
    olvidarHuerfana(): void;
    /** Avisa al servicio que ese token ya no se usa; no espera respuesta. */
    salir(token: string): void;
  };
  /** Esta computadora entre las de la tienda, o null si no se ha dado de alta. */
  dispositivo(tiendaId: string | null): { id: string; nombre: string } | null;
  /** Las computadoras vinculadas; null sin tienda o si no se pudieron leer. */
  computadoras(tiendaId: string | null): Promise<Dispositivo[] | null>;

  /** Lo que vuelve después de que la página se cae o se recarga. */
  recuperacion: {
    /** Los tickets de antes, una sola vez; `porFalla` cuando la página se cayó. */
    tomarTickets(): TicketsGuardados | null;
    anotar(campo: 'carrito' | 'espera', valor: unknown): void;
  };

  /** Abre el cajón por un movimiento de dinero. */
  pulsoCajon(movimiento: MovimientoDeDinero, avisar: Avisar): void;
  /** Encola un correo; no espera a que salga. */
  correo(carta: { para: string; asunto: string; cuerpo: string }): void;
}
