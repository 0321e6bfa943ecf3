/*
 * Simulates the buying side of a day: goods arriving and suppliers being paid. recibirEntregas
 * picks suppliers by weekday and sends a random few of their products to recibir, which files a
 * recepcion and pays it at once when there is no credit. What stays unpaid waits in
 * libro.recepciones until pagarProveedores finds it due and settles it. Draws come from the shared
 * azar, so moving one shifts the rest of the history.
 */
import { aCentavos, aPesos, pesosPorCantidad, redondearPesos } from '../../base/dinero.ts';
import { diasEntre, finDelDia, sumarDias } from '../../base/fechas.ts';
import type { Centavos, IdDe } from '../../base/tipos/comunes.ts';
import type { Recepcion } from '../../base/tipos/proveedores.ts';
import { revolver } from './azar.ts';
import {
  DIAS_CREDITO_DEMO,
  ENTREGAS_DEMO,
  type EntregaDemo,
  NOMBRES_PROVEEDOR_DEMO,
  PAGOS_A_PROVEEDOR_DEMO,
} from './historia.datos.ts';
import { anotar, type Jornada, type Libro, momentoAlAzar, sacarDelCajon } from './libro.ts';

function recibir(
  libro: Libro,
  jornada: Jornada,
  proveedorId: IdDe<'proveedor'>,
  [productoId, unidades]: EntregaDemo['productos'][number],
): void {
  const producto = libro.producto(productoId);
  const fecha = momentoAlAzar(libro, jornada, 0.05, 0.3);
  // Varies the cost by up to 3 % either way: 12 lands between 11.64 and 12.36. Rounding comes
  // before the multiplication so that total matches the stored unit cost.
  const costoUnitario = redondearPesos(producto.costo * libro.azar.uniforme(0.97, 1.03));
  const total = pesosPorCantidad(costoUnitario, unidades);
  const diasCredito = DIAS_CREDITO_DEMO[proveedorId] ?? 0;
  const pagado = diasCredito === 0;
  const proveedor = NOMBRES_PROVEEDOR_DEMO[proveedorId] ?? '';
  libro.recepciones.push({
    id: libro.nuevoId('rc'),
    productoId,
    nombre: producto.nombre,
    proveedorId,
    fecha,
    unidades,
    unidad: producto.unidad,
    costoUnitario,
    total,
    pagado,
    montoAbonado: pagado ? total : 0,
    fechaLimitePago: finDelDia(sumarDias(fecha, diasCredito)),
    abonos: pagado ? [{ fecha, monto: total }] : [],
    empleado: libro.firma.empleado,
  });
  const detalle = pagado ? proveedor : `${proveedor} · queda a deber`;
  anotar(libro, producto, { fecha, tipo: 'reabasto', cantidad: unidades, monto: total, detalle });
  if (!pagado) return;
  sacarDelCajon(libro, jornada, total, { hora: fecha, motivo: `Pago a ${proveedor}` });
  const pago = `Pagado a ${proveedor} · salida registrada en el corte`;
  anotar(libro, producto, { fecha, tipo: 'pago', monto: -total, detalle: pago });
}

export function recibirEntregas(libro: Libro, jornada: Jornada): void {
  const { azar } = libro;
  for (const { proveedorId, cada, productos } of ENTREGAS_DEMO) {
    if (!cada.includes(jornada.dia.getDay())) continue;
    const deContado = proveedorId === 'pv3';
    // The && spares the other suppliers a draw; evaluating it for them too would shift the later
    // numbers.
    if (deContado && azar.numero() < 0.3) continue;
    const cuantos = azar.entero(2, deContado ? 3 : 4);
    // Shuffling before the cut makes it a random choice of products, not the first ones in the
    // list.
    for (const entrega of revolver(productos, azar).slice(0, cuantos)) {
      recibir(libro, jornada, proveedorId, entrega);
    }
  }
}

const faltaPagar = (r: Recepcion): number => aCentavos(r.total) - aCentavos(r.montoAbonado);

/** Liquida lo que ya toca pagarle a cada proveedor, con dinero de fuera del cajón. */
export function pagarProveedores(libro: Libro, jornada: Jornada): void {
  for (const [proveedorId, dias] of PAGOS_A_PROVEEDOR_DEMO) {
    // Due means either rule holds. With 15 days of credit and dias at 7, pv1 is paid through the
    // second one, a week after receipt.
    const tocan = libro.recepciones.filter(
      (r) =>
        r.proveedorId === proveedorId &&
        !r.pagado &&
        (r.fechaLimitePago <= sumarDias(jornada.dia, 2) || diasEntre(r.fecha, jornada.dia) >= dias),
    );
    // Has to be summed before the loop below, which brings faltaPagar down to zero.
    const totalC: Centavos = tocan.reduce((suma, r) => suma + faltaPagar(r), 0);
    if (totalC <= 0) continue;
    const hora = momentoAlAzar(libro, jornada, 0.1, 0.5);
    for (const r of tocan) {
      r.abonos = [...r.abonos, { fecha: hora, monto: aPesos(faltaPagar(r)) }];
      r.montoAbonado = r.total;
      r.pagado = true;
    }
    const total = aPesos(totalC);
    const motivo = `Pago a ${NOMBRES_PROVEEDOR_DEMO[proveedorId]}`;
    sacarDelCajon(libro, jornada, total, { hora, motivo, externo: total });
  }
}
