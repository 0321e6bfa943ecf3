/*
 * Offers what can be put on the sheet: direct buttons, plus three panels of cards for chart
 * shapes, ready-made tables and quick templates. Which panel is open is decided by the parent, and
 * this toolbar only asks for changes through `alDesplegar`. Each choice builds its elements at row
 * `fila` and hands them to `alAgregar`; the one-by-one list is the exception, since the parent
 * builds it itself.
 */
import { type ReactNode, useLayoutEffect, useRef } from 'react';
import { CUADROS_HECHOS, FORMAS_GRAFICA } from '../../../reglas/taller/catalogos.datos.ts';
import { nuevoElemento } from '../../../reglas/taller/crear.ts';
import { plantillasTaller } from '../../../reglas/taller/plantillas.ts';
import type { ContextoDeHoja, ElementoLienzo, TipoElemento } from '../../../reglas/taller/tipos.ts';
import { useApretarFuera } from '../../../ui/componentes/capas/useApretarFuera.ts';
import { useEscape } from '../../../ui/componentes/capas/useEscape.ts';
import { Boton } from '../../../ui/componentes/controles/Boton.tsx';
import { IconChevron } from '../../../ui/componentes/iconos/iconos.ts';
import { IconoForma } from './IconoForma.tsx';

/**
 * One value at a time, so opening a panel closes the one that was open. 'mesa' is the panel of
 * ready-made tables.
 */
export type Desplegable = 'forma' | 'mesa' | 'plantillas';

interface Propiedades {
  contexto: ContextoDeHoja;
  titulo: string;
  /** Donde queda lo que se agregue. */
  fila: number;
  desplegado: Desplegable | null;
  alDesplegar: (cual: Desplegable | null) => void;
  /**
   * Takes an array because a template may bring several elements in one go; single ones travel in
   * an array of one.
   */
  alAgregar: (elementos: ElementoLienzo[]) => void;
  alPonerLista: () => void;
}

/** Con qué se llena la hoja. */
export function AgregarALaHoja(propiedades: Propiedades) {
  const { contexto, titulo, fila, desplegado, alDesplegar, alAgregar, alPonerLista } = propiedades;
  // Worked out from the context and the title on each render. When the result is empty, the quick
  // button is not drawn.
  const plantillas = plantillasTaller(contexto, titulo);
  // Wraps the toolbar and the open panel together, so a press on a card lands inside this element
  // and does not count as a press outside.
  const barra = useRef<HTMLDivElement>(null);
  const plegar = () => alDesplegar(null);
  useEscape(desplegado !== null, plegar);
  useApretarFuera(barra, desplegado !== null, plegar);
  // Returns a click handler rather than an element: `nuevoElemento` runs on each press, so two
  // presses on the table button create two separate elements instead of reusing one made during
  // render.
  const uno = (tipo: TipoElemento, mas?: Partial<ElementoLienzo>) => () =>
    alAgregar([nuevoElemento(tipo, fila, mas)]);
  // Pressing the button of the open panel folds it. With 'forma' open, pressing 'forma' sends
  // null, while pressing 'mesa' sends 'mesa' and switches panels.
  const abre = (cual: Desplegable, nombre: string) => (
    <Boton aria-expanded={cual === desplegado} onClick={() => alDesplegar(cual === desplegado ? null : cual)}>
      {nombre}
      <IconChevron size={15} />
    </Boton>
  );
  return (
    <div className="hoja-agregar" ref={barra}>
      <div className="hoja-barra" role="toolbar" aria-label="Agregar a la hoja">
        <span>Agregar a la hoja:</span>
        {abre('forma', 'Gráfica')}
        <Boton onClick={uno('tabla')}>Tabla</Boton>
        <Boton onClick={uno('cifras')}>Cifras</Boton>
        <Boton onClick={alPonerLista}>Lista uno por uno</Boton>
        <Boton onClick={uno('texto', { texto: '', tam: 12, mostrarTitulo: false })}>Cuadro de texto</Boton>
        {abre('mesa', 'Cuadros ya hechos')}
        {plantillas.length > 0 && abre('plantillas', '✦ Rápido')}
      </div>
      {desplegado === 'forma' && (
        <Tarjetas nota="¿Qué forma de gráfica? Después le agregas los datos.">
          {FORMAS_GRAFICA.map(({ id, nombre, desc }) => (
            <Tarjeta key={id} nombre={nombre} desc={desc} alTocar={uno('grafica', { forma: id })}>
              <IconoForma forma={id} />
            </Tarjeta>
          ))}
        </Tarjetas>
      )}
      {desplegado === 'mesa' && (
        <Tarjetas nota="Cuadros que ya sabe hacer el sistema. Su periodo se cambia con «Editar».">
          {CUADROS_HECHOS.map(({ nombre, pieza }) => (
            <Tarjeta key={nombre} nombre={nombre} alTocar={uno('pieza', { titulo: nombre, pieza })} />
          ))}
        </Tarjetas>
      )}
      {desplegado === 'plantillas' && (
        <Tarjetas nota="Pon algo listo de un golpe; después lo cambias todo.">
          {plantillas.map(({ id, nombre, desc, crear }) => (
            <Tarjeta key={id} nombre={nombre} desc={desc} alTocar={() => alAgregar(crear(fila))} />
          ))}
        </Tarjetas>
      )}
    </div>
  );
}

function Tarjetas({ nota, children }: { nota: string; children: ReactNode }) {
  const tarjetas = useRef<HTMLDivElement>(null);
  // Puts the focus on the first card when the panel appears, before the browser paints. Each panel
  // has its own place in the parent, so switching from one to another mounts a new one and the
  // focus moves again.
  useLayoutEffect(() => tarjetas.current?.querySelector('button')?.focus(), []);
  return (
    <div className="ta-desplegable">
      <p>{nota}</p>
      <div ref={tarjetas}>{children}</div>
    </div>
  );
}

interface PropiedadesDeTarjeta {
  nombre: string;
  desc?: string;
  alTocar: () => void;
  children?: ReactNode;
}

const Tarjeta = ({ nombre, desc, alTocar, children }: PropiedadesDeTarjeta) => (
  <button type="button" className="ta-tarjeta" onClick={alTocar}>
    {children}
    <strong>{nombre}</strong>
    {desc && <small>{desc}</small>}
  </button>
);
