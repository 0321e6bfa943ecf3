import { useEffect, useRef } from 'react';
import { Lector, type OpcionesDeLector } from './lector';
import { pitidoDeError } from './pitido';

interface Escucha {
  lector: Lector;
  descarta: boolean;
}

/**
 * Una lectura es de una sola pantalla: la que descarta, si la hay; si no, la última que se puso a escuchar.
 * Con un buscador abierto sobre el mostrador, el código no cae también en el ticket.
 */
const escuchas: Escucha[] = [];
const deTurno = () => (escuchas.findLast(({ descarta }) => descarta) ?? escuchas.at(-1))?.lector;
const repartir = (evento: KeyboardEvent) => deTurno()?.atender(evento);

function useLector(activo: boolean, descarta: boolean, opciones: OpcionesDeLector): void {
  const ultimas = useRef(opciones);
  ultimas.current = opciones;

  useEffect(() => {
    if (!activo) return;
    deTurno()?.soltar(performance.now());
    const escucha = { lector: new Lector(() => ultimas.current), descarta };
    // En captura: el lector decide antes de que el campo, el botón o un atajo vean la tecla.
    if (escuchas.length === 0) window.addEventListener('keydown', repartir, true);
    escuchas.push(escucha);
    return () => {
      escucha.lector.soltar(performance.now());
      escuchas.splice(escuchas.indexOf(escucha), 1);
      if (escuchas.length === 0) window.removeEventListener('keydown', repartir, true);
    };
  }, [activo, descarta]);
}

export type OpcionesDeUso = Omit<OpcionesDeLector, 'onScan'> & { activo?: boolean };

/** Recibe los códigos que pasen por el lector mientras la pantalla esté activa. */
export const useLectorDeCodigos = (
  onScan: OpcionesDeLector['onScan'],
  { activo = true, ...resto }: OpcionesDeUso = {},
): void => useLector(activo, false, { ...resto, onScan });

/** Mientras se cobra o se confirma algo, un código escaneado no es para nadie: suena y se pierde, con su Enter. */
export const useDescartarLecturas = (activo = true): void =>
  useLector(activo, true, { onScan: pitidoDeError, onLayout: pitidoDeError });
