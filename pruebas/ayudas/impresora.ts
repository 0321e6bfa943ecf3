import { chmodSync, existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join } from 'node:path';
import { carpetaPasajera } from './carpeta.ts';

/** Una impresora del sistema que guarda lo que le mandan: la orden en el primer renglón y luego el PDF. */
export function ponerImpresora(nombre: string) {
  const carpeta = carpetaPasajera();
  const papel = join(carpeta, 'papel');
  const programa = (archivo: string, guion: string) => {
    writeFileSync(join(carpeta, archivo), `#!/bin/sh\n${guion}\n`);
    chmodSync(join(carpeta, archivo), 0o755);
  };
  programa('lpstat', `echo '${nombre}'`);
  programa('lp', `{ echo "$*"; cat; } > '${papel}'`);
  return {
    entorno: { PATH: `${carpeta}${delimiter}${process.env.PATH}` },
    leerPapel: () => (existsSync(papel) ? readFileSync(papel, 'latin1') : ''),
  };
}
