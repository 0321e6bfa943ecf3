import type { Producto } from '../../../base/tipos/catalogo.ts';
import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';

/** Lo que acaba de entrar se ve en la lista, aunque lo que dice el buscador lo escondiera. */
export const ensenarProducto = ({ id }: Pick<Producto, 'id'>): void =>
  pedirNavegacion({ modulo: 'inventario', productoId: id });
