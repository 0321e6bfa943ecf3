/*
 * Turns errors and promise rejections that nobody caught into queued reports, and decides when the
 * queue is sent. Installing connects the store-data reporter and the window listeners before
 * reporting the crash of the previous window. Uploads are tried when internet returns, when the
 * acceptance changes and on timers; these may overlap, because a call made during an upload
 * returns 0.
 */
import type { MarcaDeFalla } from '../../base/tipos/puente.ts';
import { alCambiarAceptacion } from '../legal/aceptacion.ts';
import { recuperacionDeFalla } from '../recuperacion/registro.ts';
import { atenderFallasDeLosDatos, reportarIncidencia, subirIncidencias } from './subirIncidencias.ts';

const PRIMERA_SUBIDA_MS = 6_000;
const SUBIDA_CADA_MS = 180_000;

let instalados = false;

/** Desde aquí, toda falla que nadie atrapó se reporta. Va antes de dibujar nada. */
export function instalarSensores(): void {
  // A second install would duplicate the listeners and count each failure twice.
  if (instalados) return;
  instalados = true;
  atenderFallasDeLosDatos();
  window.addEventListener('error', ({ error, message, filename, lineno }) =>
    reportarIncidencia({
      mensaje: error?.message || message,
      pila: error?.stack || `${filename}:${lineno}`,
    }),
  );
  window.addEventListener('unhandledrejection', ({ reason }) =>
    reportarIncidencia({ tipo: 'promesa', mensaje: reason?.message || String(reason), pila: reason?.stack }),
  );
  window.addEventListener('online', subirIncidencias);
  alCambiarAceptacion(subirIncidencias);
  reportarFallaPrevia();
  setTimeout(subirIncidencias, PRIMERA_SUBIDA_MS);
  setInterval(subirIncidencias, SUBIDA_CADA_MS);
}

/** La falla que tiró a la ventana anterior la cuenta la que volvió a abrirse. */
function reportarFallaPrevia(): void {
  const marca = window.app?.fallaPrevia;
  if (!marca) return;
  const { ventana, modulo } = recuperacionDeFalla ?? {};
  // The most precise place wins: window title, then module, then a general name.
  const donde = ventana?.titulo || (modulo && `el módulo ${modulo}`) || 'la ventana de Tarvi';
  reportarIncidencia({ gravedad: 'grave', tipo: 'ventana', donde, mensaje: queLePaso(marca) });
  window.app?.fallaRecibida();
}

const queLePaso = ({ motivo }: MarcaDeFalla): string =>
  motivo === 'colgada'
    ? 'La ventana dejó de responder y se recargó sola.'
    : `La ventana se cerró de golpe (${motivo || 'sin motivo'}) y se recargó sola.`;
