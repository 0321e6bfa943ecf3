import { abrirGuardadoFirme } from './guardadoFirme.ts';
import { guardarLocal, leerLocal } from './memoriaLocal.ts';

/*
 * Lo que alguien puso en esta computadora y no está en otra parte. Se lee de `localStorage`, como todo, pero además va
 * enseguida al disco: si la luz se va antes de que el navegador lo escriba, al abrir regresa.
 */

const espejo = abrirGuardadoFirme<string>('tarvi.memoria', 'valores');

/** Lo que ya está en el disco: no hay que escribirlo otra vez. */
const guardado = new Map<string, string>();
const porGuardar = new Map<string, string>();
let guardando = false;

export function guardarFirme(clave: string, valor: string): void {
  guardarLocal(clave, valor);
  if (guardado.get(clave) === valor && !porGuardar.has(clave)) return;
  porGuardar.set(clave, valor);
  if (!guardando) void guardarPendientes();
}

/** De uno en uno: si uno tarda, el siguiente lleva lo último. */
async function guardarPendientes(): Promise<void> {
  guardando = true;
  for (const [clave, valor] of porGuardar) {
    porGuardar.delete(clave);
    guardado.delete(clave);
    // Sin lugar, más vale ninguno que uno viejo, que al abrir taparía al bueno.
    if ((await espejo.guardar(clave, valor)) === null) await espejo.olvidar(clave);
    else guardado.set(clave, valor);
  }
  guardando = false;
}

/** Va antes de que alguien lea lo guardado. */
export async function recordarLoFirme(): Promise<void> {
  for (const [clave, valor] of await espejo.leerTodo()) {
    guardado.set(clave, valor);
    if (leerLocal(clave) !== valor) guardarLocal(clave, valor);
  }
}
