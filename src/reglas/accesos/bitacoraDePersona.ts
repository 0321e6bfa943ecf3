/*
 * Gathers what one person did from the shop's separate records and turns it into a single timeline
 * of readable entries. Each kind of record is walked in turn, filtered by time and by owner, and
 * added to one shared array that is sorted at the end. Since some actions leave a trace in two
 * kinds of record, a few are skipped so that they are not told twice.
 */
import { contarCon } from '../../base/texto.ts';
import type { Firma, Pesos } from '../../base/tipos/comunes.ts';
import type { DatosTienda } from '../../base/tipos/tienda.ts';
import type { DatosDePersona } from './cifrasDePersona.ts';
import { corteEsDe, esDe, type Persona } from './deQuien.ts';
import { aperturaSinCorte, textoDeMovimiento } from './lineaDeHoy.ts';

export type GrupoDeBitacora = 'caja' | 'ventas' | 'inventario' | 'admin';

export interface EntradaBitacora {
  hora: Date;
  grupo: GrupoDeBitacora;
  /** Se lee después del nombre de la persona. */
  texto: string;
  /**
   * Missing or null when the action has no amount to show.
   */
  monto?: Pesos | null;
  detalle?: string;
  /** Algo que un dueño querría revisar. */
  delicado: boolean;
}

export type DatosDeBitacora = DatosDePersona &
  Pick<DatosTienda, 'caja' | 'mermas' | 'historialCambios' | 'movimientos'>;

const TEXTOS_DE_MOVIMIENTO_ADMIN = new Map<string, string>([
  ['configuracion', 'cambió la configuración'],
  ['correccion_abono', 'corrigió un abono'],
  ['perdon', 'perdonó una deuda'],
]);

/** Recibir mercancía es lo de todos los días. */
const VENTANAS_DE_MERCANCIA = new Set(['Producto nuevo', 'Reabastecer']);

/** Como se dice un monto dentro de una frase: sin coma de miles. */
const pesosSinComa = (monto: Pesos): string => `$${Math.abs(monto).toFixed(2)}`;

const juntar = (...partes: (string | false | null | undefined)[]): string =>
  partes.filter(Boolean).join(' · ');

function textoDeDiferencia(diferencia: Pesos | null | undefined): string {
  // Loose equality covers both null and undefined. It must come before the other checks: a missing
  // difference is not a zero one, which means the count matched. A difference of -12.5 reads
  // 'faltaron $12.50'.
  if (diferencia == null) return 'contado a ciegas';
  if (diferencia === 0) return 'cuadró';
  return `${diferencia > 0 ? 'sobraron' : 'faltaron'} ${pesosSinComa(diferencia)}`;
}

