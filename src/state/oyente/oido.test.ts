/*
 * Drives crearOido by hand, with the tests playing both the one who asks and the one who answers.
 * One counter gives the ids to escuchar and leer alike, so the numbers passed to recibir must
 * follow the order of those calls. The first test decides when the page rests; the second moves
 * the clock to reach the retry.
 */
import { expect, test, vi } from 'vitest';
import { esperarPantalla } from '../navegacion/navegacion.ts';
import type { Aviso } from './mensajes.ts';
import { crearOido } from './oido.ts';

/**
 * Together with esLaUltima, deLaNube takes an id out of urgentes. With false, ventas would stay
 * urgent and the last clientes would not wait for a rest.
 */
const nada = { documentos: [], deLaNube: true };

test('lo que alguien espera no aguarda a que la página descanse, ni se adelanta a lo que llegó antes', async () => {
  let descansar = () => {};
  vi.stubGlobal('requestIdleCallback', (tarea: IdleRequestCallback) => {
    descansar = () => tarea({ didTimeout: false, timeRemaining: () => 0 });
    return 1;
  });
  vi.stubGlobal('cancelIdleCallback', () => {
    descansar = () => {};
  });
  const { oido, recibir } = crearOido(() => {});
  const llego: string[] = [];
  const escuchar = (ruta: string, urge = false) =>
    oido.escuchar(
      { ruta },
      () => llego.push(ruta),
      () => {},
      urge,
    );
  const contestar = (id: number) =>
    recibir((): Aviso => ({ tipo: 'llego', partes: [{ id, ...nada, esLaUltima: true }], sigue: false }));
  const unRato = () => new Promise((seguir) => setTimeout(seguir, 20));

  oido.conDescansos();
  escuchar('clientes');
  contestar(1);
  await unRato();
  expect(llego).toEqual([]);

  // This read releases the clientes notice held until now: urgir calls apurar, which cancels the
  // wait. The queue keeps its order, so clientes still comes out before config.
  const leida = oido.leer({ ruta: 'config/actual' }).then(() => llego.push('config'));
  recibir(() => ({ tipo: 'leido', id: 2, respuesta: nada }));
  await leida;
  expect(llego).toEqual(['clientes', 'config']);

  escuchar('ventas', true);
  contestar(3);
  await vi.waitFor(() => expect(llego).toEqual(['clientes', 'config', 'ventas']));

  // Ya nadie espera: otra vez, cuando descanse. Aunque falte una pantalla: puede estar esperando estos datos.
  const yaCargo = esperarPantalla('seccion');
  contestar(1);
  await unRato();
  expect(llego).toHaveLength(3);
  descansar();
  await vi.waitFor(() => expect(llego.at(-1)).toBe('clientes'));
  yaCargo();
  vi.unstubAllGlobals();
});

test('un aviso que no se puede abrir no detiene a los demás, y lo que traía se pregunta otra vez', async () => {
  vi.useFakeTimers();
  const reportar = vi.fn();
  vi.stubGlobal('reportError', reportar);
  const pedidos: string[] = [];
  const { oido, recibir } = crearOido(({ tipo, id }) => pedidos.push(`${tipo} ${id}`));
  const llego: boolean[] = [];
  oido.conDescansos();
  oido.escuchar(
    { ruta: 'clientes' },
    (_parte, deNuevo) => llego.push(deNuevo),
    () => {},
  );
  // Goes unanswered, so id 2 stays in urgentes and the deliveries do not wait for a rest. It is
  // also still pending when the retry comes.
  void oido.leer({ ruta: 'config/actual' });
  const contestar = () =>
    recibir(() => ({ tipo: 'llego', partes: [{ id: 1, ...nada, esLaUltima: true }], sigue: false }));
  contestar();
  // It fails when opened, not when received, so nobody knows whose it was: five seconds later both
  // 1 and 2 are asked again.
  recibir(() => {
    throw new Error('a propósito');
  });
  contestar();
  await vi.waitFor(() => expect(llego).toEqual([false, false]));
  expect(reportar).toHaveBeenCalledOnce();

  pedidos.length = 0;
  vi.advanceTimersByTime(5_000);
  expect(pedidos).toEqual(['dejar 1', 'escuchar 1', 'leer 2']);
  contestar();
  await vi.waitFor(() => expect(llego).toEqual([false, false, true]));
  vi.useRealTimers();
  vi.unstubAllGlobals();
});
