/*
 * Places one element on the sheet and, when it is chosen, adds its handles and its bar of actions.
 * Presses go to manos.apretar, focus goes to manos.elegir, and changes from the view or the bar go
 * out with the element's id already bound. Place, size and selection come in as props; no state is
 * kept here. An element that mounts already chosen takes the focus and scrolls into view.
 */
import { memo, type PointerEvent, useCallback, useEffectEvent, useLayoutEffect, useRef } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { ASAS, type Asa } from '../../../../reglas/taller/moverRecuadro.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import type { AccionDeElemento, CambiarElemento } from '../vistas/partes.tsx';
import { VistaElemento } from '../vistas/VistaElemento.tsx';
import { AccionesElemento } from './AccionesElemento.tsx';

/** Lo que la hoja hace con cualquiera de sus elementos. */
export interface ManosDeHoja {
  cambiar: (id: string, cambios: Partial<ElementoLienzo>) => void;
  accion: (id: string, accion: AccionDeElemento) => void;
  elegir: (id: string) => void;
  /**
   * Without asa the whole element moves; with it, it stretches from that handle. Handles sit
   * inside the frame, so this must stop the event or the frame would start a plain move over the
   * stretch.
   */
  apretar: (evento: PointerEvent, el: ElementoLienzo, asa?: Asa) => void;
  quitar: (id: string) => void;
  duplicar: (el: ElementoLienzo) => void;
}

interface Propiedades {
  el: ElementoLienzo;
  todos: readonly ElementoLienzo[];
  elegido: boolean;
  escala: number;
  soloVer: boolean;
  /** Siempre las mismas: mover un elemento no vuelve a dibujar los demás. */
  manos: ManosDeHoja;
}

const px = (cuadros: number): number => cuadros * LIENZO.unidad;

export const ElementoDeHoja = memo(function ElementoDeHoja(propiedades: Propiedades) {
  const { el, todos, elegido, escala, soloVer, manos } = propiedades;
  const { id, tipo, x, y, w, h } = el;
  const cambiar: CambiarElemento = useCallback((cambios) => manos.cambiar(id, cambios), [manos, id]);
  const accion = useCallback((cual: AccionDeElemento) => manos.accion(id, cual), [manos, id]);
  const recuadro = useRef<HTMLDivElement>(null);
  const barra = useRef<HTMLDivElement>(null);
  const mostrarBarra = () => barra.current?.scrollIntoView?.({ block: 'nearest' });
  // Lo recién agregado puede quedar más abajo de lo que se ve, y el teclado sigue en él.
  const mostrarse = useEffectEvent(() => {
    if (!elegido) return;
    const porEscribir = recuadro.current?.querySelector<HTMLElement>('.lz-texto [data-vacio]');
    // preventScroll leaves the scrolling to the next lines, which move no more than needed.
    (porEscribir ?? recuadro.current)?.focus({ preventScroll: true });
    recuadro.current?.scrollIntoView?.({ block: 'nearest' });
    mostrarBarra();
  });
  // The empty list makes it run on mounting, so choosing an element that was already there does
  // not move the focus.
  useLayoutEffect(() => mostrarse(), []);
  // The sheet is zoomed by escala, so the bar undoes it with 1 / escala and multiplies its lengths
  // by escala. It shifts left by whatever does not fit: with 300px of room, a bar of 400px moves
  // 100px and one of 200px stays. onFocus compares targets because focus bubbles in React, and a
  // button inside must not choose the element again.
  return (
    // biome-ignore lint/a11y/useSemanticElements lint/a11y/useKeyWithClickEvents: se enfoca, y sus teclas las oye la hoja
    <div
      ref={recuadro}
      className={`lz-el lz-el-${tipo}`}
      role="group"
      aria-label={el.titulo || undefined}
      tabIndex={soloVer ? undefined : 0}
      data-sel={elegido || undefined}
      style={{ left: px(x), top: px(y), width: px(w), height: px(h) }}
      onPointerDown={(evento) => manos.apretar(evento, el)}
      onClick={mostrarBarra}
      onFocus={(evento) => evento.target === evento.currentTarget && manos.elegir(id)}
    >
      <div className="lz-caja">
        <VistaElemento
          el={el}
          todos={todos}
          activo={elegido}
          cambiar={cambiar}
          accion={soloVer ? undefined : accion}
        />
      </div>
      {elegido &&
        ASAS.map((asa) => (
          <i
            key={asa}
            className="lz-asa"
            data-asa={asa}
            onPointerDown={(evento) => manos.apretar(evento, el, asa)}
          />
        ))}
      {elegido && (
        <div
          ref={barra}
          className="lz-barra"
          // Se ve del tamaño de siempre y se recorre lo que haga falta para no salirse de la hoja.
          style={{
            zoom: 1 / escala,
            maxWidth: px(LIENZO.columnas) * escala,
            translate: `min(0px, ${px(LIENZO.columnas - x) * escala}px - 100%)`,
          }}
        >
          <AccionesElemento
            el={el}
            cambiar={cambiar}
            accion={accion}
            quitar={() => manos.quitar(id)}
            duplicar={() => manos.duplicar(el)}
          />
        </div>
      )}
    </div>
  );
});
