import type { Fila } from './filas.ts';
import { recorrerSecciones } from './secciones.ts';
import { tareasLargas } from './tareasLargas.ts';

export default {
  nombre: 'Tareas de más de 50 ms al pasar por todas las secciones',
  unidad: 'tareas',
  medir: ({ programa }) => tareasLargas(programa, () => recorrerSecciones(programa)),
} satisfies Fila;
