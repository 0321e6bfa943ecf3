/*
 * Describes the counter for a model: who attends, the open ticket, the cash drawer and its
 * movements. Each exported generator reads the same Momento and yields finished lines, so the
 * figures in one agree with those in another. The drawer has two separate accounts, one for closed
 * and one for open, and only the open one uses the shift's summary. Long lists are cut at
 * TOPE_RENGLONES, but the counts before them are of the whole list.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { aMedianoche, horaDe24 } from '../../base/fechas.ts';
import { escribirCantidad, fechaConDiaYAnio } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Corte, MovimientoCaja } from '../../base/tipos/caja.ts';
import { cajonTapado } from '../../reglas/cifras/resumen.ts';
import { buscarProductos } from './buscarProductos.ts';
import { dinero, TOPE_RENGLONES } from './escritura.ts';
import type { Momento } from './momento.ts';

/** Lo que pasa ahora mismo en el mostrador y en su cajón. */

const SIN_NOMBRE = '(sin nombre)';

export function* mapearTienda({ config, usuario }: Momento, ahora: Date): Iterable<string> {
  const { negocio, encargado } = config.identidad;
  yield `Tienda: ${negocio || SIN_NOMBRE}`;
  // An empty name counts as missing: first the user, then the manager in the settings, then the
  // placeholder.
  yield `Atiende: ${usuario.nombre || encargado || SIN_NOMBRE}`;
  yield `Fecha y hora de ahora: ${fechaConDiaYAnio(ahora)}, ${horaDe24(ahora)}`;
}

export function* mapearTicket(t: Momento): Iterable<string> {
  const { carrito, totales } = t;
  if (carrito.length === 0) {
    yield 'No hay ningún ticket abierto en el mostrador ahora mismo.';
    return;
  }
  const { subtotal, ahorro } = totales;
  const yaCon = ahorro > 0 ? ` (ya con ${dinero(ahorro)} de ahorro por promociones)` : '';
  yield `Hay un ticket ABIERTO sin cobrar: ${contarCon(carrito.length, 'línea')}, ${dinero(subtotal)}${yaCon}.`;
  // Cut before the lookup, so only the products that will be written are searched for.
  const lineas = carrito.slice(0, TOPE_RENGLONES);
  // The search goes in steps: its pauses pass through here, and what it returns at the end is the
  // lookup by id.
  const enCatalogo = yield* buscarProductos(t, lineas);
  for (const { productoId, cantidad } of lineas)
    yield `  - ${enCatalogo.get(productoId)?.nombre ?? '(producto)'} x${escribirCantidad(cantidad)}`;
}

function comoCuadro({ diferencia }: Corte): string {
  // Rounded before comparing, so a leftover that rounds to zero is an exact match. The sign
  // becomes a word: -25 is written "FALTÓ $25.00".
  const redonda = redondearPesos(diferencia);
  if (redonda === 0) return 'cuadró exacto';
  return redonda > 0 ? `sobró ${dinero(redonda)}` : `FALTÓ ${dinero(-redonda)}`;
}

export function* mapearCajaTurno(
  { config, esDueno, caja, cortes, resumenCaja, fondoSugerido }: Momento,
  ahora: Date,
): Iterable<string> {
  const hoy = aMedianoche(ahora);
  // A cut belongs to the day it ended, even if its shift began the day before.
  const deHoy = cortes.filter((corte) => corte.hasta >= hoy);
  if (!caja.abierta) {
    yield 'La caja está CERRADA en este momento: no se puede cobrar ni recibir abonos hasta abrirla con un fondo inicial.';
    yield `Cortes cerrados hoy: ${deHoy.length}.`;
    for (const corte of deHoy.slice(0, TOPE_RENGLONES))
      yield `  - Corte de ${horaDe24(corte.hasta)}: esperaba ${dinero(corte.esperado)}, contó ${dinero(corte.contado)}, ${comoCuadro(corte)}`;
    yield `Fondo que se sugiere para la próxima apertura: ${dinero(fondoSugerido)}.`;
    return;
  }
  const { esperado, entradas, salidas, salidasExternas, abonos, devuelto } = resumenCaja;
  const desde = caja.desde ? ` desde las ${horaDe24(caja.desde)}` : '';
  yield `Caja ABIERTA${desde}, la abrió ${caja.empleado || SIN_NOMBRE}.`;
  yield `Fondo inicial: ${dinero(caja.fondo)}.`;
  // The expected cash is left out when cajonTapado says so for these settings and this user.
  if (!cajonTapado(config, esDueno))
    yield `Efectivo que debería haber en el cajón ahora: ${dinero(esperado)}.`;
  yield `Entradas de efectivo del turno: ${dinero(entradas)} · Salidas: ${dinero(salidas)}.`;
  // It says "de esas salidas", so it has to follow the line with the total.
  if (salidasExternas !== 0)
    yield `De esas salidas, ${dinero(salidasExternas)} NO salieron del cajón (se pagaron con dinero guardado o de un tercero).`;
  yield `Abonos de fiado recibidos en el turno: ${dinero(abonos)} (es efectivo de hoy, pero no es venta de hoy).`;
  yield `Devuelto a clientes en el turno: ${dinero(devuelto)}.`;
  yield `Cortes ya cerrados hoy: ${deHoy.length}.`;
}

function movimiento(m: MovimientoCaja): string {
  if (m.tipo === 'apertura') {
    const paraQue = m.clase === 'corte' ? 'para contar el corte' : 'SIN venta';
    // For otro_fondo the reason is the whole description. The other openings say that no money
    // moved, and why the drawer was opened.
    const que = m.clase === 'otro_fondo' ? m.motivo : `el cajón se abrió ${paraQue} (no movió dinero)`;
    return `  · ${horaDe24(m.hora)} ${que} — ${m.empleado || 'sin nombre'}`;
  }
  const clase = m.clase ? ` (${m.clase})` : '';
  const deQuien = m.fuente ? `, de ${m.fuente}` : '';
  // The amount from the drawer and the one from outside stay apart. With monto 100 and externo 50
  // it reads "$100.00 del cajón (+ $50.00 que NO salió del cajón)".
  const externo = m.externo ? ` (+ ${dinero(m.externo)} que NO salió del cajón${deQuien})` : '';
  return `  · ${horaDe24(m.hora)} ${m.tipo}${clase} ${dinero(m.monto)} del cajón${externo} — ${m.motivo || 'sin nota'}`;
}

export function* mapearMovimientosCaja({ movsDelTurno }: Momento): Iterable<string> {
  if (movsDelTurno.length === 0) return;
  yield `Movimientos de efectivo del turno abierto: ${movsDelTurno.length}`;
  for (const m of movsDelTurno.slice(0, TOPE_RENGLONES)) yield movimiento(m);
}
