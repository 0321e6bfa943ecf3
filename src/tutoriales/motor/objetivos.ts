import { normalizarTexto } from '../../base/texto.ts';
import { hayDeTipo } from '../../state/tutorial/ejemplos.ts';
import type { Buscado, ObjetivoDeTutorial } from '../pasos/tipos.ts';
import { esperarDeVerdad, modoRapido } from './ritmo.ts';

/** Encuentra en la pantalla lo que un paso nombra. */

export const ESPERA_MS = 2600;
/** Leer lo que dice cada botón cuesta: no se hace en cada cuadro. */
const ENTRE_MIRADAS_MS = 50;

/** Una ventana, o una página, que ya se está yendo sigue un momento en el documento. */
const SE_VA = '.scrim[inert], .page[data-se-va]';

export const ventanasAbiertas = (): HTMLElement[] => [
  ...document.querySelectorAll<HTMLElement>('.scrim:not([inert])'),
];

export const esVisible = (elemento: Element): boolean =>
  elemento.isConnected &&
  elemento.getClientRects().length > 0 &&
  getComputedStyle(elemento).visibility !== 'hidden';

/** Solo lo que se ve: un texto escondido no le dice nada a nadie. */
export const loQueDice = (elemento: HTMLElement): string =>
  // biome-ignore lint/performance/useDomNodeTextContent: por eso mismo
  normalizarTexto(elemento.innerText ?? elemento.textContent ?? '');

export const textoDeElemento = (elemento: HTMLElement): string => {
  const nombres = ['aria-label', 'placeholder', 'title'].map((atributo) => elemento.getAttribute(atributo));
  return [loQueDice(elemento), ...nombres.map((nombre) => normalizarTexto(nombre ?? ''))]
    .filter(Boolean)
    .join(' ');
};

/** Lo que dice un botón; si es puro icono, su nombre. */
export const rotuloDe = (elemento: HTMLElement): string =>
  loQueDice(elemento) || normalizarTexto(elemento.getAttribute('aria-label') ?? '');

export const esBuscado = (objetivo: ObjetivoDeTutorial): objetivo is Buscado =>
  typeof objetivo === 'object' && 'sel' in objetivo;

function seCumple(condicion: Exclude<ObjetivoDeTutorial, string | Buscado>): boolean {
  if ('hay' in condicion) return hayDeTipo(condicion.hay);
  if ('nohay' in condicion) return !hayDeTipo(condicion.nohay);
  if ('sin' in condicion) return resolverObjetivo(condicion.sin).length === 0;
  return condicion.every((parte) => resolverObjetivo(parte).length > 0);
}

/** Lo que hay en este momento. Una condición que se cumple contesta con la página. */
export function resolverObjetivo(objetivo: ObjetivoDeTutorial | null | undefined): HTMLElement[] {
  if (!objetivo) return [];
  if (typeof objetivo === 'string') return resolverObjetivo({ sel: objetivo });
  if (!esBuscado(objetivo)) return seCumple(objetivo) ? [document.body] : [];

  const { sel, texto, n, todos, dentro, fuera } = objetivo;
  const raiz: ParentNode | undefined = dentro === undefined ? document : resolverObjetivo(dentro)[0];
  if (!raiz) return [];
  // Los botones del tutorial no son de la tienda, menos cuando habla de sí mismo.
  const ajeno = sel.includes('tut-') ? SE_VA : `${SE_VA}, .tut-capa`;
  let candidatos = [...raiz.querySelectorAll<HTMLElement>(sel)].filter(
    (elemento) => esVisible(elemento) && !elemento.closest(ajeno),
  );
  if (dentro === undefined && !fuera) {
    const ventana = ventanasAbiertas().at(-1);
    const suyos = candidatos.filter((elemento) => ventana?.contains(elemento));
    if (suyos.length > 0) candidatos = suyos;
  }
  if (texto !== undefined) candidatos = losQueDicen(candidatos, normalizarTexto(texto));
  if (todos) return candidatos;
  return candidatos.slice(n ?? 0, (n ?? 0) + 1);
}

function losQueDicen(candidatos: HTMLElement[], texto: string): HTMLElement[] {
  const exactos = candidatos.filter((elemento) => loQueDice(elemento) === texto);
  return exactos.length > 0
    ? exactos
    : candidatos.filter((elemento) => textoDeElemento(elemento).includes(texto));
}

/** Espera a que aparezca; sin él, una lista vacía. Deja de esperar si el tutorial terminó. */
export async function esperarObjetivo(
  objetivo: ObjetivoDeTutorial,
  ms = ESPERA_MS,
  vivo: () => boolean = () => true,
): Promise<HTMLElement[]> {
  const limite = performance.now() + (modoRapido() ? Math.max(ms, ESPERA_MS) : ms);
  for (;;) {
    const encontrados = resolverObjetivo(objetivo);
    if (encontrados.length > 0 || !vivo() || performance.now() >= limite) return encontrados;
    await esperarDeVerdad(ENTRE_MIRADAS_MS);
  }
}

export function describirObjetivo(objetivo: ObjetivoDeTutorial): string {
  if (typeof objetivo === 'string') return objetivo;
  if (!esBuscado(objetivo)) return JSON.stringify(objetivo);
  const { sel, texto, n } = objetivo;
  return [sel, texto !== undefined && `«${texto}»`, n !== undefined && `#${n}`].filter(Boolean).join(' ');
}
