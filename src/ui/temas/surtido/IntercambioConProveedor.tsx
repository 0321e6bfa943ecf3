/*
 * Chains two windows for an exchange: pick a product, then set it aside. The captured productoId
 * decides which one is open, so choosing fills it and onOtro clears it to return to the picker.
 */
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../piezas/comunes/useMientrasSeVa.ts';
import { useCaptura } from '../../piezas/ventanas/useCaptura.ts';
import { ElegirProducto } from '../productos/ElegirProducto.tsx';
import { ApartarParaIntercambio } from './ApartarParaIntercambio.tsx';

export interface PropiedadesDeIntercambioConProveedor {
  open: boolean;
  productoInicial?: string | null;
  onClose: () => void;
}

/** Algo salió malo o ya no se vende y el proveedor lo va a cambiar: se aparta hasta que venga. */
export function IntercambioConProveedor({
  open,
  productoInicial = null,
  onClose,
}: PropiedadesDeIntercambioConProveedor) {
  const getProducto = useStore((t) => t.getProducto);
  // The first argument is false while closed and changes with the initial product when open.
  const [{ productoId }, poner] = useCaptura(open && `producto ${productoInicial}`, () => ({
    productoId: productoInicial,
  }));
  // An id the store cannot find counts as none, which leaves the picker open.
  const prod = (productoId && getProducto(productoId)) || null;
  // The second window draws from this value, while its open flag still depends on prod.
  const uno = useMientrasSeVa(prod, open ? productoId : null);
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
          onOtro={() => poner({ productoId: null })}
          onClose={onClose}
        />
      )}
    </>
  );
}
