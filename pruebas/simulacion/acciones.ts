/*
 * Defines the weighted actions of a simulated shop, each of which picks its data from a random
 * source and calls the store as a screen would. Larger operations first go through the rules,
 * which work out a plan or closing that is then handed to the store. When there is nothing
 * suitable to act on, an action usually ends without doing anything. The filter for records held
 * in hand keeps two computers from handling the same sale, exchange or return, and is applied
 * before the record is used.
 */
import { aPesos } from '../../src/base/dinero.ts';
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import type { DestinoDevuelto, SolucionDevolucion } from '../../src/base/tipos/devoluciones.ts';
import type { FavorDeIntercambio } from '../../src/base/tipos/proveedores.ts';
import type { Pago } from '../../src/base/tipos/ventas.ts';
import { planDevolucion } from '../../src/reglas/clientes/devoluciones.ts';
import type { DatosDevolucion } from '../../src/reglas/clientes/montosDevolucion.ts';
import { fiadoDeVenta, renglonesDevolvibles } from '../../src/reglas/clientes/revisarDevolucion.ts';
import type { Azar } from '../../src/reglas/demo/azar.ts';
import { evaluarConteo } from '../../src/reglas/existencias/conteos.ts';
import { cierreDevolucionProveedor } from '../../src/reglas/existencias/devolucionesProveedor.ts';
import { deudaProveedor } from '../../src/reglas/proveedores/deudas.ts';
import { planDeIntercambio, revisarIntercambio } from '../../src/reglas/proveedores/intercambios.ts';
import { saldoPendiente } from '../../src/reglas/proveedores/saldos.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';

/**
 * Lo que una persona tiene en la mano lo atiende una sola: dos computadoras sin internet no pueden saber que
 * la otra ya regresó las mismas seis piezas.
 */
export type EnSusManos = (registro: { id: string }) => boolean;

/**
 * The result is unknown because nobody here needs it: short actions can return whatever the store
 * gives them.
 */
type Accion = (t: ValorTienda, azar: Azar, enSusManos: EnSusManos) => unknown;

/** Uno de la lista, o nada si está vacía. Siempre gasta un número: lo que sigue no depende de cuántos hay. */
function alguno<T>(lista: readonly T[], azar: Azar): T | undefined {
  // The number is drawn before the list is looked at. With 4 items and 0.6 the index is floor(2.4)
  // = 2; with an empty list the index is 0 and the result is undefined.
  const suerte = azar.numero();
  return lista[Math.floor(suerte * lista.length)];
}

/**
 * Draws whole centavos and converts at the end, so no amount has fractions of a centavo. A limit
 * of 80 draws between 1 and 8000, that is, from 0.01 to 80 pesos.
 */
const pesos = (azar: Azar, hasta: number) => aPesos(azar.entero(1, hasta * 100));
/**
 * Bulk products are drawn in thousandths: a limit of 4 gives from 0.001 to 4. The others come in
 * whole pieces, with 1 as the minimum.
 */
const cuanto = (p: Producto, azar: Azar, hasta: number) =>
  p.granel ? azar.entero(1, hasta * 1000) / 1000 : azar.entero(1, hasta);

function llenarTicket(t: ValorTienda, azar: Azar): void {
  // The number of rounds is drawn once, at the start. The same product can come up in more than
  // one round, and each one calls agregar.
  for (let i = azar.entero(1, 4); i > 0; i--) {
    const producto = alguno(t.productos, azar);
    if (producto) t.agregar(producto, cuanto(producto, azar, 4));
  }
}

function cobrar(t: ValorTienda, azar: Azar): void {
  // The subtotal is read at the moment of charging, so it includes whatever was left on the ticket
  // by earlier actions and not just what vender has added.
  const { subtotalC } = t.totales;
  const fia = azar.numero() < 0.4;
  const cliente = alguno(t.clientes, azar);
  // The maximum of 1 keeps the range valid when the subtotal is 0. With a subtotal of 5000 and
  // 2000 on credit, restoC is 3000 and the payments are 30 and 20 pesos.
  const fiadoC = fia && cliente ? azar.entero(1, Math.max(1, subtotalC)) : 0;
  const restoC = subtotalC - fiadoC;
  // Cash appears twice so that it gets half of the draws.
  const otro = alguno(['efectivo', 'efectivo', 'tarjeta', 'transferencia'] as const, azar) ?? 'efectivo';
  const pagos: Pago[] = [
    { metodo: otro, monto: aPesos(restoC) },
    { metodo: 'fiado', monto: aPesos(fiadoC) },
  ];
  // A payment of zero is not sent: a sale with no credit carries one payment and no customer, and
  // one entirely on credit carries just the fiado.
  const venta = t.cobrar({ pagos: pagos.filter((p) => p.monto > 0), clienteId: fiadoC ? cliente?.id : null });
  // The ticket is closed only if the store returned a sale; a refused charge leaves it as it was.
  if (venta) t.ticketCobrado();
}

