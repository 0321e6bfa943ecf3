/*
 * Draws a chart element of the sheet from the series that useDatosDeElemento calculates. Data,
 * theme palette and shape become a chart option, which GraficaMesa paints, with a legend below
 * whose names can be edited in place. Before that come the cases with no chart: a waiting
 * placeholder while the data is null, an offer to add data when there are no series, and a message
 * when everything is zero.
 */
import { type CSSProperties, useMemo } from 'react';
import { LIENZO } from '../../../../reglas/taller/catalogos.datos.ts';
import { esFormaCircular } from '../../../../reglas/taller/crear.ts';
import { paletaDeSeries } from '../../../../reglas/taller/papel/colores.ts';
import { altoLeyenda } from '../../../../reglas/taller/papel/geometria.ts';
import { todoEnCero } from '../../../../reglas/taller/series.ts';
import { NOTA_ESTIMADA, SIN_DATOS } from '../../../../reglas/taller/textos.datos.ts';
import { useTonoEfectivo } from '../../../../state/apariencia/tema.ts';
import { EsperaDeGrafica, GraficaMesa } from '../../../componentes/grafica/GraficaMesa.tsx';
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import { opcionDeGrafica } from '../opcionDeGrafica.ts';
import { NombreDeSerie, type PropiedadesDeVistaDeElemento, VacioElemento } from './partes.tsx';
import { useDatosDeElemento } from './useDatosDeElemento.ts';

export function VistaGrafica({ el, activo, cambiar, accion }: PropiedadesDeVistaDeElemento) {
  const datos = useDatosDeElemento(el);
  const tono = useTonoEfectivo();
  // biome-ignore lint/correctness/useExhaustiveDependencies: los colores que se leen son los del tono
  const paleta = useMemo(leerPaleta, [tono]);
  const { forma } = el;
  // Stays above the early returns so the hooks run in the same order on every render; while datos
  // is null the memo just passes the null along.
  const opcion = useMemo(() => datos && opcionDeGrafica(forma, datos, paleta), [forma, datos, paleta]);
  if (!datos) return <EsperaDeGrafica alto="100%" />;
  const { series } = datos;
  // Without accion, onBoton is undefined and VacioElemento leaves the button out, so a view-only
  // sheet shows the message alone.
  const editar = { boton: 'Editar', onBoton: accion && (() => accion('editar')) };
  if (series.length === 0)
    return (
      <VacioElemento
        texto={SIN_DATOS.grafica}
        boton="+ Agregar datos"
        onBoton={accion && (() => accion('agregar'))}
      />
    );
  if (todoEnCero(series))
    return (
      <VacioElemento texto="En esos periodos todo dio cero: no hubo nada de lo que elegiste." {...editar} />
    );

  const colores = paletaDeSeries(paleta, series.length);
  // A single series goes without a legend unless the shape is circular; from two series on there
  // is one for any shape.
  const conLeyenda = series.length > 1 || esFormaCircular(forma);
  return (
    <>
      {opcion ? (
        <div className="lz-dibujo">
          <GraficaMesa opcion={opcion} alto="100%" etiqueta={el.titulo || 'Gráfica'} />
        </div>
      ) : (
        <VacioElemento texto="En ese periodo no hay nada que dibujar." {...editar} />
      )}
      {conLeyenda && (
        <ul className="lz-leyenda" style={{ minHeight: altoLeyenda(series.length, el.w * LIENZO.unidad) }}>
          {series.map((serie, i) => (
            <li key={serie.clave} style={{ '--color': colores[i] } as CSSProperties}>
              <NombreDeSerie el={el} serie={serie} activo={activo} cambiar={cambiar} />
            </li>
          ))}
        </ul>
      )}
      {series.some(({ estimada }) => estimada) && <p className="lz-nota">{NOTA_ESTIMADA}</p>}
    </>
  );
}
