/**
 * La altura, desde lo alto del riel, del centro del botón de una sección; null si no se ve. La ventana tiene zoom:
 * lo medido se regresa a los pixeles del riel.
 */
export function alturaEnElRiel(riel: HTMLElement, modulo: string, entero: boolean): number | null {
  const lista = riel.querySelector('.rail-modulos')?.getBoundingClientRect();
  const boton = riel.querySelector(`.rail-boton[data-modulo="${modulo}"]`)?.getBoundingClientRect();
  const recuadro = riel.getBoundingClientRect();
  if (!lista || !boton || recuadro.width === 0) return null;
  const seVe = entero
    ? boton.top >= lista.top && boton.bottom <= lista.bottom
    : boton.bottom > lista.top && boton.top < lista.bottom;
  if (!seVe) return null;
  const escala = recuadro.width / riel.offsetWidth;
  return (boton.top + boton.height / 2 - recuadro.top) / escala;
}
