/*
 * Turns sales figures into the readable lines of several report sections. The mappers are
 * generators that take the same Momento and date: some read a period's totals through `comoLeFue`,
 * others the product rows of `agregadoRango`, which they rank or group. Loops that only accumulate
 * yield empty strings, which `textoDeTienda` leaves out of the text while still using them as
 * pauses.
 */
import { aCentavos, aPesos, redondearPesos } from '../../base/dinero.ts';
import { escribirCantidad } from '../../base/formatos.ts';
import { losPrimeros } from '../../base/orden.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';
import { dineroParado } from '../../reglas/existencias/valor.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { unidadCorta } from '../../reglas/productos/unidades.ts';
import { buscarProductos } from './buscarProductos.ts';
import { comoLeFue } from './comoLeFue.ts';
import { diaDeAyer, dinero, parteDe, porcentaje, TOPE_RENGLONES, ultimosDias } from './escritura.ts';
import type { Momento } from './momento.ts';

/** Lo que se vendió y lo que dejó. */

const LOS_QUE_MAS_DEJAN = 5;

/** `cual` es cómo se llama la referencia: "ayer". */
export function comparacionCon(valor: Pesos, referencia: Pesos, cual: string): string {
  // Rounded before comparing, so the zero checks and the percentage work on the same rounded
  // amounts.
  const [este, otro] = [redondearPesos(valor), redondearPesos(referencia)];
  // A zero reference has to leave here, since the percentage below divides by it.
  if (otro === 0) return este === 0 ? `igual que ${cual} (los dos en cero)` : `${cual} no hubo nada`;
  // Contra una pérdida, ganar es subir.
  const cambio = ((este - otro) / Math.abs(otro)) * 100;
  // With -50 against -100 the change is (-50 + 100) / 100 = +50 %, so it reads as more. Dividing
  // by the signed -100 would have called it a drop.
  const masOMenos = cambio > 0 ? 'MÁS que' : 'MENOS que';
  // Under half a percent either way counts as equal: 1003 against 1000 is 0.3 %. This also covers
  // a change of exactly 0, which the line above labels as less.
  const tendencia = Math.abs(cambio) < 0.5 ? 'casi igual que' : masOMenos;
  return `${dinero(otro)} ${cual} · ${tendencia} ${cual} (${cambio > 0 ? '+' : ''}${porcentaje(cambio)})`;
}

export function* mapearVentasHoy(t: Momento, ahora: Date): Iterable<string> {
  const hoy = comoLeFue(t, rangoDeHoy(ahora));
  const ayer = comoLeFue(t, diaDeAyer(ahora));
  // One key reads both days, so a figure can't be compared with a different one from yesterday.
  const contraAyer = (cifra: 'vendido' | 'gananciaGenerada') =>
    `${dinero(hoy[cifra])} — ${comparacionCon(hoy[cifra], ayer[cifra], 'ayer')}`;
  yield `Vendido hoy: ${contraAyer('vendido')}`;
  yield `Tickets COBRADOS hoy: ${hoy.tickets} (ayer ${ayer.tickets}) · Ticket promedio hoy: ${dinero(hoy.ticketPromedio)}`;
  yield `Ganancia generada hoy: ${contraAyer('gananciaGenerada')}`;
  yield `Ganancia cobrada hoy (la que ya entró al cajón): ${dinero(hoy.gananciaCobrada)}`;
  yield `Costo de lo que salió del estante hoy: ${dinero(hoy.costo)}`;
  yield `Margen de hoy: ${porcentaje(hoy.margen)}`;
  yield `Fiado nuevo generado hoy: ${dinero(hoy.fiadoGenerado)} (mercancía entregada y no cobrada; no es dinero de hoy)`;
  yield `Gastos de hoy: ${dinero(hoy.gastos)} · Ingresos externos de hoy: ${dinero(hoy.ingresosExtra)}`;
  yield `Mermas de hoy: ${dinero(hoy.mermas)} (ya restadas en la neta)`;
  yield `Ganancia neta de hoy (generada − mermas − gastos + ingresos externos): ${dinero(hoy.neta)}`;
}

export function* mapearSemanaMes(t: Momento, ahora: Date): Iterable<string> {
  for (const dias of [7, 30]) {
    const c = comoLeFue(t, ultimosDias(dias, ahora));
    yield [
      `Últimos ${dias} días: vendido ${dinero(c.vendido)}`,
      `${c.tickets} tickets`,
      `ticket promedio ${dinero(c.ticketPromedio)}`,
      `ganancia generada ${dinero(c.gananciaGenerada)}`,
      `margen ${porcentaje(c.margen)}`,
      `mermas ${dinero(c.mermas)}`,
      `gastos ${dinero(c.gastos)}`,
      `ganancia neta ${dinero(c.neta)}`,
    ].join(' · ');
  }
}

