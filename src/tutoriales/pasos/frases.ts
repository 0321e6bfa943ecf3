/** La frase en un solo renglón: así se muestra, se mide y se busca su grabación. */
export const normalizarFrase = (texto: string | null | undefined = ''): string =>
  (texto ?? '').replace(/\s+/g, ' ').trim();
