/*
 * Draws the options of a step as buttons, for one choice or for several. Rejilla does the shared
 * work: it numbers the buttons, connects typing a name through usePorNombre and marks what is
 * chosen. The exported pickers differ in how they decide what is marked and what they report on a
 * click. The chosen value belongs to the caller, so a click changes nothing on screen until new
 * props arrive.
 */
import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { Tecla } from '../../../componentes/controles/Boton.tsx';
import { IconCheck } from '../../../componentes/iconos/iconos.ts';
import { AvisoDePaso } from './Lineas.tsx';
import { usePorNombre } from './usePorNombre.ts';
import './Elegir.css';

export interface OpcionGuiada<T extends string = string> {
  id: T;
  titulo: string;
  detalle?: string;
}

interface PropiedadesDeRejilla<T extends string> {
  opciones: readonly OpcionGuiada<T>[];
  columnas?: 1 | 2;
  elegida: (id: T) => boolean;
  /** Se pueden marcar varias. */
  varias?: boolean;
  alElegir: (id: T) => void;
}

/** Las opciones de un paso se cuentan juntas: la tecla escrita en cada una es la que la elige. */
function useCuantasAntes(rejilla: RefObject<HTMLElement | null>): number {
  // The first drawing uses 0; the layout effect corrects it before the browser paints, so a wrong
  // number is not seen.
  const [antes, setAntes] = useState(0);
  // Sin lista de dependencias: la pregunta de arriba pudo cambiar sus opciones.
  useLayoutEffect(() => {
    const todas = rejilla.current?.closest('.ag-cuerpo')?.querySelectorAll('.ag-opcion') ?? [];
    // If the question above has three options, the first button here is at index 3 and shows key
    // 4. A grid without buttons, or outside .ag-cuerpo, gives -1, which becomes 0. Setting the
    // same number again does not cause endless renders, although the effect runs after each one.
    setAntes(Math.max(0, Array.from(todas).indexOf(rejilla.current!.children[0]!)));
  });
  return antes;
}

/** La tecla que elige cada opción. Solo hay nueve. */
export const TeclaNumero = ({ i }: { i: number }) =>
  i < 9 ? (
    <span className="ag-tecla">
      <Tecla>{i + 1}</Tecla>
    </span>
  ) : null;

const Rejilla = <T extends string>(propiedades: PropiedadesDeRejilla<T>) => {
  const { opciones, columnas = 1, elegida, varias = false, alElegir } = propiedades;
  const rejilla = useRef<HTMLDivElement>(null);
  const antes = useCuantasAntes(rejilla);
  // usePorNombre finds a button by the position of its title, so titulos must follow the same
  // order as the buttons drawn below.
  const { lista, duda, olvidar } = usePorNombre({ titulos: opciones.map(({ titulo }) => titulo), varias });
  return (
    <>
      <div className="ag-opciones" data-cols={columnas} ref={rejilla} {...lista}>
        {opciones.map(({ id, titulo, detalle }, i) => {
          const esElegida = elegida(id);
          return (
            <button
              key={id}
              type="button"
              className={esElegida ? 'ag-opcion es-elegida' : 'ag-opcion'}
              aria-pressed={varias ? esElegida : undefined}
              aria-current={!varias && esElegida ? true : undefined}
              onClick={() => {
                // Forget the typed name before choosing. Focus can stay inside the list after a
                // click, so its blur handler would not clear the text and the notice about it
                // would remain.
                olvidar();
                alElegir(id);
              }}
            >
              <span>
                <strong>{titulo}</strong>
                {detalle && <small>{detalle}</small>}
              </span>
              {esElegida ? <IconCheck size={15} /> : <TeclaNumero i={antes + i} />}
            </button>
          );
        })}
      </div>
      {duda && <AvisoDePaso>{duda}</AvisoDePaso>}
    </>
  );
};

export interface PropiedadesDeElegirUna<T extends string> {
  opciones: readonly OpcionGuiada<T>[];
  valor?: unknown;
  onElegir: (id: T) => void;
  columnas?: 1 | 2;
}

/**
 * valor can be anything stored in datos; if it equals no id, no option is marked.
 */
export const ElegirUna = <T extends string>({ valor, onElegir, ...resto }: PropiedadesDeElegirUna<T>) => (
  <Rejilla {...resto} elegida={(id) => id === valor} alElegir={onElegir} />
);

export interface PropiedadesDeElegirVarias<T extends string> {
  opciones: readonly OpcionGuiada<T>[];
  valores?: readonly T[];
  onCambiar: (ids: T[]) => void;
  columnas?: 1 | 2;
}

/**
 * A click toggles: with a and b marked, clicking a reports only b, and clicking c reports a, b, c.
 * The report is a new array in the order of marking, and valores is left untouched.
 */
export const ElegirVarias = <T extends string>(propiedades: PropiedadesDeElegirVarias<T>) => {
  const { opciones, valores = [], onCambiar, columnas } = propiedades;
  return (
    <>
      <Rejilla
        varias
        opciones={opciones}
        columnas={columnas}
        elegida={(id) => valores.includes(id)}
        alElegir={(id) =>
          onCambiar(valores.includes(id) ? valores.filter((otro) => otro !== id) : [...valores, id])
        }
      />
      <p className="ag-pista">
        {valores.length === 0
          ? 'Marca al menos una. Puedes elegir varias.'
          : `${valores.length} de ${opciones.length} elegidas · puedes marcar varias`}
      </p>
    </>
  );
};

export interface PropiedadesDeElegirTexto {
  valores: readonly string[];
  valor?: unknown;
  onElegir: (texto: string) => void;
  columnas?: 1 | 2;
}

/**
 * The text is both id and title, and the id is also the React key, so valores must not repeat a
 * text.
 */
export const ElegirTexto = ({ valores, columnas = 2, ...resto }: PropiedadesDeElegirTexto) => (
  <ElegirUna
    {...resto}
    columnas={columnas}
    opciones={valores.map((texto) => ({ id: texto, titulo: texto }))}
  />
);
