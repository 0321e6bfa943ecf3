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
  productos: Producto[];
  clientes: Cliente[];
  categorias: Categoria[];
  solicitudes: Solicitud[];
  ventas: Venta[];
  mermas: Merma[];
  cancelaciones: Cancelacion[];
  devoluciones: Devolucion[];
  gastos: Gasto[];
  ingresos: Ingreso[];
  proveedores: Proveedor[];
  recepciones: Recepcion[];
  movimientos: Movimiento[];
  cortes: Corte[];
  movsCaja: MovimientoCaja[];
  cifrasPrevias: CifraPrevia[];
  accesos: Acceso[];
  eventosAcceso: EventoAcceso[];
  sesiones: RegistroSesion[];
  intercambios: Intercambio[];
  promociones: Promocion[];
  bajas: Baja[];
  conteos: Conteo[];
  devolucionesProveedor: DevolucionProveedor[];
  historialCambios: EntradaHistorial[];
  restauraciones: Restauracion[];
  resumenes: Resumenes;
  caja: EstadoCaja;
  config: ConfigTienda;
}

export type Coleccion = keyof DatosTienda;
export type ColeccionLista = Exclude<Coleccion, 'resumenes' | 'caja' | 'config'>;
