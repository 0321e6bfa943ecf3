/*
 * Leads from choosing products to recording their loss, showing the chooser, the form for one
 * product or the list for several. Which one appears depends on two captures, the chosen id and
 * the list of ids, both null at the start. Clearing either one from a child brings the chooser
 * back without closing the whole flow.
 */
import type { Cantidad, IdDe } from '../../../../base/tipos/comunes.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { ElegirProducto } from '../../../compartido/productos/ElegirProducto.tsx';
import { useMientrasSeVa } from '../../../componentes/comunes/useMientrasSeVa.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { MermaDeUno } from './MermaDeUno.tsx';
import { MermaDeVarios } from './MermaDeVarios.tsx';

const SIN_ELEGIR = { prodId: null as string | null };
const UNO_SOLO = { varios: null as readonly string[] | null };

export interface PropiedadesDeMerma {
  open: boolean;
  onClose: () => void;
  /** Lo que no era una merma se hace en otra ventana, con lo que ya se había escrito si ahí también sirve. */
  onIr: (accion: 'intercambio' | 'conteo', productoId: IdDe<'producto'>, cantidad?: Cantidad) => void;
}

/** Algo se perdió sin venderse: se echó a perder, se rompió, se lo comieron. */
export function DeclararMerma({ open, onClose, onIr }: PropiedadesDeMerma) {
  const getProducto = useStore((t) => t.getProducto);
  const [{ prodId }, poner] = useCaptura(open, SIN_ELEGIR, { tarea: 'merma' });
  const [{ varios }, ponerVarios] = useCaptura(open, UNO_SOLO);
  // An id that the store cannot find counts as nothing chosen, so the chooser opens instead of a
  // form without a product.
  const prod = (prodId && getProducto(prodId)) || null;
  // Lets the form stay mounted with its last product while its open flag is already false. The key
  // taken from vez separates one showing from the next.
  const uno = useMientrasSeVa(prod, open ? prodId : null);
  return (
    <>
      <ElegirProducto
        open={open && !prod && !varios}
        onClose={onClose}
        title="Registrar merma"
        sub="Elige el producto que ya no puedes vender."
        lineas
        onSelect={({ id }) => poner({ prodId: id })}
        onVarios={(elegidos) => ponerVarios({ varios: elegidos })}
      />
      {uno && (
        <MermaDeUno
          key={uno.vez}
          open={open && prod !== null}
          prod={uno.valor}
          onOtro={() => poner({ prodId: null })}
          onClose={onClose}
          onIr={onIr}
        />
      )}
      {open && varios && (
        <MermaDeVarios
          ids={varios}
          setIds={(ids) => ponerVarios({ varios: ids })}
          onCerrar={onClose}
          onVacia={() => ponerVarios({ varios: null })}
        />
      )}
    </>
  );
}
