interface LoQueHayAbierto {
  carrito: readonly unknown[];
  cobroEnCurso: boolean;
}

/** Instalar cierra Tarvi: por qué no se puede en este momento, o null. Los tickets en espera no estorban. */
export function motivoParaNoInstalar({ carrito, cobroEnCurso }: LoQueHayAbierto): string | null {
  if (cobroEnCurso) return 'Hay un cobro a medias. Termínalo antes de instalar.';
  if (carrito.length > 0) {
    return 'Hay un ticket abierto en el punto de venta. Cóbralo o vacíalo antes de instalar.';
  }
  if (document.querySelector('.ag-capa')) {
    return 'Hay un proceso del asistente abierto. Termínalo o cancélalo antes de instalar.';
  }
  return null;
}
