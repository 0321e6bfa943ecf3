import type { CampoProducto, FormatoValor, MetricaPieza } from './tipos.ts';

export interface FichaDeMetrica {
  etiqueta: string;
  formato: FormatoValor;
  /** Se tapa en modo discreto. */
  sensible: boolean;
}

const ficha = (etiqueta: string, formato: FormatoValor, sensible = false): FichaDeMetrica => ({
  etiqueta,
  formato,
  sensible,
});

export const METRICAS_PIEZA: Readonly<Record<MetricaPieza, FichaDeMetrica>> = {
  ventas: ficha('Vendido', 'dinero'),
  tickets: ficha('Tickets', 'entero'),
  ticket_promedio: ficha('Ticket promedio', 'dinero'),
  unidades: ficha('Unidades vendidas', 'cantidad'),
  ganancia: ficha('Ganancia', 'dinero', true),
  margen: ficha('Margen', 'porcentaje', true),
  costo: ficha('Costo de lo vendido', 'dinero', true),
  fiado: ficha('Fiado nuevo', 'dinero'),
};

/** Lo que se puede poner en cada eje al comparar productos. */
export const CAMPOS_PRODUCTO_PIEZA: Readonly<Record<CampoProducto, FichaDeMetrica>> = {
  precio: ficha('Precio', 'dinero'),
  costo: ficha('Costo', 'dinero', true),
  margen: ficha('Margen', 'porcentaje', true),
  existencia: ficha('Existencia', 'cantidad'),
  unidades: ficha('Unidades vendidas', 'cantidad'),
  ventas: ficha('Vendido', 'dinero'),
  ganancia: ficha('Ganancia', 'dinero', true),
};
