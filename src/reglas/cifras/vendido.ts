/*
 * Offers the sort options for sold products and splits the income of a summary into parts. Each
 * option joins the value to compare with the wording for both directions. partesDelIngreso keeps
 * its fixed order after dropping the empty parts.
 */
import type { OpcionDeOrden } from '../../base/orden.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { ProductoVendido, ResumenVendido } from '../ventas/resumenVendido.ts';

/** Lo vendido, producto por producto. */

export const ORDENES_PRODUCTOS_REPORTE: readonly (OpcionDeOrden<ProductoVendido> & {
  label: string;
  desc: string;
  asc: string;
})[] = [
  {
    id: 'ingreso',
    label: 'Ingreso',
    valor: (p) => p.ingreso,
    desc: 'Mayor ingreso primero',
    asc: 'Menor ingreso primero',
  },
  {
    id: 'piezas',
    label: 'Cantidad vendida',
    // Compares the bare number whatever the unit, so 3 of one product ranks above 2 of another
    // even if they are measured differently.
    valor: (p) => p.cantidad,
    desc: 'Más vendidos primero',
    asc: 'Menos vendidos primero',
  },
  {
    id: 'ganancia',
    label: 'Ganancia',
    valor: (p) => p.ganancia,
    desc: 'Mayor ganancia primero',
    asc: 'Menor ganancia primero',
  },
  { id: 'nombre', label: 'Nombre', valor: (p) => p.nombre, desc: 'De la Z a la A', asc: 'De la A a la Z' },
];

/** Porcentaje entero; 0 sin total. */
export const porcentajeDe = (parte: Pesos, total: Pesos): number =>
  total > 0 ? Math.round((parte / total) * 100) : 0;

export interface ParteDelIngreso {
  id: 'costo' | 'ganancia' | 'fiado' | 'perdonado';
  nombre: string;
  /**
   * Percentages taken from these amounts are rounded one by one and may not add up to 100: three
   * equal parts give 33 each, 99 in all.
   */
  monto: Pesos;
}

/** En qué se reparte lo que entró por lo vendido; lo que está en cero no se dibuja. */
export const partesDelIngreso = ({
  costoRecuperado,
  gananciaRealizada,
  enEspera,
  perdonado,
}: ResumenVendido): ParteDelIngreso[] =>
  (
    [
      { id: 'costo', nombre: 'Costo recuperado', monto: costoRecuperado },
      { id: 'ganancia', nombre: 'Ganancia cobrada', monto: gananciaRealizada },
      { id: 'fiado', nombre: 'Fiado pendiente', monto: enEspera },
      { id: 'perdonado', nombre: 'Perdonado', monto: perdonado },
    ] as const
  ).filter((parte) => parte.monto > 0);
