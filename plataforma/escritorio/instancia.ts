import { mkdirSync, readdirSync, readFileSync, rmSync, watch, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { procesoVivo } from '../procesoVivo.ts';

/** Lo que el segundo arranque le cuenta al primero. */
export interface Llamado {
  argumentos: string[];
  carpeta: string;
}

/**
 * Un solo programa por carpeta de datos. El primero deja su número de proceso; el que llega después
 * le deja un recado y se va. Todo es síncrono porque Electron contesta así.
 */
export function tomarCandado(datos: string, alLlamar: (llamado: Llamado) => void): (() => void) | null {
  const carpeta = join(datos, 'instancia');
  const candado = join(carpeta, 'candado');
  mkdirSync(carpeta, { recursive: true });
  for (let intento = 0; intento < 2; intento++) {
    try {
      writeFileSync(candado, String(process.pid), { flag: 'wx' });
      return recibirLlamados(carpeta, candado, alLlamar);
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
      if (procesoVivo(Number(readFileSync(candado, 'utf8')))) break;
      rmSync(candado, { force: true });
    }
  }
  const llamado: Llamado = { argumentos: process.argv, carpeta: process.cwd() };
  writeFileSync(join(carpeta, `llamado-${process.pid}`), JSON.stringify(llamado));
  return null;
}

function recibirLlamados(carpeta: string, candado: string, alLlamar: (llamado: Llamado) => void): () => void {
  const atender = () => {
    for (const nombre of readdirSync(carpeta).filter((n) => n.startsWith('llamado-'))) {
      const archivo = join(carpeta, nombre);
      try {
        const llamado = JSON.parse(readFileSync(archivo, 'utf8')) as Llamado;
        rmSync(archivo);
        alLlamar(llamado);
      } catch {
        // Todavía lo están escribiendo: el siguiente aviso de la carpeta lo encuentra completo.
      }
    }
  };
  // Los recados de una vida anterior ya no son para nadie.
  for (const nombre of readdirSync(carpeta)) if (nombre !== 'candado') rmSync(join(carpeta, nombre));
  const vigia = watch(carpeta, atender);
  vigia.unref();
  return () => {
    vigia.close();
    rmSync(candado, { force: true });
  };
}
