/** Lo que se sabe de los aparatos del mostrador, sin tocar ninguno. */
export * from './analisis.ts';
export * from './basculas.datos.ts';
export * from './bytes.ts';
export * from './cas.ts';
export * from './estado.ts';
export * from './impresoras.ts';
export * from './interrogatorio.datos.ts';
export * from './lecturas.ts';
export * from './nci.ts';
export * from './paginas.datos.ts';
export * from './sma.ts';
export * from './toledo.ts';
export * from './usb.datos.ts';
export * from './usb.ts';