function devolverDeTicket(t: ValorTienda, azar: Azar, enSusManos: EnSusManos): void {
  // Looks only at the first 60 sales in the list, and among them at those this computer has in
  // hand.
  const venta = alguno(t.ventas.slice(0, 60).filter(enSusManos), azar);
  // If there is no sale, the line is not drawn either, so this step can spend one number fewer.
  const renglon = venta && alguno(renglonesDevolvibles(venta, t.devoluciones), azar);
  const prod = renglon && t.getProducto(renglon.linea.productoId);
  const destino = alguno<DestinoDevuelto>(['estante', 'revision', 'proveedor', 'merma'], azar) ?? 'estante';
  const solucion = alguno<SolucionDevolucion>(['dinero', 'cambio', 'nada'], azar) ?? 'dinero';
  const nuevo = alguno(t.productosEnVenta, azar);
  // By this point the destination, the solution and the replacement product are already drawn, so
  // leaving here does not change how many numbers those choices spend.
  if (!venta || !renglon || !prod || !nuevo || renglon.queda <= 0) return;
  // For bulk, everything left is returned; for pieces, between 1 and 3 without passing what
  // remains. With 2 left and a draw of 3, 2 are returned.
  const cantidad = prod.granel ? renglon.queda : Math.min(renglon.queda, azar.entero(1, 3));
  const datos: DatosDevolucion = {
    prod,
    origen: { venta, ...renglon, fiado: fiadoDeVenta(venta) },
    cantidad,
    motivoId: 'arrepentido',
    otro: '',
    motivoTexto: 'Ya no lo quiso',
    destino,
    proveedor: destino === 'proveedor' ? (t.proveedores[0] ?? null) : null,
    solucion,
    monto: null,
    nuevo: solucion === 'cambio' ? nuevo : null,
    cantidadNueva: solucion === 'cambio' ? 1 : null,
    caja: azar.numero() < 0.7 ? 'cajon' : 'fuera',
    cliente: '',
  };
  // The plan comes from the same data object that is sent with it, so the two cannot disagree
  // about quantity, destination or solution.
  t.devolverDeTicket(datos, planDevolucion(datos));
}

function hacerIntercambio(t: ValorTienda, azar: Azar, enSusManos: EnSusManos): void {
  // Only exchanges still pending and in this computer's hands qualify; one already settled must
  // not be exchanged again.
  const pendiente = alguno(
    t.intercambios.filter((i) => i.estado === 'pendiente' && enSusManos(i)),
    azar,
  );
  const prodRecibe = alguno(t.productos, azar);
  const favor = alguno<FavorDeIntercambio>(['dio', 'cuenta', 'aparte', 'siguiente', 'perdida'], azar) ?? null;
  // Both totals are drawn before checking whether there is anything to exchange, so an empty round
  // spends the same numbers up to here.
  const totalE = pesos(azar, 80);
  const totalR = pesos(azar, 80);
  if (!pendiente || !prodRecibe) return;
  // The supplier cannot take more than was set aside: with 2 pending and a draw of 3, 2 are handed
  // over. Value is given as a total, so the price per piece stays null.
  const entrega = {
    cantidad: Math.min(pendiente.cantidad, azar.entero(1, 3)),
    valor: { porPieza: null, total: totalE },
  };
  const recibe = { cantidad: azar.entero(1, 3), valor: { porPieza: null, total: totalR } };
  const cierre = { favor, destino: 'cajon' as const };
  const revision = revisarIntercambio({
    pendiente,
    entrega,
    recibe,
    cierre,
    pagoProblema: null,
    enPedido: false,
    cajaAbierta: t.caja.abierta,
    prodRecibe,
  });
  // A random combination may well be invalid. The rules' refusal ends the round without reaching
  // the store, and is not treated as an error.
  if (revision.problema) return;
  // Only a positive difference has to be paid. A null or negative one becomes 0, and then no
  // payment is sent at all.
  const faltaC = Math.max(0, revision.difC ?? 0);
  // One source covers the whole difference. The same key goes to the plan in centavos and to the
  // store in pesos: 1250 there is 12.5 here.
  const fuente = azar.numero() < 0.5 ? 'credito' : 'externo';
  const plan = planDeIntercambio({
    pendiente,
    compra: t.recepciones.find((r) => r.id === pendiente.compraId) ?? null,
    revision,
    prodRecibe,
    cierre,
    montosPago: faltaC > 0 ? { [fuente]: faltaC } : {},
    enPedido: false,
  });
  t.hacerIntercambio(pendiente, plan, {
    pagos: faltaC > 0 ? { montos: { [fuente]: aPesos(faltaC) } } : null,
  });
}

