/*
 * Builds the cash drawer's state and actions: a turn opens with a fund, collects money movements
 * and ends in a cut. Derived values narrow sales, movements and returns to the current turn, and
 * their figures give the expected cash. The user's actions ask a rule function for a step, stop
 * when it is not ok, and otherwise write the result. The watchers started by `empezar` run beside
 * them and reconcile the turn with what other registers wrote.
 */
import { formatearPesos } from '../../base/formatos.ts';
import type { Corte, EstadoCaja, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Devolucion } from '../../base/tipos/devoluciones.ts';
import {
  avisoDeCierre,
  correoDeApertura,
  correosDelDueno,
  debeAvisarAlDueno,
  type TextoDeCorreo,
} from '../../reglas/caja/avisosDueno.ts';
import {
  armarApertura,
  armarCorte,
  corregirCorte,
  type DatosDeCierre,
  juntarArqueo,
  tieneElArqueo,
} from '../../reglas/caja/corte.ts';
import {
  armarAperturaDeCajon,
  armarMovimiento,
  armarSalida,
  avisoCajonCorto,
  type DatosDeMovimiento,
  fondosSuficientes,
} from '../../reglas/caja/movimientos.ts';
import {
  CAJA_CERRADA,
  cifrasDelTurno,
  delTurno,
  fondoSugerido,
  turnoQueSigue,
  turnosConocidos,
  ventasDelTurno as ventasDeLaCaja,
} from '../../reglas/caja/turno.ts';
import { estaRestaurando, restauracionEnCurso } from '../../reglas/respaldo/restauracion.ts';
import { alFrente } from '../documento/listas.ts';
import { consulta, derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { finDeTurno, inicioDeTurno } from '../nucleo/reloj.ts';
import { vigilar } from '../nucleo/vigilar.ts';

export type Caja = ReturnType<typeof crearCaja>;

/**
 * Shared by the repair of a lost turn and the watch over a second opening fund, so pieces that
 * arrive separately have time to meet before anything is written.
 */
const ESPERA_DEL_TURNO_MS = 3000;

/** El cajón: se abre con un fondo, guarda cada movimiento de dinero y se cierra con un corte. */
export function crearCaja(nucleo: Nucleo) {
  const { estaComputadora, cambiar, leer, toast, anunciar, rechazar, firma } = nucleo;
  const caja = () => leer('caja');

  // Turns known from the cuts and the current register. The turn filters below depend on it, and
  // `vigilarFondos` looks openings up in it by their start in milliseconds.
  const conocidos = derivar(() => [leer('cortes'), caja()], turnosConocidos);
  const ventasDelTurno = derivar(() => [nucleo.ventas(), caja(), conocidos()], ventasDeLaCaja);
  const movsDelTurno = derivar(() => [leer('movsCaja'), caja(), conocidos()], delTurno<MovimientoCaja>);
  const devolucionesDelTurno = derivar(
    () => [leer('devoluciones'), caja(), conocidos()],
    delTurno<Devolucion>,
  );
  // Grouped so that the figures and the end of the turn are worked out from the same three lists.
  const loDelTurno = derivar(
    () => [ventasDelTurno(), movsDelTurno(), devolucionesDelTurno()],
    (ventas, movimientos, devoluciones) => ({ ventas, movimientos, devoluciones }),
  );
  const resumenCaja = derivar(() => [caja().fondo, loDelTurno()], cifrasDelTurno);
  const esperado = () => resumenCaja().esperado;
  /** Ya llegó todo lo que suma el turno. Antes, lo que debería haber en el cajón es falso. */
  function turnoSumado(): boolean {
    // Without a start there is no turn to sum, so the answer is true. Otherwise the loaded range
    // must reach back to the start: a turn opened at 8:00 with data only from 9:00 gives false.
    // Movements and returns must also have finished arriving.
    const { desde } = caja();
    const faltan = nucleo.fuente.faltan();
    const alcance = nucleo.fuente.alcance();
    if (!desde) return true;
    return !(alcance && desde < alcance.desde) && !faltan.has('movsCaja') && !faltan.has('devoluciones');
  }
  // A function, not a constant, so each movement gets its own id, time and signature.
  const quienYCuando = () => ({
    id: estaComputadora.uid('mc'),
    ahora: estaComputadora.ahora(),
    quien: firma(),
  });

  /** Pone un movimiento ya revisado, con el turno en que se hizo. */
  function apuntar(revisado: MovimientoCaja): MovimientoCaja {
    // `sesion` goes after the spread so the turn open now wins over whatever the movement carried.
    // `vigilarFondos` relies on this to file another drawer's fund under the turn that survived.
    const movimiento = { ...revisado, sesion: caja().desde };
    cambiar('movsCaja', (lista) => alFrente(lista, movimiento));
    return movimiento;
  }

  // The movement is written before the drawer is pulsed, so the record does not wait on the
  // hardware.
  function apuntarYAbrirCajon(revisado: MovimientoCaja): MovimientoCaja {
    const movimiento = apuntar(revisado);
    estaComputadora.pulsoCajon(movimiento, toast);
    return movimiento;
  }

  // Common ending for entries and withdrawals. A failed step without a reason returns null
  // silently; with one, the reason is shown first.
  function registrar(paso: ReturnType<typeof armarMovimiento>): MovimientoCaja | null {
    if (!paso.ok) {
      if (paso.motivo) rechazar(paso.motivo);
      return null;
    }
    const movimiento = apuntarYAbrirCajon(paso.movimiento);
    anunciar(paso.aviso);
    return movimiento;
  }

  const movimientoCaja = ({ tipo, ...datos }: DatosDeMovimiento & { tipo: 'entrada' | 'salida' }) =>
    registrar(armarMovimiento(caja(), tipo, datos, quienYCuando()));

  // Unlike `movimientoCaja`, this hands the rule the expected cash as well as the register.
  const salidaDeCaja = (datos: DatosDeMovimiento) =>
    registrar(armarSalida(caja(), esperado(), datos, quienYCuando()));

  // Only records the opening: it ends in `apuntar`, not `apuntarYAbrirCajon`, so no pulse is sent
  // from here.
  function registrarAperturaCajon(motivo: 'corte' | null = null): MovimientoCaja | null {
    const paso = armarAperturaDeCajon(caja(), motivo === 'corte', quienYCuando());
    if (!paso.ok) {
      rechazar(paso.motivo);
      return null;
    }
    return apuntar(paso.movimiento);
  }

  // `carta` is a function so the text is composed only once the notice is known to be due.
  function avisarAlDueno(que: 'apertura' | 'cierre', carta: () => TextoDeCorreo): void {
    const { identidad, equipo } = nucleo.config();
    if (!debeAvisarAlDueno(que, { esDueno: nucleo.esDueno(), equipo })) return;
    const { asunto, cuerpo } = carta();
    for (const para of correosDelDueno(leer('accesos'), identidad.correo)) {
      // One message per address, with the subject cut to 200 characters and the body to 4900.
      estaComputadora.correo({ para, asunto: asunto.slice(0, 200), cuerpo: cuerpo.slice(0, 4900) });
    }
  }

  function abrirCaja(fondo?: Escrito<Pesos>): Date | null {
    const restauracion = restauracionEnCurso(leer('restauraciones'));
    if (restauracion) {
      rechazar(`${estaRestaurando(restauracion)} La caja se abre cuando termine.`);
      return null;
    }
    // The start comes from the clock and the existing cuts, not from the clock alone. Turns are
    // later matched by the exact milliseconds of this value.
    const inicio = inicioDeTurno(estaComputadora.ahora(), leer('cortes'));
    const paso = armarApertura(caja(), fondo, { ahora: inicio, quien: firma() });
    if (!paso.ok) {
      rechazar(paso.motivo);
      return null;
    }
    const { desde, fondo: monto, empleado } = paso.caja;
    cambiar('caja', () => paso.caja);
    anunciar(paso.aviso);
    estaComputadora.pulsoCajon({ tipo: 'fondo', monto }, toast);
    avisarAlDueno('apertura', () => {
      const { negocio } = nucleo.config().identidad;
      return correoDeApertura({ negocio, empleado: empleado ?? '', hora: desde, fondo: monto });
    });
    return desde;
  }

  // Closes the turn and returns its cut, or null if it was refused. It refuses while data is still
  // arriving, because the expected amount would be incomplete and the difference recorded in the
  // cut would be wrong.
  function cerrarCaja(contado: Escrito<Pesos>, opciones: Omit<DatosDeCierre, 'contado'> = {}) {
    const { desde } = caja();
    if (!turnoSumado()) {
      rechazar('Todavía están llegando las ventas de este turno. Espera un momento y vuelve a intentarlo.');
      return null;
    }
    // El corte de otra caja puede llegar un momento antes que su caja cerrada.
    const abierta = leer('cortes').some((c) => c.desde?.getTime() === desde?.getTime())
      ? CAJA_CERRADA
      : caja();
    // Taken before the register is replaced by `CAJA_CERRADA`; afterwards the derived values would
    // no longer describe this turn.
    const turno = { cifras: resumenCaja(), movimientos: movsDelTurno() };
    const ahora = estaComputadora.ahora();
    const hasta = finDeTurno(ahora, desde, loDelTurno());
    const paso = armarCorte(abierta, turno, { contado, ...opciones }, { ahora, hasta, quien: firma() });
    if (!paso.ok) {
      rechazar(paso.motivo);
      return null;
    }
    // The seal is what lets `juntarCortes` react when another register's cut for the same turn got
    // there first.
    nucleo.sellar('corte', paso.corte);
    cambiar('cortes', (lista) => alFrente(lista, paso.corte));
    cambiar('caja', () => CAJA_CERRADA);
    avisarAlDueno('cierre', () =>
      avisoDeCierre(nucleo.config().identidad.negocio, paso.corte, leer('cortes')),
    );
    anunciar('Corte cerrado');
    return paso.corte;
  }

  // An unknown id reaches the rule as undefined, and the rule decides. The corrected cut takes the
  // same place in the list.
  function corregirConteo(corteId: IdDe<'corte'>, contado: Escrito<Pesos>, motivo?: string): boolean {
    const corte = leer('cortes').find((c) => c.id === corteId);
    const paso = corregirCorte(corte, contado, motivo, { ahora: estaComputadora.ahora(), quien: firma() });
    if (!paso.ok) {
      rechazar(paso.motivo);
      return false;
    }
    cambiar('cortes', (lista) => lista.map((c) => (c.id === corteId ? paso.corte : c)));
    anunciar('Conteo corregido: queda el registro de los dos montos');
    return true;
  }

  /** Al restaurar una copia se va también el corte que no traía. */
  const seRestauroDespues = (cuando: Date) =>
    leer('movimientos').some((m) => m.tipo === 'restauracion' && m.fecha >= cuando);

  /** El turno se repone con todo recibido: la caja cerrada puede llegar un momento antes que su corte. */
  function cuidarTurno(): () => void {
    // `turno` is the last register state accepted as good; `dejar` cancels the pending repair, and
    // null means none is waiting.
    let turno = caja();
    let dejar: (() => void) | null = null;
    // Keeps the current register if it has not changed or if a restore happened after the
    // remembered turn began. Otherwise the rule picks between the remembered turn and the current
    // one.
    const elQueSigue = () =>
      caja() === turno || (turno.desde && seRestauroDespues(turno.desde))
        ? caja()
        : turnoQueSigue(turno, caja(), leer('cortes'));
    const revisar = () => {
      const sigue = elQueSigue();
      // `turno` advances only when the current register is the right one, so the lost turn stays
      // remembered during the wait. `??=` keeps a burst of changes from stacking timers.
      if (sigue === caja()) turno = sigue;
      else dejar ??= estaComputadora.despues(ESPERA_DEL_TURNO_MS, reponer);
    };
    // Clears `dejar` first so that `revisar` can schedule again. If data is not up to date,
    // nothing is written and another wait begins; the choice is recomputed here because the
    // missing cut may have arrived meanwhile.
    const reponer = () => {
      dejar = null;
      if (nucleo.fuente.alCorriente()) cambiar('caja', elQueSigue);
      revisar();
    };
    const dejarDeVer = nucleo.suscribir(revisar);
    return () => {
      dejarDeVer();
      dejar?.();
    };
  }

  /**
   * Dos cajas abrieron el turno sin verse: sigue uno, con su fondo, y en el otro cajón también había dinero. Queda en los
   * movimientos del turno, donde se busca lo que sobra al contar.
   */
  function vigilarFondos(): () => void {
    // Open turns seen here, keyed by start in milliseconds. One entry is normal; if the 8:00 turn
    // gives way to one opened at 8:05, there are two and the watcher has work.
    const vistos = new Map<number, EstadoCaja & { desde: Date }>();
    const recordar = () => {
      const { desde, abierta } = caja();
      if (abierta && desde) vistos.set(desde.getTime(), { ...caja(), desde });
    };
    recordar();
    const dejarDeVer = nucleo.suscribir(recordar);
    const dejarDeVigilar = vigilar(nucleo, {
      espera: ESPERA_DEL_TURNO_MS,
      falta: () => vistos.size > 1,
      revisar() {
        // What remains are openings that are neither the current turn nor known through a cut.
        const otros = [...vistos].filter(([cual]) => !conocidos().has(cual)).map(([, otro]) => otro);
        // Falta reponer el que sigue.
        if (otros.some((otro) => turnoQueSigue(otro, caja(), leer('cortes')) === otro)) return;
        // Emptied before reporting so each lost opening is handled once; `recordar` then puts the
        // current turn back.
        vistos.clear();
        recordar();
        for (const { desde, fondo, empleado, empleadoId } of otros) {
          // A zero fund leaves no extra money to explain, and a closed register has no turn to
          // file it under.
          if (fondo === 0 || !caja().abierta || seRestauroDespues(desde)) continue;
          const motivo = `Otra caja abrió con ${formatearPesos(fondo)}, que no cuentan. Si están en otro cajón, van a sobrar en el corte.`;
          rechazar(motivo);
          // Derived from the start time instead of `uid`, so the same opening always yields the
          // same id: 36 ms would give `mc_10`. The check below can then find a movement already
          // written for it.
          const id = `mc_${desde.getTime().toString(36)}`;
          const quien = { empleado: empleado ?? '', empleadoId: empleadoId ?? null };
          const paso = armarAperturaDeCajon(caja(), false, { id, ahora: desde, quien });
          if (paso.ok && !leer('movsCaja').some((m) => m.id === id))
            apuntar({ ...paso.movimiento, clase: 'otro_fondo', motivo });
        }
      },
    });
    return () => {
      dejarDeVer();
      dejarDeVigilar();
    };
  }

  /** Dos cajas cerraron el mismo turno sin verse: vale el corte que llegó primero, con los dos arqueos. */
  const juntarCortes = () =>
    nucleo.alPerderSello(['corte'], ({ escrituras }) => {
      for (const { campo, id, valor } of escrituras) {
        if (campo !== 'cortes' || !valor) continue;
        const otro = valor as unknown as Corte;
        // Skips a cut that already holds the other count, so receiving the same lost write twice
        // does not add it twice.
        const leFalta = (c: Corte) => c.id === id && !tieneElArqueo(c, otro);
        cambiar('cortes', (lista) => lista.map((c) => (leFalta(c) ? juntarArqueo(c, otro) : c)));
      }
    });

  // Until the turn is fully summed, `fondosSuficientes` answers true and `avisoCajonCorto` null,
  // so a partial expected amount neither blocks nor warns.
  return {
    apuntar,
    apuntarYAbrirCajon,
    esperado,
    empezar(): () => void {
      const dejar = [cuidarTurno(), vigilarFondos(), juntarCortes()];
      return () => {
        for (const parar of dejar) parar();
      };
    },
    valores: {
      caja,
      cortes: () => leer('cortes'),
      movsCaja: () => leer('movsCaja'),
      movsDelTurno,
      ventasDelTurno,
      devolucionesDelTurno,
      resumenCaja,
      turnoSumado,
      fondoSugerido: derivar(() => [leer('cortes'), nucleo.config().caja.fondoBase], fondoSugerido),
    },
    consultas: {
      fondosSuficientes: consulta(
        () => [turnoSumado(), esperado()],
        (monto: Pesos) => !turnoSumado() || fondosSuficientes(monto, esperado()),
      ),
      avisoCajonCorto: consulta(
        () => [caja().abierta, turnoSumado(), esperado()],
        (monto: Escrito<Pesos>) => (turnoSumado() ? avisoCajonCorto(monto, caja(), esperado()) : null),
      ),
    },
    acciones: {
      abrirCaja,
      cerrarCaja,
      corregirConteo,
      movimientoCaja,
      salidaDeCaja,
      registrarAperturaCajon,
    },
  };
}
