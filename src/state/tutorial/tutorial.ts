import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { fijarTutorialCorriendo } from './ejemplos.ts';

/** Los recorridos con voz de cada sección. Se cargan aparte: mientras no estén, ninguna sección tiene uno. */
export interface Recorridos {
  hay(modulo: string): boolean;
  vistoPor(perfil: string, modulo: string): boolean;
  iniciar(modulo: string, perfil: string, opciones: { repetir: boolean }): void;
}

const recorridos = crearValorVivo<Recorridos | null>(() => null);
const activo = crearValorVivo(() => false);
const menuForzado = crearValorVivo(() => false);

/** Cada persona de la tienda lleva cuenta de los recorridos que ya escuchó. */
let perfil = 'dueno';

export const ponerRecorridos = recorridos.poner;
export const ponerPerfilDeTutorial = (id: string | null | undefined): void => {
  perfil = id || 'dueno';
};

export function ponerTutorialActivo(corre: boolean): void {
  fijarTutorialCorriendo(corre);
  activo.poner(corre);
}

export const useTutorialActivo = (): boolean => useValorVivo(activo);

/** Un tutorial pide el menú abierto para señalar en él. */
export const forzarMenu = menuForzado.poner;
export const useMenuForzado = (): boolean => useValorVivo(menuForzado);

export const useHayTour = (modulo: string): boolean => useValorVivo(recorridos)?.hay(modulo) ?? false;

export const tourVisto = (modulo: string): boolean => recorridos.ahora()?.vistoPor(perfil, modulo) ?? true;

/** Contesta si empezó. */
export function iniciarTourDeSeccion(modulo: string, { repetir = false } = {}): boolean {
  const guion = recorridos.ahora();
  if (!guion?.hay(modulo) || activo.ahora()) return false;
  guion.iniciar(modulo, perfil, { repetir });
  return true;
}
