/** Identificador de registro: "v_0b6f…". Cada clase de registro tiene su prefijo. */
export const uid = (prefijo = 'x'): string => `${prefijo}_${crypto.randomUUID()}`;

/** Un id que sale de un texto: igual en todas las computadoras, y no lo deja leer. Es FNV-1a de 64 bits. */
export function idDeTexto(prefijo: string, texto: string): string {
  let huella = 0xcbf29ce484222325n;
  for (const byte of new TextEncoder().encode(texto))
    huella = BigInt.asUintN(64, (huella ^ BigInt(byte)) * 0x100000001b3n);
  return `${prefijo}_${huella.toString(36)}`;
}

/** El de lo que se manda a soporte dice además cuándo se hizo: "inc_mfz1k2a4_0x7q9b". */
export const idConHora = (prefijo: string, ahora: number = Date.now()): string =>
  `${prefijo}_${ahora.toString(36)}_${Math.floor(Math.random() * 36 ** 6)
    .toString(36)
    .padStart(6, '0')}`;
