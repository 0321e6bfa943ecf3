/*
 * Records the arrival of goods for one product: stock in, new cost, sale price, supplier and
 * payment. inicial seeds the raw answers, derivar recomputes every figure from them and the
 * current context, and the steps, resumen and ejecutar read those figures instead of parsing text
 * again for the amounts they store. Zero units is the signal that the quantity is not usable, and
 * it leaves calc null, so the costs and the margin stay at 0. ejecutar sends everything to the
 * store in a single reabastecer call.
 */
import {
  cantidadEnCentesimas,
  enterosSiPieza,
  pesosPorCantidad,
  redondearCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import { formatearPesos, formatearPorcentaje } from '../../base/formatos.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import type { Ponderado } from '../../base/tipos/proveedores.ts';
import { bajoObjetivo, margenDe, precioParaMargen } from '../../reglas/configuracion/margenes.ts';
import { precioQueEstorba } from '../../reglas/productos/preciosAparte.ts';
import { cantidadDeProducto, unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import { ponderado } from '../../reglas/proveedores/ponderado.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import {
  etiquetaFuente,
  type FuenteDePago,
  idDe,
  leerDecimal,
  numeroEscrito,
  repartirPago,
  textoDe,
} from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, type RenglonResumen, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_REABASTECER } from './reabastecer.pasos.tsx';

/**
 * The answers as typed. Numbers stay as text so that a half-written or unreadable entry can be
 * told apart from a real zero.
 */
export type DatosReabasto = {
  productoId: IdDe<'producto'> | null;
  empaques: string;
  sueltas: string;
  total: string;
  /** null mientras nadie lo toca: vale el que ya tiene. */
  precio: string | null;
  /** Vacío, sin proveedor. */
  proveedorId: IdDe<'proveedor'>;
  /** null hasta que se contesta. */
  yaPagado: boolean | null;
  /**
   * null until a source is chosen, and again whenever the paid or owing answer is picked.
   */
  fuente: FuenteDePago | null;
  /**
   * Sent to the store when fuente is 'tercero'; left out of the payment for the other sources.
   */
  dueno: string;
};

export interface ReabastoDerivado {
  prod: Producto | null;
  /** Cuántas trae cada empaque; 0 si no llega en empaques. */
  contiene: Cantidad;
  /**
   * Rounded to hundredths; 0 means missing or not understood.
   */
  unidades: Cantidad;
  total: Pesos;
  /** Cómo queda el costo de lo que hay en el estante. */
  calc: Ponderado | null;
  /**
   * 0 when neither the supplier cost nor the product's cost is known.
   */
  costoAntes: Pesos;
  costoAhora: Pesos;
  /** Lo que subió o bajó cada una; 0 si antes no se sabía cuánto costaba. */
  difUnidad: Pesos;
  precioNuevo: Pesos;
  /** Otro de sus precios, que con el nuevo dejaría de tener sentido. */
  estorba: string | null;
  margenNuevo: Porcentaje;
  /**
   * 0 when the settings define no target margin.
   */
  objetivo: Porcentaje;
  precioObjetivo: Pesos;
  /**
   * Stays false until a total has been given, so a missing cost does not raise the warning.
   */
  bajoObjetivo: boolean;
  /** Lo que dejaría venderlo todo a ese precio. */
  dejaria: Pesos;
  enCaja: Pesos;
  /** Lo que no alcanza a salir del cajón; 0 con la caja cerrada. */
  faltante: Pesos;
}

/** Lo que llegó, junto. Si algo no se entiende o quedan piezas partidas es 0, y se vuelve a preguntar. */
function cuantasLlegaron(prod: Producto | null, contiene: Cantidad, datos: DatosReabasto): Cantidad {
  // A blank box is a plain zero, while text that cannot be read gives null and voids the whole
  // quantity. Otherwise "2" boxes and "3 pz" would silently count as 48.
  const empaques = numeroEscrito(datos.empaques || '0');
  const sueltas = numeroEscrito(datos.sueltas || '0');
  if (!prod || empaques === null || sueltas === null || empaques < 0 || sueltas < 0) return 0;
  // With no packs contiene is 0, so any box count left in the answers adds nothing.
  const todas = empaques * contiene + sueltas;
  // The whole-piece check is made on the sum, not on each field: half a box of 24 is 12 pieces and
  // passes, but 4.5 loose pieces do not. It runs before rounding, so the rounding cannot hide a
  // fraction.
  return enterosSiPieza(unidadBaseProducto(prod), todas) ? cantidadEnCentesimas(todas) : 0;
}

