/*
 * Exercises the tutorial's hand on a small test screen: how targets and conditions are found,
 * which buttons it refuses to press, how it types, and what it notes when something is missing.
 * Each test runs actions through `hacer` and then looks at the list of pressed buttons, the noted
 * failures or the page itself. Time is simulated, so the hand's pauses cost nothing.
 */
import { expect, it, vi } from 'vitest';
import type { AccionDeTutorial, ObjetivoDeTutorial } from '../pasos/tipos.ts';
import { hacerAccion, valorATeclear } from './acciones.ts';
import { resolverObjetivo, textoDeElemento } from './objetivos.ts';
import { apretados, conPantalla } from './tienda.prueba.ts';

conPantalla();

const notas = () => globalThis.__tutFallas!.map(({ que }) => que);

/**
 * The action starts without being awaited because its pauses need the simulated clock to move;
 * awaiting it first would hang. All its waits must fit in the 20 simulated seconds.
 */
async function hacer(accion: AccionDeTutorial): Promise<void> {
  const hecha = hacerAccion(accion, () => true);
  await vi.advanceTimersByTimeAsync(20_000);
  await hecha;
}
const abrirVentana = () => hacer({ clic: '.abrir' });

it.each<[string, ObjetivoDeTutorial, string[]]>([
  ['lo de la ventana va primero', '.abrir', ['abrir otra']],
  ['aunque esté abierta, lo de atrás', { sel: '.abrir', fuera: true }, ['abrir']],
  ['lo que la ventana no tiene', '.agregar', ['agregar']],
  ['lo que dice exactamente eso', { sel: 'button', texto: 'PAGARES' }, ['pagares']],
  ['lo que lo contiene', { sel: 'button', texto: 'cambios' }, ['guardar cambios']],
  ['su nombre', { sel: 'button', texto: 'cerrar' }, ['cerrar']],
  ['el tercero', { sel: 'button', n: 2 }, ['pagares']],
  ['uno que no hay', { sel: 'button', n: 9 }, []],
  ['lo de adentro', { sel: 'button', dentro: '.page', todos: true }, ['abrir', 'agregar']],
  ['nada, dentro de nada', { sel: 'button', dentro: '.no-hay' }, []],
])('encuentra %s', async (_caso, objetivo, esperados) => {
  await abrirVentana();
  expect(resolverObjetivo(objetivo).map(textoDeElemento)).toEqual(esperados);
});

// A condition resolves to a list like any target, and it is met when the list is not empty. In an
// array, one part that fails makes the whole fail.
it.each<[ObjetivoDeTutorial, boolean]>([
  [{ hay: 'ventas' }, false],
  [{ nohay: 'ventas' }, true],
  [{ sin: '.scrim' }, true],
  [['.abrir', '.agregar'], true],
  [['.abrir', '.no-hay'], false],
])('la condición %o se cumple: %s', (condicion, seCumple) => {
  expect(resolverObjetivo(condicion).length > 0).toBe(seCumple);
});

// "Pagarés" begins with "pagar" but the word goes on, so it is pressed. "Guardar cambios" appears
// once in the list: the first try was refused and the second carried `seguro`.
it('dentro de una ventana no aprieta lo que guarda, y sí lo que solo se le parece', async () => {
  await abrirVentana();
  await hacer({ clic: '.guardar' });
  expect(notas()).toEqual([expect.stringContaining('me negué a pulsar «guardar cambios»')]);
  await hacer({ clic: '.pagares' });
  await hacer({ clic: '.guardar', seguro: true });
  await hacer({ cerrar: true });
  expect(apretados).toEqual(['Abrir', 'Pagarés', 'Guardar cambios', 'Cerrar']);
  expect(document.querySelector('.scrim')).toBeNull();
});

// `n: 1` is the second `li`, hence two presses. The later call has one try, and running out of
// tries leaves a note instead of an error.
it('aprieta otra vez hasta que aparezca, y si no aparece lo anota', async () => {
  await hacer({ clic: '.agregar', hasta: { sel: 'li', n: 1 } });
  expect(apretados).toEqual(['Agregar', 'Agregar']);
  await hacer({ clic: '.agregar', hasta: '.no-hay', max: 1 });
  expect(notas()).toEqual(['no apareció .no-hay']);
});

it('un número se escribe como quien lo teclea, sin quedar en blanco en el punto', async () => {
  await abrirVentana();
  const monto = document.querySelector<HTMLInputElement>('.monto')!;
  const leidos: string[] = [];
  monto.oninput = () => leidos.push(monto.value);
  await hacer({ escribe: '.monto', valor: '13.50' });
  expect(leidos).toEqual(['1', '13', '13.5', '13.50']);
});

// The value remembered is the one from before the first write, so neither "13" nor the empty text
// replaces the 800.
it('deja un campo como estaba antes de escribir en él', async () => {
  await abrirVentana();
  const monto = document.querySelector<HTMLInputElement>('.monto')!;
  monto.value = '800';
  for (const valor of ['13', '', { comoEstaba: true } as const]) await hacer({ escribe: '.monto', valor });
  expect(monto.value).toBe('800');
});

// `ul` does exist but is not a text field, so it gets a different note from a field that is
// missing.
it('lo que no aparece se anota, y el tutorial sigue', async () => {
  for (const accion of [
    { clic: '.a' },
    { escribe: '.b', valor: 'x' },
    { escribe: 'ul', valor: 'x' },
    { foco: '.c' },
  ])
    await hacer(accion);
  expect(notas()).toEqual([
    'no encontré para pulsar .a',
    'no encontré el campo .b',
    'ahí no se escribe: ul',
    'no encontré la pieza .c',
  ]);
});

// "El de a 5" has no word of three letters, so the first four characters of the whole text are
// used, space included.
it.each([
  ['Jitomate de ejemplo', 'jito'],
  ['El de a 5', 'el d'],
  ['Ñoño', 'nono'],
])('de "%s" teclea el principio', (nombre, tecleado) => {
  document.querySelector('.abrir')!.textContent = nombre;
  expect(valorATeclear({ de: '.abrir' })).toBe(tecleado);
});
