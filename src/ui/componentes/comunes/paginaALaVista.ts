/** La sección llegó y la anterior ya terminó de irse. */
export function paginaALaVista(modulo: string): boolean {
  const paginas = document.querySelectorAll<HTMLElement>('.page');
  return paginas.length === 1 && paginas[0]!.dataset.pagina === modulo;
}
