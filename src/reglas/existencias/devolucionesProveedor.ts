/*
 * Follows goods returned to a supplier from the pending record to the money that settles it.
 * Write-offs become lines, the lines form a return whose value is their sum, and the supplier's
 * answer is checked and then turned into a closing with its explanatory sentences. A credit left
 * after paying the store's debt can become an Intercambio. The functions build new objects and
 * save nothing. revisarCierreDevolucion is meant to run before cierreDevolucionProveedor, which
 * does not repeat its checks.
 */
import { aCentavos, aPesos, leerNumero, pesosEscritos, sumarPesos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Centavos, Escrito, IdDe, Milisegundos, Pesos } from '../../base/tipos/comunes.ts';
import type { SalidaBaja } from '../../base/tipos/existencias.ts';
import type {
  CierreDevolucionProveedor,
  DevolucionProveedor,
  FormaDeCobroSaldo,
  Intercambio,
  Proveedor,
  RenglonDevolucionProveedor,
} from '../../base/tipos/proveedores.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import {
  type DestinoDelDinero,
  problemaDelDestino,
  textoDelDestino,
} from '../proveedores/destinoDelDinero.ts';
import { TEXTOS_COBRO_SALDO } from '../proveedores/intercambios.datos.ts';

/** Mercancía dada de baja que regresó a un proveedor, y lo que él devuelve por ella. */

export const renglonDevolucionProveedor = (
  prod: Producto,
  { cantidad, valor }: SalidaBaja,
): RenglonDevolucionProveedor => ({
  productoId: prod.id,
  nombre: prod.nombre,
  base: unidadBaseProducto(prod),
  cantidad,
  costo: leerNumero(prod.costo) ?? 0,
  valor,
});

/**
 * The return's value is the sum of the line values, not cantidad times costo, and is computed
 * again whenever lines are removed.
 */
const valorDe = (renglones: readonly RenglonDevolucionProveedor[]): Pesos =>
  sumarPesos(renglones.map((r) => r.valor));

export interface DatosDeDevolucion {
  id: string;
  proveedor: Pick<Proveedor, 'id' | 'nombre'>;
  renglones: RenglonDevolucionProveedor[];
  quien?: string | null;
  ahora: Milisegundos;
}

export const armarDevolucionProveedor = (datos: DatosDeDevolucion): DevolucionProveedor => ({
  id: datos.id,
  estado: 'pendiente',
  proveedorId: datos.proveedor.id,
  proveedorNombre: datos.proveedor.nombre,
  creado: datos.ahora,
  quien: datos.quien ?? '',
  renglones: datos.renglones,
  valor: valorDe(datos.renglones),
});

export const devolucionesProveedorPendientes = (
  devoluciones: readonly DevolucionProveedor[],
): DevolucionProveedor[] => devoluciones.filter((d) => d.estado === 'pendiente');

/** La devolución sin ese producto; null si no queda nada que devolver. */
export function quitarDeDevolucionProveedor(
  devolucion: DevolucionProveedor,
  productoId: IdDe<'producto'>,
): DevolucionProveedor | null {
  // Drops each line with that product, so two lines of the same product leave together.
  const renglones = devolucion.renglones.filter((r) => r.productoId !== productoId);
  return renglones.length > 0 ? { ...devolucion, renglones, valor: valorDe(renglones) } : null;
}

/** Lo que acredita el proveedor baja primero lo que se le debe; el resto queda a favor de la tienda. */
export function repartoDeReembolso({ devuelve, deuda }: { devuelve: Escrito<Pesos>; deuda: Pesos }): {
  bajaDeuda: Pesos;
  aFavor: Pesos;
} {
  const devuelveC = aCentavos(pesosEscritos(devuelve));
  // A negative debt counts as zero, and the credit can't lower more than is owed: 150 against 60
  // lowers 60, while 40 against 60 lowers 40.
  const bajaDeudaC: Centavos = Math.min(devuelveC, Math.max(0, aCentavos(deuda)));
  // Subtracting in centavos keeps both parts adding up to the refund.
  return { bajaDeuda: aPesos(bajaDeudaC), aFavor: aPesos(devuelveC - bajaDeudaC) };
}

export interface RespuestaDeProveedor {
  /** Dio el dinero, lo acredita o no devolvió nada. */
  favor: CierreDevolucionProveedor['favor'] | null;
  entra?: DestinoDelDinero | null;
  cobro?: FormaDeCobroSaldo | null;
  devuelve?: Escrito<Pesos>;
  /** Lo que la tienda le debe. */
  deuda: Pesos;
}

