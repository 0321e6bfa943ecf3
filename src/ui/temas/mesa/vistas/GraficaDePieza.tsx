/*
 * Draws a piece as a chart: its type selects the builder, which receives the data, the palette and
 * the motion preference, and the finished option goes to the chart component.
 */
import type { PaletaGrafica } from '../../../../base/tipos/grafica.ts';
import { useMovimientoReducido } from '../../../../state/apariencia/rendimientoVivo.ts';
import { GraficaMesa } from '../../../piezas/grafica/GraficaMesa.tsx';
import type { OpcionGrafica } from '../../../piezas/grafica/opcion.ts';
import { leerPaleta } from '../../../piezas/grafica/paleta.ts';
import { OPCIONES_GRAFICA, type TipoDeGrafica } from '../opciones/opcionesGrafica.ts';

type DatosDeGrafica<T extends TipoDeGrafica> = Parameters<(typeof OPCIONES_GRAFICA)[T]>[0];

interface PropiedadesDeGraficaDePieza<T extends TipoDeGrafica> {
  tipo: T;
  datos: DatosDeGrafica<T>;
  alto?: number;
  etiqueta: string;
}

/** La gráfica de una pieza con los colores de la pantalla. */
export function GraficaDePieza<T extends TipoDeGrafica>({
  tipo,
  datos,
  alto,
  etiqueta,
}: PropiedadesDeGraficaDePieza<T>) {
  // Reaches the builder as sinAnimacion, so reduced motion is settled in the option itself.
  const quieta = useMovimientoReducido();
  const armar = OPCIONES_GRAFICA[tipo] as (
    datos: DatosDeGrafica<T>,
    paleta: PaletaGrafica,
    sinAnimacion: boolean,
  ) => OpcionGrafica;
  // The palette is read during each render, so the option is built with the colours found at that
  // moment.
  return <GraficaMesa opcion={armar(datos, leerPaleta(), quieta)} alto={alto} etiqueta={etiqueta} />;
}
