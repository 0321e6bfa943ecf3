/*
 * Hosts the withdrawals flow and decides which of its windows is open: the chooser, the form for
 * one product or the list for several. A single captured state holds the chosen product, the
 * chosen ids and the current tab, and child callbacks move between windows by changing it. The
 * chooser gives way as soon as there is a product or a list of ids, and comes back when both are
 * cleared.
 */
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import type { Baja } from '../../../../base/tipos/existencias.ts';
import { TAREAS } from '../../../../reglas/configuracion/tareas.datos.ts';
import { bajasEnAlmacen } from '../../../../reglas/existencias/bajas.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { SelectorDeProductos } from '../../../compartido/productos/SelectorDeProductos.tsx';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { Segmentos } from '../../../componentes/controles/Segmentos.tsx';
import { Modal } from '../../../componentes/ventanas/Modal.tsx';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { AunEnAlmacen } from './AunEnAlmacen.tsx';
import { DarDeBaja } from './DarDeBaja.tsx';
import { DarDeBajaVarios } from './DarDeBajaVarios.tsx';

interface Propiedades {
  open: boolean;
  /**
   * When given, the window goes straight to that product's form, and the button for choosing
   * another one is not offered.
   */
  productoId: IdDe<'producto'> | null;
  vistaInicial: 'elegir' | 'almacen';
  onClose: () => void;
  onPonerEnVenta: (baja: Baja, hay: number) => void;
}

/** Lo que ya no se va a vender, y lo que de ello sigue guardado. */
export function VentanaDeBajas(propiedades: Propiedades) {
  const { open, productoId, vistaInicial, onClose, onPonerEnVenta } = propiedades;
  const { bajas, getProducto } = useStore((t) => ({ bajas: t.bajas, getProducto: t.getProducto }));
  // The capture is keyed by the starting view and product, for example "elegir null", so opening
  // it for something else gives a different key; while closed the key is false.
  const [{ prodId, ids, vista }, poner] = useCaptura(open && `${vistaInicial} ${productoId}`, () => ({
    prodId: productoId,
    ids: null as readonly string[] | null,
    vista: vistaInicial,
  }));
  // An id that the store no longer knows ends up as null, which leaves the chooser in place
  // instead of a form without a product.
  const prod = (prodId && getProducto(prodId)) || null;
  // The form is drawn from this value and not from `prod`, which becomes null at once when "Otro
  // producto" clears the id; the form needs a product while it closes.
  const uno = useMientrasSeVa(prod, open ? prodId : null);
  const deBaja = open ? bajasEnAlmacen(bajas, (id) => getProducto(id)?.stock) : [];
  // A withdrawal counts if it is still selling or has stock left, so one that is used up and no
  // longer selling does not add to the number on the tab.
  const guardadas = deBaja.filter(({ vendiendo, hay }) => vendiendo || hay > 0).length;

  return (
    <>
      <Modal
        open={open && !prod && !ids}
        onClose={onClose}
        wide
        title="Dar de baja"
        sub={
          vista === 'elegir'
            ? 'Elige lo que ya no vas a vender. No se borra nada.'
            : 'Están en tu bodega, pero ya no a la venta.'
        }
      >
        <Segmentos
          nombre="Qué quieres ver"
          elegida={vista}
          opciones={[
            { id: 'elegir', label: TAREAS.baja.nombre },
            { id: 'almacen', label: `${TAREAS.almacen.nombre}${guardadas > 0 ? ` (${guardadas})` : ''}` },
          ]}
          alElegir={(elegida) => poner({ vista: elegida })}
        />
        {vista === 'elegir' ? (
          <SelectorDeProductos
            lineas
            sinBajas
            onSelect={({ id }) => poner({ prodId: id })}
            onVarios={(elegidos) => poner({ ids: elegidos })}
          />
        ) : (
          <AunEnAlmacen
            bajas={deBaja}
            alDarSalida={(id) => poner({ prodId: id })}
            alPonerEnVenta={onPonerEnVenta}
          />
        )}
      </Modal>
      {uno && (
        <DarDeBaja
          key={uno.vez}
          open={open && prod !== null}
          prod={uno.valor}
          onOtro={productoId ? undefined : () => poner({ prodId: null })}
          onClose={onClose}
        />
      )}
      {open && ids && (
        <DarDeBajaVarios
          ids={ids}
          setIds={(nuevos) => poner({ ids: nuevos })}
          onCerrar={onClose}
          onVacia={() => poner({ ids: null })}
        />
      )}
    </>
  );
}
