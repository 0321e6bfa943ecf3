import { redondearCantidad } from '../../base/dinero.ts';
import { DIA_MS } from '../../base/fechas.ts';
import { iguales } from '../../base/iguales.ts';
import type { Movimiento } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Milisegundos } from '../../base/tipos/comunes.ts';
import type { Conteo, ConteoComparado, ExistenciaVista, Faltante } from '../../base/tipos/existencias.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { MOTIVOS_CONTEO } from './conteos.datos.ts';
import { motivosConteoPara } from './conteos.ts';
import { costoDeCantidad } from './valor.ts';

/**
 * Una existencia son dos cifras juntas: lo que entró menos lo que salió, y lo que sus conteos le han puesto o quitado
 * (`ajustado`). Un conteo recuerda la primera como se veía. Lo que se contó, menos ella, es lo que suman todos los conteos
 * hasta ahí: el último dice cuánto es `ajustado`. Si después se sabe que a lo que se veía le faltaba algo, se le anota.
 */

/** Lo que llega más tarde que esto ya no cambia ningún conteo. */
const SE_ESPERA_MS = 31 * DIA_MS;

export const sinLoAjustado = ({ cuanto, ajustado = 0 }: Pick<ExistenciaVista, 'cuanto' | 'ajustado'>) =>
  redondearCantidad(cuanto - ajustado);

const sumar = (faltaba: readonly Faltante[] = []): Cantidad =>
  faltaba.reduce((suma, { cantidad }) => suma + cantidad, 0);

/** Quién vio una existencia y cuándo. */
export interface Mirada extends Pick<ConteoComparado, 'dispositivoId' | 'hora' | 'cuando'> {
  productoId: IdDe<'producto'>;
  faltaba?: readonly Faltante[];
}

export interface LoMovido {
  ventas: readonly Venta[];
  movimientos: readonly Movimiento[];
  /** A qué hora de la nube llegó por primera vez; 0 si no se sabe. */
  llego(coleccion: 'ventas' | 'movimientos', id: string): number;
  ahora: Date;
  /** Solo lo que hizo esta computadora. */
  de?: IdDe<'dispositivo'>;
}

/**
 * Lo que otras cajas ya habían hecho y no se veía. Lo que mueve el estante llega a la nube junto con la existencia, o
 * antes: a la que se veía le falta lo que llegó después.
 */
export function loQueFaltaba<M extends Mirada>(
  miradas: readonly M[],
  { ventas, movimientos, llego, ahora, de }: LoMovido,
): ReadonlyMap<M, Faltante[]> {
  const faltaban = new Map<M, Faltante[]>();
  const deCada = new Map<string, M[]>();
  for (const mirada of miradas)
    deCada.set(mirada.productoId, [...(deCada.get(mirada.productoId) ?? []), mirada]);
  if (deCada.size === 0) return faltaban;
  const desde = ahora.getTime() - SE_ESPERA_MS;
  const interesa = (dispositivoId: Movimiento['dispositivoId']) =>
    dispositivoId && (!de || dispositivoId === de);

  const revisar = (
    coleccion: 'ventas' | 'movimientos',
    { id, dispositivoId }: Pick<Movimiento, 'id' | 'dispositivoId'>,
    cuando: Milisegundos,
    productoId: string,
    cantidad: Cantidad,
  ) => {
    for (const mirada of deCada.get(productoId) ?? []) {
      const { faltaba, hora } = mirada;
      if (dispositivoId === mirada.dispositivoId || cuando > mirada.cuando || cuando < desde) continue;
      if (llego(coleccion, id) <= hora || faltaba?.some((uno) => uno.id === id)) continue;
      const suyos = faltaban.get(mirada) ?? [];
      // Una venta puede llevar el mismo producto en varios renglones.
      const previo = suyos.at(-1)?.id === id ? suyos.pop() : undefined;
      suyos.push({ id, cantidad: redondearCantidad((previo?.cantidad ?? 0) + cantidad) });
      faltaban.set(mirada, suyos);
    }
  };
  for (const venta of ventas) {
    if (!interesa(venta.dispositivoId)) continue;
    for (const { productoId, cantidad } of venta.lineas)
      if (deCada.has(productoId)) revisar('ventas', venta, venta.hora.getTime(), productoId, -cantidad);
  }
  for (const movimiento of movimientos) {
    const { dispositivoId, productoId, cantidad, conteoId, fecha } = movimiento;
    if (interesa(dispositivoId) && productoId && cantidad && !conteoId)
      revisar('movimientos', movimiento, fecha.getTime(), productoId, cantidad);
  }
  return faltaban;
}

