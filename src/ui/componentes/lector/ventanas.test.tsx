/*
 * Checks who ends up with a scanned code when windows are stacked over a section, and what a field
 * keeps when nobody expects one. Lee registers a reader at its place in the tree, Marco hears of
 * codes nobody took, with the window's title or null, and Monto is an amount field whose Enter
 * saves. Keys are stamped with times from alRato, and the mocks then show who received the code,
 * the Enter or the notice.
 */
import { act, type ReactNode, useState } from 'react';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { alRato, dibujar, escanear, teclear, uno } from '../pruebas/dibujar.tsx';
import { Modal } from '../ventanas/Modal.tsx';
import { useLectorDeCodigos, useLecturasPerdidas } from './useLectorDeCodigos.ts';

const perdida = vi.fn<(ventana: string | null) => void>();
const enSeccion = vi.fn();
const enVentana = vi.fn();
const guardado = vi.fn();

const Marco = ({ children }: { children?: ReactNode }) => {
  useLecturasPerdidas(perdida);
  return children;
};
const Lee = ({ alLeer }: { alLeer: (codigo: string) => void }) => {
  useLectorDeCodigos((codigo) => alLeer(codigo));
  return null;
};
/**
 * guardado records an Enter that reached the field, which is how the tests tell a blocked Enter
 * from one that counts. The data attribute is absent from the DOM unless recibe is set.
 */
const Monto = ({ recibe }: { recibe?: boolean }) => {
  const [monto, setMonto] = useState('2');
  return (
    <input
      data-recibe-codigo={recibe ? '' : undefined}
      value={monto}
      onChange={(e) => setMonto(e.target.value)}
      onKeyDown={(e) => e.key === 'Enter' && guardado()}
    />
  );
};

beforeEach(() => vi.clearAllMocks());

/** Teclea con esas pausas; en el navegador, la tecla que nadie detuvo se escribe. */
function pasar(campo: HTMLInputElement, texto: string, pausa: number | readonly number[]): void {
  campo.focus();
  let t = alRato(1_000);
  [...texto].forEach((letra, i) => {
    if (i > 0) t += typeof pausa === 'number' ? pausa : pausa[i - 1]!;
    const code = /\d/.test(letra) ? `Digit${letra}` : `Key${letra}`;
    if (!teclear(letra, { code, t }).defaultPrevented) {
      // setRangeText changes the text without firing an input event, so React's onChange is not
      // told; the tests read the DOM value.
      campo.setRangeText(letra, campo.value.length, campo.value.length, 'end');
    }
  });
  teclear('Enter', { code: 'Enter', t: t + 40 });
}

// The last column names the outcome: "se pierde" leaves the initial 2 and warns Marco, "sin Enter"
// keeps the digits but blocks Enter, "vale" lets both through. Some rows sit near a limit: 1043 is
// machine-fast but under six characters, 482913 at 60 ms is just over PASO_MS (58), and 100 has
// one gap of 35 where esDeMaquina wants two in a row of at most 30.
it.each([
  ['un código de barras', '7501055310241', 8, 'se pierde'],
  ['un código que termina en letra', '123456789X', 8, 'se pierde'],
  ['un código que empieza con letra', 'X123456789', 8, 'se pierde'],
  ['un lector lento', '7501055310241', 55, 'se pierde'],
  ['un lector lento con letras', 'AB1234567', 40, 'se pierde'],
  ['unas cifras de máquina que no llegan a código', '1043', 8, 'sin Enter'],
  ['un monto tecleado de prisa', '500', 70, 'vale'],
  ['un cero doble', '100', [90, 35], 'vale'],
  ['un monto largo', '12500', 120, 'vale'],
  ['una contraseña de seis cifras tecleada de prisa', '482913', 60, 'vale'],
  ['un nombre tecleado de prisa', 'refresco', 80, 'vale'],
])('en una ventana que no espera códigos, %s', (_, texto, pausa, final) => {
  dibujar(
    <Marco>
      <Lee alLeer={enSeccion} />
      <Modal open title="Abono">
        <Monto />
      </Modal>
    </Marco>,
  );
  const campo = uno<HTMLInputElement>('input');
  pasar(campo, texto, pausa);
  expect(campo.value).toBe(final === 'se pierde' ? '2' : `2${texto}`);
  expect(guardado).toHaveBeenCalledTimes(final === 'vale' ? 1 : 0);
  expect(perdida.mock.calls).toEqual(final === 'se pierde' ? [['Abono']] : []);
  // Lee stays mounted under the window, and a lost code must not fall through to it.
  expect(enSeccion).not.toHaveBeenCalled();
});

