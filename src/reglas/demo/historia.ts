/*
 * Writes an invented past for a shop and returns it as lists ready to show. A single seeded draw
 * and one ledger are shared by the day steps, which run from the oldest day up to today and add
 * sales, payments, deliveries, losses and drawer movements. Past days end with a cut, while today
 * is left with the drawer open. Once the loop ends, two unpaid purchases are added, payment
 * promises are set and the lists are turned newest first.
 */
import { pesosPorCantidad, sumarPesos } from '../../base/dinero.ts';
import { aMedianoche, claveDia, sumarDias } from '../../base/fechas.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe } from '../../base/tipos/comunes.ts';
import type { AbonoDeRecepcion, Recepcion } from '../../base/tipos/proveedores.ts';
import { recibirAbonos, sinAbonos } from './abonosDelDia.ts';
import { type Azar, crearAzar, semillaDelDia } from './azar.ts';
import { pagarProveedores, recibirEntregas } from './comprasDelDia.ts';
import { hacerCorte, retirarGanancia } from './corteDelDia.ts';
import { CLIENTES_DEMO, DIAS_HISTORIA_DEMO, FONDO_DEMO, PRODUCTOS_LENTOS_DEMO } from './historia.datos.ts';
import { gastarEnLaTienda, perderMercancia, traerCambio } from './imprevistosDelDia.ts';
import { abrirJornada } from './jornada.ts';
import type { HistoriaDemo, Libro } from './libro.ts';
import { venderTodoElDia } from './ventasDelDia.ts';

export type { HistoriaDemo } from './libro.ts';

/** Sale más lo que más se vende; lo lento no sale nunca. */
function sorteoDeProductos(productos: readonly Producto[], azar: Azar): () => Producto {
  // Slow products leave before the weights are added up, so the total covers just what can be
  // drawn. At least one product has to remain.
  const seVenden = productos.filter((p) => !PRODUCTOS_LENTOS_DEMO.includes(p.id));
  // A daily sale of zero, or none at all, weighs 1, so the product can still come up.
  const peso = (p: Producto) => p.ventaDiaria || 1;
  const total = seVenden.reduce((suma, p) => suma + peso(p), 0);
  return () => {
    // With weights 5, 3 and 2 the total is 10. A draw of 0.6 gives x = 6, the first product leaves
    // 1, the second leaves -2 and is returned.
    let x = azar.numero() * total;
    for (const producto of seVenden) {
      x -= peso(producto);
      if (x <= 0) return producto;
    }
    // Reached if rounding in the subtractions leaves x slightly above zero after the last product.
    return seVenden.at(-1)!;
  };
}

function abrirLibro(productos: readonly Producto[], empleado: string, azar: Azar): Libro {
  const porId = new Map(productos.map((p) => [p.id, p]));
  // One count serves every prefix, so two records never share a number. It is written in base 36:
  // the tenth id ends in "a".
  let ultimoId = 0;
  return {
    azar,
    firma: { empleado, empleadoId: null },
    nuevoId: (prefijo) => `${prefijo}_demo${(++ultimoId).toString(36)}`,
    producto: (id) => {
      const producto = porId.get(id);
      if (!producto) throw new Error(`El catálogo de demostración no tiene «${id}».`);
      return producto;
    },
    productoAlAzar: sorteoDeProductos(productos, azar),
    ventas: [],
    clientes: CLIENTES_DEMO.map(({ fia, paga, parte, ...cliente }) => ({
      ...cliente,
      deuda: 0,
      pagaEl: null,
      movimientos: [],
    })),
    mermas: [],
    cancelaciones: [],
    movimientos: [],
    cortes: [],
    movsCaja: [],
    recepciones: [],
    gastosSueltos: [],
    caja: { abierta: false, fondo: 0, empleado: null, desde: null },
  };
}

/** Dos compras que siempre están: una ya vencida, con un abono, y otra por vencer. */
function comprasPendientes({ producto, firma }: Libro, hoy: Date): Recepcion[] {
  const enDias = (dias: number, hora = 0) => new Date(sumarDias(hoy, dias).setHours(hora));
  const pendiente = (
    id: string,
    productoId: IdDe<'producto'>,
    unidades: Cantidad,
    fecha: Date,
    fechaLimitePago: Date,
    abonos: AbonoDeRecepcion[],
  ): Recepcion => {
    // Name, cost and supplier come from the catalogue, so b1 and a1 must exist in it or the whole
    // generation throws.
    const { nombre, unidad, costo, proveedorId } = producto(productoId);
    return {
      id,
      productoId,
      nombre,
      proveedorId,
      fecha,
      unidades,
      unidad,
      costoUnitario: costo,
      total: pesosPorCantidad(costo, unidades),
      pagado: false,
      montoAbonado: sumarPesos(abonos.map((a) => a.monto)),
      fechaLimitePago,
      abonos,
      empleado: firma.empleado,
    };
  };
  return [
    pendiente('rc1', 'b1', 48, enDias(-20, 10), enDias(-5), [{ fecha: enDias(-12), monto: 200 }]),
    pendiente('rc2', 'a1', 24, enDias(-3, 11), enDias(5), []),
  ];
}

