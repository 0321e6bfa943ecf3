/*
 * Defines the guided flow that changes a product's selling price. derivar turns the typed figure
 * into a new price, together with its margin and the reasons against it; the step, the summary and
 * objecion all read that result. ejecutar saves the price first and only then writes the history
 * entry and the movement, so a failed save leaves no record of a change.
 */
import { redondearPesos } from '../../base/dinero.ts';
import { escribirPesos, formatearPesos, formatearPorcentaje } from '../../base/formatos.ts';
import { minusculaInicial } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { IdDe, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import { bajoObjetivo, margenDe, precioParaMargen } from '../../reglas/configuracion/margenes.ts';
import { precioQueEstorba } from '../../reglas/productos/preciosAparte.ts';
import { unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, leerDecimal, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import { type FlujoGuiado, noSeHizo, type RenglonResumen, seHizo } from '../../ui/compartido/guiado/tipos.ts';
import { apuntarCambioDelAsistente } from '../edicion/apuntarCambio.ts';
import { PASOS_PRECIO } from './precio.pasos.tsx';

export type DatosPrecio = {
  productoId: IdDe<'producto'> | null;
  /**
   * Picks which of the two texts below is read; the other is ignored even if it has something in
   * it.
   */
  modo: 'final' | 'ajuste';
  /** En pesos sobre el de ahora; con signo menos, le baja. */
  ajuste: string;
  precioFinal: string;
};

export interface PrecioDerivado {
  prod: Producto | null;
  actual: Pesos;
  /**
   * Tells "nothing usable written yet" apart from a figure that gives a bad price: -20 on a price
   * of 20 has hayCifra true and nuevo 0.
   */
  hayCifra: boolean;
  /**
   * 0 while there is no figure, but it can be negative after an adjustment: 20 with -25 gives -5.
   */
  nuevo: Pesos;
  costo: Pesos;
  margen: Porcentaje;
  objetivo: Porcentaje;
  /**
   * What the product would have to sell for to reach objetivo.
   */
  precioObjetivo: Pesos;
  bajoObjetivo: boolean;
  /** Lo que se perdería en cada uno, ya dicho; null si no queda bajo el costo. */
  sePierde: string | null;
  /** Otro de sus precios, que con este dejaría de tener sentido. */
  estorba: string | null;
}

function derivar(datos: DatosPrecio, { productos, config }: ContextoFlujo): PrecioDerivado {
  const prod = productos.find(({ id }) => id === datos.productoId) ?? null;
  const actual = redondearPesos(prod?.precio ?? 0);
  const costo = redondearPesos(prod?.costo ?? 0);
  const sube = datos.modo === 'ajuste';
  const cifra = leerDecimal(sube ? datos.ajuste : datos.precioFinal);
  // An adjustment may have either sign and only 0 means nothing; a final price has to be above 0
  // to count.
  const hayCifra = prod !== null && (sube ? cifra !== 0 : cifra > 0);
  // With the price at 20, an adjustment of -5 gives 15, whereas a final price of 22.5 is taken as
  // it is.
  const nuevo = hayCifra ? redondearPesos(sube ? actual + cifra : cifra) : 0;
  // Without a configured target this is 0, which switches bajoObjetivo off.
  const objetivo = config.precios?.margenObjetivo ?? 0;
  // sePierde and estorba are filled only for a price above 0, leaving zero and negative results to
  // their own message in objecion. For cheese costing 100 per kilo, a price of 95 reports a loss
  // of $5.00 on each kilo, while a price equal to the cost reports none.
  return {
    prod,
    actual,
    hayCifra,
    nuevo,
    costo,
    margen: margenDe(nuevo, prod?.costo),
    objetivo,
    precioObjetivo: precioParaMargen(prod?.costo, objetivo),
    bajoObjetivo: objetivo > 0 && bajoObjetivo({ precio: nuevo, costo: prod?.costo }, objetivo),
    sePierde:
      nuevo > 0 && nuevo < costo
        ? `${formatearPesos(nuevo)} está por debajo de lo que te cuesta (${formatearPesos(costo)}). Perderías ${formatearPesos(costo - nuevo)} en cada ${unidadDe(unidadBaseProducto(prod)).singular}.`
        : null,
    estorba: prod && nuevo > 0 ? precioQueEstorba(prod, nuevo) : null,
  };
}

/**
 * The new price stays blank until it is above 0. The warning tone marks a loss or a clash with
 * another price; missing the target margin doesn't trigger it.
 */
function resumen(_: DatosPrecio, d: PrecioDerivado): RenglonResumen[] {
  if (!d.prod) return [];
  return [
    { clave: 'producto', etiqueta: 'Producto', valor: d.prod.nombre, fuerte: true },
    {
      clave: 'actual',
      etiqueta: 'Precio de ahora',
      valor: formatearPesos(d.actual),
      detalle: `Te cuesta ${formatearPesos(d.costo)}`,
    },
    {
      clave: 'cifra',
      etiqueta: 'Pasaría a',
      valor: d.nuevo > 0 ? formatearPesos(d.nuevo) : null,
      detalle: `${formatearPorcentaje(d.margen)} de margen`,
      tono: d.sePierde || d.estorba ? 'warn' : 'ok',
    },
  ];
}

function objecion(
  _: DatosPrecio,
  { prod, hayCifra, nuevo, actual, sePierde, estorba }: PrecioDerivado,
): string | null {
  // No objection while the figure is missing, so the flow asks for it instead of refusing.
  if (!prod || !hayCifra) return null;
  // The order decides which reason is heard: a price that is below cost and also clashes with
  // another price mentions only the loss.
  if (sePierde) return `No le puse ese precio a ${prod.nombre}: ${sePierde}`;
  // Both sides were rounded in derivar, so amounts that round to the same price count as no
  // change.
  if (nuevo === actual) return `${prod.nombre} ya está en ${formatearPesos(nuevo)}. No cambié nada.`;
  if (nuevo <= 0)
    return `Ese cambio dejaría ${prod.nombre} en ${formatearPesos(nuevo)}. Un precio tiene que ser mayor que cero.`;
  // estorba is written as a sentence of its own, so its first letter is lowered to follow the
  // colon. When it is null, that null is the answer and the price is accepted.
  return estorba && `No le puse ese precio a ${prod.nombre}: ${minusculaInicial(estorba)}`;
}

/** A cómo se vende un producto desde ahora. */
export const FLUJO_PRECIO: FlujoGuiado<DatosPrecio, PrecioDerivado> = {
  id: 'precio',
  titulo: 'Cambiar precio',
  rapido: true,
  exito: 'Precio actualizado',
  pasos: PASOS_PRECIO,
  // An adjustment in the request selects that mode even if a new price came too. Note that
  // precioNuevo in the request is stored as precioFinal.
  inicial: ({ productoId, ajuste, precioNuevo }) => ({
    productoId: idDe(productoId),
    modo: textoDe(ajuste) ? 'ajuste' : 'final',
    ajuste: textoDe(ajuste),
    precioFinal: textoDe(precioNuevo),
  }),
  derivar,
  resumen,
  objecion,
  ejecutar(tienda, _, d) {
    const { prod, actual, nuevo } = d;
    // Only precio is sent, so this call asks for no other change to the product.
    if (!prod || !tienda.actualizarProducto(prod.id, { precio: nuevo }))
      return noSeHizo('No se pudo guardar ese cambio. No se tocó nada.');
    const { id: productoId, nombre } = prod;
    // actual was derived before saving, so it still holds the old price for the records and the
    // message.
    const [antes, despues] = [escribirPesos(actual), escribirPesos(nuevo)];
    // The change is noted twice: as a before-and-after entry in the change history, and below as a
    // movement of type "precio".
    apuntarCambioDelAsistente(tienda, { productoId, nombre, campo: 'Precio', antes, despues });
    tienda.registrarMovimiento({
      tipo: 'precio',
      productoId,
      nombre,
      detalle: `precio al público ${antes} → ${despues} (desde el asistente)`,
    });
    // Falling short of the target doesn't block the change; it only adds this sentence once the
    // price is saved.
    const margen = d.bajoObjetivo
      ? ` Te queda un margen del ${formatearPorcentaje(d.margen)}, por debajo de tu objetivo del ${d.objetivo}%.`
      : '';
    return seHizo(`Listo: ${nombre} pasó de ${formatearPesos(actual)} a ${formatearPesos(nuevo)}.${margen}`, {
      modulo: 'inventario',
      productoId,
      etiqueta: nombre,
    });
  },
  hecho: (_, { prod, nuevo }) => (prod ? `${prod.nombre} · ${formatearPesos(nuevo)}` : ''),
  // Built from the derived figures alone, without touching the store, and empty when there is no
  // product.
  propuesta: (_, { prod, actual, nuevo }) =>
    prod ? `${prod.nombre} pasaría de ${formatearPesos(actual)} a ${formatearPesos(nuevo)}` : '',
};
