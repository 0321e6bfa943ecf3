import type { Acceso, EventoAcceso } from './accesos.ts';
import type { EntradaHistorial, Movimiento } from './actividad.ts';
import type { Corte, EstadoCaja, Gasto, Ingreso, MovimientoCaja } from './caja.ts';
import type { Categoria, CifraPrevia, Producto, Solicitud } from './catalogo.ts';
import type { Cliente } from './clientes.ts';
import type { ConfigTienda } from './config.ts';
import type { Devolucion } from './devoluciones.ts';
import type { Baja, Conteo, Merma } from './existencias.ts';
import type { Promocion } from './promociones.ts';
import type { DevolucionProveedor, Intercambio, Proveedor, Recepcion } from './proveedores.ts';
import type { Restauracion } from './respaldos.ts';
import type { RegistroSesion } from './sesiones.ts';
import type { Cancelacion, Resumenes, Venta } from './ventas.ts';

/** Las colecciones de una tienda, con el nombre que tienen en la nube y en los respaldos. */
export interface DatosTienda {
  productos: readonly Producto[];
  clientes: readonly Cliente[];
  categorias: readonly Categoria[];
  solicitudes: readonly Solicitud[];
  ventas: readonly Venta[];
  mermas: readonly Merma[];
  cancelaciones: readonly Cancelacion[];
  devoluciones: readonly Devolucion[];
  gastos: readonly Gasto[];
  ingresos: readonly Ingreso[];
  proveedores: readonly Proveedor[];
  recepciones: readonly Recepcion[];
  movimientos: readonly Movimiento[];
  cortes: readonly Corte[];
  movsCaja: readonly MovimientoCaja[];
  cifrasPrevias: readonly CifraPrevia[];
  accesos: readonly Acceso[];
  eventosAcceso: readonly EventoAcceso[];
  sesiones: readonly RegistroSesion[];
  intercambios: readonly Intercambio[];
  promociones: readonly Promocion[];
  bajas: readonly Baja[];
  conteos: readonly Conteo[];
  devolucionesProveedor: readonly DevolucionProveedor[];
  historialCambios: readonly EntradaHistorial[];
  restauraciones: readonly Restauracion[];
  resumenes: Resumenes;
  caja: EstadoCaja;
  config: ConfigTienda;
}

export type Coleccion = keyof DatosTienda;
export type ColeccionLista = Exclude<Coleccion, 'resumenes' | 'caja' | 'config'>;