export function* mapearLoVendido(t: Momento, ahora: Date): Iterable<string> {
  const periodos = [
    ['HOY', rangoDeHoy(ahora)],
    ['ESTA SEMANA (últimos 7 días)', ultimosDias(7, ahora)],
    ['ÚLTIMOS 30 DÍAS', ultimosDias(30, ahora)],
  ] as const;
  for (const [etiqueta, { desde, hasta }] of periodos) {
    // Each period is aggregated on its own; an empty one gets a single line and skips both
    // rankings.
    const filas = t.agregadoRango(desde, hasta).productos;
    if (filas.length === 0) {
      yield `${etiqueta}: no se vendió nada.`;
      continue;
    }
    yield `${etiqueta} — LO MÁS VENDIDO POR CANTIDAD:`;
    const masVendidos = losPrimeros(filas, (a, b) => b.cantidad - a.cantidad, TOPE_RENGLONES);
    // Delegating passes the search's own steps on to whoever consumes this generator, and its
    // return value is the lookup used for the units below.
    const enCatalogo = yield* buscarProductos(t, masVendidos);
    for (const [i, f] of masVendidos.entries()) {
      // A product the lookup doesn't have takes its unit from the sales row itself.
      const cuanto = `${escribirCantidad(f.cantidad)} ${unidadCorta(enCatalogo.get(f.productoId) ?? f)}`;
      yield `  ${i + 1}. ${f.nombre} — ${cuanto} · ingreso ${dinero(f.ingreso)} · ganancia ${dinero(f.ganancia)} · margen ${parteDe(f.ganancia, f.ingreso)}`;
    }
    yield `${etiqueta} — LO QUE MÁS GANANCIA DEJÓ:`;
    // Ranks all the rows again, not `masVendidos`: a product that sold few pieces can still be
    // among those that left the most profit.
    for (const [i, f] of losPrimeros(filas, (a, b) => b.ganancia - a.ganancia, LOS_QUE_MAS_DEJAN).entries())
      yield `  ${i + 1}. ${f.nombre} — ganancia ${dinero(f.ganancia)} de ${dinero(f.ingreso)} vendidos`;
  }
  yield* mapearLoParado(t, ahora);
}

/**
 * `agregadoRango` is taken out of the Momento and called on its own, so its implementation can't
 * depend on `this`.
 */
function* mapearLoParado({ productos, agregadoRango }: Momento, ahora: Date): Iterable<string> {
  const { desde, hasta } = ultimosDias(30, ahora);
  // Only a quantity above zero counts as sold. A row at zero or below gives an empty array, which
  // flatMap drops, and its product may still be listed as unsold.
  const vendidos = new Set(
    agregadoRango(desde, hasta).productos.flatMap((f) => (f.cantidad > 0 ? f.productoId : [])),
  );
  const parados: { producto: Producto; parado: Pesos }[] = [];
  for (const producto of productos) {
    if (producto.stock > 0 && !vendidos.has(producto.id))
      parados.push({ producto, parado: dineroParado(producto) });
    // One pause per product, listed or not, so a long catalogue doesn't run in one go.
    yield '';
  }
  if (parados.length === 0) return;
  // The count covers all the unsold products, while the list below stops at TOPE_RENGLONES.
  yield `SIN VENDER NI UNA PIEZA EN 30 DÍAS: ${contarCon(parados.length, 'producto')} con existencia. Los que más dinero tienen parado:`;
  for (const { producto, parado } of losPrimeros(parados, (a, b) => b.parado - a.parado, TOPE_RENGLONES))
    yield `  - ${producto.nombre} — quedan ${escribirCantidad(producto.stock)} ${unidadCorta(producto)}, ${dinero(parado)} de dinero parado`;
}

export function* mapearCategorias(t: Momento, ahora: Date): Iterable<string> {
  const { desde, hasta } = ultimosDias(30, ahora);
  const grupos = new Map<string, { ingresoC: Centavos; gananciaC: Centavos }>();
  for (const { categoria, ingreso, ganancia } of t.agregadoRango(desde, hasta).productos) {
    // Groups by name, not by id: categories that share a name are added together, and those
    // without a name fall under 'Sin categoría'.
    const nombre = t.nombreCategoria(categoria) || 'Sin categoría';
    const { ingresoC, gananciaC } = grupos.get(nombre) ?? { ingresoC: 0, gananciaC: 0 };
    // Adds in whole centavos so that no fractions pile up: 0.10 + 0.20 pesos is 10 + 20 = 30,
    // where floating point gives 0.30000000000000004.
    grupos.set(nombre, {
      ingresoC: ingresoC + aCentavos(ingreso),
      gananciaC: gananciaC + aCentavos(ganancia),
    });
    yield '';
  }
  const mayores = losPrimeros([...grupos], ([, a], [, b]) => b.ingresoC - a.ingresoC, TOPE_RENGLONES);
  for (const [nombre, { ingresoC, gananciaC }] of mayores)
    yield `${nombre}: ${dinero(aPesos(ingresoC))} vendidos · ganancia ${dinero(aPesos(gananciaC))} · margen ${parteDe(gananciaC, ingresoC)}`;
}
