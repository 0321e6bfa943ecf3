import type { Cantidad, IdDe } from '../../../../base/tipos/comunes.ts';
import {
  type BorradorDeConteo,
  conteoVacio,
  momentoVigente,
} from '../../../../reglas/existencias/borradorDeConteo.ts';
import { ahoraEnLaNube } from '../../../../state/nube/reloj.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import type { ValorTienda } from '../../../../state/tienda/tienda.ts';
import type { LoTecleado, Poner } from '../../../componentes/ventanas/useCaptura.ts';

/** Todo lo contado, de un producto o de varios: vuelve completo después de una falla o un apagón. */
export interface CapturaDeConteo {
  prodId: IdDe<'producto'> | null;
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

export const contadoDe = ({ contados }: CapturaDeConteo, productoId: IdDe<'producto'>): BorradorDeConteo =>
  contados[productoId] ?? VACIO;

/** Se empieza a contarlos: desde aquí, lo que se venda o llegue es un movimiento y no una diferencia. */
export function contar(
  { contados }: CapturaDeConteo,
  ids: readonly string[],
  { getProducto, verExistencia }: Pick<ValorTienda, 'getProducto' | 'verExistencia'>,
): CapturaDeConteo['contados'] {
  const empezar = (id: string) => {
    const prod = getProducto(id);
    return conteoVacio(prod && verExistencia(prod));
  };
  return Object.fromEntries(ids.map((id) => [id, contados[id] ?? empezar(id)]));
}

/** Lo que había de cada uno al empezar a contarlo. Lo que otra caja ya había vendido no se movió mientras tanto. */
export function useLoQueHabia({ contados }: CapturaDeConteo): ReadonlyMap<string, Cantidad> {
  const { getProducto, verExistencia, loQueHabia } = useStore((t) => ({
    getProducto: t.getProducto,
    verExistencia: t.verExistencia,
    loQueHabia: t.loQueHabia,
  }));
  const vistas = Object.entries(contados).flatMap(([id, contado]) => {
    const prod = getProducto(id);
    const { alEmpezar = null } = prod ? momentoVigente(contado, verExistencia(prod)) : {};
    return alEmpezar ? [[id, alEmpezar] as const] : [];
  });
  return loQueHabia(new Map(vistas));
}

export const escribirConteo =
  (productoId: IdDe<'producto'>, cambios: Partial<BorradorDeConteo>) =>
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
