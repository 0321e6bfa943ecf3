import { useEffect, useMemo, useRef } from 'react';
import { capasAbiertas } from '../../piezas/capas/hayCapaAbierta.ts';
import { PAUSA_DE_ENTER_MS } from './mostrador.datos.ts';

/** De aquí las teclas son de quien las recibe, no del mostrador: el chat, lo que enseña al lado, su menú, la ayuda y los de aquí. */
const CON_TECLAS_PROPIAS = '.panel-del-chat, .herramientas, .cu-caja, .tk-menu, .ayuda';
const PROPIA = '.pago, .scrim-pago';

/** Si algo que no es del mostrador pide atención. */
export const hayAlgoEncima = (): boolean => capasAbiertas().some((capa) => !capa.matches(PROPIA));

/** Si el foco o la tecla están en una pieza que se atiende sola. */
export const estaEnPiezaPropia = (elemento: EventTarget | null): boolean =>
  elemento instanceof Element && elemento.closest(CON_TECLAS_PROPIAS) !== null;

/** Quien le escribe al asistente sigue escribiendo, aunque pase un producto por el lector. */
export const conElAsistente = (): boolean => document.activeElement?.closest('.chat-panel') != null;

/**
 * Las teclas de toda la pantalla. Llegan al final, cuando el lector y los campos ya tomaron las suyas.
 */
export function useTeclasDelMostrador(activo: boolean, alTeclear: (evento: KeyboardEvent) => void): void {
  const ultimo = useRef(alTeclear);
  ultimo.current = alTeclear;

  useEffect(() => {
    if (!activo) return;
    const atender = (evento: KeyboardEvent) => {
      if (evento.repeat || evento.ctrlKey || evento.altKey || evento.metaKey) return;
      if (estaEnPiezaPropia(evento.target) || hayAlgoEncima()) return;
      ultimo.current(evento);
    };
    window.addEventListener('keydown', atender);
    return () => window.removeEventListener('keydown', atender);
  }, [activo]);
}

export interface PausaDeEnter {
  /** Acaba de cambiar lo que Enter hace; o, desde la tecla que ya hizo lo suyo, para que una doble no cuente. */
  empezar: (desde?: number) => void;
  /** La tecla venía en camino desde antes, o llegó pegada: no cuenta. */
  sigue: (evento: KeyboardEvent) => boolean;
}

/** Se compara la hora en que se apretó la tecla: una computadora ocupada entrega tarde las que ya traía. */
export function usePausaDeEnter(): PausaDeEnter {
  return useMemo(() => {
    let desde = Number.NEGATIVE_INFINITY;
    return {
      empezar: (cuando = performance.now()) => {
        desde = cuando;
      },
      sigue: (evento) => evento.timeStamp - desde < PAUSA_DE_ENTER_MS,
    };
  }, []);
}
