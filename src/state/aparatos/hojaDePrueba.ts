/*
 * Builds a ticket that shows at a glance whether the chosen width, the accents and the cut come
 * out right on paper.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { DocumentoTicket } from '../../base/tipos/aparatos.ts';
import { centro, ESPACIO, par, REGLA, texto, titulo, total } from './renglones.ts';

const CIFRAS = '1234567890';
/**
 * Longest digit row available: 10 digits repeated 7 times, then cut to `columnas`. With 32 columns
 * the row ends in 12; a width above 70 would still get 70 digits.
 */
const MAXIMO = 70;

/** Con una mirada se ve si caben los renglones, si salen los acentos y si corta. */
export const armarHojaDePrueba = ({ columnas = 32, cortar = true } = {}): DocumentoTicket => ({
  lineas: [
    titulo('Prueba de Tarvi'),
    centro('Si lees esto, la ticketera funciona'),
    REGLA,
    texto(CIFRAS.repeat(MAXIMO / CIFRAS.length).slice(0, columnas)),
    texto(`El renglón de arriba tiene ${columnas} números y debe caber en una sola línea.`),
    texto('Acentos: á é í ó ú ñ Ñ ü ¿ ¡'),
    par('Izquierda', 'Derecha'),
    total('TOTAL', formatearPesos(1234.5)),
    ESPACIO,
    centro(cortar ? 'Aquí debe cortar el papel' : 'Fin de la prueba'),
  ],
});
