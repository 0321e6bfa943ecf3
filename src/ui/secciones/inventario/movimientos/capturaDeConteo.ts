import type { Producto } from '../../../../base/tipos/catalogo.ts';
import { type BorradorDeConteo, conteoVacio } from '../../../../reglas/existencias/borradorDeConteo.ts';
import { ahoraEnLaNube } from '../../../../state/nube/reloj.ts';
import type { LoTecleado, Poner } from '../../../piezas/ventanas/useCaptura.ts';

/** Todo lo contado, de un producto o de varios: vuelve completo después de una falla o un apagón. */
export interface CapturaDeConteo {
  prodId: string | null;
  /** Los que se cuentan juntos; null si es uno solo. */
  ids: readonly string[] | null;
  /** Lo escrito de cada uno. */
  contados: Readonly<Record<string, BorradorDeConteo>>;
  /** El motivo de todos los que no cuadren; vacío si cada uno lleva el suyo. */
  motivoGeneral: string;
}

export const NADA_CONTADO: CapturaDeConteo = { prodId: null, ids: null, contados: {}, motivoGeneral: '' };

export interface ConCapturaDeConteo extends Pick<LoTecleado<CapturaDeConteo>, 'hayCaptura'> {
  escrito: CapturaDeConteo;
  poner: Poner<CapturaDeConteo>;
}

const VACIO = conteoVacio();

export const contadoDe = ({ contados }: CapturaDeConteo, productoId: string): BorradorDeConteo =>
  contados[productoId] ?? VACIO;

/** Se empieza a contarlos: desde aquí, lo que se venda o llegue es un movimiento y no una diferencia. */
export function contar(
  { contados }: CapturaDeConteo,
  ids: readonly string[],
  getProducto: (id: string) => Producto | null | undefined,
): CapturaDeConteo['contados'] {
  return Object.fromEntries(ids.map((id) => [id, contados[id] ?? conteoVacio(getProducto(id))]));
}

export const escribirConteo =
  (productoId: string, cambios: Partial<BorradorDeConteo>) =>
  (antes: CapturaDeConteo): Partial<CapturaDeConteo> => {
    const cuando =
      cambios.texto === undefined ? {} : { cuando: cambios.texto.trim() ? ahoraEnLaNube() : null };
    return {
      contados: {
        ...antes.contados,
        [productoId]: { ...contadoDe(antes, productoId), ...cuando, ...cambios },
      },
    };
  };
