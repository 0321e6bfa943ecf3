/*
 * Va antes que Firebase: si no encuentra aquí sus ajustes los busca en las galletas del navegador, y la página se detiene
 * hasta que otro proceso las lee del disco.
 */
Object.assign(globalThis, { __FIREBASE_DEFAULTS__: {} });
