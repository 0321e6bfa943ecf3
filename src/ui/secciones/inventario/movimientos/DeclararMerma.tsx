import { useState } from 'react';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useMientrasSeVa } from '../../../piezas/comunes/useMientrasSeVa.ts';
import { Modal } from '../../../piezas/ventanas/Modal.tsx';
import { useCaptura } from '../../../piezas/ventanas/useCaptura.ts';
import { SelectorDeProductos } from '../../../temas/productos/SelectorDeProductos.tsx';
import type { DialogosDeInventario } from '../dialogos.tsx';
import { MermaDeUno } from './MermaDeUno.tsx';
import { MermaDeVarios } from './MermaDeVarios.tsx';

const SIN_ELEGIR = { prodId: null as string | null };

/** Algo se perdió sin venderse: se echó a perder, se rompió, se lo comieron. */
export function DeclararMerma({ open, onClose, onIr }: DialogosDeInventario['DeclararMerma']) {
  const getProducto = useStore((t) => t.getProducto);
  const [{ prodId }, poner] = useCaptura(open, SIN_ELEGIR, { id: 'merma', titulo: 'Registrar merma' });
  const [varios, setVarios] = useState<readonly string[] | null>(null);
  const prod = (prodId && getProducto(prodId)) || null;
  const uno = useMientrasSeVa(prod, open ? prodId : null);
  const cerrar = () => {
    setVarios(null);
    onClose();
  };
  return (
    <>
      <Modal
        open={open && !prod && !varios}
        onClose={cerrar}
        wide
        title="Registrar merma"
        sub="Elige el producto que ya no puedes vender."
      >
        <SelectorDeProductos lineas onSelect={({ id }) => poner({ prodId: id })} onVarios={setVarios} />
      </Modal>
      {uno && (
        <MermaDeUno
          key={uno.vez}
          open={open && prod !== null}
          prod={uno.valor}
          onOtro={() => poner({ prodId: null })}
          onClose={cerrar}
          onIr={onIr}
        />
      )}
      {open && varios && (
        <MermaDeVarios ids={varios} setIds={setVarios} onCerrar={cerrar} onVacia={() => setVarios(null)} />
      )}
    </>
  );
}
