import { useStore } from '../../../state/publicar/useStore.tsx';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { Selector } from '../../componentes/controles/Selector.tsx';

export interface PropiedadesDeCamposDeCategoria {
  /** Vacía es sin categoría; null, todavía no se elige. */
  categoria: string | null;
  sub: string;
  /** Otra categoría empieza sin subcategoría. */
  onChange: (elegido: { categoria: string; sub: string }) => void;
  label?: string;
  /** Hay que elegir una: no se ofrece dejarlo sin categoría. */
  obligatoria?: boolean;
}

/** Dónde va un producto: su categoría y, si las tiene, una de sus subcategorías. */
export function CamposDeCategoria({
  categoria,
  sub,
  onChange,
  label = 'Categoría',
  obligatoria = false,
}: PropiedadesDeCamposDeCategoria) {
  const { activas, nombreCategoria } = useStore((t) => ({
    activas: t.categoriasActivas,
    nombreCategoria: t.nombreCategoria,
  }));
  const subs = activas.find(({ id }) => id === categoria)?.subs ?? [];
  return (
    <>
      <Campo label={label}>
        <Selector
          value={categoria}
          // Una archivada no se ofrece, pero el producto sigue en ella.
          placeholder={(categoria && nombreCategoria(categoria)) || 'Elige'}
          onChange={(id) => onChange({ categoria: id, sub: id === categoria ? sub : '' })}
          opciones={[
            ...(obligatoria ? [] : [{ value: '', label: 'Sin categoría' }]),
            ...activas.map(({ id, nombre }) => ({ value: id, label: nombre })),
          ]}
        />
      </Campo>
      {categoria && subs.length > 0 && (
        <Campo label="Subcategoría">
          <Selector
            value={subs.includes(sub) ? sub : ''}
            onChange={(elegida) => onChange({ categoria, sub: elegida })}
            opciones={[{ value: '', label: 'Sin especificar' }, ...subs]}
          />
        </Campo>
      )}
    </>
  );
}