/**
 * Computes everything afresh from the answers and the context and changes neither, so it can run
 * on every edit.
 */
function derivar(datos: DatosReabasto, ctx: ContextoFlujo): ReabastoDerivado {
  const prod = ctx.productos.find(({ id }) => id === datos.productoId) ?? null;
  const contiene = prod?.empaque?.contiene ?? 0;
  const unidades = cuantasLlegaron(prod, contiene, datos);
  const total = leerDecimal(datos.total);
  // Needs units but not a total, so calc can exist while the total is still 0; code that shows
  // costs must check both.
  const calc = prod && unidades > 0 ? ponderado(prod, unidades, total) : null;
  // Prefers the supplier's last cost, and || also skips a stored 0, which stands for unknown
  // rather than free.
  const costoAntes = prod?.costoProveedor || prod?.costo || 0;
  const costoAhora = calc?.costoNuevoUnitario ?? 0;
  // null falls back to the product's price, while typed text is read as the new one. The conflict
  // check further down runs when something was typed, so a price nobody touched cannot block the
  // flow.
  const precioNuevo = datos.precio === null ? (prod?.precio ?? 0) : leerDecimal(datos.precio);
  const promedio = calc?.promedio ?? 0;
  // Measured against the averaged shelf cost, not against this order's unit cost, since old and
  // new stock are sold together.
  const margenNuevo = calc ? margenDe(precioNuevo, promedio) : 0;
  const objetivo = ctx.config.precios?.margenObjetivo ?? 0;
  const enCaja = ctx.efectivoEnCaja;
  return {
    prod,
    contiene,
    unidades,
    total,
    calc,
    costoAntes,
    costoAhora,
    difUnidad: costoAntes > 0 ? redondearPesos(costoAhora - costoAntes) : 0,
    precioNuevo,
    estorba: prod && datos.precio ? precioQueEstorba(prod, precioNuevo) : null,
    margenNuevo,
    objetivo,
    precioObjetivo: precioParaMargen(promedio, objetivo),
    bajoObjetivo:
      total > 0 && calc !== null && bajoObjetivo({ precio: precioNuevo, costo: promedio }, objetivo),
    dejaria: pesosPorCantidad(redondearPesos(precioNuevo - promedio), unidades),
    enCaja,
    faltante: ctx.caja.abierta ? redondearPesos(Math.max(0, total - enCaja)) : 0,
  };
}

/** "2 cajas × 24 + 6 pz"; nada si todo llegó suelto. */
function desglose(prod: Producto, { empaques, sueltas }: DatosReabasto): string | undefined {
  // Returns nothing for a product without packs even if a box count is present, matching how the
  // units were added up.
  const cuantos = redondearCantidad(leerDecimal(empaques));
  if (!prod.empaque || cuantos <= 0) return undefined;
  const suelto = leerDecimal(sueltas);
  const enEmpaques = `${contarCon(cuantos, prod.empaque.nombre || 'Caja')} × ${prod.empaque.contiene}`;
  return suelto > 0 ? `${enEmpaques} + ${cantidadDeProducto(suelto, prod)}` : enEmpaques;
}

/**
 * Builds the summary row by row as answers arrive, so each group has its own condition and a
 * half-filled flow shows what is already known.
 */
