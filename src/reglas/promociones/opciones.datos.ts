/*
 * Fixed choices for building a promotion: how the prize is charged, how a price is cut, how dates
 * repeat, and ready-made ideas. The ids are the values stored in the promotion and compared by the
 * rules, while the titles are just text. The lists for several products at once are filtered from
 * the full ones.
 */
import type { PremioDePromo, RepeticionPromo } from '../../base/tipos/promociones.ts';

interface Opcion<Id extends string> {
  id: Id;
  titulo: string;
}

export const MAX_PRODUCTOS_PROMO = 3;
/**
 * Text, like the `dias` field it fills for both the start and end notices of a new promotion.
 */
export const DIAS_AVISO_PROMO = '2';

export const COBROS_DEL_PREMIO: readonly Opcion<PremioDePromo['cobro']>[] = [
  { id: 'gratis', titulo: 'Gratis' },
  { id: 'mitad', titulo: 'A mitad de precio' },
  { id: 'pct', titulo: 'Con descuento' },
  { id: 'fijo', titulo: 'A precio fijo' },
];

export const REBAJAS_PROMO: readonly Opcion<PremioDePromo['rebaja']>[] = [
  { id: 'pct', titulo: 'Descuento en %' },
  { id: 'total', titulo: 'Todo por un precio' },
  { id: 'unidad', titulo: 'Cada uno a un precio' },
];

export const REPETICIONES_PROMO: readonly Opcion<RepeticionPromo>[] = [
  { id: 'no', titulo: 'Fechas que yo elija' },
  { id: 'siempre', titulo: 'Hasta que la quite' },
  { id: 'anio', titulo: 'Cada año' },
  { id: 'mes', titulo: 'Cada mes' },
  { id: 'semana', titulo: 'Cada semana' },
];

/** Una idea rápida: cuánto compra del primer producto y los datos del premio que cambia. */
export interface PresetPromo {
  id: string;
  titulo: string;
  compra: string;
  premio: Partial<PremioDePromo>;
}

const gratis = (cantidad: string): Partial<PremioDePromo> => ({ forma: 'extra', cantidad, cobro: 'gratis' });
/**
 * Two presets share this object, so changing it in place would change both.
 */
const aMitad: Partial<PremioDePromo> = { forma: 'extra', cantidad: '1', cobro: 'mitad' };

/**
 * `compra` is what gets paid in full, not the number in the title: 3x2 buys 2 and adds 1 free, 3x1
 * buys 1 and adds 2. The package preset brings no `total`, which has to be filled in.
 */
export const PROMOS_PREDEFINIDAS: readonly PresetPromo[] = [
  { id: '2x1', titulo: '2x1', compra: '1', premio: gratis('1') },
  { id: '3x2', titulo: '3x2', compra: '2', premio: gratis('1') },
  { id: '3x1', titulo: '3x1', compra: '1', premio: gratis('2') },
  { id: '4x2', titulo: '4x2', compra: '2', premio: gratis('2') },
  { id: '2o', titulo: 'El 2.º a mitad', compra: '1', premio: aMitad },
  { id: '3o', titulo: 'El 3.º a mitad', compra: '2', premio: aMitad },
  { id: 'pct', titulo: '10 % menos', compra: '1', premio: { forma: 'rebaja', rebaja: 'pct', pct: '10' } },
  { id: 'paq', titulo: '3 por un precio', compra: '3', premio: { forma: 'rebaja', rebaja: 'total' } },
];

/** Para varios productos a la vez no sirve lo que se cobra en pesos: cada uno tiene su precio. */
export const COBROS_DEL_PREMIO_LOTE = COBROS_DEL_PREMIO.filter((c) => c.id !== 'fijo');
export const REBAJAS_PROMO_LOTE = REBAJAS_PROMO.filter((r) => r.id === 'pct');
/**
 * Filtered by id, so a new preset priced in pesos has to be excluded here too.
 */
export const PROMOS_PREDEFINIDAS_LOTE = PROMOS_PREDEFINIDAS.filter((p) => p.id !== 'paq');
