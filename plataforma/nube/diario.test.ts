// @vitest-environment node
import fs, { mkdtempSync, rmSync, writeSync } from 'node:fs';
import { syncBuiltinESMExports } from 'node:module';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { Almacen } from './almacen.ts';
import { leer, poner } from './registros.ts';

test('con el disco lleno se pierde esa escritura, no el diario', () => {
  const carpeta = mkdtempSync(join(tmpdir(), 'diario-'));
  const guardar = (almacen: Almacen, id: string) => almacen.confirmar([poner(`cosas/${id}`, { id })]);
  const antes = new Almacen(Date.now, carpeta);
  guardar(antes, 'a');
  // Twenty characters with no line end reach the file before the write fails, so apuntar has to
  // cut it back to its earlier size.
  const disco = vi.spyOn(fs, 'writeFileSync').mockImplementation((archivo, renglon) => {
    writeSync(archivo as number, String(renglon).slice(0, 20));
    throw new Error('ENOSPC');
  });
  // Named imports of node:fs see the spy, and later its removal, only after this call; without it
  // diario.ts would keep using the real function.
  syncBuiltinESMExports();
  expect(() => guardar(antes, 'b')).toThrow('ENOSPC');
  disco.mockRestore();
  syncBuiltinESMExports();
  guardar(antes, 'c');
  antes.cerrar();

  const despues = new Almacen(Date.now, carpeta);
  // Had the scrap of b stayed, c would be glued to it and this reopening would meet a line it
  // cannot parse.
  expect(['a', 'b', 'c'].map((id) => leer(despues, `cosas/${id}`))).toEqual([{ id: 'a' }, null, { id: 'c' }]);
  despues.cerrar();
  rmSync(carpeta, { recursive: true });
});
