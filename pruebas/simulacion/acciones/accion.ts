import { aPesos } from '../../../src/base/dinero.ts';
import type { Producto } from '../../../src/base/tipos/catalogo.ts';
import type { Intercambio, Recepcion } from '../../../src/base/tipos/proveedores.ts';
import type { Azar } from '../../../src/reglas/demo/azar.ts';
import type { ValorTienda } from '../../../src/state/tienda/tienda.ts';
import type { Apunte } from '../libro/apunte.ts';

/** Lo que se borra o se revierte lo hace una sola: el libro no sabría de quién fue. Lo demás lo pueden hacer dos a la vez. */
export type EnSusManos = (registro: { id: string }) => boolean;

export interface Mostrador {
  t: ValorTienda;
  azar: Azar;
  /** Donde se escribe a mano lo que de verdad pasó. */
  libro: Apunte;
  /** Lo que de verdad hay de un producto, que es lo que alguien cuenta. */
  enElEstante: (productoId: string) => number;
  enSusManos: EnSusManos;
  /** Con un proveedor se paga días después de la compra o del cambio: para entonces todos saben si valió. */
  yaSeSabe: (trato: Intercambio | Recepcion) => boolean;
}

/** Lo que pasa en una tienda, con qué tanto pasa. */
export type Acciones = Record<string, { peso: number; hacer: (mostrador: Mostrador) => void }>;

/** Uno de la lista, o nada si está vacía. Siempre gasta un número: lo que sigue no depende de cuántos hay. */
export function alguno<T>(lista: readonly T[], azar: Azar): T | undefined {
  const suerte = azar.numero();
  return lista[Math.floor(suerte * lista.length)];
}

export const pesos = (azar: Azar, hasta: number) => aPesos(azar.entero(1, hasta * 100));

export const cuanto = (p: Producto, azar: Azar, hasta: number) =>
  p.granel ? azar.entero(1, hasta * 1000) / 1000 : azar.entero(1, hasta);
