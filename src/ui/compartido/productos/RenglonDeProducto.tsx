/*
 * Draws one product of a search list as a single button: name and details on the left, price or
 * stock on the right. It holds no selection of its own. The parent says whether the row is marked,
 * ticked or blocked, and a click goes back through one callback.
 */
import { useEffect, useRef } from 'react';
import { formatearCantidad, formatearPesos } from '../../../base/formatos.ts';
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { unidadBaseProducto } from '../../../reglas/productos/unidades.ts';
import { PIEZAS_PARA_ENSENAR } from '../../../reglas/tutorial/ejemplos.datos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { IconCheck } from '../../componentes/iconos/iconos.ts';

interface PropiedadesDeRenglon {
  producto: Producto;
  /** El que toma Enter. */
  marcado: boolean;
  /**
   * Makes the mark stronger ('fuerte'), but only on the marked row.
   */
  buscando: boolean;
  conExistencia: boolean;
  /** Sin valor, el renglón se toma de una vez; con él, es una casilla. */
  elegido?: boolean;
  /** Por qué no se puede elegir. */
  motivo?: string | null;
  /**
   * Also called when `motivo` is set: aria-disabled does not stop a click, so the receiver decides
   * what a blocked row does.
   */
  alTocar: () => void;
}

export function RenglonDeProducto({
  producto,
  marcado,
  buscando,
  conExistencia,
  elegido,
  motivo,
  alTocar,
}: PropiedadesDeRenglon) {
  const categoria = useStore((t) => t.nombreCategoria(producto.categoria));
  const renglon = useRef<HTMLButtonElement>(null);
  // Depends on `marcado` alone, so only the row that gains the mark scrolls. 'nearest' leaves the
  // list still when that row is already in view.
  useEffect(() => {
    if (marcado) renglon.current?.scrollIntoView?.({ block: 'nearest' });
  }, [marcado]);

  const queda = formatearCantidad(producto.stock, unidadBaseProducto(producto));
  // With `conExistencia` the stock already stands on the right, so it is left out here.
  const detalle = [categoria, producto.sub, !conExistencia && `quedan ${queda}`].filter(Boolean).join(' · ');
  // `undefined` and `false` differ: the first leaves a plain button, the second an unticked
  // checkbox.
  const casilla = elegido === undefined ? {} : { role: 'checkbox', 'aria-checked': elegido };
  return (
    <button
      ref={renglon}
      type="button"
      className="prow"
      data-marcada={marcado ? (buscando ? 'fuerte' : '') : undefined}
      data-muestra={!producto.granel && producto.stock >= PIEZAS_PARA_ENSENAR ? '' : undefined}
      aria-disabled={motivo ? true : undefined}
      onClick={alTocar}
      {...casilla}
    >
      <span>
        <span className="prow-name">{producto.nombre}</span>
        <span className="prow-meta">{motivo || detalle}</span>
      </span>
      <span className="prow-price">
        {conExistencia ? `${queda} quedan` : formatearPesos(producto.precio)}
      </span>
      {elegido !== undefined && <span className="bp-casilla">{elegido && <IconCheck size={16} />}</span>}
    </button>
  );
}
