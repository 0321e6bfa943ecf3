/*
 * Chooses the message for an empty product table, from the most specific reason to the most
 * general. With no products at all it invites to create the first one; then it looks for a
 * withdrawn product that matches the search, and last it tells a clean low margin filter from a
 * failed search.
 */
import { normalizarTexto } from '../../../../base/texto.ts';
import { PrimerProducto } from '../../../compartido/productos/PrimerProducto.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconBox, IconCheck } from '../../../componentes/iconos/iconos.ts';
import type { ProductosDeInventario } from './useProductosDeInventario.ts';

/** Por qué no hay nada en la lista. */
export function SinProductos({ inventario }: { inventario: ProductosDeInventario }) {
  const { productos, soloBajoMargen, lista } = inventario;
  // productos is the full catalogue, withdrawn ones included, so zero here means nothing is
  // registered, not that a filter hid everything.
  if (productos.length === 0) return <PrimerProducto />;
  const icono = soloBajoMargen ? <IconCheck size={40} /> : <IconBox size={40} />;
  const oculto = ocultoQueCoincide(inventario);
  if (oculto)
    return (
      <Vacio icon={icono} title={`${oculto.nombre} está dado de baja`}>
        Ya no se vende. Míralo en Ver herramientas › Dar de baja, en la pestaña «Aún en almacén».
      </Vacio>
    );
  // Good margins can be announced just when nothing is being searched; with a search active, the
  // empty list may be due to the text.
  return soloBajoMargen && !lista.buscando ? (
    <Vacio icon={icono} title="Todo bien con tus márgenes">
      Todos tus productos cumplen el margen objetivo. Toca 'Ver todos' para volver a la lista completa.
    </Vacio>
  ) : (
    <Vacio icon={icono} title="No encontré ese producto">
      Revisa el nombre o código de barras. Si es nuevo, regístralo con 'Producto nuevo'.
    </Vacio>
  );
}

function ocultoQueCoincide({ productos, ocultos, lista }: ProductosDeInventario) {
  const buscado = normalizarTexto(lista.texto);
  // Every string includes the empty one, so without this exit the first withdrawn product would be
  // reported with no search at all.
  if (!buscado) return undefined;
  return productos.find(
    ({ id, nombre, codigo }) =>
      ocultos.has(id) && (normalizarTexto(nombre).includes(buscado) || (codigo ?? '').includes(buscado)),
  );
}
