import { useLayoutEffect, useRef } from 'react';
import { entreEnters } from '../../componentes/teclado/enter.ts';
import type { RenglonResumen } from './tipos.ts';

/** Lo que tarda en leerse lo que se autoriza. */
const ESPERA_MS = { confirmar: 700, guiado: 300 };
/** Quien da un Enter tras otro viene contestando o se impacienta: no está leyendo. */
const ENTRE_ENTERS_MS = 400;

/**
 * Nadie autoriza lo que no alcanzó a leer: ni al abrirse, ni cuando otra caja acaba de cambiar una cifra. Cuenta la hora
 * en que se apretó, porque una computadora ocupada entrega tarde lo que ya traía.
 */
export function useLoLeido(renglones: readonly RenglonResumen[], confirmar: boolean) {
  const dice = JSON.stringify(renglones);
  const alAbrir = useRef(dice);
  const desde = useRef(0);
  // biome-ignore lint/correctness/useExhaustiveDependencies: cada cambio se tiene que leer
  useLayoutEffect(() => {
    desde.current = performance.now();
  }, [dice]);

  const yaSeLeyo = ({ timeStamp }: Pick<Event, 'timeStamp'>) =>
    timeStamp - desde.current >= (confirmar ? ESPERA_MS.confirmar : ESPERA_MS.guiado);
  return {
    conEnter: (evento: Pick<Event, 'timeStamp'>) => yaSeLeyo(evento) && entreEnters() >= ENTRE_ENTERS_MS,
    /** Para tocar el botón hay que ir hasta él: solo puede ganarle un cambio. */
    conToque: (evento: Pick<Event, 'timeStamp'>) => dice === alAbrir.current || yaSeLeyo(evento),
  };
}
