import { appendFileSync, mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';

export type Nivel = 'INFO' | 'WARN' | 'ERROR';
export type Anotar = (nivel: Nivel, ...partes: unknown[]) => void;

const TOPE_BYTES = 256 * 1024;
const LO_QUE_QUEDA = 64 * 1024;

/**
 * El diario de las actualizaciones, para entender a una tienda que no puede bajarlas. No sale de la
 * computadora, y si no se puede escribir no detiene nada.
 */
export function crearRegistro(ruta: string): Anotar {
  return (nivel, ...partes) => {
    const texto = partes.map((parte) => (parte instanceof Error ? parte.message : String(parte))).join(' ');
    if (nivel === 'ERROR') console.error('[actualizaciones]', texto);
    try {
      mkdirSync(dirname(ruta), { recursive: true });
      recortar(ruta);
      appendFileSync(ruta, `${new Date().toISOString()} ${nivel} ${texto}\n`);
    } catch {
      // Sin diario también se actualiza.
    }
  };
}

function recortar(ruta: string): void {
  const datos = statSync(ruta, { throwIfNoEntry: false });
  if (datos && datos.size > TOPE_BYTES) writeFileSync(ruta, readFileSync(ruta, 'utf8').slice(-LO_QUE_QUEDA));
}
