import {
  type CSSProperties,
  memo,
  type PointerEvent,
  useCallback,
  useEffectEvent,
  useLayoutEffect,
  useRef,
} from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { ASAS, type Asa } from '../../../../reglas/taller/moverCaja.ts';
import type { Caja } from '../../../../reglas/taller/papel/geometria.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import type { AccionDeElemento, CambiarElemento } from '../vistas/partes.tsx';
import { VistaElemento } from '../vistas/VistaElemento.tsx';
import { AccionesElemento } from './AccionesElemento.tsx';

/** Lo que la hoja hace con cualquiera de sus elementos. */
export interface ManosDeHoja {
  cambiar: (id: string, cambios: Partial<ElementoLienzo>) => void;
  accion: (id: string, accion: AccionDeElemento) => void;
  elegir: (id: string) => void;
  apretar: (evento: PointerEvent, el: ElementoLienzo, asa?: Asa) => void;
  quitar: (id: string) => void;
  duplicar: (el: ElementoLienzo) => void;
}

interface Propiedades {
  el: ElementoLienzo;
  /** Donde se lleva con el ratón, si se lleva. */
  enElAire: Caja | null;
  todos: readonly ElementoLienzo[];
  elegido: boolean;
  escala: number;
  soloVer: boolean;
  /** Siempre las mismas: mover un elemento no vuelve a dibujar los demás. */
  manos: ManosDeHoja;
}

export const ElementoDeHoja = memo(function ElementoDeHoja(propiedades: Propiedades) {
  const { el, enElAire, todos, elegido, escala, soloVer, manos } = propiedades;
  const { id, tipo } = el;
  const { x, y, w, h } = enElAire ?? el;
  const cambiar: CambiarElemento = useCallback((cambios) => manos.cambiar(id, cambios), [manos, id]);
  const accion = useCallback((cual: AccionDeElemento) => manos.accion(id, cual), [manos, id]);
  const caja = useRef<HTMLDivElement>(null);
  const barra = useRef<HTMLDivElement>(null);
  const mostrarBarra = () => barra.current?.scrollIntoView?.({ block: 'nearest' });
  // Lo recién agregado puede quedar más abajo de lo que se ve, y el teclado sigue en él.
  const mostrarse = useEffectEvent(() => {
    if (!elegido) return;
    const porEscribir = caja.current?.querySelector<HTMLElement>('.lz-texto .lz-editable');
    (porEscribir ?? caja.current)?.focus({ preventScroll: true });
    caja.current?.scrollIntoView?.({ block: 'nearest' });
    mostrarBarra();
  });
  useLayoutEffect(() => mostrarse(), []);
  return (
    // biome-ignore lint/a11y/useSemanticElements lint/a11y/useKeyWithClickEvents: se enfoca, y sus teclas las oye la hoja
    <div
      ref={caja}
      className={`lz-el lz-el-${tipo}`}
      role="group"
      aria-label={el.titulo || undefined}
      tabIndex={soloVer ? undefined : 0}
      data-sel={elegido || undefined}
      style={{ '--x': x, '--y': y, '--w': w, '--h': h } as CSSProperties}
      onPointerDown={(evento) => manos.apretar(evento, el)}
      onClick={mostrarBarra}
      onFocus={(evento) => evento.target === evento.currentTarget && manos.elegir(id)}
    >
      <div className="lz-caja">
        <VistaElemento
          // Moverlo no cambia lo que enseña; estirarlo, sí.
          el={w === el.w && h === el.h ? el : { ...el, x, y, w, h }}
          todos={todos}
          activo={elegido}
          cambiar={cambiar}
          accion={accion}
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
      {elegido && !enElAire && (
        <div
          ref={barra}
          className="lz-barra"
          // Se ve del tamaño de siempre y no se sale de la hoja.
          style={{ zoom: 1 / escala, maxWidth: LIENZO.columnas * LIENZO.unidad * escala }}
          data-derecha={x > LIENZO.columnas / 3 || undefined}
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
