export type Candado = ReturnType<typeof crearCandado>;

/**
 * Quien deja el mostrador sin cerrar sesión dejaría la caja cobrando a su nombre: mientras la página
 * diga que hay una sesión abierta, su ventana no se cierra.
 */
export function crearCandado() {
  const sesionesAbiertas = new Set<number>();
  let saliendoParaActualizar = false;

  return {
    anotarSesion(pagina: number, abierta: boolean): void {
      if (abierta) sesionesAbiertas.add(pagina);
      else sesionesAbiertas.delete(pagina);
    },
    /** Para instalar una versión el programa sale aunque haya sesión; ya no se vuelve a cerrar el candado. */
    permitirSalir(): void {
      saliendoParaActualizar = true;
    },
    detiene(pagina: number): boolean {
      return !saliendoParaActualizar && sesionesAbiertas.has(pagina);
    },
  };
}
