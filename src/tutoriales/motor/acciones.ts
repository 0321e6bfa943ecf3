/*
 * Carries out one tutorial action at a time on the real page: it navigates, presses, types, sends
 * keys, closes windows or highlights. `hacerAccion` chooses the helper, and the helpers that act
 * on a target wait for it, light it up, pause and then act. After waits they ask `vivo` again,
 * since the tutorial may have been stopped meanwhile. Something that cannot be found is noted with
 * `anotarFalla` and the tutorial goes on. Pauses after a press are measured from the press, so a
 * slow screen uses up part of them.
 */
import { normalizarTexto } from '../../base/texto.ts';
import type { IdSeccion } from '../../reglas/configuracion/secciones.ts';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import { nombreRealDe, ponerEjemplo } from '../../state/tutorial/ejemplos.ts';
import { estadoTutorial, forzarMenu, ponerEstadoTutorial } from '../../state/tutorial/tutorial.ts';
import { type CampoDeTexto, esCampoDeTexto, ponerValorNativo } from '../../ui/componentes/comunes/campos.ts';
import { paginaALaVista } from '../../ui/componentes/comunes/paginaALaVista.ts';
import type { AccionDeClic, AccionDeTutorial, ObjetivoDeTutorial, ValorTecleado } from '../pasos/tipos.ts';
import { resaltarSerie, soltarResaltado } from './graficas.ts';
import { alumbradoDesde, alumbrar, apagarLuces, ponerLuz, traerALaVista } from './luces.ts';
import {
  describirObjetivo,
  ESPERA_MS,
  esperarObjetivo,
  esVisible,
  loQueDice,
  resolverObjetivo,
  rotuloDe,
  ventanasAbiertas,
} from './objetivos.ts';
import { anotarFalla, esperarDeVerdad, esperarMs } from './ritmo.ts';

/** La mano del tutorial: hace una acción sobre la pantalla de verdad, como la haría una persona. */

export type Vivo = () => boolean;

/** Dentro de una ventana, un botón que empieza así guardaría algo. */
const VERBOS_QUE_GUARDAN = [
  ...['guardar', 'cobrar', 'confirmar', 'autorizar', 'pagar', 'eliminar', 'borrar', 'revertir', 'restaurar'],
  ...['aplicar', 'registrar', 'crear', 'dar de baja', 'apartar', 'enviar', 'aceptar', 'cerrar caja'],
  ...['hacer corte', 'abrir caja', 'contratar', 'cambiar', 'quitar', 'perdonar'],
];
const GUARDA_ALGO = new RegExp(`^(${VERBOS_QUE_GUARDAN.join('|')})\\b`);

/** Lo que una pantalla tarda en abrir la ventana que se le pidió, aunque haya prisa. */
const SE_ABRE_MS = 140;

/** Una sección llega cuando la anterior termina de irse, y luego se acomoda. */
const SE_LLEGA_MS = 850;

const CERRAR = '[aria-label="Cerrar"]';

/**
 * A `foco` that comes with `clic` or `escribe` is not a plain highlight; it has to fall through to
 * the branches that press or type.
 */
const soloAlumbra = (accion: AccionDeTutorial): accion is { foco: ObjetivoDeTutorial | null } =>
  'foco' in accion && !('clic' in accion) && !('escribe' in accion);

/**
 * `vivo` is asked on both sides of the pause because a stop also ends the pause, and then nothing
 * must be done. In the chain, `clic` with `hasta` has to come before plain `clic`, or it would
 * press just once.
 */
