import { useSyncExternalStore } from 'react';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { fijarTutorialCorriendo } from './ejemplos.ts';

/** Lo que la pantalla sabe del tutorial que corre. */
export interface EstadoTutorial {
  activo: boolean;
  pausado: boolean;
  /** Lo cortaron antes de su final. */
  detenido: boolean;
  id: string | null;
  titulo: string;
  /** Su lugar en la lista de pasos, desde 0. */
  paso: number;
  /** Su lugar entre los que ya se vieron, desde 1. */
  numero: number | null;
  total: number;
  texto: string;
  /** Cuántas veces ha apretado la mano: cada una dibuja un dedo. */
  clic: number;
  puedeVolver: boolean;
  /** La barra puede encogerse: ya se presentó. */
  tenue: boolean;
  /** Alguien quiso usar la pantalla: la barra ya no se encoge. */
  tocado: boolean;
}

const SIN_TUTORIAL: EstadoTutorial = {
  activo: false,
  pausado: false,
  detenido: false,
  id: null,
  titulo: '',
  paso: 0,
  numero: null,
  total: 0,
  texto: '',
  clic: 0,
  puedeVolver: false,
  tenue: false,
  tocado: false,
};
const estado = crearValorVivo(() => SIN_TUTORIAL);

export const estadoTutorial = estado.ahora;
export const useTutorial = (): EstadoTutorial => useValorVivo(estado);
export const suscribirTutorial = estado.suscribir;
export const tutorialActivo = (): boolean => estado.ahora().activo;
export const useTutorialActivo = (): boolean => useSyncExternalStore(suscribirTutorial, tutorialActivo);

export function ponerEstadoTutorial(cambios: Partial<EstadoTutorial>): void {
  const nuevo = { ...estado.ahora(), ...cambios };
  fijarTutorialCorriendo(nuevo.activo);
  estado.poner(nuevo);
}

export interface MandosDelTutorial {
  pausarOContinuar(): void;
  adelantar(): void;
  retroceder(): void;
  detener(): void;
}

/** Los recorridos con voz de cada sección. Se cargan aparte: mientras no estén, ninguna sección tiene uno. */
export interface Recorridos {
  hay(modulo: string): boolean;
  vistoPor(perfil: string, modulo: string): boolean;
  /** Entró un dueño: lo que oyó cuando aún no había contraseñas también cuenta. */
  heredar(perfil: string): void;
  iniciar(modulo: string, perfil: string, opciones: { repetir: boolean }): void;
  mandos: MandosDelTutorial;
}

const recorridos = crearValorVivo<Recorridos | null>(() => null);
export const ponerRecorridos = recorridos.poner;
export const mandosDelTutorial = (): MandosDelTutorial | undefined => recorridos.ahora()?.mandos;

/** Un tutorial pide el menú abierto para señalar en él. */
const menuForzado = crearValorVivo(() => false);
export const forzarMenu = menuForzado.poner;
export const useMenuForzado = (): boolean => useValorVivo(menuForzado);

/** Cada persona de la tienda lleva cuenta de los recorridos que ya escuchó. */
let perfil = 'dueno';
export function ponerPerfilDeTutorial(id: string | undefined, esDueno: boolean): void {
  perfil = id || 'dueno';
  if (id && esDueno) recorridos.ahora()?.heredar(id);
}

export const useHayTour = (modulo: string): boolean => useValorVivo(recorridos)?.hay(modulo) ?? false;

export const tourVisto = (modulo: string): boolean => recorridos.ahora()?.vistoPor(perfil, modulo) ?? true;

/** Contesta si empezó. */
export function iniciarTourDeSeccion(modulo: string, { repetir = false } = {}): boolean {
  const guion = recorridos.ahora();
  if (!guion?.hay(modulo) || tutorialActivo()) return false;
  guion.iniciar(modulo, perfil, { repetir });
  return true;
}
