import { aCentavos, aPesos } from '../../base/dinero.ts';
import type { Cliente } from '../../base/tipos/clientes.ts';
import type { Centavos } from '../../base/tipos/comunes.ts';
import type { Venta } from '../../base/tipos/ventas.ts';
import { prorrateoVenta } from '../ventas/resumen.ts';
import { abonadoC, cobrar, masViejaPrimero, porCobrarC, tocar, type VentasTocadas } from './ventasFiadas.ts';

/**
 * Dos computadoras sin internet le reciben al mismo cliente dos abonos y los aplican al mismo ticket. La deuda
 * los suma bien; los tickets no. Aquí se acomodan: ninguno queda pagado de más y entre todos deben lo que él.
 */

export interface Libreta {
  clientes: readonly Cliente[];
  ventas: readonly Venta[];
}

/** Los clientes que cambiaron, ellos o sus ventas. Lo nuevo va al frente de las listas. */
export function clientesTocados(antes: Libreta, ahora: Libreta): Cliente[] {
  const cambiados = <T>(previos: readonly T[], actuales: readonly T[]): T[] => {
    const nuevos = actuales.length - previos.length;
    return actuales.filter((registro, i) => registro !== previos[i - nuevos]);
  };
  const compraron = new Set(cambiados(antes.ventas, ahora.ventas).map((v) => v.clienteId));
  const suyos = new Set(cambiados(antes.clientes, ahora.clientes));
  return ahora.clientes.filter((c) => suyos.has(c) || compraron.has(c.id));
}

const sobranteC = (venta: Venta): Centavos =>
  Math.max(0, aCentavos(venta.cobrado) + aCentavos(venta.perdonado) - aCentavos(venta.total));

const acomodadoC = ({ cobros = [] }: Venta): Centavos =>
  Math.max(
    0,
    cobros.reduce((suma, c) => suma + (c.acomodo ? aCentavos(c.monto) : 0), 0),
  );

/**
 * Lo que se le bajó a sus abonos y no se le ha quitado a ningún ticket: sin internet, el que habían pagado pudo no
 * estar a la mano.
 */
function corregidoPorQuitarC(
  { movimientos }: Pick<Cliente, 'movimientos'>,
  suyas: readonly Venta[],
): Centavos {
  const bajadoC = movimientos.reduce(
    (suma, m) => suma + (m.tipo === 'correccion' ? Math.max(0, -aCentavos(m.delta)) : 0),
    0,
  );
  const quitadoC = suyas
    .flatMap(({ cobros = [] }) => cobros)
    .reduce((suma, c) => suma + (c.acomodo ? 0 : Math.max(0, -aCentavos(c.monto))), 0);
  return Math.max(0, bajadoC - quitadoC);
}

export function emparejarTickets(
  clientes: readonly Pick<Cliente, 'id' | 'deuda' | 'movimientos'>[],
  ventas: readonly Venta[],
  fecha: Date,
): VentasTocadas {
  const fiadas = new Map<string, Venta[]>(clientes.map(({ id }) => [id, []]));
  for (const venta of ventas) {
    if (venta.clienteId && venta.fiadoOriginal) fiadas.get(venta.clienteId)?.push(venta);
  }
  const cambios = clientes.flatMap((cliente) =>
    acomodar(fiadas.get(cliente.id)?.sort(masViejaPrimero) ?? [], cliente, fecha),
  );
  return tocar(cambios, 0);
}

function acomodar(
  suyas: readonly Venta[],
  cliente: Pick<Cliente, 'deuda' | 'movimientos'>,
  fecha: Date,
): [Venta, Venta][] {
  const deudaC = Math.max(0, aCentavos(cliente.deuda));
  const moverC = new Map(suyas.map((v) => [v, -sobranteC(v)]));
  const mover = (venta: Venta, centavos: Centavos) => moverC.set(venta, (moverC.get(venta) ?? 0) + centavos);
  let sobraC: Centavos = suyas.reduce((suma, v) => suma + porCobrarC(v), 0) - deudaC;
  for (const venta of suyas) {
    if (sobraC <= 0) break;
    const tomaC: Centavos = Math.min(sobraC, porCobrarC(venta));
    mover(venta, tomaC);
    sobraC -= tomaC;
  }
  /** Del más nuevo al más viejo, les quita hasta ese tope. */
  const regresar = (topeC: Centavos, cabeC: (venta: Venta) => Centavos) => {
    let restaC = Math.min(-sobraC, topeC);
    for (const venta of suyas.toReversed()) {
      if (restaC <= 0) break;
      const tomaC: Centavos = Math.min(restaC, cabeC(venta));
      mover(venta, -tomaC);
      restaC -= tomaC;
      sobraC += tomaC;
    }
  };
  // Lo que se acomodó sin saber de una computadora que seguía sin internet, se regresa.
  regresar(-sobraC, acomodadoC);
  if (sobraC < 0)
    regresar(corregidoPorQuitarC(cliente, suyas), (venta) => abonadoC(venta) + (moverC.get(venta) ?? 0));
  return [...moverC].flatMap(([venta, cobradoC]): [Venta, Venta][] => {
    if (cobradoC !== 0) {
      return [[venta, cobrar(venta, { cobradoC, cobro: { fecha, monto: aPesos(cobradoC), acomodo: true } })]];
    }
    // Redondeada en partes, la ganancia puede quedar a un centavo.
    const { gananciaRealizada } = prorrateoVenta(venta);
    return gananciaRealizada === venta.gananciaRealizada ? [] : [[venta, { ...venta, gananciaRealizada }]];
  });
}
