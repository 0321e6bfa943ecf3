/** Cómo escribe el peso cada familia de básculas. */

export interface Pesada {
  kg: number;
  estable: boolean;
}

const kilos = ({ kg }: Pesada) => kg.toFixed(3);

/**
 * XORs the character codes, starting from 0, and appends the result as one character. For
 * 'SFFFFFFFkg' the seven F leave 0x46, so 0x53 ^ 0x46 ^ 0x6b ^ 0x67 gives 0x19.
 */
const conBcc = (datos: string): string =>
  datos + String.fromCharCode([...datos].reduce((suma, letra) => suma ^ letra.charCodeAt(0), 0));

export const FORMATOS = {
  simple: (p) => `  ${kilos(p)} kg\r\n`,
  cas: (p) => `${p.estable ? 'ST' : 'US'},GS,+${kilos(p).padStart(7)}kg\r\n`,
  sinUnidad: (p) => `W: ${kilos(p)}\r\n`,
  // 1.25 kg goes out as '001250', with no unit or decimal point.
  gramos: ({ kg }) => `${String(Math.round(kg * 1000)).padStart(6, '0')}\r\n`,
  sinFin: (p) => `${kilos(p)} kg`,
  toledo: (p) => (p.estable ? `\x02${kilos(p).padStart(6, '0')}\r` : '\x02?\x01\r'),
  sma: (p) => `\n 1G${p.estable ? ' ' : 'M'} ${kilos(p).padStart(10)}kg \r`,
  nci: (p) => `\n${kilos(p).padStart(6, '0')}KG\r\nS${p.estable ? '0' : '1'}0\r\x03`,
  // Six characters hold up to 99.999, so from 100 kg a fixed run of F replaces the weight.
  casEcr: (p) =>
    `\x01\x02${conBcc(p.kg < 100 ? `${p.estable ? 'S' : 'U'} ${kilos(p).padStart(6)}kg` : 'SFFFFFFFkg')}\x03\x04`,
  adam: (p) => `   ${kilos(p)}kg\r\n`,
  and: (p) => `${p.estable ? 'ST' : 'US'},+${kilos(p).padStart(10, '0')}  kg\r\n`,
} as const satisfies Record<string, (pesada: Pesada) => string>;

export type FormatoSimulado = keyof typeof FORMATOS;
