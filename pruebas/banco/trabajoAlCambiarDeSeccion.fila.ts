import type { Fila } from './filas.ts';
import { recorrerSecciones } from './secciones.ts';
import { trabajoMasLargo } from './tareasLargas.ts';

export default {
  nombre: 'Lo más que se traba al pasar por todas las secciones',
  unidad: 'ms',
  medir: ({ programa }) => trabajoMasLargo(programa, () => recorrerSecciones(programa)),
} satisfies Fila;
