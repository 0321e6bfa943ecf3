/*
 * Corrects a product's stock with what was physically counted. The data carries the count and
 * `vista`, the snapshot from the moment of counting; `derivar` compares them and applies the
 * difference to the current stock, so sales made in between are respected. The summary, objection
 * and proposal read that derived result. `ejecutar` gives the count and the snapshot to the store
 * and builds its message from the difference the store returns, not from the derived one.
 */
import { redondearCantidad } from '../../base/dinero.ts';
import { escribirCantidad, formatearPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { ExistenciaVista } from '../../base/tipos/existencias.ts';
import { avisoDeDedazo } from '../../reglas/existencias/conteos.ts';
import { costoDeCantidad } from '../../reglas/existencias/valor.ts';
import { cantidadDeProducto } from '../../reglas/productos/unidades.ts';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, leerCantidad, textoDe } from '../../ui/compartido/guiado/lecturas.ts';
import {
  type FlujoGuiado,
  noSeHizo,
  type RenglonResumen,
  SIN_ESE_PRODUCTO,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import { PASOS_CONTEO, queDiceDe } from './conteo.pasos.tsx';

/**
 * The count and its snapshot must change together, since the difference only makes sense between
 * values from the same moment.
 */
export type DatosConteo = {
  productoId: IdDe<'producto'> | null;
  hay: string;
  /** Lo que decía el sistema al contar: mientras se revisa, otra caja sigue vendiendo. */
  vista: ExistenciaVista | null;
};

export interface ConteoDerivado {
  prod: Producto | null;
  /** Lo que decía al contar, sin lo que otras cajas ya habían vendido. */
  sistema: Cantidad;
  /** null mientras no se entienda cuánto hay. */
  hay: Cantidad | null;
  /** Negativo es que falta. */
  dif: Cantidad;
  /** Con lo que se haya vendido desde que se contó. */
  queda: Cantidad;
  /** Parece que se tecleó de más. */
  dedazo: string | null;
  /** Lo que costó lo que falta. */
  perdida: Pesos;
}

/**
 * Example: 10 when counting, 8 counted and 3 sold since then. The stock now is 7, the difference
 * is 8 - 10 = -2 and it ends at 7 - 2 = 5. Comparing with the 7 would give a surplus of 1 and end
 * at 8, putting sold pieces back. A surplus costs nothing because the loss is calculated on at
 * least zero.
 */
function derivar(datos: DatosConteo, { productos, loQueHabia }: ContextoFlujo): ConteoDerivado {
  const prod = productos.find(({ id }) => id === datos.productoId) ?? null;
  // The product is passed along because its unit decides what can be read: 4.5 is valid in kilos
  // but not in pieces.
  const leido = leerCantidad(datos.hay, prod);
  const hay = leido === null ? null : redondearCantidad(leido);
  const ahora = redondearCantidad(prod?.stock ?? 0);
  // Asks what there was at the time of the snapshot, which can change later if an earlier sale
  // from another till becomes known.
  const alContar = prod && datos.vista && loQueHabia(new Map([[prod.id, datos.vista]])).get(prod.id);
  // Before a count is understood it shows the current stock; after that it uses the amount at
  // counting time, or the current one if there is no snapshot.
  const sistema = hay === null ? ahora : (alContar ?? ahora);
  const dif = prod && hay !== null ? redondearCantidad(hay - sistema) : 0;
  return {
    prod,
    sistema,
    hay,
    dif,
    queda: redondearCantidad(ahora + dif),
    dedazo: hay === null ? null : avisoDeDedazo(hay, sistema),
    perdida: costoDeCantidad(prod, Math.max(0, -dif)),
  };
}

function resumen(
  _: DatosConteo,
  { prod, sistema, hay, dif, dedazo, perdida }: ConteoDerivado,
): RenglonResumen[] {
  if (!prod) return [];
  const cuanto = (cantidad: Cantidad) => cantidadDeProducto(cantidad, prod);
  const renglones: RenglonResumen[] = [
    { clave: 'producto', etiqueta: 'Producto', valor: prod.nombre, fuerte: true },
    { clave: 'sistema', etiqueta: 'El sistema dice', valor: cuanto(sistema) },
  ];
  // Without a readable count there is no difference to show, so only the product and the system's
  // figure remain.
  if (hay === null) return renglones;
  renglones.push({ clave: 'hay', etiqueta: 'Hay de verdad', valor: cuanto(hay), tono: 'ok', fuerte: true });
  if (dif < 0) {
    const detalle = `Faltan ${cuanto(-dif)}`;
    renglones.push({
      clave: 'merma',
      etiqueta: 'Merma',
      valor: formatearPesos(perdida),
      detalle,
      tono: 'warn',
    });
  } else if (dif > 0) renglones.push({ clave: 'sobra', etiqueta: 'Sobran', valor: cuanto(dif) });
  // The row is added even when there is no warning; its value is then null.
  renglones.push({ clave: 'ojo', etiqueta: 'Ojo', valor: dedazo, tono: 'warn' });
  return renglones;
}

function objecion(_: DatosConteo, { prod, hay, dif }: ConteoDerivado): string | null {
  // A missing product or count is not an objection: the steps ask for it.
  if (!prod || hay === null) return null;
  // Goes before the comparison so that a negative count always gets this reason, whatever the
  // system says.
  if (hay < 0) return 'Lo que hay no puede ser menos de cero.';
  return dif === 0
    ? `${prod.nombre} ya tiene ${escribirCantidad(hay)} en el sistema. No hay nada que corregir.`
    : null;
}

/** Lo que se contó o se pesó en el estante corrige lo que dice el sistema. */
export const FLUJO_CONTEO: FlujoGuiado<DatosConteo, ConteoDerivado> = {
  id: 'conteo',
  titulo: 'Contar lo que hay',
  rapido: true,
  exito: 'Existencia corregida',
  pasos: PASOS_CONTEO,
  // The snapshot is taken from the start, so a request that already brings the count has something
  // to be compared with even if no field is touched.
  inicial: ({ productoId, hay }, ctx) => ({
    productoId: idDe(productoId),
    hay: textoDe(hay),
    vista: queDiceDe(productoId, ctx),
  }),
  derivar,
  resumen,
  objecion,
  // Reads the product from the store again, since it may have gone while the user was reviewing,
  // and keeps that reading from before the adjustment to work out the final stock.
  ejecutar(tienda, { vista }, { prod, hay }) {
    const ahora = prod && tienda.getProducto(prod.id);
    if (!ahora || hay === null) return SIN_ESE_PRODUCTO;
    const dif = tienda.ajustarExistencia(prod.id, hay, { vista, origen: 'asistente' });
    // Compares with null and not with any falsy value: null is a refusal, whereas a difference of
    // 0 continues to the success message.
    if (dif === null) return noSeHizo(`No pude corregir ${prod.nombre}.`);
    // The singular is only for exactly one missing; half a kilo goes through the plural wording,
    // "Los 0.5 que faltaban".
    const merma =
      dif < 0
        ? ` ${dif === -1 ? 'El que faltaba se apuntó' : `Los ${escribirCantidad(-dif)} que faltaban se apuntaron`} como merma (${formatearPesos(costoDeCantidad(prod, -dif))}).`
        : '';
    // Adds the applied difference to the stock read before adjusting, so the message includes what
    // was sold after counting and may differ from the counted figure.
    const queda = cantidadDeProducto(redondearCantidad(ahora.stock + dif), prod);
    return seHizo(`Listo: ${prod.nombre} queda en ${queda}.${merma}`, {
      modulo: 'inventario',
      productoId: prod.id,
      etiqueta: prod.nombre,
    });
  },
  // Shows the resulting stock and not the count, which differ if something was sold in between.
  hecho: (_, { prod, hay, queda }) =>
    prod && hay !== null ? `${prod.nombre} · ${escribirCantidad(queda)}` : '',
  // Says where the stock will end up and what goes to waste: 10 in the system and 7 counted, with
  // no sales since, proposes 7 and sends 3 to waste. A surplus leaves only the first part.
  propuesta(_, { prod, sistema, hay, dif, queda, perdida }) {
    if (!prod || hay === null) return '';
    const cambio = `${prod.nombre}: el sistema dice ${escribirCantidad(sistema)} y quedaría en ${escribirCantidad(queda)}`;
    return dif < 0
      ? `${cambio}; ${dif === -1 ? 'el que falta va' : `los ${escribirCantidad(-dif)} que faltan van`} a merma (${formatearPesos(perdida)})`
      : cambio;
  },
};
