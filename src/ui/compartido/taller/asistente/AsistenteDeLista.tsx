/*
 * Collects what a list element needs (source, register, entities, dates and row limit) in a single
 * draft held by this component. The draft starts from the element, falls back to the context and
 * then to defaults, and each control writes to it through the same merge helper. Changing the
 * source clears the register, because the registers on offer depend on the source. The element
 * itself is left alone until the save button builds a finished copy and hands it to onListo.
 */
import { useState } from 'react';
import { FUENTES_TALLER, REGISTROS_LISTA } from '../../../../reglas/taller/catalogos.datos.ts';
import { nuevoPeriodoTaller } from '../../../../reglas/taller/crear.ts';
import { resolverPeriodoTaller } from '../../../../reglas/taller/periodos.ts';
import type { FuenteTaller } from '../../../../reglas/taller/tipos.ts';
import { ChipDeOpcion } from '../../../componentes/controles/Opciones.tsx';
import { Columna, Columnas, TituloDePaso } from '../../../componentes/ventanas/Columnas.tsx';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { EditorDePeriodos } from '../EditorDePeriodos.tsx';
import { SelectorDeEntidades } from '../SelectorDeEntidades.tsx';
import type { PropiedadesDeAsistente } from './AsistenteDeDatos.tsx';
import './Asistente.css';

/**
 * Only decides which sources are offered. The chips follow the order of FUENTES_TALLER, which is
 * filtered against this array, so reordering it here changes nothing on screen.
 */
const FUENTES: readonly FuenteTaller[] = ['producto', 'categoria', 'tienda', 'proveedor', 'cliente'];
/**
 * min and max bound the slider. deSiempre is the starting value for an element with no limit yet.
 */
const RENGLONES = { min: 5, max: 200, deSiempre: 40 };

/** Un registro de la tienda, renglón por renglón. */
export function AsistenteDeLista({ el, contexto = {}, onListo, onCerrar }: PropiedadesDeAsistente) {
  // The initialiser runs once, on mount, so later changes to el or contexto don't reach the draft.
  // ids is spread and periodos is cloned so that editing here cannot alter the saved element, even
  // if the window is closed without saving. A limite of 0 counts as missing and becomes 40.
  const [datos, setDatos] = useState(() => ({
    registro: el.registro,
    fuente: el.fuente ?? contexto.fuente ?? 'tienda',
    ids: [...(el.ids ?? contexto.ids ?? [])],
    periodos: el.periodos?.length ? structuredClone(el.periodos) : [nuevoPeriodoTaller()],
    limite: el.limite || RENGLONES.deSiempre,
  }));
  // Merges over the datos of this render, so two calls in the same event would lose the first one.
  // Fields that change together must go in one call, as the source chips do with fuente, registro
  // and ids.
  const poner = (cambios: Partial<typeof datos>) => setDatos({ ...datos, ...cambios });
  const { registro, fuente, ids, periodos, limite } = datos;
  const deTodos = fuente === 'tienda';
  const registros = REGISTROS_LISTA.filter(({ fuentes }) => fuentes.includes(fuente));

  // Gives the first thing still missing, or false when nothing is. With fuente 'producto', a
  // register chosen and no ids it says 'Elige de quién.'; with 'tienda' that step is skipped,
  // since the whole store needs no ids.
  const falta = !registro
    ? 'Elige qué lista.'
    : !deTodos && ids.length === 0
      ? 'Elige de quién.'
      : !resolverPeriodoTaller(periodos[0], new Date()) && 'Elige las fechas.';
  const terminar = () => {
    // A title the element already had wins over the register's name, so reopening the window
    // doesn't rename it.
    const titulo = el.titulo || registros.find(({ id }) => id === registro)?.nombre || 'Lista';
    // The order of the spreads matters: the draft covers el, and the last fields cover the draft.
    // ids is emptied for the whole store, and just the first period is kept, the same one falta
    // checked.
    onListo({ ...el, ...datos, ids: deTodos ? [] : ids, periodos: periodos.slice(0, 1), titulo });
  };
  return (
    <VentanaDeCaptura
      open
      wide
      glass
      className="modal-medio"
      onClose={onCerrar}
      title="Una lista, una por una"
      sub="Cada registro en su renglón: surtidos, mermas, ventas, cambios de precio…"
      verbo="Poner la lista"
      falta={falta}
      sePierde={false}
      alGuardar={terminar}
    >
      <Columnas>
        <Columna titulo="¿De qué?">
          <div className="ta-chips">
            {FUENTES_TALLER.filter(({ id }) => FUENTES.includes(id)).map(({ id, nombre }) => (
              <ChipDeOpcion
                key={id}
                elegido={id === fuente}
                onClick={() =>
                  poner({
                    fuente: id,
                    registro: undefined,
                    ids: contexto.fuente === id ? [...(contexto.ids ?? [])] : [],
                  })
                }
              >
                {nombre}
              </ChipDeOpcion>
            ))}
          </div>
          <TituloDePaso>¿Qué lista?</TituloDePaso>
          <div className="ta-chips">
            {registros.map(({ id, nombre }) => (
              <ChipDeOpcion key={id} elegido={id === registro} onClick={() => poner({ registro: id })}>
                {nombre}
              </ChipDeOpcion>
            ))}
          </div>
          {!deTodos && (
            <>
              <TituloDePaso>¿De quién?</TituloDePaso>
              <SelectorDeEntidades fuente={fuente} ids={ids} onCambiar={(otros) => poner({ ids: otros })} />
            </>
          )}
        </Columna>
        <Columna titulo="¿De cuándo?">
          <EditorDePeriodos
            uno
            sinAgrupar
            periodos={periodos}
            onCambiar={(otros) => poner({ periodos: otros })}
          />
          <TituloDePaso>¿Cuántos renglones, como mucho?</TituloDePaso>
          <label className="ta-cuantos">
            <input
              type="range"
              aria-label="Cuántos renglones"
              min={RENGLONES.min}
              max={RENGLONES.max}
              value={limite}
              onChange={({ target }) => poner({ limite: Number(target.value) })}
            />
            <strong>{limite}</strong>
          </label>
        </Columna>
      </Columnas>
    </VentanaDeCaptura>
  );
}
