import type { Producto } from '../../../base/tipos/catalogo.ts';
import { Modal, type PropiedadesDeModal } from '../../componentes/ventanas/Modal.tsx';
import { type PropiedadesDeSelectorDeProductos, SelectorDeProductos } from './SelectorDeProductos.tsx';

type DeVentana = Pick<PropiedadesDeModal, 'open' | 'onClose' | 'title' | 'sub' | 'glass' | 'footer'>;

/** Lo que recibe la ventana que sigue: la del producto elegido. */
export interface PropiedadesDeUno {
  open: boolean;
  prod: Producto;
  /** Vuelve a elegir. */
  onOtro: () => void;
  onClose: () => void;
}

/** La ventana que pregunta de qué producto se trata: el primer paso de casi todo lo que se hace con uno. */
export const ElegirProducto = ({
  open,
  onClose,
  title,
  sub,
  glass,
  footer,
  ...selector
}: DeVentana & PropiedadesDeSelectorDeProductos) => (
  <Modal open={open} onClose={onClose} wide glass={glass} title={title} sub={sub} footer={footer}>
    <SelectorDeProductos {...selector} />
  </Modal>
);
