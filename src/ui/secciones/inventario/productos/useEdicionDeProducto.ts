import { useMemo, useState } from 'react';
import { soloLoCambiado } from '../../../../base/iguales.ts';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import {
  type BorradorProducto,
  borradorDeProducto,
  parcheDeBorrador,
} from '../../../../reglas/productos/edicion.ts';
import { cambiosDeBorrador } from '../../../../reglas/productos/edicionCambios.ts';
import { validarFormularioProducto } from '../../../../reglas/productos/edicionRevision.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { useNombresDeEdicion } from './useNombresDeEdicion.ts';

type Cambio = Partial<BorradorProducto> | ((f: BorradorProducto) => Partial<BorradorProducto>);

export interface EdicionDeProducto {
  prod: Producto;
  f: BorradorProducto;
  /** Con una función, el cambio sale de lo último escrito. */
  cambiar: (cambio: Cambio) => void;
}

/** Lo que se le va cambiando a un producto. Lo que nadie ha tocado lo sigue, aunque otra caja lo cambie. */
export function useEdicionDeProducto(prod: Producto) {
  const { productos, enVenta, stockLibre, editarProductos } = useStore((t) => ({
    productos: t.productos,
    enVenta: t.productosEnVenta,
    stockLibre: t.stockLibre,
    editarProductos: t.editarProductos,
  }));
  const nombres = useNombresDeEdicion();
  const [tocado, setTocado] = useState<Partial<BorradorProducto>>({});
  // Los que se ven en la caja: lo dado de baja no ocupa lugar.
  const fijos = useMemo(() => enVenta.filter((p) => p.fijo).length, [enVenta]);

  const guardado = borradorDeProducto(prod);
  const f = { ...guardado, ...tocado };
  const apartado = Math.max(0, prod.stock - stockLibre(prod.id));
  const problema = validarFormularioProducto(f, { prod, productos, apartado, fijos });
  const cambios = cambiosDeBorrador(prod, f, nombres);

  return {
    prod,
    f,
    cambiar: (cambio: Cambio) =>
      setTocado((antes) => ({
        ...antes,
        ...(typeof cambio === 'function' ? cambio({ ...borradorDeProducto(prod), ...antes }) : cambio),
      })),
    cambios,
    /** También lo que está a medias y todavía no cambia nada. */
    hayCaptura: Object.keys(soloLoCambiado(guardado, f)).length > 0,
    falta: problema ?? (cambios.length === 0 ? 'Todavía no cambias nada.' : null),
    guardar: (): boolean => {
      const parche = parcheDeBorrador(prod, f, { ahora: Date.now() });
      const donde = { ventana: 'Editar productos', accion: prod.nombre };
      return !!editarProductos([{ prod, parche, cambios }], donde);
    },
  };
}
