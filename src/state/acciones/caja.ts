import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import {
  avisoDeCierre,
  correoDeApertura,
  correosDelDueno,
  debeAvisarAlDueno,
  type TextoDeCorreo,
} from '../../reglas/caja/avisosDueno.ts';
import { armarApertura, armarCorte, corregirCorte, type DatosDeCierre } from '../../reglas/caja/corte.ts';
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
  ventasDelTurno as ventasDeLaCaja,
} from '../../reglas/caja/turno.ts';
import { alFrente } from '../repositorio/listas.ts';
import { consulta, derivar } from '../tienda/derivar.ts';
import type { Nucleo } from '../tienda/nucleo.ts';
import { finDelTurno } from '../tienda/reloj.ts';

export type Caja = ReturnType<typeof crearCaja>;

const ESPERA_DEL_TURNO_MS = 3000;

/** El cajón: se abre con un fondo, guarda cada movimiento de dinero y se cierra con un corte. */
export function crearCaja(nucleo: Nucleo) {
  const { medio, cambiar, leer, toast, rechazar, firma } = nucleo;
  const caja = () => leer('caja');

  const ventasDelTurno = derivar(() => [nucleo.ventas(), caja()], ventasDeLaCaja);
  const movsDelTurno = derivar(() => [leer('movsCaja'), caja()], delTurno<MovimientoCaja>);
  const devolucionesDelTurno = derivar(
    () => [leer('devoluciones'), caja()],
    (lista, abierta) => delTurno(lista, abierta),
  );
  const resumenCaja = derivar(
    () => [caja().fondo, ventasDelTurno(), movsDelTurno(), devolucionesDelTurno()],
    (fondo, ventas, movimientos, devoluciones) =>
      cifrasDelTurno(fondo, { ventas, movimientos, devoluciones }),
  );
  const esperado = () => resumenCaja().esperado;
  const sello = (prefijo: string) => ({ id: medio.uid(prefijo), ahora: medio.ahora(), quien: firma() });

  /** Pone un movimiento ya revisado y abre el cajón. */
  function anotar(movimiento: MovimientoCaja): MovimientoCaja {
    cambiar('movsCaja', (lista) => alFrente(lista, movimiento));
    medio.pulsoCajon(movimiento, toast);
    return movimiento;
  }

  function registrar(paso: ReturnType<typeof armarMovimiento>): MovimientoCaja | null {
    if (!paso.ok) {
      if (paso.motivo) rechazar(paso.motivo);
      return null;
    }
    anotar(paso.movimiento);
    toast(paso.aviso);
    return paso.movimiento;
  }

  const movimientoCaja = ({ tipo, ...datos }: DatosDeMovimiento & { tipo: 'entrada' | 'salida' }) =>
    registrar(armarMovimiento(caja(), tipo, datos, sello('mc')));

  const salidaDeCaja = (datos: DatosDeMovimiento) =>
    registrar(armarSalida(caja(), esperado(), datos, sello('mc')));

  function registrarAperturaCajon(motivo: 'corte' | null = null): MovimientoCaja | null {
    const paso = armarAperturaDeCajon(caja(), motivo === 'corte', sello('mc'));
    if (!paso.ok) {
      rechazar(paso.motivo ?? '');
      return null;
    }
    cambiar('movsCaja', (lista) => alFrente(lista, paso.movimiento));
    return paso.movimiento;
  }

  function avisarAlDueno(que: 'apertura' | 'cierre', carta: () => TextoDeCorreo): void {
    const { identidad, equipo } = nucleo.config();
    if (!debeAvisarAlDueno(que, { esDueno: nucleo.esDueno(), equipo })) return;
    const { asunto, cuerpo } = carta();
    for (const para of correosDelDueno(leer('accesos'), identidad.correo)) {
      medio.correo({ para, asunto: asunto.slice(0, 200), cuerpo: cuerpo.slice(0, 4900) });
    }
  }

  function abrirCaja(fondo?: unknown): Date | null {
    const paso = armarApertura(caja(), fondo, { ahora: medio.ahora(), quien: firma() });
    if (!paso.ok) {
      rechazar(paso.motivo ?? '');
      return null;
    }
    const { desde, fondo: monto, empleado } = paso.caja;
    cambiar('caja', () => paso.caja);
    toast(paso.aviso);
    medio.pulsoCajon({ tipo: 'fondo', monto }, toast);
    avisarAlDueno('apertura', () => {
      const { negocio } = nucleo.config().identidad;
      return correoDeApertura({ negocio, empleado: empleado ?? '', hora: desde, fondo: monto });
    });
    return desde;
  }

  function cerrarCaja(contado: unknown, opciones: Omit<DatosDeCierre, 'contado'> = {}) {
    const turno = { cifras: resumenCaja(), movimientos: movsDelTurno() };
    const hasta = finDelTurno(medio.ahora(), ventasDelTurno(), turno.movimientos, devolucionesDelTurno());
    const paso = armarCorte(caja(), turno, { contado, ...opciones }, { ...sello('k'), ahora: hasta });
    if (!paso.ok) {
      rechazar(paso.motivo ?? '');
      return null;
    }
    cambiar('cortes', (lista) => alFrente(lista, paso.corte));
    cambiar('caja', () => CAJA_CERRADA);
    avisarAlDueno('cierre', () =>
      avisoDeCierre(nucleo.config().identidad.negocio, paso.corte, leer('cortes')),
    );
    toast('Corte cerrado');
    return paso.corte;
  }

  function corregirConteo(corteId: string, contado: unknown, motivo?: string): void {
    const corte = leer('cortes').find((c) => c.id === corteId);
    const paso = corregirCorte(corte, contado, motivo, { ahora: medio.ahora(), quien: firma() });
    if (!paso.ok) {
      rechazar(paso.motivo ?? '');
      return;
    }
    cambiar('cortes', (lista) => lista.map((c) => (c.id === corteId ? paso.corte : c)));
    toast('Conteo corregido: queda el registro de los dos montos');
  }

  /** El turno se repone con todo recibido: la caja cerrada puede llegar un momento antes que su corte. */
  function cuidarTurno(): () => void {
    let turno = caja();
    let dejar: (() => void) | null = null;
    // Al restaurar una copia se va también el corte que no traía.
    const seRestauro = () =>
      leer('movimientos').some((m) => m.tipo === 'restauracion' && turno.desde && m.fecha >= turno.desde);
    const elQueSigue = () =>
      caja() === turno || seRestauro() ? caja() : turnoQueSigue(turno, caja(), leer('cortes'));
    const revisar = () => {
      const sigue = elQueSigue();
      if (sigue === caja()) turno = sigue;
      else dejar ??= medio.despues(ESPERA_DEL_TURNO_MS, reponer);
    };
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

  return {
    anotar,
    esperado,
    empezar: cuidarTurno,
    valores: {
      caja,
      cortes: () => leer('cortes'),
      movsCaja: () => leer('movsCaja'),
      movsDelTurno,
      ventasDelTurno,
      devolucionesDelTurno,
      resumenCaja,
      fondoSugerido: derivar(() => [leer('cortes'), nucleo.config().caja.fondoBase], fondoSugerido),
    },
    consultas: {
      fondosSuficientes: consulta(
        () => [esperado()],
        (monto: Pesos) => fondosSuficientes(monto, esperado()),
      ),
      avisoCajonCorto: consulta(
        () => [caja().abierta, esperado()],
        (monto: unknown) => avisoCajonCorto(monto, caja(), esperado()),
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
