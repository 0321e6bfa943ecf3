import type { PinCajon, RenglonDePapel } from '../../src/base/tipos/aparatos.ts';
import { type PaginaDeCodigos, paginaDe } from '../aparatos-protocolos/index.ts';
import { sanearDocumento } from './documento.ts';
import { enBlanco, entre, numero } from './limpieza.ts';
import { maquetar } from './maqueta.ts';

/**
 * Solo lo que entienden todas las ticketeras térmicas: iniciar, alinear, negrita, tamaño, avanzar,
 * cortar y abrir el cajón. No leen UTF-8: hay que sacarlas del modo chino en el que nacen las genéricas
 * (cada "ñ" saldría como ideograma) y pedirles una tabla de acentos.
 */
export const ESC = 0x1b;
export const GS = 0x1d;
export const FS = 0x1c;
export const LF = 0x0a;

export const INICIAR = [ESC, 0x40, FS, 0x2e];
export const CORTAR = [GS, 0x56, 0x01];
export const avanzar = (renglones: number) => [ESC, 0x64, renglones];
export const pedirPagina = ({ n }: PaginaDeCodigos) => (n === null ? [] : [ESC, 0x74, n]);

/** Letras de imprenta que se escriben con lo que sí tiene cualquier ticketera. */
const PARECIDOS = new Map(
  Object.entries({
    '“': '"',
    '”': '"',
    '‘': "'",
    '’': "'",
    '–': '-',
    '—': '-',
    '−': '-',
    '…': '...',
    '×': 'x',
    '•': '*',
    '€': 'EUR',
    '≈': '~',
  }),
);

const PAGINA_POR_ACENTOS = (acentos: unknown) => (acentos === false ? 'ascii' : 'pc850');

/** El texto en los bytes de una tabla. `acentos`: sí, no, o cuál tabla. */
export function codificar(texto: string, acentos: boolean | string = true): Buffer {
  const tabla = paginaDe(typeof acentos === 'string' ? acentos : PAGINA_POR_ACENTOS(acentos));
  const letras = [...conSusLetras(texto, tabla)];
  return Buffer.from(letras.map((letra) => tabla.letras.get(letra) ?? letra.charCodeAt(0)));
}

/** El texto con puras letras que esa tabla tiene: cada una ocupa un lugar del renglón. */
function conSusLetras(texto: string, { letras }: PaginaDeCodigos): string {
  // Hay programas que guardan la "ñ" como una "n" y su tilde aparte.
  return Array.from(enBlanco(texto).normalize('NFC'), (letra) =>
    letras.has(letra) ? letra : sinTabla(letra),
  ).join('');
}

function sinTabla(letra: string): string {
  if (/[ -~]/.test(letra)) return letra;
  const pelada = letra.normalize('NFD').replace(/[\u0300-\u036f]/g, '');
  return PARECIDOS.get(letra) ?? (/^[ -~]$/.test(pelada) ? pelada : '?');
}

/** 50 ms de corriente y 500 de descanso; el 2 es el de las Star en su propio modo. */
export function pulsoCajon(pin: unknown = 0): Buffer {
  return Buffer.from(pin === 2 ? [0x07] : [ESC, 0x70, pin === 1 ? 1 : 0, 0x19, 0xfa]);
}

export const esPin = (pin: unknown): pin is PinCajon => pin === 0 || pin === 1 || pin === 2;

export interface OpcionesDeTicket {
  columnas?: unknown;
  cortar?: unknown;
  cajon?: unknown;
  avance?: unknown;
  pagina?: unknown;
  acentos?: unknown;
}

const SIN_ESTILO: Omit<RenglonDePapel, 'texto'> = { alin: 'izq', negrita: false, grande: false, alto: false };
export const ALINEACIONES = ['izq', 'centro', 'der'] as const;

const alinear = ({ alin }: typeof SIN_ESTILO) => [ESC, 0x61, ALINEACIONES.indexOf(alin)];
const engrosar = ({ negrita }: typeof SIN_ESTILO) => [ESC, 0x45, negrita ? 1 : 0];
const agrandar = ({ grande, alto }: typeof SIN_ESTILO) => [GS, 0x21, grande ? 0x11 : alto ? 0x01 : 0];
const ESTILOS = [alinear, engrosar, agrandar];

/** Se mide con las letras que van a salir: un "…" ocupa tres, y el importe de su renglón no cabría. */
const comoSale = (documento: unknown, tabla: PaginaDeCodigos) => ({
  lineas: sanearDocumento(documento).lineas.map((linea) =>
    Object.fromEntries(Object.entries(linea).map(([campo, texto]) => [campo, conSusLetras(texto, tabla)])),
  ),
});

/** Una copia del ticket. El cajón va antes que el texto: abre mientras sale el papel. */
export function aEscPos(documento: unknown, opciones: OpcionesDeTicket = {}): Buffer {
  const { columnas, cortar, cajon, avance = 4, pagina, acentos } = opciones;
  const tabla = paginaDe(pagina || PAGINA_POR_ACENTOS(acentos));
  const bytes = [...INICIAR, ...pedirPagina(tabla)];
  if (esPin(cajon)) bytes.push(...pulsoCajon(cajon));

  let previo = SIN_ESTILO;
  for (const renglon of maquetar(comoSale(documento, tabla), columnas)) {
    for (const orden of ESTILOS) {
      const nueva = orden(renglon);
      if (nueva[2] !== orden(previo)[2]) bytes.push(...nueva);
    }
    bytes.push(...codificar(renglon.texto, tabla.id), LF);
    previo = renglon;
  }

  for (const orden of ESTILOS) bytes.push(...orden(SIN_ESTILO));
  const renglones = Math.trunc(entre(numero(avance) || 0, 0, 12));
  if (renglones > 0) bytes.push(...avanzar(renglones));
  if (cortar !== false) bytes.push(...CORTAR);
  return Buffer.from(bytes);
}
