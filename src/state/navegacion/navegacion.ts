import type { SolicitudDeNavegacion } from '../../reglas/configuracion/solicitudes.ts';
import { TAREAS } from '../../reglas/configuracion/tareas.datos.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';

/** Pedir dos veces lo mismo son dos solicitudes. */
export type SolicitudPendiente = SolicitudDeNavegacion & { nonce: number };

export type Pantalla = 'seccion' | 'ventana';

const CADUCA_MS = 6000;
/** Lo que tarda más ya no va a llegar: nadie lo sigue esperando. */
const PACIENCIA_MS = 10_000;

const pendiente = crearValorVivo<SolicitudPendiente | null>(() => null);
let caducidad: ReturnType<typeof setTimeout> | undefined;
/** Lo que va a verse, y desde cuándo se espera. */
const porVerse = crearValorVivo<readonly { que: Pantalla; desde: number }[]>(() => []);

export const navegacionPendiente = pendiente.ahora;
export const suscribirNavegacion = pendiente.suscribir;
export const useNavegacionPendiente = (): SolicitudPendiente | null => useValorVivo(pendiente);

export function pedirNavegacion(solicitud: SolicitudDeNavegacion): void {
  if (!solicitud?.modulo) return;
  empezarACaducar();
  pendiente.poner({ ...solicitud, nonce: Date.now() + Math.random() });
}

/** Nadie debe llegar a donde ya no espera ir; pero mientras su pantalla carga, todavía no pudo llegar. */
function empezarACaducar(): void {
  clearTimeout(caducidad);
  if (porVerse.ahora().length === 0) caducidad = setTimeout(() => terminarNavegacion(), CADUCA_MS);
}

/** Una pantalla está cargando: la solicitud la espera. Lo que regresa dice que ya se ve. */
export function esperarPantalla(que: Pantalla): () => void {
  const esta = { que, desde: performance.now() };
  porVerse.poner([...porVerse.ahora(), esta]);
  clearTimeout(caducidad);
  return () => {
    porVerse.poner(porVerse.ahora().filter((otra) => otra !== esta));
    if (pendiente.ahora()) empezarACaducar();
  };
}
export const suscribirPantallas = porVerse.suscribir;

/** Alguien pidió una pantalla que todavía no se ve. */
export const vienePantalla = (cual?: Pantalla): boolean =>
  porVerse
    .ahora()
    .some(({ que, desde }) => (!cual || que === cual) && performance.now() - desde < PACIENCIA_MS);

/** Alguien pidió una ventana: su sección todavía no la abre, o está cargando. */
export function vieneVentana(): boolean {
  const pedida = pendiente.ahora();
  const porAbrirse =
    pedida !== null && 'accion' in pedida && pedida.accion !== undefined && !TAREAS[pedida.accion].sinVentana;
  return porAbrirse || vienePantalla('ventana');
}

/** Olvida la solicitud pendiente; con `nonce`, solo si sigue siendo esa. */
export function terminarNavegacion(nonce?: number): void {
  const actual = pendiente.ahora();
  if (!actual || (nonce !== undefined && nonce !== actual.nonce)) return;
  clearTimeout(caducidad);
  pendiente.poner(null);
}
