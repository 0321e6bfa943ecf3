import type { DocumentoReporte, ReportePorPasos, SeccionReporte } from '../tipos/reporte.ts';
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
  trozosDeTabla,
} from './cuadros.ts';
import { ESTILOS, ESTILOS_DE_PANTALLA, LETRAS } from './estilos.ts';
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
export const plantilla = (documento: DocumentoReporte): string => {
  const capitulos = [...porCapitulos(lista(documento.secciones))];
  const ultimoConDatos = capitulos.findLastIndex((capitulo) => !capitulo?.every(porQueVaVacia));
  return [...pintarHoja(documento, capitulos, { ultimoConDatos })].join('');
};

/** La que se ve en pantalla, en trozos y según se va armando: un mes de una tienda grande son miles de renglones. */
export const vistaPrevia = (reporte: ReportePorPasos): Generator<string> =>
  pintarHoja(reporte, porCapitulos(reporte.secciones), { enPantalla: true });

interface ComoSale {
  enPantalla?: boolean;
  /** De ahí en adelante ningún capítulo empieza una página. */
  ultimoConDatos?: number;
}

type Capitulo = SeccionReporte[];

function* pintarHoja(
  { tienda, rotulo, periodo, detallePeriodo, generado }: ReportePorPasos,
  capitulos: Iterable<Capitulo | undefined>,
  { enPantalla = false, ultimoConDatos = Number.POSITIVE_INFINITY }: ComoSale,
): Generator<string> {
  const pildoras = [periodo, detallePeriodo, generado].filter(Boolean);
  yield `<!doctype html><html lang="es"><head><meta charset="utf-8">` +
    `<meta http-equiv="Content-Security-Policy" content="${POLITICA}">` +
    `<title>${esc(periodo || rotulo || 'Reporte')}</title>`;
  // Son lo que más pesa de la hoja: en un trozo con lo demás, detendrían a quien la escribe en pantalla.
  for (const letra of LETRAS) yield `<style>${letra}</style>`;
  yield `<style>${ESTILOS}${enPantalla ? ESTILOS_DE_PANTALLA : ''}</style></head><body>` +
    `<header class="port"><div><div class="rotulo">${esc(rotulo || 'Reporte de operación')}</div><h1>${esc(tienda)}</h1></div>` +
    `<div class="pildoras">${pildoras.map((una) => `<span>${esc(una)}</span>`).join('')}</div></header>`;

  const numeracion: Numeracion = { cuadros: 0 };
  let cuantos = 0;
  for (const capitulo of capitulos) {
    if (!capitulo) {
      yield '';
      continue;
    }
    const nombre = capitulo[0]!.grupo;
    if (nombre) yield banda(nombre, cuantos > ultimoConDatos);
    cuantos++;
    if (nombre && capitulo.every(porQueVaVacia))
      yield `<p class="nada">${capitulo.map((seccion) => `<span>${esc(porQueVaVacia(seccion))}</span>`).join('')}</p>`;
    else yield* pintarCuadros(numeracion, capitulo);
  }
  yield '</body></html>';
}

/** El que vuelve después de otro empieza otra vez. */
function* porCapitulos(secciones: Iterable<SeccionReporte | undefined>): Generator<Capitulo | undefined> {
  let actual: Capitulo = [];
  for (const seccion of secciones) {
    if (!seccion) {
      yield undefined;
      continue;
    }
    if (actual[0] && (actual[0].grupo ?? null) !== (seccion.grupo ?? null)) {
      yield actual;
      actual = [];
    }
    actual.push(seccion);
  }
  if (actual.length > 0) yield actual;
}

function* pintarCuadros(numeracion: Numeracion, secciones: readonly SeccionReporte[]): Generator<string> {
  /** Cuadros de medio ancho que esperan compañero de renglón. */
  let medias: string[] = [];
  const soltarMedias = () => {
    const juntas = medias.length ? `<div class="par">${medias.join('')}</div>` : '';
    medias = [];
    return juntas;
  };
  for (const seccion of secciones) {
    if (vaDeMedioAncho(seccion)) {
      medias.push(pintar(numeracion, seccion));
      if (medias.length === 2) yield soltarMedias();
    } else {
      yield soltarMedias();
      if (seccion.tipo === 'tabla') yield* trozosDeTabla(numeracion, seccion);
      else yield pintar(numeracion, seccion);
    }
  }
  yield soltarMedias();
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

/**
 * El pie de cada hoja impresa, como estilo: de quién es y qué lugar ocupa. Como página aparte, el navegador la
 * abriría y la correría una vez por hoja.
 */
export const pieDePagina = (tienda: unknown): string => {
  const letra = 'font:7pt Inter,"Segoe UI",sans-serif;color:#9CA0AD';
  return (
    `@page{@bottom-left{content:${comoCadena(`${tienda || 'Tarvi'} · reporte generado en la tienda`)};${letra}}` +
    `@bottom-right{content:"Página " counter(page) " de " counter(pages);white-space:nowrap;${letra}}}`
  );
};

/** El texto de un estilo, donde nada de lo que traiga puede cerrarlo. */
const comoCadena = (texto: string): string =>
  `"${texto.replace(/[^\p{L}\p{N} ]/gu, (signo) => `\\${signo.codePointAt(0)!.toString(16)} `)}"`;
