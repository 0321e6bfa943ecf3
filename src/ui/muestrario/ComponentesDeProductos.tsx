/*
 * Tries out the pickers and fields for products inside a provider that supplies the sample shop to
 * everything below it. The buttons name a window in one state, and each window compares that state
 * with its own name to know whether it is open. The fields above the windows keep their values in
 * separate states, so opening or closing a window doesn't touch them.
 */
import { useState } from 'react';
import { preciosPorParte, preciosPorParteVacios } from '../../reglas/productos/preciosPorParte.ts';
import { ProveedorDeTienda } from '../../state/publicar/useStore.tsx';
import { CamposDeCategoria } from '../compartido/productos/CamposDeCategoria.tsx';
import { ElegirProducto } from '../compartido/productos/ElegirProducto.tsx';
import { PreciosPorMedida } from '../compartido/productos/PreciosPorMedida.tsx';
import { ProductoNuevo } from '../compartido/productos/ProductoNuevo.tsx';
import { SelectorDeProveedor } from '../compartido/productos/SelectorDeProveedor.tsx';
import { Boton } from '../componentes/controles/Boton.tsx';
import { TIENDA_DE_MUESTRA } from './tiendaDeMuestra.ts';

/** Los buscadores de productos y proveedores, con la tienda de demostración detrás. */
export function ComponentesDeProductos() {
  // A single value for three windows, so at most one can be open; null means none.
  const [ventana, setVentana] = useState<'uno' | 'varios' | 'nuevo' | null>(null);
  const [proveedor, setProveedor] = useState('');
  // Spread as props into CamposDeCategoria, so its keys must be named like that component's props.
  // Its onChange replaces the whole object, so it has to bring both keys.
  const [lugar, setLugar] = useState({ categoria: 'granel', sub: '' });
  // Holds the entries as captured. The prices for a kilo are worked out from them on each render,
  // so the two cannot drift apart.
  const [precios, setPrecios] = useState(preciosPorParteVacios);
  // Also serves as the answer to a selection in both pickers: the window closes and what was
  // picked is dropped.
  const cerrar = () => setVentana(null);
  return (
    <ProveedorDeTienda tienda={TIENDA_DE_MUESTRA}>
      <section className="card pz-panel">
        <h3>Productos y proveedores</h3>
        <div className="pz-fila">
          <Boton onClick={() => setVentana('uno')}>Elegir un producto</Boton>
          <Boton onClick={() => setVentana('varios')}>Juntar varios</Boton>
          <Boton onClick={() => setVentana('nuevo')}>Producto nuevo</Boton>
        </div>
        <div className="campos-juntos">
          <CamposDeCategoria {...lugar} onChange={setLugar} />
        </div>
        <PreciosPorMedida
          precios={preciosPorParte('kilo', precios)}
          entradas={precios}
          onChange={setPrecios}
          notaDe={(parte) => (parte === 'medio' ? { texto: 'Pierdes $2.00', pierde: true } : null)}
        />
        <SelectorDeProveedor valor={proveedor} onChange={setProveedor} />
      </section>
      <ElegirProducto
        open={ventana === 'uno'}
        onClose={cerrar}
        title="Reabastecer"
        sub="Elige lo que llegó"
        onSelect={cerrar}
        onVarios={cerrar}
      />
      <ElegirProducto
        open={ventana === 'varios'}
        onClose={cerrar}
        title="Merma de varios"
        agregando
        lineas
        onVarios={cerrar}
        noEnVarios={({ granel }) => (granel ? 'Se pesa uno por uno' : null)}
        nota="Puedes pasarlos por el lector uno tras otro."
      />
      <ProductoNuevo open={ventana === 'nuevo'} onClose={cerrar} />
    </ProveedorDeTienda>
  );
}
