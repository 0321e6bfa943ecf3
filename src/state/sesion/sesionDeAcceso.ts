/** Todo lo de la sesión abierta, para quien lo carga de una vez. */
export * from './bloqueo.ts';
export * from './sesion.ts';
export * from './verificadores.ts';
