import { ALTO_ENCABEZADO, ALTO_PAGINA, ALTO_TITULO_HOJA } from '../../../base/hoja/medidas.ts';
import type { SeccionReporte, SeccionTitulo } from '../../../base/tipos/reporte.ts';

/**
 * Una hoja llena no cabe debajo del encabezado ni del título de su carpeta: los dejaría solos en una página. Se
 * encoge un poco y la comparten.
 */

const ALTO_TITULO = 47;
const ALTO_RENGLON_DE_INTRO = 16.3;
const LETRAS_POR_RENGLON = 120;
const ENTRE_PARRAFOS = 6;

const renglonesDe = (parrafo: string): number =>
  parrafo
    .split('\n')
    .reduce((suma, escrito) => suma + Math.max(1, Math.ceil(escrito.length / LETRAS_POR_RENGLON)), 0);

function altoDeTitulo({ intro }: SeccionTitulo): number {
  if (!intro) return ALTO_TITULO;
  return intro
    .split(/\n\s*\n/)
    .reduce(
      (alto, parrafo) => alto + renglonesDe(parrafo) * ALTO_RENGLON_DE_INTRO + ENTRE_PARRAFOS,
      ALTO_TITULO + ENTRE_PARRAFOS,
    );
}

/** Lo que ya ocupan arriba de la siguiente hoja las cosas que no deben quedarse sin ella. */
export function altoPegadoArriba(secciones: readonly SeccionReporte[]): number {
  const ultima = secciones.findLastIndex((seccion) => seccion.tipo !== 'titulo');
  return secciones
    .slice(ultima + 1)
    .reduce(
      (alto, seccion) => alto + (seccion.tipo === 'titulo' ? altoDeTitulo(seccion) : 0),
      ultima < 0 ? ALTO_ENCABEZADO : 0,
    );
}

const LETRAS_POR_TITULO = 115;
const OTRO_RENGLON_DE_TITULO = 15;

const altoDeTituloDeHoja = (titulo: string): number =>
  titulo ? ALTO_TITULO_HOJA + OTRO_RENGLON_DE_TITULO * (Math.ceil(titulo.length / LETRAS_POR_TITULO) - 1) : 0;

/** Más chica cansa la vista: mejor que empiece en otra página. */
const ESCALA_MINIMA = 0.75;

export interface LugarEnPagina {
  escala: number;
  /** Ni encogida cabe con lo que ya va arriba: pegada a eso, se partiría a la mitad de un dibujo. */
  enOtraPagina: boolean;
}

/** Cuánto se encoge una hoja de ese alto para caber en su página con su título y, si se puede, lo que ya va arriba. */
export function lugarEnPagina(alto: number, arriba = 0, titulo = ''): LugarEnPagina {
  const escalaCon = (ocupado: number) =>
    Math.min(1, Math.floor(((ALTO_PAGINA - ocupado - altoDeTituloDeHoja(titulo)) / alto) * 100) / 100);
  const compartida = escalaCon(arriba);
  if (compartida >= ESCALA_MINIMA) return { escala: compartida, enOtraPagina: false };
  const sola = escalaCon(0);
  return sola >= ESCALA_MINIMA
    ? { escala: sola, enOtraPagina: arriba > 0 }
    : { escala: 1, enOtraPagina: false };
}
