/*
 * Random counter actions: filling, correcting, parking and charging tickets, taking returns and
 * noting customer requests. A ticket's lines are priced again through renglonComprado and compared
 * with the store's subtotal before charging. Once the store accepts a sale or return, its lines,
 * shelf changes, debt, cash and losses are booked in libro. Returned goods left in 'revision' get
 * their stock or loss entry later, from the action that resolves them. In book lines, quantities
 * are in thousandths and money in centavos, and what comes back is negative.
 */
import { aCentavos, aMilesimas, aPesos } from '../../../src/base/dinero.ts';
import type { DestinoDevuelto, SolucionDevolucion } from '../../../src/base/tipos/devoluciones.ts';
import type { Pago } from '../../../src/base/tipos/ventas.ts';
import { planDevolucion } from '../../../src/reglas/clientes/devoluciones.ts';
import type { DatosDevolucion } from '../../../src/reglas/clientes/montosDevolucion.ts';
import { fiadoDeVenta, renglonesDevolvibles } from '../../../src/reglas/clientes/revisarDevolucion.ts';
import { importe, parte, type Renglon } from '../libro/apunte.ts';
import { renglonComprado } from '../libro/precio.ts';
import { type Acciones, alguno, cuanto, type Mostrador, pesos } from './accion.ts';

/**
 * Adds to whatever the current ticket already holds. Nothing is booked, because stock and money
 * move only when the ticket is charged.
 */
function llenarTicket({ t, azar }: Mostrador): void {
  for (let i = azar.entero(1, 4); i > 0; i--) {
    const producto = alguno(t.productos, azar);
    if (producto) t.agregar(producto, cuanto(producto, azar, 4));
  }
}

function corregirTicket({ t, azar, libro }: Mostrador): void {
  const linea = alguno(t.carrito, azar);
  const que = azar.entero(0, 3);
  const monto = pesos(azar, 50);
  const producto = linea && t.getProducto(linea.productoId);
  if (!linea || !producto) return;
  if (que === 0) {
    // The line is priced before it is removed, while its data is still there. Gift lines are left
    // out of this total.
    if (!linea.regaloDe) libro.suma('quitado de tickets', renglonComprado(linea, producto).pagaC);
    t.quitarLinea(linea.uid);
  } else if (que === 1) t.setPrecioManual(linea.uid, monto);
  else if (que === 2) t.setTotalPactado(linea.uid, monto);
  else t.setCantidad(linea.uid, azar.entero(1, 5));
}

function cobrar({ t, azar, libro }: Mostrador): void {
  // Lines whose product can no longer be found are skipped here, so they would show up as a
  // difference in the subtotal check.
  const renglones = t.carrito.flatMap((linea) => {
    const producto = t.getProducto(linea.productoId);
    return producto ? [renglonComprado(linea, producto)] : [];
  });
  const subtotalC = renglones.reduce((suma, r) => suma + r.pagaC, 0);
  // This comparison stops the run as soon as the two calculations differ, before the sale can mix
  // the error into later totals.
  if (subtotalC !== t.totales.subtotalC)
    throw new Error(`El ticket suma ${subtotalC} y la pantalla dice ${t.totales.subtotalC}`);
  const fia = azar.numero() < 0.4;
  const cliente = alguno(t.clientes, azar);
  // Con cincuenta centavos o más, se cobra el peso entero.
  const redondear = azar.numero() < 0.2;
  // 1275 centavos leave 75, so 25 are added to reach 1300; 1230 leave 30 and stay as they are.
  const redondeoC = redondear && subtotalC % 100 >= 50 ? 100 - (subtotalC % 100) : 0;
  const totalC = subtotalC + redondeoC;
  // The credit part can go up to the full total. Math.max keeps the upper bound from dropping
  // below 1 when the total is zero.
  const fiadoC = fia && cliente ? azar.entero(1, Math.max(1, totalC)) : 0;
  // Cash fills two of the four places, which makes it likelier than card or transfer under an even
  // pick.
  const otro = alguno(['efectivo', 'efectivo', 'tarjeta', 'transferencia'] as const, azar) ?? 'efectivo';
  // The two parts add up to the total, and parts of zero are dropped. A total of 1300 with 500 on
  // credit becomes 8.00 by the chosen method and 5.00 as 'fiado'.
  const pagos = [
    { metodo: otro, monto: aPesos(totalC - fiadoC) },
    { metodo: 'fiado', monto: aPesos(fiadoC) },
  ].filter((p): p is Pago => p.monto > 0);
  const clienteId = fiadoC > 0 ? cliente?.id : null;
  const venta = t.cobrar({ pagos, clienteId, redondear });
  if (!venta) return;
  libro.vende(venta, { renglones, redondeoC, pagos });
  // The shelf is kept in units, so the thousandths of the line are divided back.
  for (const r of renglones) libro.estante(r.productoId, -r.milesimas / 1000);
  if (clienteId) libro.deuda(clienteId, fiadoC);
  t.ticketCobrado();
}

