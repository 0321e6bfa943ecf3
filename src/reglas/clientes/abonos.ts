import { aCentavos, aPesos, leerNumero, pesosEscritos } from '../../base/dinero.ts';
import { diasEntre } from '../../base/fechas.ts';
import { haceCuantosDias } from '../../base/formatos.ts';
import { type Revision, rechazo } from '../../base/revision.ts';
import type { Corte, EstadoCaja } from '../../base/tipos/caja.ts';
import type {
  AbonoCliente,
  Cliente,
  CorreccionCliente,
  MetodoAbono,
  MovimientoCliente,
} from '../../base/tipos/clientes.ts';
import type { Centavos, Escrito, Firma, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { type EfectoCorreccion, efectoCorreccionAbono, problemaDeTope } from './correcciones.ts';
import { METODOS_ABONO } from './libreta.datos.ts';
import { abonoVigente, esAbono, esCargo, ultimoAbonoValido } from './movimientos.ts';

/**
 * Abonar, corregir y perdonar: lo que se revisa antes y el movimiento que queda en la libreta.
 * A cada movimiento quien lo escribe le pone id, fecha y firma.
 */

type SinFirmar<M extends MovimientoCliente> = Omit<M, 'id' | 'fecha' | keyof Firma>;

const esMetodo = (metodo: unknown): metodo is MetodoAbono => METODOS_ABONO.includes(metodo as MetodoAbono);

/** El movimiento queda al frente y la deuda es el saldo que dejó. */
export const anotarMovimiento = <C extends Cliente>(cliente: C, movimiento: MovimientoCliente): C => ({
  ...cliente,
  deuda: movimiento.saldo,
  movimientos: [movimiento, ...cliente.movimientos],
});

interface AbonoPorRevisar {
  cliente: Cliente | undefined;
  monto: Escrito<Pesos>;
  metodo: unknown;
  cajaAbierta: boolean;
}

/** Nadie abona más de lo que debe: lo que sobra no se apunta. */
export function revisarAbono({
  cliente,
  monto,
  metodo,
  cajaAbierta,
}: AbonoPorRevisar): Revision<SinFirmar<AbonoCliente>> {
  if (!esMetodo(metodo)) return rechazo('Esa forma de pago no existe: no se registró el abono.');
  if (metodo === 'efectivo' && !cajaAbierta)
    return rechazo('Abre la caja para recibir abonos: ese dinero entra al cajón.');
  if (!cliente) return rechazo('No encontré a ese cliente en la libreta: no se registró el abono.');
  const deudaC = aCentavos(cliente.deuda);
  const montoC: Centavos = Math.min(aCentavos(pesosEscritos(monto)), deudaC);
  if (montoC <= 0)
    return rechazo(
      deudaC > 0 ? 'Escribe cuánto abonó: tiene que ser mayor que cero.' : `${cliente.nombre} no debe nada.`,
    );
  const saldo = aPesos(deudaC - montoC);
  return {
    ok: true,
    plan: {
      tipo: 'abono',
      monto: aPesos(montoC),
      saldo,
      lineas: null,
      detalle: saldo === 0 ? 'Cuenta saldada' : 'Abono a cuenta',
      metodo,
    },
  };
}

/**
 * Lo que una devolución le baja a la deuda: todo lo que pagó de su ticket. Lo que otra caja le fió puede verse
 * antes en el ticket que en la deuda, y entonces queda un momento a favor.
 */
export function abonoDeDevolucion(
  { deuda }: Pick<Cliente, 'deuda'>,
  monto: Pesos,
): SinFirmar<AbonoCliente> | null {
  const montoC = aCentavos(monto);
  if (montoC <= 0) return null;
  return {
    tipo: 'abono',
    monto: aPesos(montoC),
    saldo: aPesos(aCentavos(deuda) - montoC),
    lineas: null,
    detalle: 'Devolución',
    deDevolucion: true,
  };
}

interface CorreccionPorRevisar {
  /** Tiene el permiso "corregirFiado". */
  puede: boolean;
  cliente: Cliente | undefined;
  movimientoId: IdDe<'movimiento'>;
  monto: Escrito<Pesos>;
  /** Sin método se queda el que tenía. */
  metodo?: unknown;
  motivo: unknown;
  caja: Pick<EstadoCaja, 'abierta' | 'desde'>;
  cortes: readonly Pick<Corte, 'desde'>[];
}

export interface PlanCorreccion {
  movimiento: SinFirmar<CorreccionCliente>;
  /** Solo mueve el cajón cuando es `enTurno`. */
  efecto: EfectoCorreccion;
}

const LARGO_MOTIVO = 200;

export function revisarCorreccionDeAbono(datos: CorreccionPorRevisar): Revision<PlanCorreccion> {
  const { puede, cliente, movimientoId, caja, cortes } = datos;
  if (!puede) return rechazo('Corregir un abono lo hace el dueño o quien tenga ese permiso.');
  const abono = cliente?.movimientos.find((m) => m.id === movimientoId);
  if (!cliente || !abono || !esAbono(abono)) return rechazo('No encontré ese abono en la libreta.');
  const despuesLeido = leerNumero(datos.monto);
  if (despuesLeido === null || despuesLeido < 0)
    return rechazo('Escribe cuánto abonó de verdad. Si no abonó nada, escribe 0.');
  const vigente = abonoVigente(abono, cliente.movimientos);
  const metodo = datos.metodo ?? vigente.metodo;
  if (!esMetodo(metodo)) return rechazo('Esa forma de pago no existe: no se corrigió el abono.');
  const motivo = typeof datos.motivo === 'string' ? datos.motivo.trim().slice(0, LARGO_MOTIVO) : '';
  if (!motivo) return rechazo('Escribe por qué se corrige: queda en el reporte.');

  const [antesC, despuesC, deudaC] = [vigente.monto, despuesLeido, cliente.deuda].map(aCentavos) as [
    number,
    number,
    number,
  ];
  const deltaC: Centavos = despuesC - antesC;
  if (deltaC === 0 && metodo === vigente.metodo) return rechazo('Es lo mismo que ya estaba apuntado.');
  const noCabe = problemaDeTope(cliente.deuda, antesC, despuesC);
  if (noCabe) return rechazo(noCabe);

  const cambio = {
    antes: aPesos(antesC),
    despues: aPesos(despuesC),
    metodoAntes: vigente.metodo,
    metodo,
  };
  const efecto = efectoCorreccionAbono({
    abono,
    ...cambio,
    caja,
    cortes,
  });
  const plan: PlanCorreccion = {
    efecto,
    movimiento: {
      tipo: 'correccion',
      corrige: abono.id,
      monto: aPesos(Math.abs(deltaC)),
      delta: aPesos(deltaC),
      ...cambio,
      saldo: aPesos(deudaC - deltaC),
      motivo,
      detalle: motivo,
      corteCerrado: efecto.corteCerrado,
      lineas: null,
    },
  };
  return { ok: true, plan };
}

interface PerdonPorRevisar {
  puede: boolean;
  cliente: Cliente | undefined;
  modo: unknown;
}

/** "poner": el dueño la paga con su dinero. "absorber": la tienda la pierde. */
export function revisarPerdon({ puede, cliente, modo }: PerdonPorRevisar): Revision<SinFirmar<AbonoCliente>> {
  if (!puede) return rechazo('Perdonar una deuda lo hace el dueño o quien tenga ese permiso.');
  if (modo !== 'absorber' && modo !== 'poner') return rechazo('Elige cómo queda esa deuda.');
  if (!cliente) return rechazo('No encontré a ese cliente en la libreta.');
  if (aCentavos(cliente.deuda) <= 0) return rechazo(`${cliente.nombre} no debe nada.`);
  const loPagaElDueno = modo === 'poner';
  return {
    ok: true,
    plan: {
      tipo: 'abono',
      monto: cliente.deuda,
      saldo: 0,
      lineas: null,
      detalle: loPagaElDueno ? 'La pagó el dueño' : 'Pérdida por omisión de deuda',
      perdon: loPagaElDueno ? 'dueno' : 'absorbida',
    },
  };
}

/** Días desde su último abono o, si después no debía nada, desde lo primero que se volvió a llevar. */
export function diasSinPagar(
  { deuda, movimientos }: Pick<Cliente, 'deuda' | 'movimientos'>,
  ahora: Date,
): number {
  let desde: MovimientoCliente | null = null;
  // De lo que debe hoy hacia atrás: el saldo de cada movimiento no sabe de lo que se corrigió después.
  let debiaC = aCentavos(deuda);
  for (const m of movimientos) {
    if (debiaC <= 0) break;
    if (esCargo(m)) {
      desde = m;
      debiaC -= aCentavos(m.monto);
    } else if (m.tipo === 'abono') {
      if (m.deDevolucion || m.perdon) debiaC += aCentavos(m.monto);
      else if (abonoVigente(m, movimientos).monto > 0) {
        desde = m;
        break;
      }
    }
  }
  return desde ? Math.max(0, diasEntre(desde.fecha, ahora)) : 0;
}

export function ultimoAbono({ movimientos }: Pick<Cliente, 'movimientos'>, ahora: Date): string {
  const abono = ultimoAbonoValido(movimientos);
  return abono ? haceCuantosDias(abono.fecha, ahora) : 'todavía no abona';
}
