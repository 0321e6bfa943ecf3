import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** Del más fuerte al más débil; lo que ya estaba puesto afuera gana a los dos. */
const ARCHIVOS = ['.env.local', '.env'];

const LLAVES_POR_PROVEEDOR = new Map([
  ['deepseek', ['DEEPSEEK_API_KEY']],
  ['openrouter', ['OPENROUTER_API_KEY']],
]);
const LLAVES_DE_BEDROCK = ['AWS_ACCESS_KEY_ID', 'AWS_SECRET_ACCESS_KEY'];

export interface EntornoIA {
  /** Archivos que se leyeron. */
  cargado: string[];
  /** Nombres de las llaves que faltan, nunca su valor. */
  faltan: string[];
}

/** Lee las llaves del asistente en modo local (desarrollo) y dice cuáles faltan. */
export function cargarEntorno(raiz: string, entorno: NodeJS.ProcessEnv = process.env): EntornoIA {
  const cargado = ARCHIVOS.filter((nombre) => {
    const texto = leer(join(raiz, 'backend', nombre));
    if (texto === null) return false;
    for (const linea of texto.split(/\r?\n/)) anotar(linea, entorno);
    return true;
  });
  const proveedor = (entorno.IA_PROVEEDOR ?? 'bedrock').trim().toLowerCase();
  const llaves = LLAVES_POR_PROVEEDOR.get(proveedor) ?? LLAVES_DE_BEDROCK;
  return { cargado, faltan: llaves.filter((llave) => !entorno[llave]) };
}

function leer(ruta: string): string | null {
  try {
    return readFileSync(ruta, 'utf8');
  } catch {
    return null;
  }
}

function anotar(linea: string, entorno: NodeJS.ProcessEnv): void {
  const [, nombre, crudo] = /^([A-Za-z_]\w*)\s*=(.*)$/.exec(linea) ?? [];
  const valor = crudo?.trim().replace(/^["']/, '').replace(/["']$/, '');
  if (nombre && valor && entorno[nombre] === undefined) entorno[nombre] = valor;
}
