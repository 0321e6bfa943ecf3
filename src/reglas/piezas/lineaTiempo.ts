/*
 * Turns records into a timeline, newest first, for a client's account, the current cash shift,
 * losses or sales tickets. Each source in FUENTES_LINEA_TIEMPO gathers and sorts its records and
 * returns either an error or a function that still waits for the limit. calcularLineaTiempo picks
 * the source, tells the two results apart and applies the limit last, so only the visible events
 * are written out. Sources must sort before calling linea, which just cuts from the front.
 */
import { redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad, formatearHora } from '../../base/formatos.ts';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { MovimientoCliente } from '../../base/tipos/clientes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import {
  esAbonoDeDevolucion,
  esCargo,
  esCorreccion,
  esPerdon,
  rotuloMovimientoCliente,
} from '../clientes/movimientos.ts';
import { encontrarPorNombre } from '../palabras/buscarPorNombre.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { leerLimite } from './leerPieza.ts';
import { periodoDePieza } from './periodos.ts';
import type { DatosLineaTiempo, EventoDeLinea, FuenteDeLineaTiempo, Pieza } from './tipos.ts';

/**
 * Built once and reused, since creating an Intl formatter costs far more than calling it.
 */
const diaYHora = new Intl.DateTimeFormat('es-MX', {
  weekday: 'short',
  day: 'numeric',
  month: 'short',
  hour: '2-digit',
  minute: '2-digit',
});

/** "lun, 9 mar, 09:05 a.m.". */
export const formatearDiaYHora = (fecha: Date): string => diaYHora.format(fecha);

/**
 * Sources leave formato out because linea fills in 'dinero' for every event.
 */
type Evento = Omit<EventoDeLinea, 'formato'>;
/** De miles de tickets solo se escriben los que se ven. */
type Linea = (limite: number) => DatosLineaTiempo;
type FuenteDeLinea = (datos: DatosDePiezas, pieza: Pieza, ahora: Date) => Linea | { error: string };

/**
 * With 25 records and a limit of 10, evento runs 10 times and ocultos is 15. The limit must not be
 * negative, because slice would then count from the end; leerLimite guarantees that.
 */
const linea =
  <T>(
    titulo: string,
    /** Del más nuevo al más viejo. */
    registros: readonly T[],
    evento: (registro: T) => Evento,
    subtitulo: DatosLineaTiempo['subtitulo'] = null,
  ): Linea =>
  (limite) => ({
    titulo,
    subtitulo,
    eventos: registros.slice(0, limite).map((registro) => ({ formato: 'dinero', ...evento(registro) })),
    ocultos: Math.max(0, registros.length - limite),
  });

const masNuevoPrimero = (a: { hora: Date }, b: { hora: Date }) => b.hora.getTime() - a.hora.getTime();

/**
 * The order of the tests matters: corrections, pardons and returns are picked out first, because
 * the last line knows only charge or payment and would label them as one of those.
 */
function tituloDeMovimiento(m: MovimientoCliente): string {
  if (esCorreccion(m) || esPerdon(m)) return rotuloMovimientoCliente(m).titulo;
  if (esAbonoDeDevolucion(m)) return 'Devolución';
  return esCargo(m) ? 'Se le fió' : 'Abonó';
}

const MOVIMIENTO_DE_CAJA: Readonly<Record<MovimientoCaja['tipo'], string>> = {
  entrada: 'Entró al cajón',
  salida: 'Salió del cajón',
  abono: 'Abono de fiado',
  apertura: 'Se abrió el cajón sin venta',
};

/**
 * The clase is looked at before the tipo, so 'otro_fondo' wins whatever the tipo says. A tipo
 * missing from the table at run time still gets a title.
 */
const tituloEnLaCaja = ({ tipo, clase }: MovimientoCaja): string =>
  clase === 'otro_fondo' ? 'Se abrió otra caja' : (MOVIMIENTO_DE_CAJA[tipo] ?? 'Movimiento');

function articulosDe({ lineas }: Venta): string | null {
  // The sum is rounded before it is compared with 0 and 1, so floating-point residue cannot spoil
  // the choice of singular. Quantities 0.5 and 0.5 give "1 artículo", 2 and 0.5 give "2.5
  // artículos", and a sum of 0 gives null.
  const cuantos = redondearCantidad(lineas.reduce((suma, { cantidad }) => suma + cantidad, 0));
  return cuantos === 0 ? null : `${escribirCantidad(cuantos)} ${cuantos === 1 ? 'artículo' : 'artículos'}`;
}

