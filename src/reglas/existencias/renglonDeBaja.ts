/*
 * Applies one shared decision about withdrawing products to each product in turn. The shared
 * answers can be checked on their own first. The preview then joins them with one product's stock,
 * runs the single-product rules over the result, and builds the exit record only when those rules
 * find no problem. Both functions work purely from their arguments and store nothing.
 */
import { redondearCantidad } from '../../base/dinero.ts';
import type { ClaveDia } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { SalidaBaja } from '../../base/tipos/existencias.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import type { DestinoBajaId } from './bajas.datos.ts';
import { revisarBaja, salidaDeBaja } from './formularioDeBaja.ts';
import { costoDeCantidad } from './valor.ts';

/** Lo que se decide para todos los productos que se dan de baja juntos. */
export interface BajaDeVarios {
  destino: DestinoBajaId | null;
  motivoId: string | null;
  otro: string;
  fecha: ClaveDia;
  responsable: string;
  proveedor: Pick<Proveedor, 'id' | 'nombre'> | null;
}

/** Lo primero que falta por decidir, o null. */
export function problemaDeBajaDeVarios(
  { destino, motivoId, otro, fecha, responsable, proveedor }: BajaDeVarios,
  hoy: ClaveDia,
): string | null {
  if (!destino) return 'Di qué pasa con lo que queda.';
  // Keeping the stock creates no exit, so the supplier, reason, date and responsible person are
  // not required.
  if (destino === 'queda') return null;
  if (destino === 'devolucion' && !proveedor) return 'Elige a qué proveedor se los devuelves.';
  if (destino === 'desecho' && !motivoId) return 'Di por qué sale.';
  if (destino === 'desecho' && motivoId === 'otro' && !otro.trim()) return 'Escribe qué pasó.';
  if (!fecha || fecha > hoy) return 'Elige una fecha que no sea futura.';
  return responsable.trim() ? null : 'Di quién es el responsable.';
}

export interface PreviaDeBaja {
  base: UnidadBase;
  hay: Cantidad;
  salida: SalidaBaja | null;
  problema: string | null;
  hecho: boolean;
  /** Lo que costó lo que hay. */
  valor: Pesos;
  perdida: Pesos;
}

/** Un producto de los que se dan de baja juntos: sale o se queda todo lo que hay. */
export function previaRenglonBaja(
  decidido: BajaDeVarios,
  { prod, libre, hoy }: { prod: Producto; libre: Cantidad; hoy: ClaveDia },
): PreviaDeBaja {
  const base = unidadBaseProducto(prod);
  const hay = redondearCantidad(libre);
  // With nothing left, the shared destination becomes null, and revisarBaja then accepts the
  // product instead of answering that none remains. The override must stay after the spread of
  // decidido, or the shared destination would win.
  const destino = hay > 0 ? decidido.destino : null;
  const problema = revisarBaja({
    ...decidido,
    base,
    hay,
    apartado: Math.max(0, redondearCantidad(prod.stock - libre)),
    destino,
    cantidad: hay,
    proveedorId: decidido.proveedor?.id,
    hoy,
  });
  // An empty product has no problem and no destination, so it ends as hecho with salida null.
  const sale = !problema && destino !== null && destino !== 'queda';
  const salida = sale ? salidaDeBaja({ ...decidido, prod, destino, cantidad: hay }).salida : null;
  return {
    base,
    hay,
    salida,
    problema,
    hecho: !problema,
    valor: costoDeCantidad(prod, hay),
    perdida: salida?.perdida ?? 0,
  };
}
