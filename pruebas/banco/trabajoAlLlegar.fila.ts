/*
 * Picks the mayor figure, in milliseconds, from the opening.
 */
import { alAbrir } from './apertura.ts';

export default alAbrir('Lo más que se traba mientras llega el resto', 'ms', 'mayor');
