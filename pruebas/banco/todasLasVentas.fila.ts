import { alAbrir } from './apertura.ts';

/** Lo que espera quien abre un reporte o exporta en la mañana. */
export default alAbrir('Del arranque a que estén todas las ventas', 'ms', 'todo');
