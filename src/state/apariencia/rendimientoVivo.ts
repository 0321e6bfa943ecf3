import { useSyncExternalStore } from 'react';
import { comoRegistro, esRegistro } from '../../base/registro.ts';
import { crearValorVivo, useValorVivo } from '../valorVivo.ts';
import { ASPECTOS, type AspectoId } from './apariencia.datos.ts';

/** Cómo pinta esta computadora: es de ella, no de la tienda. */
export interface Rendimiento {
  aspecto: AspectoId;
  animaciones: boolean;
  sombras: boolean;
  vidrio: boolean;
  /** Puede ofrecerse el aviso de lentitud. */
  avisar: boolean;
  /** Milisegundos hasta los que el aviso calla; 0 = no está callado. */
  silenciadoHasta: number;
}

export type Efectos = Pick<Rendimiento, 'animaciones' | 'sombras' | 'vidrio'>;

const CLAVE = 'tarvi.rendimiento.v1';
export const SILENCIO_MAXIMO_MS = 7 * 24 * 60 * 60 * 1000;

const DE_FABRICA: Rendimiento = {
  aspecto: 'sistema',
  animaciones: true,
  sombras: true,
  vidrio: false,
  avisar: true,
  silenciadoHasta: 0,
};

const esAspecto = (valor: unknown): valor is AspectoId => ASPECTOS.some(({ id }) => id === valor);
export const esAspectoLigero = (aspecto: AspectoId): boolean => aspecto !== 'sistema';

export function normalizarRendimiento(guardado: unknown, ahora = Date.now()): Rendimiento {
  const campos = comoRegistro(guardado);
  const propio = (campo: keyof Rendimiento) => (Object.hasOwn(campos, campo) ? campos[campo] : undefined);
  const bandera = (campo: keyof Efectos | 'avisar') => {
    const valor = propio(campo);
    if (valor === true || valor === 'true') return true;
    return valor === false || valor === 'false' ? false : DE_FABRICA[campo];
  };
  const animaciones = bandera('animaciones');
  const sombras = bandera('sombras');
  const vidrio = bandera('vidrio');
  const aspecto = propio('aspecto');
  const hasta = propio('silenciadoHasta');
  return {
    // Quien apagó todo antes de que hubiera aspectos ya había elegido el ligero.
    aspecto: esAspecto(aspecto) ? aspecto : animaciones || sombras || vidrio ? 'sistema' : 'esencial',
    animaciones,
    sombras,
    vidrio,
    avisar: bandera('avisar'),
    silenciadoHasta:
      typeof hasta === 'number' && Number.isFinite(hasta) && hasta > 0
        ? Math.min(hasta, ahora + SILENCIO_MAXIMO_MS)
        : 0,
  };
}

function leerGuardado(): unknown {
  try {
    return JSON.parse(localStorage.getItem(CLAVE) ?? 'null');
  } catch {
    return null;
  }
}

function guardar(preferencias: Rendimiento): void {
  try {
    localStorage.setItem(CLAVE, JSON.stringify(preferencias));
  } catch {
    // Sin almacenamiento la preferencia vale hasta cerrar la página.
  }
}

const rendimiento = crearValorVivo(() => normalizarRendimiento(leerGuardado()));

export const rendimientoAhora = rendimiento.ahora;
export const alCambiarRendimiento = rendimiento.suscribir;
export const useRendimiento = (): Rendimiento => useValorVivo(rendimiento);

export function cambiarRendimiento(cambios: Partial<Rendimiento>): void {
  const antes = rendimientoAhora();
  const despues = normalizarRendimiento({ ...antes, ...cambios });
  const campos = Object.keys(despues) as (keyof Rendimiento)[];
  if (campos.every((campo) => despues[campo] === antes[campo])) return;
  guardar(despues);
  rendimiento.poner(despues);
}

/** Lo que de veras se pinta: un aspecto ligero apaga todo, digan lo que digan las banderas. */
export function efectosVigentes(preferencias: Rendimiento, vidrioForzado = false): Efectos {
  if (esAspectoLigero(preferencias.aspecto)) return { animaciones: false, sombras: false, vidrio: false };
  const { animaciones, sombras, vidrio } = preferencias;
  return { animaciones, sombras, vidrio: vidrio || vidrioForzado };
}

export function elegirAspecto(preferencias: Rendimiento, aspecto: string): Rendimiento {
  if (!esAspecto(aspecto)) return preferencias;
  const { animaciones, sombras, vidrio } = preferencias;
  // Volver al aspecto completo con todo apagado se vería igual de plano.
  const revivir = aspecto === 'sistema' && !animaciones && !sombras && !vidrio;
  return revivir
    ? { ...preferencias, aspecto, animaciones: true, sombras: true }
    : { ...preferencias, aspecto };
}

export const ponerAspecto = (aspecto: string): void =>
  cambiarRendimiento(elegirAspecto(rendimientoAhora(), aspecto));

export const avisoLentitudCallado = (preferencias: Rendimiento, ahora = Date.now()): boolean =>
  !preferencias.avisar || preferencias.silenciadoHasta > ahora;

/** El vidrio se guardaba con la tienda; la primera vez pasa a ser de la computadora. */
export function adoptarVidrioViejo(encendido: boolean): void {
  if (esRegistro(leerGuardado())) return;
  cambiarRendimiento({ ...DE_FABRICA, vidrio: encendido });
  guardar(rendimientoAhora());
}

/** Lo que pide el sistema operativo, para todos los programas. Una sola vez: cada renglón que se mueve lo consulta. */
const sistemaQuieto: MediaQueryList | null =
  typeof matchMedia === 'function' ? matchMedia('(prefers-reduced-motion: reduce)') : null;

export const movimientoReducido = (): boolean =>
  !efectosVigentes(rendimientoAhora()).animaciones || (sistemaQuieto?.matches ?? false);

export function alCambiarMovimientoReducido(escucha: () => void): () => void {
  const dejarDeEscuchar = alCambiarRendimiento(escucha);
  sistemaQuieto?.addEventListener('change', escucha);
  return () => {
    dejarDeEscuchar();
    sistemaQuieto?.removeEventListener('change', escucha);
  };
}

/** Todo componente que se mueve le pregunta antes de moverse. */
export const useMovimientoReducido = (): boolean =>
  useSyncExternalStore(alCambiarMovimientoReducido, movimientoReducido);
