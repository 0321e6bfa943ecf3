/*
 * Writes, line by line, the text about what customers owe, what is owed to suppliers and what
 * people asked for and didn't find. Each function yields lines; the empty strings carry no text
 * and only mark steps of the work. Totals and counts cover everything, while the lists below them
 * are cut short, so adding up the visible lines need not give the total. The wording keeps
 * insisting on who owes whom so that the two debts aren't mixed up.
 */
import { sumarPesos } from '../../base/dinero.ts';
import { escribirCantidad, fechaDiaMes } from '../../base/formatos.ts';
import { losPrimeros } from '../../base/orden.ts';
import { contarCon } from '../../base/texto.ts';
import type { ClienteConAtraso } from '../../base/tipos/clientes.ts';
import { nombreCliente } from '../../reglas/clientes/ficha.ts';
import { clienteAtrasado } from '../../reglas/clientes/riesgo.ts';
import { unidadCorta } from '../../reglas/productos/unidades.ts';
import { deudaProveedor, deudasPorProveedor, saldoRecepcion } from '../../reglas/proveedores/deudas.ts';
import { buscarProductos } from './buscarProductos.ts';
import { dinero, estaEn, TOPE_RENGLONES, ultimosDias } from './escritura.ts';
import type { Momento } from './momento.ts';

/** Quién le debe a la tienda, a quién le debe ella y qué le pidieron que no tenía. */

const ENTREGAS_A_LA_VISTA = 5;

/**
 * One pass over the customers separates those who owe from those who are late, with a pause after
 * each; the first real line comes out when it ends.
 */
export function* mapearFiado({ clientes, dineroEnEspera, config }: Momento, ahora: Date): Iterable<string> {
  const deudores: ClienteConAtraso[] = [];
  // Kept as a set because it is used twice: its size gives the count, and each listed debtor is
  // then looked up in it to add VENCIDO.
  const vencidos = new Set<ClienteConAtraso>();
  for (const cliente of clientes) {
    if (cliente.deuda > 0) deudores.push(cliente);
    if (clienteAtrasado(cliente, config.fiado, ahora)) vencidos.add(cliente);
    yield '';
  }
  // This total comes already made from the store and not from the list, which stops at
  // TOPE_RENGLONES.
  yield `Fiado por cobrar (total que te deben, YA SUMADO — no lo sumes tú): ${dinero(dineroEnEspera)}`;
  yield `Clientes con deuda: ${deudores.length} de ${clientes.length} registrados`;
  yield `Clientes pasados de los ${config.fiado.diasTolerancia} días de tolerancia: ${vencidos.size}`;
  if (deudores.length === 0) {
    yield 'Nadie te debe nada ahora mismo (ningún cliente tiene fiado pendiente).';
    return;
  }
  yield 'QUIÉN TE DEBE A TI — esto es dinero POR COBRAR, ordenado de más a menos.';
  yield 'Si preguntan «quién me debe» o «a quién le cobro», la respuesta sale de AQUÍ:';
  // Biggest debt first. The limit, the overdue mark and the promised date appear only when there
  // are any, so a missing piece means there is none.
  for (const c of losPrimeros(deudores, (a, b) => b.deuda - a.deuda, TOPE_RENGLONES)) {
    const limite = c.limite > 0 ? ` de ${dinero(c.limite)} de límite` : '';
    const vencido = vencidos.has(c) ? ' (VENCIDO)' : '';
    const promesa = c.pagaEl ? ` · quedó de pagar el ${c.pagaEl}` : '';
    yield `  - ${nombreCliente(c)}: debe ${dinero(c.deuda)}${limite} · ${contarCon(c.diasSinPagar, 'día')} sin pagar${vencido}${promesa}`;
  }
}

