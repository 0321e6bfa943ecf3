/*
 * Random actions on customer debts, the cash drawer, expenses, income and settings, each with a
 * weight and a function. An action draws its inputs from azar, calls the store t and, where money
 * or debt moves, writes the effect it expects into libro. Where the store's answer is tested, a
 * refusal returns before anything is booked. Amounts go to the store in pesos and to the book in
 * centavos, so aCentavos sits between the two. Values that the store call may change, such as a
 * debt, have to be taken from before that call.
 */
import { aCentavos } from '../../../src/base/dinero.ts';
import type { ValorTienda } from '../../../src/state/tienda/tienda.ts';
import { cajonDe, turnoDe } from '../libro/turno.ts';
import { type Acciones, alguno, type Mostrador, pesos } from './accion.ts';

/**
 * Replaces the amount of the customer's first payment that is neither a pardon nor the result of a
 * return. The new amount is drawn before the guard, so that draw is consumed even when there is
 * nothing to correct.
 */
function corregirAbono({ t, azar, libro }: Mostrador): void {
  const cliente = alguno(t.clientes, azar);
  const abono = cliente?.movimientos.find((m) => m.tipo === 'abono' && !m.perdon && !m.deDevolucion);
  const monto = pesos(azar, 100);
  if (!cliente || abono?.tipo !== 'abono') return;
  const correcciones = cliente.movimientos.flatMap((m) =>
    m.tipo === 'correccion' && m.corrige === abono.id ? [aCentavos(m.delta)] : [],
  );
  // A payment is worth its original amount plus the deltas of earlier corrections. One of 50 pesos
  // already corrected by -10 is worth 4000 centavos; correcting it to 70 gives masC = 3000, so the
  // debt falls by 3000.
  const valiaC = correcciones.reduce((suma, delta) => suma + delta, aCentavos(abono.monto));
  if (!t.corregirAbono(cliente.id, abono.id, { monto, motivo: 'Se tecleó mal' })) return;
  const masC = aCentavos(monto) - valiaC;
  libro.deuda(cliente.id, -masC);
  const recibido = { turno: abono.sesion?.getTime() ?? null, hora: abono.fecha.getTime() };
  // The drawer is touched only if it is open and the payment belongs to the current shift.
  // Correcting cash from an earlier shift changes the debt but not today's drawer.
  const sigueEnElCajon = t.caja.abierta && cajonDe(recibido, t) === turnoDe(t);
  if (sigueEnElCajon && abono.metodo === 'efectivo')
    libro.dinero(masC > 0 ? 'entrada' : 'salida', Math.abs(masC));
}

/**
 * Each ticket is floored at zero before adding, so an overpaid ticket can't hide what another one
 * owes: balances of 300 and -100 give 300, not 200.
 */
const debeDeSusTickets = (t: ValorTienda, clienteId: string): number =>
  t.ventas.reduce((suma, { clienteId: de, total, cobrado, perdonado }) => {
    const debeC = aCentavos(total) - aCentavos(cobrado) - aCentavos(perdonado);
    return suma + (de === clienteId ? Math.max(0, debeC) : 0);
  }, 0);

/**
 * The expense counts as spent even with the drawer closed; the cash exit is booked only while it
 * is open.
 */
function registrarGasto({ t, azar, libro }: Mostrador): void {
  const monto = pesos(azar, 50);
  const gasto = t.registrarGasto({ categoria: 'Luz', monto, enEfectivoHoy: true });
  if (!gasto) return;
  libro.suma('gastado', aCentavos(monto));
  if (t.caja.abierta) libro.dinero('salida', aCentavos(monto));
}

function registrarIngreso({ t, azar, libro }: Mostrador): void {
  const monto = pesos(azar, 50);
  // Drawn once and used twice: the store receives it, and the book uses the same value to decide
  // whether cash entered the drawer.
  const enEfectivoHoy = azar.numero() < 0.5;
  if (!t.registrarIngreso({ categoria: 'Renta', monto, enEfectivoHoy })) return;
  libro.suma('ingresado', aCentavos(monto));
  if (enEfectivoHoy && t.caja.abierta) libro.dinero('entrada', aCentavos(monto));
}

/** Con el movimiento del cajón que hubiera dejado. */
const eliminar =
  (clase: 'gasto' | 'ingreso') =>
  ({ t, azar, libro, enSusManos }: Mostrador): void => {
    const lista = clase === 'gasto' ? t.gastos : t.ingresos;
    // El ingreso que dejó una devolución al proveedor vale si ella vale, y eso se sabe después.
    const suyos = lista.filter((r) => enSusManos(r) && r.metodoPago !== 'proveedor');
    const registro = alguno(suyos, azar);
    if (!registro) return;
    // Looked up before the deletion, so the result doesn't depend on whether deleting the record
    // also drops its movement from movsCaja.
    const movimiento = t.movsCaja.find((m) => m.id === registro.movCajaId);
    const hecho = clase === 'gasto' ? t.eliminarGasto(registro.id) : t.eliminarIngreso(registro.id);
    if (!hecho?.ok) return;
    // The negative amount cancels what registering the record added to the same total.
    libro.suma(clase === 'gasto' ? 'gastado' : 'ingresado', -aCentavos(registro.monto));
    if (movimiento) libro.borra(movimiento);
  };

