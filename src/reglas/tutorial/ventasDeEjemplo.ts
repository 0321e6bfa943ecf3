/*
 * Makes up seven days of sales, today included, from PRODUCTOS_EJEMPLO and a fixed seed. The main
 * function goes from the oldest day to today, gets each day's span from `jornada`, spreads the
 * sales over it and has `armarVenta` fill them in. One generator is shared by the whole run, so
 * the order of the draws is part of the result: adding or moving one can change every sale after
 * it.
 */
import { aPesos, pesosPorCantidad, sumarEnCentavos } from '../../base/dinero.ts';
import { aMedianoche, sumarDias } from '../../base/fechas.ts';
import type { LineaVenta, MetodoPago, Venta } from '../../base/tipos/ventas.ts';
import { PRODUCTOS_EJEMPLO } from './ejemplos.datos.ts';
import { PREFIJO_EJEMPLO } from './ejemplos.ts';

const SEMILLA = 42;
const DIAS = 7;
const VENTAS_DE_HOY = 9;
/**
 * The repeated entry is the weight: cash comes out three times in five.
 */
const METODOS: readonly MetodoPago[] = ['efectivo', 'efectivo', 'efectivo', 'tarjeta', 'transferencia'];

/** Números entre 0 y 1 que salen siempre en el mismo orden. */
function crearSorteo() {
  let estado = SEMILLA;
  const siguiente = () => {
    // The state stays between 1 and 2147483646, so the result can be 0 but never 1, and
    // `entero(hasta)` stays below `hasta`. The product fits exactly in a number. From 42, the
    // first state is 705894.
    estado = (estado * 16807) % 2147483647;
    return (estado - 1) / 2147483646;
  };
  return { siguiente, entero: (hasta: number) => Math.floor(siguiente() * hasta) };
}

type Sorteo = ReturnType<typeof crearSorteo>;

/** Una semana de ventas, de la más nueva a la más vieja: las mismas para un mismo reloj. */
export function ventasDeEjemplo(ahora: Date | number): Venta[] {
  const sorteo = crearSorteo();
  const ventas: Venta[] = [];
  for (let hace = DIAS - 1; hace >= 0; hace--) {
    const { inicio, fin } = jornada(hace, new Date(ahora));
    // Past days get 4 to 7 sales; today's fixed count uses no draw.
    const cuantas = hace === 0 ? VENTAS_DE_HOY : 4 + sorteo.entero(4);
    for (let n = 0; n < cuantas; n++) {
      // The half step puts each sale in the middle of its slot: four sales between 8:00 and 21:00
      // have slots of 3.25 hours, and the first falls at 9:37:30.
      const hora = new Date(inicio + ((fin - inicio) * (n + 0.5)) / cuantas);
      ventas.push(armarVenta(`${PREFIJO_EJEMPLO}venta-${hace}-${n}`, hora, n, sorteo));
    }
  }
  return ventas.reverse();
}

/** De 8 a 21 horas; la de hoy llega hasta este momento, y empieza a medianoche si aún no dan las 8. */
function jornada(hace: number, ahora: Date): { inicio: number; fin: number } {
  const dia = hace === 0 ? aMedianoche(ahora) : sumarDias(ahora, -hace);
  // `setHours` changes the date it is called on, so it works on a copy; `dia` must keep its
  // midnight for the early-morning case.
  const alas = (horas: number) => new Date(dia).setHours(horas);
  if (hace > 0) return { inicio: alas(8), fin: alas(21) };
  const fin = ahora.getTime();
  return { inicio: fin < alas(8) ? dia.getTime() : alas(8), fin };
}

function armarVenta(id: string, hora: Date, n: number, sorteo: Sorteo): Venta {
  // The product whose turn it is goes in without a draw, so no sale is empty; the others draw and
  // enter about 35% of the time. With n = 4, index 1 is the sure one.
  const elegidos = PRODUCTOS_EJEMPLO.filter(
    (_, i) => i === n % PRODUCTOS_EJEMPLO.length || sorteo.siguiente() < 0.35,
  );
  const lineas = elegidos.map((producto): LineaVenta => {
    const cantidad = 1 + sorteo.entero(3);
    const total = pesosPorCantidad(producto.precio, cantidad);
    return {
      productoId: producto.id,
      nombre: producto.nombre,
      categoria: producto.categoria,
      cantidad,
      unidad: 'pieza',
      unitario: producto.precio,
      total,
      lista: total,
      ahorro: 0,
      costo: pesosPorCantidad(producto.costo, cantidad),
      etiqueta: null,
      detalle: null,
      forma: null,
      veces: null,
    };
  });
  const metodo = METODOS[sorteo.entero(METODOS.length)] as MetodoPago;
  // Sums and the subtraction are done in centavos, and only the results go back to pesos, so
  // `ganancia` matches total minus cost.
  const totalC = sumarEnCentavos(lineas.map((l) => l.total));
  const costoC = sumarEnCentavos(lineas.map((l) => l.costo));
  const total = aPesos(totalC);
  const ganancia = aPesos(totalC - costoC);
  return {
    id,
    hora,
    dispositivoId: null,
    dispositivo: null,
    lineas,
    total,
    costo: aPesos(costoC),
    ganancia,
    gananciaRealizada: ganancia,
    fiado: 0,
    fiadoOriginal: 0,
    cobrado: total,
    pagos: [{ metodo, monto: total }],
    recibido: metodo === 'efectivo' ? total : 0,
    cambio: 0,
    lista: total,
    ahorro: 0,
    redondeo: 0,
    clienteId: null,
    empleado: 'Ejemplo',
    empleadoId: null,
    sesion: null,
    simulado: true,
  };
}