/** Todo lo que hizo una persona entre dos momentos, lo más nuevo primero. */
export function bitacoraDePersona(
  persona: Persona,
  datos: DatosDeBitacora,
  desde: Date = new Date(0),
  hasta: Date = new Date(8.64e15),
): EntradaBitacora[] {
  const bitacora: EntradaBitacora[] = [];
  // The false goes before the spread, so an entry that brings its own `delicado` replaces it.
  const anotar = (entrada: Omit<EntradaBitacora, 'delicado'> & { delicado?: boolean }) =>
    bitacora.push({ delicado: false, ...entrada });
  // Both ends are included, and by default the range reaches the last moment a Date can hold. An
  // invalid date fails both comparisons and is left out.
  const cabe = (fecha: Date | null | undefined): fecha is Date => !!fecha && fecha >= desde && fecha <= hasta;
  const suyos = <R extends Firma & { hora: Date }>(registros: readonly R[]) =>
    registros.filter((registro) => cabe(registro.hora) && esDe(registro, persona));
  const abrio = (hora: Date, fondo: Pesos) =>
    anotar({ hora, grupo: 'caja', texto: 'abrió la caja', monto: fondo, detalle: 'de fondo' });

  // One cut can give two entries, its opening and its closing. Each is checked separately, because
  // only one may fall within the range, and the closing uses its own ownership test since another
  // person may have done it.
  for (const corte of datos.cortes) {
    if (cabe(corte.desde) && esDe(corte, persona)) abrio(corte.desde, corte.fondo);
    if (cabe(corte.hasta) && corteEsDe(corte, persona)) {
      const { diferencia, hasta: hora } = corte;
      const detalle = textoDeDiferencia(diferencia);
      // Only a real difference is delicate: 0, null and undefined all give false, while -20 gives
      // true.
      anotar({ hora, grupo: 'caja', texto: 'hizo el corte', detalle, delicado: !!diferencia });
    }
  }
  // An opening that has no cut yet would not come out of the loop above.
  const abierta = aperturaSinCorte(datos.caja, datos.cortes);
  if (cabe(abierta) && esDe(datos.caja, persona)) abrio(abierta, datos.caja.fondo);

  for (const mov of suyos(datos.movsCaja)) {
    const { hora, tipo, monto, motivo: detalle } = mov;
    if (tipo === 'abono') {
      anotar({ hora, grupo: 'ventas', texto: 'recibió un abono de fiado', monto, detalle });
    } else if (tipo === 'apertura') {
      // Carries neither amount nor detail, and is marked as delicate when the movement has no
      // `clase`.
      anotar({ hora, grupo: 'caja', texto: textoDeMovimiento(mov), delicado: !mov.clase });
    } else {
      anotar({
        hora,
        grupo: 'caja',
        texto: textoDeMovimiento(mov),
        monto,
        detalle,
        delicado: tipo === 'salida',
      });
    }
  }
  for (const { hora, total, lineas, fiado } of suyos(datos.ventas)) {
    // The credit part appears only above zero: with 50 on credit the detail ends in 'fió $50.00',
    // and with 0 or nothing just the product count remains.
    const detalle = juntar(
      contarCon(lineas.length, 'producto'),
      (fiado ?? 0) > 0 && `fió ${pesosSinComa(fiado ?? 0)}`,
    );
    anotar({ hora, grupo: 'ventas', texto: 'cobró un ticket', monto: total, detalle });
  }
  for (const devolucion of suyos(datos.devoluciones)) {
    const { hora, producto, dineroFuera } = devolucion;
    // Money that left the till comes first; if it is zero, the returned value is used when the
    // record has that field. With neither, the amount is null and the text speaks only of a
    // return.
    const monto = dineroFuera || ('valorDevuelto' in devolucion && devolucion.valorDevuelto) || null;
    const texto = monto ? 'devolvió dinero a un cliente' : 'hizo una devolución';
    const detalle = producto || ('nombre' in devolucion ? devolucion.nombre : '');
    anotar({ hora, grupo: 'ventas', texto, monto, detalle, delicado: true });
  }
  for (const { hora, monto, producto } of suyos(datos.cancelaciones)) {
    const texto = 'quitó un producto del ticket';
    anotar({ hora, grupo: 'ventas', texto, monto, detalle: producto, delicado: true });
  }
  for (const { hora, perdida, producto, motivo, deuda } of suyos(datos.mermas)) {
    // Perdonar una deuda ya se lee como un ajuste.
    if (deuda) continue;
    const detalle = juntar(producto, motivo);
    anotar({
      hora,
      grupo: 'inventario',
      texto: 'registró una merma',
      monto: perdida,
      detalle,
      delicado: true,
    });
  }
  for (const { fecha, quien, empleadoId, ventana, accion, renglones } of datos.historialCambios) {
    const hora = new Date(fecha);
    // These records name the author `quien`, so it is passed as `empleado`, the field that esDe is
    // given elsewhere.
    const suya = esDe({ empleado: quien, empleadoId }, persona);
    // Losses were already noted from `mermas`, so their inventory change would repeat them.
    if (!suya || ventana === 'Registrar merma' || !cabe(hora)) continue;
    const texto = ventana ? `usó «${ventana}»` : 'cambió el inventario';
    // The count is added only when there are several: 3 rows give '3 cambios', and a single one
    // adds nothing.
    const detalle = juntar(accion, renglones.length > 1 && `${renglones.length} cambios`);
    // A change with no window is not in the set either, so it also counts as delicate.
    anotar({ hora, grupo: 'inventario', texto, detalle, delicado: !VENTANAS_DE_MERCANCIA.has(ventana) });
  }
  for (const movimiento of datos.movimientos) {
    // The map also works as a filter: a type without a text gives undefined and is not logged.
    const texto = TEXTOS_DE_MOVIMIENTO_ADMIN.get(movimiento.tipo);
    const { fecha: hora, nombre, detalle } = movimiento;
    if (texto && cabe(hora) && esDe(movimiento, persona)) {
      anotar({ hora, grupo: 'admin', texto, detalle: juntar(nombre, detalle), delicado: true });
    }
  }
  // The sort is stable, so entries with the same time keep the order in which the loops added
  // them, such as a cut before a sale.
  return bitacora.sort((a, b) => b.hora.getTime() - a.hora.getTime());
}
