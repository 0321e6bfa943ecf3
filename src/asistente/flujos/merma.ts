/*
 * Defines the guided flow that writes off stock lost without a sale. The answers stay as raw text,
 * derivar turns them into figures for the product found in the context, and both resumen and
 * ejecutar work from those figures instead of parsing the text again. ejecutar passes quantity and
 * reason to the store, and the store's answer decides between a success message and an
 * explanation.
 */
import { redondearCantidad } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import { costoDeCantidad } from '../../reglas/existencias/valor.ts';
import { MOTIVOS_MERMA_BREVES } from '../../reglas/productos/motivosBreves.datos.ts';
import { cantidadDeProducto } from '../../reglas/productos/unidades.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, leerCantidad, textoDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import {
  type FlujoGuiado,
  noSeHizo,
  type RenglonResumen,
  SIN_ESE_PRODUCTO,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_MERMA } from './merma.pasos.tsx';

export type DatosMerma = {
  productoId: IdDe<'producto'> | null;
  cantidad: string;
  /** Vacío hasta que se elige. */
  motivo: string;
};

export interface MermaDerivada {
  prod: Producto | null;
  /** Lo que se puede dar por perdido: ni lo apartado ni lo guardado. */
  libre: Cantidad;
  apartado: Cantidad;
  /**
   * Rounded, and 0 while no product is chosen or the text can't be read as a quantity.
   */
  cantidad: Cantidad;
  perdida: Pesos;
  /**
   * Taken from the whole stock, not from libre. With stock 10, libre 7 and cantidad 2, queda is 8
   * and apartado is 3.
   */
  queda: Cantidad;
  /** Es más de lo que hay libre. */
  pasada: boolean;
}

function derivar(datos: DatosMerma, { productos, disponible }: ContextoFlujo): MermaDerivada {
  const prod = productos.find(({ id }) => id === datos.productoId) ?? null;
  const stock = prod?.stock ?? 0;
  const libre = prod ? disponible(prod.id) : 0;
  const cantidad = prod ? redondearCantidad(leerCantidad(datos.cantidad, prod) ?? 0) : 0;
  return {
    prod,
    libre,
    apartado: redondearCantidad(stock - libre),
    cantidad,
    perdida: costoDeCantidad(prod, cantidad),
    queda: redondearCantidad(stock - cantidad),
    pasada: cantidad > libre,
  };
}

function resumen(
  { motivo }: DatosMerma,
  { prod, cantidad, perdida, queda, pasada }: MermaDerivada,
): RenglonResumen[] {
  const renglones: RenglonResumen[] = [
    { clave: 'producto', etiqueta: 'Producto', valor: prod?.nombre, fuerte: true },
  ];
  // Until there is a positive quantity, neither the loss nor its cost gets a line. When pasada is
  // true the remainder is left out, because it would eat into set-aside units or go below zero:
  // stock 10 minus 12 gives -2.
  if (cantidad > 0) {
    renglones.push(
      {
        clave: 'cantidad',
        etiqueta: 'Se perdió',
        valor: cantidadDeProducto(cantidad, prod),
        detalle: pasada ? undefined : `Quedarían ${cantidadDeProducto(queda, prod)}`,
        tono: 'warn',
      },
      {
        clave: 'perdida',
        etiqueta: 'Cuesta',
        valor: formatearPesos(perdida),
        detalle: `A ${formatearPesos(prod?.costo)} de costo`,
        tono: 'warn',
      },
    );
  }
  return [...renglones, { clave: 'motivo', etiqueta: 'Motivo', valor: motivo }];
}

/** Algo se echó a perder o se lo llevaron sin venderse. */
export const FLUJO_MERMA: FlujoGuiado<DatosMerma, MermaDerivada> = {
  id: 'merma',
  titulo: 'Declarar merma',
  rapido: false,
  exito: 'Merma registrada',
  pasos: PASOS_MERMA,
  // A reason outside MOTIVOS_MERMA_BREVES becomes the empty string, which counts as not chosen
  // yet.
  inicial: ({ productoId, cantidad, motivo }) => ({
    productoId: idDe(productoId),
    cantidad: textoDe(cantidad),
    motivo: unaDe(motivo, MOTIVOS_MERMA_BREVES) ?? '',
  }),
  derivar,
  resumen,
  // The quantity was derived earlier, so the store may turn it down now. Only then is
  // tienda.disponible read again: if it no longer covers cantidad, the message blames a change in
  // stock, otherwise it just says nothing was recorded.
  ejecutar(tienda, { motivo }, { prod, cantidad, perdida }) {
    if (!prod) return SIN_ESE_PRODUCTO;
    const { id: productoId, nombre } = prod;
    if (!tienda.registrarMerma(productoId, cantidad, motivo))
      return noSeHizo(
        cantidad > tienda.disponible(productoId)
          ? `No pude registrar la merma de ${nombre}: la existencia cambió mientras la capturabas.`
          : `No pude registrar la merma de ${nombre}, así que no toqué nada.`,
      );
    return seHizo(
      `Apunté la merma de ${cantidadDeProducto(cantidad, prod)} de ${nombre} (${motivo.toLowerCase()}): ${formatearPesos(perdida)} de pérdida.`,
      { modulo: 'inventario', productoId, etiqueta: nombre },
    );
  },
  hecho: (_, { prod, cantidad }) => (prod ? `${cantidadDeProducto(cantidad, prod)} de ${prod.nombre}` : ''),
};