export async function hacerAccion(accion: AccionDeTutorial, vivo: Vivo): Promise<void> {
  if (!vivo()) return;
  await esperarSiPausa(vivo);
  if (!vivo()) return;
  // El orden es parte del lenguaje: una acción con `foco` y `clic` aprieta.
  if ('espera' in accion) await esperarMs(accion.espera);
  else if ('simula' in accion) {
    ponerEjemplo(accion.simula);
    await esperarDeVerdad(40);
    await esperarMs(250);
  } else if ('suelta' in accion) {
    resolverObjetivo(accion.suelta)[0]?.blur();
    await esperarMs(250);
  } else if ('menuAbierto' in accion) {
    forzarMenu(accion.menuAbierto);
    await esperarMs(300);
  } else if ('serie' in accion) {
    soltarResaltado();
    await resaltarSerie(accion.serie, vivo);
  } else if (soloAlumbra(accion)) await ponerLuz(accion.foco, vivo, { aMediaFrase: true });
  else if ('clic' in accion && accion.hasta !== undefined) await apretarHasta(accion, accion.hasta, vivo);
  else if ('ir' in accion) {
    const { ir: modulo } = accion;
    apagarLuces();
    // Taken before asking for the section, so the time it takes to arrive counts: after 600 ms
    // there are 250 left to wait of the 850, and after 1000 ms none.
    const pedido = performance.now();
    pedirNavegacion({ modulo });
    await llegar(modulo, vivo);
    await esperarDesde(pedido, SE_LLEGA_MS);
  } else if ('menu' in accion) await irPorElMenu(accion.menu, vivo);
  else if ('clic' in accion) await apretar(accion, vivo);
  else if ('escribe' in accion) await escribir(accion, vivo);
  else if ('tecla' in accion) await darTecla(accion.tecla, accion.despues);
  else if ('cerrar' in accion) await cerrarVentana(vivo);
  else if ('desplaza' in accion) {
    const lugar = await esperarObjetivo(accion.desplaza, ESPERA_MS, vivo);
    if (lugar.length === 0) return anotarFalla(`no encontré ${describirObjetivo(accion.desplaza)}`);
    traerALaVista(lugar, accion.bloque ?? 'center');
    await esperarMs(600);
  } else if ('esperaEl' in accion) {
    const { esperaEl, ms = 4000 } = accion;
    const llego = await esperarObjetivo(esperaEl, ms, vivo);
    // A wait cut short by stopping the tutorial is not a failure, so it is not noted.
    if (llego.length === 0 && vivo()) anotarFalla(`no apareció ${describirObjetivo(esperaEl)}`);
  }
}

export async function esperarSiPausa(vivo: Vivo): Promise<void> {
  while (estadoTutorial().pausado && vivo()) await esperarDeVerdad(120);
}

/** Lo que una pantalla tardó en contestar ya fue pausa: en una computadora lenta, la mano no se atrasa dos veces. */
const esperarDesde = (cuando: number, ms: number): Promise<void> =>
  esperarMs(Math.max(0, ms - (performance.now() - cuando)));

/** Contesta en qué momento apretó. */
export async function pulsarConDedo(elemento: HTMLElement, vivo: Vivo): Promise<number> {
  // A counter and not a flag, so two presses in a row are still two changes of state.
  ponerEstadoTutorial({ clic: estadoTutorial().clic + 1 });
  await esperarMs(170);
  const apretado = performance.now();
  // The tutorial may stop during the 170 ms before the press; the time is returned either way.
  if (vivo()) elemento.click();
  return apretado;
}

/**
 * Looks before each press, so if `hasta` is already there it presses nothing. It gives up after
 * `max` presses, six by default, and leaves a note.
 */
async function apretarHasta(
  { clic, max = 6, antes = 450, despues = 450 }: AccionDeClic,
  hasta: ObjetivoDeTutorial,
  vivo: Vivo,
): Promise<void> {
  const aparecio = () => resolverObjetivo(hasta).length > 0;
  for (let i = 0; i < max && vivo() && !aparecio(); i++) await apretar({ clic, antes, despues }, vivo);
  if (vivo() && !aparecio()) anotarFalla(`no apareció ${describirObjetivo(hasta)}`);
}

