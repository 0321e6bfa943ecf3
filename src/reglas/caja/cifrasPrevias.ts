/*
 * Lets the shop type in sales for days before it used the system, and adds them to recorded days
 * when totalling a period. contextoCifrasPrevias gathers the days that already have figures;
 * revisarDiaPrevio uses it to accept or refuse a day. armarCifraPrevia applies that check when a
 * figure is entered, and totalesDelPeriodo applies it again when reading, so a typed figure stops
 * counting once the system has data for its day. Sums run in centavos and become pesos at the end.
 */
import { aCentavos, aPesos, leerMonto, redondearCantidad } from '../../base/dinero.ts';
import { aMedianoche, claveDia, fechaDeClaveDia, sumarDias } from '../../base/fechas.ts';
import type { Corte } from '../../base/tipos/caja.ts';
import type { CifraPrevia } from '../../base/tipos/catalogo.ts';
import type { Centavos, ClaveDia, Pesos } from '../../base/tipos/comunes.ts';
import type { RenglonResumen, ResumenDia, Resumenes, Venta } from '../../base/tipos/ventas.ts';

/** Días de antes de usar el sistema, con lo vendido escrito a mano. Valen mientras el sistema no tenga nada. */

const VENDIDO_MAXIMO = 10_000_000;

/** Qué días tienen ya sus propias cifras. */
export interface DiasDeVenta {
  resumenes: Resumenes;
  /** Días con un corte que cabe completo en ellos. */
  conCorte: ReadonlySet<ClaveDia>;
  conTickets: ReadonlySet<ClaveDia>;
}

export interface ContextoCifrasPrevias extends DiasDeVenta {
  ahora: Date;
}

export type CifrasDeUnDia = Pick<CifraPrevia, 'vendido' | 'ganancia'>;

const CIFRAS_DE_RESUMEN = [
  'tickets',
  'vendido',
  'costo',
  'gananciaGenerada',
  'gananciaCobrada',
  'fiadoGenerado',
] as const;
const CIFRAS_DE_CORTE = [
  'tickets',
  'vendido',
  'devuelto',
  'gananciaGenerada',
  'gananciaCobrada',
  'costoRecuperado',
] as const;

/**
 * A summary that exists but holds zeros and no products counts as empty, so it doesn't block typed
 * figures. A negative amount does count as data.
 */
export const resumenConDatos = (resumen: Partial<ResumenDia> | null | undefined): boolean =>
  !!resumen &&
  (CIFRAS_DE_RESUMEN.some((campo) => !!resumen[campo]) || Object.keys(resumen.productos ?? {}).length > 0);

/**
 * Also looks into porMetodo, so a corte whose listed figures are zero still counts if some payment
 * method has an amount.
 */
const corteConDatos = (corte: Corte): boolean =>
  CIFRAS_DE_CORTE.some((campo) => !!corte[campo]) || Object.values(corte.porMetodo ?? {}).some(Boolean);

/**
 * An Invalid Date is still a Date instance, hence the additional NaN test on its time.
 */
const esFecha = (fecha: Date | null | undefined): fecha is Date =>
  fecha instanceof Date && !Number.isNaN(fecha.getTime());

export function diasConCorte(cortes: readonly Corte[]): Set<ClaveDia> {
  const dias = new Set<ClaveDia>();
  for (const corte of cortes) {
    // Opening and closing on the same day collapse into one key. If one of the dates is missing or
    // invalid, the other alone decides the day.
    const claves = new Set([corte.desde, corte.hasta].filter(esFecha).map(claveDia));
    // De un turno que cruza la medianoche no se sabe qué vendió cada día.
    if (claves.size === 1 && corteConDatos(corte)) for (const clave of claves) dias.add(clave);
  }
  return dias;
}

export function diasConTickets(ventas: readonly Pick<Venta, 'hora'>[]): Set<ClaveDia> {
  const dias = new Set<ClaveDia>();
  // An empty range, so the first valid sale falls outside it and gets its key computed.
  let inicio = 0;
  let fin = 0;
  for (const { hora } of ventas) {
    // A sale without a usable time can't be assigned to a day and is skipped.
    if (!esFecha(hora)) continue;
    const instante = hora.getTime();
    // Casi siempre es el mismo día que la venta anterior, y armar la clave cuesta.
    if (instante >= inicio && instante < fin) continue;
    // Order affects speed and not the result: a sale outside the cached range just recomputes its
    // key, and the Set absorbs repeated days.
    dias.add(claveDia(hora));
    inicio = aMedianoche(hora).getTime();
    fin = sumarDias(hora, 1).getTime();
  }
  return dias;
}