/** Cuándo quedaron de pagar, en días desde hoy: uno ya faltó a su palabra. */
const PROMESAS: Readonly<Record<string, number>> = { c1: 2, c5: -4 };

/**
 * Sorts a copy and leaves the ledger's list as it was. A null date counts as 0 and goes after
 * present-day dates; ties keep the order in which they were written.
 */
const masNuevoPrimero = <T>(lista: readonly T[], fecha: (x: T) => Date | null): T[] =>
  lista.toSorted((a, b) => Number(fecha(b)) - Number(fecha(a)));

export interface DatosDeHistoria {
  /** El orden cuenta: la historia se sortea sobre él. */
  productos: readonly Producto[];
  encargado: string;
  ahora: Date | number;
}

/**
 * Sesenta días de tienda y lo que va de hoy. Es la misma en toda computadora durante el mismo día:
 * todo sale de un sorteo sembrado con la fecha, así que cambiar el orden de los pasos la cambia entera.
 */
export function generarHistoriaDemo(datos: DatosDeHistoria): HistoriaDemo {
  const ahora = new Date(datos.ahora);
  const hoy = aMedianoche(ahora);
  // Seeded from midnight, not from the current time, so the hour at which it runs does not change
  // the seed.
  const azar = crearAzar(semillaDelDia(hoy));
  const libro = abrirLibro(datos.productos, datos.encargado, azar);
  const ultimosAbonos = sinAbonos(hoy);

  // Zero is included, so there is one pass more than DIAS_HISTORIA_DEMO. Older days go first
  // because customer debts build up from one day to the next.
  for (let diasAtras = DIAS_HISTORIA_DEMO; diasAtras >= 0; diasAtras--) {
    const jornada = abrirJornada(azar, ahora, diasAtras);
    venderTodoElDia(libro, jornada);
    recibirAbonos(libro, jornada, ultimosAbonos);
    recibirEntregas(libro, jornada);
    if (!jornada.esHoy) pagarProveedores(libro, jornada);
    perderMercancia(libro, jornada);
    gastarEnLaTienda(libro, jornada);
    traerCambio(libro, jornada);
    if (!jornada.esHoy) retirarGanancia(libro, jornada);
    // The steps add movements in their own order, not by hour, so they are sorted before being
    // copied to the ledger and before the cut.
    jornada.movs.sort((a, b) => a.hora.getTime() - b.hora.getTime());
    // Copies the list as it stands: a movement added to the day after this would not reach the
    // ledger.
    libro.movsCaja.push(...jornada.movs);
    if (jornada.esHoy) {
      libro.caja = { abierta: true, fondo: FONDO_DEMO, ...libro.firma, desde: new Date(jornada.apertura) };
    } else hacerCorte(libro, jornada);
  }

  return {
    ventas: masNuevoPrimero(libro.ventas, (v) => v.hora),
    clientes: libro.clientes.map((cliente) => {
      const dias = PROMESAS[cliente.id];
      // Comparing with undefined lets a promise of 0 days mean today. A customer who owes nothing
      // gets no date, even if listed in PROMESAS.
      const promete = dias !== undefined && cliente.deuda > 0;
      return { ...cliente, pagaEl: promete ? claveDia(sumarDias(hoy, dias)) : null };
    }),
    mermas: masNuevoPrimero(libro.mermas, (m) => m.hora),
    cancelaciones: masNuevoPrimero(libro.cancelaciones, (c) => c.hora),
    movimientos: masNuevoPrimero(libro.movimientos, (m) => m.fecha),
    cortes: masNuevoPrimero(libro.cortes, (c) => c.desde),
    movsCaja: masNuevoPrimero(libro.movsCaja, (m) => m.hora),
    recepciones: masNuevoPrimero([...libro.recepciones, ...comprasPendientes(libro, hoy)], (r) => r.fecha),
    gastosSueltos: masNuevoPrimero(libro.gastosSueltos, (g) => g.fechaRegistro),
    caja: libro.caja,
  };
}