async function apretar(
  { clic, antes = 700, despues = 650, seguro }: AccionDeClic,
  vivo: Vivo,
): Promise<void> {
  const [elemento] = await esperarObjetivo(clic, ESPERA_MS, vivo);
  if (!vivo()) return;
  if (!elemento) return anotarFalla(`no encontré para pulsar ${describirObjetivo(clic)}`);
  const rotulo = rotuloDe(elemento);
  // Refuses when three things coincide: no `seguro`, a button inside a window, and a label that
  // starts with a saving verb. The same label outside a window is pressed.
  if (!seguro && elemento.closest('.scrim') && GUARDA_ALGO.test(rotulo))
    return anotarFalla(`me negué a pulsar «${rotulo}»: dentro de una ventana eso guardaría algo`);

  alumbrar([elemento], [clic]);
  traerALaVista([elemento]);
  await esperarMs(antes);
  if (!vivo()) return;
  // Mientras se alumbraba, la pantalla pudo dibujarlo otra vez.
  const actual = elemento.isConnected ? elemento : resolverObjetivo(clic)[0];
  if (!actual) return anotarFalla(`no encontré para pulsar ${describirObjetivo(clic)}`);
  // Counted before pressing: with one window open, `habia` is 1 and index 1 is the one that has
  // just opened. If none opened, that index is empty and the light stays on the button.
  const habia = ventanasAbiertas().length;
  const apretado = await pulsarConDedo(actual, vivo);
  await esperarDeVerdad(SE_ABRE_MS);
  const nueva = ventanasAbiertas()[habia];
  if (nueva && vivo()) alumbrar([(nueva.firstElementChild as HTMLElement | null) ?? nueva]);
  // Counts from the press: with the default 650 the total is 790 ms, including the time already
  // spent waiting for the window.
  await esperarDesde(apretado, SE_ABRE_MS + despues);
}

/** Lo que traía cada campo antes de que la mano escribiera en él. */
const traia = new WeakMap<HTMLElement, string>();

async function escribir(
  { escribe, valor, lento = 75, despues = 500 }: Extract<AccionDeTutorial, { escribe: unknown }>,
  vivo: Vivo,
): Promise<void> {
  const [campo] = await esperarObjetivo(escribe, ESPERA_MS, vivo);
  if (!vivo()) return;
  if (!campo) return anotarFalla(`no encontré el campo ${describirObjetivo(escribe)}`);
  if (!esCampoDeTexto(campo)) return anotarFalla(`ahí no se escribe: ${describirObjetivo(escribe)}`);
  alumbrar([campo], [escribe]);
  traerALaVista([campo]);
  await esperarMs(350);
  if (!vivo()) return;
  campo.focus();
  // Keeps the first value through several writes: a field with 800 that receives "13" and then ""
  // still remembers 800. The memory belongs to the element, so a field drawn again as a new
  // element starts afresh.
  const antes = traia.get(campo) ?? campo.value;
  if (esComoEstaba(valor)) {
    traia.delete(campo);
    ponerValorNativo(campo, antes);
    return esperarMs(despues);
  }
  traia.set(campo, antes);
  ponerValorNativo(campo, '');
  // Spreading splits by whole characters, so one made of two code units is not cut in half. Each
  // turn then writes the whole beginning again, one letter longer.
  const letras = [...valorATeclear(valor)];
  for (let i = 1; i <= letras.length; i++) {
    if (!vivo()) return;
    if (!aMedias(campo, letras[i - 1]!, i < letras.length))
      ponerValorNativo(campo, letras.slice(0, i).join(''));
    await esperarMs(lento);
  }
  await esperarMs(despues);
}

/** "13." todavía no es un número, y el campo quedaría en blanco: el punto espera a la cifra que sigue. */
const aMedias = (campo: CampoDeTexto, letra: string, sigue: boolean): boolean =>
  campo.type === 'number' && sigue && /[.,-]/.test(letra);

const esComoEstaba = (valor: ValorTecleado): valor is { comoEstaba: true } =>
  typeof valor === 'object' && 'comoEstaba' in valor;

