import { useEffect, useRef } from 'react';
import { Descarte } from './descarte.ts';
import { Lector, type OpcionesDeLector, rafagaEnCurso } from './lector.ts';
import { pitidoDeError } from './pitido.ts';

interface Escucha {
  lector: Pick<Lector, 'atender' | 'soltar'>;
  descarta: boolean;
}

/**
 * Una lectura es de una sola pantalla: la que descarta, si la hay; si no, la última que se puso a escuchar.
 * Con un buscador abierto sobre el mostrador, el código no cae también en el ticket.
 */
const escuchas: Escucha[] = [];
const deTurno = () => (escuchas.findLast(({ descarta }) => descarta) ?? escuchas.at(-1))?.lector;
const repartir = (evento: KeyboardEvent) => deTurno()?.atender(evento);
/** De una tecla que el lector se quedó, a nadie le sirve saber que se soltó: repartirlo atrasaría al producto. */
const callar = (evento: KeyboardEvent) => rafagaEnCurso() && evento.stopPropagation();

function escucharTeclado(): void {
  // En captura: el lector decide antes de que el campo, el botón o un atajo vean la tecla.
  window.addEventListener('keydown', repartir, true);
  window.addEventListener('keyup', callar, true);
}

function dejarElTeclado(): void {
  window.removeEventListener('keydown', repartir, true);
  window.removeEventListener('keyup', callar, true);
}

function useEscucha(activo: boolean, descarta: boolean, crear: () => Escucha['lector']): void {
  const comoCrear = useRef(crear);
  comoCrear.current = crear;

  useEffect(() => {
    if (!activo) return;
    deTurno()?.soltar(performance.now());
    const escucha = { lector: comoCrear.current(), descarta };
    if (escuchas.length === 0) escucharTeclado();
    escuchas.push(escucha);
    return () => {
      escucha.lector.soltar(performance.now());
      escuchas.splice(escuchas.indexOf(escucha), 1);
      if (escuchas.length === 0) dejarElTeclado();
    };
  }, [activo, descarta]);
}

export type OpcionesDeUso = Omit<OpcionesDeLector, 'onScan'> & { activo?: boolean };

/** Recibe los códigos que pasen por el lector mientras la pantalla esté activa. */
export function useLectorDeCodigos(
  onScan: OpcionesDeLector['onScan'],
  { activo = true, ...resto }: OpcionesDeUso = {},
): void {
  const opciones = useRef<OpcionesDeLector>({ onScan });
  opciones.current = { ...resto, onScan };
  useEscucha(activo, false, () => new Lector(() => opciones.current));
}

/**
 * Mientras se cobra o se confirma algo, un código escaneado no es para nadie: suena y se pierde, con su Enter.
 * `alDescartar` además puede decir por qué.
 */
export function useDescartarLecturas(activo = true, alDescartar?: () => void): void {
  const avisar = useRef(alDescartar);
  avisar.current = alDescartar;
  useEscucha(
    activo,
    true,
    () =>
      new Descarte(() => {
        pitidoDeError();
        avisar.current?.();
      }),
  );
}