/** Lo que el sistema habría dicho entonces, de saber lo que hoy sabe. */
export const habiaAlVerla = (
  vista: ExistenciaVista,
  faltaba: readonly Faltante[] | undefined,
  { ajustado = 0 }: Pick<Producto, 'ajustado'>,
): Cantidad => redondearCantidad(sinLoAjustado(vista) + sumar(faltaba) + ajustado);

export type LoQueHabia = (vistas: ReadonlyMap<string, ExistenciaVista>) => ReadonlyMap<string, Cantidad>;

type Vista = ExistenciaVista | null | undefined;

/** Contra qué se cuenta: lo que había cuando se vio o, si se cuenta al momento, lo que hay ahora. */
export const habiaAlContar = ({ id, stock }: Producto, vista: Vista, loQueHabia: LoQueHabia): Cantidad =>
  (vista && loQueHabia(new Map([[id, vista]])).get(id)) ?? redondearCantidad(stock);

/** Lo que se contó contra lo que había. `motivo` es el de que no cuadre. */
export function compararConteo(
  { p, real, vista, motivo }: { p: Producto; real: Cantidad; vista: Vista; motivo: string },
  loQueHabia: LoQueHabia,
) {
  const referencia = habiaAlContar(p, vista, loQueHabia);
  const dif = redondearCantidad(real - referencia);
  return { p, real, vista, referencia, dif, ...explicar(dif, motivo, p) };
}

const CUADRO = 'Cuadró';

/** Por qué no cuadra y lo que se pierde. Lo que explicaba que faltara no explica que sobre. */
function explicar(dif: Cantidad, motivo: string, producto: Pick<Producto, 'costo'>) {
  if (dif === 0) return { motivo: CUADRO, perdida: 0 };
  const posibles = motivosConteoPara(dif);
  const conocido = motivo === '' || motivo === CUADRO || MOTIVOS_CONTEO.some(({ texto }) => texto === motivo);
  const suyo =
    posibles.find(({ texto }) => texto === motivo) ??
    (conocido ? posibles.find(({ id }) => id === (dif < 0 ? 'faltante' : 'sobrante')) : undefined);
  return {
    motivo: suyo?.texto ?? motivo,
    perdida: dif < 0 && !suyo?.sinPerdida ? costoDeCantidad(producto, -dif) : 0,
  };
}

export type ConteoCorregible = Conteo & ConteoComparado;

/** Los conteos de cada producto que todavía se pueden corregir, del primero que se contó al último. */
export function conteosPorProducto(conteos: readonly Conteo[], ahora: Date): ConteoCorregible[][] {
  const deCada = new Map<string, ConteoCorregible[]>();
  for (const conteo of conteos) {
    if (!seComparo(conteo) || conteo.cuando < ahora.getTime() - SE_ESPERA_MS) continue;
    const suyos = deCada.get(conteo.productoId);
    if (suyos) suyos.push(conteo);
    else deCada.set(conteo.productoId, [conteo]);
  }
  for (const suyos of deCada.values()) suyos.sort((a, b) => a.cuando - b.cuando || (a.id < b.id ? -1 : 1));
  return [...deCada.values()];
}

const seComparo = (conteo: Conteo): conteo is ConteoCorregible => conteo.entro !== undefined;

/**
 * Los conteos de un producto como habrían sido de saber lo que les faltaba, y lo que suman entre todos. Cada uno encuentra
 * solo lo que el anterior no.
 */
export function recalcularConteos(
  conteos: readonly ConteoCorregible[],
  faltaban: ReadonlyMap<ConteoCorregible, readonly Faltante[]> = new Map(),
): { suman: Cantidad; corregidos: ConteoCorregible[] } {
  let suman: Cantidad | null = null;
  const corregidos = conteos.map((guardado) => {
    const nuevos = faltaban.get(guardado);
    const conteo = nuevos ? { ...guardado, faltaba: [...(guardado.faltaba ?? []), ...nuevos] } : guardado;
    const ajustado: Cantidad = suman ?? conteo.ajustado;
    suman = redondearCantidad(conteo.real - conteo.entro - sumar(conteo.faltaba));
    const dif = redondearCantidad(suman - ajustado);
    const sistema = redondearCantidad(conteo.real - dif);
    const corregido = { ...conteo, ajustado, sistema, dif, ...explicar(dif, conteo.motivo, conteo) };
    // Dos cajas pudieron corregirlo a la vez, y quedar la diferencia de una con la pérdida de la otra.
    return iguales(corregido, conteo) ? conteo : corregido;
  });
  return { suman: suman ?? 0, corregidos };
}
