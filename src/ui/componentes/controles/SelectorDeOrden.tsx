/*
 * Lets the user pick what to sort by, with one button per criterion, and in which direction, with
 * a `Selector`. Both values live in the parent, and nothing is sorted here.
 */
import { Selector } from './Selector.tsx';
import './Opciones.css';
import './SelectorDeOrden.css';

export interface CriterioDeOrden<T extends string> {
  id: T;
  label: string;
  /** "De mayor a menor", dicho para este criterio. */
  desc?: string;
  asc?: string;
}

export interface PropiedadesDeOrden<T extends string> {
  criterios: readonly CriterioDeOrden<T>[];
  criterio: T;
  setCriterio: (id: T) => void;
  /**
   * True means descending. It travels through the `Selector` as "desc" or "asc", unlike the `desc`
   * of a criterion, which is the text to show.
   */
  desc: boolean;
  setDesc: (desc: boolean) => void;
}

export function SelectorDeOrden<T extends string>({
  criterios,
  criterio,
  setCriterio,
  desc,
  setDesc,
}: PropiedadesDeOrden<T>) {
  // Supplies the wording of both directions; a criterion without its own text falls back to the
  // general one.
  const actual = criterios.find(({ id }) => id === criterio);
  return (
    <div className="orden">
      {criterios.map(({ id, label }) => (
        <button
          key={id}
          type="button"
          className="cat"
          aria-pressed={id === criterio}
          onClick={() => setCriterio(id)}
        >
          {label}
        </button>
      ))}
      <Selector
        etiqueta="Orden"
        value={desc ? 'desc' : 'asc'}
        onChange={(valor) => setDesc(valor === 'desc')}
        opciones={[
          { value: 'desc', label: actual?.desc ?? 'De mayor a menor' },
          { value: 'asc', label: actual?.asc ?? 'De menor a mayor' },
        ]}
      />
    </div>
  );
}
