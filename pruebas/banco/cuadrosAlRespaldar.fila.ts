/*
 * Takes the longest frame while the page makes a backup, asked of the store directly instead of
 * through buttons.
 */
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import { cuadroMasLargo } from './cuadroMasLargo.ts';
import type { Fila } from './filas.ts';

/**
 * Exists in the page, so call it only inside evaluate.
 */
declare const tiendaDelBanco: () => ValorTienda;

export default {
  nombre: 'El cuadro más largo al guardar la copia',
  unidad: 'ms',
  medir: ({ programa }) =>
    cuadroMasLargo(programa, () => programa.pagina.evaluate(() => tiendaDelBanco().hacerRespaldo())),
} satisfies Fila;
