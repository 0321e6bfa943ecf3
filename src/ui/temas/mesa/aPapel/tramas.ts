/**
 * En una impresora en blanco y negro dos colores son el mismo gris: en papel cada serie lleva además su trama, o su
 * corte de línea. La leyenda de la hoja (`.el-leyenda`) repite las tramas en este orden.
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

const LINEAS = [
  { type: 'solid', symbol: 'emptyCircle' },
  { type: [6, 4], symbol: 'emptyRect' },
  { type: [2, 3], symbol: 'emptyTriangle' },
  { type: [10, 3, 2, 3], symbol: 'emptyDiamond' },
] as const;

/** La primera serie va lisa. */
export const tramaDeSerie = (i: number) => (i === 0 ? undefined : TRAMAS[(i - 1) % TRAMAS.length]);

export function lineaDeSerie(i: number): { type: 'solid' | number[]; symbol: string } {
  const { type, symbol } = LINEAS[i % LINEAS.length]!;
  return { type: type === 'solid' ? type : [...type], symbol };
}
