import { mkdtempSync } from 'node:fs';
import { rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { onTestFinished } from 'vitest';

/**
 * Una carpeta para esta prueba, que se borra cuando ya se cerró todo lo que abrió. Con la misma, una computadora se
 * apaga y vuelve a encender con lo suyo.
 */
export function carpetaPasajera(): string {
  const carpeta = mkdtempSync(join(tmpdir(), 'tarvi-carpeta-'));
  onTestFinished(() => rm(carpeta, { recursive: true, force: true, maxRetries: 10 }));
  return carpeta;
}
