/*
 * Opens the local cloud on a folder and returns what is needed to enter one fixed shop: name, key,
 * ports as text and the way to close. Ports are settled first, so a malformed text throws before
 * anything is open.
 */
import { escribirPuertos, leerPuertos, PUERTOS_NUBE } from '../../src/base/puertosNube.ts';
import { abrirNube } from './index.ts';

const TIENDA = { id: 'tienda-local', nombre: 'Abarrotes La Esperanza' };

/** Abre la nube local con una tienda a la que entrar. Los puertos se escriben "8080-9099-5001". */
export async function abrirPrograma({ carpeta, puertos: escritos }: { carpeta: string; puertos?: string }) {
  const puertos = escritos === undefined ? PUERTOS_NUBE : leerPuertos(escritos);
  if (!puertos) throw new Error('Los puertos son tres números unidos con guiones: 8080-9099-5001.');
  const nube = await abrirNube({ carpeta, puertos, anotar: (renglon) => console.log(renglon) });
  // An existing key is reused; the shop is created only when llaveDe gives null or undefined.
  const llave = nube.llaveDe(TIENDA.id) ?? nube.crearTienda(TIENDA).llave;
  return { nombre: TIENDA.nombre, llave, puertos: escribirPuertos(nube.puertos), cerrar: nube.cerrar };
}
