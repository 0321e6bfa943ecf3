import type { EstadoCaja, Gasto, Ingreso, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Producto, Solicitud } from '../../base/tipos/catalogo.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { Baja, Merma } from '../../base/tipos/existencias.ts';
import type { Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import type { TotalesPeriodo } from '../caja/cifrasPrevias.ts';
import { idsDadosDeBaja } from '../existencias/bajas.ts';
import type { RenglonReorden } from '../proveedores/reorden.ts';

/** Lo que leen las piezas. El valor de la tienda (`useStore`) sirve tal cual. */
export interface DatosDePiezas {
  readonly productos: readonly Producto[];
  readonly bajas: readonly Baja[];
  readonly clientes: readonly ClienteConAtraso[];
  readonly proveedores: readonly Proveedor[];
  readonly recepciones: readonly Recepcion[];
  readonly mermas: readonly Merma[];
  readonly devoluciones: readonly Devolucion[];
  readonly solicitudes: readonly (Pick<Solicitud, 'texto' | 'resuelto' | 'descartado'> & { veces: number })[];
  readonly gastos: readonly Gasto[];
  readonly ingresos: readonly Ingreso[];
  readonly movsDelTurno: readonly MovimientoCaja[];
  readonly caja: EstadoCaja;
  readonly config: ConfigTienda;
  readonly reorden: readonly RenglonReorden[];
  nombreCategoria(id: string | null | undefined): string;
  agregadoRango(desde: Date, hasta: Date): TotalesPeriodo;
  /** Sin ella no hay cifras por hora ni por forma de pago. */
  ventasEnRango?(desde: Date, hasta: Date): Venta[];
}

/** Lo que se dejó de vender no cuenta como agotado, ni como lo que menos se vende. */
export function productosALaVenta({ productos, bajas }: DatosDePiezas): readonly Producto[] {
  const deBaja = idsDadosDeBaja(bajas);
  return deBaja.size > 0 ? productos.filter((p) => !deBaja.has(p.id)) : productos;
}
