/**
 * En una impresora en blanco y negro dos colores son el mismo gris: en papel cada barra o parte lleva además su trama. La
 * leyenda de la hoja (`.el-leyenda`) las repite en este orden. Las líneas llevan su trazo.
 */

const BLANCO = 'rgba(255, 255, 255, 0.55)';
const rayas = (rotation: number) => ({
  color: BLANCO,
  dashArrayX: [1, 0],
  dashArrayY: [2, 4],
  rotation,
});

const TRAMAS = [
  rayas(-Math.PI / 4),
  {
    color: BLANCO,
    symbol: 'circle',
    symbolSize: 0.7,
    dashArrayX: [
      [6, 6],
      [0, 6, 6, 0],
    ],
    dashArrayY: [5, 0],
  },
  rayas(0),
  rayas(Math.PI / 4),
  rayas(Math.PI / 2),
];

/** La primera serie va lisa. */
export const tramaDeSerie = (i: number) => (i === 0 ? undefined : TRAMAS[(i - 1) % TRAMAS.length]);
