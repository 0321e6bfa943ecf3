/*
 * Decides whether a promotion can be saved and what to tell the store about it. `revisarPromocion`
 * goes from the form's data to a worked example of one application, then to the calendar and
 * notices, and stops at the first problem. Only a promotion that passes gets its name, its
 * calendar text and its warnings, which do not block saving. Each `problemaDe…` function returns a
 * message or null, so they chain with `??`, and `pasosListos` reuses four of them to mark finished
 * steps.
 */
import {
  aCentavos,
  aMilesimas,
  aPesos,
  cifraPositiva,
  enteroONulo,
  enterosSiPieza,
  importeDeCantidad,
  leerNumero,
  pesosPositivos,
} from '../../base/dinero.ts';
import type { ClaveDia } from '../../base/fechas.ts';
import { formatearCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';
import type { CalendarioPromo, Promocion } from '../../base/tipos/promociones.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import { type LineaDePromo, vecesYAhorro } from './ahorro.ts';
import { promocionQueCoincide } from './calendario.ts';
import { nombreDePromocion } from './nombre.ts';
import { type BuscarProducto, esDescuento, productoDelPremio, rebajaTodoElPeso } from './promocion.ts';
import { textoDeCalendario } from './textoDeCalendario.ts';

/** Una aplicación de la promoción, en pesos. */
export interface EjemploPromocion {
  lineas: LineaDePromo[];
  normal: Pesos;
  paga: Pesos;
  ahorro: Pesos;
  costo: Pesos;
  /** Lo que le queda a la tienda; negativo si pierde. */
  deja: Pesos;
  /**
   * True when the costs add up to zero; `pierdeLaTienda` then reports no loss.
   */
  sinCosto: boolean;
}

export function ejemploDePromocion(promocion: Promocion, buscar: BuscarProducto): EjemploPromocion {
  const { compra, premio } = promocion;
  // Copied because the prize is pushed onto it; the promotion's own list must stay as it was.
  const partes = [...compra];
  if (premio.forma === 'extra') {
    // The prize is a line of its own even when it is the same product: a 2x1 yields two lines of
    // 1, so `normal` counts both pieces.
    partes.push({ productoId: productoDelPremio(promocion), cantidad: premio.cantidad });
  }
  // "10 % menos" en diez gramos de queso son unos centavos: se entiende, y se nota, con un kilo.
  const minima = rebajaTodoElPeso(promocion, buscar) ? 1 : 0;
  // Text that does not read as a number counts as 0. The minimum applies to each line, so 0.01 kg
  // becomes 1 while 3 kg stays 3.
  const lineas = partes.map(({ productoId, cantidad }) => ({
    productoId: productoId ?? '',
    cantidad: Math.max(minima, leerNumero(cantidad) ?? 0),
  }));
  const sumar = (campo: 'precio' | 'costo') =>
    lineas.reduce(
      (suma, l) => suma + importeDeCantidad(aCentavos(buscar(l.productoId)?.[campo]), l.cantidad),
      0,
    );
  // Sums and subtractions are done in centavos and turned into pesos at the end, which avoids
  // decimal drift.
  const [normalC, costoC] = [sumar('precio'), sumar('costo')];
  const { ahorroC } = vecesYAhorro(promocion, lineas, buscar);
  const pagaC: Centavos = normalC - ahorroC;
  return {
    lineas,
    normal: aPesos(normalC),
    paga: aPesos(pagaC),
    ahorro: aPesos(ahorroC),
    costo: aPesos(costoC),
    deja: aPesos(pagaC - costoC),
    sinCosto: costoC === 0,
  };
}

export const pierdeLaTienda = ({ sinCosto, deja }: EjemploPromocion): boolean => !sinCosto && deja < 0;

export interface RevisionPromocion {
  /** Lo primero que falta, o null. */
  problema: string | null;
  avisos: string[];
  ejemplo: EjemploPromocion | null;
  nombre: string;
  cuando: string;
}

/** Revisa una promoción antes de guardarla. */
export function revisarPromocion(
  promocion: Promocion,
  buscar: BuscarProducto,
  promociones: readonly Promocion[],
  hoy: ClaveDia,
): RevisionPromocion {
  // A failed review still hands over the example if it was already worked out.
  const conProblema = (problema: string, ejemplo: EjemploPromocion | null = null): RevisionPromocion => ({
    problema,
    avisos: [],
    ejemplo,
    nombre: '',
    cuando: '',
  });
  // The order matters: the example below needs products that exist and quantities that can be
  // read.
  const sinDatos =
    problemaDeCompra(promocion, buscar) ?? problemaDePremio(promocion, buscar) ?? problemaDeTope(promocion);
  if (sinDatos) return conProblema(sinDatos);
  const ejemplo = ejemploDePromocion(promocion, buscar);
  // Complete data can still give nothing: three pieces of 18 for a total of 54 save 0.
  if (ejemplo.ahorro <= 0) return conProblema('Esa promoción no le baja el precio al cliente.', ejemplo);
  const sinFecha = problemaDeCalendario(promocion.cuando) ?? problemaDeAvisos(promocion);
  if (sinFecha) return conProblema(sinFecha, ejemplo);
  return {
    problema: null,
    avisos: avisosDeRevision(promocion, ejemplo, buscar, promociones, hoy),
    ejemplo,
    nombre: nombreDePromocion(promocion, buscar),
    cuando: textoDeCalendario(promocion.cuando, true),
  };
}

/** Cuáles de los cuatro pasos ya están contestados: qué compra, qué se lleva, cuántas veces y cuándo. */
export const pasosListos = (promocion: Promocion, buscar: BuscarProducto): readonly boolean[] =>
  [
    problemaDeCompra(promocion, buscar),
    problemaDePremio(promocion, buscar),
    problemaDeTope(promocion),
    problemaDeCalendario(promocion.cuando),
  ].map((problema) => problema === null);

function problemaDeCompra({ compra }: Promocion, buscar: BuscarProducto): string | null {
  const productos = compra.map((c) => buscar(c.productoId ?? ''));
  // Past this point each entry of `productos` is a real product in the same position as its line
  // in `compra`, which the cast below relies on.
  if (productos.length === 0 || productos.some((p) => !p)) return 'Elige qué tiene que comprar el cliente.';
  // A set drops repeats, so a smaller size means some product is listed twice.
  if (new Set(compra.map((c) => c.productoId)).size < compra.length)
    return 'Ese producto ya está en la lista.';
  for (const [i, { cantidad }] of compra.entries()) {
    const problema = problemaDeCantidad(
      productos[i] as Producto,
      cantidad,
      `Escribe cuánto compra de ${productos[i]?.nombre}.`,
    );
    if (problema) return problema;
  }
  return null;
}

/** Lo que a la milésima es nada tampoco sirve: la promoción no se completaría nunca. */
function problemaDeCantidad(producto: Producto, escrita: string, siFalta: string): string | null {
  const cantidad = cifraPositiva(escrita);
  if (cantidad === null || aMilesimas(cantidad) === 0) return siFalta;
  // 1.5 passes for a product sold by weight but not for one sold by piece.
  return enterosSiPieza(unidadBaseProducto(producto), cantidad) ? null : 'Por pieza van enteros.';
}

function problemaDePremio(promocion: Promocion, buscar: BuscarProducto): string | null {
  const { premio } = promocion;
  const extra = premio.forma === 'extra';
  if (extra) {
    const producto = buscar(productoDelPremio(promocion) ?? '');
    if (!producto) return 'Elige qué se lleva.';
    const problema = problemaDeCantidad(producto, premio.cantidad, 'Escribe cuánto se lleva.');
    if (problema) return problema;
  }
  // `forma` says which field to read. The other one may hold a leftover: a new promotion starts as
  // `extra` with `rebaja` already set to `pct`.
  if ((extra ? premio.cobro : premio.rebaja) === 'pct') {
    return esDescuento(premio.pct) ? null : 'El descuento va de 1 a 99 %.';
  }
  if (extra) {
    // Free and half price need no further data; only a fixed price has an amount to check.
    const falta = premio.cobro === 'fijo' && pesosPositivos(premio.precio) === null;
    return falta ? 'Escribe a cuánto se lo dejas.' : null;
  }
  if (premio.rebaja === 'total') {
    return pesosPositivos(premio.total) === null ? 'Escribe en cuánto deja todo.' : null;
  }
  return pesosPositivos(premio.precio) === null ? 'Escribe a cuánto deja cada uno.' : null;
}

/**
 * `veces` is ignored while there is no limit. With one, a value that is not a whole number counts
 * as 0 and is rejected, as happens with "1.5".
 */
const problemaDeTope = ({ tope }: Promocion): string | null =>
  tope.limitada && (enteroONulo(tope.veces) ?? 0) < 1 ? 'Di cuántas veces vale en un ticket.' : null;

function problemaDeCalendario({ repite, semana, dias, horario }: CalendarioPromo): string | null {
  if (repite === 'semana' && semana.length === 0) return 'Elige qué días de la semana.';
  // One-off, monthly and yearly promotions need chosen dates; `siempre` needs none and `semana`
  // was checked above.
  if (repite !== 'semana' && repite !== 'siempre' && dias.length === 0) {
    return 'Elige las fechas en el calendario.';
  }
  const { on, de, a } = horario;
  // Hours are compared as text, which follows the clock for two-digit forms like "09:00" and
  // "12:00". Equal hours fail, and so does a span past midnight such as 22:00 to 02:00.
  return on && !(de && a && de < a) ? 'El horario tiene que empezar antes de terminar.' : null;
}

function problemaDeAvisos({ avisos }: Promocion): string | null {
  const fuera = ({ on, dias }: { on: boolean; dias: string }) => {
    const n = enteroONulo(dias);
    // Both ends, 0 and 60, are allowed, and a null reading is not reported.
    return on && n !== null && (n < 0 || n > 60);
  };
  // If both notices are out of range, the start one is named first.
  const cual = fuera(avisos.inicio) ? 'empezar' : fuera(avisos.fin) ? 'terminar' : null;
  return cual && `Los días de aviso antes de ${cual} van de 0 a 60.`;
}

function avisosDeRevision(
  promocion: Promocion,
  ejemplo: EjemploPromocion,
  buscar: BuscarProducto,
  promociones: readonly Promocion[],
  hoy: ClaveDia,
): string[] {
  const avisos: string[] = [];
  // The loss must stay the first warning: `avisosSinCostos` hides it by dropping the first
  // element.
  if (pierdeLaTienda(ejemplo)) {
    avisos.push(`Pierdes ${formatearPesos(-ejemplo.deja)} cada vez que se aplica.`);
  }
  const { premio } = promocion;
  const regalo = premio.forma === 'extra' ? buscar(productoDelPremio(promocion) ?? '') : null;
  // The stock is compared with the prize of a single application, whether it is free or just
  // cheaper.
  if (regalo && regalo.stock < (leerNumero(premio.cantidad) ?? 0)) {
    const queda = formatearCantidad(regalo.stock, unidadBaseProducto(regalo));
    avisos.push(`De ${regalo.nombre} solo te queda ${queda}: lo que se regala también sale de tu estante.`);
  }
  const otra = promocionQueCoincide(promocion, promociones, hoy);
  if (otra) {
    const nombre = nombreDePromocion(otra.promo, buscar);
    avisos.push(`Coincide con «${nombre}»: no se suman, el cliente paga la más barata.`);
  }
  return avisos;
}

/** Lo que puede leer quien no ve cuánto deja cada venta. */
export const avisosSinCostos = ({ avisos, ejemplo }: RevisionPromocion): string[] =>
  ejemplo && pierdeLaTienda(ejemplo) ? avisos.slice(1) : avisos;

/** Cómo llega el producto gratis al ticket; null si la promoción no regala nada. */
export function notaDelRegalo(promocion: Promocion): string | null {
  const { premio, compra } = promocion;
  const id = productoDelPremio(promocion);
  // The same three conditions open `contarRegalo`, so the note speaks of a gift just where one can
  // be counted.
  if (premio.forma !== 'extra' || premio.cobro !== 'gratis' || !id) return null;
  // If the prize is also among what is bought, `contarRegalo` adds nothing to the ticket, so the
  // customer has to bring the pieces.
  return compra.some((c) => c.productoId === id)
    ? 'El cliente trae todas las piezas y el descuento sale en su renglón.'
    : 'Al cobrar, el regalo entra solo al ticket y sale de tu existencia.';
}
