/** Lo que se decide de los aparatos sin abrir ningún puerto. */
export * from '../aparatos-protocolos/index.ts';
export { PROTOCOLOS as PETICIONES, protocoloDe as peticionDe } from '../aparatos-protocolos/index.ts';
export * from './catalogos.datos.ts';
export * from './conexion.ts';
export type * from './contratos.ts';
export { MAX_LINEAS, MAX_TEXTO, sanearDocumento, TIPOS_DE_LINEA } from './documento.ts';
export * from './errores.ts';
export * from './escpos.ts';
export { aHtml } from './html.ts';
export * from './lector.ts';
export { enBlanco, entre, numero, objeto, unoDe } from './limpieza.ts';
export { aTexto, enPar, maquetar, partir } from './maqueta.ts';
export { leerEscPos } from './papel.ts';
export { clasificarPuerto, sinPuerto } from './puertos.ts';
export { leerTrama } from './trama.ts';
