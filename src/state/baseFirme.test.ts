/*
 * Drives the browser's firm storage over fake IndexedDB through two failures: a connection closed
 * halfway through a save, and an open that gets no answer in time. Each test saves again after the
 * failure and reads back what was kept. The diary rejects when its connection closes, while the
 * keyed store answers null.
 */
import 'fake-indexeddb/auto';
import { forceCloseDatabase } from 'fake-indexeddb';
import { expect, onTestFinished, test, vi } from 'vitest';
import { abrirGuardadoFirme } from './guardadoFirme.ts';
import { abrirDiario, type Lote } from './repositorio/diario.ts';

const VENTA: Lote = { clave: '1-a', escrituras: [], sellos: ['venta:1'] };

/** Como con el disco lleno: el navegador cierra la base sin contestar ni sí ni no, y aquí además sí quedó. */
function cerrarAlGuardar(): void {
  const { put } = IDBObjectStore.prototype;
  vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(function (this: IDBObjectStore, ...que) {
    // Registered inside put, so it runs ahead of the oncomplete that abrirBaseFirme assigns once
    // hacer has returned: the commit goes unheard.
    this.transaction.addEventListener('complete', (fin) => fin.stopImmediatePropagation());
    // Sus tipos piden la clase de la base, y recibe una.
    forceCloseDatabase(this.transaction.db as never);
    // The real put still runs, so the record is stored although the caller sees a failure; the
    // retry then meets its own earlier copy.
    return put.apply(this, que);
  });
}

test('si el navegador cierra el diario a medio guardar es una falla, y al guardarla otra vez la venta está una vez', async () => {
  const diario = abrirDiario('diario');
  await diario.leer();
  cerrarAlGuardar();
  await expect(diario.guardar([VENTA], [])).rejects.toThrow('cerró');
  await diario.guardar([VENTA], []);
  expect(await abrirDiario('diario').leer()).toEqual([VENTA]);
});

test('si el diario no contesta al abrirlo es una falla, y lo que conteste después no se queda abierto', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const peticion = { result: { close: vi.fn() } } as unknown as IDBOpenDBRequest;
  vi.spyOn(indexedDB, 'open').mockReturnValueOnce(peticion);
  const diario = abrirDiario('callado');
  // The expectation is attached before the timers run, so the rejection already has a handler when
  // the 30,000 ms limit fires.
  const falla = expect(diario.guardar([VENTA], [])).rejects.toThrow('a tiempo');
  await vi.runAllTimersAsync();
  await falla;
  await diario.guardar([VENTA], []);
  expect(await diario.leer()).toEqual([VENTA]);
  // The late answer arrives after a second connection took over, so this one has to be closed.
  peticion.onsuccess?.(new Event('success'));
  await vi.waitFor(() => expect(peticion.result.close).toHaveBeenCalled());
});

test('lo que tiene que aguantar un apagón contesta aunque el navegador cierre la base, y se puede volver a guardar', async () => {
  const guardado = abrirGuardadoFirme<string>('tickets', 'abiertos');
  cerrarAlGuardar();
  expect(await guardado.guardar('ticket', 'agua')).toBeNull();
  await guardado.guardar('ticket', 'agua y pan');
  expect(await guardado.leer('ticket')).toBe('agua y pan');
});
