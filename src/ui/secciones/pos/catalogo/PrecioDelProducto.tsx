import { formatearPesos } from '../../../../base/formatos.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { porUnidad } from '../../../../reglas/ventas/mostrador.ts';

/** "$120.00/kg"; lo que se despacha sin precio fijo se vende por lo que pida el cliente. */
export const PrecioDelProducto = ({ producto }: { producto: Producto }) =>
  producto.precio > 0 ? (
    <>
      {formatearPesos(producto.precio)}
      <small>{porUnidad(producto)}</small>
    </>
  ) : (
    'Por dinero'
  );
