/*
 * Shows in one list the series an element already has and the metrics picked but not yet placed.
 * Both kinds go through the same row builder, so they read alike and differ in what sits beside
 * them: a remove button for the old ones, a badge for the new ones. Removing is left to the
 * parent, which receives the id of the series.
 */
import type { ReactNode } from 'react';
import {
  type DatosElegidos,
  datosPorPoner,
  filtrosDe,
  textoDeFiltros,
  textoDeQuienes,
} from '../../../../reglas/taller/asistente.ts';
import { metricaTaller } from '../../../../reglas/taller/crear.ts';
import type { SerieTaller } from '../../../../reglas/taller/tipos.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Ficha } from '../../../componentes/controles/Ficha.tsx';

interface Propiedades {
  series: readonly SerieTaller[];
  elegidos: DatosElegidos;
  alQuitar: (id: string) => void;
}

/** Lo que ya tenía y lo que se acaba de elegir. */
export function LoQueLleva({ series, elegidos, alQuitar }: Propiedades) {
  const tienda = useStore();
  const nuevos = datosPorPoner(elegidos);
  // Takes just the fields it needs, so a saved series and an object made on the spot for a new
  // metric both fit.
  const renglon = (
    clave: string,
    nombre: string,
    { fuente, ids, filtros }: Pick<SerieTaller, 'fuente' | 'filtros'> & { ids: readonly string[] },
    como: string,
    alLado: ReactNode,
  ) => {
    // An empty text here also drops the separating dot from the row.
    const filtrado = textoDeFiltros(tienda, filtros ?? {});
    return (
      <li key={clave}>
        <p>
          <strong>{nombre}</strong> de {textoDeQuienes(tienda, fuente, ids)}
          {como}
          {filtrado && ` · ${filtrado}`}
        </p>
        {alLado}
      </li>
    );
  };
  // Both halves must be empty: an element with no series yet still shows the new picks.
  if (series.length === 0 && !nuevos.hay) return <p>Nada todavía.</p>;
  return (
    <ul className="ta-lleva">
      {series.map((serie) =>
        renglon(
          serie.id,
          metricaTaller(serie.fuente, serie.metrica)?.nombre ?? serie.metrica,
          serie,
          serie.juntar ? ', sumados' : '',
          <Boton tipo="renglon-discreto" onClick={() => alQuitar(serie.id)}>
            Quitar
          </Boton>,
        ),
      )}
      {nuevos.hay &&
        nuevos.metricas.map((metrica) =>
          renglon(
            `nuevo ${metrica.id}`,
            metrica.nombre,
            { fuente: elegidos.fuente, ids: nuevos.ids, filtros: filtrosDe(metrica, elegidos.filtros) },
            nuevos.juntar ? ', sumados' : nuevos.ids.length > 1 ? ', uno por uno' : '',
            <Ficha tono="ok">nuevo</Ficha>,
          ),
        )}
    </ul>
  );
}
