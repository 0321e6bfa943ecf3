/*
 * Last look at an element before it is placed: its shape if it has one, its data, and its dates.
 * It holds no state; each change goes up through a callback. Passing alAgregarMas also switches
 * the heading to that of an element that already had data.
 */
import type { DatosElegidos } from '../../../../reglas/taller/asistente.ts';
import { FORMAS_GRAFICA } from '../../../../reglas/taller/catalogos.datos.ts';
import type { SerieTaller } from '../../../../reglas/taller/tipos.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { ChipDeOpcion } from '../../../componentes/controles/Opciones.tsx';
import { LoQueLleva } from './LoQueLleva.tsx';

/**
 * Derived from the catalogue, so adding a shape there widens this type by itself.
 */
type Forma = (typeof FORMAS_GRAFICA)[number]['id'];

interface Propiedades {
  elegidos: DatosElegidos;
  series: SerieTaller[];
  /**
   * Receives the complete new list, not the change. Removing a series sends a filtered copy and
   * leaves the original array as it was.
   */
  alCambiarSeries: (series: SerieTaller[]) => void;
  /** Solo una gráfica la tiene. */
  forma: Forma | null;
  alCambiarForma: (forma: Forma) => void;
  /** Los periodos y cómo se agrupan, con su nombre. */
  cuando: string;
  /** Para una que ya tenía datos. */
  alAgregarMas?: () => void;
}

/** Todo lo que va a llevar, antes de ponerlo en la hoja. */
export function PasoResumen(propiedades: Propiedades) {
  const { elegidos, series, alCambiarSeries, forma, alCambiarForma, cuando, alAgregarMas } = propiedades;
  return (
    <>
      {forma && (
        <section>
          <h4>Forma</h4>
          <div className="ta-chips">
            {FORMAS_GRAFICA.map(({ id, nombre, desc }) => (
              <ChipDeOpcion key={id} title={desc} elegido={id === forma} onClick={() => alCambiarForma(id)}>
                {nombre}
              </ChipDeOpcion>
            ))}
          </div>
        </section>
      )}
      <section>
        <h4>{alAgregarMas ? 'Lo que lleva' : 'Lo que vas a poner'}</h4>
        <LoQueLleva
          series={series}
          elegidos={elegidos}
          alQuitar={(id) => alCambiarSeries(series.filter((serie) => serie.id !== id))}
        />
      </section>
      <section>
        <h4>Cuándo</h4>
        <p>{cuando}</p>
      </section>
      {alAgregarMas && <Boton onClick={alAgregarMas}>+ Agregar más datos</Boton>}
    </>
  );
}
