/*
 * Builds a row through alAbrir with its label, unit and measure.
 */
import { alAbrir } from './apertura.ts';

export default alAbrir('El cuadro más largo antes de verse la ventana', 'ms', 'cuadro');
