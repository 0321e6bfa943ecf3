import type { MarcaDeFalla } from '../../base/tipos/puente.ts';

/** La ventana abierta la última vez; `id` es el de su formulario. */
export interface VentanaAbierta {
  id: string;
  titulo?: string;
}

/** Lo que se estaba haciendo, guardado en esta computadora. Todo campo puede faltar. */
export interface RegistroDeRecuperacion {
  modulo?: string;
  carrito?: unknown;
  espera?: unknown;
  /** Milisegundos del último cambio de `carrito` o `espera`. */
  tsTicket?: number;
  /** Cuántas veces han cambiado. */
  cambiosTicket?: number;
  borradores?: Record<string, unknown>;
  ventana?: VentanaAbierta | null;
  /** Milisegundos del último cambio de cualquier campo. */
  ts?: number;
  /** La última página que se cerró por su cuenta; a la que no, se le fue la luz. */
  cerrada?: string;
  /** Alguien pidió que la siguiente carga regrese a donde estaba. */
  recuperar?: { motivo: string; ts: number };
  recuperadoEn?: number;
  /** Recuperaciones seguidas: la página volvió a caerse enseguida. */
  intentos?: number;
}

export interface RecuperacionDeFalla {
  motivo: string | null;
  /** La falla la notó el programa; si no, la pidió quien vio la pantalla de falla. */
  desdeVentana: boolean;
  modulo: string | null;
  ventana: VentanaAbierta | null;
  borradores: Record<string, unknown>;
  intentos: number;
}

const VIGENCIA_RECUPERACION_MS = 20 * 60_000;
const VENTANA_REINTENTO_MS = 45_000;
const VIGENCIA_SIN_FALLA_MS = 3 * 60 * 60_000;

const haceMenosDe = (ms: number, ts: unknown, ahora: number): boolean =>
  typeof ts === 'number' && ts > 0 && ahora - ts < ms;

/** Lo guardado en otro rato ya nadie espera encontrarlo como lo dejó. */
export const esDeEsteRato = (ts: unknown, ahora: number): boolean =>
  haceMenosDe(VIGENCIA_RECUPERACION_MS, ts, ahora);

/** Si esta carga viene de una falla, a dónde hay que regresar, y cómo queda el registro después de decidirlo. */
export function decidirRecuperacion(
  guardado: RegistroDeRecuperacion,
  marca: MarcaDeFalla | null,
  ahora: number,
): { registro: RegistroDeRecuperacion; falla: RecuperacionDeFalla | null } {
  const { recuperar, ...registro } = guardado;
  if (!recuperar && !marca) return { registro: guardado, falla: null };
  if (!esDeEsteRato(registro.ts, ahora)) return { registro, falla: null };

  const seguida = haceMenosDe(VENTANA_REINTENTO_MS, registro.recuperadoEn, ahora);
  const intentos = seguida ? (registro.intentos ?? 0) + 1 : 1;
  // Si volvió a caerse enseguida, quizá la tiró la ventana que se le reabrió.
  const conVentana = intentos === 1;
  return {
    registro: { ...registro, intentos, recuperadoEn: ahora },
    falla: {
      motivo: recuperar ? recuperar.motivo : marca?.motivo || 'ventana',
      desdeVentana: !recuperar,
      modulo: registro.modulo ?? null,
      ventana: (conVentana && registro.ventana) || null,
      borradores: conVentana ? { ...registro.borradores } : {},
      intentos,
    },
  };
}

/** Sin falla de por medio también vuelve lo de hace poco: los tickets, y lo que se escribía al irse la luz. */
export const esDeHacePoco = (ts: unknown, ahora: number): boolean =>
  haceMenosDe(VIGENCIA_SIN_FALLA_MS, ts, ahora) && (ts as number) <= ahora;
