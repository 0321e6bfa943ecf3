import { alCambiarAceptacion } from '../legal/aceptacion.ts';
import { leerLocal } from '../memoriaLocal.ts';
import { CLAVE_FICHAS } from './clave.ts';

const AL_ABRIR_MS = 8_000;

/** Casi nunca hay una ficha esperando: lo que las sube se carga solo si la hay. */
function subirPendientes(): void {
  const guardado = leerLocal(CLAVE_FICHAS);
  if (guardado && guardado !== '[]') void import('./subir.ts').then(({ subirFichas }) => subirFichas());
}

/** Lo que no pudo salir sale al aceptar los documentos, al volver el internet y al abrir Tarvi. */
export function vigilarFichasPendientes(): void {
  alCambiarAceptacion(subirPendientes);
  window.addEventListener('online', subirPendientes);
  setTimeout(subirPendientes, AL_ABRIR_MS);
}
