/*
 * Draws a row of tab buttons while the parent keeps the state: `activa` comes in as a prop and a
 * click only reports its id through `onElegir`. The same `activa` decides which tab is marked as
 * selected and which one holds the pill. Showing the content of the chosen tab is left to the
 * caller.
 */
import type { Icono } from '../iconos/iconos.ts';
import { RESORTE } from '../movimiento/presets.datos.ts';
import { usePastilla } from '../movimiento/usePastilla.ts';
import './Pestanas.css';

export interface Pestana<T extends string> {
  id: T;
  label: string;
  icon?: Icono;
  /** Cuántas cosas esperan ahí; en cero no se muestra. */
  badge?: number;
  desc?: string;
}

export interface PropiedadesDePestanas<T extends string> {
  tabs: readonly Pestana<T>[];
  activa: T;
  onElegir: (id: T) => void;
  className?: string;
}

export function Pestanas<T extends string>({
  tabs,
  activa,
  onElegir,
  className = '',
}: PropiedadesDePestanas<T>) {
  // The result is the ref of a span rendered only inside the active tab, so each change of
  // `activa` mounts that span in another button.
  const pastilla = usePastilla<HTMLSpanElement>(activa, RESORTE);
  return (
    <div className={`pestanas ${className}`.trim()} role="tablist">
      {tabs.map(({ id, label, icon: Dibujo, badge = 0, desc }) => (
        <button
          key={id}
          type="button"
          role="tab"
          className="pestana"
          data-guia={`tab-${id}`}
          aria-selected={id === activa}
          title={desc}
          onClick={() => onElegir(id)}
        >
          {id === activa && <span className="pestana-pastilla" ref={pastilla} />}
          {Dibujo && <Dibujo size={17} />}
          <span>{label}</span>
          {badge > 0 && <span className="pestana-cuenta">{badge}</span>}
        </button>
      ))}
    </div>
  );
}
