/*
 * Shows a ranking as a plain list or as a chart whose height depends on the view and the number of
 * rows. Sensitive data is covered first, then the empty case is settled, so the list and the chart
 * can count on at least one row.
 */
import type { CSSProperties } from 'react';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import { GraficaDePieza } from './GraficaDePieza.tsx';
import { Hueco, PiezaTapada } from './marco.tsx';
import { frasePeriodo, type PropiedadesDeVista } from './vista.ts';

type DatosRanking = PiezaDe<'ranking'>;

/**
 * Five rows take 158 pixels, which is also the room kept when there is nothing to show.
 */
const alturaDeBarras = (renglones: number) => 30 * renglones + 8;

/** Un mapa, porque la vista la escribe también el asistente. */
const ALTURAS: ReadonlyMap<string | null, (renglones: number) => number> = new Map([
  ['barras', alturaDeBarras],
  ['embudo', (n) => 36 * n + 12],
  ['mosaico', () => 210],
]);

export function VistaRanking({ datos, discreto, vacio }: PropiedadesDeVista<'ranking'>) {
  if (discreto && datos.sensible) return <PiezaTapada que="El ranking de ganancia" />;
  const { filas, periodo, vista } = datos;
  if (filas.length === 0) {
    return (
      <Hueco silueta="renglones" alto={alturaDeBarras(5)}>
        {vacio ?? `No se vendió nada ${frasePeriodo(periodo)}.`}
      </Hueco>
    );
  }
  if (vista === 'lista') return <ListaRanking datos={datos} />;
  // A funnel with 4 rows is 156 high; a view without an entry in ALTURAS gets 200.
  return (
    <GraficaDePieza
      tipo="ranking"
      datos={datos}
      alto={ALTURAS.get(vista)?.(filas.length) ?? 200}
      etiqueta={`Ranking: ${filas.map(({ nombre }) => nombre).join(', ')}`}
    />
  );
}

function ListaRanking({ datos: { filas, formato, orden } }: { datos: DatosRanking }) {
  // Needs at least one row: with none, the maximum would be minus infinity. VistaRanking returns
  // before that can happen.
  const mayor = Math.max(...filas.map(({ valor }) => valor));
  return (
    <ol className="mesa-rank">
      {filas.map(({ nombre, valor, unidad }, i) => (
        <li
          // Dos productos pueden llamarse igual.
          // biome-ignore lint/suspicious/noArrayIndexKey: el lugar es lo que distingue a cada renglón
          key={i}
          className="mesa-rank-f"
          data-destaca={(i === 0 && orden === 'mas') || undefined}
        >
          <span>{nombre}</span>
          <b>
            {formatearValor(valor, formato)}
            {unidad && ` ${unidad}`}
          </b>
          <i className="bar" style={{ '--nivel': nivel(valor, mayor), '--turno': i } as CSSProperties} />
        </li>
      ))}
    </ol>
  );
}

/**
 * Bar length relative to the largest value: 30 against 120 gives 0.25. Negative values stay at 0,
 * and a largest value of zero or less is replaced by 1 so the division holds.
 */
const nivel = (valor: number, mayor: number): number => Math.max(0, valor / (mayor > 0 ? mayor : 1));
