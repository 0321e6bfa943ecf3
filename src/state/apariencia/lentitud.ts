import { avisoLentitudCallado, esAspectoLigero, type Rendimiento } from './rendimientoVivo.ts';

/** Lo que la plataforma cuenta de un cuadro que tardó ("long-animation-frame"). */
export interface CuadroLargo {
  startTime: number;
  duration: number;
  renderStart: number;
  scripts?: readonly { duration: number }[];
}

/** Al abrir, cualquier computadora se traba. */
const CALENTAMIENTO_MS = 45_000;
const VENTANA_MS = 600_000;
const MINUTO_MS = 60_000;
const CUADROS_GUARDADOS = 200;
const POR_MINUTO = 3;
const MINUTOS_LENTOS = 3;

/** Tardó en pintarse, no en pensar: quitar efectos no ayuda a un cálculo pesado. */
export function esCuadroLento({ startTime, duration, renderStart, scripts = [] }: CuadroLargo): boolean {
  if (duration <= 1000 / 30 || renderStart <= 0) return false;
  const pintando = Math.max(0, startTime + duration - renderStart);
  const pensando = scripts.reduce((suma, script) => suma + Math.max(0, script.duration || 0), 0);
  return pintando > 0 && pintando >= pensando;
}

/** Los finales de cuadro que cuentan, con el nuevo al último. Milisegundos desde que abrió la página. */
export function anotarFin(fines: readonly number[], fin: number): readonly number[] {
  if (fin < CALENTAMIENTO_MS) return fines;
  return [...fines.filter((otro) => otro >= fin - VENTANA_MS), fin].slice(-CUADROS_GUARDADOS);
}

/** Tres minutos distintos con tres tropiezos cada uno: ya no es una casualidad. */
export function esLentitudSostenida(fines: readonly number[], ahora: number): boolean {
  const porMinuto = new Map<number, number>();
  for (const fin of fines) {
    if (fin > ahora || fin < ahora - VENTANA_MS) continue;
    const minuto = Math.floor(fin / MINUTO_MS);
    porMinuto.set(minuto, (porMinuto.get(minuto) ?? 0) + 1);
  }
  return [...porMinuto.values()].filter((cuantos) => cuantos >= POR_MINUTO).length >= MINUTOS_LENTOS;
}

export const puedeSugerirse = (preferencias: Rendimiento): boolean =>
  !esAspectoLigero(preferencias.aspecto) && !avisoLentitudCallado(preferencias);
