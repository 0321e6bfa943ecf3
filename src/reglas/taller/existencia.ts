import { deCorrido } from '../../base/deCorrido.ts';
import { redondearCantidad } from '../../base/dinero.ts';
import type { Cantidad, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Devolucion, PiezasDeProducto } from '../../base/tipos/devoluciones.ts';
import { unaVezPorCada } from '../../base/unaVezPorCada.ts';
import type { CuentasTaller, DatosDeTaller } from './cuentas.ts';
import { instante, primeroDesde } from './lineaDeTiempo.ts';

/**
 * Cuánto había de unos productos en otro momento: lo que hay ahora, sin lo que pasó después. Es aproximado, porque
 * no todo lo que mueve la existencia deja registro.
 */
export function existenciaAl(cuentas: CuentasTaller, productos: readonly string[], momento: Date): Cantidad {
  const { hay, horas, deAhiEnAdelante } = cuentas.una(historias).de(productos);
  const cambioDespues =
    momento < cuentas.ahora ? deAhiEnAdelante[primeroDesde(horas, momento.getTime() + 1)]! : 0;
  return Math.max(0, redondearCantidad(hay - cambioDespues));
}

interface Cambio extends PiezasDeProducto {
  hora: Milisegundos;
}

interface Historia {
  hay: Cantidad;
  cambios: Cambio[];
}

/** Se hace antes de preguntar por esos días: en una tienda con cien mil ventas, de corrido se notaría. */
export function prepararExistencia(
  cuentas: CuentasTaller,
  productos: readonly string[],
  desde: Date,
): Generator<void, void> {
  // Así llegan las ventas que falten desde ese día. Las de antes no cambian la cuenta, y pedir todas la haría eterna.
  cuentas.datos.ventasEnRango?.(desde, desde);
  return cuentas.una(historias).reunir(productos);
}

/** Lo que movió a los productos por los que se pregunta: de los miles que hay, una gráfica lleva unos cuantos. */
function historias(datos: DatosDeTaller) {
  const sabidas = new Map<string, Historia>();

  function* reunir(productos: readonly string[]): Generator<void, void> {
    const nuevas = new Map<string, Historia>();
    for (const id of productos) if (!sabidas.has(id)) nuevas.set(id, { hay: 0, cambios: [] });
    if (nuevas.size === 0) return;
    for (const { id, stock } of datos.productos) {
      const suya = nuevas.get(id);
      if (suya) suya.hay = stock;
    }
    for (const cambio of cambiosDeExistencia(datos, nuevas)) {
      if (!cambio) yield;
      else if (cambio.cantidad && !Number.isNaN(cambio.hora))
        nuevas.get(cambio.productoId)?.cambios.push(cambio);
    }
    // Hasta el final: si alguien lo deja a la mitad, se reúnen otra vez.
    for (const [id, historia] of nuevas) sabidas.set(id, historia);
  }

  /** Lo que hay de ellos y, en cada hora en que algo los movió, cuánto cambiaron de ahí en adelante. */
  const de = unaVezPorCada((productos: readonly string[]) => {
    deCorrido(reunir(productos));
    const suyas = productos.flatMap((id) => sabidas.get(id) ?? []);
    const cambios = suyas.flatMap((historia) => historia.cambios).sort((a, b) => a.hora - b.hora);
    const deAhiEnAdelante = new Float64Array(cambios.length + 1);
    for (let i = cambios.length - 1; i >= 0; i--)
      deAhiEnAdelante[i] = deAhiEnAdelante[i + 1]! + cambios[i]!.cantidad;
    return {
      hay: suyas.reduce((suma, { hay }) => suma + hay, 0),
      horas: cambios.map((cambio) => cambio.hora),
      deAhiEnAdelante,
    };
  });
  return { reunir, de };
}

const VENTAS_POR_PASO = 500;

/**
 * Lo que entró al estante y, con signo menos, lo que salió. De las ventas, solo lo de esos productos; cada tantas
 * contesta nada, para que la página descanse.
 */
function* cambiosDeExistencia(
  datos: DatosDeTaller,
  productos: Pick<ReadonlySet<string>, 'has'>,
): Generator<Cambio | undefined> {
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

  let vistas = 0;
  for (const { hora, lineas } of datos.ventas) {
    if (vistas++ % VENTAS_POR_PASO === 0) yield undefined;
    for (const { productoId, cantidad } of lineas)
      if (productos.has(productoId)) yield { productoId, hora: hora.getTime(), cantidad: -cantidad };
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
