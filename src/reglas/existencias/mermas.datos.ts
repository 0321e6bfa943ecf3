import type { UnidadBase } from '../../base/tipos/comunes.ts';

export type MotivoMermaId =
  'roto' | 'caduco' | 'plaga' | 'podrido' | 'propio' | 'luz' | 'robo' | 'regalo' | 'otro';

export interface MotivoMerma {
  id: MotivoMermaId;
  texto: string;
  nota?: string;
  /** Alguien puede poner el dinero de lo que se llevó. */
  pagable?: boolean;
}

const SIN_COBRARSE = 'Es merma: sale de la existencia sin cobrarse.';

export const MOTIVOS_MERMA: readonly MotivoMerma[] = [
  { id: 'roto', texto: 'Se rompió / se cayó' },
  { id: 'caduco', texto: 'Caducado' },
  { id: 'plaga', texto: 'Dañado por plaga' },
  { id: 'podrido', texto: 'Se echó a perder' },
  { id: 'propio', texto: 'Consumo propio', nota: SIN_COBRARSE, pagable: true },
  { id: 'luz', texto: 'Se fue la luz' },
  {
    id: 'robo',
    texto: 'Se lo robaron',
    nota: 'Queda como robo, para que no parezca un error de conteo.',
  },
  { id: 'regalo', texto: 'Se regaló', nota: SIN_COBRARSE, pagable: true },
  { id: 'otro', texto: 'Otro' },
];

export const SIN_CAJA_PARA_PONERLO =
  'La caja está cerrada: ábrela para poner el dinero, o deja que lo absorba la tienda.';

/** Lo que más pasa con lo fresco, que se ofrece primero. */
export const MOTIVOS_DE_LO_FRESCO: readonly MotivoMermaId[] = ['podrido', 'caduco', 'roto', 'plaga'];
export const CATEGORIAS_FRESCAS: readonly string[] = ['frutas', 'verduras', 'lacteos'];

export const UNIDADES_BASE_MERMA: Readonly<
  Record<UnidadBase, { singular: string; plural: string; entera: boolean }>
> = {
  pieza: { singular: 'pieza', plural: 'piezas', entera: true },
  kilo: { singular: 'kilo', plural: 'kilos', entera: false },
  litro: { singular: 'litro', plural: 'litros', entera: false },
  metro: { singular: 'metro', plural: 'metros', entera: false },
};

/** Una cuenta al tanteo puede pasarse de lo que hay hasta este tanto; más, es un error. */
export const TOPE_MERMA_APROXIMADA = 3;
