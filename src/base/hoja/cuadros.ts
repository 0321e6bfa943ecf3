import { OCULTO } from '../formatos.ts';
import type {
  CeldaTabla,
  DeltaCifra,
  FilaCifra,
  SeccionAnalisis,
  SeccionCifras,
  SeccionReporte,
  SeccionSvg,
  SeccionTabla,
  SeccionTexto,
  SeccionTitulo,
} from '../tipos/reporte.ts';
import { claseTono, colorDe, type Numeracion, panel, panelLargo } from './marco.ts';
import { limpiarSVG } from './svg.ts';
import { esc, frase, lista, parrafos, parrafosDe } from './texto.ts';

const FLECHA: Readonly<Record<DeltaCifra['dir'], string>> = { mas: '▲', menos: '▼', igual: '=' };
const TITULARES = 4;
/** Con más renglones, una tabla puede partirse entre hojas, y en medio ancho no se lee. */
const TABLA_LARGA = 14;
/** Los últimos renglones, que no se separan entre ellos ni del total. */
const JUNTOS = 3;
/** Los que se pintan de una vez. */
const POR_PARTE = 40;

export function pintarCifras(numeracion: Numeracion, seccion: SeccionCifras): string {
  const filas = lista(seccion.filas);
  const titulares = filas.filter((fila) => fila.destacado).slice(0, TITULARES);
  const renglones = filas.filter((fila) => !fila.destacado).map(pintarFila);
  const franja = titulares.length
    ? `<div class="titulares">${titulares.map(pintarTitular).join('')}</div>`
    : '';
  return panel(numeracion, seccion, franja + renglones.join(''));
}

function pintarTitular({ etiqueta, valor, delta, nota, tono }: FilaCifra): string {
  const pie = delta
    ? `<small><b>${FLECHA[delta.dir] ?? ''} ${esc(delta.cuanto)}</b> ${esc(delta.texto)}</small>`
    : nota
      ? `<small>${esc(nota)}</small>`
      : '';
  return `<div class="titular"><span>${esc(etiqueta)}</span><strong class="num${claseTono(tono)}">${esc(valor)}</strong>${pie}</div>`;
}

function pintarFila({ etiqueta, valor, nota, tono, fuerte }: FilaCifra): string {
  const apoyo = nota ? `<small>${esc(nota)}</small>` : '';
  return `<div class="fila${fuerte ? ' fuerte' : ''}"><span>${esc(etiqueta)}${apoyo}</span><b class="num${claseTono(tono)}">${esc(valor)}</b></div>`;
}

/** El ancho de las columnas no depende de lo que traigan: dos tablas seguidas quedan parejas. */
function anchos(cuantas: number, propios: readonly number[]): string {
  if (cuantas === 0) return '';
  const primera = cuantas <= 2 ? 62 : cuantas === 3 ? 48 : 40;
  const otra = (100 - primera) / (cuantas - 1);
  const columna = (_: unknown, i: number) =>
    `<col style="width:${(Number(propios[i]) || (i === 0 ? primera : otra)).toFixed(2)}%">`;
  return `<colgroup>${Array.from({ length: cuantas }, columna).join('')}</colgroup>`;
}

function celda(valor: CeldaTabla): string {
  if (typeof valor !== 'object' || valor === null || Array.isArray(valor)) return esc(valor);
  const { v, barra } = valor;
  if (typeof barra !== 'number' || !Number.isFinite(barra)) return esc(v);
  const ancho = (Math.min(1, Math.max(0, barra)) * 100).toFixed(1);
  return `${esc(v)}<span class="mb"><i style="width:${ancho}%"></i></span>`;
}

export const esLarga = ({ filas }: SeccionTabla): boolean => lista(filas).length > TABLA_LARGA;

/** Sin nada que listar, una tabla trae un solo renglón con la frase que lo dice. Si trae datos, es vacío. */
export function porQueVaVacia(seccion: SeccionReporte): string {
  if (seccion.tipo !== 'tabla') return '';
  const [renglon, otro] = lista(seccion.filas);
  const [frase, ...demas] = lista(renglon);
  const esFrase = !otro && demas.length > 0 && demas.every((celda) => celda === '');
  return esFrase && typeof frase === 'string' && frase !== OCULTO ? frase : '';
}

export const pintarTabla = (numeracion: Numeracion, seccion: SeccionTabla): string =>
  [...trozosDeTabla(numeracion, seccion)].join('');

/**
 * La tabla en trozos, para quien no puede detenerse a pintar miles de renglones. Una larga se ve como una sola y son
 * varias, metidas en otra que repite los títulos en cada hoja: el navegador acomoda una tabla entera por cada hoja que
 * ocupa, y en pantalla dibuja nada más las que están a la vista.
 */
