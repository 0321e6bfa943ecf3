/*
 * Draws one product as a button with its price, promotion and remaining stock, and reports taps
 * and pointer movement to its parent. The stock comes from the store, while the product and the
 * marked, searching and pinning flags come from props. Those values become data attributes for the
 * styles and decide whether the button can be pressed.
 */
import { memo } from 'react';
import { formatearCantidad } from '../../../../base/formatos.ts';
import { etiquetaPromo, promoActiva } from '../../../../base/mostrador.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { unidadBaseProducto } from '../../../../reglas/productos/unidades.ts';
import { PIEZAS_PARA_ENSENAR } from '../../../../reglas/tutorial/ejemplos.datos.ts';
import { seEligeCuanto, tieneFormasDeVenta } from '../../../../reglas/ventas/mostrador.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { IconPlus } from '../../../componentes/iconos/iconos.ts';
import { PrecioDelProducto } from './PrecioDelProducto.tsx';

interface Propiedades {
  producto: Producto;
  marcado: boolean;
  /**
   * Only changes the kind of highlight: the marked row gets 'fuerte' while searching and an empty
   * value otherwise.
   */
  buscando: boolean;
  /**
   * While pinning, a sold-out product can still be pressed, and a chip showing whether it is
   * pinned replaces the plus sign.
   */
  fijando: boolean;
  alTocar: (producto: Producto) => void;
  /**
   * Sent only on real movement over a row that is not marked yet, so once the parent marks it,
   * further movement over it sends nothing.
   */
  alSenalar: (id: IdDe<'producto'>) => void;
}

/**
 * React leaves out an attribute set to undefined but writes one set to ''. A plain false would be
 * written as the text "false" on a data attribute, and a style that checks for its presence would
 * still match.
 */
const marca = (puesta: boolean) => (puesta ? '' : undefined);

/** Cada renglón mira su propia existencia: al vender algo solo se repinta el suyo. */
export const RenglonDeProducto = memo(
  ({ producto, marcado, buscando, fijando, alTocar, alSenalar }: Propiedades) => {
    const libre = useStore((t) => t.disponible(producto.id));
    // Zero and negative stock are treated alike.
    const agotado = libre <= 0;
    return (
      <button
        type="button"
        className="prow pos-producto"
        // Con las flechas se llega a cualquiera: Tab no tiene que pasar por todos.
        tabIndex={marcado ? 0 : -1}
        data-sel={marcado}
        data-marcada={marcado ? (buscando ? 'fuerte' : '') : undefined}
        data-formas={marca(tieneFormasDeVenta(producto))}
        data-granel={marca(producto.granel === true)}
        data-agotado={marca(agotado)}
        data-muestra={marca(!seEligeCuanto(producto) && libre >= PIEZAS_PARA_ENSENAR)}
        disabled={agotado && !fijando}
        // Al cambiar la lista, el renglón que queda bajo un puntero quieto no se marca solo.
        onPointerMove={(e) => (e.movementX || e.movementY) && !marcado && alSenalar(producto.id)}
        onClick={() => alTocar(producto)}
      >
        <span>
          <span className="prow-name">{producto.nombre}</span>
          <span className="prow-meta">{producto.sub}</span>
        </span>
        <span className="prow-price">
          <PrecioDelProducto producto={producto} />
          <span className="prow-meta">
            {promoActiva(producto.promo) && `${etiquetaPromo(producto.promo)} · `}
            {agotado ? 'se acabó' : <span className="pos-quedan">quedan </span>}
            {!agotado && formatearCantidad(libre, unidadBaseProducto(producto))}
          </span>
        </span>
        {fijando ? (
          <span className={producto.fijo ? 'chip chip-ok' : 'chip'}>
            {producto.fijo ? 'Fijado' : 'Fijar'}
          </span>
        ) : (
          <span className="prow-mas">{!agotado && <IconPlus size={18} />}</span>
        )}
      </button>
    );
  },
);
