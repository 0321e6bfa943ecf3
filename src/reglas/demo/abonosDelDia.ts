/*
 * Plays out one day of customers paying back store credit. recibirAbonos picks who pays,
 * montoDeAbono sets the amount, and abonar posts it in places that must agree: the customer's debt
 * and movements, the unpaid sales, and the drawer movements of the jornada. The date of each
 * payment goes back into the ultimos map, which has to survive from one day to the next so payment
 * intervals can be measured.
 */
import { aCentavos, aPesos } from '../../base/dinero.ts';
import { diasEntre, sumarDias } from '../../base/fechas.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Centavos, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { nombreCliente } from '../clientes/ficha.ts';
import { prorrateoVenta } from '../ventas/resumen.ts';
import { CLIENTES_DEMO, type ClienteDemo, DIAS_HISTORIA_DEMO } from './historia.datos.ts';
import { type Jornada, type Libro, momentoAlAzar } from './libro.ts';

/** Cuándo abonó cada cliente por última vez. */
export type UltimosAbonos = Map<string, Date>;

/**
 * Seeds each customer with a payment 61 days back, because recibirAbonos skips those with no date
 * in the map.
 */
export const sinAbonos = (hoy: Date): UltimosAbonos =>
  new Map(CLIENTES_DEMO.map((c) => [c.id, sumarDias(hoy, -(DIAS_HISTORIA_DEMO + 1))]));

/** Cuánto abona: su parte de costumbre, en decenas, o todo si lo que queda es poco. */
function montoDeAbono(deuda: Pesos, parte: number): Pesos {
  if (parte >= 1) return deuda;
  // A debt of 130 with parte 0.6 gives 78, rounded to 80.
  const abono = Math.max(20, Math.round((deuda * parte) / 10) * 10);
  // Also covers debts under 20, where the minimum would exceed what is owed: 15 - 20 is negative,
  // so 15 is paid.
  return deuda - abono < 20 ? deuda : abono;
}

/** Reparte el abono entre sus ventas fiadas, la más vieja primero. */
function saldarVentas({ ventas }: Libro, clienteId: IdDe<'cliente'>, fecha: Date, monto: Pesos): void {
  let quedaC = aCentavos(monto);
  for (const venta of ventas) {
    if (quedaC <= 0) return;
    if (venta.clienteId !== clienteId || venta.fiado <= 0) continue;
    const parteC: Centavos = Math.min(quedaC, aCentavos(venta.fiado));
    quedaC -= parteC;
    venta.fiado = aPesos(aCentavos(venta.fiado) - parteC);
    venta.cobrado = aPesos(aCentavos(venta.cobrado) + parteC);
    venta.gananciaRealizada = prorrateoVenta(venta).gananciaRealizada;
    venta.cobros = [...(venta.cobros ?? []), { fecha, monto: aPesos(parteC) }];
  }
}

function abonar(libro: Libro, jornada: Jornada, cliente: Cliente, habito: ClienteDemo): Date {
  // Nadie abona antes de llevarse lo que paga, aunque el sorteo lo diga.
  const sorteada = momentoAlAzar(libro, jornada, 0.2, 0.9);
  // movimientos[0] is the newest entry because abonar adds at the front; with none, 0 lets the
  // drawn time win.
  const fecha = new Date(Math.max(Number(sorteada), Number(cliente.movimientos[0]?.fecha ?? 0)));
  const monto = montoDeAbono(cliente.deuda, habito.parte);
  cliente.deuda = aPesos(aCentavos(cliente.deuda) - aCentavos(monto));
  cliente.movimientos.unshift({
    id: libro.nuevoId('h'),
    tipo: 'abono',
    fecha,
    monto,
    saldo: cliente.deuda,
    lineas: null,
    detalle: cliente.deuda === 0 ? 'Cuenta saldada' : 'Abono a cuenta',
  });
  saldarVentas(libro, cliente.id, fecha, monto);
  jornada.movs.push({
    id: libro.nuevoId('mc'),
    hora: fecha,
    tipo: 'abono',
    monto,
    motivo: `Abono de ${nombreCliente(cliente)}`,
    ...libro.firma,
  });
  return fecha;
}

export function recibirAbonos(libro: Libro, jornada: Jornada, ultimos: UltimosAbonos): void {
  for (const habito of CLIENTES_DEMO) {
    const cliente = libro.clientes.find((c) => c.id === habito.id);
    const ultimo = ultimos.get(habito.id);
    if (!cliente || !ultimo || cliente.deuda <= 0) continue;
    // The draw happens only once the interval has passed; a miss leaves ultimos alone, so the
    // customer is tried again on the next call.
    if (diasEntre(ultimo, jornada.dia) < habito.paga || libro.azar.numero() >= 0.55) continue;
    ultimos.set(habito.id, abonar(libro, jornada, cliente, habito));
  }
}