export function* trozosDeTabla(numeracion: Numeracion, seccion: SeccionTabla): Generator<string> {
  const columnas = lista(seccion.columnas);
  const filas = lista(seccion.filas);
  const clases = columnas.map((_, i) => (lista(seccion.alinear)[i] === 'der' ? ' class="der num"' : ''));
  const color = colorDe(seccion.tono);
  const conTono = new Set(color ? lista(seccion.tonoEn) : []);

  const deLadoALado = ` colspan="${columnas.length}"`;
  const frase = porQueVaVacia(seccion);
  const titulos = frase
    ? ''
    : `<tr>${columnas.map((columna, i) => `<th${clases[i]}>${esc(columna)}</th>`).join('')}</tr>`;
  const renglon = (celdas: readonly CeldaTabla[], clase: string, conColor = false) =>
    `<tr${clase}>${lista(celdas)
      .map((valor, i) => {
        const estilo = conColor && conTono.has(i) ? ` style="color:${color}"` : '';
        return `<td${clases[i] ?? ''}${estilo}>${celda(valor)}</td>`;
      })
      .join('')}</tr>`;
  const renglones = (desde: number, hasta: number) =>
    filas
      .slice(desde, hasta)
      .map((fila, i) => renglon(fila, (desde + i) % 2 ? ' class="franja"' : '', true))
      .join('');

  const abrir = `<table>${anchos(columnas.length, lista(seccion.anchos))}`;
  const final = Math.max(0, filas.length - JUNTOS);
  const pie = seccion.total ? renglon(seccion.total, ' class="total"') : '';
  const cuerpoFinal = `<tbody class="final"${pie && ' data-total'}>${
    frase ? `<tr><td${deLadoALado}>${esc(frase)}</td></tr>` : renglones(final, filas.length)
  }${pie}</tbody>`;
  if (!esLarga(seccion)) {
    const cuerpo = final > 0 ? `<tbody>${renglones(0, final)}</tbody>` : '';
    yield panel(numeracion, seccion, `${abrir}<thead>${titulos}</thead>${cuerpo}${cuerpoFinal}</table>`);
    return;
  }
  const parte = (cuerpo: string, cuantos: number) =>
    `<div class="parte" style="--renglones:${cuantos}">${abrir}${cuerpo}</table></div>`;
  yield* panelLargo(numeracion, seccion, function* (nombre) {
    yield `${abrir}<thead><tr><th${deLadoALado} class="nombre">${nombre}</th></tr>${titulos}</thead>` +
      `<tbody><tr class="partes"><td${deLadoALado}>`;
    for (let i = 0; i < final; i += POR_PARTE) {
      const hasta = Math.min(i + POR_PARTE, final);
      yield parte(`<tbody>${renglones(i, hasta)}</tbody>`, hasta - i);
    }
    yield `${parte(cuerpoFinal, JUNTOS)}</td></tr></tbody></table>`;
  });
}

const TAG = new Map([
  ['hallazgo', 'Lo que veo'],
  ['riesgo', 'Ojo con esto'],
  ['accion', 'Qué conviene hacer'],
]);
const SIN_LECTURA = 'No se pudo redactar la lectura de este periodo. Las cifras del reporte están completas.';
/** Separa lo que contó el sistema de lo que escribió el asistente. */
const FIRMA =
  'Redactado por el asistente de Tarvi a partir de las cifras de este mismo reporte. Las cifras son del sistema; la interpretación, del asistente.';

export function pintarAnalisis(numeracion: Numeracion, seccion: SeccionAnalisis): string {
  const notas = lista(seccion.bloques).flatMap((bloque) => {
    const texto = frase(bloque?.texto);
    if (!texto) return [];
    const clase = TAG.has(bloque.clase) ? bloque.clase : 'hallazgo';
    const titulo = frase(bloque.titulo);
    const entrada = titulo ? `<b>${esc(titulo)}</b> — ` : '';
    return `<div class="nota-b" data-clase="${clase}"><span>${TAG.get(clase)}</span><p>${entrada}${esc(texto)}</p></div>`;
  });
  const panorama = frase(seccion.panorama);
  if (!panorama && notas.length === 0)
    return panel(numeracion, seccion, `<p class="sinDatos">${esc(seccion.motivo || SIN_LECTURA)}</p>`);
  return panel(
    numeracion,
    seccion,
    (panorama ? `<p class="panorama">${esc(panorama)}</p>` : '') +
      (notas.length ? `<div class="notas">${notas.join('')}</div>` : '') +
      `<p class="firma">${FIRMA}</p>`,
  );
}

export function pintarSVG(numeracion: Numeracion, seccion: SeccionSvg): string {
  const dibujo = limpiarSVG(seccion.svg);
  const cuerpo = dibujo
    ? `<div class="pieza">${dibujo}</div>`
    : `<p class="pieza-vacia">${esc(seccion.vacio || 'Sin datos que dibujar en este periodo.')}</p>`;
  return panel(
    numeracion,
    seccion,
    cuerpo + (seccion.pie ? `<p class="pieza-pie">${esc(seccion.pie)}</p>` : ''),
  );
}

export function pintarTexto(numeracion: Numeracion, seccion: SeccionTexto): string {
  const texto = Array.isArray(seccion.parrafos) ? parrafosDe(seccion.parrafos) : parrafos(seccion.texto);
  return panel(numeracion, seccion, `<div class="texto">${texto || '<p></p>'}</div>`);
}

/** Si de ahí al final ya no hay nada que contar, no empieza una página. */
export const banda = (texto: unknown, yaNoHayDatos = false): string =>
  `<div class="banda"${yaNoHayDatos ? ' data-sin-datos' : ''}><h2>${esc(texto)}</h2></div>`;

/** El título de una carpeta del taller: sin cuadro ni número. */
export function pintarTitulo({ nivel, texto, intro }: SeccionTitulo): string {
  const cual = Math.min(4, Math.max(1, Number(nivel) || 1));
  const entrada = parrafos(intro);
  return (
    `<div class="titulo-sec">${cual === 1 ? banda(texto) : `<h3 class="sub-t" data-nivel="${cual}">${esc(texto)}</h3>`}` +
    `${entrada ? `<div class="intro">${entrada}</div>` : ''}</div>`
  );
}
