interface LoQueHayAbierto {
  carrito: readonly unknown[];
  cobroEnCurso: boolean;
}

/** Instalar cierra Tarvi: no puede haber una venta a medias. Los tickets en espera no estorban. */
export function ventaAMedias({ carrito, cobroEnCurso }: LoQueHayAbierto): string | null {
  if (cobroEnCurso) return 'Hay un cobro a medias. Termínalo antes de instalar.';
  return carrito.length > 0
    ? 'Hay un ticket abierto en el punto de venta. Cóbralo o vacíalo antes de instalar.'
    : null;
}

/** Por qué no se puede instalar en este momento, o null. */
export function motivoParaNoInstalar(abierto: LoQueHayAbierto): string | null {
  const deLaVenta = ventaAMedias(abierto);
  if (deLaVenta) return deLaVenta;
  return document.querySelector('.ag-capa')
    ? 'Hay un proceso del asistente abierto. Termínalo o cancélalo antes de instalar.'
    : null;
}
