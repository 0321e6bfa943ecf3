/*
 * Holds the fixed choices and Spanish wording for the ticket printer, cash drawer and scale
 * settings. The lists carry an id to store plus a name and a note to show, the shape that
 * OpcionesAparato accepts. The records turn an id into a piece of a sentence or label; those typed
 * by a union must have an entry for each member, so a new device or port type stops compiling
 * until it is worded here.
 */
import type { Aparato, PinCajon, PuertoClasificado } from '../../../../base/tipos/aparatos.ts';

/** Las palabras con las que se eligen y se nombran los aparatos en sus ajustes. */

export const ANCHOS_DE_PAPEL = [
  { id: '58', nombre: 'Angosto', desc: '5.8 cm de ancho' },
  { id: '80', nombre: 'Ancho', desc: '8 cm de ancho' },
] as const;

export const CONEXIONES_DE_CAJON = [
  { id: 'ticketera', nombre: 'A la ticketera', desc: 'Con su cable, parecido al del teléfono' },
  { id: 'serie', nombre: 'A la computadora', desc: 'Por USB o por un puerto COM' },
] as const;

/**
 * The ids are numbers, and 0 is a valid choice, so test for a missing value with null and not by
 * truthiness.
 */
export const SENALES_DE_CAJON: readonly { id: PinCajon; nombre: string; desc: string }[] = [
  { id: 0, nombre: 'Normal', desc: 'La de casi todos' },
  { id: 1, nombre: 'Alterna', desc: 'Si con la normal no abre' },
  { id: 2, nombre: 'Star', desc: 'Ticketeras Star en su modo propio' },
];

/**
 * Each id joins the two values beside it: '7-even' goes with bitsDatos 7 and paridad 'even'.
 * Change them together, or the chosen id and the frame it stands for drift apart.
 */
export const TRAMAS_DE_BASCULA = [
  { id: '8-none', nombre: '8 bits, sin paridad', desc: 'La de casi todas', bitsDatos: 8, paridad: 'none' },
  { id: '7-even', nombre: '7 bits, paridad par', desc: 'Toledo, NCI, A&D', bitsDatos: 7, paridad: 'even' },
  { id: '7-odd', nombre: '7 bits, paridad impar', desc: 'Pocas', bitsDatos: 7, paridad: 'odd' },
] as const;

export const TIPOS_DE_CONEXION_IMPRESORA = {
  windows: 'instalada en Windows',
  red: 'por cable de red',
  serie: 'por Bluetooth o puerto COM',
} as const;

export const TIPOS_DE_PUERTO: Readonly<Record<PuertoClasificado['tipo'], string>> = {
  usb: 'USB',
  bluetooth: 'Bluetooth',
  serie: 'Serie',
  simulado: 'Simulado',
};

export const TITULOS_DE_APARATO: Readonly<Record<Aparato, string>> = {
  ticketera: 'La ticketera',
  cajon: 'El cajón de dinero',
  bascula: 'La báscula',
};

export const DEL_APARATO: Readonly<Record<Aparato, string>> = {
  ticketera: 'de la ticketera',
  cajon: 'del cajón',
  bascula: 'de la báscula',
};

/** Lo que significa cada código del Administrador de dispositivos, dicho para la tienda. */
export const ERRORES_DE_WINDOWS: Readonly<Partial<Record<number, string>>> = {
  10: 'no puede iniciar (Código 10). Si es un cable USB-serie Prolific PL2303, casi siempre es un chip viejo o no original: cámbialo por uno con chip CH340 o FTDI',
  22: 'está deshabilitado (Código 22). Habilítalo en el Administrador de dispositivos',
  28: 'le falta su controlador (Código 28). Instala el controlador del fabricante',
  43: 'Windows lo detuvo por un fallo (Código 43). Desconéctalo, vuelve a conectarlo en otro puerto USB',
  45: 'no está conectado ahora (Código 45)',
};
