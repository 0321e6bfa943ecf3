import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { repararBases } from './bases.ts';

test.each<[string, archivos: Record<string, string>, queda: string | null]>([
  ['que está bien', { CURRENT: 'MANIFEST-000004\n', 'MANIFEST-000004': '', 'MANIFEST-000009': '' }, '4'],
  [
    'con una letra cambiada',
    { CURRENT: 'MANIFEST=000009\n', 'MANIFEST-000004': '', 'MANIFEST-000009': '' },
    '9',
  ],
  ['que perdió el renglón', { 'MANIFEST-000004': '' }, '4'],
  ['que perdió por dónde empezar', { CURRENT: 'MANIFEST-000004\n', '000003.log': '' }, null],
])('una base %s se puede abrir', (_, archivos, queda) => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const datos = mkdtempSync(join(tmpdir(), 'tarvi-bases-'));
  const base = join(datos, 'WebStorage/1/IndexedDB/indexeddb.leveldb');
  mkdirSync(base, { recursive: true });
  for (const [archivo, dice] of Object.entries(archivos)) writeFileSync(join(base, archivo), dice);
  repararBases(datos);
  if (queda) expect(readFileSync(join(base, 'CURRENT'), 'utf8')).toBe(`MANIFEST-00000${queda}\n`);
  else expect(readdirSync(base)).toEqual(['000003.log']);
  rmSync(datos, { recursive: true });
});
