/*
 * Walks guiarHacia through a small fake page with fake timers, so a journey of several seconds
 * runs at once. The page answers clicks by adding the buttons that the next step needs, and it
 * notes each press in a shared list. After moving the clock, the tests compare the outcome with
 * that list, the pending navigation and the guide state. Guide and navigation state live outside
 * the tests, so each one has to end by clearing them.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { cancelarGuia, estadoDeGuia } from '../../state/guia.ts';
import { navegacionPendiente, terminarNavegacion } from '../../state/navegacion/navegacion.ts';
import type { EntradaDeBusqueda } from '../busqueda/tipos.ts';
import { guiarHacia } from './guiarHacia.ts';
import { pasoClic, pasoHerramienta, pasoPestana, pasoSenalar } from './pasos.ts';

/** Más de lo que tarda cualquier caminata. */
const DE_SOBRA_MS = 12_000;

let apretados: string[];

function poner(html: string): void {
  document.body.insertAdjacentHTML('beforeend', html);
}

// Document and body outlive each test, so the page is rebuilt from scratch here. A disabled button
// ignores click(), and that is what the rows about unavailable options rely on.
beforeEach(() => {
  vi.useFakeTimers();
  // Aquí nada tiene medidas; lo que está en la página se ve.
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList);
  // A plain assignment, so restoreAllMocks does not undo it as it does the spy above.
  Element.prototype.scrollIntoView = () => {};
  apretados = [];
  document.body.innerHTML = `
    <button data-guia="menu-inventario"></button>
    <button data-guia="menu-fiado" disabled></button>
    <main class="page" data-pagina="pos"></main>`;
  // Assigning onclick replaces the handler of the previous test. With addEventListener they would
  // pile up on the same body and note every press several times.
  document.body.onclick = ({ target }) => {
    const { guia = '', herramienta = '' } = (target as HTMLElement).dataset;
    apretados.push(guia || herramienta);
    if (guia === 'menu-inventario') {
      document.querySelector('main')!.dataset.pagina = 'inventario';
      poner(`<button data-guia="inv-herramientas"></button>
        <button data-guia="tab-uno"></button>
        <button data-guia="apagado" disabled title="La caja está cerrada"></button>`);
    }
    // The tool exists only after its menu is pressed, so the walk must really wait for it to
    // appear.
    if (guia === 'inv-herramientas')
      poner('<div class="scrim"><button data-herramienta="baja"></button></div>');
  };
});

