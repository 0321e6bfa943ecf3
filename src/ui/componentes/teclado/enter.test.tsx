/*
 * Checks which Enter presses count and which are ignored as bounced or given without seeing what
 * had just arrived. The table feeds made-up key events and clock values straight into
 * `esEnterDeMas`, while the last two tests press keys on drawn fields and look at whether the
 * event was cancelled. The times being compared live in module variables and carry over between
 * rows, so the clock has to keep moving forward.
 */
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { ponerEnLaPila } from '../capas/pilaDeCapas.ts';
import { alRato, dibujar, teclear, uno } from '../pruebas/dibujar.tsx';
import { VentanaDeCaptura } from '../ventanas/VentanaDeCaptura.tsx';
import { cambiarEnter, esEnterDeMas, nadieLaTomo, yaSiguio } from './enter.ts';

afterEach(() => vi.restoreAllMocks());

/** Lo que no es una tecla. */
const HACEN: Readonly<Record<string, () => void>> = {
  // O se va una ventana.
  llega: () => cambiarEnter(),
  // Nadie lo pidió, o el guía camina.
  solo: () => cambiarEnter(false),
  código: yaSiguio,
};

// Steps run in the written order, but each number is a time counted from the start of the row. In
// "Enter 0, llega 3000, Enter 170" the last key was pressed before the window arrived and is
// handled after it: 170 is under DE_MEMORIA_MS from the previous key and over LEER_MS from the
// previous Enter, so it counts.
it.each([
  ['pegado a otro es el mismo', 'Enter 0, Enter 60', false],
  ['quien lo martilla aprieta una vez', 'Enter 0, Enter 100, Enter 200', false],
  ['quien ya vio qué hizo el otro da otro', 'Enter 0, Enter 170', true],
  ['quien escribe sabe a qué se lo da', 'Enter 0, 5 60, Enter 120', true],
  ['lo que apenas llega no se alcanza a leer', 'llega 0, Enter 100', false],
  ['lo que ya se vio se contesta', 'llega 0, Enter 160', true],
  ['quien se sabe lo que abre sigue de corrido', 'Enter 0, llega 3000, Enter 170', true],
  ['también si lo abre otra tecla', 'F7 0, llega 3000, Enter 60', true],
  ['y hasta el final', 'Enter 0, llega 3000, Enter 250, Enter 500', true],
  ['quien se impacienta no contesta lo que no ve', 'F7 0, llega 3000, Enter 900, Enter 1100', false],
  ['lo que se adelantó a escribir se contesta', 'F7 0, llega 3000, 5 90, Enter 900', true],
  ['lo contestado no se vuelve a esperar', 'F7 0, llega 3000, 5 90, Enter 200, Enter 700', true],
  ['lo que se abre solo no se queda con el de quien escribía', '5 0, solo 50, Enter 60', false],
  ['a donde lleva el guía nadie sabe qué hay', 'Enter 0, solo 3000, Enter 170, Enter 340', false],
  ['quien pasa un código sabe qué sigue', 'llega 0, código 10, Enter 40', true],
  ['tras cifras perdidas, quien se cree en otra ventana no contesta esta', '4! 0, Enter 100', false],
  ['ni con otros, de corrido', '4! 0, Enter 400, Espacio 800, Enter 1200', false],
  ['pero sí quien se detuvo a ver', '4! 0, Enter 100, Enter 1100', true],
  ['las letras perdidas no cuentan', 'r! 0, Enter 100', true],
  ['ni hacen que se olvide una cifra', '4! 0, r! 60, Enter 200', false],
  ['lo que alguien tomó después, sí', '4! 0, 5 60, Enter 200', true],
  ['y un código también', '4! 0, código 60, Enter 200', true],
])('de los Enter, %s', (_, pasos, cuenta) => {
  // A lost digit holds back an Enter only while there is a layer on top.
  onTestFinished(ponerEnLaPila({ current: { capa: { current: null } } }));
  // A minute between starts leaves the times kept from the row before too old to matter.
  const empieza = alRato(60_000);
  let conto = false;
  for (const paso of pasos.split(', ')) {
    const [que = '', ms] = paso.split(' ');
    const timeStamp = empieza + Number(ms);
    // `cambiarEnter` reads this clock, so arrivals and key presses share one scale.
    vi.spyOn(performance, 'now').mockReturnValue(timeStamp);
    // Con "!", la que nadie tomó.
    const key = que === 'Espacio' ? ' ' : que.replace('!', '');
    const evento = { key, timeStamp, repeat: false } as KeyboardEvent;
    if (HACEN[que]) HACEN[que]();
    else conto = !esEnterDeMas(evento);
    // Goes after `esEnterDeMas`, which marks the key as taken; the other way round, the next key
    // would forget the lost digit.
    if (que.endsWith('!')) nadieLaTomo(evento);
  }
  expect(conto).toBe(cuenta);
});

it('donde se escriben renglones, dos seguidos dejan uno en blanco', () => {
  dibujar(<textarea />);
  uno('textarea').focus();
  const hora = alRato(1_000);
  const valen = [0, 60].map((ms) => !teclear('Enter', { t: hora + ms }).defaultPrevented);
  expect(valen).toEqual([true, true]);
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
    const { id, dataset } = document.activeElement as HTMLElement;
    return id || dataset.accion;
  });
  expect(cursores).toEqual(['nota', 'dia', 'guardar']);
  // The 60 ms since the last jump are under LEER_MS. The 200 ms of the next press count from this
  // cancelled Enter, whose time is kept too.
  expect(teclear('Enter', { t: alRato(60) }).defaultPrevented).toBe(true);
  expect(teclear('Enter', { t: alRato(200) }).defaultPrevented).toBe(false);
});
