/** Los bytes de control con los que se separan las tramas. */
export const STX = '\x02';
export const ETX = '\x03';
export const FIN_DE_TRAMA = new RegExp(`[\r\n${STX}${ETX}]+`);

export const deHex = (hex: string): Buffer => Buffer.from(hex.replaceAll(' ', ''), 'hex');

/** Los primeros `n` bytes, dos cifras cada uno. */
export const hex = (bytes: Uint8Array, n = 48): string => Buffer.from(bytes.subarray(0, n)).toString('hex');

/** Un carácter por byte: así ninguno se pierde ni se junta con otro. */
export const enCaracteres = (bytes: Uint8Array): string => Buffer.from(bytes).toString('latin1');
