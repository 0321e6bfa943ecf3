/** Lo que se lee en un elemento, igual en la pantalla que en el papel. */

export const SIN_DATOS = {
  grafica: 'Esta gráfica todavía no tiene datos.',
  tabla: 'Esta tabla todavía no tiene datos.',
  cifras: 'Estas cifras todavía no tienen datos.',
} as const;

export const NOTA_ESTIMADA = 'La existencia es una estimación: se reconstruye desde lo que pasó después.';
