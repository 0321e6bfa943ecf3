/**
 * Con qué nombre conoce Windows a Tarvi y cómo se llama su carpeta de datos. No cambian de una versión
 * a otra: con otro nombre se instalaría un segundo programa, vacío, y las ventas sin subir quedarían
 * en la carpeta del primero.
 */
export const APP_ID = 'mx.tarvi.escritorio';
export const PAQUETE = 'tarvilocal';
