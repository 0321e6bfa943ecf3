export type Candado = ReturnType<typeof crearCandado>;

/**
 * Quien deja el mostrador sin cerrar sesión dejaría la caja cobrando a su nombre: mientras la página
 * diga que hay una sesión abierta, su ventana no se cierra.
 */
export function crearCandado() {
  const sesionesAbiertas = new Set<number>();
  /** Páginas con ventas que todavía no están en el disco, y qué se hace cuando lo estén. */
  const guardando = new Map<number, () => void>();
  let saliendoParaActualizar = false;

  return {
    anotarSesion(pagina: number, abierta: boolean): void {
      if (abierta) sesionesAbiertas.add(pagina);
      else sesionesAbiertas.delete(pagina);
    },
    anotarGuardando(pagina: number, hay: boolean): void {
      const seguir = guardando.get(pagina);
      if (hay) guardando.set(pagina, seguir ?? (() => {}));
      else guardando.delete(pagina);
      if (!hay) seguir?.();
    },
    guardando: (pagina: number): boolean => !saliendoParaActualizar && guardando.has(pagina),
    alGuardar: (pagina: number, seguir: () => void): void => void guardando.set(pagina, seguir),
    /** Esa página ya no existe, o es otra. */
    olvidar(pagina: number): void {
      sesionesAbiertas.delete(pagina);
      guardando.delete(pagina);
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
