/*
 * Reports the start-up time taken from the opening run that alAbrir shares between rows.
 */
import { alAbrir } from './apertura.ts';

export default alAbrir('Del arranque a la ventana lista', 'ms', 'arranque');
