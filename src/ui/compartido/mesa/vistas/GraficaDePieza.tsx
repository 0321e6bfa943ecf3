/*
 * Builds the chart options for one piece and hands them to GraficaMesa. The palette read on this
 * render feeds the options and both finishes, so colours agree throughout. The finishes are
 * chained: aplicarRelieve works on what aplicarBrillo returns.
 */
import type { PiezaDe } from '../../../../reglas/piezas/tipos.ts';
import { useMovimientoReducido } from '../../../../state/apariencia/rendimientoVivo.ts';
import { GraficaMesa } from '../../../componentes/grafica/GraficaMesa.tsx';
import { leerPaleta } from '../../../componentes/grafica/paleta.ts';
import { aplicarBrillo } from '../acabados/brillo.ts';
import { aplicarRelieve } from '../acabados/relieve.ts';
import { opcionDeGrafica, type TipoDeGrafica } from '../opciones/opcionesGrafica.ts';

/**
 * T ties tipo to datos, so a caller cannot pair one kind of chart with another kind's data.
 */
interface PropiedadesDeGraficaDePieza<T extends TipoDeGrafica> {
  tipo: T;
  datos: PiezaDe<T>;
  alto?: number;
  etiqueta: string;
}

/** La gráfica de una pieza con los colores y acabados de la pantalla. */
export function GraficaDePieza<T extends TipoDeGrafica>({
  tipo,
  datos,
  ...grafica
}: PropiedadesDeGraficaDePieza<T>) {
  const quieta = useMovimientoReducido();
  const paleta = leerPaleta();
  const opcion = opcionDeGrafica(tipo, datos, paleta, quieta);
  return (
    <GraficaMesa
      opcion={aplicarRelieve(aplicarBrillo(opcion, paleta), paleta)}
      sobre={'periodo' in datos ? datos.periodo : undefined}
      {...grafica}
    />
  );
}
