/*
 * Draws a sheet of positioned elements at a scale that fits its container, for editing or just
 * viewing. The elements and the selection belong to the parent: edits build a new array for
 * onCambiar, and choices go out through onSel. Only the measured width is state of this code, and
 * the scale derived from it sizes both the sheet and the toolbar of the chosen element.
 */
import { type CSSProperties, type PointerEvent, useLayoutEffect, useRef, useState } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { nuevoIdTaller } from '../../../../reglas/taller/crear.ts';
import { ASAS, type Asa, filaMasBaja } from '../../../../reglas/taller/moverCaja.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import type { AccionDeElemento } from '../vistas/partes.tsx';
import { VistaElemento } from '../vistas/VistaElemento.tsx';
import { AccionesElemento } from './AccionesElemento.tsx';
import { useArrastreDeCaja } from './useArrastreDeCaja.ts';
import { useTeclasDelLienzo } from './useTeclasDelLienzo.ts';
import './EditorLienzo.css';

export interface PropiedadesDeEditorLienzo {
  elementos: readonly ElementoLienzo[];
  onCambiar?: (elementos: ElementoLienzo[]) => void;
  /** El elegido. */
  sel?: string | null;
  onSel?: (id: string | null) => void;
  onAccion?: (id: string, accion: AccionDeElemento) => void;
  soloVer?: boolean;
}

/**
 * Width assumed until the observer delivers its first measurement.
 */
const ANCHO_SIN_MEDIR = 760;
const ORILLA = 8;
/**
 * Stands in for omitted callbacks, so a view-only sheet can be used without passing any.
 */
const nada = () => {};

/** Cuánto se agranda la hoja para llenar su lugar. */
function useEscala() {
  const marco = useRef<HTMLDivElement>(null);
  const [ancho, setAncho] = useState(ANCHO_SIN_MEDIR);
  useLayoutEffect(() => {
    const lugar = marco.current;
    if (!lugar) return;
    // A width of 0, as when the container is hidden, is ignored and the last useful one stays.
    const medida = new ResizeObserver(() => lugar.clientWidth && setAncho(lugar.clientWidth));
    medida.observe(lugar);
    return () => medida.disconnect();
  }, []);
  // With a sheet 800 px wide, a 408 px container gives (408 - 8) / 800 = 0.5. One of 2008 px would
  // give 2.5, which the limits below bring down to 1.6.
  const escala = (ancho - ORILLA) / (LIENZO.columnas * LIENZO.unidad);
  return { marco, escala: Math.min(1.6, Math.max(0.45, escala)) };
}

/** Una hoja con sus elementos puestos donde van a salir. */
export function EditorLienzo(propiedades: PropiedadesDeEditorLienzo) {
  const { elementos, onCambiar = nada, onSel = nada, onAccion = nada, soloVer = false } = propiedades;
  // Viewing ignores any selection received, which also removes handles, toolbar and the element
  // given to the keyboard hook.
  const sel = soloVer ? null : (propiedades.sel ?? null);
  const { marco, escala } = useEscala();

  // The merge is shallow: a nested object in cambios replaces the old one whole. Other elements
  // keep their identity.
  const cambiar = (id: string, cambios: Partial<ElementoLienzo>) =>
    onCambiar(elementos.map((el) => (el.id === id ? { ...el, ...cambios } : el)));
  // The selection is cleared too, so it does not keep pointing to an id that is gone.
  const quitar = (id: string) => {
    onCambiar(elementos.filter((el) => el.id !== id));
    onSel(null);
  };
  const { enElAire, empezar } = useArrastreDeCaja(LIENZO.unidad * escala, cambiar);
  useTeclasDelLienzo({
    el: elementos.find(({ id }) => id === sel) ?? null,
    alMover: cambiar,
    alQuitar: quitar,
    alSoltarlo: () => onSel(null),
  });

  const puestos = elementos.map((el) => (el.id === enElAire?.id ? { ...el, ...enElAire } : el));
  const masBaja = filaMasBaja(puestos);
  // With masBaja at 40, viewing gives 42 rows. Editing gives 52, or LIENZO.filas if that is
  // larger, leaving room to place things below.
  const filas = soloVer ? masBaja + 2 : Math.max(LIENZO.filas, masBaja + 12);
  const duplicar = (el: ElementoLienzo) => {
    // The deep clone keeps nested content from being shared with the original. The new id and y
    // come after the spread so that they win over the copied ones.
    const copia = { ...structuredClone(el), id: nuevoIdTaller('e'), y: masBaja + 2 };
    onCambiar([...elementos, copia]);
    onSel(copia.id);
  };
  const apretar = (evento: PointerEvent, el: ElementoLienzo, asa?: Asa) => {
    if (soloVer || evento.button !== 0) return;
    // Without this the press would reach the sheet, which clears the selection. From a handle it
    // would also reach the element and run this function again without asa.
    evento.stopPropagation();
    // En el texto que se está escribiendo, el ratón mueve el cursor.
    if (el.id === sel && (evento.target as HTMLElement).closest('[contenteditable]')) return;
    onSel(el.id);
    empezar(evento, el, asa);
  };
  return (
    <div className="lz" ref={marco} data-edita={soloVer ? undefined : ''}>
      <div
        className="lz-hoja"
        style={{ zoom: escala, '--filas': filas } as CSSProperties}
        onPointerDown={() => !soloVer && onSel(null)}
      >
        {!soloVer && filas > LIENZO.filas && (
          <p className="lz-fin" style={{ top: LIENZO.filas * LIENZO.unidad }}>
            Aquí termina una hoja carta
          </p>
        )}
        {!soloVer && elementos.length === 0 && (
          <p className="lz-sin-nada">La hoja está vacía. Agrega algo con los botones de arriba.</p>
        )}
        {puestos.map((el) => {
          // The toolbar sits inside the zoomed sheet, so its 1 / escala cancels that zoom: at 0.5
          // it is 2 × 0.5 = 1. Its maximum width is then in real pixels, hence the multiplication:
          // an 800 px sheet seen at 400 allows 400.
          const elegido = el.id === sel;
          return (
            <div
              key={el.id}
              className={`lz-el lz-el-${el.tipo}`}
              data-sel={elegido || undefined}
              style={{ '--x': el.x, '--y': el.y, '--w': el.w, '--h': el.h } as CSSProperties}
              onPointerDown={(evento) => apretar(evento, el)}
            >
              <div className="lz-caja">
                <VistaElemento
                  el={el}
                  todos={elementos}
                  activo={elegido}
                  cambiar={(cambios) => cambiar(el.id, cambios)}
                  accion={(accion) => onAccion(el.id, accion)}
                />
              </div>
              {elegido &&
                ASAS.map((asa) => (
                  <i
                    key={asa}
                    className="lz-asa"
                    data-asa={asa}
                    onPointerDown={(evento) => apretar(evento, el, asa)}
                  />
                ))}
              {elegido && !enElAire && (
                <div
                  className="lz-barra"
                  // Se ve del tamaño de siempre y no se sale de la hoja.
                  style={{ zoom: 1 / escala, maxWidth: LIENZO.columnas * LIENZO.unidad * escala }}
                  data-derecha={el.x > LIENZO.columnas / 3 || undefined}
                >
                  <AccionesElemento
                    el={el}
                    cambiar={(cambios) => cambiar(el.id, cambios)}
                    accion={(accion) => onAccion(el.id, accion)}
                    quitar={() => quitar(el.id)}
                    duplicar={() => duplicar(el)}
                  />
                </div>
              )}
            </div>
          );
        })}
      </div>
    </div>
  );
}
