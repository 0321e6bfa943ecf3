import { useContext, useEffect, useRef } from 'react';
import { type Capa, CapaPropia, capaDeArriba } from '../capas/pilaDeCapas.ts';
import { type CualesTeclas, type Oyente, oirTeclas } from './teclado.ts';

/** Mientras `activo`, oye esas teclas. */
export function useTeclas(cuales: CualesTeclas, activo: boolean, oir: Oyente): void {
  const ultimo = useRef(oir);
  ultimo.current = oir;
  useEffect(() => {
    if (activo) return oirTeclas(cuales, (evento) => ultimo.current(evento));
  }, [cuales, activo]);
}

/** Las que el campo no quiso, mientras lo suyo esté hasta arriba: la ventana donde se usa o, si no hay, la sección. */
export function useTeclasDeSeccion(activo: boolean, oir: Oyente, capa?: Capa): void {
  const propia = useContext(CapaPropia);
  useTeclas('seccion', activo, (evento) => {
    if (capaDeArriba() === (capa ?? propia)) oir(evento);
  });
}
