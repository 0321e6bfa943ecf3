import { guardarLocal } from '../memoriaLocal.ts';

const VIVAS = 'firestore_clients_';
const MUERTAS = 'firestore_zombie_';

/**
 * Tarvi abre una sola ventana, pero si a la anterior la mató un apagón, Firestore la cree viva media hora: vuelve a
 * abrir por ella todo lo que tenía abierto, hasta años de ventas, y espera a que suelte la conexión.
 */
export function despedirVentanasMuertas(): void {
  // En un navegador sí puede haber otra pestaña.
  if (!window.app) return;
  for (const clave of Object.keys(localStorage)) {
    if (!clave.startsWith(VIVAS)) continue;
    guardarLocal(clave.replace(VIVAS, MUERTAS), String(Date.now()));
    guardarLocal(clave, null);
  }
}
