/*
 * Keeps the chosen tone as a shared live value backed by localStorage, and works out which tone is
 * really shown. cambiarTono resolves the id, saves it and then notifies the subscribers. The shown
 * tone can differ from the chosen one, because it also depends on the current aspect.
 */
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { TONOS, type Tono, type TonoId } from './apariencia.datos.ts';
import { esAspectoLigero, rendimientoAhora, useRendimiento } from './rendimientoVivo.ts';

// La página inicial también la lee, para pintar el primer cuadro con su paleta.
const CLAVE = 'tarvi.paleta.v1';

export const tonoPorId = (id: unknown): Tono => TONOS.find((tono) => tono.id === id) ?? TONOS[0]!;

const tono = crearValorVivo((): TonoId => {
  try {
    return tonoPorId(localStorage.getItem(CLAVE)).id;
  } catch {
    return 'sistema';
  }
});

export const tonoAhora = tono.ahora;
export const alCambiarTono = tono.suscribir;
export const useTono = (): TonoId => useValorVivo(tono);

export function cambiarTono(id: string): TonoId {
  const elegido = tonoPorId(id).id;
  // Choosing the current tone again neither writes nor wakes the subscribers.
  if (elegido === tonoAhora()) return elegido;
  try {
    localStorage.setItem(CLAVE, elegido);
  } catch {
    // Sin almacenamiento la paleta vale hasta cerrar la página.
  }
  tono.poner(elegido);
  return elegido;
}

export const tonoNecesitaEfectos = (id: string): boolean => tonoPorId(id).efectos ?? false;
export const tonoConVidrio = (id: string): boolean => tonoPorId(id).vidrio ?? false;

export function tonoEfectivo(id: string, sinEfectos: boolean): TonoId {
  const { id: normal, efectos, respaldo } = tonoPorId(id);
  return sinEfectos && efectos && respaldo ? respaldo : normal;
}

export const tonoVisible = (): TonoId =>
  tonoEfectivo(tonoAhora(), esAspectoLigero(rendimientoAhora().aspecto));

/**
 * Both hooks are needed: the component must render again when either the tone or the aspect
 * changes.
 */
export const useTonoEfectivo = (): TonoId =>
  tonoEfectivo(useTono(), esAspectoLigero(useRendimiento().aspecto));
