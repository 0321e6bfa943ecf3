import { agrupar } from '../../base/agrupar.ts';
import { redondearCantidad } from '../../base/dinero.ts';
import type { Cantidad, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Devolucion, PiezasDeProducto } from '../../base/tipos/devoluciones.ts';
import { type CuentasTaller, type DatosDeTaller, recordando, todasLasVentas } from './cuentas.ts';
import { instante, primeroDesde } from './lineaDeTiempo.ts';

/**
 * Cuánto había de unos productos en otro momento: lo que hay ahora, sin lo que pasó después. Es aproximado, porque
 * no todo lo que mueve la existencia deja registro.
 */
export function existenciaAl(cuentas: CuentasTaller, productos: readonly string[], momento: Date): Cantidad {
  const hay = cuentas.una(existenciasDeHoy);
  const cambioDespues = momento < cuentas.ahora ? cuentas.una(cambiosPosteriores) : () => 0;
  const habia = productos.reduce((suma, id) => suma + (hay.get(id) ?? 0) - cambioDespues(id, momento), 0);
  return Math.max(0, redondearCantidad(habia));
}

const existenciasDeHoy = ({ productos }: DatosDeTaller) => new Map(productos.map((p) => [p.id, p.stock]));

interface Cambio extends PiezasDeProducto {
  hora: Milisegundos;
}

/** Cuánto cambió la existencia de un producto después de un momento. */
function cambiosPosteriores(datos: DatosDeTaller): (productoId: string, momento: Date) => Cantidad {
  const porProducto = agrupar(cambiosDeExistencia(datos), (cambio) => cambio.productoId);
  const historiaDe = recordando(
    (productoId: string) => productoId,
    (productoId) => sumarDesdeElFinal(porProducto.get(productoId) ?? []),
  );
  return (productoId, momento) => {
    const { horas, deAhiEnAdelante } = historiaDe(productoId);
    return deAhiEnAdelante[primeroDesde(horas, momento.getTime() + 1)]!;
  };
}

function sumarDesdeElFinal(cambios: Cambio[]) {
  cambios.sort((a, b) => a.hora - b.hora);
  const deAhiEnAdelante = new Float64Array(cambios.length + 1);
  for (let i = cambios.length - 1; i >= 0; i--)
    deAhiEnAdelante[i] = deAhiEnAdelante[i + 1]! + cambios[i]!.cantidad;
  return { horas: cambios.map((cambio) => cambio.hora), deAhiEnAdelante };
}

/** Lo que entró al estante y, con signo menos, lo que salió. */
function* cambiosDeExistencia(datos: DatosDeTaller): Generator<Cambio> {
  for (const { productoId, fecha, unidades } of datos.recepciones)
    if (productoId) yield { productoId, hora: instante(fecha), cantidad: unidades };

  // La merma de un conteo ya va en el conteo.
  for (const { productoId, hora, cantidad, sinExistencia, deDevolucion, ajuste } of datos.mermas)
    if (productoId && !sinExistencia && !deDevolucion && !ajuste)
      yield { productoId, hora: instante(hora), cantidad: -cantidad };

  for (const { productoId, fecha, dif, revertido } of datos.conteos)
    if (!revertido) yield { productoId, hora: instante(fecha), cantidad: dif };

  for (const devolucion of datos.devoluciones)
    for (const piezas of piezasDeDevolucion(devolucion)) yield { ...piezas, hora: instante(devolucion.hora) };

  for (const venta of todasLasVentas(datos)) {
    const hora = venta.hora.getTime();
    for (const { productoId, cantidad } of venta.lineas) yield { productoId, hora, cantidad: -cantidad };
  }
}

const salida = (piezas: PiezasDeProducto): PiezasDeProducto => ({ ...piezas, cantidad: -piezas.cantidad });

function piezasDeDevolucion(devolucion: Devolucion): PiezasDeProducto[] {
  if ('plan' in devolucion) {
    const { entra, sale } = devolucion.plan;
    return [...(entra ? [entra] : []), ...(sale ? [salida(sale)] : [])];
  }
  // Sin ticket: lo que regresó, y lo que se llevó si lo cambió por otro producto.
  const { productoId, cantidad, afectaStock, cambio } = devolucion;
  if (!afectaStock) return [];
  return [{ productoId, cantidad }, ...(cambio && 'productoId' in cambio ? [salida(cambio)] : [])];
}
