import 'fake-indexeddb/auto';
import { forceCloseDatabase } from 'fake-indexeddb';
import { expect, test, vi } from 'vitest';
import { abrirGuardadoFirme } from './guardadoFirme.ts';
import { abrirDiario, type Lote } from './repositorio/diario.ts';

const VENTA: Lote = { clave: '1-a', escrituras: [], sellos: ['venta:1'] };

/** Sus tipos piden la clase de la base, y recibe una. */
const cerrar = (base: IDBDatabase) => forceCloseDatabase(base as never);

function alConfirmar(hacer: (paso: IDBTransaction) => void): void {
  vi.spyOn(IDBTransaction.prototype, 'commit').mockImplementationOnce(function (this: IDBTransaction) {
    hacer(this);
  });
}

/** Como con el disco lleno: no contesta ni sí ni no, y aquí además sí quedó. */
function cerrarSinContestar(paso: IDBTransaction): void {
  paso.addEventListener('complete', (fin) => fin.stopImmediatePropagation());
  cerrar(paso.db);
}

test('si el navegador cierra el diario a medio guardar es una falla, y al guardarla otra vez la venta está una vez', async () => {
  const diario = abrirDiario('diario');
  await diario.leer();
  alConfirmar(cerrarSinContestar);
  await expect(diario.guardar([VENTA], [])).rejects.toThrow('cerró');
  await diario.guardar([VENTA], []);
  expect(await abrirDiario('diario').leer()).toEqual([VENTA]);
});

test('lo que tiene que aguantar un apagón contesta aunque el navegador cierre la base, y se puede volver a guardar', async () => {
  const guardado = abrirGuardadoFirme<string>('tickets', 'abiertos');
  const poner = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(function (
    this: IDBObjectStore,
    valor,
    clave,
  ) {
    setTimeout(() => cerrarSinContestar(this.transaction));
    return this.add(valor, clave);
  });
  expect(await guardado.guardar('ticket', 'agua')).toBeNull();
  poner.mockRestore();
  await guardado.guardar('ticket', 'agua y pan');
  expect(await guardado.leer('ticket')).toBe('agua y pan');
});
