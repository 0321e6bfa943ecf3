/*
 * Guides the user, step by step in a modal, through choosing the data of a chart, a table or some
 * figures. Two states are kept apart: elegidos holds the new data being chosen, and arreglo a copy
 * of the series, periods, grouping and shape the element already has. The visible steps and what
 * is lacking to go on are worked out from both on each render. They are joined only on finishing,
 * when onListo receives the resulting element.
 */
import { type ReactNode, useState } from 'react';
import { type DatosElegidos, datosPorPoner, seriesDe } from '../../../../reglas/taller/asistente.ts';
import { AGRUPACIONES_TALLER } from '../../../../reglas/taller/catalogos.datos.ts';
import { esFormaCircular, nuevoPeriodoTaller } from '../../../../reglas/taller/crear.ts';
import { resolverPeriodoTaller } from '../../../../reglas/taller/periodos.ts';
import type { ContextoDeHoja, ElementoLienzo, FuenteTaller } from '../../../../reglas/taller/tipos.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Modal } from '../../../componentes/ventanas/Modal.tsx';
import { PasosAUnLado } from '../../../componentes/ventanas/PasosAUnLado.tsx';
import { EditorDePeriodos } from '../EditorDePeriodos.tsx';
import { PasoFiltros } from './PasoFiltros.tsx';
import { PasoQue } from './PasoQue.tsx';
import { PasoQuien } from './PasoQuien.tsx';
import { PasoResumen } from './PasoResumen.tsx';
import './Asistente.css';

export interface PropiedadesDeAsistente {
  el: ElementoLienzo;
  /** De qué trata la hoja: lo que se propone primero. */
  contexto?: Partial<ContextoDeHoja>;
  /**
   * Receives a new object; the el that came in is left as it was.
   */
  onListo: (el: ElementoLienzo) => void;
  onCerrar: () => void;
}

/**
 * Types of element not listed here or in BOTON_LISTO fall back to the general wording used in the
 * modal.
 */
const NOMBRE_ELEMENTO: Partial<Record<ElementoLienzo['tipo'], string>> = {
  grafica: 'la gráfica',
  tabla: 'la tabla',
  cifras: 'las cifras',
};
const BOTON_LISTO: Partial<Record<ElementoLienzo['tipo'], string>> = {
  grafica: 'Graficar',
  tabla: 'Poner en la tabla',
  cifras: 'Poner las cifras',
};

/**
 * The array's order is the order of the steps. Paso is derived from these ids, so a new step does
 * not compile until faltas and contenido have an entry for it.
 */
const PASOS = [
  { id: 'que', titulo: 'Qué' },
  { id: 'quien', titulo: 'De quién' },
  { id: 'filtros', titulo: 'Filtros' },
  { id: 'cuando', titulo: 'Cuándo' },
  { id: 'resumen', titulo: 'Resumen' },
] as const;
type Paso = (typeof PASOS)[number]['id'];

/**
 * The sheet's ids are proposed only for its own source: customer ids would mean nothing once the
 * user switches to products.
 */
const idsPropuestos = (contexto: Partial<ContextoDeHoja>, fuente: FuenteTaller): string[] =>
  contexto.fuente === fuente ? [...(contexto.ids ?? [])] : [];

interface Propiedades extends PropiedadesDeAsistente {
  /**
   * 'editar' opens on the summary, lets the user pass the first step without a metric and offers
   * to add more data.
   */
  modo?: 'agregar' | 'editar';
  sub?: string;
}

