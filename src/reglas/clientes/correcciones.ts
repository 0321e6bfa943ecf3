import { aCentavos, aPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Corte, EstadoCaja } from '../../base/tipos/caja.ts';
import type { AbonoCliente, Cliente, CorreccionCliente, MetodoAbono } from '../../base/tipos/clientes.ts';
import type { Centavos, Pesos } from '../../base/tipos/comunes.ts';
import { esDelTurno, turnosConocidos } from '../caja/turno.ts';
import { nombreCliente } from './ficha.ts';
import { NOMBRES_PERDON } from './libreta.datos.ts';
import { esCorreccion, esPerdon, type Instante, movimientosEntre, nombreDeMetodo } from './movimientos.ts';

/** Lo que se cambió en la libreta después de apuntado: abonos corregidos y deudas perdonadas. */

export interface EfectoCorreccion {
  /** Lo que entra al cajón, o sale si es negativo. */
  delta: Pesos;
  enTurno: boolean;
  corteCerrado: boolean;
}

interface AbonoCorregido {
  abono: Pick<AbonoCliente, 'fecha' | 'sesion'>;
  antes: Pesos;
  despues: Pesos;
  metodoAntes: MetodoAbono;
  metodo: MetodoAbono;
  caja: Pick<EstadoCaja, 'abierta' | 'desde'>;
  /** Dicen cuáles turnos ya cerraron. */
  cortes: readonly Pick<Corte, 'desde'>[];
}

/** Al cajón solo le importa el efectivo, y solo mientras siga abierto el turno en que entró. */
export function efectoCorreccionAbono(datos: AbonoCorregido): EfectoCorreccion {
  const { abono, antes, despues, metodoAntes, metodo, caja, cortes } = datos;
  const enEfectivo = (monto: Pesos, con: MetodoAbono) => (con === 'efectivo' ? aCentavos(monto) : 0);
  const deltaC: Centavos = enEfectivo(despues, metodo) - enEfectivo(antes, metodoAntes);
  if (deltaC === 0) return { delta: 0, enTurno: false, corteCerrado: false };
  const recibido = { hora: abono.fecha, sesion: abono.sesion };
  const enTurno = caja.abierta && esDelTurno(recibido, caja, turnosConocidos(cortes, caja));
  return { delta: aPesos(deltaC), enTurno, corteCerrado: !enTurno };
}

/**
 * Un abono no crece más que lo que se debe. Bajarlo o cambiarle la forma de pago se puede siempre: quien pagó lo
 * mismo en dos cajas tiene saldo a favor, y eso es justo lo que se corrige.
 */
export function problemaDeTope(deuda: Pesos, antesC: Centavos, despuesC: Centavos): string | null {
  const debeC: Centavos = Math.max(0, aCentavos(deuda));
  if (despuesC - antesC <= debeC) return null;
  const tope = formatearPesos(aPesos(antesC + debeC));
  return `Solo debe ${formatearPesos(aPesos(debeC))}: ese abono no puede pasar de ${tope}.`;
}

export interface FilaCorreccion {
  id: string;
  fecha: Date;
  cliente: string;
  quien: string;
  que: string;
  detalle: string;
  monto: Pesos;
  motivo: string;
}

export interface CorreccionesFiado {
  filas: FilaCorreccion[];
  /** Lo que la tienda perdió por perdonar deudas. */
  perdida: Pesos;
}

export function correccionesDeFiado(
  clientes: readonly Cliente[],
  desde: Instante,
  hasta: Instante,
): CorreccionesFiado {
  const filas: FilaCorreccion[] = [];
  let perdidaC: Centavos = 0;
  for (const cliente of clientes)
    for (const m of movimientosEntre(cliente.movimientos, desde, hasta)) {
      if (esPerdon(m) && m.perdon === 'absorbida') perdidaC += aCentavos(m.monto);
      const que = esPerdon(m) ? filaDePerdon(m) : esCorreccion(m) ? filaDeCorreccion(m) : null;
      if (que)
        filas.push({
          id: m.id,
          fecha: new Date(m.fecha),
          cliente: nombreCliente(cliente),
          quien: m.empleado ?? '',
          ...que,
        });
    }
  filas.sort((a, b) => b.fecha.getTime() - a.fecha.getTime());
  return { filas, perdida: aPesos(perdidaC) };
}

type LoQueFue = Pick<FilaCorreccion, 'que' | 'detalle' | 'monto' | 'motivo'>;

const filaDePerdon = ({ perdon, monto }: AbonoCliente): LoQueFue => ({
  que: NOMBRES_PERDON[perdon!] ?? NOMBRES_PERDON.absorbida,
  detalle: perdon === 'absorbida' ? 'Pérdida por omisión de deuda' : 'Entró al cajón sin pérdida',
  monto,
  motivo: '',
});

const filaDeCorreccion = (m: CorreccionCliente): LoQueFue => ({
  que: 'Abono corregido',
  detalle:
    `${formatearPesos(m.antes)} → ${formatearPesos(m.despues)}` +
    (m.metodo === m.metodoAntes
      ? ''
      : ` · de ${nombreDeMetodo(m.metodoAntes)} a ${nombreDeMetodo(m.metodo)}`),
  monto: m.delta,
  motivo: m.motivo ?? '',
});
