/*
 * Adds the day's odd events to the ledger: lost goods, small shop expenses and coins brought in
 * for change. Each function first draws whether its event happens and returns at once if not, so
 * the number of draws spent varies by day. Losses go to the product log, while expenses and change
 * move the drawer.
 */
import { costoDeCantidad } from '../existencias/valor.ts';
import { MERMAS_DEMO } from './historia.datos.ts';
import { anotar, type Jornada, type Libro, momentoAlAzar, sacarDelCajon } from './libro.ts';

export function perderMercancia(libro: Libro, jornada: Jornada): void {
  // Goes on in about four days out of ten.
  if (libro.azar.numero() >= 0.4) return;
  const [productoId, motivo, cantidad] = libro.azar.elemento(MERMAS_DEMO);
  const hora = momentoAlAzar(libro, jornada, 0.1, 0.9);
  const producto = libro.producto(productoId);
  const perdida = costoDeCantidad(producto, cantidad);
  libro.mermas.push({
    id: libro.nuevoId('m'),
    hora,
    producto: producto.nombre,
    productoId,
    cantidad,
    unidad: producto.unidad,
    motivo,
    perdida,
    ...libro.firma,
  });
  // The loss record keeps positive figures and the log negative ones: 2 units lost at a cost of 30
  // are logged as -2 and -30.
  anotar(libro, producto, {
    fecha: hora,
    tipo: 'merma',
    cantidad: -cantidad,
    monto: -perdida,
    detalle: motivo,
  });
}

export function gastarEnLaTienda(libro: Libro, jornada: Jornada): void {
  const { azar } = libro;
  if (azar.numero() >= 0.22) return;
  // Los dos montos se sortean siempre, aunque toque un gasto fijo.
  const bolsas = azar.entero(6, 9) * 10;
  const taxi = azar.entero(6, 12) * 10;
  const [categoria, descripcion, monto] = azar.elemento([
    ['Insumos de limpieza', 'Bolsas para despachar', bolsas],
    ['Agua', 'Garrafón para la tienda', 38],
    ['Otro', 'Pago al camión de la basura', 30],
    ['Transporte/Flete', 'Taxi para traer mercancía', taxi],
  ] as const);
  const hora = momentoAlAzar(libro, jornada, 0.1, 0.9);
  // The id is made before the money leaves, because expense and drawer movement point at each
  // other: origen carries this id and movCajaId carries the movement's.
  const id = libro.nuevoId('g');
  const origen = { coleccion: 'gasto', id };
  const salida = sacarDelCajon(libro, jornada, monto, { hora, motivo: descripcion, origen });
  libro.gastosSueltos.push({
    id,
    categoria,
    descripcion,
    monto,
    tipo: 'unico',
    frecuencia: null,
    metodoPago: 'efectivo',
    fechaRegistro: hora,
    fechaInicio: null,
    activo: true,
    pausas: [],
    movCajaId: salida.id,
  });
}

export function traerCambio({ azar, nuevoId, firma }: Libro, { apertura, largo, movs }: Jornada): void {
  if (azar.numero() >= 0.08) return;
  // Goes straight into the day's movements, as sacarDelCajon writes just withdrawals. Its hour is
  // 5% into the day: 42 minutes after opening in a 14-hour day.
  movs.push({
    id: nuevoId('mc'),
    hora: new Date(apertura + 0.05 * largo),
    tipo: 'entrada',
    monto: 200,
    externo: 0,
    total: 200,
    fuente: null,
    motivo: 'Cambio en monedas que trajo el dueño',
    clase: null,
    origen: null,
    ...firma,
  });
}
