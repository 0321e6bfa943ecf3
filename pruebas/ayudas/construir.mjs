import { construir } from '../../herramientas/construir.mjs';

/** Las pruebas abren el programa construido, el mismo que se empaca. */
export default () => construir();
