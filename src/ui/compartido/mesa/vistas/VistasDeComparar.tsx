/*
 * Views that set things side by side: bars, groups across periods, products on two axes, and a
 * deal against the normal price. Each settles discreet mode before drawing, but not in the same
 * way. The contrast can hide some of its groups and draw the rest, while the others are covered
 * whole. Legends and captions below the charts are built from the same data.
 */
import { escribirCantidad, formatearPesos } from '../../../../base/formatos.ts';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import { colorDePeriodo } from '../opciones/base.ts';
import { SIN_NADA } from '../vacios.datos.ts';
import { GraficaDePieza } from './GraficaDePieza.tsx';
import { Hueco, LeyendaDeGrafica, PieDeGrafica, PiezaTapada } from './marco.tsx';
import type { PropiedadesDeVista } from './vista.ts';

export function VistaComparacion({ datos, discreto }: PropiedadesDeVista<'comparacion'>) {
  // The default lets toLowerCase run when the piece has no label.
  const { etiqueta = '', barras, vista, sensible } = datos;
  if (discreto && sensible) return <PiezaTapada que={`La comparación de ${etiqueta.toLowerCase()}`} />;
  // In the 'barras' view the height grows with the rows: 3 bars take 118. Other views stay at 180.
  return (
    <GraficaDePieza
      tipo="comparacion"
      datos={datos}
      alto={vista === 'barras' ? 34 * barras.length + 16 : 180}
      etiqueta={`${etiqueta}: ${barras.map(({ nombre }) => nombre).join(', ')}`}
    />
  );
}

export function VistaContraste({ datos, discreto }: PropiedadesDeVista<'contraste'>) {
  // Only the groups marked sensible are removed, and the chart gets a copy of datos holding this
  // filtered list, so hidden groups reach neither the drawing nor its label.
  const grupos = discreto ? datos.grupos.filter(({ sensible }) => !sensible) : datos.grupos;
  if (grupos.length === 0) return <PiezaTapada que="Esta comparación" />;
  const { periodos, vista } = datos;
  const paleta = leerPaleta();
  // Colours depend on the period's index and on the last index. The notice at the end appears only
  // when the filter took out some group.
  return (
    <>
      <GraficaDePieza
        tipo="contraste"
        datos={{ ...datos, grupos }}
        alto={vista === 'radar' ? 250 : 210}
        etiqueta={`Contraste de ${grupos.map(({ etiqueta }) => etiqueta).join(', ')}`}
      />
      <LeyendaDeGrafica
        items={periodos.map((nombre, i) => ({
          nombre,
          color: colorDePeriodo(paleta, i, periodos.length - 1),
        }))}
      />
      {grupos.length < datos.grupos.length && (
        <p className="mesa-tapada">Costos y ganancias ocultos en modo discreto.</p>
      )}
    </>
  );
}

export function VistaDispersion({ datos, discreto }: PropiedadesDeVista<'dispersion'>) {
  if (discreto && datos.sensible) return <PiezaTapada que="Esta comparación de productos" />;
  if (datos.puntos.length === 0) return <Hueco alto={280}>{SIN_NADA.dispersion}</Hueco>;
  return (
    <>
      <GraficaDePieza
        tipo="dispersion"
        datos={datos}
        alto={280}
        etiqueta={`${datos.ejeY.etiqueta} contra ${datos.ejeX.etiqueta}`}
      />
      <PieDeGrafica>Las rayas son el promedio de cada eje: parten la tienda en cuatro.</PieDeGrafica>
    </>
  );
}

export function VistaEscenario({ datos, discreto }: PropiedadesDeVista<'escenario'>) {
  // Covered in discreet mode without looking at sensible, because the caption also spells out
  // costs and profit.
  if (discreto) return <PiezaTapada que="La ganancia de este trato" />;
  const { producto, cantidad, unidad, existencia, diferencia, costoTotal, costoUnitario } = datos;
  // The sign picks the words and the amount is written without it: -50 reads as 'dejas de ganar'
  // 50. A difference of zero goes with 'ganas'.
  const pierde = diferencia < 0;
  const paleta = leerPaleta();
  // The first entry of escenarios is read as the deal for the price per piece. The stock warning
  // needs a quantity above existencia: 12 with 10 in stock shows it, 10 with 10 does not.
  return (
    <>
      <GraficaDePieza
        tipo="escenario"
        datos={datos}
        alto={datos.vista === 'barras' ? 120 : 200}
        etiqueta={`Trato contra precio normal de ${producto}`}
      />
      <LeyendaDeGrafica
        items={[
          { nombre: 'Lo que cobras', color: paleta.alfa('tenue', 0.35) },
          { nombre: 'Lo que te queda', color: paleta.bien },
        ]}
      />
      <PieDeGrafica>
        Costo de {formatearValor(cantidad, 'cantidad')} {unidad}: {formatearPesos(costoTotal)} (
        {formatearPesos(costoUnitario)} c/u). Con el trato sale a{' '}
        {formatearPesos(datos.escenarios[0].porPieza)} c/u y {pierde ? 'dejas de ganar' : 'ganas'}{' '}
        <b>{formatearPesos(Math.abs(diferencia))}</b>{' '}
        {pierde ? 'contra venderlos a tu precio' : 'más que a tu precio'}.
        {datos.bajoCosto && ' Es por debajo de lo que te costaron.'}
        {cantidad > existencia && ` Ojo: solo tienes ${escribirCantidad(existencia)} ${unidad}.`}
      </PieDeGrafica>
    </>
  );
}