export const contextoCifrasPrevias = ({
  resumenes,
  cortes,
  ventas,
}: {
  resumenes?: Resumenes | null;
  cortes: readonly Corte[];
  ventas: readonly Pick<Venta, 'hora'>[];
}): DiasDeVenta => ({
  resumenes: resumenes ?? {},
  conCorte: diasConCorte(cortes),
  conTickets: diasConTickets(ventas),
});

/** Por qué no se pueden escribir las cifras de ese día, o null si se puede. */
export function revisarDiaPrevio(clave: unknown, contexto: ContextoCifrasPrevias): string | null {
  const dia = fechaDeClaveDia(clave);
  if (!dia) return 'Esa fecha no existe.';
  const fecha = claveDia(dia);
  // Day keys are written year, month, day with leading zeros, so comparing them as text follows
  // the calendar. Today is refused as well, since it isn't over.
  if (fecha >= claveDia(contexto.ahora)) return 'Solo se pueden apuntar días que ya pasaron.';
  if (resumenConDatos(contexto.resumenes[fecha]) || contexto.conTickets.has(fecha)) {
    return 'Ese día ya tiene ventas registradas en Tarvi: sus cifras salen de los tickets.';
  }
  if (contexto.conCorte.has(fecha)) {
    return 'Ese día ya tiene ventas en un corte de caja: sus cifras salen de ahí.';
  }
  return null;
}

/**
 * Returns either a cifra or an error, so callers can tell them apart by testing error. The day is
 * validated first; the amounts are read once it is accepted.
 */
export function armarCifraPrevia(
  datos: { fecha: unknown; vendido: unknown; ganancia: unknown },
  contexto: ContextoCifrasPrevias,
): { cifra: CifraPrevia; error?: undefined } | { error: string } {
  const problema = revisarDiaPrevio(datos.fecha, contexto);
  if (problema) return { error: problema };
  const vendido = leerMonto(datos.vendido);
  const ganancia = leerMonto(datos.ganancia);
  // Catches both unreadable text and 0. For ganancia the test is against null instead, because a
  // day with no profit is a legitimate entry.
  if (!vendido) return { error: 'Escribe cuánto vendiste ese día.' };
  if (vendido > VENDIDO_MAXIMO) return { error: 'Esa cifra es demasiado grande para un día.' };
  if (ganancia === null) return { error: 'Escribe cuánto te quedó de ganancia ese día.' };
  if (ganancia > vendido) return { error: 'La ganancia no puede ser mayor que lo vendido.' };
  // The cast relies on revisarDiaPrevio having accepted this same value above. The key doubles as
  // id, so a day has one identity.
  const fecha = datos.fecha as ClaveDia;
  return { cifra: { id: fecha, fecha, vendido, ganancia } };
}

/** Las que se entienden, por día; si hay dos del mismo día, la última. */
export function cifrasPreviasPorDia(cifras: readonly CifraPrevia[]): Map<ClaveDia, CifrasDeUnDia> {
  const porDia = new Map<ClaveDia, CifrasDeUnDia>();
  for (const cifra of cifras) {
    const vendido = leerMonto(cifra.vendido);
    const ganancia = leerMonto(cifra.ganancia);
    // Repeats the limits of armarCifraPrevia, silently dropping entries that break them. An
    // unusable later entry doesn't erase a good earlier one for the same day.
    const sirve = vendido && vendido <= VENDIDO_MAXIMO && ganancia !== null && ganancia <= vendido;
    if (sirve && fechaDeClaveDia(cifra.fecha)) porDia.set(cifra.fecha, { vendido, ganancia });
  }
  return porDia;
}

/** Un día escrito a mano con la forma de un resumen. */
export const resumenDeCifraPrevia = ({
  vendido,
  ganancia,
}: CifrasDeUnDia): Omit<ResumenDia, 'fecha' | 'redondeo' | 'ahorro'> => ({
  vendido,
  costo: aPesos(aCentavos(vendido) - aCentavos(ganancia)),
  gananciaGenerada: ganancia,
  gananciaCobrada: ganancia,
  tickets: 0,
  fiadoGenerado: 0,
  productos: {},
});

export interface DiaDelPeriodo {
  fecha: Date;
  clave: ClaveDia;
  total: Pesos;
  costo: Pesos;
  /** Escrito a mano. */
  apuntado: boolean;
}

export interface TotalesPeriodo {
  vendido: Pesos;
  costo: Pesos;
  gananciaGenerada: Pesos;
  gananciaCobrada: Pesos;
  fiadoGenerado: Pesos;
  vendidoTickets: Pesos;
  vendidoPrevio: Pesos;
  costoPrevio: Pesos;
  gananciaPrevia: Pesos;
  tickets: number;
  diasApuntados: number;
  dias: number;
  porDia: DiaDelPeriodo[];
  productos: RenglonResumen[];
}

