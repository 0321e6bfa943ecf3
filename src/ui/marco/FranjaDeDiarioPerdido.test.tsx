/*
 * Checks what the lost-journal strip says when the journal in IndexedDB and the witness kept in
 * localStorage disagree. The tests write batches, swap IndexedDB for an empty one or put back an
 * earlier localStorage, then open the shop again and read the text. Both stores carry state from
 * one opening to the next, so the order of the steps matters.
 */
import { IDBDatabase, IDBFactory } from 'fake-indexeddb';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { beforeEach, expect, test, vi } from 'vitest';
import { leerCola } from '../../state/incidencias/cola.ts';
import { atenderFallasDeLosDatos } from '../../state/incidencias/subirIncidencias.ts';
import { crearTestigo, olvidarDiarioPerdido, salirDeDudas } from '../../state/nube/diarioPerdido.ts';
import { abrirDiario, type Lote } from '../../state/repositorio/diario.ts';
import type { Salida } from '../../state/repositorio/salida.ts';
import { FranjaDeDiarioPerdido } from './FranjaDeDiarioPerdido.tsx';

vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
atenderFallasDeLosDatos();

/**
 * The key starts with the timestamp in base 36, so a batch carries its own time. Month 11 is
 * December, which is why the strip is expected to say 21 de diciembre.
 */
const lote = (hora: number): Lote => ({
  clave: `${new Date(2026, 11, 21, hora).getTime().toString(36)}-x`,
  escrituras: [],
  sellos: [],
});

/** Lo que había en el diario. */
async function trabajar(...lotes: Lote[]): Promise<void> {
  const diario = abrirDiario('diario', crearTestigo('t1'));
  await diario.leer();
  await diario.guardar(lotes, []);
}

/** Abre la tienda otra vez, y dice la franja. */
async function abrirDeNuevo(enLaNube: readonly Lote[] = []): Promise<string> {
  const leido = abrirDiario('diario', crearTestigo('t1')).leer();
  await salirDeDudas('t1', {
    lista: leido.then(() => {}),
    cerrada: false,
    // Plays the cloud: an object means that the batch with that seal arrived, and null that it did
    // not.
    leer: async (_campo: string, sello: string) =>
      enLaNube.some(({ clave }) => clave === sello) ? {} : null,
  } as Salida);
  const pagina = createRoot(document.body);
  act(() => pagina.render(<FranjaDeDiarioPerdido />));
  const dice = document.body.textContent ?? '';
  act(() => pagina.unmount());
  return dice;
}

/**
 * A new factory has no databases, so the journal vanishes while localStorage stays as it was.
 */
const danar = () => vi.stubGlobal('indexedDB', new IDBFactory());

beforeEach(() => {
  danar();
  localStorage.clear();
  olvidarDiarioPerdido();
});

test('con el diario vacío se dice desde cuándo puede faltar, también al abrir después, y soporte se entera', async () => {
  expect(await abrirDeNuevo()).toBe('');
  await trabajar(lote(9), lote(10));
  expect(await abrirDeNuevo()).toBe('');
  danar();
  expect(await abrirDeNuevo()).toMatch(/Desde las 0?9:00.* del 21 de diciembre puede faltar/);
  expect(await abrirDeNuevo()).toMatch(/puede faltar/);
  expect(leerCola()).toMatchObject([{ gravedad: 'grave', repeticiones: 1 }]);
});

test('si lo último que había no está en el diario ni en la nube, también', async () => {
  await trabajar(lote(9), lote(10));
  // Builds a journal that lags behind its witness: it holds only the 9:00 batch, while the
  // restored localStorage dates from when 10:00 was saved too. The strip stays quiet if the cloud
  // has the 10:00 batch and speaks if it does not.
  const antes = { ...localStorage };
  danar();
  localStorage.clear();
  await trabajar(lote(9));
  Object.assign(localStorage, antes);
  expect(await abrirDeNuevo([lote(10)])).toBe('');
  Object.assign(localStorage, antes);
  expect(await abrirDeNuevo()).toMatch(/Desde las 0?9:00/);
});

test('lo que se daña con la tienda abierta se vuelve a escribir', async () => {
  const diario = abrirDiario('diario', crearTestigo('t1'));
  await diario.leer();
  await diario.guardar([lote(9)], []);
  danar();
  // Makes the next transaction fail once, as a closed connection would. The second guardar must
  // then write the 10:00 batch and also the 9:00 one, which went with the old database.
  vi.spyOn(IDBDatabase.prototype, 'transaction').mockImplementationOnce(() => {
    throw new DOMException('La base se cerró', 'InvalidStateError');
  });
  await expect(diario.guardar([lote(10)], [])).rejects.toThrow();
  await diario.guardar([lote(10)], []);
  expect(await abrirDiario('diario').leer()).toEqual([lote(9), lote(10)]);
  expect(await abrirDeNuevo()).toBe('');
});
