/*
 * Picks the largas figure, a task count, from the opening.
 */
import { alAbrir } from './apertura.ts';

export default alAbrir('Tareas de más de 50 ms mientras llega el resto', 'tareas', 'largas');
