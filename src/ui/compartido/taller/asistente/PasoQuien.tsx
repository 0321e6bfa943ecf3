/*
 * Asks which entities the chosen metrics are about and, when there is more than one, whether they
 * go as separate series or added up. The raw choice comes from the parent, but the second question
 * relies on what datosPorPoner makes of it.
 */
import { type DatosElegidos, datosPorPoner } from '../../../../reglas/taller/asistente.ts';
import { FUENTES_TALLER } from '../../../../reglas/taller/catalogos.datos.ts';
import { ChipDeOpcion } from '../../../componentes/controles/Opciones.tsx';
import { SelectorDeEntidades } from '../SelectorDeEntidades.tsx';

interface Propiedades {
  elegidos: DatosElegidos;
  elegir: (cambios: Partial<DatosElegidos>) => void;
}

/**
 * Sources without an entry get a general question with the source's name in brackets.
 */
const PREGUNTAS: Partial<Record<DatosElegidos['fuente'], string>> = {
  producto: '¿Qué productos?',
  categoria: '¿Qué categorías?',
};

export function PasoQuien({ elegidos, elegir }: Propiedades) {
  const { fuente, ids, sumados } = elegidos;
  // Recomputed on each render from the current choice. Its conPromedio blocks adding up, because
  // the sum of several averages is not an average.
  const nuevos = datosPorPoner(elegidos);
  const deQue = FUENTES_TALLER.find(({ id }) => id === fuente)?.nombre;
  return (
    <>
      <h4>{PREGUNTAS[fuente] ?? `¿Cuáles? (${deQue})`}</h4>
      <SelectorDeEntidades fuente={fuente} ids={ids} onCambiar={(otros) => elegir({ ids: otros })} />
      {nuevos.ids.length > 1 && (
        <section>
          <h4>¿Cómo van?</h4>
          <div className="ta-chips">
            <ChipDeOpcion elegido={!sumados} onClick={() => elegir({ sumados: false })}>
              Uno por uno (una serie cada uno)
            </ChipDeOpcion>
            <ChipDeOpcion
              elegido={sumados}
              disabled={nuevos.conPromedio}
              onClick={() => elegir({ sumados: true })}
            >
              Sumados en uno solo
            </ChipDeOpcion>
          </div>
          {nuevos.conPromedio && <p>Un promedio no se suma: van uno por uno.</p>}
        </section>
      )}
    </>
  );
}
