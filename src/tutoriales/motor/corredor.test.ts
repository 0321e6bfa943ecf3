/*
 * Runs whole tutorials against a fixture page on simulated time and checks which phrases are
 * heard, which buttons get pressed and what is left on screen. Each run goes through
 * `iniciarTutorial`, while `MANDOS` plays the user pausing, skipping, rewinding or stopping.
 * Phrases are observed through the global hook `__tutFoto`, which the runner awaits at both ends
 * of each step. The page, the list of presses and the tutorial state are shared, so a run must be
 * driven to its end before the screen is compared.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { ejemplosActuales, SIN_EJEMPLOS } from '../../state/tutorial/ejemplos.ts';
import { estadoTutorial } from '../../state/tutorial/tutorial.ts';
import { clicEn, enVentana, escribirEn, PASO_CERRAR_SI_HAY_VENTANA } from '../pasos/armar.ts';
import type { PasoDeTutorial } from '../pasos/tipos.ts';
import { iniciarTutorial, MANDOS } from './corredor.ts';
import { apretados, conPantalla, loQueHay } from './tienda.prueba.ts';

conPantalla();
afterEach(() => {
  globalThis.__tutFoto = undefined;
  globalThis.__TARVI_TUT_RAPIDO = false;
});

/**
 * The async variant lets promises settle between timers, which the runner needs because it
 * alternates awaits with short waits.
 */
const pasar = (ms: number) => vi.advanceTimersByTimeAsync(ms);

async function hastaElFinal<T>(corrida: Promise<T>): Promise<T> {
  let sigue = true;
  const dejar = () => {
    sigue = false;
  };
  // Both outcomes end the loop; with only a success handler, a run that rejects would keep it
  // turning forever. The rejection still reaches the caller through the returned promise.
  corrida.then(dejar, dejar);
  // The promise alone is not enough: after a stop it may settle while cleanup is still running,
  // and `activo` goes false only when that ends.
  while (sigue || estadoTutorial().activo) await pasar(100);
  return corrida;
}

/** Corre los pasos y contesta las frases que se oyeron. `mientras` recibe cada una, al empezar y al terminar. */
async function oir(
  pasos: PasoDeTutorial[],
  mientras = (_cuando: string, _frase: string) => {},
): Promise<string[]> {
  const frases: string[] = [];
  globalThis.__tutFoto = ({ cuando, texto }) => {
    if (cuando === 'empieza') frases.push(texto);
    // The runner is waiting on this call, so a command given at 'empieza' arrives before narration
    // starts, and one given at 'termina' after the step's actions.
    mientras(cuando, texto);
  };
  await hastaElFinal(iniciarTutorial({ id: 'prueba', pasos }));
  return frases;
}

/** De todo un poco: escribe en la página, agrega algo, abre una ventana sobre otra y pone ejemplos. */
const RECORRIDO: PasoDeTutorial[] = [
  {
    di: 'Busco por su nombre una cosa, y aparece.',
    marca: 'busqueda',
    deshaz: [{ escribe: '.buscar', valor: '' }],
    foco: '.buscar',
    durante: [escribirEn('busco', '.buscar', 'jitomate')],
  },
  {
    di: 'Lo agrego.',
    marca: 'agregue',
    deshaz: [{ clic: '.quitar' }],
    haz: [{ simula: 'productos' }],
    foco: '.agregar',
    durante: [clicEn('agrego', '.agregar')],
  },
  {
    di: 'Borro lo que busqué.',
    limpia: 'busqueda',
    durante: [{ en: 'borro', escribe: '.buscar', valor: '' }],
  },
  { di: 'Abro esta ventana.', foco: '.abrir', durante: [clicEn('abro', '.abrir')] },
  { di: 'Y encima de ella, otra.', durante: [clicEn('otra', '.abrir')] },
  { di: 'Aquí escribo cuánto.', durante: [escribirEn('escribo', '.monto', '13.50')] },
  PASO_CERRAR_SI_HAY_VENTANA,
  { di: 'Lo quito.', limpia: 'agregue', durante: [clicEn('quito', '.quitar')] },
];

it('dice cada frase, hace lo que dice, y al final la pantalla queda como estaba', async () => {
  const antes = loQueHay();
  const alTerminar = vi.fn();
  expect(await hastaElFinal(iniciarTutorial({ id: 'prueba', pasos: RECORRIDO, alTerminar }))).toBe(true);
  // 'Quitar' appears once: completing the last step drops the pending undo marked 'agregue', so
  // cleanup does not press it again.
  expect(apretados).toEqual(['Agregar', 'Abrir', 'Abrir otra', 'Cerrar', 'Quitar']);
  expect(globalThis.__tutFallas).toEqual([]);
  expect(loQueHay()).toBe(antes);
  expect(estadoTutorial()).toMatchObject({ activo: false, id: null, texto: '' });
  expect(alTerminar).toHaveBeenCalledOnce();
});

it.each([
  ['Terminar', MANDOS.detener],
  ['Retroceder', MANDOS.retroceder],
  ['Adelantar', MANDOS.adelantar],
])('%s en cualquier momento no deja nada', async (_mando, apretar) => {
  globalThis.__TARVI_TUT_RAPIDO = true;
  const antes = loQueHay();
  // Gives 75 starting points, 0 to 3478 ms. Every third one is a multiple of 3 (0, 141, 282...),
  // so 25 runs are also paused.
  for (let momento = 0; momento < 3500; momento += 47) {
    const corrida = iniciarTutorial({ id: 'prueba', pasos: RECORRIDO });
    await pasar(momento);
    // También en pausa.
    if (momento % 3 === 0) MANDOS.pausarOContinuar();
    apretar();
    // En el primer paso no hay a dónde regresar, y sigue en pausa.
    if (estadoTutorial().pausado) MANDOS.pausarOContinuar();
    // A run left paused would never get here to its end, hence the resume just before.
    await hastaElFinal(corrida);
    expect(loQueHay(), `a los ${momento} ms`).toBe(antes);
    expect(ejemplosActuales(), `a los ${momento} ms`).toBe(SIN_EJEMPLOS);
    expect(estadoTutorial().activo).toBe(false);
  }
});

