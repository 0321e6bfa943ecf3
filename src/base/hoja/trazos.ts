/**
 * En una impresora en blanco y negro dos colores son el mismo gris: en papel cada línea lleva su corte y su marca, y la
 * leyenda los repite. Como hay más marcas que cortes, ninguna de las primeras veinte se parece a otra.
 */
const CORTES: readonly (readonly number[])[] = [[], [6, 4], [2, 3], [10, 3, 2, 3]];

/** Un trazo que empieza en el centro del punto. */
const MARCAS = [
  'm-2.5 0a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0',
  'm-2.5-2.5h5v5h-5z',
  'm0-3l3 5.2h-6z',
  'm0-3.3l3.3 3.3l-3.3 3.3l-3.3-3.3z',
  'm0 3l3-5.2h-6z',
];

export const trazoDeSerie = (i: number): { corte: readonly number[]; marca: string } => ({
  corte: CORTES[i % CORTES.length]!,
  marca: MARCAS[i % MARCAS.length]!,
});

/** Un pedazo de esa línea, para la leyenda. */
export function muestraDeTrazo(i: number, color: string): string {
  const { corte, marca } = trazoDeSerie(i);
  return (
    `<svg width="28" height="9" viewBox="0 0 28 9" stroke="${color}"><path d="M0 4.5h28" stroke-width="2" stroke-dasharray="${corte.join(' ')}"/>` +
    `<path d="M14 4.5${marca}" fill="#fff" stroke-width="1.5"/></svg>`
  );
}
