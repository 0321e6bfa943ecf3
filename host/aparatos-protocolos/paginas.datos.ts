/**
 * Las tablas de acentos. Los números son los de Epson; las ticketeras genéricas casi siempre los siguen,
 * y para las que no está la hoja de acentos.
 */
export interface PaginaDeCodigos {
  id: string;
  nombre: string;
  /** Con qué número se le pide a la impresora; null si no hace falta pedirla. */
  n: number | null;
  /** El byte de cada letra que no es ASCII. */
  letras: ReadonlyMap<string, number>;
}

const PC850: [string, number][] = [
  ['á', 0xa0],
  ['é', 0x82],
  ['í', 0xa1],
  ['ó', 0xa2],
  ['ú', 0xa3],
  ['ñ', 0xa4],
  ['Ñ', 0xa5],
  ['ü', 0x81],
  ['Ü', 0x9a],
  ['Á', 0xb5],
  ['É', 0x90],
  ['Í', 0xd6],
  ['Ó', 0xe0],
  ['Ú', 0xe9],
  ['¿', 0xa8],
  ['¡', 0xad],
  ['°', 0xf8],
  ['º', 0xa7],
  ['ª', 0xa6],
  ['«', 0xae],
  ['»', 0xaf],
  ['½', 0xab],
  ['¼', 0xac],
  ['·', 0xfa],
  ['¢', 0xbd],
];

const latinas = Array.from({ length: 0x60 }, (_, i): [string, number] => [
  String.fromCharCode(0xa0 + i),
  0xa0 + i,
]);

export const PAGINAS: readonly [PaginaDeCodigos, ...PaginaDeCodigos[]] = [
  { id: 'pc850', nombre: 'PC850 (la de casi todas)', n: 2, letras: new Map(PC850) },
  { id: 'pc858', nombre: 'PC858 (PC850 con €)', n: 0x13, letras: new Map([...PC850, ['€', 0xd5]]) },
  { id: 'wpc1252', nombre: 'Windows 1252', n: 0x10, letras: new Map([['€', 0x80], ...latinas]) },
  { id: 'ascii', nombre: 'Sin acentos', n: null, letras: new Map() },
];

export const paginaDe = (id: unknown): PaginaDeCodigos =>
  PAGINAS.find((pagina) => pagina.id === id) ?? PAGINAS[0];
