import { pesosPositivos, redondearCantidad, sumarPesos } from '../../base/dinero.ts';
import { escribirPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { ExistenciaVista } from '../../base/tipos/existencias.ts';
import type { Intercambio, Proveedor, Recepcion } from '../../base/tipos/proveedores.ts';
import { habiaAlContar, type LoQueHabia } from '../existencias/contadoSinVer.ts';
import { costoDeCantidad } from '../existencias/valor.ts';
import { type AvisoMargen, avisoDeMargen } from '../productos/avisosDeMargen.ts';
import { precioQueEstorba, preciosQueSeQuedan } from '../productos/preciosAparte.ts';
import { sinPreciosFijos } from '../productos/preciosPorParte.ts';
import { cuantasUnidades, type UnidadMedida, unidadBaseProducto, unidadDe } from '../productos/unidades.ts';
import { intercambiosPendientesDe } from './apartados.ts';
import { planesUnoTrasOtro } from './compraDeIntercambio.ts';
import {
  type CambioDeCosto,
  calcularLlegada,
  cambioDeCosto,
  costoPorUnidad,
  type Llegada,
  revisarLlegada,
  type SobraAlgo,
} from './llegada.ts';
import {
  type BorradorDePedido,
  type CajonParaPagar,
  leerPagoDelPedido,
  type PagoDelPedido,
} from './pagoDelPedido.ts';
import { pagoVacio, problemaDeReabasto } from './pagoReabasto.ts';
import type { IntercambioAtendido, Pedido } from './recepcion.ts';

/** Lo que se va escribiendo al reabastecer un solo producto. */
export interface BorradorDeReabasto extends BorradorDePedido {
  llego: string;
  sobra: SobraAlgo;
  /** null mientras nadie lo toca: vale lo que el sistema conoce. */
  sobrante: string | null;
  /** Lo que decía el sistema al contar lo que sobró; null si nadie lo contó. */
  vista: ExistenciaVista | null;
  total: string;
  /** null mientras nadie lo toca: vale el que ya tiene. */
  precio: string | null;
  atendidos: readonly IntercambioAtendido[];
  /** Los pendientes que no se van a atender ahora. */
  omitidos: readonly string[];
}

export const reabastoVacio = (): BorradorDeReabasto => ({
  llego: '',
  sobra: null,
  sobrante: null,
  vista: null,
  total: '',
  precio: null,
  proveedorId: null,
  pago: pagoVacio(),
  atendidos: [],
  omitidos: [],
  saldos: {},
});

type LoQueSobro = Pick<BorradorDeReabasto, 'sobra' | 'sobrante'>;

/** Decir que sobró algo, sin escribir cuánto, no es contarlo. */
const seConto = ({ sobra, sobrante }: LoQueSobro): boolean => sobra === 'no' || sobrante !== null;

/** Se cuenta contra lo que el sistema dice al contestar. */
export const decirLoQueSobro = (
  escrito: BorradorDeReabasto,
  cambios: Partial<LoQueSobro>,
  ahora: ExistenciaVista,
): Partial<BorradorDeReabasto> => ({ ...cambios, vista: seConto({ ...escrito, ...cambios }) ? ahora : null });

interface TiendaAlReabastecer extends CajonParaPagar {
  prod: Producto;
  proveedores: readonly Proveedor[];
  intercambios: readonly Intercambio[];
  recepciones: readonly Recepcion[];
  loQueHabia: LoQueHabia;
  /** Lo que ningún ticket tiene apartado. */
  stockLibre: (productoId: IdDe<'producto'>) => Cantidad;
  ahora: Date;
}

export interface LecturaDeReabasto extends PagoDelPedido {
  unidad: UnidadMedida;
  /** Se vende a granel: se pregunta lo que sobró. */
  suelto: boolean;
  /** "Cuántas piezas". */
  pregunta: string;
  llegada: Llegada;
  /** Lo que está en tickets abiertos: no es de lo que sobró en el estante. */
  enTickets: Cantidad;
  /** Lo que habrá, con lo que entre por los intercambios de este pedido. */
  quedaran: Cantidad | null;
  costo: Pesos | null;
  comparacion: CambioDeCosto | null;
  precio: string;
  margen: AvisoMargen | null;
  /** El medio, el cuarto y el mayoreo que no siguen al precio o al costo de esta entrega. */
  seQuedan: string | null;
  /** Lo que costó lo que falta en el estante. */
  merma: Pesos;
  atendidos: readonly IntercambioAtendido[];
  /** Lo que los intercambios le suman a lo que se paga. */
  suma: Pesos;
  pendientes: readonly Intercambio[];
  problema: string | null;
}

export function leerReabasto(escrito: BorradorDeReabasto, tienda: TiendaAlReabastecer): LecturaDeReabasto {
  const { prod, proveedores, intercambios, recepciones, loQueHabia, stockLibre, ...cajonYHora } = tienda;
  const unidad = unidadDe(unidadBaseProducto(prod));
  const suelto = unidad.id !== 'pieza';
  const pregunta = cuantasUnidades(unidad.id);
  const enTickets = suelto && prod.stock > 0 ? redondearCantidad(prod.stock - stockLibre(prod.id)) : 0;
  const stock = redondearCantidad(prod.stock - enTickets);
  const habia = redondearCantidad(habiaAlContar(prod, escrito.vista, loQueHabia) - enTickets);
  const llegada = calcularLlegada({ ...escrito, suelto, stock, habia });
  const costo = costoPorUnidad(escrito.total, llegada.entra);
  const precio = escrito.precio ?? (prod.precio > 0 ? escribirPesos(prod.precio) : '');

  const proveedorId = escrito.proveedorId ?? prod.proveedorId;
  const proveedor = proveedores.find(({ id }) => id === proveedorId) ?? null;
  const atendidos = planesUnoTrasOtro(
    escrito.atendidos.filter((atendido) => sigueApartado(atendido, intercambios)),
    recepciones,
  );
  const suma = sumarPesos(atendidos.map(({ sumaAlPedido }) => sumaAlPedido));
  const porIntercambio = atendidos.reduce(
    (total, { plan: { entrada } }) => total + (entrada.productoId === prod.id ? entrada.cantidad : 0),
    0,
  );
  const vistos = new Set([...escrito.omitidos, ...atendidos.map(({ pendiente }) => pendiente.id)]);
  const pago = leerPagoDelPedido(escrito, {
    ...cajonYHora,
    proveedor,
    total: escrito.total,
    suma,
    intercambios,
  });

  return {
    ...pago,
    unidad,
    suelto,
    pregunta,
    llegada,
    enTickets,
    quedaran: llegada.final === null ? null : redondearCantidad(llegada.final + porIntercambio),
    costo,
    comparacion: cambioDeCosto({
      ahora: costo,
      antes: prod.costoProveedor || prod.costo,
      cantidad: llegada.entra,
      unidad: unidad.singular,
    }),
    precio,
    margen: avisoDeMargen({ precio, costo, unidad: unidad.singular }),
    seQuedan: preciosQueSeQuedan(prod, { precio: pesosPositivos(precio), costo }),
    merma: costoDeCantidad(prod, Math.max(0, stock - (llegada.base ?? stock))),
    atendidos,
    suma,
    pendientes: intercambiosPendientesDe(intercambios, prod.id, proveedor?.id).filter(
      ({ id }) => !vistos.has(id),
    ),
    problema:
      problemaDeReabasto({
        cantidad: revisarLlegada({ suelto, pregunta, sobra: escrito.sobra, c: llegada }),
        precio,
        puedeIrSinPrecio: precio === '' && sinPreciosFijos(prod),
        pago: pago.revision,
      }) ?? precioQueEstorba(prod, pesosPositivos(escrito.precio)),
  };
}

/** Otra caja pudo atenderlo mientras se llenaba el pedido. */
const sigueApartado = (
  { pendiente, plan }: IntercambioAtendido,
  intercambios: readonly Intercambio[],
): boolean =>
  intercambios.some(
    ({ id, estado, cantidad }) =>
      id === pendiente.id && estado === 'pendiente' && cantidad >= pendiente.cantidad - plan.resto,
  );

/** Un pedido es de un solo proveedor: con el de otro no se puede atender nada. */
export function sePuedeAtender({ proveedorId }: Intercambio, { proveedor, atendidos }: LecturaDeReabasto) {
  const delPedido = proveedor?.id ?? atendidos[0]?.pendiente.proveedorId;
  return !delPedido || delPedido === proveedorId;
}

/** Lo que recibe la tienda, cuando ya no hay problema. */
export function pedidoDeReabasto(
  prod: Producto,
  escrito: BorradorDeReabasto,
  { llegada, enTickets, suelto, proveedor, pagos, cuenta, suma, atendidos }: LecturaDeReabasto,
): Pedido & { proveedorId: IdDe<'proveedor'> | null } {
  return {
    items: [
      {
        productoId: prod.id,
        unidades: llegada.entra,
        total: escrito.total,
        // Sin tocar se queda el que tenga en ese momento.
        nuevoPrecio: pesosPositivos(escrito.precio),
        // Sin contarlo vale lo que diga el sistema, a menos que deba: en el estante no hay menos que nada.
        base:
          suelto && llegada.contado !== null && (seConto(escrito) || prod.stock < 0)
            ? redondearCantidad(llegada.contado + enTickets)
            : null,
        vista: escrito.vista,
      },
    ],
    proveedorId: proveedor?.id ?? null,
    pagos,
    descuento: cuenta.descuento,
    suma,
    atendidos,
  };
}
