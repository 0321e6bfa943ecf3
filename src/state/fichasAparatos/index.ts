/** Los reportes de aparatos que Tarvi no conoce. Se carga hasta que hay uno. */
export { leerColaFichas } from './cola.ts';
export { CAMPOS_FICHA, datosDeFicha, LIMITES_FICHA, nuevoFolio, resumenDeFicha } from './ficha.ts';
export { encolarFicha, subirFichas } from './subir.ts';
