/*
 * Shows a series over time with its legend, or a gap when nothing moved. The legend takes its
 * colours from the palette entries opcionSerie uses for its lines.
 */
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import { GraficaDePieza } from './GraficaDePieza.tsx';
import { Hueco, LeyendaDeGrafica, PiezaTapada } from './marco.tsx';
import { conNombre, frasePeriodo, type PropiedadesDeVista } from './vista.ts';

export function VistaSerie({ datos, discreto, vacio, alto = 200 }: PropiedadesDeVista<'serie'>) {
  if (discreto && datos.sensible) return <PiezaTapada que="La evolución de la ganancia" />;
  const { puntos, periodo, comparar } = datos;
  // Zero and null both count as no movement, but a reference other than zero is enough to draw the
  // chart even if the current period is flat.
  if (!puntos.some(({ valor, referencia }) => valor || referencia)) {
    return (
      <Hueco silueta="lineas" alto={alto}>
        {vacio ?? `Sin movimiento ${frasePeriodo(periodo)}.`}
      </Hueco>
    );
  }
  // The comparison enters the legend only if some reference is not null, the same test by which
  // opcionSerie keeps that series.
  const paleta = leerPaleta();
  return (
    <>
      <GraficaDePieza
        tipo="serie"
        datos={datos}
        alto={alto}
        etiqueta={conNombre(datos.etiqueta, datos.por === 'hora' ? 'por hora' : 'por día')}
      />
      <LeyendaDeGrafica
        items={[
          { nombre: datos.acumulada ? `${periodo}, acumulado` : periodo, color: paleta.acento },
          ...(comparar && puntos.some(({ referencia }) => referencia !== null)
            ? [{ nombre: comparar, color: paleta.tenue, rayada: true }]
            : []),
        ]}
      />
    </>
  );
}
