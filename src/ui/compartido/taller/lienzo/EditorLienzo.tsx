/*
 * Lays the elements out on a sheet scaled to the width at hand and turns presses, drags and keys
 * into new lists. The list and the selection belong to the parent: changes leave through onCambiar
 * and onSel and come back as props. Drags, keys and buttons meet in cambiar and quitar, which
 * build on the ref ultimos and not on the props of the last render. During a drag the sheet just
 * grows as needed; the element's rectangle is written on release.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { nuevoIdTaller } from '../../../../reglas/taller/crear.ts';
import { filaMasBaja } from '../../../../reglas/taller/moverRecuadro.ts';
import type { Recuadro } from '../../../../reglas/taller/papel/geometria.ts';
import type { ElementoLienzo } from '../../../../reglas/taller/tipos.ts';
import { useManos } from '../../../componentes/comunes/useManos.ts';
import type { AccionDeElemento } from '../vistas/partes.tsx';
import { ElementoDeHoja, type ManosDeHoja } from './ElementoDeHoja.tsx';
import { useArrastreDeRecuadro } from './useArrastreDeRecuadro.ts';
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

const ANCHO_SIN_MEDIR = 760;
const ORILLA = 8;
const nada = () => {};
/**
 * One shared list: a new [] on each render would be a changed prop and would defeat the memo of
 * ElementoDeHoja.
 */
const NINGUNO: readonly ElementoLienzo[] = [];

/** Cuánto se agranda la hoja para llenar su lugar. */
function useEscala() {
  const marco = useRef<HTMLDivElement>(null);
  const [ancho, setAncho] = useState(ANCHO_SIN_MEDIR);
  useLayoutEffect(() => {
    const lugar = marco.current;
    if (!lugar) return;
    // A width of 0, as when the place is hidden, is skipped and the last good width stays.
    const medida = new ResizeObserver(() => lugar.clientWidth && setAncho(lugar.clientWidth));
    medida.observe(lugar);
    return () => medida.disconnect();
  }, []);
  const escala = (ancho - ORILLA) / (LIENZO.columnas * LIENZO.unidad);
  return { marco, escala: Math.min(1.6, Math.max(0.45, escala)) };
}

/** Una hoja con sus elementos puestos donde van a salir. */
export function EditorLienzo(propiedades: PropiedadesDeEditorLienzo) {
  const { elementos, onCambiar = nada, onSel = nada, onAccion = nada, soloVer = false } = propiedades;
  const sel = soloVer ? null : (propiedades.sel ?? null);
  const { marco, escala } = useEscala();

  // Al apretar un elemento se entrega lo que se escribía en otro: los dos cambios parten de la última lista.
  const ultimos = useRef(elementos);
  ultimos.current = elementos;
  const poner = (nuevos: ElementoLienzo[]) => {
    ultimos.current = nuevos;
    onCambiar(nuevos);
  };
  const cambiar = (id: string, cambios: Partial<ElementoLienzo>) =>
    poner(ultimos.current.map((el) => (el.id === id ? { ...el, ...cambios } : el)));
  const quitar = (id: string) => {
    poner(ultimos.current.filter((el) => el.id !== id));
    onSel(null);
  };
  // Rows to draw: with the lowest at 100, viewing gives 102. Editing leaves 12 free rows below,
  // 112 here, and does not go under LIENZO.filas.
  const filasCon = (puestos: readonly Recuadro[]) =>
    soloVer ? filaMasBaja(puestos) + 2 : Math.max(LIENZO.filas, filaMasBaja(puestos) + 12);
  /** La hoja crece mientras se lleva algo hacia abajo. */
  const [filasAlLlevar, setFilasAlLlevar] = useState<number | null>(null);
  const filas = filasAlLlevar ?? filasCon(elementos);
  const empezar = useArrastreDeRecuadro({
    cuadro: LIENZO.unidad * escala,
    // The rectangle in hand stands in for its element, since the list still holds the old place. A
    // null passes through the && and hands the height back to the list.
    alLlevar: (id, recuadro) =>
      setFilasAlLlevar(recuadro && filasCon(elementos.map((el) => (el.id === id ? recuadro : el)))),
    alSoltar: cambiar,
  });
  useTeclasDelLienzo({
    el: elementos.find(({ id }) => id === sel) ?? null,
    alMover: cambiar,
    alQuitar: quitar,
    alSoltarlo: () => onSel(null),
  });

  const manos = useManos<ManosDeHoja>({
    cambiar,
    quitar,
    accion: onAccion,
    elegir: (id) => !soloVer && onSel(id),
    duplicar(el) {
      // structuredClone keeps the copy from sharing nested data with the original. The copy keeps
      // x and lands two rows under the lowest element.
      const copia = { ...structuredClone(el), id: nuevoIdTaller('e'), y: filaMasBaja(elementos) + 2 };
      poner([...ultimos.current, copia]);
      onSel(copia.id);
    },
    apretar(evento, el, asa) {
      if (soloVer || evento.button !== 0) return;
      // Comes before the text check because the sheet behind clears the selection when a press
      // reaches it, and that would let go of the text being written.
      evento.stopPropagation();
      // En el texto que se está escribiendo, el ratón mueve el cursor.
      if (el.id === sel && (evento.target as HTMLElement).closest('[contenteditable]')) return;
      onSel(el.id);
      empezar(evento, el, asa);
    },
  });
  return (
    <div className="lz" ref={marco} data-edita={soloVer ? undefined : ''}>
      <div
        className="lz-hoja"
        style={{ zoom: escala, height: filas * LIENZO.unidad }}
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
        {elementos.map((el) => (
          <ElementoDeHoja
            key={el.id}
            el={el}
            todos={el.rodear ? elementos : NINGUNO}
            elegido={el.id === sel}
            escala={escala}
            soloVer={soloVer}
            manos={manos}
          />
        ))}
      </div>
    </div>
  );
}