export function revisarCierreDevolucion(
  respuesta: RespuestaDeProveedor & { cajaAbierta?: boolean },
): string | null {
  // The drawer counts as open unless the caller says otherwise.
  const { favor, entra, cobro, devuelve, deuda, cajaAbierta = true } = respuesta;
  if (!favor) return 'Di qué te devolvió el proveedor.';
  // Leaves before the amount is looked at, so a figure typed earlier can't block this answer.
  if (favor === 'nada') return null;
  if (aCentavos(pesosEscritos(devuelve)) === 0) return 'Escribe cuánto te devolvió.';
  if (favor === 'dio') return problemaDelDestino(entra ?? null, cajaAbierta);
  // How the supplier will pay matters just when credit outlives the debt: 100 against a debt of
  // 500 leaves nothing to ask about.
  const quedaSaldo = repartoDeReembolso({ devuelve, deuda }).aFavor > 0;
  return quedaSaldo && !cobro ? 'Di cómo te va a pagar lo que te queda a favor.' : null;
}

/** Las cuentas de una devolución contestada y las frases que las explican. */
export function cierreDevolucionProveedor(
  respuesta: RespuestaDeProveedor & {
    favor: CierreDevolucionProveedor['favor'];
    devolucion: DevolucionProveedor;
  },
): { cierre: CierreDevolucionProveedor; textos: string[] } {
  const { devolucion, favor, entra, cobro, deuda } = respuesta;
  const valorC = aCentavos(devolucion.valor);
  // An amount still present in the answer is discarded when nothing was returned.
  const reembolsoC = favor === 'nada' ? 0 : aCentavos(pesosEscritos(respuesta.devuelve));
  // At most one of perdida and ganancia is above zero: a cost of 100 with 150 returned gives 0 and
  // 50. The optional fields are added below, according to favor.
  const cierre: CierreDevolucionProveedor = {
    favor,
    reembolso: aPesos(reembolsoC),
    perdida: aPesos(Math.max(0, valorC - reembolsoC)),
    ganancia: aPesos(Math.max(0, reembolsoC - valorC)),
  };
  const reembolso = formatearPesos(cierre.reembolso);
  const textos: string[] = [];
  if (favor === 'dio') {
    cierre.dentro = entra === 'cajon';
    textos.push(textoDelDestino(entra ?? null, reembolso));
  }
  if (favor === 'acredita') {
    // Splits the amount already stored in the closing, not the typed text, so the parts match
    // reembolso.
    const { bajaDeuda, aFavor } = repartoDeReembolso({ devuelve: cierre.reembolso, deuda });
    cierre.bajaDeuda = bajaDeuda;
    cierre.aFavor = aFavor;
    if (bajaDeuda > 0) textos.push(`Te baja ${formatearPesos(bajaDeuda)} de lo que le debes.`);
    if (aFavor > 0) {
      // The way of collecting is recorded only with a balance in favour; otherwise the field stays
      // absent even if one was chosen.
      if (cobro) cierre.cobro = cobro;
      const como = cobro ? `: ${TEXTOS_COBRO_SALDO[cobro]}` : '';
      textos.push(`${devolucion.proveedorNombre} te queda debiendo ${formatearPesos(aFavor)}${como}.`);
    }
  }
  const cuentas = `te costó ${formatearPesos(devolucion.valor)} y te devolvió ${reembolso}`;
  // Loss or gain compares the refund with the cost alone; lowering the debt doesn't alter it.
  if (cierre.perdida > 0) textos.push(`Pierdes ${formatearPesos(cierre.perdida)}: ${cuentas}.`);
  else if (cierre.ganancia > 0) textos.push(`Ganas ${formatearPesos(cierre.ganancia)}: ${cuentas}.`);
  else textos.push('Sin pérdida: te devolvió lo que te costó.');
  return { cierre, textos };
}

interface DatosDeSaldo {
  id: string;
  devolucion: DevolucionProveedor;
  cierre: CierreDevolucionProveedor;
  ahora: Milisegundos;
}

/** El saldo que el proveedor quedó debiendo, junto a los de los intercambios; null si no debe nada. */
export function saldoDeDevolucion({ id, devolucion, cierre, ahora }: DatosDeSaldo): Intercambio | null {
  const { renglones, proveedorId, proveedorNombre } = devolucion;
  // The first line stands for the whole return in the balance.
  const primero = renglones[0];
  const { aFavor = 0, cobro } = cierre;
  // aFavor is missing when the supplier gave cash or nothing, so the default of 0 ends here. The
  // negated comparison also turns away NaN.
  if (!(aFavor > 0) || !primero) return null;
  // With several lines the name becomes a count, such as "3 productos", but product, unit and
  // quantity are those of the first line. costo is 0 and the amount owed travels in plan.aFavor.
  return {
    id,
    estado: 'hecho',
    devolucion: true,
    productoId: primero.productoId,
    nombre: renglones.length === 1 ? primero.nombre : contarCon(renglones.length, 'producto'),
    base: primero.base,
    cantidad: primero.cantidad,
    proveedorId,
    proveedorNombre,
    compraId: null,
    costo: 0,
    creado: ahora,
    hechoEn: ahora,
    plan: { aFavor, ...(cobro ? { cobro } : {}), textos: [] },
  };
}
