import { agrupar } from '../../base/agrupar.ts';
import { aMilesimas } from '../../base/dinero.ts';
import { compararNombres } from '../../base/orden.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';
import type { RenglonReorden } from './reorden.ts';
import { diasParaVisita } from './visitas.ts';

/** Lo que hay que traer, por quién lo trae. */

/** Cajas completas o, sin empaque, unidades enteras: lo mismo que se lee en la lista. */
export const unidadesAPedir = ({ empaque, empaques, faltan }: RenglonReorden): Cantidad =>
  aMilesimas(empaque?.contiene) > 0 ? empaques * empaque!.contiene : Math.ceil(faltan);

/** Sin redondear: se redondea lo que se enseña, no cada renglón. */
export const costoDePedir = (renglones: readonly RenglonReorden[]): Pesos =>
  renglones.reduce((suma, r) => suma + unidadesAPedir(r) * (r.costo || 0), 0);

/** Alcanza para hoy, o ni eso. */
export const esUrgente = ({ diasRestantes }: RenglonReorden): boolean => diasRestantes <= 1;

export interface GrupoDeCompra {
  proveedorId: IdDe<'proveedor'> | null;
  /** null también si ya se eliminó. */
  proveedor: Proveedor | null;
  renglones: RenglonReorden[];
}

/** Después de los que pasan en la semana. */
const SIN_DIA_DE_VISITA = 8;

/** Primero quien pasa antes; al final, lo que nadie trae. */
export function gruposDeCompra(
  renglones: readonly RenglonReorden[],
  proveedores: readonly Proveedor[],
  ahora: Date,
): GrupoDeCompra[] {
  const porId = new Map(proveedores.map((p) => [p.id, p]));
  const turno = ({ proveedorId, proveedor }: GrupoDeCompra) =>
    proveedorId === null
      ? Number.POSITIVE_INFINITY
      : ((proveedor && diasParaVisita(proveedor, ahora)) ?? SIN_DIA_DE_VISITA);
  return [...agrupar(renglones, (r) => r.proveedorId || null)]
    .map(([proveedorId, suyos]) => ({
      proveedorId,
      proveedor: (proveedorId && porId.get(proveedorId)) || null,
      renglones: suyos,
    }))
    .sort(
      (a, b) => turno(a) - turno(b) || compararNombres(a.proveedor?.nombre ?? '', b.proveedor?.nombre ?? ''),
    );
}
