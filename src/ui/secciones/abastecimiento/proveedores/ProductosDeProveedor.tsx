/*
 * Lists the products assigned to a supplier with their stock and cost, and marks those whose cost
 * changed between purchases. Two sources meet here: the products come from the catalogue, and the
 * changes are worked out from the deliveries and looked up by product id.
 */
import { useMemo } from 'react';
import { formatearPesos } from '../../../../base/formatos.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { cantidadDeProducto } from '../../../../reglas/productos/unidades.ts';
import { type CambioEntreCompras, cambiosDeCosto } from '../../../../reglas/proveedores/cuentaDeProveedor.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';
import { Tabla } from '../../../componentes/listas/Tabla.tsx';

/** Lo que trae y si lo está cobrando más caro que la vez anterior. */
export function ProductosDeProveedor({ proveedorId }: { proveedorId: IdDe<'proveedor'> }) {
  const { productos, recepciones } = useStore((t) => ({
    productos: t.productos,
    recepciones: t.recepciones,
  }));
  // Goes by the supplier assigned on the product and not by past deliveries, so a product that was
  // bought from them but is assigned to someone else does not appear.
  const suyos = useMemo(
    () => productos.filter((p) => p.proveedorId === proveedorId),
    [productos, proveedorId],
  );
  // A lookup by product id. Products without an entry give undefined, which Cambio draws as an
  // empty cell.
  const cambios = useMemo(() => cambiosDeCosto(recepciones, proveedorId), [recepciones, proveedorId]);
  return (
    <Tabla
      nombre="Productos"
      tamano="media"
      filas={suyos}
      clave={(producto) => producto.id}
      columnas={[
        { titulo: 'Producto', crece: 1, celda: (p) => <strong>{p.nombre}</strong> },
        { titulo: 'Quedan', celda: (p) => cantidadDeProducto(p.stock, p) },
        { titulo: 'Costo', celda: (p) => formatearPesos(p.costo) },
        { titulo: 'Cambio de costo', sinTitulo: true, celda: (p) => <Cambio cambio={cambios.get(p.id)} /> },
      ]}
      vacio={<p className="abas-nada">Asígnale productos desde Editar productos, en Inventario.</p>}
    />
  );
}

/**
 * A rise is a warning and a drop is good news, which sets the colour of the badge.
 */
function Cambio({ cambio }: { cambio?: CambioEntreCompras }) {
  if (!cambio) return null;
  // The word already carries the direction, so the sign is removed: a dif of -2 reads as 'Bajó'
  // with 2, not with a negative amount.
  const cuanto = formatearPesos(Math.abs(cambio.dif));
  return cambio.dif > 0 ? <Ficha tono="warn">Subió {cuanto}</Ficha> : <Ficha tono="ok">Bajó {cuanto}</Ficha>;
}