function recibirPedido(t: ValorTienda, azar: Azar): void {
  const proveedor = alguno(t.proveedores, azar);
  // Each line draws its product, units and total together. Lines without a product are dropped
  // afterwards, and the product is replaced by its id because that is what the order carries.
  const items = Array.from({ length: azar.entero(1, 3) }, () => ({
    producto: alguno(t.productos, azar),
    unidades: azar.entero(1, 20),
    total: pesos(azar, 300),
  })).flatMap(({ producto, ...resto }) => (producto ? [{ productoId: producto.id, ...resto }] : []));
  // Adds in whole centavos so that decimals do not accumulate error. Lines of 100.10 and 50.05
  // give 15015.
  const total = items.reduce((suma, i) => suma + Math.round(i.total * 100), 0);
  // Credit takes a random part and the external payment takes the rest, so the two always add up
  // to the total. With 15015 and 0.4, credit is 6006 and external 9009.
  const credito = Math.floor(total * azar.numero());
  t.recibirPedido({
    items,
    proveedorId: proveedor?.id,
    pagos: { montos: { credito: aPesos(credito), externo: aPesos(total - credito) } },
  });
}

/** Lo que pasa en una tienda, con qué tanto pasa. */
export const ACCIONES: Record<string, { peso: number; hacer: Accion }> = {
  vender: {
    peso: 40,
    // Filling goes before charging, since the charge is worked out from the ticket's totals.
    hacer(t, azar) {
      llenarTicket(t, azar);
      cobrar(t, azar);
    },
  },
  'dejar un ticket a medias': { peso: 3, hacer: llenarTicket },
  'apartar un ticket': { peso: 2, hacer: (t) => t.ponerEnEspera() },
  'retomar un ticket': { peso: 2, hacer: (t) => t.retomarEspera() },
  'vaciar el ticket': { peso: 2, hacer: (t) => t.limpiarCarrito() },
  abonar: {
    peso: 12,
    // Only customers who owe something are chosen, but the amount is drawn without looking at the
    // debt and can exceed it.
    hacer(t, azar) {
      const cliente = alguno(
        t.clientes.filter((c) => c.deuda > 0),
        azar,
      );
      const metodo = alguno(['efectivo', 'tarjeta'] as const, azar);
      if (cliente) t.abonar(cliente.id, pesos(azar, 150), { metodo });
    },
  },
  'corregir un abono': {
    peso: 2,
    // Takes the first payment that a person actually typed in: forgiven debts and those that come
    // from a return are left out, because correcting them would not be correcting a typing
    // mistake.
    hacer(t, azar) {
      const cliente = alguno(t.clientes, azar);
      const abono = cliente?.movimientos.find((m) => m.tipo === 'abono' && !m.perdon && !m.deDevolucion);
      const monto = pesos(azar, 100);
      if (cliente && abono) t.corregirAbono(cliente.id, abono.id, { monto, motivo: 'Se tecleó mal' });
    },
  },
  'perdonar una deuda': {
    peso: 1,
    hacer(t, azar) {
      const cliente = alguno(t.clientes, azar);
      if (cliente) t.perdonarDeuda(cliente.id, { modo: azar.numero() < 0.5 ? 'absorber' : 'poner' });
    },
  },
  'alta de cliente': {
    peso: 1,
    hacer: (t, azar) => t.altaCliente({ nombre: `Cliente ${azar.entero(1, 99)}` }),
  },
  'alta de producto': {
    peso: 2,
    hacer: (t, azar) =>
      t.altaProducto({
        nombre: `Producto ${azar.entero(1, 9999)}`,
        categoria: 'abarrotes',
        unidad: 'pieza',
        precio: pesos(azar, 60),
        costo: pesos(azar, 40),
        stock: azar.entero(0, 50),
      }),
  },
  'cambiar un precio': {
    peso: 3,
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      if (producto) t.actualizarProducto(producto.id, { precio: pesos(azar, 60) });
    },
  },
  surtir: { peso: 8, hacer: recibirPedido },
  'pagar a un proveedor': {
    peso: 4,
    // Pays a random part of what is owed, rounded up to the centavo: a debt of 1000 with 0.3 pays
    // 300. With no debt the amount is 0. The external part is either the whole payment or nothing.
    hacer(t, azar) {
      const proveedor = alguno(t.proveedores, azar);
      const parte = azar.numero();
      if (!proveedor) return;
      const debeC = Math.round(deudaProveedor(t.recepciones, proveedor.id) * 100);
      const monto = aPesos(Math.ceil(debeC * parte));
      t.abonarProveedor(proveedor.id, monto, { externo: azar.numero() < 0.5 ? monto : 0 });
    },
  },
  mermar: {
    peso: 4,
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      if (producto) t.registrarMerma(producto.id, cuanto(producto, azar, 2), 'Se rompió');
    },
  },
  contar: {
    peso: 4,
    // The count is drawn from nothing but the limit of 40, so it can be far from the recorded
    // stock and force a large adjustment.
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      if (producto) t.ajustarExistencia(producto.id, cuanto(producto, azar, 40));
    },
  },
  'contar varios': {
    peso: 2,
    hacer(t, azar) {
      // Starts from the rounded stock and strays by up to 2 either way, never below zero: a stock
      // of 1 with a draw of -2 is typed as 0. Products are taken from the start of the list, so
      // they do not repeat within one count.
      const lista = t.productos.slice(0, azar.entero(1, 4)).map((prod) => {
        const tecleado = Math.max(0, Math.round(prod.stock) + azar.entero(-2, 2));
        return { prod, c: evaluarConteo({ prod, tecleado, motivoId: 'captura' }) };
      });
      t.registrarConteos(lista, { accion: 'Conteo' });
    },
  },
  'devolver sin ticket': {
    peso: 2,
    // The replacement product is sent whatever the destination, so one call shape serves all three
    // cases. The money returned is the current price of one unit.
    hacer(t, azar) {
      const producto = alguno(t.productos, azar);
      const otro = alguno(t.productosEnVenta, azar);
      const destino = alguno(['stock', 'merma', 'cambio'] as const, azar) ?? 'stock';
      if (!producto || !otro) return;
      t.registrarDevolucion({
        productoId: producto.id,
        cantidad: 1,
        destino,
        devolvioDinero: true,
        montoDevuelto: producto.precio,
        tipoCambio: 'otro',
        cambioProductoId: otro.id,
        cambioCantidad: 1,
      });
    },
  },
  'devolver de un ticket': { peso: 5, hacer: devolverDeTicket },
  'resolver lo que está en revisión': {
    peso: 2,
    // Takes the first return under review instead of drawing one; the only thing drawn is where it
    // ends up.
    hacer(t, azar, enSusManos) {
      const destino = alguno(['estante', 'merma', 'proveedor'] as const, azar) ?? 'estante';
      const devolucion = t.devoluciones.find((d) => d.estado === 'revision' && enSusManos(d));
      if (devolucion?.estado) t.resolverDevolucion(devolucion, destino, t.proveedores[0]);
    },
  },
  'apartar para intercambio': {
    peso: 3,
    // The purchase is looked up by product and supplier together. If that pair has never met in a
    // delivery, compra is undefined and the product is set aside without it.
    hacer(t, azar) {
      const prod = alguno(t.productos, azar);
      const proveedor = alguno(t.proveedores, azar);
      const cantidad = azar.entero(1, 4);
      const compra = t.recepciones.find((r) => r.productoId === prod?.id && r.proveedorId === proveedor?.id);
      if (prod && proveedor) t.apartarParaIntercambio({ prod, cantidad, proveedor, compra });
    },
  },
  intercambiar: { peso: 3, hacer: hacerIntercambio },
  'regresar lo apartado': {
    peso: 1,
    hacer(t, azar, enSusManos) {
      const apartado = alguno(t.intercambios.filter(enSusManos), azar);
      if (apartado) azar.numero() < 0.5 ? t.regresarIntercambio(apartado) : t.intercambioSinCambio(apartado);
    },
  },
  'cobrar un saldo': {
    peso: 1,
    // The whole pending balance is collected at once. The filter requires it to be above 0, so a
    // zero collection never reaches the store.
    hacer(t, azar, enSusManos) {
      const saldo = alguno(
        t.intercambios.filter((i) => saldoPendiente(i) > 0 && enSusManos(i)),
        azar,
      );
      const destino = azar.numero() < 0.5 ? ('cajon' as const) : ('fuera' as const);
      if (saldo) t.cobrarSaldoProveedor(saldo, { monto: saldoPendiente(saldo), destino });
    },
  },
  'dar de baja': {
    peso: 2,
    // With 'queda' nothing leaves, and salida is null. In the other two cases exactly one unit
    // leaves, with the product's cost as both value and loss.
    hacer(t, azar) {
      const prod = alguno(t.productos, azar);
      const proveedor = alguno(t.proveedores, azar);
      const destino = alguno(['queda', 'desecho', 'devolucion'] as const, azar) ?? 'queda';
      if (!prod || !proveedor) return;
      const salida =
        destino === 'queda'
          ? null
          : { tipo: destino, cantidad: 1, motivo: 'Ya no se vende', valor: prod.costo, perdida: prod.costo };
      t.registrarBaja({ items: [{ prod, salida }], destino, proveedor, ventana: 'Dar de baja' });
    },
  },
  'poner en venta': {
    peso: 3,
    hacer(t, azar) {
      const baja = alguno(
        t.bajas.filter((b) => b.activa),
        azar,
      );
      if (baja) t.ponerEnVenta(baja, {}, { dif: azar.entero(0, 3) });
    },
  },
  'cerrar una devolución al proveedor': {
    peso: 2,
    // The rejection and the favor are drawn before knowing whether a return is pending. A rejected
    // one goes to the store directly; an accepted one first has its closing worked out from the
    // current debt with that supplier.
    hacer(t, azar, enSusManos) {
      const devolucion = t.devolucionesProveedor.find((d) => d.estado === 'pendiente' && enSusManos(d));
      const rechaza = azar.numero() < 0.3;
      const favor = alguno(['dio', 'acredita', 'nada'] as const, azar) ?? 'nada';
      if (!devolucion) return;
      const deuda = deudaProveedor(t.recepciones, devolucion.proveedorId);
      const respuesta = { favor, entra: 'cajon', cobro: 'aparte', devuelve: pesos(azar, 60), deuda } as const;
      if (rechaza) t.rechazarDevolucion(devolucion);
      else
        t.cerrarDevolucionProveedor(
          devolucion,
          cierreDevolucionProveedor({ ...respuesta, devolucion }).cierre,
        );
    },
  },
  'mover efectivo': {
    peso: 3,
    // One number picks the direction and another the amount; money in can reach 200 pesos and
    // money out 100.
    hacer: (t, azar) =>
      azar.numero() < 0.5
        ? t.movimientoCaja({ tipo: 'entrada', monto: pesos(azar, 200), motivo: 'Cambio' })
        : t.salidaDeCaja({ monto: pesos(azar, 100), motivo: 'Mandado' }),
  },
  'registrar un gasto': {
    peso: 2,
    hacer: (t, azar) => t.registrarGasto({ categoria: 'Luz', monto: pesos(azar, 50), enEfectivoHoy: true }),
  },
  'eliminar un gasto': {
    peso: 1,
    hacer(t, azar, enSusManos) {
      const gasto = alguno(t.gastos.filter(enSusManos), azar);
      if (gasto) t.eliminarGasto(gasto.id);
    },
  },
  'revertir un cambio': {
    peso: 1,
    // Gathers the records that undoing would touch and requires all of them to be in hand. A
    // change that lists none passes the check, since every is true for an empty list. Only the
    // first line of the chosen entry is reverted, not the whole entry.
    hacer(t, azar, enSusManos) {
      const entrada = alguno(t.historialCambios.slice(0, 20), azar);
      const renglon = entrada?.renglones[0];
      const { listas = [], devolucion } = renglon?.deshacer ?? {};
      const tocados = devolucion ? [...listas, devolucion] : listas;
      if (renglon && tocados.every(enSusManos)) t.revertirCambios([renglon.id]);
    },
  },
};
