import type { IdDe } from '../../../base/tipos/comunes.ts';
import { type BorradorDeReabasto, reabastoVacio } from '../../../reglas/proveedores/borradorDeReabasto.ts';
import type { BorradorDeRenglon } from '../../../reglas/proveedores/renglonDeReabasto.ts';
import type { Poner } from '../../componentes/ventanas/useCaptura.ts';

/** Todo lo escrito al reabastecer, de un producto o de varios: así vuelve completo después de una falla. */
export interface CapturaDeReabasto extends BorradorDeReabasto {
  productoId: IdDe<'producto'> | null;
  /** Los productos de un mismo pedido; null si es uno solo. */
  ids: readonly string[] | null;
  /** Lo escrito de cada uno de ellos. */
  renglones: Readonly<Record<string, BorradorDeRenglon>>;
}

export const capturaDeReabasto = (): CapturaDeReabasto => ({
  ...reabastoVacio(),
  productoId: null,
  ids: null,
  renglones: {},
});

export interface ConCapturaDeReabasto {
  escrito: CapturaDeReabasto;
  poner: Poner<CapturaDeReabasto>;
}

/** Lo que se decide del saldo de un proveedor; null lo vuelve a preguntar. */
export const decidirSaldo =
  ({ id, tomar }: { id: string; tomar: boolean | null }) =>
  ({ saldos }: CapturaDeReabasto): Partial<CapturaDeReabasto> => {
    const { [id]: _, ...otros } = saldos;
    return { saldos: tomar === null ? otros : { ...otros, [id]: tomar } };
  };
