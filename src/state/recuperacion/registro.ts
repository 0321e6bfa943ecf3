import { uid } from '../../base/ids.ts';
import type { TareaPedible } from '../../reglas/configuracion/solicitudes.ts';
import { TAREAS } from '../../reglas/configuracion/tareas.datos.ts';
import { guardarLocal, leerRegistroLocal } from '../memoriaLocal.ts';
import { tutorialCorriendo } from '../tutorial/ejemplos.ts';
import { type TicketsAbiertos, ticketsFirmes, ventanaFirme } from './apagon.ts';
import { decidirRecuperacion, type RecuperacionDeFalla, type RegistroDeRecuperacion } from './decision.ts';

const CLAVE = 'tarvi.recuperacion.v1';
const ESPERA_MS = 350;
const LARGO_MOTIVO = 200;

let reloj: ReturnType<typeof setTimeout> | undefined;
let cambioLoTecleado = false;
let cambioElTicket = false;

// Se decide antes de que nadie lea ni escriba el registro.
const guardado: RegistroDeRecuperacion = leerRegistroLocal(CLAVE) ?? {};
const decision = decidirRecuperacion(guardado, window.app?.fallaPrevia ?? null, Date.now());
/** Esta carga de la página. */
export const pagina = uid('pagina');
let registro: RegistroDeRecuperacion = decision.registro;
guardarRecuperacion();

/** Lo que había en el registro al abrir la página, aunque después haya cambiado. */
export const registroAlCargar: Readonly<RegistroDeRecuperacion> = decision.registro;

/** A dónde regresar después de una falla; null si esta carga es una cualquiera. */
export const recuperacionDeFalla: RecuperacionDeFalla | null = decision.falla;

export function guardarRecuperacion(): void {
  clearTimeout(reloj);
  reloj = undefined;
  guardarLocal(CLAVE, JSON.stringify(registro));
  const { modulo, ventana, borradores, ts } = registro;
  if (cambioLoTecleado)
    void ventanaFirme.guardar(modulo && ventana ? { pagina, modulo, ventana, borradores, ts } : null);
  cambioLoTecleado = false;
  if (cambioElTicket) guardarTickets();
}

function guardarTickets(): void {
  cambioElTicket = false;
  const { carrito, espera, tsTicket, cambiosTicket } = registro;
  void ticketsFirmes.guardar({ carrito, espera, tsTicket, cambiosTicket });
}

/** Los cambios seguidos se escriben juntos, sin volver a empezar la espera. */
function anotar(cambios: Partial<RegistroDeRecuperacion>): void {
  registro = { ...registro, ...cambios, ts: Date.now() };
  reloj ??= setTimeout(guardarRecuperacion, ESPERA_MS);
}

export function anotarRecuperacion(campo: 'modulo' | 'carrito' | 'espera', valor: unknown): void {
  // Lo que un tutorial escribe es de ejemplo: después de una falla parecería de la tienda.
  if (campo !== 'modulo' && tutorialCorriendo()) return;
  const deTicket = campo !== 'modulo' && {
    tsTicket: Date.now(),
    cambiosTicket: (registro.cambiosTicket ?? 0) + 1,
  };
  anotar({ [campo]: valor, ...deTicket });
  if (!deTicket) return;
  cambioElTicket = true;
  // Lo que se acaba de pasar solo espera a verse. El que quedó vacío no corre prisa.
  if (Array.isArray(valor) && valor.length > 0) requestAnimationFrame(guardarYaPintados);
}

/** Corre antes de pintar; la tarea que deja, después. Una ventana tapada no pinta, y ahí guarda el reloj. */
function guardarYaPintados(): void {
  setTimeout(() => cambioElTicket && guardarTickets());
}

/** Un apagón dejó aquí unos tickets más viejos que los del disco. */
export function reponerTickets(tickets: TicketsAbiertos): void {
  registro = { ...registro, ...tickets };
  guardarRecuperacion();
}

let enFalla = false;

/** La pantalla falló: sus ventanas se desarman, pero nadie las cerró, y lo tecleado tiene que volver. */
export function conservarBorradores(): void {
  enFalla = true;
}

export { type TareaPedible, tutorialCorriendo };

/** Lo tecleado al hacer una tarea, para abrirla otra vez donde se quedó; sin borrador, lo olvida. */
export function anotarBorrador(tarea: TareaPedible, borrador?: unknown): void {
  if (enFalla || tutorialCorriendo()) return;
  cambioLoTecleado = true;
  const { [tarea]: anterior, ...otros } = registro.borradores ?? {};
  if (borrador != null) {
    const ventana = { id: tarea, titulo: TAREAS[tarea].nombre };
    anotar({ borradores: { ...otros, [tarea]: borrador }, ventana });
  } else anotar({ borradores: otros, ventana: registro.ventana?.id === tarea ? null : registro.ventana });
}

/** La siguiente carga regresará a donde se estaba. */
export function pedirRecuperacion(motivo: string): void {
  registro = { ...registro, recuperar: { motivo: motivo.slice(0, LARGO_MOTIVO), ts: Date.now() } };
  guardarRecuperacion();
}

window.addEventListener('beforeunload', () => reloj && guardarRecuperacion());
window.addEventListener('pagehide', () => {
  registro = { ...registro, cerrada: pagina };
  guardarRecuperacion();
});
