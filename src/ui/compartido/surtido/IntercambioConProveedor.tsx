/*
 * Leads from choosing a product to setting it aside for a supplier exchange. The draft holds just
 * a product id: while it leads to no product the chooser is open, and once it does,
 * ApartarParaIntercambio takes over. Asking for another product sets the id back to null, which
 * returns to the chooser.
 */
import type { Cantidad } from '../../../base/tipos/comunes.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { ElegirProducto } from '../productos/ElegirProducto.tsx';
import { ApartarParaIntercambio } from './ApartarParaIntercambio.tsx';

export interface PropiedadesDeIntercambioConProveedor {
  open: boolean;
  productoInicial?: string | null;
  /** Cuánto de él, si ya se había escrito. */
  cantidadInicial?: Cantidad;
  onClose: () => void;
}

/** Algo salió malo o ya no se vende y el proveedor lo va a cambiar: se aparta hasta que venga. */
export function IntercambioConProveedor({
  open,
  productoInicial = null,
  cantidadInicial = 0,
  onClose,
}: PropiedadesDeIntercambioConProveedor) {
  const getProducto = useStore((t) => t.getProducto);
  // The key includes the initial product, so opening for a different one is a different capture.
  // When closed the key is false.
  const [{ productoId }, poner] = useCaptura(open && `producto ${productoInicial}`, () => ({
    productoId: productoInicial,
  }));
  // An empty id and an id the store does not find both end as null, which keeps the chooser open.
  const prod = (productoId && getProducto(productoId)) || null;
  const uno = useMientrasSeVa(prod, open ? productoId : null);
  // The initial quantity belongs to the initial product alone: opened with 4 of one product and
  // switched to another, the second starts at 0.
  return (
    <>
      <ElegirProducto
        open={open && !prod}
        onClose={onClose}
        title="Intercambio con proveedor"
        sub="Elige lo que el proveedor te va a cambiar."
        lineas
        sinBajas
        onSelect={({ id }) => poner({ productoId: id })}
      />
      {uno && (
        <ApartarParaIntercambio
          key={uno.vez}
          open={open && prod !== null}
          prod={uno.valor}
          cantidadInicial={uno.valor.id === productoInicial ? cantidadInicial : 0}
          onOtro={() => poner({ productoId: null })}
          onClose={onClose}
        />
      )}
    </>
  );
}
