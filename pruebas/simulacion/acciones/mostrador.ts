import { aPesos } from '../../../src/base/dinero.ts';
import type { DestinoDevuelto, SolucionDevolucion } from '../../../src/base/tipos/devoluciones.ts';
import type { Pago } from '../../../src/base/tipos/ventas.ts';
import { planDevolucion } from '../../../src/reglas/clientes/devoluciones.ts';
import type { DatosDevolucion } from '../../../src/reglas/clientes/montosDevolucion.ts';
import { fiadoDeVenta, renglonesDevolvibles } from '../../../src/reglas/clientes/revisarDevolucion.ts';
import type { Azar } from '../../../src/reglas/demo/azar.ts';
import type { ValorTienda } from '../../../src/state/tienda/tienda.ts';
import { type Acciones, alguno, cuanto, type EnSusManos, pesos } from './accion.ts';

function llenarTicket(t: ValorTienda, azar: Azar): void {
  for (let i = azar.entero(1, 4); i > 0; i--) {
    const producto = alguno(t.productos, azar);
    if (producto) t.agregar(producto, cuanto(producto, azar, 4));
  }
}

function corregirTicket(t: ValorTienda, azar: Azar): void {
  const linea = alguno(t.carrito, azar);
  const que = azar.entero(0, 3);
  const monto = pesos(azar, 50);
  if (!linea) return;
  if (que === 0) t.quitarLinea(linea.uid);
  else if (que === 1) t.setPrecioManual(linea.uid, monto);
  else if (que === 2) t.setTotalPactado(linea.uid, monto);
  else t.setCantidad(linea.uid, azar.entero(1, 5));
}

function cobrar(t: ValorTienda, azar: Azar): void {
  const { subtotalC } = t.totales;
  const fia = azar.numero() < 0.4;
  const cliente = alguno(t.clientes, azar);
  const fiadoC = fia && cliente ? azar.entero(1, Math.max(1, subtotalC)) : 0;
  const restoC = subtotalC - fiadoC;
  const otro = alguno(['efectivo', 'efectivo', 'tarjeta', 'transferencia'] as const, azar) ?? 'efectivo';
  const pagos: Pago[] = [
    { metodo: otro, monto: aPesos(restoC) },
    { metodo: 'fiado', monto: aPesos(fiadoC) },
  ];
  const venta = t.cobrar({ pagos: pagos.filter((p) => p.monto > 0), clienteId: fiadoC ? cliente?.id : null });
  if (venta) t.ticketCobrado();
}

function devolverDeTicket(t: ValorTienda, azar: Azar, enSusManos: EnSusManos): void {
  const venta = alguno(t.ventas.slice(0, 60).filter(enSusManos), azar);
  const renglon = venta && alguno(renglonesDevolvibles(venta, t.devoluciones), azar);
  const prod = renglon && t.getProducto(renglon.linea.productoId);
  const destino = alguno<DestinoDevuelto>(['estante', 'revision', 'proveedor', 'merma'], azar) ?? 'estante';
  const solucion = alguno<SolucionDevolucion>(['dinero', 'cambio', 'nada'], azar) ?? 'dinero';
  const nuevo = alguno(t.productosEnVenta, azar);
  if (!venta || !renglon || !prod || !nuevo || renglon.queda <= 0) return;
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
  t.devolverDeTicket(datos, planDevolucion(datos));
}

export const MOSTRADOR: Acciones = {
  vender: {
    peso: 40,
    hacer(t, azar) {
      llenarTicket(t, azar);
      cobrar(t, azar);
    },
  },
  'dejar un ticket a medias': { peso: 3, hacer: llenarTicket },
  'corregir el ticket': { peso: 3, hacer: corregirTicket },
  'apartar un ticket': { peso: 2, hacer: (t) => t.ponerEnEspera() },
  'retomar un ticket': { peso: 2, hacer: (t) => t.retomarEspera() },
  'vaciar el ticket': { peso: 2, hacer: (t) => t.limpiarCarrito() },
  'ver las ventas del año': { peso: 1, hacer: (t) => t.asegurarHistorial(new Date(2026, 0, 1)) },
  'devolver de un ticket': { peso: 5, hacer: devolverDeTicket },
  'devolver sin ticket': {
    peso: 2,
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
  'resolver lo que está en revisión': {
    peso: 2,
    hacer(t, azar, enSusManos) {
      const destino = alguno(['estante', 'merma', 'proveedor'] as const, azar) ?? 'estante';
      const devolucion = t.devoluciones.find((d) => d.estado === 'revision' && enSusManos(d));
      if (devolucion?.estado) t.resolverDevolucion(devolucion, destino, t.proveedores[0]);
    },
  },
};