/** La libreta, el cajón y los gastos. */
export const DINERO: Acciones = {
  abonar: {
    peso: 12,
    hacer({ t, azar, libro }) {
      const cliente = alguno(
        t.clientes.filter((c) => c.deuda > 0),
        azar,
      );
      const metodo = alguno(['efectivo', 'tarjeta'] as const, azar);
      const trae = pesos(azar, 150);
      // The cap below reads cliente.deuda after this call, so it relies on this object still
      // holding the debt from before the payment. Someone who owes 90.50 and brings 150 pays off
      // 9050 centavos.
      if (!cliente || !t.abonar(cliente.id, trae, { metodo })) return;
      // Nadie abona más de lo que debe.
      const abonaC = Math.min(aCentavos(trae), aCentavos(cliente.deuda));
      libro.deuda(cliente.id, -abonaC);
      if (metodo === 'efectivo') libro.dinero('abono', abonaC);
    },
  },
  'corregir un abono': { peso: 2, hacer: corregirAbono },
  'perdonar una deuda': {
    peso: 1,
    hacer({ t, azar, libro }) {
      const cliente = alguno(t.clientes, azar);
      const modo = azar.numero() < 0.5 ? 'absorber' : 'poner';
      if (!cliente) return;
      // Debt and open tickets are both measured before the pardon, which is expected to clear the
      // whole debt.
      const debiaC = aCentavos(cliente.deuda);
      const enTicketsC = debeDeSusTickets(t, cliente.id);
      if (!t.perdonarDeuda(cliente.id, { modo })) return;
      libro.deuda(cliente.id, -debiaC);
      // With 'poner' the debt is covered by cash entering the drawer; with 'absorber' the shop
      // takes it as a loss.
      if (modo === 'poner') libro.dinero('entrada', debiaC);
      else {
        libro.pierde(debiaC);
        // Only the part of the debt backed by tickets counts as 'perdonado'. With a debt of 5000
        // and tickets owing 3000, the loss is 5000 and this total grows by 3000.
        libro.suma('perdonado', Math.min(debiaC, enTicketsC));
      }
    },
  },
  'alta de cliente': {
    peso: 1,
    // The small range of numbers makes repeated names possible. Nothing is booked, since a new
    // customer moves no money.
    hacer: ({ t, azar }) => void t.altaCliente({ nombre: `Cliente ${azar.entero(1, 20)}` }),
  },
  'cambiar un límite': {
    peso: 2,
    hacer({ t, azar }) {
      const cliente = alguno(t.clientes, azar);
      if (cliente) t.editarCliente(cliente.id, { limite: azar.entero(1, 900) });
    },
  },
  'mover efectivo': {
    peso: 3,
    hacer({ t, azar, libro }) {
      const entra = azar.numero() < 0.5;
      const monto = pesos(azar, 150);
      const movimiento = entra
        ? t.movimientoCaja({ tipo: 'entrada', monto, motivo: 'Cambio' })
        : t.salidaDeCaja({ monto, motivo: 'Mandado' });
      // Entries and exits go through different store methods but are booked alike, with the
      // direction as the only difference.
      if (movimiento) libro.dinero(entra ? 'entrada' : 'salida', aCentavos(monto));
    },
  },
  'abrir el cajón sin vender': { peso: 1, hacer: ({ t }) => void t.registrarAperturaCajon() },
  'registrar un gasto': { peso: 2, hacer: registrarGasto },
  'registrar un ingreso': { peso: 1, hacer: registrarIngreso },
  'pausar un gasto': {
    peso: 2,
    hacer({ t, azar }) {
      const gasto = alguno(t.gastos, azar);
      // Toggles the current state, so repeated picks of the same expense alternate between pausing
      // and resuming.
      if (gasto) gasto.activo ? t.pausarGasto(gasto.id) : t.reactivarGasto(gasto.id);
    },
  },
  'pausar un ingreso': {
    peso: 1,
    hacer({ t, azar }) {
      const ingreso = alguno(t.ingresos, azar);
      if (ingreso) ingreso.activo ? t.pausarIngreso(ingreso.id) : t.reactivarIngreso(ingreso.id);
    },
  },
  'eliminar un gasto': { peso: 1, hacer: eliminar('gasto') },
  'eliminar un ingreso': { peso: 1, hacer: eliminar('ingreso') },
  'corregir un corte': {
    peso: 1,
    hacer({ t, azar, libro }) {
      const corte = alguno(t.cortes, azar);
      if (!corte) return;
      t.corregirConteo(corte.id, pesos(azar, 900), 'Se contó mal');
      // Counts corrections per corte, under a key built from its id; the corrected amount itself
      // is not booked.
      libro.suma(`conteos de ${corte.id}`, 1);
    },
  },
  'cambiar el fondo de siempre': {
    peso: 1,
    hacer: ({ t, azar }) => void t.guardarConfig('caja', { fondoBase: azar.entero(0, 900) }),
  },
  'apuntar lo vendido antes': {
    peso: 1,
    hacer({ t, azar }) {
      // Days from 10 to 28 have two digits and exist in January, so the string is a valid date
      // without padding.
      const fecha = `2026-01-${azar.entero(10, 28)}`;
      if (azar.numero() < 0.3) t.quitarCifraPrevia(fecha);
      else t.apuntarCifraPrevia({ fecha, vendido: azar.entero(100, 900), ganancia: azar.entero(1, 90) });
    },
  },
};
