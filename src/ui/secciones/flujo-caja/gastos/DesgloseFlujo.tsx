/*
 * Lists expenses or incomes grouped by category, with each group's count and total on a button
 * that unfolds its entries. Which groups are open is decided outside: a click sends the group's
 * key to the parent, and the set that comes back determines what is drawn.
 */
import { formatearPesos } from '../../../../base/formatos.ts';
import { contarCon } from '../../../../base/texto.ts';
import type { TotalDeCategoria } from '../../../../reglas/caja/recurrentes.ts';
import { IconChevron } from '../../../componentes/iconos/iconos.ts';
import { type AccionesDeRegistro, FilaGastoIngreso } from './FilaGastoIngreso.tsx';
import './DesgloseFlujo.css';

export interface PropiedadesDeDesglose extends AccionesDeRegistro {
  titulo: string;
  sub: string;
  vacio: string;
  categorias: readonly TotalDeCategoria[];
  prefijo: 'g' | 'i';
  /** "<prefijo>:<categoría>" de las que se están viendo por dentro. */
  abiertas: ReadonlySet<string>;
  /**
   * Receives the whole key with its prefix, not the bare category, and must update the set passed
   * as abiertas.
   */
  alternar: (clave: string) => void;
}

export function DesgloseFlujo(propiedades: PropiedadesDeDesglose) {
  // What is left in registro is handed to every row, and its nombre also labels the counts. A new
  // property meant only for this component has to be taken out here, or it will reach the rows
  // too.
  const { titulo, sub, vacio, categorias, prefijo, abiertas, alternar, ...registro } = propiedades;
  return (
    <section className="card fc-grupos">
      <h3>{titulo}</h3>
      <p>{sub}</p>
      {categorias.length === 0 && <p className="fc-grupos-vacio">{vacio}</p>}
      <div className="fc-desglose">
        {categorias.map(({ categoria, total, items }) => {
          // The prefix lets two breakdowns share one set: a category "Otros" gives "g:Otros" in
          // one and "i:Otros" in the other, so opening one leaves the other closed.
          const clave = `${prefijo}:${categoria}`;
          const abierta = abiertas.has(clave);
          return (
            <section key={categoria}>
              <button
                type="button"
                className="fc-grupo"
                aria-expanded={abierta}
                onClick={() => alternar(clave)}
              >
                <IconChevron size={18} />
                <strong>{categoria}</strong>
                <small>{contarCon(items.length, registro.nombre)}</small>
                <span>{formatearPesos(total)}</span>
              </button>
              {abierta && items.map((d) => <FilaGastoIngreso key={d.registro.id} d={d} {...registro} />)}
            </section>
          );
        })}
      </div>
    </section>
  );
}