/**
 * Returns part of a line from one of the first 30 sales and optionally exchanges it. All choices
 * are drawn first; a sale, line, product or replacement that is missing, or a line with nothing
 * left, ends the action.
 */
function devolverDeTicket({ t, azar, libro }: Mostrador): void {
  const venta = alguno(t.ventas.slice(0, 30), azar);
  const renglon = venta && alguno(renglonesDevolvibles(venta, t.devoluciones), azar);
  const prod = renglon && t.getProducto(renglon.linea.productoId);
  const destino = alguno<DestinoDevuelto>(['estante', 'revision', 'proveedor', 'merma'], azar) ?? 'estante';
  const solucion = alguno<SolucionDevolucion>(['dinero', 'cambio', 'nada'], azar) ?? 'dinero';
  const nuevo = alguno(t.productosEnVenta, azar);
  if (!venta || !renglon || !prod || !nuevo || renglon.queda <= 0) return;
  const { linea, ya, queda } = renglon;
  // Bulk goods come back in full, whatever remains of the line; others return one to three pieces,
  // capped at what remains.
  const cantidad = prod.granel ? queda : Math.min(queda, azar.entero(1, 3));
  const porElCajon = azar.numero() < 0.7;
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
    caja: porElCajon ? 'cajon' : 'fuera',
    cliente: '',
  };
  // Read before the return is registered, since a refund is set against this credit first.
  const debiaC = venta.clienteId ? Math.max(0, aCentavos(venta.fiado)) : 0;
  const devolucion = t.devolverDeTicket(datos, planDevolucion(datos));
  if (!devolucion) return;

  // Lo que le toca del renglón, para que devuelto en partes sume lo mismo.
  const suParte = (pesosDelRenglon: number) => {
    const hasta = (milesimas: number) =>
      parte(aCentavos(pesosDelRenglon), milesimas, aMilesimas(linea.cantidad));
    // Takes the share up to the new cumulative quantity minus the share already returned.
    // Returning 1 and later 2 of 3 books hasta(1) - hasta(0) and hasta(3) - hasta(1); the middle
    // term cancels, so rounding can't gain or lose a centavo.
    return hasta(aMilesimas(ya) + aMilesimas(cantidad)) - hasta(aMilesimas(ya));
  };
  const valorC = suParte(linea.total);
  const costoC = suParte(linea.costo);
  // Swapping one piece for the same product uses the value paid on the ticket instead of today's
  // price, so the difference is zero even if the price has changed.
  const igual = nuevo.id === prod.id && cantidad === 1;
  const seLleva: Renglon | null =
    solucion === 'cambio'
      ? {
          productoId: nuevo.id,
          milesimas: 1000,
          pagaC: igual ? valorC : aCentavos(nuevo.precio),
          costoC: aCentavos(nuevo.costo),
        }
      : null;
  // With 'nada' no money is credited. With 'merma' the cost here is zero because the same cost is
  // booked below as a loss, and it would otherwise count twice.
  const trajo: Renglon = {
    productoId: prod.id,
    milesimas: -aMilesimas(cantidad),
    pagaC: solucion === 'nada' ? 0 : -valorC,
    costoC: destino === 'merma' ? 0 : -costoC,
  };
  libro.devuelve(devolucion, seLleva ? [trajo, seLleva] : [trajo]);
  // 'revision' matches no branch: the goods are neither on the shelf nor lost until someone
  // decides.
  if (destino === 'estante') libro.estante(prod.id, cantidad);
  else if (destino === 'proveedor') libro.suma(`apartado de ${prod.id}`, aMilesimas(cantidad));
  else if (destino === 'merma') libro.pierde(costoC);
  if (seLleva) libro.estante(nuevo.id, -1);

  // Positive means the customer is owed. Bringing back 1000 and taking 1500 gives -500, a cash
  // entry of 500.
  const aFavorC = -(trajo.pagaC + (seLleva?.pagaC ?? 0));
  // A refund first lowers the ticket's credit, and only the rest leaves the drawer: 1000 in favour
  // against 400 owed takes 400 off the debt and pays out 600.
  const bajaC = Math.min(debiaC, Math.max(0, aFavorC));
  if (bajaC > 0 && venta.clienteId) libro.deuda(venta.clienteId, -bajaC);
  if (porElCajon && aFavorC < 0) libro.dinero('entrada', -aFavorC);
  if (porElCajon && aFavorC > 0) libro.dinero('salida', aFavorC - bajaC);
}

/**
 * Returns one unit at the product's current price, since there is no ticket to take an older price
 * from.
 */
