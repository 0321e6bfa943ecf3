import type { TonoReporte } from '../tipos/reporte.ts';
import { esc } from './texto.ts';

/** Los colores del dinero. En papel el ámbar de la pantalla no se lee: aquí es más oscuro. */
export const COLOR: Readonly<Record<TonoReporte, string>> = {
  bueno: '#16A34A',
  pendiente: '#B45309',
  malo: '#DC2626',
  neutro: '#8A8F9C',
};

export const colorDe = (tono: unknown): string | undefined =>
  Object.hasOwn(COLOR, String(tono)) ? COLOR[tono as TonoReporte] : undefined;

/** La clase de una cifra con tono; el neutro se imprime con la tinta de siempre. */
export const claseTono = (tono: unknown): string =>
  colorDe(tono) && tono !== 'neutro' ? ` ${tono as TonoReporte}` : '';

/** Lleva la cuenta de los cuadros de una hoja, en el orden en que se imprimen. */
export interface Numeracion {
  cuadros: number;
}

interface ConNombre {
  titulo?: string;
  nota?: string;
}

function nombrar(numeracion: Numeracion, { titulo, nota }: ConNombre): string {
  numeracion.cuadros++;
  return (
    `<div class="panel-cab"><span class="panel-num">Cuadro ${numeracion.cuadros}</span>` +
    `<span class="panel-tit">${esc(titulo)}</span>${nota ? `<span class="panel-nota">${esc(nota)}</span>` : ''}</div>`
  );
}

export const panel = (numeracion: Numeracion, seccion: ConNombre, contenido: string): string =>
  `<section class="panel">${nombrar(numeracion, seccion)}<div class="panel-cuerpo">${contenido}</div></section>`;

/** El que sigue en otra página: el contenido pone el nombre donde se repita en cada una. */
export function* panelLargo(
  numeracion: Numeracion,
  seccion: ConNombre,
  contenido: (nombre: string) => Iterable<string>,
): Generator<string> {
  yield '<section class="panel" data-largo><div class="panel-cuerpo">';
  yield* contenido(nombrar(numeracion, seccion));
  yield '</div></section>';
}
