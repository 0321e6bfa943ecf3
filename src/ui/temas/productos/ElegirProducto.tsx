import { Modal, type PropiedadesDeModal } from '../../piezas/ventanas/Modal.tsx';
import { type PropiedadesDeSelectorDeProductos, SelectorDeProductos } from './SelectorDeProductos.tsx';

type DeVentana = Pick<PropiedadesDeModal, 'open' | 'onClose' | 'title' | 'sub' | 'glass' | 'footer'>;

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
