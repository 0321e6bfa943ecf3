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

/** El atajo de teclado que hace lo mismo que una entrada. */
export const ATAJO_DE_ENTRADA: ReadonlyMap<string, string> = new Map([
  ['inv-nuevo', 'producto-nuevo'],
  ['inv-reabastecer', 'reabastecer'],
  ['inv-merma', 'merma'],
  ['inv-conteo', 'conteo'],
  ['inv-promos', 'promocion'],
  ['fc-abrir', 'abrir-caja'],
  ['fc-corte', 'cerrar-caja'],
  ['fc-sacar', 'sacar-efectivo'],
  ['fc-meter', 'meter-efectivo'],
  ['fc-gasto', 'gasto'],
  ['fc-ingreso', 'ingreso'],
]);