describe('donde una letra es una orden', () => {
  const orden = vi.fn();
  const abrir = () => {
    dibujar(
      <Marco>
        <Modal open title="Cobrar">
          <input type="number" onKeyDown={({ key }) => orden(key)} />
        </Modal>
      </Marco>,
    );
    return uno<HTMLInputElement>('input');
  };
  beforeEach(() => vi.useFakeTimers());
  afterEach(() => {
    vi.runAllTimers();
    vi.useRealTimers();
  });

  const RAPIDO = [5, 4, 6, 5, 5, 4, 6, 5, 5, 5, 4, 6, 5];
  // The last five gaps before Enter are 44, 50, 43, 48 and 45, whose median is 45. 1.6 times that
  // is 72, so the earlier 90, 80 and 150 are too slow to belong to the code.
  const LENTO = [49, 46, 50, 47, 48, 42, 41, 44, 50, 43, 48, 45, 44];
  it.each([
    ['un lector lento y disparejo', '200', [90, 80, 150], LENTO],
    ['la tecla del doble cero', '100', [90, 8, 120], RAPIDO],
    ['dos teclas casi juntas', '250', [12, 90, 110], RAPIDO],
    ['un lector que manda dos Enter, y el otro se atrasa', '200', [90, 80, 150], [...RAPIDO, 24]],
  ])('lo tecleado antes de pasar un producto se queda, y nada cobra: %s', (_, monto, antes, delLector) => {
    const campo = abrir();
    campo.focus();
    // Each pause goes before the key of the same index, with 5,000 opening the run. Three amount
    // digits, thirteen of the code and one Enter use 17 pauses; the second Enter is sent only in
    // the row that adds 24.
    const teclas = [...`${monto}7501055310241`, 'Enter', 'Enter'];
    [5_000, ...antes, ...delLector].forEach((pausa, i) => {
      act(() => vi.advanceTimersByTime(pausa));
      const key = teclas[i]!;
      const code = key === 'Enter' ? key : `Digit${key}`;
      if (!teclear(key, { code, t: alRato(pausa) }).defaultPrevented && key !== 'Enter') campo.value += key;
    });
    expect(campo.value).toBe(monto);
    expect(orden).not.toHaveBeenCalledWith('Enter');
    expect(perdida).toHaveBeenCalledOnce();
  });

  it('la primera de un código no manda', () => {
    pasar(abrir(), 'TF1234567', 8);
    vi.runAllTimers();
    expect(orden).not.toHaveBeenCalled();
    expect(perdida).toHaveBeenCalledOnce();
  });

  it('la de un lector lento tampoco', () => {
    abrir().focus();
    // Ni aunque la computadora entregue tarde sus teclas.
    for (const llegaCada of [40, 55]) {
      alRato(5_000);
      for (const letra of 'TF1234567') {
        teclear(letra, { code: /\d/.test(letra) ? `Digit${letra}` : `Key${letra}`, t: alRato(40) });
        // The stamps stay 40 ms apart while delivery takes 40 or 55, so time passing on the timers
        // must not be enough to release the T.
        act(() => vi.advanceTimersByTime(llegaCada));
      }
      teclear('Enter', { t: alRato(40) });
    }
    expect(orden).not.toHaveBeenCalled();
    expect(perdida).toHaveBeenCalledTimes(2);
  });

  it('la de una persona sí, y lo que teclea después llega después', () => {
    abrir().focus();
    teclear('t', { code: 'KeyT', t: alRato(5_000) });
    act(() => vi.advanceTimersByTime(100));
    expect(orden.mock.calls).toEqual([['t']]);
    teclear('f', { code: 'KeyF', t: alRato(1_000) });
    // No timer advances between these two keys: the arrival of Escape has to let the held f out
    // first, or the order would be reversed.
    teclear('Escape', { t: alRato(10) });
    expect(orden.mock.calls).toEqual([['t'], ['f'], ['Escape']]);
  });

  it('cada espacio aprieta, por seguidos que vayan, y no es parte del código que viene detrás', () => {
    dibujar(<Lee alLeer={enSeccion} />);
    alRato(5_000);
    // The two gaps of 12 in a row would look machine-made between digits, yet no space is blocked,
    // and the code read afterwards carries none of them.
    const espacios = [0, 35, 12, 12].map((ms) => teclear(' ', { code: 'Space', t: alRato(ms) }));
    expect(espacios.map(({ defaultPrevented }) => defaultPrevented)).toEqual([false, false, false, false]);
    for (const cifra of '7501055310241') teclear(cifra, { code: `Digit${cifra}`, t: alRato(5) });
    teclear('Enter', { t: alRato(5) });
    expect(enSeccion.mock.calls).toEqual([['7501055310241']]);
  });

  it('un código sin Enter también se pierde, y el Enter que llega tarde no aprieta nada', () => {
    const campo = abrir();
    campo.focus();
    alRato(5_000);
    for (const cifra of '7501055310241') teclear(cifra, { code: `Digit${cifra}`, t: alRato(5) });
    act(() => vi.advanceTimersByTime(200));
    expect(perdida).toHaveBeenCalledOnce();
    expect(campo.value).toBe('');
    // At 220 ms after the last digit the Enter is still taken as the lost code's own; the next
    // one, 680 ms later, passes.
    expect(teclear('Enter', { t: alRato(220) }).defaultPrevented).toBe(true);
    expect(teclear('Enter', { t: alRato(680) }).defaultPrevented).toBe(false);
  });

  it('lo que la computadora entrega tarde de un código perdido no se queda en el campo', () => {
    const campo = abrir();
    campo.focus();
    const empieza = alRato(5_000);
    const pasarCifra = (cifra: string, i: number) =>
      teclear(cifra, { code: `Digit${cifra}`, t: empieza + i * 5 }).defaultPrevented;
    [...'75010553102'].forEach(pasarCifra);
    act(() => vi.advanceTimersByTime(200));
    expect(perdida).toHaveBeenCalledOnce();
    // Both digits carry times that continue the code in 5 ms steps, though they arrive after the
    // loss was announced. They are blocked and cause no second notice.
    expect([pasarCifra('4', 11), pasarCifra('1', 12)]).toEqual([true, true]);
    expect(teclear('Enter', { t: empieza + 65 }).defaultPrevented).toBe(true);
    expect(perdida).toHaveBeenCalledOnce();
  });
});

