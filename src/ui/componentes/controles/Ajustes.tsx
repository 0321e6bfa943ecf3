/*
 * Lays out settings as titled groups and rows. A group decides whether its content is mounted from
 * three things: whether it folds at all, what the person chose and whether the caller forces it
 * open. The person's choice lives both in component state, which redraws, and in a module-level
 * set, which outlasts an unmount. Both pieces take their help button and panel from the same hook
 * and place them only when there is help to show.
 */
import { type ReactNode, useState } from 'react';
import { IconChevronDerecha } from '../iconos/iconos.ts';
import { NotaDeEfecto } from './Ficha.tsx';
import { useAyudaDesplegable } from './useAyudaDesplegable.tsx';
import './Ajustes.css';

/** Los grupos que la persona dejó abiertos, hasta recargar la página. */
export const GRUPOS_ABIERTOS = new Set<string>();

/**
 * A title that is not a plain string gives no text for an anchor, so the attribute is left out.
 */
const anclaDe = (titulo: ReactNode) => (typeof titulo === 'string' ? `ajuste:${titulo}` : undefined);
const textoDe = (titulo: ReactNode) => (typeof titulo === 'string' ? titulo : 'este ajuste');

export interface PropiedadesDeGrupo {
  titulo: ReactNode;
  ayuda?: ReactNode;
  plegable?: boolean;
  /** Lo que se lee mientras está cerrado. */
  resumen?: ReactNode;
  /** Algo de adentro tiene que verse: queda abierto aunque la persona no lo haya abierto. */
  abierto?: boolean;
  children: ReactNode;
}

export function GrupoDeAjustes({
  titulo,
  ayuda,
  plegable = false,
  resumen,
  abierto: forzado = false,
  children,
}: PropiedadesDeGrupo) {
  const clave = textoDe(titulo);
  // The set is read only on mount; from then on `alternar` keeps both copies in step.
  const [abiertoPorPersona, setAbiertoPorPersona] = useState(() => GRUPOS_ABIERTOS.has(clave));
  const { boton, panel } = useAyudaDesplegable(clave);
  // Forcing does not touch the person's choice: when `forzado` goes back to false, a foldable
  // group they never opened closes again.
  const abierto = !plegable || abiertoPorPersona || forzado;

  // Changing the set alone would not redraw, and changing the state alone would be forgotten on
  // unmount, so both change here. The button is disabled while only `forzado` holds the group
  // open, since a click then could not close it.
  const alternar = () => {
    if (abiertoPorPersona) GRUPOS_ABIERTOS.delete(clave);
    else GRUPOS_ABIERTOS.add(clave);
    setAbiertoPorPersona(!abiertoPorPersona);
  };

  return (
    <section className="ajustes" data-ancla={anclaDe(titulo)} data-abierto={abierto || undefined}>
      <div className="ajustes-cabeza">
        {plegable ? (
          <button
            type="button"
            aria-expanded={abierto}
            disabled={forzado && !abiertoPorPersona}
            onClick={alternar}
          >
            <IconChevronDerecha size={18} className="ajustes-flecha" />
            <span className="ajustes-titulo">{titulo}</span>
            {!abierto && resumen && <span className="ajustes-resumen">{resumen}</span>}
          </button>
        ) : (
          <h3 className="ajustes-titulo">{titulo}</h3>
        )}
        {abierto && ayuda && boton}
      </div>
      {abierto && ayuda && panel(ayuda)}
      {abierto && children}
    </section>
  );
}

export interface PropiedadesDeFila {
  titulo: ReactNode;
  sub?: ReactNode;
  ayuda?: ReactNode;
  aviso?: ReactNode;
  /** El control va debajo del texto, a todo lo ancho. */
  apilado?: boolean;
  /** Son muchos y cortos: la explicación va junto al título. */
  enUnRenglon?: boolean;
  /** Lo que se lee debajo, a todo lo ancho. */
  debajo?: ReactNode;
  children?: ReactNode;
}

export function FilaDeAjuste({
  titulo,
  sub,
  ayuda,
  aviso,
  apilado,
  enUnRenglon,
  debajo,
  children,
}: PropiedadesDeFila) {
  // Called even without `ayuda`, because hooks must run in the same order on every draw.
  const { boton, panel } = useAyudaDesplegable(textoDe(titulo));
  return (
    <div
      className="ajuste"
      data-ancla={anclaDe(titulo)}
      data-apilado={apilado || undefined}
      data-en-un-renglon={enUnRenglon || undefined}
    >
      <div className="ajuste-linea">
        <div className="ajuste-texto">
          <div className="ajuste-titulo">
            {titulo}
            {ayuda && boton}
          </div>
          {sub && <p>{sub}</p>}
        </div>
        {children && <div className="ajuste-control">{children}</div>}
      </div>
      {debajo}
      {aviso && <NotaDeEfecto tono="warn">{aviso}</NotaDeEfecto>}
      {ayuda && panel(ayuda)}
    </div>
  );
}
