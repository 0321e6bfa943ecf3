/** Aparatos que se portan como los de verdad, del lado del cable. Solo para desarrollar y probar. */
export type { AparatoSimulado } from './aparato.ts';
export { crearBasculaSimulada } from './bascula.ts';
export { crearColaSimulada } from './cola.ts';
export { crearAparatoGrabado } from './grabado.ts';
export { armarMostrador, NOMBRE_SIMULADA } from './mostrador.ts';
export { servirEnRed } from './red.ts';
export { serieSimulada } from './serie.ts';
export {
  crearTicketeraSimulada,
  type EstadoSimulado,
  type TicketeraSimulada,
  type TrabajoImpreso,
} from './ticketera.ts';
export { FORMATOS, type FormatoSimulado } from './tramas.datos.ts';
