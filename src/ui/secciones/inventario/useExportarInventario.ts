/*
 * Returns an action that turns the current products into workbook sheets, saves them under a dated
 * name and gives notice if that fails.
 */
import { claveDia } from '../../../base/fechas.ts';
import { filasInventario } from '../../../reglas/existencias/filasInventario.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { guardarLibro } from '../../compartido/productos/libros.ts';

/** Guarda el inventario en un libro de Excel; quien no ve costos tampoco los exporta. */
export function useExportarInventario(): () => Promise<void> {
  const { productos, nombreCategoria, discreto, toast } = useStore((t) => ({
    productos: t.productos,
    nombreCategoria: t.nombreCategoria,
    discreto: t.discreto,
    toast: t.toast,
  }));
  return async () => {
    const hojas = filasInventario({ productos, nombreCategoria, conCostos: !discreto });
    // The date is taken on export, not on render, so a screen left open overnight still names the
    // right day.
    const guardado = await guardarLibro(`Inventario Tarvi ${claveDia(new Date())}.xlsx`, hojas);
    // Failure arrives as a value, not an exception; success shows no notice.
    if (!guardado.ok) toast(guardado.error, 'bad');
  };
}