export function* mapearDeudasProveedor(t: Momento, ahora: Date): Iterable<string> {
  const { proveedores, recepciones } = t;
  yield `Debes a proveedores (mercancía ya recibida y no pagada): ${dinero(deudaProveedor(recepciones))}`;
  yield `Proveedores registrados: ${proveedores.length}`;
  const deudas = deudasPorProveedor(proveedores, recepciones, ahora);
  // With no debts the loop below writes nothing, so this line has to say it, and also sends the
  // opposite question to the right section.
  yield deudas.length > 0
    ? 'A QUIÉN LE DEBES TÚ — esto es dinero POR PAGAR, no por cobrar:'
    : 'No le debes nada a ningún proveedor. OJO: esto es dinero que TÚ pagas, no dinero que te deban a ti — si preguntan quién LES debe, mira FIADO.';
  // Nothing is sorted here: the cut keeps the first ones in the order deudasPorProveedor gives
  // them.
  for (const { proveedor, debe, diasVencido } of deudas.slice(0, TOPE_RENGLONES)) {
    const plazo = diasVencido > 0 ? `ATRASADO ${contarCon(diasVencido, 'día')}` : 'dentro del plazo';
    const { diasCredito } = proveedor;
    const credito = diasCredito > 0 ? `te da ${contarCon(diasCredito, 'día')} de crédito` : 'de contado';
    yield `  - ${proveedor.nombre}: ${dinero(debe)} · ${plazo} (${credito})`;
  }

  const esDelMes = estaEn(ultimosDias(30, ahora));
  const entregas = recepciones.filter((r) => esDelMes(r.fecha));
  // Only the deliveries part is left out; the debts above have already been written.
  if (entregas.length === 0) return;
  const total = sumarPesos(entregas.map((r) => r.total));
  yield `Mercancía recibida en los últimos 30 días: ${contarCon(entregas.length, 'entrega')}, ${dinero(total)}`;
  // Taken from the front without sorting, so they are the latest only as long as recepciones runs
  // from newest to oldest.
  const ultimas = entregas.slice(0, ENTREGAS_A_LA_VISTA);
  // Searched after the cut, so the pass over the catalogue is for five deliveries at most and can
  // stop early. yield* lets its pauses through and hands back the map.
  const enCatalogo = yield* buscarProductos(t, ultimas);
  for (const r of ultimas) {
    const saldo = saldoRecepcion(r);
    // The unit comes from the product in the catalogue; if the delivery has no product or it isn't
    // found there, the delivery's own data are used.
    const cuanto = `${escribirCantidad(r.unidades)} ${unidadCorta(enCatalogo.get(r.productoId ?? '') ?? r)}`;
    // What is still owed on this delivery alone, not on the supplier's whole account.
    const estado = saldo > 0 ? `queda a deber ${dinero(saldo)}` : 'pagada';
    yield `  · ${fechaDiaMes(r.fecha)} ${r.nombre} — ${cuanto} por ${dinero(r.total)} — ${estado}`;
  }
}

/**
 * Goes ahead of the list, even when it is empty, so the model knows which questions this section
 * answers before reading it.
 */
const QUE_SON_LOS_PEDIDOS =
  'Esto son PRODUCTOS QUE UN CLIENTE PREGUNTÓ EN EL MOSTRADOR y no había en el estante. No son pedidos a un proveedor, ni compras, ni cosas que el dueño te haya pedido a ti, ni tiene nada que ver con lo que tú puedes o no puedes hacer.\n' +
  'Si el dueño pregunta "qué me han pedido que no tenía", "qué me piden y no hay", "qué me falta que me pidan" o "qué me buscan y no manejo", la respuesta es ESTA LISTA y ninguna otra: se contesta nombrando los productos de aquí abajo.';

export function* mapearPedidos({ solicitudes }: Momento): Iterable<string> {
  yield QUE_SON_LOS_PEDIDOS;
  // What was resolved or discarded is out of both the count and the list.
  const pendientes = solicitudes.filter((s) => !s.resuelto && !s.descartado);
  if (pendientes.length === 0) {
    yield 'Ningún cliente ha buscado un producto que no tuvieras.';
    return;
  }
  yield `Artículos que los clientes buscaron y no había: ${pendientes.length}`;
  // Most requested first. The count above takes in all that are pending, though the list stops at
  // TOPE_RENGLONES.
  for (const { texto, veces, fecha } of losPrimeros(
    pendientes,
    (a, b) => b.veces - a.veces,
    TOPE_RENGLONES,
  )) {
    // Without a date the line simply ends at the number of times.
    const ultima = fecha ? ` — la última el ${fechaDiaMes(fecha)}` : '';
    yield `  - Buscado por clientes: "${texto}" (${contarCon(veces, 'vez')})${ultima}`;
  }
}
