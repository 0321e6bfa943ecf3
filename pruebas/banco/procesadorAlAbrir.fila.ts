import { alAbrir } from './apertura.ts';

/** Lo que la página trabaja, sin contar lo que le estorbe lo demás que corra en la computadora. */
export default alAbrir('Trabajo del procesador para abrir', 'ms', 'procesador');
