import { aCentavos, aPesos, sumarEnCentavos, sumarPesos } from '../../base/dinero.ts';
import type { CifrasTurno, Corte, EstadoCaja, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Centavos, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { buscarDesde } from '../ventas/porHora.ts';
import { prorrateoVenta, totalesPorMetodo } from '../ventas/resumen.ts';

export const CAJA_CERRADA: EstadoCaja = { abierta: false, fondo: 0, empleado: null, desde: null };

/**
 * Una computadora que estuvo sin internet puede traer, horas después, el corte o la apertura de un turno que ya
 * pasó. El turno que estaba abierto solo lo termina su propio corte. De dos abiertos sigue el que se abrió después
 * de todos los cortes o, si eso no decide, el primero: las dos computadoras tienen que elegir el mismo.
 */
export function turnoQueSigue(
  vista: EstadoCaja,
  llega: EstadoCaja,
  cortes: readonly Pick<Corte, 'desde' | 'hasta'>[],
): EstadoCaja {
  const abierto = ({ desde }: EstadoCaja) =>
    cortes.some((c) => c.desde?.getTime() === desde?.getTime()) ? null : desde;
  const [suyo, otro] = [abierto(vista), abierto(llega)];
  if (!suyo) return llega;
  if (!otro) return vista;
  const yaPaso = (desde: Date) => cortes.some((c) => c.hasta > desde);
  if (yaPaso(suyo) !== yaPaso(otro)) return yaPaso(suyo) ? llega : vista;
  return suyo < otro ? vista : llega;
}

/** Cuándo se abrieron los turnos que llevan sus propias cuentas: los que ya tienen corte y el que sigue abierto. */
export type TurnosConocidos = ReadonlySet<Milisegundos>;

export const turnosConocidos = (
  cortes: readonly Pick<Corte, 'desde'>[],
  caja: Pick<EstadoCaja, 'desde'>,
): TurnosConocidos => new Set([caja, ...cortes].flatMap(({ desde }) => desde?.getTime() ?? []));

const NINGUNO: TurnosConocidos = new Set();

interface HechoEnUnTurno {
  hora: Date;
  /** Cuándo se abrió la caja en que se hizo; null con la caja cerrada. */
  sesion?: Date | null;
}

interface Turno {
  desde: Date | null;
  hasta?: Date;
}

/**
 * Cada registro dice su turno, aunque el reloj de esa computadora ande mal. Por la hora se sabe lo de antes de que lo
 * dijeran, y dónde cuenta lo de un turno que dos cajas abrieron sin verse y se quedó sin corte propio.
 */
export function esDelTurno(
  { hora, sesion }: HechoEnUnTurno,
  { desde, hasta }: Turno,
  conocidos: TurnosConocidos = NINGUNO,
): boolean {
  if (!desde || sesion === null) return false;
  if (!sesion) return hora >= desde && (!hasta || hora <= hasta);
  const suyo = sesion.getTime();
  if (suyo === desde.getTime() || conocidos.has(suyo)) return suyo === desde.getTime();
  return desde.getTime() === elQueEstabaAbierto(Math.max(suyo, hora.getTime()), conocidos);
}

/** El último que ya había empezado. Uno solo: lo que contara en dos sobraría en un cajón. */
function elQueEstabaAbierto(cuando: Milisegundos, conocidos: TurnosConocidos): Milisegundos {
  const empezados = [...conocidos].filter((desde) => desde <= cuando);
  return empezados.length > 0 ? Math.max(...empezados) : Math.min(...conocidos);
}

/** Los registros de una lista (del más nuevo al más viejo) hechos en un turno. */
export const delTurno = <T extends HechoEnUnTurno>(
  registros: readonly T[],
  turno: Turno,
  conocidos?: TurnosConocidos,
): T[] =>
  turno.desde
    ? buscarDesde(registros, turno.desde.getTime(), (registro) => esDelTurno(registro, turno, conocidos))
    : [];

/** Las ventas de ejemplo de un tutorial no pasan por el cajón. */
export const ventasDelTurno = (
  ventas: readonly Venta[],
  turno: Turno,
  conocidos?: TurnosConocidos,
): Venta[] => delTurno(ventas, turno, conocidos).filter((v) => !v.simulado);

export interface LoDelTurno {
  ventas: readonly Venta[];
  movimientos: readonly MovimientoCaja[];
  devoluciones: readonly Devolucion[];
}

export function cifrasDelTurno(fondo: Pesos, { ventas, movimientos, devoluciones }: LoDelTurno): CifrasTurno {
  const { efectivo, tarjeta, transferencia, fiado } = totalesPorMetodo(ventas);
  const deTipo = (tipo: MovimientoCaja['tipo']) => movimientos.filter((m) => m.tipo === tipo);
  const salieron = deTipo('salida');
  const salidasC = sumarEnCentavos(salieron.map((m) => m.monto));
  const entradasC = sumarEnCentavos(deTipo('entrada').map((m) => m.monto));
  const abonosC = sumarEnCentavos(deTipo('abono').map((m) => m.monto));

  const extraC = sumarEnCentavos(devoluciones.map((d) => d.gananciaExtra));
  const devueltoC = -sumarEnCentavos(devoluciones.map((d) => d.ventaExtra));
  let generadaC = extraC;
  let cobradaC = extraC;
  let recuperadoC = sumarEnCentavos(devoluciones.map((d) => d.costoExtra));
  let porCobrarC: Centavos = 0;
  for (const venta of ventas) {
    const parte = prorrateoVenta(venta);
    generadaC += aCentavos(parte.gananciaTotal);
    cobradaC += aCentavos(parte.gananciaRealizada);
    recuperadoC += aCentavos(parte.costoRecuperado);
    porCobrarC += aCentavos(parte.pendiente);
  }

  return {
    porMetodo: { efectivo, tarjeta, transferencia, fiado },
    vendido: aPesos(sumarEnCentavos(ventas.map((v) => v.total)) - devueltoC),
    devuelto: aPesos(devueltoC),
    gananciaGenerada: aPesos(generadaC),
    gananciaCobrada: aPesos(cobradaC),
    gananciaEnEspera: aPesos(generadaC - cobradaC),
    costoRecuperado: aPesos(recuperadoC),
    porCobrar: aPesos(porCobrarC),
    tickets: ventas.length,
    salidas: aPesos(salidasC),
    salidasExternas: sumarPesos(salieron.map((m) => m.externo ?? 0)),
    entradas: aPesos(entradasC),
    abonos: aPesos(abonosC),
    esperado: aPesos(aCentavos(fondo) + aCentavos(efectivo) + entradasC + abonosC - salidasC),
  };
}

/** Con cuánto conviene abrir: lo que se dejó en el último corte que lo dijo, o el fondo de siempre. */
export const fondoSugerido = (cortes: readonly Corte[], fondoBase: Pesos): Pesos =>
  cortes.find((c) => c.queda != null)?.queda ?? fondoBase;
