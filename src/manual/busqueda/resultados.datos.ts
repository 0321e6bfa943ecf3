import type { TipoDeEntrada } from './tipos.ts';

/** Lo que hace Enter, a la derecha de cada resultado. */
export const ETIQUETAS_DE_TIPO: Readonly<Record<TipoDeEntrada, string>> = {
  accion: 'Abrir',
  seccion: 'Sección',
  sub: 'Ir a',
  historial: 'Historial',
  ajuste: 'Ajuste',
  producto: 'Producto',
  cliente: 'Cliente',
  proveedor: 'Proveedor',
  manual: 'Manual',
};
