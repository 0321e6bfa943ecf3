import 'fake-indexeddb/auto';
import { expect, test, vi } from 'vitest';
import { guardarFirme, recordarLoFirme } from './memoriaFirme.ts';

test('lo que el navegador no alcanzó a escribir regresa al abrir, como quedó la última vez', async () => {
  for (const nombre of ['Caja', 'Caja 2', 'Mostrador']) guardarFirme('nombre', nombre);
  guardarFirme('impresora', 'TICKETS');
  localStorage.setItem('otra', 'sigue');

  await vi.waitFor(async () => {
    localStorage.removeItem('impresora');
    localStorage.setItem('nombre', 'Caja');
    await recordarLoFirme();
    expect({ ...localStorage }).toEqual({ nombre: 'Mostrador', impresora: 'TICKETS', otra: 'sigue' });
  });
});