function devolverSinTicket({ t, azar, libro }: Mostrador): void {
  const producto = alguno(t.productos, azar);
  const otro = alguno(t.productosEnVenta, azar);
  const destino = alguno(['stock', 'merma', 'cambio'] as const, azar) ?? 'stock';
  if (!producto || !otro) return;
  const devolucion = t.registrarDevolucion({
    productoId: producto.id,
    cantidad: 1,
    destino,
    devolvioDinero: true,
    montoDevuelto: producto.precio,
    tipoCambio: 'otro',
    cambioProductoId: otro.id,
    cambioCantidad: 1,
  });
  if (!devolucion) return;
  // Builds a one-unit line; signo is -1 for what comes back and 1 for what leaves, and it flips
  // quantity, price and cost together.
  const uno = (p: typeof producto, signo: 1 | -1): Renglon => ({
    productoId: p.id,
    milesimas: signo * 1000,
    pagaC: signo * aCentavos(p.precio),
    costoC: signo * importe(p.costo, 1),
  });
  const trajo = uno(producto, -1);
  if (destino === 'cambio') {
    const seLleva = uno(otro, 1);
    // The returned price is negative, so -1000 and 1500 give 500, paid by the customer; a negative
    // result is paid to them.
    const diferenciaC = trajo.pagaC + seLleva.pagaC;
    libro.devuelve(devolucion, [trajo, seLleva]);
    libro.estante(otro.id, -1);
    libro.dinero(diferenciaC > 0 ? 'entrada' : 'salida', Math.abs(diferenciaC));
  } else {
    libro.devuelve(devolucion, [{ ...trajo, costoC: destino === 'merma' ? 0 : trajo.costoC }]);
    libro.dinero('salida', -trajo.pagaC);
  }
  // An exchange also puts the returned unit back on the shelf, so 'merma' is the one destination
  // that doesn't.
  if (destino === 'merma') libro.pierde(-trajo.costoC);
  else libro.estante(producto.id, 1);
}

export const MOSTRADOR: Acciones = {
  vender: {
    peso: 40,
    // Charging covers the whole current ticket, including lines left there by earlier unfinished
    // actions, not just the ones added here.
    hacer(mostrador) {
      llenarTicket(mostrador);
      cobrar(mostrador);
    },
  },
  'dejar un ticket a medias': { peso: 3, hacer: llenarTicket },
  'corregir el ticket': { peso: 3, hacer: corregirTicket },
  'apartar un ticket': { peso: 2, hacer: ({ t }) => t.ponerEnEspera() },
  'retomar un ticket': { peso: 2, hacer: ({ t }) => t.retomarEspera() },
  'atender a dos a la vez': {
    peso: 2,
    hacer({ t, azar }) {
      // May be undefined when no ticket is parked; adding and replacing take the id as optional,
      // while selecting is skipped.
      const guardado = alguno(t.espera, azar);
      const que = azar.entero(0, 3);
      if (que === 0) t.agregarTicket(guardado?.id);
      else if (que === 1) t.reemplazarTicket(t.ticket.id, guardado?.id);
      else if (que === 2) t.ocultarTicket(t.ticket.id);
      else if (guardado) t.seleccionarTicket(guardado.id);
    },
  },
  'vaciar el ticket': { peso: 2, hacer: ({ t }) => t.limpiarCarrito() },
  'tirar un ticket': {
    peso: 1,
    hacer({ t, azar }) {
      const guardado = alguno(t.espera, azar);
      if (guardado) t.tirarTicket(guardado.id);
    },
  },
  'ver las ventas del año': { peso: 1, hacer: ({ t }) => void t.asegurarHistorial(new Date(2026, 0, 1)) },
  'devolver de un ticket': { peso: 5, hacer: devolverDeTicket },
  'devolver sin ticket': { peso: 2, hacer: devolverSinTicket },
  'resolver lo que está en revisión': {
    peso: 2,
    hacer({ t, azar, libro }) {
      const destino = alguno(['estante', 'merma', 'proveedor'] as const, azar) ?? 'estante';
      const devolucion = t.devoluciones.find((d) => d.estado === 'revision');
      if (!devolucion?.estado || !t.resolverDevolucion(devolucion, destino, t.proveedores[0])) return;
      const { productoId, cantidad, costo } = devolucion;
      // These are the entries that devolverDeTicket leaves out for goods in review. The cost is
      // booked as stored on the return, without multiplying by the quantity.
      if (destino === 'estante') libro.estante(productoId, cantidad);
      else if (destino === 'merma') libro.pierde(aCentavos(costo));
      else libro.suma(`apartado de ${productoId}`, aMilesimas(cantidad));
    },
  },
  'anotar lo que pidieron': {
    peso: 2,
    hacer({ t, azar, libro }) {
      const que = azar.elemento(['pilas', 'hielo', 'carbon']);
      t.registrarSolicitud(que);
      // One running count per requested word, so repeated requests add up under the same key.
      libro.suma(`pidieron ${que}`, 1);
    },
  },
  'atender lo que pidieron': {
    peso: 1,
    hacer({ t, azar }) {
      const solicitud = alguno(t.solicitudes, azar);
      const yaHay = azar.numero() < 0.5;
      if (!solicitud) return;
      if (yaHay) t.resolverSolicitud(solicitud.id, t.productos[0]?.id);
      else t.descartarSolicitud(solicitud.id);
    },
  },
};
