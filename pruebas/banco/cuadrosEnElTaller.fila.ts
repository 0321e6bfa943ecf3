/*
 * Takes the longest frame while sumarUnAnio runs, with all its steps inside the measure.
 */
import { cuadroMasLargo } from './cuadroMasLargo.ts';
import type { Fila } from './filas.ts';
import { sumarUnAnio } from './taller.ts';

export default {
  nombre: 'El cuadro más largo al sumar ese año',
  unidad: 'ms',
  medir: ({ programa }) => cuadroMasLargo(programa, () => sumarUnAnio(programa)),
} satisfies Fila;
