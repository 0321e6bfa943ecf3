import { redondearPesos } from '../../base/dinero.ts';
import type { Movimiento } from '../../base/tipos/actividad.ts';
import type { Corte, EstadoCaja, Gasto, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Merma } from '../../base/tipos/existencias.ts';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import type { Cancelacion, Venta } from '../../base/tipos/ventas.ts';
import type { Azar } from './azar.ts';

export interface HistoriaDemo {
  ventas: Venta[];
  clientes: Cliente[];
  mermas: Merma[];
  cancelaciones: Cancelacion[];
  movimientos: Movimiento[];
  cortes: Corte[];
  movsCaja: MovimientoCaja[];
  recepciones: Recepcion[];
  gastosSueltos: Gasto[];
  caja: EstadoCaja;
}

/** La historia mientras se escribe, del día más viejo al más nuevo, y lo que hace falta para escribirla. */
export interface Libro extends HistoriaDemo {
  azar: Azar;
  firma: { empleado: string; empleadoId: null };
  nuevoId: (prefijo: string) => string;
  producto: (id: IdDe<'producto'>) => Producto;
  productoAlAzar: () => Producto;
}

/** Un día de trabajo. Los instantes van en milisegundos. */
export interface Jornada {
  /** Medianoche del día. */
  dia: Date;
  diasAtras: number;
  esHoy: boolean;
  apertura: number;
  cierre: number;
  largo: number;
  /** Lo que entró y salió del cajón. */
  movs: MovimientoCaja[];
  ventas: Venta[];
}

/** Un instante al azar entre dos fracciones de la jornada. */
export const momentoAlAzar = ({ azar }: Libro, jornada: Jornada, desde: number, hasta: number): Date =>
  new Date(jornada.apertura + azar.uniforme(desde, hasta) * jornada.largo);

type DatosDeSalida = Pick<MovimientoCaja, 'hora' | 'motivo'> &
  Partial<Pick<MovimientoCaja, 'clase' | 'origen' | 'externo'>>;

export function sacarDelCajon(
  libro: Libro,
  jornada: Jornada,
  total: Pesos,
  { hora, motivo, clase = null, origen = null, externo = 0 }: DatosDeSalida,
): MovimientoCaja {
  const salida: MovimientoCaja = {
    id: libro.nuevoId('mc'),
    hora,
    tipo: 'salida',
    monto: redondearPesos(total - externo),
    externo,
    total,
    fuente: externo > 0 ? 'Dinero guardado de la tienda' : null,
    motivo,
    clase,
    origen,
    ...libro.firma,
  };
  jornada.movs.push(salida);
  return salida;
}

/** Anota en la bitácora algo que pasó con un producto. */
export function anotar(
  libro: Libro,
  producto: Producto,
  datos: Pick<Movimiento, 'fecha' | 'tipo' | 'monto' | 'detalle'> & Partial<Pick<Movimiento, 'cantidad'>>,
): void {
  libro.movimientos.push({
    id: libro.nuevoId('mv'),
    productoId: producto.id,
    nombre: producto.nombre,
    ...datos,
    ...(datos.cantidad !== undefined && { unidad: producto.unidad }),
    ...libro.firma,
  });
}
