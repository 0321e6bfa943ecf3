import '../teclado/teclado.ts';
import { useContext, useEffect, useRef } from 'react';
import { CapaPropia } from '../capas/pilaDeCapas.ts';
import type { OpcionesDeLector } from './lector.ts';
import { type AvisoDeLecturaPerdida, alPerderLecturas, escuchar } from './reparto.ts';

export type OpcionesDeUso = Pick<OpcionesDeLector, 'onLayout' | 'onIntento'> & {
  activo?: boolean;
};

/**
 * Recibe los códigos que pasen por el lector mientras lo suyo esté hasta arriba. Para una ventana se usa en un componente
 * de adentro, no en el que la dibuja.
 */
export function useLectorDeCodigos(
  onScan: OpcionesDeLector['onScan'],
  { activo = true, ...resto }: OpcionesDeUso = {},
): void {
  const capa = useContext(CapaPropia);
  const opciones = useRef<OpcionesDeLector>({ onScan });
  opciones.current = { ...resto, onScan };

  useEffect(() => {
    if (activo) return escuchar({ capa, opciones: () => opciones.current });
  }, [activo, capa]);
}

/** El marco dice, como él sabe, que un código no era para nadie. */
export function useLecturasPerdidas(avisar: AvisoDeLecturaPerdida): void {
  const ultimo = useRef(avisar);
  ultimo.current = avisar;
  useEffect(() => alPerderLecturas((ventana) => ultimo.current(ventana)), []);
}
