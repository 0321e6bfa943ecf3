/*
 * Exercises the chart component against a fake library, since what matters here is when it draws
 * and not the picture. Each `setOption` call leaves one entry in `aplicadas`, so that list tells
 * how many drawings happened and with what. Drawing goes through a queue after the library loads,
 * so the tests wait for the queue to empty before they look.
 */
import { act } from 'react';
import { beforeEach, expect, it, vi } from 'vitest';
import { dibujar, uno } from '../pruebas/dibujar.tsx';
import { cargarLibreriaGraficas } from './cargarLibreriaGraficas.ts';
import { encolarDibujo, esperarRespiro } from './colaDeDibujo.ts';
import { GraficaMesa } from './GraficaMesa.tsx';

// Vitest hoists this above the imports, so the component also receives the mock and the real
// library is never loaded.
vi.mock('./cargarLibreriaGraficas.ts', () => ({ cargarLibreriaGraficas: vi.fn() }));

interface OpcionDePrueba {
  title?: { text: string };
  tooltip?: { formatter: string };
}

const aplicadas: unknown[] = [];
const tirar = vi.fn();
/**
 * Elements under observation; empty after an unmount means the observer was disconnected or never
 * started.
 */
const vigilados = new Set<Element>();

class Vigilante {
  observe(elemento: Element) {
    vigilados.add(elemento);
  }
  disconnect() {
    vigilados.clear();
  }
}

beforeEach(() => {
  aplicadas.length = 0;
  tirar.mockClear();
  vi.stubGlobal('ResizeObserver', Vigilante);
  vi.mocked(cargarLibreriaGraficas).mockResolvedValue({
    init: () => ({
      // The tooltip wins over the title: an entry reading `ventas` proves that the option arrived
      // without its tooltip.
      setOption: ({ title, tooltip }: OpcionDePrueba) => aplicadas.push(tooltip?.formatter ?? title?.text),
      resize: vi.fn(),
      getWidth: () => 100,
      dispatchAction: vi.fn(),
      dispose: tirar,
    }),
  } as never);
});

const grafica = (text: string) => <GraficaMesa opcion={{ title: { text } }} etiqueta="Ventas" />;
/** La librería llegó y todo lo que se formó ya se dibujó. */
const trasLaCola = () => act(() => esperarRespiro().then(() => encolarDibujo(() => {})));

it('se dibuja una vez con lo último, y otra solo si cambian sus datos', async () => {
  const redibujar = dibujar(grafica('ayer'));
  expect(uno('.mesa-grafica').dataset.cargando).toBe('');
  // Replaced before the queue gets to run, so `ayer` must never reach the library.
  redibujar(grafica('hoy'));
  await trasLaCola();
  expect(aplicadas).toEqual(['hoy']);
  expect(uno('.mesa-grafica').dataset.cargando).toBeUndefined();

  // A new object with equal content must add no entry; only `mañana` does.
  redibujar(grafica('hoy'));
  redibujar(grafica('mañana'));
  await trasLaCola();
  expect(aplicadas).toEqual(['hoy', 'mañana']);

  redibujar(null);
  expect(tirar).toHaveBeenCalledOnce();
  expect(vigilados.size).toBe(0);
});

it('al cambiar de periodo no enseña el de antes, aunque los dos digan lo mismo', async () => {
  const de = (periodo: string, text: string) => <GraficaMesa opcion={{ title: { text } }} sobre={periodo} />;
  const redibujar = dibujar(de('hoy', '$10'));
  await trasLaCola();
  redibujar(de('hoy', '$20'));
  // Same `sobre`, new amount: the previous drawing may stay in view while the next one waits, so
  // there is no loading mark.
  expect(uno('.mesa-grafica').dataset.cargando).toBeUndefined();
  for (const [periodo, cifra] of [
    ['ayer', '$30'],
    ['antier', '$30'],
  ] as const) {
    // Going from `ayer` to `antier` the option stays equal at `$30`. The change of `sobre` alone
    // has to raise the loading mark, and the mark must still come down although the data did not
    // change.
    redibujar(de(periodo, cifra));
    expect(uno('.mesa-grafica').dataset.cargando).toBe('');
    await trasLaCola();
    expect(uno('.mesa-grafica').dataset.cargando).toBeUndefined();
  }
});

it('sus pistas llegan con el ratón, y ya no se van', async () => {
  const conPista = (pista: string) => (
    <GraficaMesa opcion={{ title: { text: 'ventas' }, tooltip: { formatter: pista } }} />
  );
  const redibujar = dibujar(conPista('$10'));
  await trasLaCola();
  expect(aplicadas).toEqual(['ventas']);
  const raton = (tipo: string) =>
    act(() => void uno('.mesa-grafica').dispatchEvent(new MouseEvent(tipo, { bubbles: true })));
  raton('pointermove');
  // The first movement brings a second drawing, now with the tooltip, at some later moment; hence
  // the polling.
  await vi.waitFor(() => expect(aplicadas).toEqual(['ventas', '$10']));
  raton('pointermove');
  redibujar(conPista('$20'));
  await trasLaCola();
  // The second movement added nothing, and `$20` arrived with its tooltip without the pointer
  // moving again.
  expect(aplicadas).toEqual(['ventas', '$10', '$20']);
});

it('la que se va antes de dibujarse no deja nada', async () => {
  const redibujar = dibujar(grafica('hoy'));
  redibujar(null);
  await trasLaCola();
  expect(aplicadas).toEqual([]);
  expect(vigilados.size).toBe(0);
});

it('una que falla lo dice, y las demás siguen', async () => {
  const queja = vi.spyOn(console, 'error').mockImplementation(() => {});
  // Only the first load fails; the second chart falls back to the resolved value set in
  // `beforeEach`.
  vi.mocked(cargarLibreriaGraficas).mockRejectedValueOnce(new Error('sin librería'));
  dibujar(
    <>
      {grafica('mala')}
      {grafica('buena')}
    </>,
  );
  // A queued step that throws rejects its own promise, and the queue must go on to draw `buena`.
  const fallido = encolarDibujo(() => {
    throw new Error('este paso no se pudo');
  });
  await expect(fallido).rejects.toThrow('este paso');
  await trasLaCola();
  expect(uno('.mesa-vacio').textContent).toBe('No pude dibujar esta gráfica en este equipo.');
  expect(aplicadas).toEqual(['buena']);
  expect(queja).toHaveBeenCalledWith(
    '[mesa] no se pudo cargar la biblioteca de gráficas:',
    expect.objectContaining({ message: 'sin librería' }),
  );
});
