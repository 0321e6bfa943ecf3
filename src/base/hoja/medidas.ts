/** En pixeles. Quien arma una hoja del taller las usa para saber qué cabe; los estilos, para cumplirlas. */

/** Lo que se imprime en una página carta, ya sin márgenes. */
export const ALTO_PAGINA = 955;
export const ANCHO_HOJA = 720;
/** La franja con el nombre de la tienda, en la primera página. */
export const ALTO_ENCABEZADO = 78;
export const ALTO_TITULO_HOJA = 23;

/** En una hoja del taller cada renglón de tabla mide lo mismo: también el encabezado y el total. */
export const ALTO_RENGLON = 20;
/** Una nota debajo de una tabla o de una gráfica. */
export const ALTO_NOTA = 16;

/** Lo que el marco de un cuadro le quita a lo que lleva adentro. */
export const MARCO = { ancho: 20, alto: 42 } as const;
/** Un dibujo y su tabla van lado a lado si el recuadro es de este ancho; si no, uno sobre la otra. */
export const ANCHO_PARA_DOS = 480;
export const ENTRE_CUADROS = 9;
