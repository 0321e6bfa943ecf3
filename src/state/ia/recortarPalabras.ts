/** Ninguna palabra de verdad pasa de 200 letras. Las celdas de una tabla pueden venir pegadas a sus barras. */
export const recortarPalabras = (texto: string): string => texto.replace(/([^\s|]{200})[^\s|]+/gu, '$1');