const CAMPOS_DE_DINERO = [
  'vendido',
  'costo',
  'gananciaGenerada',
  'gananciaCobrada',
  'fiadoGenerado',
] as const;

/** Suma por producto; convierte a pesos una sola vez, al final. */
function crearSumaDeProductos() {
  const filas = new Map<
    string,
    { fila: RenglonResumen; cantidad: number; ingresoC: Centavos; gananciaC: Centavos }
  >();
  return {
    sumar(fila: RenglonResumen) {
      // Name, category and unit come from the first row seen for a product; later rows add just
      // their amounts.
      const suma = filas.get(fila.productoId) ?? { fila, cantidad: 0, ingresoC: 0, gananciaC: 0 };
      // Rounded on every addition so float residue doesn't build up: 0.1 + 0.2 is kept as 0.3.
      suma.cantidad = redondearCantidad(suma.cantidad + fila.cantidad);
      suma.ingresoC += aCentavos(fila.ingreso);
      suma.gananciaC += aCentavos(fila.ganancia);
      filas.set(fila.productoId, suma);
    },
    lista: (): RenglonResumen[] =>
      [...filas.values()].map(({ fila, cantidad, ingresoC, gananciaC }) => ({
        ...fila,
        cantidad,
        ingreso: aPesos(ingresoC),
        ganancia: aPesos(gananciaC),
      })),
  };
}

/** Los totales de un periodo, día por día, con los días escritos a mano donde el sistema no tiene nada. */
export function totalesDelPeriodo(
  contexto: ContextoCifrasPrevias & { previas: ReadonlyMap<ClaveDia, CifrasDeUnDia> },
  desde: Date | number,
  hasta: Date | number,
): TotalesPeriodo {
  // These accumulators hold centavos despite the plain field names; they are converted in the
  // returned object.
  const c = { vendido: 0, costo: 0, gananciaGenerada: 0, gananciaCobrada: 0, fiadoGenerado: 0 };
  const previo = { vendido: 0, costo: 0, ganancia: 0 };
  let vendidoTicketsC: Centavos = 0;
  let tickets = 0;
  let diasApuntados = 0;
  const porDia: DiaDelPeriodo[] = [];
  const productos = crearSumaDeProductos();

  const ultimo = aMedianoche(hasta);
  // Both ends are inclusive and cut to midnight. Moving by calendar day through sumarDias, instead
  // of adding a fixed number of milliseconds, suits days whose length changes with the clocks.
  for (let dia = aMedianoche(desde); dia <= ultimo; dia = sumarDias(dia, 1)) {
    const clave = claveDia(dia);
    const escrita = contexto.previas.get(clave);
    // Being in previas isn't enough: the day must still be free according to the current context,
    // otherwise its recorded summary is used.
    const apuntado = !!escrita && revisarDiaPrevio(clave, contexto) === null;
    const cifras = apuntado ? resumenDeCifraPrevia(escrita) : contexto.resumenes[clave];
    porDia.push({ fecha: dia, clave, total: cifras?.vendido ?? 0, costo: cifras?.costo ?? 0, apuntado });
    // The day has already been added to porDia with zeros, so gaps appear in the list and count
    // towards dias.
    if (!cifras) continue;
    if (apuntado) {
      diasApuntados += 1;
      previo.vendido += aCentavos(cifras.vendido);
      previo.costo += aCentavos(cifras.costo);
      previo.ganancia += aCentavos(cifras.gananciaGenerada);
    } else {
      // Each day goes to one side or the other, so vendido equals vendidoTickets plus
      // vendidoPrevio. For 50.5 typed and 100.3 recorded, the total is 150.8.
      vendidoTicketsC += aCentavos(cifras.vendido);
    }
    for (const campo of CAMPOS_DE_DINERO) c[campo] += aCentavos(cifras[campo]);
    // Tolerates a summary whose tickets is missing or not a number, which would otherwise turn the
    // whole sum into NaN.
    tickets += Number(cifras.tickets) || 0;
    for (const fila of Object.values(cifras.productos ?? {})) productos.sumar(fila);
  }

  return {
    vendido: aPesos(c.vendido),
    costo: aPesos(c.costo),
    gananciaGenerada: aPesos(c.gananciaGenerada),
    gananciaCobrada: aPesos(c.gananciaCobrada),
    fiadoGenerado: aPesos(c.fiadoGenerado),
    vendidoTickets: aPesos(vendidoTicketsC),
    vendidoPrevio: aPesos(previo.vendido),
    costoPrevio: aPesos(previo.costo),
    gananciaPrevia: aPesos(previo.ganancia),
    tickets,
    diasApuntados,
    dias: porDia.length,
    porDia,
    productos: productos.lista(),
  };
}
