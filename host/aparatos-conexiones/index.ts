/** Los tres caminos a un aparato: la red, un puerto COM y la cola de impresión de Windows. */
export { comoError } from '../aparatos-nucleo/index.ts';
export { crearColaDeWindows } from './cola.ts';
export {
  abrirRed,
  COLGO_AL_PREGUNTAR,
  conversarPorRed,
  type DestinoDeRed,
  enviarPorRed,
  probarRed,
} from './red.ts';
export { esPuertoUsb } from './respuestas.ts';
export { abrirSerie, cerrarSerie, conversarSerie, escribirSerie, serieReal } from './serie.ts';
