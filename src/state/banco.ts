declare const __TARVI_BANCO__: boolean | undefined;

/** La página se construyó para probarla: abre sin pedir que se acepten los documentos. */
export const EN_BANCO: boolean = typeof __TARVI_BANCO__ !== 'undefined' && __TARVI_BANCO__ === true;
