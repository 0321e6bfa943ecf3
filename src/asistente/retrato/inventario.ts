/*
 * Turns stock, reorder suggestions and losses into lines of text for a model, working from the
 * Momento it is handed. Each exported generator stands alone and keeps its running sums local, so
 * none depends on another having run first. Products with a usable margin flow from
 * mapearExistencias into mapearBajoObjetivo, which compares them with the owner's target. Loops
 * that have nothing to write yet yield an empty string per product: it gives the page a turn and
 * is not written.
 */
import { aCentavos, aPesos, redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad, fechaDiaMes } from '../../base/formatos.ts';
import { etiquetaPromo, promoActiva } from '../../base/mostrador.ts';
import { losPrimeros } from '../../base/orden.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos } from '../../base/tipos/comunes.ts';
import { bajoObjetivo, margenDeProducto, valorDeLoQueHay } from '../../reglas/configuracion/margenes.ts';
import { idsDadosDeBaja } from '../../reglas/existencias/bajas.ts';
import { perdidoEn } from '../../reglas/existencias/valor.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { unidadCorta } from '../../reglas/productos/unidades.ts';
import { cantidadPorTraer, sinSurtirReciente } from '../../reglas/proveedores/reorden.ts';
import { dinero, estaEn, existencia, porcentaje, TOPE_RENGLONES, ultimosDias } from './escritura.ts';
import type { Momento } from './momento.ts';

/** Lo que hay en el estante, lo que falta y lo que se perdió. */

const MERMAS_A_LA_VISTA = 5;

const conSuMargen = (producto: Producto): string =>
  `${producto.nombre} (${porcentaje(margenDeProducto(producto))})`;

/**
 * With nothing on sale it gives no line at all, not even the introduction.
 */
export function* mapearExistencias({ productosEnVenta, config }: Momento): Iterable<string> {
  if (productosEnVenta.length === 0) return;
  yield 'El precio, el costo y el margen de cada producto están en el CATÁLOGO, al final de tus instrucciones. Aquí va lo que cambia con cada venta:';
  const conMargen: Producto[] = [];
  // Both start at null, so the first product with a margin takes both places. The comparisons are
  // strict: in a tie the earlier product stays.
  let [mayor, menor]: [Producto | null, Producto | null] = [null, null];
  for (const producto of productosEnVenta) {
    const { nombre, stock, precio, costo } = producto;
    const hay = stock > 0 ? `${existencia(stock)} ${unidadCorta(producto)}` : '0 (AGOTADO)';
    yield `  - ${nombre} | existencia: ${hay}`;
    // A product without a price and a cost above zero keeps its stock line but stays out of the
    // margins: it can't be the highest, the lowest or below the target.
    if (!(precio > 0 && costo > 0)) continue;
    conMargen.push(producto);
    if (!mayor || margenDeProducto(producto) > margenDeProducto(mayor)) mayor = producto;
    if (!menor || margenDeProducto(producto) < margenDeProducto(menor)) menor = producto;
  }
  // With a single product, the highest and the lowest would be the same one.
  if (mayor && menor && conMargen.length > 1)
    yield `El que MÁS margen te deja: ${conSuMargen(mayor)}. El que MENOS: ${conSuMargen(menor)}.`;
  yield* mapearBajoObjetivo(conMargen, config.precios.margenObjetivo);
}

function* mapearBajoObjetivo(conMargen: readonly Producto[], objetivo: number): Iterable<string> {
  // Written as a negation so that a target that is not a number also stops here, just like zero.
  if (!(objetivo > 0)) return;
  yield `El margen objetivo del dueño es ${objetivo}%.`;
  // Gathered before writing, because the line that announces them carries their count.
  const debajo: Producto[] = [];
  for (const producto of conMargen) {
    if (bajoObjetivo(producto, objetivo)) debajo.push(producto);
    yield '';
  }
  if (debajo.length === 0) {
    yield 'Ningún producto se vende por debajo de ese objetivo.';
    return;
  }
  yield `Se venden POR DEBAJO de ese objetivo estos ${debajo.length}:`;
  for (const p of debajo)
    yield `  - ${p.nombre}: margen ${porcentaje(margenDeProducto(p))} (se vende a ${dinero(p.precio)} y cuesta ${dinero(p.costo)})`;
}

