import { aCentavos, aPesos, leerNumero, pesosEscritos, redondearPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Rechazo } from '../../base/revision.ts';
import type { CifrasTurno, Corte, EstadoCaja, MovimientoCaja } from '../../base/tipos/caja.ts';
import type { Escrito, Pesos } from '../../base/tipos/comunes.ts';
import type { QuienYCuando } from './movimientos.ts';

const faltaDecir = (valor: unknown): boolean => valor == null || (typeof valor === 'string' && !valor.trim());

/** Abrir sin escribir el fondo es abrir con cero. */
export function armarApertura(
  caja: EstadoCaja,
  fondoEscrito: Escrito<Pesos>,
  { ahora, quien }: Omit<QuienYCuando, 'id'>,
): { ok: true; caja: EstadoCaja & { desde: Date }; aviso: string } | Rechazo<string> {
  if (caja.abierta)
    return { ok: false, motivo: 'Ya hay una caja abierta: haz su corte antes de abrir otra.' };
  const fondo = faltaDecir(fondoEscrito) ? 0 : pesosEscritos(fondoEscrito);
  if (fondo === null) return { ok: false, motivo: 'Escribe con cuánto abres la caja.' };
  return {
    ok: true,
    caja: { abierta: true, fondo, ...quien, desde: ahora },
    aviso: `Caja abierta con ${formatearPesos(fondo)} de fondo`,
  };
}

export interface DatosDeCierre {
  contado: Escrito<Pesos>;
  /** Lo que se deja en el cajón para el siguiente turno. */
  queda?: unknown;
  desglose?: Corte['desglose'];
  ciego?: boolean;
  motivo?: string | null;
}

/** El de un turno es siempre el mismo: dos cajas que lo cierran sin verse hacen un solo corte. */
export const idDeCorte = (turno: Date): string => `k_${turno.getTime().toString(36)}`;

export function armarCorte(
  caja: EstadoCaja,
  turno: { cifras: CifrasTurno; movimientos: MovimientoCaja[] },
  datos: DatosDeCierre,
  { ahora, hasta = ahora, quien }: Omit<QuienYCuando, 'id'> & { hasta?: Date },
): { ok: true; corte: Corte } | Rechazo<string> {
  if (!caja.abierta) return { ok: false, motivo: 'La caja ya está cerrada: no hay corte que hacer.' };
  const contado = pesosEscritos(datos.contado);
  if (contado === null) return { ok: false, motivo: 'Escribe cuánto contaste en el cajón.' };
  const dejado = leerNumero(datos.queda);
  const ciego = datos.ciego === true;
  const corte: Corte = {
    id: idDeCorte(caja.desde ?? ahora),
    empleado: caja.empleado,
    empleadoId: caja.empleadoId ?? null,
    cerroNombre: quien.empleado,
    cerroId: quien.empleadoId ?? null,
    desde: caja.desde,
    hasta,
    fondo: caja.fondo,
    ...turno.cifras,
    movimientos: turno.movimientos,
    contado,
    diferencia: diferenciaDe(contado, turno.cifras.esperado),
    desglose: datos.desglose ?? null,
    ciego,
    bloqueado: ciego,
    ...repartir(contado, dejado === null ? null : Math.max(0, redondearPesos(dejado))),
    conteos: [
      {
        monto: contado,
        // La de esta computadora, no la del fin del turno: dos cajas que cuentan lo mismo hacen dos arqueos.
        hora: ahora,
        ...quien,
        motivo: datos.motivo?.trim() || (ciego ? 'Conteo a ciegas al cerrar' : 'Conteo al cerrar'),
      },
    ],
  };
  return { ok: true, corte };
}

const diferenciaDe = (contado: Pesos, esperado: Pesos): Pesos =>
  aPesos(aCentavos(contado) - aCentavos(esperado));

/** De lo contado, lo que se quedó en el cajón y lo que se llevaron. */
function repartir(contado: Pesos, dejado: Pesos | null): Pick<Corte, 'queda' | 'retirado'> {
  const queda = dejado === null ? null : Math.min(contado, dejado);
  return { queda, retirado: queda === null ? 0 : diferenciaDe(contado, queda) };
}

const horasDe = ({ conteos }: Corte): number[] => conteos.map(({ hora }) => hora.getTime());

/**
 * Otra caja contó el mismo cajón sin saber que ya tenía su corte. Quedan escritos los dos arqueos. Si quien contó
 * primero sacó dinero, el otro solo contó lo que quedaba, y vale el primero. De un cajón completo vale el último: el
 * corte pudo corregirse antes de que este llegara. En uno a ciegas vale el que ya tenía, aunque la otra caja haya
 * corregido el suyo. En el cajón está lo que dejó quien cerró al final.
 */
export function juntarArqueo(corte: Corte, otro: Corte): Corte {
  const [suyas, otras] = [horasDe(corte), horasDe(otro)];
  const [primero, segundo] = Math.min(...otras) < Math.min(...suyas) ? [otro, corte] : [corte, otro];
  const seContoDespues = Math.max(...suyas) > Math.max(...otras);
  const ultimo = corte.bloqueado || otro.ciego || seContoDespues ? corte : otro;
  const vale = primero.retirado > 0 ? primero : ultimo;
  const alCerrar = vale.conteos[0]?.monto ?? vale.contado;
  const contado = vale.bloqueado ? alCerrar : vale.contado;
  return {
    ...corte,
    contado,
    diferencia: diferenciaDe(contado, corte.esperado),
    desglose: vale.desglose,
    ...repartir(alCerrar, segundo.queda ?? primero.queda),
    conteos: [...corte.conteos, ...otro.conteos],
  };
}

export const tieneElArqueo = ({ conteos }: Corte, { conteos: [otro] }: Corte): boolean =>
  conteos.some(({ monto, hora }) => monto === otro?.monto && hora.getTime() === otro.hora.getTime());

/** El corte con otro arqueo; los anteriores quedan escritos. */
export function corregirCorte(
  corte: Corte | null | undefined,
  contadoEscrito: unknown,
  motivo: string | null | undefined,
  { ahora, quien }: Omit<QuienYCuando, 'id'>,
): { ok: true; corte: Corte } | Rechazo<string> {
  const contado = pesosEscritos(contadoEscrito);
  if (!corte || contado === null) return { ok: false, motivo: 'Escribe cuánto había de verdad en el cajón.' };
  if (corte.bloqueado) {
    return { ok: false, motivo: 'Este corte se contó a ciegas y quedó cerrado: no se puede modificar.' };
  }
  const arqueo = { monto: contado, hora: ahora, ...quien, motivo: motivo?.trim() || 'Corrección del conteo' };
  return {
    ok: true,
    corte: {
      ...corte,
      contado,
      diferencia: diferenciaDe(contado, corte.esperado),
      conteos: [...corte.conteos, arqueo],
    },
  };
}
