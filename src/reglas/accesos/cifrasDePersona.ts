/*
 * Gathers, for each person, their sales, cortes, cash movements, returns, removed lines and
 * sessions within a period, and works out totals from them. Records are first filtered by date,
 * then `repartir` pushes each one into the lists of whoever signed it, and only when all lists are
 * full does `conCuentas` add them up. The one-person version goes through the same path, so both
 * give equal figures.
 */
import type { RegistroDe } from '../../base/colecciones.ts';
import { aCentavos, aPesos, sumarPesos } from '../../base/dinero.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import { firmaDelCierre, type Persona, repartir } from './deQuien.ts';
import { minutosEntre } from './rangos.ts';

export type DatosDePersona = Pick<
  DatosTienda,
  'ventas' | 'cortes' | 'movsCaja' | 'devoluciones' | 'cancelaciones' | 'sesiones'
>;

export interface CifrasPersona {
  ventas: DatosTienda['ventas'];
  cortes: DatosTienda['cortes'];
  movs: DatosTienda['movsCaja'];
  devs: DatosTienda['devoluciones'];
  quitados: DatosTienda['cancelaciones'];
  sesiones: DatosTienda['sesiones'];
  tickets: number;
  vendido: Pesos;
  ticketPromedio: Pesos;
  turnos: number;
  /**
   * Cortes with a diferencia of zero or none at all.
   */
  cuadrados: number;
  /** Lo que faltó al cortar, en negativo. */
  faltantes: Pesos;
  /**
   * Kept apart from faltantes so they don't cancel out: cortes of -44.5 and +10 give faltantes
   * -44.5 and sobrantes 10.
   */
  sobrantes: Pesos;
  salidas: Pesos;
  entradas: Pesos;
  abonos: Pesos;
  /** Cuántas devoluciones, no cuánto dinero. */
  devuelto: number;
  quitadosMonto: Pesos;
  minutos: number;
}

export interface Tramo {
  desde: Date;
  hasta?: Date;
  /** Hasta cuándo cuenta una sesión que sigue abierta. */
  ahora: Date;
}

const sumar = <R>(registros: readonly R[], monto: (registro: R) => Pesos | null | undefined): Pesos =>
  sumarPesos(registros.map(monto));

/** Lo que hizo cada quien, con una sola pasada por las ventas de todos. */
export function cifrasDeVarios(
  personas: readonly Persona[],
  datos: DatosDePersona,
  { desde, hasta, ahora }: Tramo,
): Map<string, CifrasPersona> {
  // Both ends are included, a null date never fits, and without `hasta` there is no upper limit.
  const cabe = (fecha: Date | null) => !!fecha && fecha >= desde && (!hasta || fecha <= hasta);
  // Each person is copied with new empty lists, because `repartir` fills them by pushing; the
  // objects received are left untouched.
  const suyo = personas.map((persona) => ({
    ...persona,
    ventas: [] as RegistroDe<'ventas'>[],
    cortes: [] as RegistroDe<'cortes'>[],
    movs: [] as RegistroDe<'movsCaja'>[],
    devs: [] as RegistroDe<'devoluciones'>[],
    quitados: [] as RegistroDe<'cancelaciones'>[],
    sesiones: [] as RegistroDe<'sesiones'>[],
  }));
  const delTramo = <R extends { hora: Date }>(registros: readonly R[]) =>
    registros.filter(({ hora }) => cabe(hora));
  repartir(
    delTramo(datos.ventas),
    suyo,
    (r) => r,
    (de, venta) => de.ventas.push(venta),
  );
  repartir(
    delTramo(datos.movsCaja),
    suyo,
    (r) => r,
    (de, mov) => de.movs.push(mov),
  );
  repartir(
    delTramo(datos.devoluciones),
    suyo,
    (r) => r,
    (de, dev) => de.devs.push(dev),
  );
  repartir(
    delTramo(datos.cancelaciones),
    suyo,
    (r) => r,
    (de, linea) => de.quitados.push(linea),
  );
  // A corte belongs to the period in which it was closed and to the person who closed it, even if
  // the shift began before `desde` or someone else opened it.
  repartir(
    datos.cortes.filter(({ hasta }) => cabe(hasta)),
    suyo,
    firmaDelCierre,
    (de, corte) => de.cortes.push(corte),
  );
  // Sessions carry accesoId, so it is passed under the name `repartir` looks for. They count by
  // their entry: one begun before `desde` is left out whole, even if it ended inside the period.
  repartir(
    datos.sesiones.filter(({ entrada }) => cabe(entrada)),
    suyo,
    ({ accesoId }) => ({ empleadoId: accesoId }),
    (de, sesion) => de.sesiones.push(sesion),
  );
  return new Map(suyo.map(({ nombre: _, id, ...registros }) => [id, conCuentas(registros, ahora)]));
}

/**
 * The `!` holds because the map gets an entry for every person passed, even one with no records.
 */
export const cifrasDePersona = (persona: Persona, datos: DatosDePersona, tramo: Tramo): CifrasPersona =>
  cifrasDeVarios([persona], datos, tramo).get(persona.id)!;

type Registros = Pick<CifrasPersona, 'ventas' | 'cortes' | 'movs' | 'devs' | 'quitados' | 'sesiones'>;

function conCuentas(registros: Registros, ahora: Date): CifrasPersona {
  const { ventas, cortes, movs, devs, quitados, sesiones } = registros;
  const vendido = sumar(ventas, ({ total }) => total);
  const deTipo = (tipo: string) =>
    sumar(
      movs.filter((mov) => mov.tipo === tipo),
      ({ monto }) => monto,
    );
  // The average is taken in centavos and rounded there: 30.30 in 2 tickets is 3030 / 2 = 1515,
  // that is 15.15. With no sales it is 0, which avoids dividing by zero.
  return {
    ...registros,
    tickets: ventas.length,
    vendido,
    ticketPromedio: ventas.length > 0 ? aPesos(Math.round(aCentavos(vendido) / ventas.length)) : 0,
    turnos: cortes.length,
    cuadrados: cortes.filter(({ diferencia }) => !diferencia).length,
    faltantes: sumar(cortes, ({ diferencia }) => Math.min(0, diferencia ?? 0)),
    sobrantes: sumar(cortes, ({ diferencia }) => Math.max(0, diferencia ?? 0)),
    salidas: deTipo('salida'),
    entradas: deTipo('entrada'),
    abonos: deTipo('abono'),
    devuelto: devs.length,
    quitadosMonto: sumar(quitados, ({ monto }) => monto),
    minutos: sesiones.reduce((total, { entrada, salida }) => total + minutosEntre(entrada, salida, ahora), 0),
  };
}
