import { crearValorVivo, useValorVivo } from './valorVivo.ts';

/*
 * El guía señala en la pantalla el camino a lo que se buscó. Aquí está lo que la ventana necesita saber de él.
 */

const menuPorGuia = crearValorVivo(() => false);

export const forzarMenuPorGuia = menuPorGuia.poner;
export const useMenuPorGuia = (): boolean => useValorVivo(menuPorGuia);

let caminata = 0;

/** Cada caminata lleva su número y sigue solo mientras sea el más nuevo. */
export const nuevaCaminata = (): number => {
  caminata += 1;
  return caminata;
};
export const sigueLaCaminata = (numero: number): boolean => numero === caminata;

export function cancelarGuia(): void {
  nuevaCaminata();
  forzarMenuPorGuia(false);
}