export const FUENTES_LINEA_TIEMPO: Readonly<Record<FuenteDeLineaTiempo, FuenteDeLinea>> = {
  cliente({ clientes }, { nombre }) {
    const hallado = encontrarPorNombre(clientes, nombre);
    if (hallado.error !== undefined) return hallado;
    const { uno: cliente } = hallado;
    // toSorted works on a copy, so the client's own list of movements keeps its order. The
    // subtitle with the balance appears only while something is owed.
    return linea(
      `Cuenta de ${cliente.nombre}`,
      cliente.movimientos.toSorted((a, b) => b.fecha.getTime() - a.fecha.getTime()),
      (m) => ({
        cuando: formatearDiaYHora(m.fecha),
        titulo: tituloDeMovimiento(m),
        detalle: m.detalle || null,
        valor: m.monto,
        tono: esCargo(m) ? 'pendiente' : 'bien',
      }),
      cliente.deuda > 0
        ? { etiqueta: 'Debe hoy', valor: cliente.deuda, formato: 'dinero', tono: 'pendiente' }
        : null,
    );
  },

  caja({ caja, movsDelTurno }) {
    if (!caja.abierta || !caja.desde) return { error: 'La caja está cerrada: no hay turno que contar.' };
    // The opening of the shift is not among the movements, so an entry is made for it. Its own
    // tipo, 'fondo', lets the callback below tell it from a real movement.
    const apertura = { hora: caja.desde, tipo: 'fondo', monto: caja.fondo, motivo: '' } as const;
    // The spread makes a new array, so sorting in place leaves movsDelTurno alone. The opening
    // goes in last and the sort is stable, so a movement with the same time stays above it.
    return linea('El turno de hoy', [...movsDelTurno, apertura].sort(masNuevoPrimero), (m) => ({
      cuando: formatearHora(m.hora),
      ...(m.tipo === 'fondo'
        ? { titulo: 'Se abrió la caja', detalle: caja.empleado ? `Abrió ${caja.empleado}` : null }
        : { titulo: tituloEnLaCaja(m), detalle: m.motivo || null }),
      valor: m.monto,
      tono: m.tipo === 'entrada' || m.tipo === 'abono' ? 'bien' : 'neutro',
    }));
  },

  mermas({ mermas }, pieza, ahora) {
    const { desde, hasta, nombre } = periodoDePieza(pieza, ahora);
    // Both ends of the period count. filter already returns a new array, so the in-place sort does
    // not touch the shared data.
    const delPeriodo = mermas.filter((m) => m.hora >= desde && m.hora <= hasta).sort(masNuevoPrimero);
    return linea(`Mermas · ${nombre}`, delPeriodo, (m) => ({
      cuando: formatearDiaYHora(m.hora),
      titulo: `${escribirCantidad(m.cantidad)} · ${m.producto}`,
      detalle: m.motivo || null,
      valor: m.perdida,
      sensible: true,
      tono: 'mal',
    }));
  },

  ventas({ ventasEnRango }, pieza, ahora) {
    // ventasEnRango is optional in the data, so its absence is answered with an error instead of a
    // failed call.
    if (!ventasEnRango) return { error: 'Las ventas sueltas no están disponibles en este equipo.' };
    const { desde, hasta, nombre, dias } = periodoDePieza(pieza, ahora);
    // Within a single day the date would be the same on every ticket, so only the time is written.
    const escribirCuando = dias === 1 ? formatearHora : formatearDiaYHora;
    return linea(`Tickets · ${nombre}`, ventasEnRango(desde, hasta).toSorted(masNuevoPrimero), (venta) => {
      // One fiado payment above 0 is enough: a ticket of 100 with 40 on credit counts as a credit
      // sale, while a fiado payment of 0 does not.
      const fiada = venta.pagos.some((pago) => pago.metodo === 'fiado' && pago.monto > 0);
      return {
        cuando: escribirCuando(venta.hora),
        titulo: fiada ? 'Venta con fiado' : 'Venta',
        detalle: articulosDe(venta),
        valor: venta.total,
        tono: fiada ? 'pendiente' : 'bien',
      };
    });
  },
};

export function calcularLineaTiempo(
  pieza: Pieza,
  datos: DatosDePiezas,
  ahora: Date,
): DatosLineaTiempo | { error: string } {
  const fuente = pieza.fuente as FuenteDeLineaTiempo;
  if (!Object.hasOwn(FUENTES_LINEA_TIEMPO, fuente))
    return { error: 'Ese historial no existe en el sistema.' };
  const linea = FUENTES_LINEA_TIEMPO[fuente](datos, pieza, ahora);
  // A function means the source succeeded, and an object is its error. A missing limit becomes 10,
  // and a negative one becomes 0.
  return typeof linea === 'function' ? linea(leerLimite(pieza.limite, 10)) : linea;
}
