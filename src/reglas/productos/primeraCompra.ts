import { pesosPorCantidad } from '../../base/dinero.ts';
import type { UltimaCompra } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';

/** Lo que un producto nuevo trae ya en el estante cuenta como su primera compra. */
export const primeraCompra = (unidades: Cantidad, costo: Pesos, fecha: Date): UltimaCompra => ({
  fecha,
  unidades,
  costoUnitario: costo,
  total: pesosPorCantidad(costo, unidades),
});