function resumen(datos: DatosReabasto, d: ReabastoDerivado, ctx: ContextoFlujo): RenglonResumen[] {
  const { prod, unidades, total, calc, difUnidad, precioNuevo } = d;
  if (!prod) return [];
  // calc alone is not enough, because it exists with a total of 0 and would yield a false unit
  // cost.
  const cobrado = calc !== null && total > 0;
  const renglones: RenglonResumen[] = [
    { clave: 'producto', etiqueta: 'Producto', valor: prod.nombre, fuerte: true },
  ];
  if (unidades > 0) {
    renglones.push({
      clave: 'cantidad',
      etiqueta: 'Entraron',
      valor: cantidadDeProducto(unidades, prod),
      detalle: desglose(prod, datos),
    });
  }
  if (cobrado) {
    renglones.push({
      clave: 'total',
      etiqueta: 'Pagaste',
      valor: formatearPesos(total),
      detalle: `${formatearPesos(d.costoAhora)} cada ${unidadDe(unidadBaseProducto(prod)).singular}`,
    });
  }
  // The difference is multiplied by the units: 0.50 × 54 shows as 27 pesos, with the per-unit
  // figure in the detail. An unknown earlier cost gives 0 and no row.
  if (cobrado && difUnidad !== 0) {
    renglones.push({
      clave: 'costo',
      etiqueta: difUnidad > 0 ? 'Te subió' : 'Te bajó',
      valor: formatearPesos(pesosPorCantidad(Math.abs(difUnidad), unidades)),
      detalle: `${formatearPesos(Math.abs(difUnidad))} por unidad contra el pedido anterior`,
      tono: difUnidad > 0 ? 'warn' : 'ok',
    });
  }
  // Sin saber cuánto costó, el margen que saldría no es cierto.
  if (cobrado && precioNuevo > 0) {
    renglones.push({
      clave: 'precio',
      etiqueta: 'Lo vendes a',
      valor: formatearPesos(precioNuevo),
      detalle: `${formatearPorcentaje(d.margenNuevo)} de margen · dejaría ${formatearPesos(d.dejaria)} si se vende todo`,
      tono: d.bajoObjetivo ? 'warn' : 'ok',
    });
  }
  // Added even without a supplier; valor is then undefined.
  renglones.push({
    clave: 'proveedor',
    etiqueta: 'Proveedor',
    valor: ctx.proveedores.find(({ id }) => id === datos.proveedorId)?.nombre,
  });
  // While yaPagado is null neither row is added, so the summary does not claim a payment or a debt
  // before the answer.
  if (datos.yaPagado) {
    const como = etiquetaFuente(datos.fuente, datos.dueno);
    renglones.push({ clave: 'pago', etiqueta: 'Pagado', valor: como, tono: 'ok' });
  } else if (datos.yaPagado === false) {
    renglones.push({ clave: 'pago', etiqueta: 'Queda a deber', valor: formatearPesos(total), tono: 'warn' });
  }
  return renglones;
}

/** Llegó mercancía de un producto. */
export const FLUJO_REABASTECER: FlujoGuiado<DatosReabasto, ReabastoDerivado> = {
  id: 'reabastecer',
  titulo: 'Reabastecer',
  rapido: false,
  exito: 'Reabastecimiento exitoso',
  pasos: PASOS_REABASTECER,
  // Units given in the request go into the loose field, since nothing says they were boxes. The
  // supplier is the one requested, else the product's own, else none.
  inicial: ({ productoId, unidades, total, proveedorId }, { productos }) => ({
    productoId: idDe(productoId),
    empaques: '',
    sueltas: textoDe(unidades),
    total: textoDe(total),
    precio: null,
    proveedorId: idDe(proveedorId) ?? productos.find(({ id }) => id === productoId)?.proveedorId ?? '',
    yaPagado: null,
    fuente: null,
    dueno: '',
  }),
  derivar,
  resumen,
  // Sends the restock as one call, so stock, price and payment are handed over together. A split
  // of 675 with 500 in the drawer comes from repartirPago using the same enCaja the steps showed.
  // The empty supplier id becomes null, and a debt sends no payment at all.
  ejecutar(tienda, datos, { prod, unidades, total, precioNuevo, enCaja }) {
    const { fuente, dueno, yaPagado, proveedorId } = datos;
    const hecho =
      prod &&
      tienda.reabastecer(prod.id, {
        unidades,
        totalPagado: total,
        // Sin tocar se queda el que tenga en ese momento.
        nuevoPrecio: datos.precio ? precioNuevo : null,
        pago: yaPagado
          ? {
              ...repartirPago(fuente, total, enCaja),
              fuente,
              ...(fuente === 'tercero' && { dueno: dueno.trim() }),
            }
          : null,
        proveedorId: proveedorId || null,
        pagado: yaPagado === true,
      });
    // hecho is falsy both when there is no product and when the store declines, so the two end in
    // the same message; the success branch can rely on prod.
    return hecho
      ? seHizo(`Se reabastecieron ${cantidadDeProducto(unidades, prod)} de ${prod.nombre}.`, {
          modulo: 'inventario',
          productoId: prod.id,
          etiqueta: prod.nombre,
        })
      : noSeHizo(
          'No se pudo registrar la mercancía, así que no se tocó nada. Revisa que la caja esté abierta si pagaste con el cajón.',
        );
  },
  // Short text for the finished flow, empty if the product was never resolved.
  hecho: (_, { prod, unidades }) => (prod ? `${cantidadDeProducto(unidades, prod)} de ${prod.nombre}` : ''),
};
