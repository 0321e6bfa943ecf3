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

/** La marca de cada punto es un trazo que empieza en su centro. */
const LINEAS = [
  { type: 'solid', marca: 'm-2.5 0a2.5 2.5 0 1 0 5 0a2.5 2.5 0 1 0-5 0' },
  { type: [6, 4], marca: 'm-2.5-2.5h5v5h-5z' },
  { type: [2, 3], marca: 'm0-3l3 5.2h-6z' },
  { type: [10, 3, 2, 3], marca: 'm0-3.3l3.3 3.3l-3.3 3.3l-3.3-3.3z' },
] as const;

/** La primera serie va lisa. */
export const tramaDeSerie = (i: number) => (i === 0 ? undefined : TRAMAS[(i - 1) % TRAMAS.length]);

export function lineaDeSerie(i: number): { type: 'solid' | number[]; marca: string } {
  const { type, marca } = LINEAS[i % LINEAS.length]!;
  return { type: type === 'solid' ? type : [...type], marca };
}