it('un código es de la ventana de encima, si lo espera; al cerrarla, de la sección', () => {
  const pantalla = (abierta: 'buscar' | 'confirmar' | null) => (
    <Marco>
      <Lee alLeer={enSeccion} />
      <Modal open={abierta !== null} title="Buscar">
        <Lee alLeer={enVentana} />
        <Modal open={abierta === 'confirmar'} title="¿Seguro?" />
      </Modal>
    </Marco>
  );
  const otraVez = dibujar(pantalla('buscar'));
  escanear('7501055310241');
  expect(enVentana).toHaveBeenCalledWith('7501055310241');
  // Both windows are open now and the upper one has no reader, so the code is lost under its title
  // instead of reaching the reader in the window below.
  otraVez(pantalla('confirmar'));
  escanear('7501055310241');
  expect(perdida).toHaveBeenCalledWith('¿Seguro?');
  otraVez(pantalla(null));
  escanear('123456789X');
  expect(enSeccion.mock.calls).toEqual([['123456789X']]);
  expect(enVentana).toHaveBeenCalledOnce();
});

it('una sección que no lee códigos también lo dice', () => {
  dibujar(<Marco />);
  escanear('7501055310241');
  expect(perdida.mock.calls).toEqual([[null]]);
});

it('un campo que recibe códigos se queda con las cifras y no con su Enter', () => {
  dibujar(
    <Marco>
      <Lee alLeer={enSeccion} />
      <Monto recibe />
    </Marco>,
  );
  const campo = uno<HTMLInputElement>('input');
  pasar(campo, '7501055310241', 8);
  // The code takes the place of the initial 2 instead of following it.
  expect(campo.value).toBe('7501055310241');
  expect([guardado, enSeccion, perdida].flatMap((f) => f.mock.calls)).toEqual([]);
});