/** Qué datos lleva una gráfica, una tabla o unas cifras. Trabaja en una copia: cancelar no cambia nada. */
export function AsistenteDeDatos(propiedades: Propiedades) {
  const { el, contexto = {}, modo = 'agregar', onListo, onCerrar, sub } = propiedades;
  const editando = modo === 'editar';
  const [paso, setPaso] = useState<Paso>(editando ? 'resumen' : 'que');
  // Starts without metrics even when editing, because the existing series are in arreglo. The
  // function runs only on the first render, so a later change of contexto does not replace what
  // was chosen.
  const [elegidos, setElegidos] = useState<DatosElegidos>(() => {
    const fuente = contexto.fuente ?? 'tienda';
    return { fuente, metricas: [], ids: idsPropuestos(contexto, fuente), sumados: false, filtros: {} };
  });
  // The deep copies keep edits to series and periods from reaching el before finishing. An empty
  // list of periods gets a default one.
  const [arreglo, setArreglo] = useState(() => ({
    series: structuredClone(el.series ?? []),
    periodos: el.periodos?.length ? structuredClone(el.periodos) : [nuevoPeriodoTaller()],
    agrupar: el.agrupar ?? 'dia',
    forma: el.forma ?? 'columnas',
  }));
  // elegir and arreglar merge over this render's value, so of two calls in one event only the last
  // would remain. Fields that change together go in a single call, as when the source changes.
  const elegir = (cambios: Partial<DatosElegidos>) => setElegidos({ ...elegidos, ...cambios });
  const arreglar = (cambios: Partial<typeof arreglo>) => setArreglo({ ...arreglo, ...cambios });

  const nuevos = datosPorPoner(elegidos);
  const ahora = new Date();
  // A period without dates gives undefined and keeps its place, so the summary can say "sin
  // fechas" there.
  const periodos = arreglo.periodos.map((periodo) => resolverPeriodoTaller(periodo, ahora)?.nombre);
  // With no filters that apply, the step disappears; lugar counts only visible steps, so Atrás and
  // Siguiente jump over it.
  const pasos = PASOS.filter(({ id }) => id !== 'filtros' || nuevos.filtros.length > 0);
  const lugar = pasos.findIndex(({ id }) => id === paso);
  // Each entry is the reason the step cannot be left, or false, and only the current step's entry
  // disables the main button. Editing an element with two series and choosing nothing new passes
  // them all, provided some period has dates. One dated period is enough even if another lacks
  // them.
  const faltas: Record<Paso, string | false> = {
    que: !editando && nuevos.metricas.length === 0 && 'Elige qué quieres ver.',
    quien: nuevos.metricas.length > 0 && nuevos.ids.length === 0 && 'Elige al menos uno.',
    filtros: false,
    cuando: !periodos.some(Boolean) && 'Elige las fechas del periodo.',
    resumen: !nuevos.hay && arreglo.series.length === 0 && 'No hay nada que poner todavía.',
  };
  const falta = faltas[paso];
  // Totals have no grouping, so it is neither asked nor named in the summary; the value in arreglo
  // is still handed over with the element.
  const enTotales = el.tipo === 'cifras' || (el.tipo === 'grafica' && esFormaCircular(arreglo.forma));

  // These are functions so that only the current step's content is built.
  const contenido: Record<Paso, () => ReactNode> = {
    // Metrics and ids belong to the earlier source, so both are replaced along with it; sumados
    // and the filters stay.
    que: () => (
      <PasoQue
        elegidos={elegidos}
        elegir={elegir}
        editando={editando}
        alCambiarFuente={(fuente) =>
          elegir({
            fuente,
            metricas: [],
            ids: fuente === 'tienda' ? ['tienda'] : idsPropuestos(contexto, fuente),
          })
        }
      />
    ),
    quien: () => <PasoQuien elegidos={elegidos} elegir={elegir} />,
    filtros: () => (
      <PasoFiltros
        cuales={nuevos.filtros}
        filtros={elegidos.filtros}
        alCambiar={(filtros) => elegir({ filtros })}
      />
    ),
    cuando: () => (
      <section>
        <h4>
          ¿De cuándo? <small>Se puede comparar con otros periodos.</small>
        </h4>
        <EditorDePeriodos
          periodos={arreglo.periodos}
          onCambiar={(suyos) => arreglar({ periodos: suyos })}
          agrupar={arreglo.agrupar}
          onAgrupar={(agrupar) => arreglar({ agrupar })}
          sinAgrupar={enTotales}
        />
      </section>
    ),
    // Works on both states at once: the new choices come from elegidos, while the existing series
    // can be changed through arreglo. The shape is null for anything but a chart.
    resumen: () => (
      <PasoResumen
        elegidos={elegidos}
        series={arreglo.series}
        alCambiarSeries={(series) => arreglar({ series })}
        forma={el.tipo === 'grafica' ? arreglo.forma : null}
        alCambiarForma={(forma) => arreglar({ forma })}
        cuando={[
          ...periodos.map((nombre) => nombre ?? 'sin fechas'),
          ...(enTotales
            ? []
            : [AGRUPACIONES_TALLER.find(({ id }) => id === arreglo.agrupar)?.nombre.toLowerCase()]),
        ].join(' · ')}
        alAgregarMas={editando ? () => setPaso('que') : undefined}
      />
    ),
  };

  // arreglo goes after el so that the edited values win, and series goes last to add the new ones:
  // two existing and three new give five, the existing ones first.
  const terminar = () => onListo({ ...el, ...arreglo, series: [...arreglo.series, ...seriesDe(elegidos)] });
  const deQue = NOMBRE_ELEMENTO[el.tipo];
  return (
    <Modal
      open
      wide
      glass
      onClose={onCerrar}
      title={editando ? `Editar ${deQue ?? 'el elemento'}` : `Agregar datos a ${deQue ?? 'la hoja'}`}
      sub={sub ?? 'Elige qué, de quién y cuándo. Nada se guarda en la tienda: es lo que va al PDF.'}
      footer={
        <>
          <Boton tipo="discreto" onClick={onCerrar}>
            Cancelar
          </Boton>
          <p className="ta-falta" role="status">
            {falta}
          </p>
          {lugar > 0 && <Boton onClick={() => setPaso(pasos[lugar - 1]!.id)}>Atrás</Boton>}
          {paso === 'resumen' ? (
            <Boton tipo="principal" disabled={!!falta} onClick={terminar}>
              {BOTON_LISTO[el.tipo] ?? 'Listo'}
            </Boton>
          ) : (
            <Boton
              tipo="principal"
              disabled={!!falta}
              onClick={() => setPaso(pasos[lugar + 1]?.id ?? 'resumen')}
            >
              Siguiente
            </Boton>
          )}
        </>
      }
    >
      <PasosAUnLado
        clases={{ pasos: 'ta-pasos', cuerpo: 'ta-asis-cuerpo' }}
        pasos={pasos.map((uno, i) => ({ ...uno, hecho: i < lugar }))}
        actual={paso}
        ir={setPaso}
      >
        {contenido[paso]()}
      </PasosAUnLado>
    </Modal>
  );
}
