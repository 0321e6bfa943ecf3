export { crearGestor, type Gestor, type OpcionesDelGestor } from './gestor.ts';
export { registrarAparatos } from './registro.ts';
