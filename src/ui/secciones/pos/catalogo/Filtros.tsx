/*
 * Draws the catalogue's category picker, a second picker when the chosen category has
 * subcategories, and the owner's button for switching pinning mode on and off. It keeps no state:
 * the current filter and the pinning flag arrive as props, while the categories and the owner
 * check come from the store. Choices go back up through filtrar and setFijando, and the new values
 * return as props.
 */
import { memo } from 'react';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { SelectorEnCuadricula } from '../../../componentes/controles/SelectorEnCuadricula.tsx';
import { IconPin } from '../../../componentes/iconos/iconos.ts';
import type { Filtro } from './useProductosDelCatalogo.ts';

interface Propiedades extends Omit<Filtro, 'texto'> {
  /**
   * Takes only the fields that change. Picking a category also sends sub as '', so a subcategory
   * of the previous category cannot stay selected.
   */
  filtrar: (cambio: Partial<Filtro>) => void;
  /** Se están eligiendo los accesos rápidos. */
  fijando: boolean;
  setFijando: (fijando: boolean) => void;
}

export const Filtros = memo(({ categoria, sub, filtrar, fijando, setFijando }: Propiedades) => {
  const categorias = useStore((t) => t.categoriasActivas);
  const esDueno = useStore((t) => t.esDueno);
  // Undefined when no active category has this id, which hides the second picker; an empty array
  // would still show it.
  const subs = categorias.find((c) => c.id === categoria)?.subs;
  return (
    <div className="pos-filtros" data-con-sub={subs ? '' : undefined}>
      <SelectorEnCuadricula
        abajo
        comoBoton
        titulo="Categoría"
        etiqueta="Categoría"
        value={categoria}
        onChange={(elegida) => filtrar({ categoria: elegida, sub: '' })}
        opciones={[
          { value: '', label: 'Todas las categorías' },
          ...categorias.map((c) => ({ value: c.id, label: c.nombre })),
        ]}
      />
      {subs && (
        <SelectorEnCuadricula
          abajo
          comoBoton
          titulo="Subcategoría"
          etiqueta="Subcategoría"
          value={sub}
          onChange={(elegida) => filtrar({ sub: elegida })}
          opciones={[{ value: '', label: 'Toda la categoría' }, ...subs]}
        />
      )}
      {esDueno && (
        <Boton
          tipo="discreto"
          icono={IconPin}
          className="pos-fijar"
          data-guia="pos-fijos"
          title="Productos fijos arriba, a un toque: para lo que no tiene código de barras"
          aria-pressed={fijando}
          onClick={() => setFijando(!fijando)}
        >
          <span>{fijando ? 'Listo' : 'Accesos rápidos'}</span>
        </Boton>
      )}
    </div>
  );
});
