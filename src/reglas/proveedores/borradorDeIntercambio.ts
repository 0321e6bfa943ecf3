import { aCentavos, aMilesimas, aPesos, cantidadPositiva, dividirRedondeando } from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import { escribirCantidad, escribirPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Centavos, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type {
  DatosPago,
  FavorDeIntercambio,
  Intercambio,
  PlanIntercambio,
  Proveedor,
  Recepcion,
} from '../../base/tipos/proveedores.ts';
import {
  type ImporteTecleado,
  type PorPiezaYTotal,
  precioPorPiezaYTotal,
} from '../productos/precioPorPiezaYTotal.ts';
import { unidadBaseProducto, unidadDe } from '../productos/unidades.ts';
import type { DestinoDelDinero } from './destinoDelDinero.ts';
import { saldoRecepcion } from './deudas.ts';
import { planDeIntercambio, type RevisionIntercambio, revisarIntercambio } from './intercambios.ts';
import { type CambioDeCosto, cambioDeCosto } from './llegada.ts';
import { type CajonParaPagar, fechaDeCredito } from './pagoDelPedido.ts';
import {
  datosDePago,
  type PagoReabasto,
  pagoVacio,
  type RevisionPagoReabasto,
  revisarPagoReabasto,
} from './pagoReabasto.ts';

/** Lo tecleado de cada lado del trato; null mientras nadie lo toca y vale lo que se supone. */
export interface BorradorDeIntercambio {
  cantidad: string | null;
  valorEntrega: ImporteTecleado | null;
  recibeId: IdDe<'producto'> | null;
  qRecibe: string | null;
  valorRecibe: ImporteTecleado | null;
  favor: FavorDeIntercambio | null;
  destino: DestinoDelDinero | null;
  pago: PagoReabasto;
}

export const intercambioVacio = (recibeId: IdDe<'producto'> | null = null): BorradorDeIntercambio => ({
  cantidad: null,
  valorEntrega: null,
  recibeId,
  qRecibe: null,
  valorRecibe: null,
  favor: null,
  destino: null,
  pago: pagoVacio(),
});

interface TiendaAlIntercambiar extends CajonParaPagar {
  pendiente: Intercambio;
  producto: (id: IdDe<'producto'>) => Producto | undefined;
  proveedores: readonly Proveedor[];
  recepciones: readonly Recepcion[];
  /** La diferencia se paga junto con el pedido que se está recibiendo. */
  enPedido: boolean;
  ahora: Date;
}

/** Un lado del trato, como se ve en sus campos. */
export interface LadoLeido {
  cantidad: string;
  importe: ImporteTecleado;
  valor: PorPiezaYTotal;
}

export interface LecturaDeIntercambio {
  entrega: LadoLeido;
  recibe: LadoLeido;
  prodRecibe: Producto | null;
  comparacion: CambioDeCosto | null;
  cifras: RevisionIntercambio;
  proveedor: Pick<Proveedor, 'nombre'>;
  fechaCredito: string;
  revisionDelPago: RevisionPagoReabasto;
  /** Lo que puede pasar con lo que toca a favor. */
  favores: readonly FavorDeIntercambio[];
  favor: FavorDeIntercambio | null;
  /** null mientras falte algo. */
  plan: PlanIntercambio | null;
  /** Lo que va a pasar, una frase por renglón. */
  efectos: readonly string[];
  /** Con qué se paga la diferencia; null si no hay que pagarla aquí. */
  pagos: DatosPago | null;
  sumaAlPedido: Pesos;
}

export function leerIntercambio(
  escrito: BorradorDeIntercambio,
  tienda: TiendaAlIntercambiar,
): LecturaDeIntercambio {
  const { pendiente, producto, proveedores, recepciones, enPedido, ahora, cajaAbierta, enCaja } = tienda;
  const entrega = leerEntrega(escrito, pendiente);
  const recibeId = escrito.recibeId ?? pendiente.productoId;
  const prodRecibe = producto(recibeId) ?? null;
  const esElMismo = recibeId === pendiente.productoId;
  const recibe = leerRecibo(escrito, esElMismo ? entrega : null);

  const difC = diferenciaC(entrega, recibe);
  const compra = recepciones.find(({ id }) => id === pendiente.compraId) ?? null;
  const favores = difC < 0 ? favoresPosibles(compra, -difC) : [];
  const favor = favores.find((uno) => uno === escrito.favor) ?? null;

  const deLista = proveedores.find(({ id }) => id === pendiente.proveedorId) ?? null;
  const proveedor = deLista ?? { nombre: pendiente.proveedorNombre };
  const fechaCredito = fechaDeCredito(escrito.pago, deLista, ahora);
  const revisionDelPago = revisarPagoReabasto({
    pago: escrito.pago,
    total: aPesos(Math.max(0, difC)),
    enCaja,
    cajaAbierta,
    proveedor,
    fechaCredito,
    hoy: claveDia(ahora),
  });

  const cierre = { favor, destino: escrito.destino };
  const cifras = revisarIntercambio({
    pendiente,
    entrega,
    recibe,
    cierre,
    pagoProblema: revisionDelPago.problema,
    enPedido,
    cajaAbierta,
    prodRecibe,
  });
  const sePaga = difC > 0 && !enPedido;
  const montosPago = sePaga ? revisionDelPago.montos : {};
  const plan =
    cifras.problema || !prodRecibe
      ? null
      : planDeIntercambio({ pendiente, compra, revision: cifras, prodRecibe, cierre, montosPago, enPedido });

  return {
    entrega,
    recibe,
    prodRecibe,
    comparacion:
      prodRecibe && !esElMismo
        ? cambioDeCosto({
            ahora: recibe.valor.porPieza,
            antes: prodRecibe.costoProveedor || prodRecibe.costo,
            cantidad: cifras.qR,
            unidad: unidadDe(unidadBaseProducto(prodRecibe)).singular,
          })
        : null,
    cifras,
    proveedor,
    fechaCredito,
    revisionDelPago,
    favores,
    favor,
    plan,
    efectos: [...(sePaga ? revisionDelPago.efectos : []), ...(plan?.textos ?? [])],
    pagos: sePaga ? datosDePago({ revision: revisionDelPago, pago: escrito.pago, fechaCredito }) : null,
    sumaAlPedido: enPedido ? aPesos(Math.max(0, difC)) : 0,
  };
}

const conValor = (cantidad: string, importe: ImporteTecleado): LadoLeido => ({
  cantidad,
  importe,
  valor: precioPorPiezaYTotal({ ...importe, cantidad }),
});

/** Si nadie dice otra cosa, todo lo apartado y a lo que costó. */
const leerEntrega = (escrito: BorradorDeIntercambio, pendiente: Intercambio): LadoLeido =>
  conValor(
    escrito.cantidad ?? escribirCantidad(pendiente.cantidad),
    escrito.valorEntrega ?? {
      modo: 'pieza',
      texto: pendiente.costo > 0 ? escribirPesos(pendiente.costo) : '',
    },
  );

/** Si regresa lo mismo, se supone que regresa igual: la misma cantidad y al mismo precio. */
function leerRecibo({ qRecibe, valorRecibe }: BorradorDeIntercambio, igualQue: LadoLeido | null): LadoLeido {
  const cantidad = qRecibe ?? igualQue?.cantidad ?? '';
  if (valorRecibe || !igualQue) return conValor(cantidad, valorRecibe ?? { modo: 'pieza', texto: '' });
  const { importe, valor } = igualQue;
  if (importe.modo === 'pieza') return conValor(cantidad, importe);
  // De un precio por todo, la parte que le toca: pasar por el de una pieza perdería centavos.
  const [deTodo, deEsto] = [
    aMilesimas(cantidadPositiva(igualQue.cantidad)),
    aMilesimas(cantidadPositiva(cantidad)),
  ];
  const total =
    valor.total !== null && deTodo > 0 && deEsto > 0
      ? aPesos(dividirRedondeando(aCentavos(valor.total) * deEsto, deTodo))
      : null;
  return {
    cantidad,
    importe: { modo: 'todo', texto: total === null ? '' : escribirPesos(total) },
    valor: { ...valor, total },
  };
}

const diferenciaC = (entrega: LadoLeido, recibe: LadoLeido): number =>
  entrega.valor.total === null || recibe.valor.total === null
    ? 0
    : aCentavos(recibe.valor.total) - aCentavos(entrega.valor.total);

/** Bajar la deuda solo se ofrece si lo que se debe de esa compra alcanza para todo. */
const favoresPosibles = (compra: Recepcion | null, aFavorC: Centavos): FavorDeIntercambio[] =>
  compra && aCentavos(saldoRecepcion(compra)) >= aFavorC
    ? ['dio', 'cuenta', 'perdida']
    : ['dio', 'aparte', 'siguiente', 'perdida'];