export function* mapearEstante({ productos, bajas, reorden }: Momento, ahora: Date): Iterable<string> {
  yield `Productos en el catálogo: ${productos.length}`;
  const deBaja = idsDadosDeBaja(bajas);
  const agotados: Producto[] = [];
  const enPromocion: Producto[] = [];
  // Added up in cents and turned into pesos once, after the loop.
  let invertidoC: Centavos = 0;
  for (const producto of productos) {
    invertidoC += valorDeLoQueHay(producto, 'costo');
    // Negative stock counts as sold out too. A product in deBaja does not, whatever its stock.
    if (!(producto.stock > 0 || deBaja.has(producto.id))) agotados.push(producto);
    if (promoActiva(producto.promo, ahora.getTime())) enPromocion.push(producto);
    yield '';
  }
  yield `Dinero invertido en existencias, o sea lo que tienes metido en inventario (a costo): ${dinero(aPesos(invertidoC))}`;
  yield `Productos AGOTADOS (stock en cero): ${agotados.length}`;
  // The count covers them all and the names stop at the limit: with 12 sold out, it says 12 and
  // names the first 8.
  if (agotados.length > 0) {
    const nombres = agotados.slice(0, TOPE_RENGLONES).map((p) => p.nombre);
    yield `  Los agotados son: ${nombres.join(' · ')}`;
  }
  const porSurtir = sinSurtirReciente(reorden, ahora.getTime());
  yield `Productos por resurtir pronto (van bajando, NO están agotados): ${porSurtir.length}`;
  for (const r of porSurtir.slice(0, TOPE_RENGLONES)) {
    // The days are left out only when there is no sales rhythm and something remains. At zero
    // stock they are written even without a rhythm.
    const aguanta =
      r.sinRitmo && r.stock > 0 ? 'sin ventas recientes' : `aguanta ${contarCon(r.diasRestantes, 'día')}`;
    const empaques = r.empaques > 0 ? ` (${contarCon(r.empaques, 'empaque')})` : '';
    yield `  - ${r.nombre} — quedan ${escribirCantidad(r.stock)} ${unidadCorta(r)}, ${aguanta}, hay que traer ${escribirCantidad(cantidadPorTraer(r))}${empaques}`;
  }
  yield `Promociones activas: ${enPromocion.length || 'ninguna.'}`;
  for (const { nombre, promo } of enPromocion.slice(0, TOPE_RENGLONES))
    yield `  - ${nombre}: ${etiquetaPromo(promo)}`;
}

export function* mapearMermas({ mermas }: Momento, ahora: Date): Iterable<string> {
  if (mermas.length === 0) {
    yield 'No hay ninguna merma registrada.';
    return;
  }
  // Today falls in both ranges, so a loss from today counts in both totals. The 30 days are today
  // and the 29 before it, since the start moves by 1 - 30.
  const [esDeHoy, esDelMes] = [estaEn(rangoDeHoy(ahora)), estaEn(ultimosDias(30, ahora))];
  const deHoy = mermas.filter((m) => esDeHoy(m.hora));
  const delMes = mermas.filter((m) => esDelMes(m.hora));
  yield `Perdido en mermas, acumulado de siempre: ${dinero(perdidoEn(mermas))} en ${mermas.length} registros.`;
  yield `Mermas de hoy: ${deHoy.length} · ${dinero(perdidoEn(deHoy))}`;
  yield `Mermas de los últimos 30 días: ${delMes.length} · ${dinero(perdidoEn(delMes))}`;

  const porProducto = new Map<string, { cantidad: Cantidad; perdidaC: Centavos }>();
  for (const { producto, cantidad, perdida } of delMes) {
    const suma = porProducto.get(producto) ?? { cantidad: 0, perdidaC: 0 };
    // The quantity is rounded at each addition so that fractions such as 0.1 + 0.2 don't drag a
    // tail along. The money is added in cents.
    porProducto.set(producto, {
      cantidad: redondearCantidad(suma.cantidad + cantidad),
      perdidaC: suma.perdidaC + aCentavos(perdida),
    });
  }
  const mayores = losPrimeros([...porProducto], ([, a], [, b]) => b.perdidaC - a.perdidaC, TOPE_RENGLONES);
  for (const [producto, { cantidad, perdidaC }] of mayores)
    yield `  - ${producto}: ${escribirCantidad(cantidad)} perdidas, ${dinero(aPesos(perdidaC))}`;
  // The first five in the order mermas brings, which the filter keeps; they need not be the
  // costliest.
  for (const m of delMes.slice(0, MERMAS_A_LA_VISTA))
    yield `  · ${fechaDiaMes(m.hora)} ${m.producto} x${escribirCantidad(m.cantidad)} — ${dinero(m.perdida)} — motivo: ${m.motivo || '(sin motivo)'}`;
}
