/*
 * Checks when an Enter counts and when it must be swallowed. The table cases drive the functions
 * of enter.ts directly: each step either announces a change or sends a bare key event, and the
 * verdict on the last key is compared with the expected one. The last test goes through a real
 * capture window instead, typing into its fields and watching where the cursor lands.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { alRato, dibujar, teclear, uno } from '../pruebas/dibujar.tsx';
import { VentanaDeCaptura } from '../ventanas/VentanaDeCaptura.tsx';
import { cambiarEnter, esEnterDeMas, yaSiguio } from './enter.ts';

// Gives performance.now back its real clock, which the table cases leave frozen at their last
// step.
afterEach(() => vi.restoreAllMocks());

/**
 * These three name steps that are not keys. Whatever else appears as a step is sent as the key of
 * an event.
 */
const LLEGA = 'llega o se va una ventana';
const GUIA = 'llega el guía';
const CODIGO = 'se pasa un código';

// The milliseconds count from the start of the case, not from the previous step, so they may go
// backwards: a window that arrives at 3_000 followed by an Enter at 170 is a key pressed early and
// delivered late.
it.each<[string, [paso: string, ms: number][], boolean]>([
  [
    'pegado a otro es el mismo',
    [
      ['Enter', 0],
      ['Enter', 60],
    ],
    false,
  ],
  [
    'quien lo martilla aprieta una vez',
    [
      ['Enter', 0],
      ['Enter', 100],
      ['Enter', 200],
    ],
    false,
  ],
  [
    'quien sigue hasta que vio qué hizo el otro',
    [
      ['Enter', 0],
      ['Enter', 170],
    ],
    true,
  ],
  [
    'quien escribe sabe a qué se lo da',
    [
      ['Enter', 0],
      ['5', 60],
      ['Enter', 120],
    ],
    true,
  ],
  [
    'lo que apenas llega no se alcanza a leer',
    [
      [LLEGA, 0],
      ['Enter', 100],
    ],
    false,
  ],
  [
    'lo que ya se vio se contesta',
    [
      [LLEGA, 0],
      ['Enter', 160],
    ],
    true,
  ],
  [
    'quien se sabe lo que abre sigue de corrido',
    [
      ['Enter', 0],
      [LLEGA, 3_000],
      ['Enter', 170],
    ],
    true,
  ],
  [
    'también si lo abre otra tecla',
    [
      ['F7', 0],
      [LLEGA, 3_000],
      ['Enter', 60],
    ],
    true,
  ],
  [
    'y hasta el final',
    [
      ['Enter', 0],
      [LLEGA, 3_000],
      ['Enter', 250],
      ['Enter', 500],
    ],
    true,
  ],
  [
    'quien se impacienta porque no llega no lo contesta',
    [
      ['F7', 0],
      [LLEGA, 3_000],
      ['Enter', 900],
    ],
    false,
  ],
  [
    'ni con varios',
    [
      ['F7', 0],
      [LLEGA, 3_000],
      ['Enter', 900],
      ['Enter', 1_100],
    ],
    false,
  ],
  [
    'lo que se adelantó a escribir se contesta',
    [
      ['F7', 0],
      [LLEGA, 3_000],
      ['5', 90],
      ['Enter', 900],
    ],
    true,
  ],
  [
    'a donde lleva el guía nadie sabe qué hay',
    [
      ['Enter', 0],
      [GUIA, 3_000],
      ['Enter', 170],
    ],
    false,
  ],
  [
    'ni quien insiste',
    [
      ['Enter', 0],
      [GUIA, 3_000],
      ['Enter', 170],
      ['Enter', 340],
    ],
    false,
  ],
  [
    'quien pasa un código sabe qué sigue',
    [
      [LLEGA, 0],
      [CODIGO, 10],
      ['Enter', 40],
    ],
    true,
  ],
])('Enter: %s', (_, pasos, cuenta) => {
  // enter.ts keeps its times in module variables that outlive a case, so steps are dated from what
  // alRato returns and not from zero.
  const empieza = alRato(60_000);
  // Overwritten by each key step, so only the last one is judged.
  let conto: boolean | undefined;
  for (const [paso, ms] of pasos) {
    const timeStamp = empieza + ms;
    // cambiarEnter reads this clock while the key carries its own timeStamp, so both need the same
    // time. With an arrival at 0 and Enter at 100 the difference is 100, under the 150 of LEER_MS.
    vi.spyOn(performance, 'now').mockReturnValue(timeStamp);
    if (paso === LLEGA) cambiarEnter();
    else if (paso === GUIA) cambiarEnter(false);
    else if (paso === CODIGO) yaSiguio();
    else conto = !esEnterDeMas({ key: paso, timeStamp, repeat: false, target: null } as KeyboardEvent);
  }
  expect(conto).toBe(cuenta);
});

it('los campos se saltan tan de prisa como se quiera, pero el Enter que llega al botón no lo aprieta', () => {
  dibujar(
    <VentanaDeCaptura
      open
      onClose={() => {}}
      title="Gasto"
      verbo="Guardar"
      accion="guardar"
      alGuardar={() => {}}
      sePierde={false}
    >
      <input id="cuanto" />
      <input id="nota" />
      <input id="dia" />
    </VentanaDeCaptura>,
  );
  uno('#cuanto').focus();
  alRato(1_000);
  const cursores = [60, 60, 60].map((ms) => {
    teclear('Enter', { t: alRato(ms) });
    // The inputs are recognised by their id and the button, which has none, by its data-accion.
    const { id, dataset } = document.activeElement as HTMLElement;
    return id || dataset.accion;
  });
  expect(cursores).toEqual(['nota', 'dia', 'guardar']);
  // A swallowed Enter shows as defaultPrevented; the next one, 200 ms later, must go through.
  expect(teclear('Enter', { t: alRato(60) }).defaultPrevented).toBe(true);
  expect(teclear('Enter', { t: alRato(200) }).defaultPrevented).toBe(false);
});