/**
 * Takes the first word of three letters or more, or the whole text if there is none, and cuts it
 * to `letras`, four by default: "jitomate de ejemplo" gives "jito". A source that is not on screen
 * gives an empty text.
 */
export function valorATeclear(valor: Exclude<ValorTecleado, { comoEstaba: true }>): string {
  if (typeof valor === 'string') return valor;
  const { letras = 4 } = valor;
  const [fuente] = 'de' in valor ? resolverObjetivo(valor.de) : [];
  const texto = 'de' in valor ? fuente && loQueDice(fuente) : normalizarTexto(nombreRealDe(valor.nombreDe));
  if (!texto) return '';
  const palabra = texto.split(' ').find((una) => una.length >= 3) ?? texto;
  return palabra.slice(0, letras);
}

/** Una tecla de la mano no es de una persona: los mandos del tutorial no la toman por suya. */
export function enviarTecla(tecla: string): void {
  // An event made by script has `isTrusted` false and does not set off the browser's own response
  // to the key; it works through the page's listeners. It bubbles from the focused element, so the
  // focus decides who receives it.
  const evento = new KeyboardEvent('keydown', { key: tecla, code: tecla, bubbles: true, cancelable: true });
  (document.activeElement ?? document.body).dispatchEvent(evento);
}

async function darTecla(tecla: string, despues = 500): Promise<void> {
  enviarTecla(tecla);
  await esperarMs(despues);
}

/**
 * Closes the last window in the list. With no window it does nothing and notes nothing; with no
 * visible close button it sends Escape.
 */
async function cerrarVentana(vivo: Vivo): Promise<void> {
  const ventana = ventanasAbiertas().at(-1);
  if (!ventana) return;
  const cruz = [...ventana.querySelectorAll<HTMLElement>(CERRAR)].find(esVisible);
  if (!cruz) return darTecla('Escape');
  alumbrar([cruz]);
  // Casi siempre ya estaba alumbrada: la frase habla de ella.
  await esperarDesde(alumbradoDesde(), 700);
  if (!vivo()) return;
  const apretado = await pulsarConDedo(cruz, vivo);
  apagarLuces();
  await esperarDesde(apretado, 500);
}

/**
 * Checks every 30 ms until the page shows, the tutorial stops or the time runs out. It answers
 * with a last look at the page, so false can mean either of the last two.
 */
export async function esperarPagina(modulo: string, vivo: Vivo, ms = 4000): Promise<boolean> {
  const limite = performance.now() + ms;
  while (!paginaALaVista(modulo) && vivo() && performance.now() < limite) await esperarDeVerdad(30);
  return paginaALaVista(modulo);
}

async function llegar(modulo: IdSeccion, vivo: Vivo): Promise<void> {
  if (!(await esperarPagina(modulo, vivo)) && vivo()) anotarFalla(`no llegué a la sección ${modulo}`);
}

/**
 * Goes through the side menu so that the person sees the way, and does nothing if the section's
 * page is already in the document. The menu has to be forced open before looking for the entry.
 */
async function irPorElMenu(modulo: IdSeccion, vivo: Vivo): Promise<void> {
  if (document.querySelector(`.page[data-pagina="${modulo}"]`)) return;
  forzarMenu(true);
  await esperarMs(260);
  const [entrada] = await esperarObjetivo(`[data-guia="menu-${modulo}"]`, 1600, vivo);
  if (!vivo()) return forzarMenu(false);
  if (!entrada) {
    forzarMenu(false);
    anotarFalla(`no encontré ${modulo} en el menú`);
    // Without an entry in the menu it goes straight to the section, so the steps that follow still
    // have their page.
    return hacerAccion({ ir: modulo }, vivo);
  }
  alumbrar([entrada]);
  await esperarMs(900);
  if (!vivo()) return;
  const apretado = await pulsarConDedo(entrada, vivo);
  forzarMenu(false);
  apagarLuces();
  await llegar(modulo, vivo);
  await esperarDesde(apretado, SE_LLEGA_MS);
}
