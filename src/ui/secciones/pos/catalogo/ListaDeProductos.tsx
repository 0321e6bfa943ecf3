/*
 * Draws the product list as a window over a longer one. The hook says which slice to mount and how
 * tall the skipped parts are, and two spacer blocks take up that height above and below the rows.
 * Positions are counted over the whole productos array, not over the slice. With no products, a
 * message chosen by what was being searched or browsed takes the place of the rows.
 */
import { memo } from 'react';
import type { Producto } from '../../../../base/tipos/catalogo.ts';
import type { IdDe } from '../../../../base/tipos/comunes.ts';
import { RegistrarLoBuscado } from '../../../compartido/productos/RegistrarLoBuscado.tsx';
import { Vacio } from '../../../componentes/datos/Vacio.tsx';
import { IconBox, IconLupa } from '../../../componentes/iconos/iconos.ts';
import { UnCuadroDespues } from '../../../componentes/movimiento/UnCuadroDespues.tsx';
import { useRenglonesALaVista } from '../useRenglonesALaVista.ts';
import { RenglonDeProducto } from './RenglonDeProducto.tsx';

interface Propiedades {
  /** Qué se está viendo: al cambiar, la lista vuelve al principio. */
  clave: string;
  /** Lo que se busca. */
  texto: string;
  productos: readonly Producto[];
  marcado: number;
  /**
   * The position the hook receives as its marked row. It is separate from marcado, which only
   * paints the highlight, so a change in marcado alone tells the hook nothing.
   */
  porFlecha: number;
  buscando: boolean;
  enCategoria: boolean;
  fijando: boolean;
  alTocar: (producto: Producto) => void;
  alSenalar: (id: IdDe<'producto'>) => void;
}

export const ListaDeProductos = memo(
  ({ clave, texto, productos, marcado, porFlecha, enCategoria, ...resto }: Propiedades) => {
    // With 200 products, desde 40 and hasta 60, positions 40 to 59 are mounted and the spacers
    // stand in for the other 180.
    const { recuadro, desde, hasta, antes, despues, alDesplazar } = useRenglonesALaVista<HTMLDivElement>(
      productos.length,
      { marcado: porFlecha, clave },
    );
    return (
      <div className="plist" ref={recuadro} onScroll={alDesplazar}>
        {/* El buscador recibe códigos desde antes. */}
        <UnCuadroDespues>
          {productos.length === 0 && <SinProductos buscado={texto} enCategoria={enCategoria} />}
          {antes > 0 && <div style={{ height: antes }} />}
          {productos.slice(desde, hasta).map((producto, i) => (
            <RenglonDeProducto
              // biome-ignore lint/suspicious/noArrayIndexKey: otra lista reusa los renglones, que son lo caro de hacer
              key={desde + i}
              producto={producto}
              marcado={desde + i === marcado}
              {...resto}
            />
          ))}
          {despues > 0 && <div style={{ height: despues }} />}
        </UnCuadroDespues>
      </div>
    );
  },
);

/**
 * The order of the cases matters: searched text wins over the category, because a search with text
 * ignores the category filter.
 */
function SinProductos({ buscado, enCategoria }: { buscado: string; enCategoria: boolean }) {
  const registrar = <RegistrarLoBuscado buscado={buscado} />;
  if (buscado) {
    return (
      <Vacio icon={<IconLupa size={34} />} title="No encontré ese producto" accion={registrar}>
        Revisa el nombre o código. Si el cliente lo pide y no lo tienes, toca «Anotar faltante» para recordar
        surtirlo.
      </Vacio>
    );
  }
  if (enCategoria) {
    return (
      <Vacio icon={<IconBox size={34} />} title="Esta categoría está vacía">
        Todavía no hay productos en esta categoría. Prueba otra o busca por nombre arriba.
      </Vacio>
    );
  }
  return (
    <Vacio icon={<IconBox size={34} />} title="Aún no hay productos" accion={registrar}>
      Aquí salen los productos que vendes y los que das de alta. Agrega el primero en Inventario.
    </Vacio>
  );
}
