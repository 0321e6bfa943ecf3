import { useLayoutEffect, useRef } from 'react';
import type { EstadoCaja } from '../../../base/tipos/caja.ts';
import { useStore, useTiendaAhora } from '../../../state/publicar/useStore.tsx';

const turnoDe = ({ desde }: EstadoCaja): number | null => desde?.getTime() ?? null;

/**
 * Otra computadora abrió o cerró la caja: `alCambiar` recibe si antes había un turno, y quien lo esté contando o por abrir
 * dice por qué ya no. Lo que regresa envuelve lo que se hace aquí, que no es novedad para nadie.
 */
export function useTurnoAjeno(alCambiar: (habia: boolean) => void): <T>(hacer: () => T) => T {
  const turno = useStore((t) => turnoDe(t.caja));
  const tienda = useTiendaAhora();
  const visto = useRef(turno);
  const ultimo = useRef(alCambiar);
  useLayoutEffect(() => {
    ultimo.current = alCambiar;
  });
  useLayoutEffect(() => {
    const antes = visto.current;
    visto.current = turno;
    if (antes !== turno) ultimo.current(antes !== null);
  }, [turno]);
  return (hacer) => {
    const hecho = hacer();
    visto.current = turnoDe(tienda().caja);
    return hecho;
  };
}
