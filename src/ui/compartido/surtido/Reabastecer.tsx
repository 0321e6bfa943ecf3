/*
 * Chooses which of three windows is on screen from a single draft: the product picker while
 * nothing is chosen, the one-product window when productoId finds a product, or the list window
 * when ids is set. The draft lives here and goes down with poner, so the child windows write to it
 * and hold no copy of their own.
 */
import { avisoSurtidoPorPieza } from '../../../reglas/proveedores/renglonDeReabasto.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { ElegirProducto } from '../productos/ElegirProducto.tsx';
import { capturaDeReabasto } from './capturaDeReabasto.ts';
import { ReabastecerUno } from './ReabastecerUno.tsx';
import { ReabastecerVarios } from './ReabastecerVarios.tsx';

export interface PropiedadesDeReabastecer {
  open: boolean;
  onClose: () => void;
  productoInicial?: string | null;
  proveedorInicial?: string | null;
}

/** Llegó mercancía de algo que ya se vende: qué llegó, cuánto costó y con qué se pagó. */
export function Reabastecer({
  open,
  onClose,
  productoInicial = null,
  proveedorInicial = null,
}: PropiedadesDeReabastecer) {
  const getProducto = useStore((t) => t.getProducto);
  const [escrito, poner, { hayCaptura, proponer }] = useCaptura(
    open && `producto ${productoInicial}`,
    () => ({ ...capturaDeReabasto(), productoId: productoInicial, proveedorId: proveedorInicial }),
    {
      tarea: 'reabastecer',
      // Opened for a given product, a saved draft is accepted only if it is about that same
      // product; opened without one, whichever was saved will do.
      sirve: (guardado) =>
        !productoInicial || ('productoId' in guardado && guardado.productoId === productoInicial),
    },
  );
  const { productoId, ids } = escrito;
  // An id the store no longer finds gives null, which brings the picker back instead of a window
  // without a product.
  const prod = (productoId && getProducto(productoId)) || null;
  // The window is fed from this value and not from prod, so it still has a product to draw while
  // open is already false.
  const uno = useMientrasSeVa(prod, open ? productoId : null);
  // Lays the choice over a fresh capturaDeReabasto(), so figures typed for an earlier choice don't
  // pass to the new one. Going back to the picker clears only productoId.
  const empezar = (con: Partial<typeof escrito>) => proponer({ ...capturaDeReabasto(), ...con });

  return (
    <>
      <ElegirProducto
        open={open && !prod && !ids}
        onClose={onClose}
        title="Reabastecer"
        sub="Busca el producto que llegó."
        conAlta
        lineas
        sinBajas
        noEnVarios={avisoSurtidoPorPieza}
        onSelect={({ id }) => empezar({ productoId: id })}
        onVarios={(elegidos) => empezar({ ids: elegidos })}
      />
      {uno && (
        <ReabastecerUno
          key={uno.vez}
          open={open && prod !== null}
          prod={uno.valor}
          escrito={escrito}
          hayCaptura={hayCaptura}
          poner={poner}
          onClose={onClose}
          onOtro={() => proponer({ productoId: null })}
        />
      )}
      {open && ids && (
        <ReabastecerVarios
          ids={ids}
          setIds={(nuevos) => proponer({ ids: nuevos })}
          escrito={escrito}
          hayCaptura={hayCaptura}
          poner={poner}
          onCerrar={onClose}
          onVacia={() => empezar({})}
        />
      )}
    </>
  );
}
