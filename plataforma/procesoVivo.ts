import { existsSync, readFileSync } from 'node:fs';

/** Quien dejó su número en un candado puede haber muerto sin quitarlo. */
export function procesoVivo(pid: number): boolean {
  if (!(pid > 0)) return false; // un candado vacío o que no se entiende
  // Un proceso terminado que nadie ha recogido todavía contesta a las señales, pero ya no estorba.
  if (existsSync('/proc/self/stat')) {
    try {
      return !/\) [ZX] /.test(readFileSync(`/proc/${pid}/stat`, 'utf8'));
    } catch {
      return false;
    }
  }
  try {
    process.kill(pid, 0);
    return true;
  } catch (error) {
    return (error as NodeJS.ErrnoException).code === 'EPERM';
  }
}
