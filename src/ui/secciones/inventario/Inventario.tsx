/*
 * Puts the inventory list together with every window that can open over it. The state lives in
 * useInventario: the list asks for a window through abrirModal or abrirFicha, the hook changes its
 * values, and the windows follow them through their props. What was searched without success
 * passes from the list to the new product window.
 */
import { Dialogo, usePrecargarDialogos } from './dialogos.tsx';
import { ensenarProducto } from './ensenarProducto.ts';
import { MenuHerramientasInventario } from './HerramientasInventario.tsx';
import { ListaInventario } from './lista/ListaInventario.tsx';
import { useExportarInventario } from './useExportarInventario.ts';
import { useInventario } from './useInventario.ts';

/** Un nombre rara vez trae cuatro cifras juntas sin un espacio. */
const PARECE_CODIGO = /^\S*\d{4}\S*$/;

/** Lo que hay en la tienda y todo lo que se le hace. */
export function Inventario() {
  const inventario = useInventario();
  const { tarea, productoId, buscado, pestana, abrirModal, cerrarTarea } = inventario;
  // "0750000000017" or "AB1234" goes in as the code; "leche 1000 ml" has spaces, so it goes in as
  // the name. With nothing searched, both fields start empty.
  const esCodigo = PARECE_CODIGO.test(buscado);
  const exportar = useExportarInventario();
  usePrecargarDialogos();
  // The task windows compare against the same tarea, so at most one of them is open at a time. The
  // reader is on only in the products tab and while despejado holds.
  return (
    <>
      <ListaInventario
        abrirFicha={inventario.abrirFicha}
        abrirModal={abrirModal}
        sinHallar={inventario.sinHallar}
        lector={inventario.despejado && pestana === 'productos'}
        pestana={pestana}
        setPestana={inventario.setPestana}
      />
      <Dialogo de="Reabastecer" open={tarea === 'reabastecer'} onClose={cerrarTarea} />
      <Dialogo de="DeclararMerma" open={tarea === 'merma'} onClose={cerrarTarea} onIr={abrirModal} />
      <Dialogo
        de="PesarOContar"
        open={tarea === 'conteo'}
        onClose={cerrarTarea}
        productoInicial={productoId}
      />
      <Dialogo
        de="ProductoNuevo"
        open={tarea === 'nuevo'}
        onClose={cerrarTarea}
        nombreInicial={esCodigo ? '' : buscado}
        codigoInicial={esCodigo ? buscado : ''}
        desdeBaja={inventario.enVenta}
        onCreado={ensenarProducto}
      />
      <Dialogo
        de="DialogoEditarProductos"
        open={tarea === 'editar'}
        onClose={cerrarTarea}
        productoInicial={productoId}
      />
      <MenuHerramientasInventario
        vista={inventario.herramienta}
        setVista={inventario.setHerramienta}
        productoId={productoId}
        bajaVista={inventario.vistaDeBajas}
        onExportar={exportar}
        onPonerEnVenta={inventario.ponerEnVenta}
      />
      <Dialogo
        de="FichaDeProducto"
        productoId={inventario.ficha}
        onClose={() => inventario.abrirFicha(null)}
      />
    </>
  );
}
