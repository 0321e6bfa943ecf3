/** Todo lo de los reportes de fallas, para quien lo carga de una vez. */
export { VERSION } from '../../base/version.ts';
export { CORREO_SOPORTE } from '../direcciones.ts';
export { leerCola } from './cola.ts';
export { datosParaSubir, esRuido, firmaDe, type Incidencia, LIMITES } from './incidencia.ts';
export { abrirZona, ponerModulo, zonaActual } from './lugar.ts';
export { instalarSensores } from './sensores.ts';
export { reportarIncidencia, subirIncidencias } from './subirIncidencias.ts';
