/** Lo que dice una pieza sin nada que enseñar, en la pantalla y en el papel. */
export const SIN_NADA = {
  dispersion: 'No hay productos con precio que comparar.',
  tabla: 'Nada en esta lista ahora mismo.',
  linea_tiempo: 'No hay nada que contar en este historial.',
  progreso: 'No hay nada que medir aquí ahora mismo.',
} as const;
