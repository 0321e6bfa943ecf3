import {
  closeSync,
  fstatSync,
  fsyncSync,
  ftruncateSync,
  mkdirSync,
  openSync,
  readFileSync,
  renameSync,
  rmSync,
  truncateSync,
  writeFileSync,
  writeSync,
} from 'node:fs';
import { join } from 'node:path';
import { procesoVivo } from '../procesoVivo.ts';
import type { Campos } from './valores.ts';

/** Un documento en el diario: su ruta, cuándo nació y sus campos, o null si se borró. */
export type Apunte = [ruta: string, creado: number, campos: Campos | null];

/** Un renglón del diario: todo lo que cambió con un mismo número. */
export interface Renglon {
  n: number;
  d: Apunte[];
}

/** Sin carpeta no se guarda nada: la nube vive lo que su proceso. */
export interface Diario {
  apuntar(renglon: Renglon): void;
  cerrar(): void;
}

const SALTO = 10;

/**
 * Un archivo en el que cada cambio es un renglón, escrito antes de contestarle a la página: si el
 * proceso muere, lo contestado está y lo que quedó a medias no.
 */
export class DiarioEnCarpeta implements Diario {
  readonly #archivo: string;
  readonly #candado: string;
  #abierto: number;

  constructor(carpeta: string) {
    mkdirSync(carpeta, { recursive: true, mode: 0o700 });
    this.#archivo = join(carpeta, 'nube.jsonl');
    this.#candado = join(carpeta, 'en-uso');
    tomarCandado(this.#candado, carpeta);
    this.#abierto = openSync(this.#archivo, 'a', 0o600);
  }

  /** Los renglones guardados. Un último renglón sin terminar se descarta: nadie recibió su respuesta. */
  leer(): { nacio: number; renglones: Renglon[] } | null {
    const datos = readFileSync(this.#archivo);
    const hasta = datos.lastIndexOf(SALTO) + 1;
    if (hasta < datos.length) truncateSync(this.#archivo, hasta);
    const renglones: unknown[] = [];
    for (let desde = 0; desde < hasta; ) {
      const fin = datos.indexOf(SALTO, desde);
      renglones.push(JSON.parse(datos.toString('utf8', desde, fin)));
      desde = fin + 1;
    }
    const [primero, ...resto] = renglones as [{ nacio: number }?, ...Renglon[]];
    return primero ? { nacio: primero.nacio, renglones: resto } : null;
  }

  /** Escribe el diario de nuevo, solo con lo vigente. El viejo queda hasta que el nuevo está entero. */
  rehacer(nacio: number, renglones: Iterable<Renglon>): void {
    const nuevo = `${this.#archivo}.nuevo`;
    const archivo = openSync(nuevo, 'w', 0o600);
    writeSync(archivo, `${JSON.stringify({ nacio })}\n`);
    for (const renglon of renglones) writeSync(archivo, `${JSON.stringify(renglon)}\n`);
    fsyncSync(archivo);
    closeSync(archivo);
    closeSync(this.#abierto);
    renameSync(nuevo, this.#archivo);
    this.#abierto = openSync(this.#archivo, 'a', 0o600);
  }

  apuntar(renglon: Renglon): void {
    const { size } = fstatSync(this.#abierto);
    try {
      writeFileSync(this.#abierto, `${JSON.stringify(renglon)}\n`);
    } catch (error) {
      // Con el disco lleno queda medio renglón: el siguiente se le pegaría y el diario ya no se leería.
      ftruncateSync(this.#abierto, size);
      throw error;
    }
  }

  cerrar(): void {
    closeSync(this.#abierto);
    rmSync(this.#candado, { force: true });
  }
}

// Dos nubes sobre la misma carpeta mezclarían sus diarios.
function tomarCandado(candado: string, carpeta: string): void {
  try {
    const archivo = openSync(candado, 'wx', 0o600);
    writeSync(archivo, String(process.pid));
    closeSync(archivo);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
    if (procesoVivo(Number(readFileSync(candado, 'utf8')))) {
      throw new Error(`Otra nube local está usando la carpeta ${carpeta}.`);
    }
    rmSync(candado, { force: true });
    tomarCandado(candado, carpeta);
  }
}
