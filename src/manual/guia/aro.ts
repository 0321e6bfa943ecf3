import { estadoDeGuia, TIEMPOS_DE_GUIA } from '../../state/guia.ts';
import type { Rectangulo } from '../../tutoriales/motor/luces.ts';

/** `alInstante`: sin animar, porque lo señalado se movió y el aro va pegado a él. */
type OyenteDelAro = (rectangulo: Rectangulo, alInstante: boolean) => void;

const oyentes = new Set<OyenteDelAro>();
let actual: Rectangulo | null = null;
let seguido: Element | null = null;
let finDelVuelo = 0;
let cuadro = 0;

function rectanguloDe(elemento: Element): Rectangulo {
  const { left, top, width, height } = elemento.getBoundingClientRect();
  return { x: left, y: top, w: width, h: height };
}

function ponerAro(rectangulo: Rectangulo, alInstante: boolean): void {
  actual = rectangulo;
  for (const oyente of oyentes) oyente(rectangulo, alInstante);
}

export function seguirAro(oyente: OyenteDelAro): () => void {
  oyentes.add(oyente);
  if (actual) oyente(actual, true);
  return () => void oyentes.delete(oyente);
}

function volarAro(rectangulo: Rectangulo): void {
  finDelVuelo = performance.now() + TIEMPOS_DE_GUIA.vuelo;
  ponerAro(rectangulo, false);
}

/** Sale de ahí; mientras el guía camine, va con lo que señale. */
export function empezarAro(origen: Element | null): void {
  seguido = origen;
  actual = null;
  if (origen) ponerAro(rectanguloDe(origen), true);
  seguirElemento();
}

/** El aro vuela a ese elemento y se queda con él aunque la página se mueva. */
export function llevarAro(elemento: Element): void {
  seguido = elemento;
  volarAro(rectanguloDe(elemento));
}

/** Se cierra sobre lo que acaba de apretar. */
export function encogerAro(): void {
  seguido = null;
  if (!actual) return;
  const { x, y, w, h } = actual;
  volarAro({ x: x + w / 2, y: y + h / 2, w: 0, h: 0 });
}

function seguirElemento(): void {
  cancelAnimationFrame(cuadro);
  const { activo, saliendo } = estadoDeGuia();
  if (!activo) {
    seguido = null;
    actual = null;
    return;
  }
  if (seguido?.isConnected && !saliendo) {
    const rectangulo = rectanguloDe(seguido);
    if (!actual || seMovio(actual, rectangulo)) ponerAro(rectangulo, performance.now() >= finDelVuelo);
  }
  cuadro = requestAnimationFrame(seguirElemento);
}

const seMovio = (antes: Rectangulo, ahora: Rectangulo): boolean =>
  (['x', 'y', 'w', 'h'] as const).some((medida) => Math.abs(antes[medida] - ahora[medida]) > 0.5);
