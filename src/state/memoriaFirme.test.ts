/*
 * Checks that saved values survive when localStorage and the disk copy disagree. The fake
 * IndexedDB is installed first and lasts through the whole run, while localStorage is emptied
 * before each test; clearing sessionStorage tells a newly opened window from a reload. Disk writes
 * finish later and nobody can await them, so the tests keep reopening until the value turns up.
 */
import 'fake-indexeddb/auto';
import { beforeEach, expect, test, vi } from 'vitest';
import { abrirGuardadoFirme } from './guardadoFirme.ts';

/**
 * A new module over the same storage. The session mark is still there, so nothing is copied back
 * from the disk.
 */
async function recargar() {
  vi.resetModules();
  const pagina = await import('./memoriaFirme.ts');
  await pagina.recordarLoFirme();
  return pagina;
}

/** Otra ventana, después de un apagón o de cerrar. */
function abrir() {
  sessionStorage.clear();
  return recargar();
}

beforeEach(() => localStorage.clear());

test('lo que el navegador no alcanzó a escribir regresa al abrir, como quedó la última vez', async () => {
  const { guardarFirme } = await abrir();
  // Written without the mirror, so the disk knows nothing of it and the recovery must leave it
  // untouched.
  localStorage.setItem('otra', 'sigue');
  guardarFirme('nombre', 'Caja');
  // A snapshot with the count at 1. The three saves below take it to 4, so on reopening the disk's
  // 3 for 'Mostrador' and 4 for 'TICKETS' are both newer and win.
  const loQueAlcanzo = Object.entries(localStorage);
  for (const nombre of ['Caja 2', 'Mostrador']) guardarFirme('nombre', nombre);
  guardarFirme('impresora', 'TICKETS');

  await vi.waitFor(async () => {
    // Each try goes back to the snapshot, because the previous opening may already have raised the
    // count in localStorage.
    localStorage.clear();
    for (const [clave, valor] of loQueAlcanzo) localStorage.setItem(clave, valor);
    await abrir();
    expect({ ...localStorage }).toMatchObject({ nombre: 'Mostrador', impresora: 'TICKETS', otra: 'sigue' });
  }, 10_000);

  // Y lo que se llevó un archivo dañado.
  localStorage.removeItem('nombre');
  // The count is now up to date, so this value returns only because its key is missing.
  await abrir();
  expect(localStorage.getItem('nombre')).toBe('Mostrador');
});

test('lo último que se cambió antes de cerrar se queda, aunque al disco no le diera tiempo', async () => {
  const { guardarFirme } = await abrir();
  guardarFirme('nombre', 'Caja');
  await vi.waitFor(async () => {
    localStorage.clear();
    await abrir();
    expect(localStorage.getItem('nombre')).toBe('Caja');
  }, 10_000);

  const pagina = await abrir();
  // An open request that never answers, like a disk that had no time. localStorage is left with a
  // count one above the disk's, so the older 'Caja' there must not replace 'Bodega'.
  vi.stubGlobal('indexedDB', { open: () => ({}) });
  pagina.guardarFirme('nombre', 'Bodega');
  vi.unstubAllGlobals();
  await abrir();
  expect(localStorage.getItem('nombre')).toBe('Bodega');
});

test('lo que se borra a propósito no regresa al recargar', async () => {
  const { guardarFirme } = await abrir();
  guardarFirme('impresora', 'TICKETS');
  await vi.waitFor(async () => {
    localStorage.clear();
    await abrir();
    expect(localStorage.getItem('impresora')).toBe('TICKETS');
  }, 10_000);

  localStorage.removeItem('impresora');
  // It has to be a reload: opening a new window would take the missing key for a loss and bring it
  // back.
  await recargar();
  expect(localStorage.getItem('impresora')).toBeNull();
});

test('lo que guardó una versión anterior también regresa', async () => {
  // A bare string, stored without a count, is read as count 0. It can fill a missing key but never
  // replace a value that is present.
  await abrirGuardadoFirme<string>('tarvi.memoria', 'valores').guardar('deAntes', 'Caja 3');
  await abrir();
  expect(localStorage.getItem('deAntes')).toBe('Caja 3');
});
