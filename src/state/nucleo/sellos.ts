import type { Corte } from '../../base/tipos/caja.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { DevolucionProveedor, Intercambio } from '../../base/tipos/proveedores.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { esPerdon } from '../../reglas/clientes/movimientos.ts';
import type { SelloPerdido } from '../repositorio/tipos.ts';
import type { Fuente } from './fuente.ts';

/**
 * Lo que en toda la tienda pasa una sola vez, aunque dos cajas lo hagan a la vez o sin internet, y cómo se reconoce
 * que es lo mismo. Lo que se atiende por partes se puede volver a atender cuando ya guarda menos.
 */
const QUE_ES = {
  venta: ({ id }: Venta) => [id],
  corte: ({ id }: Corte) => [id],
  apartado: ({ id, cantidad }: Intercambio) => [id, cantidad],
  devolucion: ({ id, renglones }: DevolucionProveedor) => [id, renglones.length],
  revision: ({ id }: { id: string }) => [id],
  restauracion: ({ id, parte }: { id: string; parte: number }) => [id, parte],
  abono: ({ id, corregidoEn }: { id: string; corregidoEn: string | undefined }) => [id, corregidoEn ?? 0],
  perdon: ({ id, movimientos }: Cliente) => [id, movimientos.filter(esPerdon).length],
  saldoPerdido: ({ id }: Intercambio) => [id],
};
export type ClaseDeSello = keyof typeof QUE_ES;

/**
 * El nombre de un sello es igual en todas las computadoras. Lleva la última restauración: lo que una copia trajo de
 * vuelta se tiene que poder hacer otra vez.
 */
export const crearSellos = (fuente: Fuente) => ({
  /** Lo que se cambie de corrido vale solo si nadie más lo ha hecho ya. */
  sellar<C extends ClaseDeSello>(clase: C, cosa: Parameters<(typeof QUE_ES)[C]>[0]): void {
    const que = (QUE_ES[clase] as (cosa: unknown) => (string | number)[])(cosa);
    fuente.sellar([clase, ...que, fuente.leer('restauraciones')[0]?.id ?? 0].join(':'));
  },
  /** Otra caja se adelantó: de lo de aquí no quedó nada. */
  alPerderSello: (clases: readonly ClaseDeSello[], escucha: (perdido: SelloPerdido) => void): (() => void) =>
    fuente.alPerderSello((perdido) => {
      if (clases.some((clase) => perdido.sello.startsWith(`${clase}:`))) escucha(perdido);
    }),
});
