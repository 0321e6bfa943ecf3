/*
 * Edits the periods of a chart or table and, unless hidden, how their data is grouped. The parent
 * owns the list: each change builds a new array and hands it to onCambiar, without touching the
 * one received. Each period is drawn by Periodo, which reports just the fields that changed, and
 * the editor merges them by id. If no period comes in, a default one is shown, and it reaches the
 * parent with the first change.
 */
import { useState } from 'react';
import { AGRUPACIONES_TALLER, PERIODOS_TALLER } from '../../../reglas/taller/catalogos.datos.ts';
import { nuevoPeriodoTaller } from '../../../reglas/taller/crear.ts';
import { resolverPeriodoTaller } from '../../../reglas/taller/periodos.ts';
import type { AgrupacionTaller, PeriodoTaller } from '../../../reglas/taller/tipos.ts';
import { useAhora } from '../../componentes/comunes/useAhora.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { ChipDeOpcion } from '../../componentes/controles/Opciones.tsx';
import { CalendarioRango } from '../guiado/campos/CalendarioRango.tsx';
import './EditorDePeriodos.css';

/** Más periodos encimados ya no se distinguen. */
const MAXIMO = 4;

export interface PropiedadesDeEditorDePeriodos {
  /**
   * May be empty; the default period is then shown in its place.
   */
  periodos: readonly PeriodoTaller[];
  onCambiar: (periodos: PeriodoTaller[]) => void;
  agrupar?: AgrupacionTaller;
  /**
   * Without it, tapping a grouping has no effect.
   */
  onAgrupar?: (agrupar: AgrupacionTaller) => void;
  /** No se compara con otro. */
  uno?: boolean;
  /**
   * Hides the grouping question, for data shown as totals.
   */
  sinAgrupar?: boolean;
}

export function EditorDePeriodos(propiedades: PropiedadesDeEditorDePeriodos) {
  const { onCambiar, agrupar, onAgrupar, uno = false, sinAgrupar = false } = propiedades;
  // Kept in state so that the row's key and the object that changes are merged into stay the same
  // between renders while the parent's list is empty.
  const [deSiempre] = useState(() => [nuevoPeriodoTaller()]);
  const periodos = propiedades.periodos?.length ? propiedades.periodos : deSiempre;
  // With one period the title has no number and there is no button to remove it, so the list
  // cannot be emptied from here.
  const varios = periodos.length > 1;
  // The order is kept and the other periods pass through as the same objects. Changing the default
  // period sends the parent a list of one.
  const cambiar = (id: string, cambios: Partial<PeriodoTaller>) =>
    onCambiar(periodos.map((periodo) => (periodo.id === id ? { ...periodo, ...cambios } : periodo)));
  return (
    <div className="editor-periodos">
      {periodos.map((periodo, i) => (
        <Periodo
          key={periodo.id}
          titulo={varios ? `Periodo ${i + 1}` : 'Periodo'}
          periodo={periodo}
          alCambiar={(cambios) => cambiar(periodo.id, cambios)}
          alQuitar={varios ? () => onCambiar(periodos.filter((otro) => otro !== periodo)) : undefined}
        />
      ))}
      {!uno && periodos.length < MAXIMO && (
        <Boton onClick={() => onCambiar([...periodos, nuevoPeriodoTaller('mes_pasado')])}>
          + Comparar con otro periodo
        </Boton>
      )}
      {!sinAgrupar && (
        <section>
          <h4>¿Cómo se agrupa?</h4>
          <div className="editor-periodos-chips">
            {AGRUPACIONES_TALLER.map(({ id, nombre }) => (
              <ChipDeOpcion key={id} elegido={id === agrupar} onClick={() => onAgrupar?.(id)}>
                {nombre}
              </ChipDeOpcion>
            ))}
          </div>
          {varios && agrupar !== 'total' && (
            <p>Con varios periodos, el eje cuenta «Día 1, Día 2…» de cada uno, para encimarlos.</p>
          )}
        </section>
      )}
    </div>
  );
}

interface PropiedadesDePeriodo {
  titulo: string;
  periodo: PeriodoTaller;
  alCambiar: (cambios: Partial<PeriodoTaller>) => void;
  /** El único que hay no se quita. */
  alQuitar?: () => void;
}

function Periodo({ titulo, periodo, alCambiar, alQuitar }: PropiedadesDePeriodo) {
  // A period such as last month depends on the present moment, so its label is resolved against
  // this time.
  const ahora = useAhora('hora');
  // Choosing another kind sends only tipo, so the name already written stays. When the period
  // cannot be resolved, the header asks for dates instead. The calendar appears only for
  // 'personalizado'; it gets a copy and reports through the same alCambiar as the rest.
  return (
    <section>
      <header>
        <h4>{titulo}</h4>
        <span>{resolverPeriodoTaller(periodo, ahora)?.nombre ?? 'Elige las fechas'}</span>
        {alQuitar && (
          <Boton tipo="renglon-discreto" onClick={alQuitar}>
            Quitar
          </Boton>
        )}
      </header>
      <div className="editor-periodos-chips">
        {PERIODOS_TALLER.map(({ id, nombre }) => (
          <ChipDeOpcion key={id} elegido={id === periodo.tipo} onClick={() => alCambiar({ tipo: id })}>
            {nombre}
          </ChipDeOpcion>
        ))}
      </div>
      {periodo.tipo === 'personalizado' && <CalendarioRango datos={{ ...periodo }} set={alCambiar} />}
      <input
        className="input"
        aria-label="Nombre del periodo"
        placeholder="Nombre en la gráfica (opcional): «Temporada de lluvias»"
        maxLength={50}
        value={periodo.nombre}
        onChange={({ target }) => alCambiar({ nombre: target.value })}
      />
    </section>
  );
}
