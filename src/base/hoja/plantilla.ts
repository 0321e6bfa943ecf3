import type { DocumentoReporte, SeccionReporte } from '../tipos/reporte.ts';
import {
  banda,
  esLarga,
  pintarAnalisis,
  pintarCifras,
  pintarSVG,
  pintarTabla,
  pintarTexto,
  pintarTitulo,
  porQueVaVacia,
} from './cuadros.ts';
import { ESTILOS, ESTILOS_DE_PANTALLA } from './estilos.ts';
import { pintarGrafica } from './grafica.ts';
import { pintarLienzo } from './lienzo.ts';
import type { Numeracion } from './marco.ts';
import { esc, lista } from './texto.ts';

/** Nada de lo que llegue dibujado puede correr ni traer algo de fuera, aunque se cuele entre la limpieza. */
const POLITICA =
  "default-src 'none'; style-src 'unsafe-inline'; img-src data:; font-src data:; base-uri 'none'; form-action 'none'";

/**
 * La hoja de un reporte como página completa. La misma se imprime y se enseña antes de imprimir, así que
 * no pueden ser distintas.
 */
export function plantilla(documento: DocumentoReporte): string {
  const { tienda, rotulo, periodo, detallePeriodo, generado } = documento;
  const pildoras = [periodo, detallePeriodo, generado].filter(Boolean);
  return (
    `<!doctype html><html lang="es"><head><meta charset="utf-8">` +
    `<meta http-equiv="Content-Security-Policy" content="${POLITICA}">` +
    `<title>${esc(periodo || rotulo || 'Reporte')}</title><style>${ESTILOS}</style></head><body>` +
    `<header class="port"><div><div class="rotulo">${esc(rotulo || 'Reporte de operación')}</div><h1>${esc(tienda)}</h1></div>` +
    `<div class="pildoras">${pildoras.map((una) => `<span>${esc(una)}</span>`).join('')}</div></header>` +
    `${componer(lista(documento.secciones))}</body></html>`
  );
}

function componer(secciones: readonly SeccionReporte[]): string {
  const numeracion: Numeracion = { cuadros: 0 };
  const capitulos = porCapitulos(secciones);
  const ultimoConDatos = capitulos.findLastIndex((capitulo) => !capitulo.every(porQueVaVacia));
  return capitulos
    .map((capitulo, i) => {
      const nombre = capitulo[0]!.grupo;
      if (!nombre) return pintarCuadros(numeracion, capitulo);
      const cuadros = capitulo.every(porQueVaVacia)
        ? `<p class="nada">${capitulo.map((seccion) => `<span>${esc(porQueVaVacia(seccion))}</span>`).join('')}</p>`
        : pintarCuadros(numeracion, capitulo);
      return banda(nombre, i > ultimoConDatos) + cuadros;
    })
    .join('');
}

/** El que vuelve después de otro empieza otra vez. */
function porCapitulos(secciones: readonly SeccionReporte[]): SeccionReporte[][] {
  const capitulos: SeccionReporte[][] = [];
  let actual: string | null = null;
  for (const seccion of secciones) {
    const suyo = seccion.grupo ?? null;
    if (capitulos.length === 0 || suyo !== actual) capitulos.push([]);
    capitulos.at(-1)!.push(seccion);
    actual = suyo;
  }
  return capitulos;
}

function pintarCuadros(numeracion: Numeracion, secciones: readonly SeccionReporte[]): string {
  const piezas: string[] = [];
  /** Cuadros de medio ancho que esperan compañero de renglón. */
  let medias: string[] = [];
  const soltarMedias = () => {
    if (medias.length) piezas.push(`<div class="par">${medias.join('')}</div>`);
    medias = [];
  };
  for (const seccion of secciones) {
    const pintada = pintar(numeracion, seccion);
    if (vaDeMedioAncho(seccion)) {
      medias.push(pintada);
      if (medias.length === 2) soltarMedias();
    } else {
      soltarMedias();
      piezas.push(pintada);
    }
  }
  soltarMedias();
  return piezas.join('');
}

const vaDeMedioAncho = (seccion: SeccionReporte): boolean =>
  seccion.tipo === 'tabla'
    ? porQueVaVacia(seccion) !== '' || (seccion.ancho === 'medio' && !esLarga(seccion))
    : seccion.ancho === 'medio';

function pintar(numeracion: Numeracion, seccion: SeccionReporte): string {
  switch (seccion.tipo) {
    case 'tabla':
      return pintarTabla(numeracion, seccion);
    case 'grafica':
      return pintarGrafica(numeracion, seccion);
    case 'analisis':
      return pintarAnalisis(numeracion, seccion);
    case 'svg':
      return pintarSVG(numeracion, seccion);
    case 'texto':
      return pintarTexto(numeracion, seccion);
    case 'titulo':
      return pintarTitulo(seccion);
    case 'lienzo':
      return pintarLienzo(numeracion, seccion);
    default:
      return pintarCifras(numeracion, seccion);
  }
}

export const vistaPrevia = (documento: DocumentoReporte): string =>
  plantilla(documento).replace('</head>', `<style>${ESTILOS_DE_PANTALLA}</style></head>`);

/** El pie de cada hoja impresa, que no hereda los estilos de la página: de quién es y qué lugar ocupa. */
export const pieDePagina = (tienda: unknown): string =>
  `<div style="display:flex;justify-content:space-between;width:100%;padding:0 13mm;font:7pt Inter,'Segoe UI',sans-serif;color:#9CA0AD;-webkit-print-color-adjust:exact">` +
  `<span>${esc(tienda || 'Tarvi')} · reporte generado en la tienda</span>` +
  `<span>Página <span class="pageNumber"></span> de <span class="totalPages"></span></span></div>`;