afterEach(() => {
  // The order matters: cancelling first makes the waits that runAllTimers finishes end in a
  // stopped walk instead of further presses. The timers must also run while they are still the
  // fake ones.
  cancelarGuia();
  vi.runAllTimers();
  terminarNavegacion();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The given data is spread last, so an explicit undefined also wins: `destino: undefined` really
 * leaves the entry without a destination.
 */
const entrada = (datos: Partial<EntradaDeBusqueda>): EntradaDeBusqueda => ({
  id: 'x',
  tipo: 'accion',
  titulo: 'x',
  k: '',
  modulo: 'inventario',
  pasos: [],
  ruta: [],
  ...datos,
});
const BAJA = entrada({
  pasos: [pasoClic('inv-herramientas', 'Ver herramientas'), pasoHerramienta('baja', 'Dar de baja')],
  destino: { modulo: 'inventario', accion: 'baja' },
});

const caminar = async (a: EntradaDeBusqueda, actual = 'pos') => {
  const llegada = guiarHacia(a, { actual, origen: null });
  // The async version lets promises settle between timers. Each step sets its timer only after the
  // previous wait resolves, so a synchronous jump would stall at the first one.
  await vi.advanceTimersByTimeAsync(DE_SOBRA_MS);
  return llegada;
};

it('aprieta el menú, la sección y cada botón, en orden, y se va', async () => {
  expect(await caminar(BAJA)).toEqual({ ok: true });
  expect(apretados).toEqual(['menu-inventario', 'inv-herramientas', 'baja']);
  // El último botón ya abrió lo suyo: pedirlo también lo abriría dos veces.
  expect(navegacionPendiente()).toBeNull();
  expect(estadoDeGuia().activo).toBe(false);
});

it('detenida en cualquier momento, ya no aprieta, ni pide, ni dice nada', async () => {
  // With pideDestino the destination is requested even after a final click, so the cut can also
  // fall just before that request.
  const entera = entrada({ ...BAJA, pideDestino: true });
  const original = document.body.innerHTML;
  // Cuts the walk at 0 ms, 90 ms, 180 ms and so on. It ends after the first round in which all
  // three buttons were pressed before the cut, so no step length is written here.
  for (let cuando = 0; apretados.length < 3; cuando += 90) {
    document.body.innerHTML = original;
    apretados = [];
    const llegada = guiarHacia(entera, { actual: 'pos', origen: null });
    await vi.advanceTimersByTimeAsync(cuando);
    const antes = [...apretados];
    const pedido = navegacionPendiente();
    cancelarGuia();
    await vi.advanceTimersByTimeAsync(DE_SOBRA_MS);
    expect(await llegada).toBeUndefined();
    expect(apretados).toEqual(antes);
    // A request made before the cut may remain; only one that appears after it would be wrong.
    if (!pedido) expect(navegacionPendiente()).toBeNull();
  }
});

// Each row gives the changes to the entry, whether a navigation must be requested, and the result.
// In the last one the `menu-fiado` button is disabled, so the section change is refused, its
// destination is requested and the result is undefined.
it.each<[string, Partial<EntradaDeBusqueda>, unknown, unknown]>([
  [
    'un registro se pide al llegar a su pestaña',
    { pasos: [pasoPestana('uno', 'Uno')], pideDestino: true },
    true,
    { ok: true },
  ],
  ['lo que solo se señaló se abre después', { pasos: [pasoSenalar('tab-uno', 'Uno')] }, true, { ok: true }],
  ['lo que no está se pide sin caminar', { pasos: [pasoClic('nada', 'Nada')] }, true, { ok: true }],
  [
    'lo apagado dice por qué',
    { pasos: [pasoClic('apagado', 'Hacer corte')] },
    true,
    { falta: '«Hacer corte» no se puede usar ahora: La caja está cerrada' },
  ],
  [
    'lo que no está ni se puede pedir lo dice',
    { pasos: [pasoClic('nada', 'Nada')], destino: undefined },
    false,
    { falta: 'No encontré «Nada» en esta pantalla.' },
  ],
  ['con un cobro a medias se pide la sección', { modulo: 'fiado' }, true, undefined],
])('%s', async (_, datos, pide, esperado) => {
  const destino = { modulo: datos.modulo ?? 'inventario', productoId: 'p1' };
  const llegada = guiarHacia(entrada({ destino, ...datos }), { actual: 'pos', origen: null });
  let pedido = false;
  for (let ms = 0; ms < DE_SOBRA_MS; ms += 100) {
    await vi.advanceTimersByTimeAsync(100);
    // Remembers a request seen in any of the 120 looks, even if it is no longer pending at the
    // end.
    pedido ||= navegacionPendiente() !== null;
  }
  expect(await llegada).toEqual(esperado);
  expect(pedido).toBe(pide);
});

it('no señala el lugar vacío de lo que se está dibujando', async () => {
  poner('<div data-guia="lento"><i data-cargando></i></div>');
  // Not awaited, because the label is checked halfway. The entry belongs to the section already in
  // view, so no menu step comes first.
  void guiarHacia(entrada({ modulo: 'pos', pasos: [pasoSenalar('lento', 'Lo vendido')] }), {
    actual: 'pos',
    origen: null,
  });
  await vi.advanceTimersByTimeAsync(1000);
  // The label is set only once the content has been waited for, so an empty one proves that the
  // walk is still held there.
  expect(estadoDeGuia().rotulo).toBe('');
  document.querySelector('[data-cargando]')!.remove();
  await vi.advanceTimersByTimeAsync(100);
  expect(estadoDeGuia().rotulo).toBe('Lo vendido');
});
