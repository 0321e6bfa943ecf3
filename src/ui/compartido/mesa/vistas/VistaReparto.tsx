/*
 * Shows how a total splits into parts, as a chart, a strip or a mosaic. Except for the mosaic,
 * each view is accompanied by a list with share and amount. Colours are assigned by position
 * through colorDeTramo, so the order of the parts decides their colour.
 */
import type { CSSProperties } from 'react';
import { formatearValor, unDecimal } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import { colorDeTramo } from '../opciones/base.ts';
import { GraficaDePieza } from './GraficaDePieza.tsx';
import { Hueco, PiezaTapada } from './marco.tsx';
import { frasePeriodo, type PropiedadesDeVista } from './vista.ts';

const ALTURAS: Readonly<Record<string, number>> = { mosaico: 240, sol: 210 };

export function VistaReparto({ datos, discreto, vacio }: PropiedadesDeVista<'reparto'>) {
  if (discreto && datos.sensible) return <PiezaTapada que="El reparto de la ganancia" />;
  const { total, tramos, periodo, vista } = datos;
  // Worked out before the empty check so that the gap takes the same height as the chart of that
  // view; views without an entry use 190.
  const alto = ALTURAS[vista ?? ''] ?? 190;
  if (total === 0) {
    return (
      <Hueco silueta="aro" alto={alto}>
        {vacio ?? `No se vendió nada ${frasePeriodo(periodo)}.`}
      </Hueco>
    );
  }
  if (vista === 'franja') return <FranjaReparto datos={datos} />;
  const grafica = (
    <GraficaDePieza
      tipo="reparto"
      datos={datos}
      alto={alto}
      etiqueta={`Reparto: ${tramos.map(({ nombre }) => nombre).join(', ')}`}
    />
  );
  // The mosaic stands alone, without the list beside it.
  if (vista === 'mosaico') return grafica;
  return (
    <div className="mesa-reparto">
      <div>{grafica}</div>
      <ListaReparto datos={datos} />
    </div>
  );
}

function ListaReparto({ datos }: { datos: PiezaDe<'reparto'> }) {
  const paleta = leerPaleta();
  // The 'sol' view lists jerarquia instead of tramos. Names serve as keys, so they must not repeat
  // within the list.
  const tramos = datos.vista === 'sol' ? datos.jerarquia : datos.tramos;
  return (
    <ul className="mesa-tramos">
      {tramos.map(({ nombre, parte, valor }, i) => (
        <li key={nombre}>
          <i style={{ background: colorDeTramo(paleta, i) }} />
          <span>{nombre}</span>
          <small>{unDecimal(parte * 100)}%</small>
          <b>{formatearValor(valor, datos.formato)}</b>
        </li>
      ))}
    </ul>
  );
}

/**
 * Widths are shared out by flexGrow: a part of 0.5 takes twice the room of one of 0.25. The list
 * below walks the same tramos in this view, so position and colour match the strip.
 */
function FranjaReparto({ datos }: { datos: PiezaDe<'reparto'> }) {
  const paleta = leerPaleta();
  return (
    <>
      <div className="mesa-franja">
        {datos.tramos.map(({ nombre, parte }, i) => (
          <i
            key={nombre}
            style={
              {
                flexGrow: parte,
                background: colorDeTramo(paleta, i),
                '--turno': i,
              } as CSSProperties
            }
          />
        ))}
      </div>
      <ListaReparto datos={datos} />
    </>
  );
}
