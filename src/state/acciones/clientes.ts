/*
 * Keeps the credit ledger: customers, their movements, and the credit tickets that must agree with
 * them. An action reads current state, lets a rule function accept or refuse, and on acceptance
 * writes the customer, then passes the touched tickets to ponerTocadas so sales and daily profit
 * move together. Cash effects go to caja, losses to existencias and audit entries to bitacora. In
 * the background, empezar starts the ticket matching, the trimming of heavy ledgers, the early
 * building of customer records and the notices for lost seals; the function it returns stops them.
 */
import { aCentavos, aPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { MovimientoCaja } from '../../base/tipos/caja.ts';
import type { AbonoCliente, Cliente, MetodoAbono } from '../../base/tipos/clientes.ts';
import type { Escrito, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import {
  abonoDeDevolucion,
  anotarMovimiento,
  diasSinPagar,
  revisarAbono,
  revisarCorreccionDeAbono,
  revisarPerdon,
  ultimoAbono,
} from '../../reglas/clientes/abonos.ts';
import { aligerarMovimientos } from '../../reglas/clientes/aligerar.ts';
import { clientesTocados, emparejarTickets, type Libreta } from '../../reglas/clientes/emparejar.ts';
import {
  armarCliente,
  cambiosDeCliente,
  type DatosCliente,
  nombreCliente,
} from '../../reglas/clientes/ficha.ts';
import { correccionesDe, esCargo } from '../../reglas/clientes/movimientos.ts';
import { loQueDeben } from '../../reglas/clientes/saldo.ts';
import {
  perdonarVentas,
  ponerGanancias,
  ponerVentas,
  repartirAbono,
  retirarAbono,
  saldarConDevolucion,
  type VentasTocadas,
} from '../../reglas/clientes/ventasFiadas.ts';
import { copiarCon } from '../aplazar.ts';
import { conDescansos, enSeguida } from '../conDescansos.ts';
import { alFrente } from '../documento/listas.ts';
import { derivar } from '../nucleo/derivar.ts';
import type { Nucleo } from '../nucleo/nucleo.ts';
import { vigilar } from '../nucleo/vigilar.ts';
import type { Bitacora } from './bitacora.ts';
import type { Caja } from './caja.ts';
import type { Existencias } from './existencias.ts';

export type Clientes = ReturnType<typeof crearClientes>;

interface Dominios {
  bitacora: Bitacora;
  caja: Caja;
  existencias: Existencias;
}

/**
 * Growth of the list, between two looks, from which records are built ahead of time.
 */
const MUCHOS_DE_GOLPE = 500;
/** Lo que se deja pasar entre ver que cambiaron las ventas y emparejar sus tickets fiados. */
const ESPERA_PARA_EMPAREJAR_MS = 5000;
/** A la nube no le cabe de golpe reescribir muchas libretas enteras. */
const LIBRETAS_POR_VEZ = 5;
const ESPERA_PARA_ALIGERAR_MS = 20_000;

const YA_SE_CORRIGIO = 'Otra caja ya corrigió ese abono: revisa cómo quedó.';
const YA_SE_PERDONO = 'En otra caja ya se había perdonado esa deuda: vale una sola vez.';

/** La libreta: a quién se le fía, cuánto debe y cómo lo va pagando. */
export function crearClientes(nucleo: Nucleo, { bitacora, caja, existencias }: Dominios) {
  const { estaComputadora, cambiar, leer, toast, anunciar, rechazar } = nucleo;

  const hoy = () => estaComputadora.ahora().toDateString();
  // Keyed by the customer object itself, so an edited customer, being a new object, misses the
  // cache, and entries for discarded objects can be collected. The day is stored too because
  // diasSinPagar changes with the date even when the customer doesn't.
  const conAtraso = new WeakMap<Cliente, { dia: string; ficha: ReturnType<typeof completar> }>();
  const completar = (cliente: Cliente, ahora: Date) =>
    copiarCon(cliente, {
      diasSinPagar: () => diasSinPagar(cliente, ahora),
      ultimoAbono: () => ultimoAbono(cliente, ahora),
    });
  // Returns the same object for the same customer and day, so changing one customer in a list of
  // thousands rebuilds one record.
  const fichaDe = (cliente: Cliente, dia: string) => {
    const previa = conAtraso.get(cliente);
    if (previa?.dia === dia) return previa.ficha;
    const ficha = completar(cliente, estaComputadora.ahora());
    conAtraso.set(cliente, { dia, ficha });
    return ficha;
  };
  // The day is an input as a string, which compares equal until the date changes; a Date object
  // would differ on each reading.
  const clientes = derivar(
    () => [nucleo.clientes(), hoy()],
    (lista, dia) => lista.map((cliente) => fichaDe(cliente, dia)),
  );

  /** Las de miles que llegan juntos se hacen con descansos, antes de que una pantalla las pida todas. */
  function adelantarFichas(): () => void {
    let lista: readonly Cliente[] = [];
    function* completarTodas(suyos: readonly Cliente[], dia: string) {
      for (const cliente of suyos) yield fichaDe(cliente, dia);
    }
    const revisar = () => {
      const previos = lista.length;
      lista = nucleo.clientes();
      // Measures growth, not size: going from 0 to 2000 customers starts the work, going from 2000
      // to 2001 doesn't.
      if (lista.length - previos < MUCHOS_DE_GOLPE) return;
      const suyos = lista;
      // Stops when a newer list replaces this one. What was built stays in conAtraso, and the rest
      // is built when clientes asks for it.
      enSeguida(() => conDescansos(completarTodas(suyos, hoy()), () => lista === suyos, enSeguida));
    };
    revisar();
    return nucleo.suscribir(revisar);
  }

  // Returns false so a caller can refuse and leave in one statement. A null reason leaves without
  // a message.
  function rechazo(motivo: string | null): false {
    if (motivo) rechazar(motivo);
    return false;
  }
  // Spread after a plan, so its id and date win over any the plan carries. Each call takes a new
  // id: the drawer entry and the ledger movement of one payment don't share theirs.
  const quienYCuando = (prefijo = 'h') => ({
    id: estaComputadora.uid(prefijo),
    fecha: estaComputadora.ahora(),
    ...nucleo.firma(),
  });

  /** Los tickets fiados y la ganancia de sus días siguen al dinero. */
  function ponerTocadas(tocadas: VentasTocadas): void {
    // Leaves both lists as they are when no ticket was touched, so nothing that watches them sees
    // a change.
    if (tocadas.ventas.size === 0) return;
    cambiar('ventas', (lista) => ponerVentas(lista, tocadas));
    cambiar('resumenes', (dias) => ponerGanancias(dias, tocadas));
  }

  /**
   * Dos computadoras que reciben abonos sin verse los aplican al mismo ticket. Lo arregla la que vendió al
   * último, y solo con todo entregado y recibido: si lo hicieran dos, quedaría hecho de más. Regresa hasta
   * dónde quedó revisado.
   */
  function acomodarTickets(revisado: Libreta): Libreta {
    const libreta = { clientes: leer('clientes'), ventas: leer('ventas') };
    const esta = estaComputadora.dispositivo(nucleo.fuente.tiendaId)?.id;
    // New sales go to the front, so the first one tells who sold last. With no sales, no device or
    // another device in front, revisado comes back unchanged and the differences stay pending for
    // a later pass.
    if (!esta || libreta.ventas[0]?.dispositivoId !== esta) return revisado;
    const tocados = clientesTocados(revisado, libreta);
    if (tocados.length > 0) ponerTocadas(emparejarTickets(tocados, libreta.ventas, estaComputadora.ahora()));
    // Read again after writing, so the changes just made here count as already reviewed.
    return { clientes: leer('clientes'), ventas: leer('ventas') };
  }

  function vigilarTickets(): () => void {
    let revisado: Libreta = { clientes: [], ventas: [] };
    return vigilar(nucleo, {
      espera: ESPERA_PARA_EMPAREJAR_MS,
      // Compares by reference: a list replaced by a new array counts as changed, without going
      // through its contents.
      falta: () => leer('ventas') !== revisado.ventas || leer('clientes') !== revisado.clientes,
      revisar() {
        revisado = acomodarTickets(revisado);
      },
    });
  }

  // The new customer goes to the front of the list. Null means the rule refused and the reason was
  // already shown, so callers needn't show another.
  function altaCliente(datos: DatosCliente): Cliente | null {
    const libreta = {
      clientes: leer('clientes'),
      limiteDefault: nucleo.config().fiado.limiteDefault,
      restauracion: leer('restauraciones')[0]?.id,
    };
    const revision = armarCliente(estaComputadora.uid('c'), datos, libreta);
    if (!revision.ok) {
      rechazo(revision.motivo);
      return null;
    }
    cambiar('clientes', (lista) => alFrente(lista, revision.plan));
    toast(`${revision.plan.nombre} agregado a la libreta`);
    return revision.plan;
  }

  function editarCliente(id: IdDe<'cliente'>, datos: DatosCliente): Cliente | null {
    const cliente = leer('clientes').find((c) => c.id === id);
    if (!cliente || !datos) return null;
    const quienEdita = { clientes: leer('clientes'), puedeLimite: nucleo.puede('limiteFiado') };
    const revision = cambiosDeCliente(cliente, datos, quienEdita);
    if (!revision.ok) {
      rechazo(revision.motivo);
      return null;
    }
    const { cambios, aviso } = revision.plan;
    // A notice is not a refusal: it is shown and the accepted changes are still saved.
    if (aviso) rechazar(aviso);
    // Applies just the changed fields to the customer as it is at that moment, instead of writing
    // back the copy read above.
    nucleo.cambiarCliente(id, (c) => ({ ...c, ...cambios }));
    return { ...cliente, ...cambios };
  }

  // Records a payment: the rules check it first, then the drawer, the customer's movements and the
  // tickets are written. A refusal returns false before any of them changes.
  function abonar(
    clienteId: IdDe<'cliente'>,
    monto: Escrito<Pesos>,
    { metodo = 'efectivo' as MetodoAbono } = {},
  ): boolean {
    const cliente = leer('clientes').find((c) => c.id === clienteId);
    const revision = revisarAbono({ cliente, monto, metodo, cajaAbierta: leer('caja').abierta });
    if (!revision.ok || !cliente) return rechazo(revision.ok ? null : revision.motivo);
    const abono: AbonoCliente = { ...revision.plan, ...quienYCuando(), sesion: leer('caja').desde };
    // Payments by other methods don't enter the drawer, so they leave no cash entry.
    if (metodo === 'efectivo') {
      const { fecha: hora, ...firma } = quienYCuando('mc');
      caja.apuntarYAbrirCajon({
        ...firma,
        hora,
        tipo: 'abono',
        monto: abono.monto,
        motivo: `Abono de ${nombreCliente(cliente)}`,
      });
    }
    nucleo.cambiarCliente(clienteId, (c) => anotarMovimiento(c, abono));
    // Uses the amount and date of the recorded movement, so the tickets and the ledger describe
    // the same payment.
    ponerTocadas(repartirAbono(leer('ventas'), clienteId, abono.monto, abono.fecha));
    anunciar('Abono registrado');
    return true;
  }

  // Adds a correction movement and leaves the original payment in place. Delta is the new amount
  // minus the old one: 100 corrected to 30 gives -70, so 70 goes back to being owed and, if the
  // payment belongs to the open shift, 70 leaves the drawer.
  function corregirAbono(
    clienteId: IdDe<'cliente'>,
    movimientoId: IdDe<'movimiento'>,
    { monto, metodo, motivo }: { monto: Escrito<Pesos>; metodo?: MetodoAbono; motivo: string },
  ): boolean {
    const cliente = leer('clientes').find((c) => c.id === clienteId);
    const puede = nucleo.puede('corregirFiado');
    const datos = {
      ...{ puede, cliente, movimientoId, monto, metodo, motivo },
      ...{ caja: leer('caja'), cortes: leer('cortes') },
    };
    const revision = revisarCorreccionDeAbono(datos);
    if (!revision.ok || !cliente) return rechazo(revision.ok ? null : revision.motivo);
    const { movimiento, efecto } = revision.plan;
    if (efecto.delta !== 0 && efecto.enTurno) anotarCorreccionEnCaja(cliente, efecto.delta);

    // The seal carries the previous correction, or undefined for the first. Two registers starting
    // from the same state therefore ask for the same seal, while a later correction asks for a
    // different one. It must be looked up before the new correction is added.
    const [anterior] = correccionesDe(movimientoId, cliente.movimientos);
    nucleo.sellar('abono', { id: movimientoId, corregidoEn: anterior?.id });
    const correccion = { ...movimiento, ...quienYCuando() };
    nucleo.cambiarCliente(clienteId, (c) => anotarMovimiento(c, correccion));
    const { delta, antes, despues, fecha } = correccion;
    if (delta > 0) ponerTocadas(repartirAbono(leer('ventas'), clienteId, delta, fecha));
    else void quitarAbono(cliente, -delta, fecha);
    bitacora.acciones.registrarMovimiento({
      tipo: 'correccion_abono',
      nombre: cliente.nombre,
      monto: delta,
      detalle: `${formatearPesos(antes)} → ${formatearPesos(despues)}: ${correccion.motivo}`,
    });
    anunciar('Abono corregido. Queda en Reportes.');
    return true;
  }

  /** Un ticket viejo deja de estar cargado cuando se termina de pagar: para volver a deberlo hay que traerlo. */
  async function quitarAbono({ id, movimientos }: Cliente, monto: Pesos, fecha: Date): Promise<void> {
    let falta = monto;
    const quitar = () => {
      const tocadas = retirarAbono(leer('ventas'), id, falta, fecha);
      ponerTocadas(tocadas);
      // Subtracts in cents, because decimal fractions would leave tiny remainders and falta might
      // never reach zero. If 30 of 70 was applied, 40 is left for the next try.
      falta = aPesos(aCentavos(falta) - aCentavos(tocadas.aplicado));
    };
    quitar();
    // With no reach given, the date is compared with itself, which is false: nothing counts as
    // unloaded and the source is not asked for more.
    const sinCargar = (desde: Date) => desde < (nucleo.fuente.alcance()?.desde ?? desde);
    for (const cargo of movimientos.filter(esCargo)) {
      if (falta <= 0) return;
      // One extension can bring several tickets, so charges it already covered are skipped here
      // without another request.
      if (!sinCargar(cargo.fecha)) continue;
      await nucleo.fuente.ampliar(cargo.fecha);
      quitar();
      // Sin internet no vendrá ninguno más.
      if (sinCargar(cargo.fecha)) return;
    }
  }

  // The sign of delta becomes the type and the amount stays positive: -50 is written as a salida
  // of 50. The caller has already ruled out a delta of 0.
  function anotarCorreccionEnCaja(cliente: Cliente, delta: Pesos): void {
    const { fecha: hora, ...firma } = quienYCuando('mc');
    const movimiento: MovimientoCaja = {
      ...firma,
      hora,
      tipo: delta > 0 ? 'entrada' : 'salida',
      monto: Math.abs(delta),
      total: Math.abs(delta),
      externo: 0,
      fuente: null,
      clase: 'correccion_abono',
      origen: null,
      motivo: `Corrección del abono de ${nombreCliente(cliente)}`,
    };
    caja.apuntar(movimiento);
  }

  // Settles a debt in one of two ways. With 'poner' money enters the drawer and the tickets are
  // paid like any payment; with 'absorber' the tickets are forgiven and the amount is recorded as
  // a loss.
  function perdonarDeuda(clienteId: IdDe<'cliente'>, { modo }: { modo: 'absorber' | 'poner' }): boolean {
    const cliente = leer('clientes').find((c) => c.id === clienteId);
    const revision = revisarPerdon({ puede: nucleo.puede('corregirFiado'), cliente, modo });
    if (!revision.ok || !cliente) return rechazo(revision.ok ? null : revision.motivo);
    const { monto } = revision.plan;
    const motivo = `Deuda de ${nombreCliente(cliente)} pagada por el dueño`;
    // Goes before the other writes because the drawer can refuse the entry, and the debt must then
    // stay as it was.
    if (modo === 'poner' && !caja.acciones.movimientoCaja({ tipo: 'entrada', monto, motivo })) return false;

    nucleo.sellar('perdon', cliente);
    const perdon = { ...revision.plan, ...quienYCuando() };
    // Clears pagaEl in the same write that records the forgiveness, so the customer isn't seen
    // with one and not the other.
    nucleo.cambiarCliente(clienteId, (c) => ({ ...anotarMovimiento(c, perdon), pagaEl: null }));
    if (modo === 'poner') ponerTocadas(repartirAbono(leer('ventas'), clienteId, monto, perdon.fecha));
    else {
      ponerTocadas(perdonarVentas(leer('ventas'), clienteId, monto, perdon.fecha));
      existencias.registrarPerdida({
        producto: `Deuda perdonada: ${nombreCliente(cliente)}`,
        motivo: 'Omisión de deuda',
        perdida: monto,
        deuda: true,
      });
    }
    bitacora.acciones.registrarMovimiento({
      tipo: 'perdon',
      nombre: cliente.nombre,
      monto: modo === 'poner' ? monto : -monto,
      detalle: modo === 'poner' ? 'Deuda pagada por el dueño' : 'Pérdida por omisión de deuda',
    });
    if (modo === 'poner') anunciar(`Deuda de ${cliente.nombre} saldada con tu dinero`);
    else anunciar(`Deuda de ${cliente.nombre} perdonada: ${formatearPesos(monto)} de pérdida`, 'bad');
    return true;
  }

  /** Una devolución paga parte del ticket fiado de donde salió el producto. */
  function abonoPorDevolucion(clienteId: IdDe<'cliente'>, ventaId: IdDe<'venta'>, monto: Pesos): void {
    const venta = leer('ventas').find((v) => v.id === ventaId);
    const cliente = leer('clientes').find((c) => c.id === clienteId);
    if (!venta || monto <= 0) return;
    const firma = { id: estaComputadora.uid('h'), fecha: estaComputadora.ahora() };
    const tocadas = saldarConDevolucion(venta, monto, firma.fecha);
    // The ledger goes down by what the ticket could absorb, not by the full refund, so both drop
    // by the same amount. A missing customer doesn't stop the ticket from being updated.
    const abono = cliente && abonoDeDevolucion(cliente, tocadas.aplicado);
    if (abono) nucleo.cambiarCliente(clienteId, (c) => anotarMovimiento(c, { ...abono, ...firma }));
    ponerTocadas(tocadas);
  }

  /**
   * Con la caja cerrada y sin prisa: la libreta de un cliente muy viejo dejaría de caber en la nube. Se escribe entera,
   * así que no puede faltarle nada de lo que apuntó otra computadora. Leerlas todas detendría la página: se buscan con
   * descansos, y la que pesa se aligera como esté al final.
   */
  async function aligerarLibretas(): Promise<void> {
    // Checked before the search, during its pauses and once more before writing, since the drawer
    // may open or the data fall behind in between.
    const sePuede = () => !leer('caja').abierta && nucleo.fuente.alCorriente();
    const ahora = estaComputadora.ahora();
    function* buscarPesadas() {
      // Collects ids and not customers, because a customer found here may have been replaced by
      // the time of the write.
      const pesadas = new Set<string>();
      for (const cliente of leer('clientes')) {
        if (aligerarMovimientos(cliente, ahora)) pesadas.add(cliente.id);
        if (pesadas.size === LIBRETAS_POR_VEZ) break;
        // Gives conDescansos a place to pause after a customer. The break above ends the search at
        // five heavy ledgers without going through the rest.
        yield;
      }
      return pesadas;
    }
    const pesadas = sePuede() && (await conDescansos(buscarPesadas(), sePuede));
    if (!pesadas || pesadas.size === 0 || !sePuede()) return;
    // Trims again from the current customer, so a movement added during the search is kept. If it
    // no longer needs trimming, it stays as it is.
    cambiar('clientes', (lista) =>
      lista.map((c) => (pesadas.has(c.id) ? (aligerarMovimientos(c, ahora) ?? c) : c)),
    );
  }

  return {
    abonoPorDevolucion,
    empezar(): () => void {
      const dejarDeAligerar = estaComputadora.despues(ESPERA_PARA_ALIGERAR_MS, aligerarLibretas);
      const dejarDeVigilar = vigilarTickets();
      const dejarDeAdelantar = adelantarFichas();
      // The same listener serves both kinds of seal, and the start of its name picks the message.
      const dejarSellos = nucleo.alPerderSello(['abono', 'perdon'], ({ sello }) =>
        rechazar(sello.startsWith('abono') ? YA_SE_CORRIGIO : YA_SE_PERDONO),
      );
      return () => {
        dejarSellos();
        dejarDeAdelantar();
        dejarDeAligerar();
        dejarDeVigilar();
      };
    },
    valores: {
      clientes,
      dineroEnEspera: derivar(() => [nucleo.clientes()], loQueDeben),
    },
    acciones: { altaCliente, editarCliente, abonar, corregirAbono, perdonarDeuda },
  };
}
