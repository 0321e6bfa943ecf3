/*
 * Lays out a page whose elements carry their own position and size, turning each one into a box
 * with left, top, width and height in pixels. The page settles its scale first, because the usable
 * width that limits those boxes comes from it. Each element is then painted according to its
 * class, with a fallback sentence for a chart, table or set of figures that has nothing to show.
 * Nested sections go to the same painters as ordinary ones and receive the shared numbering, so
 * panels keep one running count across the whole document.
 */
import type {
  ElementoCifras,
  ElementoGrafica,
  ElementoHoja,
  ElementoSecciones,
  ElementoTabla,
  ElementoTexto,
  SeccionLienzo,
} from '../tipos/reporte.ts';
import { acomodarCifras, acomodarTabla } from './acomodo.ts';
import { pintarCifras, pintarSVG, pintarTabla, pintarTexto } from './cuadros.ts';
import type { Numeracion } from './marco.ts';
import { ANCHO_HOJA, ANCHO_PARA_DOS } from './medidas.ts';
import { limpiarSVG } from './svg.ts';
import { esc, lista, px } from './texto.ts';
import { muestraDeTrazo } from './trazos.ts';

const ALTO = 4000;
const ALINEAR: readonly unknown[] = ['left', 'center', 'right', 'justify'];
/** Solo un color escrito como tal: nada que cierre el estilo o traiga algo de fuera. */
const COLOR_SEGURO = /^(rgb|rgba|hsl|#)[\d\w(),.\s%#]*$/;

/** Más chica ya no se lee. */
const ESCALA_MINIMA = 0.5;

/** Una hoja del taller: sus elementos van donde la dueña los acomodó. */
export function pintarLienzo(numeracion: Numeracion, seccion: SeccionLienzo): string {
  // A missing, zero or unreadable scale counts as 1, and anything else is held between 0.5 and 1:
  // the page can shrink but not grow.
  const escala = Math.min(1, Math.max(ESCALA_MINIMA, Number(seccion.escala) || 1));
  // Un pixel de más y la orilla derecha queda fuera de la hoja.
  const ancho = Math.floor(ANCHO_HOJA / escala);
  // The zoom shrinks the widened canvas back to the paper: at 0.95 the width is 757, which prints
  // as about 719 of the 720 available.
  const encogida = escala < 1 ? `width:${ancho}px;zoom:${escala};` : '';
  const elementos = lista(seccion.elementos).map((elemento) => {
    const contenido = pintarElemento(numeracion, elemento);
    // Null means an unknown class, which leaves no box; an element that is merely empty still gets
    // one.
    if (contenido === null) return '';
    const { x, y, w, h, clase } = elemento;
    // The width is limited to what remains to the right of x: on a canvas of 720, a box at 700 can
    // measure 20 at most.
    const recuadro = `left:${px(x, ancho)}px;top:${px(y, ALTO)}px;width:${px(w, ancho - px(x, ancho))}px;height:${px(h, ALTO)}px`;
    const angosto = Number(w) < ANCHO_PARA_DOS ? ' data-angosto' : '';
    return `<div class="el el-${esc(clase)}"${angosto} style="${recuadro}">${contenido}</div>`;
  });
  return (
    `<div class="lienzo-sec"${seccion.saltoAntes ? ' style="break-before:page"' : ''}>` +
    `${seccion.titulo ? `<h3 class="lienzo-tit">${esc(seccion.titulo)}</h3>` : ''}` +
    `<div class="lienzo" style="${encogida}height:${px(seccion.alto, ALTO)}px">${elementos.join('')}</div></div>`
  );
}

/**
 * The title is added here for each class except secciones, which leaves naming to the panels
 * inside it.
 */
function pintarElemento(numeracion: Numeracion, elemento: ElementoHoja): string | null {
  const titulo = elemento.titulo ? `<div class="el-tit">${esc(elemento.titulo)}</div>` : '';
  switch (elemento.clase) {
    case 'grafica':
      return titulo + grafica(elemento);
    case 'tabla':
      return titulo + tabla(elemento);
    case 'cifras':
      return titulo + cifras(elemento);
    case 'texto':
      return titulo + texto(elemento);
    case 'secciones':
      return secciones(numeracion, elemento);
    default:
      return null;
  }
}

/**
 * The title takes 20 pixels from the box. The result can fall below zero in a very low box, so
 * whoever divides it needs a floor of its own.
 */
const altoUtil = ({ h, titulo }: ElementoHoja): number => (Number(h) || 0) - (titulo ? 20 : 0);

const vacio = (propio: string | undefined, deSiempre: string) =>
  `<p class="el-vacio">${esc(propio || deSiempre)}</p>`;
const nota = (propia: string | undefined) => (propia ? `<p class="el-nota">${esc(propia)}</p>` : '');

function grafica(elemento: ElementoGrafica): string {
  const dibujo = limpiarSVG(elemento.svg);
  const entradas = lista(elemento.leyenda).map(({ color, nombre, trazo }) => {
    // The color ends up inside a style attribute, so whatever does not match the pattern turns
    // grey, including plain names such as red.
    const suyo = COLOR_SEGURO.test(String(color)) ? color : '#888';
    // Compared with undefined because 0 is a valid stroke number and must draw its own sample.
    const muestra =
      trazo === undefined ? `<i style="background-color:${suyo}"></i>` : muestraDeTrazo(px(trazo), suyo);
    return `<span>${muestra}${esc(nombre)}</span>`;
  });
  return (
    (dibujo ? `<div class="el-dibujo">${dibujo}</div>` : vacio(elemento.vacio, 'Sin datos.')) +
    (entradas.length ? `<div class="el-leyenda">${entradas.join('')}</div>` : '') +
    nota(elemento.nota)
  );
}

function tabla(elemento: ElementoTabla): string {
  const filas = lista(elemento.filas);
  if (filas.length === 0) return vacio(elemento.vacio, 'Nada que listar.');
  // The first column holds names; the ones after it are aligned as numbers, in the heading and the
  // total too.
  const renglon = (celdas: readonly unknown[], etiqueta: 'th' | 'td') => {
    const pintadas = lista(celdas).map(
      (celda, i) =>
        `<${etiqueta}${i > 0 ? ' class="der num"' : ''}>${etiqueta === 'th' ? `<span>${esc(celda)}</span>` : esc(celda)}</${etiqueta}>`,
    );
    return `<tr>${pintadas.join('')}</tr>`;
  };
  const { anchos, letra } = acomodarTabla(elemento, Number(elemento.w) || 0);
  const columnas = anchos.map((ancho) => `<col style="width:${ancho}">`).join('');
  return (
    `<table style="--letra:${letra}"><colgroup>${columnas}</colgroup><thead>${renglon(elemento.columnas, 'th')}</thead><tbody>${filas.map((fila) => renglon(fila, 'td')).join('')}</tbody>` +
    `${elemento.total ? `<tfoot>${renglon(elemento.total, 'td')}</tfoot>` : ''}</table>${nota(elemento.nota)}`
  );
}

function cifras(elemento: ElementoCifras): string {
  const items = lista(elemento.items);
  if (items.length === 0) return vacio(elemento.vacio, 'Sin datos.');
  const pintados = items.map(
    ({ etiqueta, valor }) => `<div><span>${esc(etiqueta)}</span><b class="num">${esc(valor)}</b></div>`,
  );
  const { columnas, letra } = acomodarCifras(
    items.map(({ valor }) => valor),
    Number(elemento.w) || 0,
    altoUtil(elemento),
  );
  return `<div class="el-cifras-fila" style="grid-template-columns:repeat(${columnas},1fr);font-size:${letra}px">${pintados.join('')}</div>`;
}

const INTERLINEA = 1.45;

/** Cuántos renglones caben enteros. Lo que no cabe termina en puntos suspensivos, no a media letra. */
const renglonesDeTexto = (elemento: ElementoTexto, tam: number): number =>
  Math.max(1, Math.floor(altoUtil(elemento) / (tam * INTERLINEA)));

/**
 * A size of zero, below zero or unreadable becomes 12, and 60 is the ceiling. The line count
 * follows from it: a height of 100 at size 12 gives 100 / 17.4, so 5 whole lines.
 */
function texto(elemento: ElementoTexto): string {
  const { negrita, alinear, color } = elemento;
  // Sin redondear: la que se ajustó a su cuadro ya no cabría.
  const tam = Math.min(60, Math.max(0, Number(elemento.tam) || 0)) || 12;
  const tinta = color === 'suave' ? '#5B6070' : color === 'acento' ? '#3C46A8' : '#16181F';
  // Only values from the list reach the style; anything else is aligned left.
  const lado = ALINEAR.includes(alinear) ? alinear : 'left';
  // Los huecos flotan antes del texto para que sus renglones los rodeen.
  const huecos = lista(elemento.huecos).map(
    (hueco) =>
      `<span style="float:${hueco.lado === 'right' ? 'right' : 'left'};width:${px(hueco.w)}px;height:${px(hueco.h, ALTO)}px"></span>`,
  );
  return (
    `<div class="el-parrafos" style="font-size:${tam}px;-webkit-line-clamp:${renglonesDeTexto(elemento, tam)};font-weight:${negrita ? 600 : 400};text-align:${lado};color:${tinta}">` +
    `${huecos.join('')}<p>${esc(elemento.texto)}</p></div>`
  );
}

function secciones(numeracion: Numeracion, elemento: ElementoSecciones): string {
  return lista(elemento.secciones)
    .map((seccion) => {
      // The kinds are told apart one by one, and whatever is not a table, drawing or text is
      // painted as figures.
      if (seccion.tipo === 'tabla') return pintarTabla(numeracion, seccion);
      if (seccion.tipo === 'svg') return pintarSVG(numeracion, seccion);
      if (seccion.tipo === 'texto') return pintarTexto(numeracion, seccion);
      return pintarCifras(numeracion, seccion);
    })
    .join('');
}
