/** Identificador de registro: "v_0b6f…". Cada clase de registro tiene su prefijo. */
export const uid = (prefijo = 'x'): string => `${prefijo}_${crypto.randomUUID()}`;

/** El de lo que se manda a soporte dice además cuándo se hizo: "inc_mfz1k2a4_0x7q9b". */
export const idConHora = (prefijo: string, ahora: number = Date.now()): string =>
  `${prefijo}_${ahora.toString(36)}_${Math.floor(Math.random() * 36 ** 6)
    .toString(36)
    .padStart(6, '0')}`;
