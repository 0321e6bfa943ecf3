/*
 * Decides which of three windows is on screen: the product search, the editor for one product or
 * the editor for several. The choice lives in one captured state, `elegido` and `ids`; the search
 * fills one or the other, and emptying it leads back to the search.
 */
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { ElegirProducto } from '../../../compartido/productos/ElegirProducto.tsx';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { EditarProducto } from './EditarProducto.tsx';
import { EditarProductos } from './EditarProductos.tsx';

interface Propiedades {
  open: boolean;
  onClose: () => void;
  /**
   * With an id the dialog goes straight to that product; null starts at the search.
   */
  productoInicial: string | null;
}

/** Se busca un producto, o se juntan varios, y se editan. */
export function DialogoEditarProductos({ open, onClose, productoInicial }: Propiedades) {
  const getProducto = useStore((t) => t.getProducto);
  const [{ elegido, ids }, poner] = useCaptura(open, () => ({
    elegido: productoInicial,
    ids: [] as readonly string[],
  }));
  const setIds = (nuevos: readonly string[]) => poner({ ids: nuevos });
  // Looked up again on each render, so the editor receives the shop's current product. If the id
  // is not found this is null and the search appears.
  const producto = (open && elegido && getProducto(elegido)) || null;
  // Outlives `producto` while the editor closes, which keeps its content drawn after `open` has
  // turned false.
  const mostrado = useMientrasSeVa(producto, producto?.id ?? null);
  const varios = open && ids.length > 0;
  return (
    <>
      <ElegirProducto
        open={open && !varios && !producto}
        onClose={onClose}
        glass
        title="Editar productos"
        sub="Busca el producto que quieres cambiar."
        lineas
        onSelect={({ id }) => poner({ elegido: id })}
        onVarios={setIds}
      />
      {varios && <EditarProductos ids={ids} setIds={setIds} onCerrar={onClose} onVacia={() => setIds([])} />}
      {mostrado && (
        <EditarProducto
          key={mostrado.vez}
          open={producto !== null}
          prod={mostrado.valor}
          onOtro={() => poner({ elegido: null })}
          onClose={onClose}
        />
      )}
    </>
  );
}
