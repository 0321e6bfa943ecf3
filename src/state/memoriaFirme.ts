import { abrirGuardadoFirme } from './guardadoFirme.ts';
import { guardarLocal, leerLocal } from './memoriaLocal.ts';

/*
 * Lo que alguien puso en esta computadora y no está en otra parte. Se lee de `localStorage`, como todo, pero además va
 * enseguida al disco: si la luz se va antes de que el navegador lo escriba, al abrir regresa.
 */

interface ValorFirme {
  valor: string;
  vez: number;
}

/** Las primeras versiones guardaban el puro valor. */
const espejo = abrirGuardadoFirme<ValorFirme | string>('tarvi.memoria', 'valores');
const leerFirme = (enElDisco: ValorFirme | string): ValorFirme =>
  typeof enElDisco === 'string' ? { valor: enElDisco, vez: 0 } : enElDisco;

/**
 * Cuántas veces se ha guardado algo. `localStorage` la escribe junto con lo demás: si trae una menor que la del disco, se
 * fue la luz y le falta lo que siguió; si no, lo suyo es lo último, aunque al disco no le haya dado tiempo.
 */
const CLAVE_VEZ = 'tarvi.memoria.vez';
const vezDeAqui = () => Number(leerLocal(CLAVE_VEZ)) || 0;

/** Lo que ya está en el disco: no hay que escribirlo otra vez. */
const guardado = new Map<string, string>();
const porGuardar = new Map<string, ValorFirme>();
let guardando = false;

export function guardarFirme(clave: string, valor: string): void {
  guardarLocal(clave, valor);
  if (guardado.get(clave) === valor && !porGuardar.has(clave)) return;
  const vez = vezDeAqui() + 1;
  guardarLocal(CLAVE_VEZ, String(vez));
  porGuardar.set(clave, { valor, vez });
  if (!guardando) void guardarPendientes();
}

/** De uno en uno: si uno tarda, el siguiente lleva lo último. */
async function guardarPendientes(): Promise<void> {
  guardando = true;
  for (const [clave, firme] of porGuardar) {
    porGuardar.delete(clave);
    guardado.delete(clave);
    if ((await espejo.guardar(clave, firme)) !== null) guardado.set(clave, firme.valor);
  }
  guardando = false;
}

/** Se queda al recargar y se va al cerrar la ventana. */
const CLAVE_RECORDADO = 'tarvi.memoria.recordado';
const deLaVentana = () => sessionStorage;

/** Va antes de que alguien lea lo guardado. */
export async function recordarLoFirme(): Promise<void> {
  // Un apagón cierra la ventana: al recargarla no falta nada, y lo que ya no está lo borró alguien.
  if (leerLocal(CLAVE_RECORDADO, deLaVentana)) return;
  const enElDisco = await espejo.leerTodo();
  const ultima = vezDeAqui();
  for (const [clave, suyo] of enElDisco) {
    const { valor, vez } = leerFirme(suyo);
    guardado.set(clave, valor);
    // Nada de esto se borra: lo que no está se perdió con un archivo dañado.
    if (vez > ultima || leerLocal(clave) === null) {
      guardarLocal(clave, valor);
      guardarLocal(CLAVE_VEZ, String(Math.max(vez, vezDeAqui())));
    }
  }
  guardarLocal(CLAVE_RECORDADO, 'sí', deLaVentana);
}
