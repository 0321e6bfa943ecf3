/*
 * Draws the side column of the settings screen: a search box on top and, below it, either the
 * search results or the grouped menu of sections. The typed text decides which one shows, and
 * blank text brings the menu back. The root component holds the text and the marked row, and hands
 * results and callbacks down, so keyboard and mouse open a setting through the same path. Choosing
 * a result empties the search before telling the parent, while a tap in the menu goes straight to
 * the parent.
 */
import { type KeyboardEvent, useState } from 'react';
import type { ConfigTienda } from '../../../base/tipos/config.ts';
import {
  APARTADOS,
  type Apartado,
  CONJUNTOS_DE_APARTADOS,
  type IdApartado,
} from '../../../reglas/configuracion/apartados.datos.ts';
import type { BorradorConfig } from '../../../reglas/configuracion/borrador.ts';
import { type AjusteEncontrado, buscarAjustes } from '../../../reglas/configuracion/buscarAjustes.ts';
import { Boton, Tecla } from '../../componentes/controles/Boton.tsx';
import { Entrada } from '../../componentes/controles/Campo.tsx';
import { IconLupa, IconX } from '../../componentes/iconos/iconos.ts';
import { PANTALLAS_DE_APARTADO, useHayVersionNueva } from './apartados.tsx';

interface PropiedadesDeLista {
  /**
   * These must be the same objects that CONJUNTOS_DE_APARTADOS holds: the menu filters with
   * includes, which compares by reference, so a copy with equal fields would drop out of it.
   */
  presentes: readonly Apartado[];
  actual: IdApartado;
  conCambios: readonly IdApartado[];
  b: BorradorConfig;
  guardado: ConfigTienda;
  alElegir: (id: IdApartado) => void;
  alAbrirAjuste: (ajuste: AjusteEncontrado) => void;
}

/** Se llega a un ajuste leyendo la lista, o escribiendo cómo se llama. */
export function ListaDeApartados({ alAbrirAjuste, ...lista }: PropiedadesDeLista) {
  const [texto, setTexto] = useState('');
  const [marcado, setMarcado] = useState(0);
  // Text and mark change together. A mark left at row 5 would point past the end of a shorter list
  // of results, and Enter would then find nothing to open.
  const buscar = (nuevo: string) => {
    setTexto(nuevo);
    setMarcado(0);
  };
  // Recomputed on each render from the current text. Passing only the ids of the sections present
  // keeps the search to those the menu can show.
  const encontrados = buscarAjustes(
    texto,
    lista.presentes.map(({ id }) => id),
  );
  const abrir = (ajuste: AjusteEncontrado) => {
    buscar('');
    alAbrirAjuste(ajuste);
  };

  const alTeclear = (evento: KeyboardEvent) => {
    // Other keys are not in this table, so paso comes out undefined and the arrow branch below is
    // skipped.
    const paso = { ArrowDown: 1, ArrowUp: -1 }[evento.key];
    // Undefined when nothing was found. Checking it below also keeps the arrows from taking a
    // remainder by zero. Adding the length makes the mark wrap around: with 3 results and row 0
    // marked, ArrowUp gives (0 - 1 + 3) % 3 = 2, the last row.
    const ajuste = encontrados[marcado];
    if (evento.key === 'Escape' && texto) buscar('');
    else if (evento.key === 'Enter' && ajuste) abrir(ajuste);
    else if (paso && ajuste) setMarcado((marcado + paso + encontrados.length) % encontrados.length);
    else return;
    // Reached only when the key did something here. Escape on an empty box returns earlier, so it
    // still bubbles up to whoever listens above, whereas Escape with text just clears the search.
    evento.preventDefault();
    evento.stopPropagation();
  };

  return (
    <div className="cfg-lado">
      <Entrada
        icono={IconLupa}
        aria-label="Buscar un ajuste"
        placeholder="Buscar un ajuste…"
        autoComplete="off"
        spellCheck={false}
        value={texto}
        onChange={({ target }) => buscar(target.value)}
        onKeyDown={alTeclear}
        sufijo={
          texto && <Boton tipo="mini" icono={IconX} nombre="Borrar la búsqueda" onClick={() => buscar('')} />
        }
      />
      {texto.trim() ? (
        <Resultados encontrados={encontrados} marcado={marcado} abrir={abrir} />
      ) : (
        <Navegacion {...lista} />
      )}
    </div>
  );
}

interface PropiedadesDeResultados {
  encontrados: readonly AjusteEncontrado[];
  marcado: number;
  abrir: (ajuste: AjusteEncontrado) => void;
}

const Resultados = ({ encontrados, marcado, abrir }: PropiedadesDeResultados) => (
  <div className="cfg-resultados">
    {encontrados.length === 0 && (
      <p>Nada se llama así. Prueba con otra palabra: «fondo», «tarjeta», «ticketera»…</p>
    )}
    {encontrados.map((ajuste, i) => (
      <button
        key={`${ajuste.s} ${ajuste.t}`}
        type="button"
        className="cfg-resultado"
        data-marcado={i === marcado || undefined}
        onClick={() => abrir(ajuste)}
      >
        <span>
          {ajuste.atajo && 'Atajo: '}
          <strong>{ajuste.t}</strong>
        </span>
        <small>{APARTADOS.find(({ id }) => id === ajuste.s)?.nombre}</small>
        {i === marcado && <Tecla>Enter</Tecla>}
      </button>
    ))}
  </div>
);

function Navegacion({
  presentes,
  actual,
  conCambios,
  b,
  guardado,
  alElegir,
}: Omit<PropiedadesDeLista, 'alAbrirAjuste'>) {
  // Read here because hooks cannot run inside the loop below. Each row shows at most one dot, and
  // unsaved changes win over the new version notice.
  const hayVersion = useHayVersionNueva();
  return (
    <nav aria-label="Secciones de la configuración">
      {CONJUNTOS_DE_APARTADOS.map(({ titulo, nota, apartados }) => (
        <section key={titulo} className="cfg-nav-g">
          <h4 title={nota}>{titulo}</h4>
          {apartados
            .filter((apartado) => presentes.includes(apartado))
            .map(({ id, nombre }) => {
              // The icon is renamed with a capital letter because JSX treats lowercase tags as
              // plain HTML elements.
              const { icono: Dibujo, Resumen } = PANTALLAS_DE_APARTADO[id];
              return (
                <button
                  key={id}
                  type="button"
                  className="cfg-nav-i"
                  data-guia={`cfg-${id}`}
                  aria-current={id === actual ? 'page' : undefined}
                  onClick={() => alElegir(id)}
                >
                  <Dibujo size={20} />
                  <span>
                    <strong>{nombre}</strong>
                    <small>
                      <Resumen b={b} guardado={guardado} />
                    </small>
                  </span>
                  {conCambios.includes(id) ? (
                    <Punto nota="Tiene cambios sin guardar" tono="warn" />
                  ) : (
                    id === 'actualizaciones' && hayVersion && <Punto nota="Hay una versión nueva" />
                  )}
                </button>
              );
            })}
        </section>
      ))}
    </nav>
  );
}

/**
 * The dot has no text of its own, so the same note serves as tooltip and as the name a screen
 * reader announces.
 */
const Punto = ({ nota, tono }: { nota: string; tono?: 'warn' }) => (
  <i className="cfg-punto" data-tono={tono} title={nota} role="img" aria-label={nota} />
);
