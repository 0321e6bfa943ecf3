import { deCorrido } from '../../base/deCorrido.ts';
import { redondearCantidad } from '../../base/dinero.ts';
import type { Cantidad, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Devolucion, PiezasDeProducto } from '../../base/tipos/devoluciones.ts';
import type { CuentasTaller, DatosDeTaller } from './cuentas.ts';
import { instante, primeroDesde } from './lineaDeTiempo.ts';
import { recordandoLista } from './recordar.ts';

/**
 * Cuánto había de unos productos en otro momento: lo que hay ahora, sin lo que pasó después. Es aproximado, porque
 * no todo lo que mueve la existencia deja registro.
 */
export function existenciaAl(cuentas: CuentasTaller, productos: readonly string[], momento: Date): Cantidad {
  const { hay, horas, deAhiEnAdelante } = cuentas.una(historias)(productos);
  const cambioDespues =
    momento < cuentas.ahora ? deAhiEnAdelante[primeroDesde(horas, momento.getTime() + 1)]! : 0;
  return Math.max(0, redondearCantidad(hay - cambioDespues));
}

interface Cambio extends PiezasDeProducto {
  hora: Milisegundos;
}

/** Se hace antes de preguntar por esos días: en una tienda con cien mil ventas, de corrido se notaría. */
export function prepararExistencia(cuentas: CuentasTaller, desde: Date): Generator<void, void> {
  // Así llegan las ventas que falten desde ese día. Las de antes no cambian la cuenta, y pedir todas la haría eterna.
  cuentas.datos.ventasEnRango?.(desde, desde);
  return cuentas.preparar(historias, pasosDeHistorias);
}

const historias = (datos: DatosDeTaller) => deCorrido(pasosDeHistorias(datos));

const CAMBIOS_POR_PASO = 2000;

/** Lo que hay de unos productos y, en cada hora en que algo los movió, cuánto cambiaron de ahí en adelante. */
function* pasosDeHistorias(datos: DatosDeTaller) {
  const existencias = new Map(datos.productos.map((p) => [p.id, p.stock]));
  const porProducto = new Map<string, Cambio[]>();
  let hechos = 0;
  for (const cambio of cambiosDeExistencia(datos)) {
    if (!cambio.cantidad || Number.isNaN(cambio.hora)) continue;
    const suyos = porProducto.get(cambio.productoId);
    if (suyos) suyos.push(cambio);
    else porProducto.set(cambio.productoId, [cambio]);
    if (++hechos % CAMBIOS_POR_PASO === 0) yield;
  }
  return recordandoLista((productos: readonly string[]) => {
    const cambios = productos.flatMap((id) => porProducto.get(id) ?? []).sort((a, b) => a.hora - b.hora);
    const deAhiEnAdelante = new Float64Array(cambios.length + 1);
    for (let i = cambios.length - 1; i >= 0; i--)
      deAhiEnAdelante[i] = deAhiEnAdelante[i + 1]! + cambios[i]!.cantidad;
    return {
      hay: productos.reduce((suma, id) => suma + (existencias.get(id) ?? 0), 0),
      horas: cambios.map((cambio) => cambio.hora),
      deAhiEnAdelante,
    };
  });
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

  for (const venta of datos.ventas) {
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
