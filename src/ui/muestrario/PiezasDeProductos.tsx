/*
 * Shows the supplier picker in a panel and the product picker inside two dialogs, one for a single
 * product and one for gathering several. All of them share the sample store from the provider
 * around them. Choosing products only closes the dialog; the chosen supplier is kept in state.
 */
import { useState } from 'react';
import { ProveedorDeTienda } from '../../state/publicar/useStore.tsx';
import { Boton } from '../piezas/controles/Boton.tsx';
import { Modal } from '../piezas/ventanas/Modal.tsx';
import { SelectorDeProductos } from '../temas/productos/SelectorDeProductos.tsx';
import { SelectorDeProveedor } from '../temas/productos/SelectorDeProveedor.tsx';
import { TIENDA_DE_MUESTRA } from './tiendaDeMuestra.ts';

/** Los buscadores de productos y proveedores, con la tienda de demostración detrás. */
export function PiezasDeProductos() {
  // One value for both dialogs, so they can never be open together; null closes them.
  const [ventana, setVentana] = useState<'uno' | 'varios' | null>(null);
  const [proveedor, setProveedor] = useState('');
  // Also serves as the answer to a selection, so whatever the picker hands over is ignored. In the
  // second dialog, noEnVarios gives a reason for bulk products and null for the rest.
  const cerrar = () => setVentana(null);
  return (
    <ProveedorDeTienda tienda={TIENDA_DE_MUESTRA}>
      <section className="card pz-panel">
        <h3>Productos y proveedores</h3>
        <div className="pz-fila">
          <Boton onClick={() => setVentana('uno')}>Elegir un producto</Boton>
          <Boton onClick={() => setVentana('varios')}>Juntar varios</Boton>
        </div>
        <SelectorDeProveedor valor={proveedor} onChange={setProveedor} />
      </section>
      <Modal open={ventana === 'uno'} onClose={cerrar} wide title="Reabastecer" sub="Elige lo que llegó">
        <SelectorDeProductos onSelect={cerrar} onVarios={cerrar} />
      </Modal>
      <Modal open={ventana === 'varios'} onClose={cerrar} wide title="Merma de varios">
        <SelectorDeProductos
          agregando
          lineas
          onVarios={cerrar}
          noEnVarios={({ granel }) => (granel ? 'Se pesa uno por uno' : null)}
          nota="Puedes pasarlos por el lector uno tras otro."
        />
      </Modal>
    </ProveedorDeTienda>
  );
}
