/** Identificador de registro: "v_0b6f…". Cada clase de registro tiene su prefijo. */
export const uid = (prefijo = 'x'): string => `${prefijo}_${crypto.randomUUID()}`;