const NO_HAY = '.no-hay';
// In the second case `a` and `b` both lack their condition, so `c` is said, and its mark `x` lets
// `d` through. In the third, `a` is skipped without leaving `x`, so `b` is dropped too.
it.each<[string, PasoDeTutorial[], string[]]>([
  ['se salta lo que no está', [{ di: 'a' }, { di: 'b', si: NO_HAY }, { di: 'c', si: '.abrir' }], ['a', 'c']],
  [
    'dice lo que lo reemplaza',
    [
      { di: 'a', si: NO_HAY, sino: { di: 'b', si: NO_HAY, sino: { di: 'c', marca: 'x' } } },
      { di: 'd', cuando: 'x' },
    ],
    ['c', 'd'],
  ],
  ['sin su marca no va', [{ di: 'a', si: NO_HAY, marca: 'x' }, { di: 'b', cuando: 'x' }, { di: 'c' }], ['c']],
  ['ahí se acaba', [{ di: 'a' }, { di: 'b', fin: true }, { di: 'c' }], ['a', 'b']],
  ['nada que decir', [{ di: 'a', si: NO_HAY }], []],
])('%s', async (_caso, pasos, esperadas) => {
  expect(await oir(pasos)).toEqual(esperadas);
});

// Numbers are positions in `RECORRIDO`. In the last two cases only the timing differs: at
// 'empieza' the removal is cancelled and step 3 still finds its undo pending, so it resumes at 3.
// At 'termina' that undo is already forgotten, so it falls back to 1, which needed only
// 'busqueda'.
it.each([
  ['lo que otro paso quitó: va a donde se puso', 'empieza', [0, 1, 2, 3], [0, 1, 2, 3, 0, 1, 2, 3]],
  [
    'una ventana ya cerrada: va a donde se abrió',
    'empieza',
    [1, 3, 4, 5, 6, 7],
    [1, 3, 4, 5, 6, 7, 4, 5, 6, 7],
  ],
  ['la ventana que iba a cerrar: sigue abierta', 'empieza', [3, 4, 5, 6], [3, 4, 5, 6, 5, 6]],
  ['lo que iba a quitar: sigue puesto', 'empieza', [0, 1, 3, 7], [0, 1, 3, 7, 3, 7]],
  ['lo que acaba de quitar: va a donde se puso', 'termina', [0, 1, 3, 7], [0, 1, 3, 7, 1, 3, 7]],
])('al regresar del último paso se vuelve a ver %s', async (_caso, al, cuales, esperadas) => {
  const pasos = cuales.map((cual) => RECORRIDO[cual]!);
  let regreso = false;
  const frases = await oir(pasos, (cuando, frase) => {
    if (regreso || cuando !== al || frase !== pasos.at(-1)!.di) return;
    // The last phrase is heard again after rewinding; without this flag it would rewind endlessly.
    regreso = true;
    MANDOS.retroceder();
  });
  expect(frases).toEqual(esperadas.map((cual) => RECORRIDO[cual]!.di));
  expect(globalThis.__tutFallas).toEqual([]);
});

it('al regresar no busca en la ventana lo que ya se eligió: la abre otra vez', async () => {
  const pagares = enVentana('.pagares');
  const pasos: PasoDeTutorial[] = [
    { di: 'Hola.' },
    { di: 'La abro.', durante: [clicEn('abro', '.abrir')] },
    { di: 'Elijo.', si: pagares, durante: [clicEn('elijo', pagares)], sino: { di: 'No hay.' } },
    { di: 'Ya está.' },
  ];
  let regreso = false;
  const frases = await oir(pasos, (_cuando, frase) => {
    if (regreso || frase !== 'Ya está.') return;
    regreso = true;
    MANDOS.retroceder();
  });
  // Landing directly on 'Elijo.' would not find `pagares` and would say 'No hay.' instead.
  expect(frases).toEqual(['Hola.', 'La abro.', 'Elijo.', 'Ya está.', 'La abro.', 'Elijo.', 'Ya está.']);
});

it('adelantar mientras se prepara un paso lo deja callado, pero aprieta lo que sigue haciendo falta', async () => {
  const corrida = iniciarTutorial({
    id: 'prueba',
    pasos: [
      { di: 'Abro.', haz: [{ espera: 900 }, { clic: '.agregar' }], durante: [clicEn('abro', '.abrir')] },
    ],
  });
  // Falls inside the 900 ms wait, so the `.agregar` click after it is never reached, while the
  // `durante` click still runs.
  await pasar(300);
  MANDOS.adelantar();
  await pasar(2000);
  expect(apretados).toEqual(['Abrir']);
  expect(await hastaElFinal(corrida)).toBe(true);
});

it('un guion mal escrito termina el tutorial y deja todo como estaba', async () => {
  const antes = loQueHay();
  // When the undefined action throws, a window is open and the 'agregue' undo is pending, so
  // cleanup has both to handle.
  const pasos = [...RECORRIDO.slice(0, 4), { di: 'a', haz: [undefined as never] }];
  await expect(hastaElFinal(iniciarTutorial({ id: 'prueba', pasos }))).rejects.toThrow();
  expect(loQueHay()).toBe(antes);
  expect(estadoTutorial().activo).toBe(false);
});
