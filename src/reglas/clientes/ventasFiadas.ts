import { aCentavos, aPesos } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import type { Centavos, ClaveDia, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { CobroDeVenta, Resumenes, Venta } from '../../base/tipos/ventas.ts';
import { prorrateoVenta } from '../ventas/resumen.ts';

/** Lo que cada movimiento de la libreta le hace a los tickets fiados y a la ganancia ya cobrada. */

export interface VentasTocadas {
  /** Por id, ya con sus cifras nuevas. */
  ventas: Map<string, Venta>;
  /** Cuánta ganancia cobrada suma o resta el día de cada venta. */
  ganancias: Map<ClaveDia, Pesos>;
  /** Cuánto del monto encontró en qué venta aplicarse. */
  aplicado: Pesos;
}

export const porCobrarC = (venta: Venta): Centavos => aCentavos(prorrateoVenta(venta).pendiente);

const deCliente = (ventas: readonly Venta[], clienteId: IdDe<'cliente'>): Venta[] =>
  ventas.filter((v) => v.clienteId === clienteId);

export const masViejaPrimero = (a: Venta, b: Venta) => a.hora.getTime() - b.hora.getTime();

interface CambioDeVenta {
  cobradoC?: Centavos;
  perdonadoC?: Centavos;
  cobro: CobroDeVenta;
}

export function cobrar(venta: Venta, { cobradoC = 0, perdonadoC = 0, cobro }: CambioDeVenta): Venta {
  const cambiada: Venta = {
    ...venta,
    cobrado: aPesos(aCentavos(prorrateoVenta(venta).cobrado) + cobradoC),
    fiado: aPesos(aCentavos(venta.fiado) - cobradoC - perdonadoC),
    cobros: [...(venta.cobros ?? []), cobro],
    ...(perdonadoC > 0 && { perdonado: aPesos(aCentavos(venta.perdonado) + perdonadoC) }),
  };
  return { ...cambiada, gananciaRealizada: prorrateoVenta(cambiada).gananciaRealizada };
}

export function tocar(
  cambios: readonly (readonly [antes: Venta, despues: Venta])[],
  aplicadoC: Centavos,
): VentasTocadas {
  const gananciasC = new Map<ClaveDia, Centavos>();
  for (const [antes, despues] of cambios) {
    const previa = antes.gananciaRealizada ?? prorrateoVenta(antes).gananciaRealizada;
    const masC = aCentavos(despues.gananciaRealizada) - aCentavos(previa);
    const dia = claveDia(antes.hora);
    gananciasC.set(dia, (gananciasC.get(dia) ?? 0) + masC);
  }
  return {
    ventas: new Map(cambios.map(([, despues]) => [despues.id, despues])),
    ganancias: new Map([...gananciasC].map(([dia, centavos]) => [dia, aPesos(centavos)])),
    aplicado: aPesos(aplicadoC),
  };
}

/** Va tomando de cada venta lo que quepa, en el orden dado, hasta acabar el monto. */
function repartir(
  ventas: readonly Venta[],
  monto: Pesos,
  cabeC: (venta: Venta) => Centavos,
  cambiar: (venta: Venta, tomaC: Centavos) => Venta,
): VentasTocadas {
  const cambios: [Venta, Venta][] = [];
  let restaC = aCentavos(monto);
  for (const venta of ventas) {
    if (restaC <= 0) break;
    const tomaC: Centavos = Math.min(restaC, cabeC(venta));
    if (tomaC <= 0) continue;
    restaC -= tomaC;
    cambios.push([venta, cambiar(venta, tomaC)]);
  }
  return tocar(cambios, aCentavos(monto) - restaC);
}

/** Un abono paga primero el ticket más viejo. */
export const repartirAbono = (
  ventas: readonly Venta[],
  clienteId: IdDe<'cliente'>,
  monto: Pesos,
  fecha: Date,
): VentasTocadas =>
  repartir(deCliente(ventas, clienteId).sort(masViejaPrimero), monto, porCobrarC, (venta, tomaC) =>
    cobrar(venta, { cobradoC: tomaC, cobro: { fecha, monto: aPesos(tomaC) } }),
  );

/** Lo que se ha abonado a una venta, sin contar devoluciones. */
export const abonadoC = ({ cobros = [] }: Venta): Centavos =>
  cobros.reduce((suma, c) => suma + (c.devolucion ? 0 : aCentavos(c.monto)), 0);

/** Un abono que se corrige hacia abajo se le quita primero al ticket más nuevo. */
export const retirarAbono = (
  ventas: readonly Venta[],
  clienteId: IdDe<'cliente'>,
  monto: Pesos,
  fecha: Date,
): VentasTocadas =>
  repartir(
    deCliente(ventas, clienteId).sort((a, b) => masViejaPrimero(b, a)),
    monto,
    abonadoC,
    (venta, tomaC) => cobrar(venta, { cobradoC: -tomaC, cobro: { fecha, monto: aPesos(-tomaC) } }),
  );

/**
 * Lo perdonado deja de estar pendiente sin contar como cobrado. Nunca más que la deuda: un ticket recién llegado
 * de otra computadora puede no estar todavía en ella.
 */
export const perdonarVentas = (
  ventas: readonly Venta[],
  clienteId: IdDe<'cliente'>,
  deuda: Pesos,
  fecha: Date,
): VentasTocadas =>
  repartir(deCliente(ventas, clienteId).sort(masViejaPrimero), deuda, porCobrarC, (venta, perdonadoC) =>
    cobrar(venta, { perdonadoC, cobro: { fecha, monto: 0, perdon: aPesos(perdonadoC) } }),
  );

/** Una devolución solo paga su propio ticket, y a lo más lo que falta de él. */
export const saldarConDevolucion = (venta: Venta, monto: Pesos, fecha: Date): VentasTocadas =>
  repartir([venta], monto, porCobrarC, (v, tomaC) =>
    cobrar(v, { cobradoC: tomaC, cobro: { fecha, monto: aPesos(tomaC), devolucion: true } }),
  );

/** La lista con las ventas tocadas en su lugar. */
export const ponerVentas = (lista: readonly Venta[], { ventas }: VentasTocadas): Venta[] =>
  lista.map((v) => ventas.get(v.id) ?? v);

/** Los resúmenes de los días que existen, con su ganancia cobrada al corriente. */
export function ponerGanancias(resumenes: Resumenes, { ganancias }: VentasTocadas): Resumenes {
  const alDia = { ...resumenes };
  for (const [dia, mas] of ganancias) {
    const resumen = resumenes[dia];
    if (resumen && mas !== 0)
      alDia[dia] = {
        ...resumen,
        gananciaCobrada: aPesos(aCentavos(resumen.gananciaCobrada) + aCentavos(mas)),
      };
  }
  return alDia;
}
