/*
 * Small form for the ticked nodes of the summary: it gathers a title and an introduction for a new
 * folder, and offers buttons to take the nodes out of their folder, remove them or cancel. It
 * never touches the tree itself; each button calls a callback and the parent does the change.
 */
import { useState } from 'react';
import { Boton } from '../../../ui/componentes/controles/Boton.tsx';

interface Propiedades {
  cuantos: number;
  /**
   * Both texts arrive trimmed and either may be empty; the parent puts SIN_TITULO in place of an
   * empty title.
   */
  alAgrupar: (titulo: string, intro: string) => void;
  alSacar: () => void;
  alQuitar: () => void;
  alCancelar: () => void;
}

export function AgruparElegidos({ cuantos, alAgrupar, alSacar, alQuitar, alCancelar }: Propiedades) {
  // Both drafts live only here, so they are lost when the parent unmounts the form, which it does
  // once nothing is chosen.
  const [titulo, setTitulo] = useState('');
  const [intro, setIntro] = useState('');
  return (
    <section className="rs-agrupar" aria-label="Agrupar lo elegido">
      <p>
        <strong>
          {cuantos} {cuantos === 1 ? 'elegida' : 'elegidas'}
        </strong>{' '}
        · agrúpalas en una carpeta
      </p>
      <input
        className="input"
        // biome-ignore lint/a11y/noAutofocus: lo que sigue es ponerle nombre
        autoFocus
        aria-label="Título de la carpeta"
        placeholder="Título de la carpeta: «Todo sobre Ruzor»"
        maxLength={80}
        value={titulo}
        onChange={({ target }) => setTitulo(target.value)}
      />
      <textarea
        className="input"
        rows={2}
        aria-label="Texto introductorio"
        placeholder="Texto introductorio (opcional)"
        maxLength={1200}
        value={intro}
        onChange={({ target }) => setIntro(target.value)}
      />
      <div>
        <Boton tipo="renglon" onClick={() => alAgrupar(titulo.trim(), intro.trim())}>
          Agrupar en carpeta
        </Boton>
        <Boton tipo="renglon" onClick={alSacar}>
          Sacar de su carpeta
        </Boton>
        <Boton tipo="renglon-discreto" className="rs-quitar" onClick={alQuitar}>
          Quitar
        </Boton>
        <Boton tipo="renglon-discreto" onClick={alCancelar}>
          Cancelar
        </Boton>
      </div>
    </section>
  );
}
