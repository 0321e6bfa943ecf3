import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { setTimeout as esperar } from 'node:timers/promises';

/** Corre la tarea cuando nadie más la esté haciendo; el candado de un proceso muerto no cuenta. */
export async function conCandado(archivo, tarea) {
  while (!tomar(archivo)) await esperar(200);
  try {
    return await tarea();
  } finally {
    rmSync(archivo, { force: true });
  }
}

function tomar(archivo) {
  try {
    writeFileSync(archivo, String(process.pid), { flag: 'wx' });
    return true;
  } catch (error) {
    if (error.code !== 'EEXIST') throw error;
  }
  if (!duenoVivo(archivo)) rmSync(archivo, { force: true });
  return false;
}

function duenoVivo(archivo) {
  try {
    const pid = Number(readFileSync(archivo, 'utf8'));
    // Un archivo todavía vacío es de alguien que lo está escribiendo.
    if (pid) process.kill(pid, 0);
    return true;
  } catch (error) {
    return error.code === 'EPERM';
  }
}
