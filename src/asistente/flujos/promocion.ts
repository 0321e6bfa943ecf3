/*
 * Works out a simple promotion for one product, what the customer would really pay with it, and
 * applies or removes it. `derivar` first finds the product and the promotions it already has, then
 * the deals it may be offered, and last the price. `leerTrato` prices the new deal by itself and
 * `enLaCaja` compares it with the promotions from the list, because the till charges the one that
 * saves most and doesn't add them up. `resumen` and `ejecutar` read that same result. A removal
 * covers both the product's own promotion and those from the list.
 */
import {
  aCentavos,
  aPesos,
  descontarPorcentaje,
  dividirRedondeando,
  enteroONulo,
  redondearPesos,
} from '../../base/dinero.ts';
import { claveDia } from '../../base/fechas.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { etiquetaPromo, leerNxM, promoActiva } from '../../base/mostrador.ts';
import { enumerar } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, IdDe, Pesos } from '../../base/tipos/comunes.ts';
import type { Promocion } from '../../base/tipos/promociones.ts';
import { unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import { vecesYAhorro } from '../../reglas/promociones/ahorro.ts';
import { promoAplicaAhora } from '../../reglas/promociones/calendario.ts';
import { promocionesDeProducto } from '../../reglas/promociones/deUnProducto.ts';
import { nombreDePromocion } from '../../reglas/promociones/nombre.ts';
import { type BuscarProducto, productosDePromocion } from '../../reglas/promociones/promocion.ts';
import type { OpcionGuiada } from '../../ui/compartido/guiado/campos/Elegir.tsx';
import type { ContextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { idDe, leerDecimal, textoDe, unaDe } from '../../ui/compartido/guiado/lecturas.ts';
import {
  type FlujoGuiado,
  noSeHizo,
  type RenglonResumen,
  SIN_ESE_PRODUCTO,
  seHizo,
} from '../../ui/compartido/guiado/tipos.ts';
import {
  OPCIONES_DE_PROMOCION,
  OPCIONES_DE_VIGENCIA,
  type TipoDePromocion,
  type VigenciaDePromocion,
} from './promocion.datos.ts';
import { PASOS_PROMOCION } from './promocion.pasos.tsx';

/**
 * `tipo` holds what was asked for, which the product may not admit; the derived `tipo` is the one
 * that has been checked against its options.
 */
export type DatosPromocion = {
  productoId: IdDe<'producto'> | null;
  tipo: TipoDePromocion | null;
  /** El precio, el porcentaje o el total del paquete. */
  valor: string;
  piezas: string;
  vigencia: VigenciaDePromocion;
};

/**
 * Two prices are at play: `etiqueta` and `valido` describe the new deal alone, while `efectivo`,
 * `dejaria` and `bajoCosto` describe what the till ends up charging.
 */
export interface PromocionDerivada {
  prod: Producto | null;
  /** Las que el mostrador sí aplica a ese producto. */
  opciones: readonly OpcionGuiada<TipoDePromocion>[];
  /** La elegida; null si ese producto no la puede tener. */
  tipo: TipoDePromocion | null;
  /** Las que ya tiene en Promociones. */
  deLista: readonly Promocion[];
  /** Qué pasa si se le pone otra; vacío si no tiene. */
  noSeSuman: string;
  /** Cómo se llama la que tiene; vacío si ninguna. */
  tiene: string;
  /** Los demás productos que se quedan sin promoción al quitarla. */
  pierden: string;
  quitar: boolean;
  valor: number;
  piezas: number;
  /** A cómo le sale cada una al cliente; null mientras falte algo. */
  efectivo: Pesos | null;
  etiqueta: string;
  valido: boolean;
  /** Lo que deja cada una. */
  dejaria: Pesos;
  bajoCosto: boolean;
  /** "pieza", "kilo". */
  unidad: string;
}

/**
 * `flatMap` filters and changes in one pass, since an empty array drops the option. Removal is
 * offered when there is something to remove, and its detail then names it. Options marked
 * `porPieza` disappear for products whose base unit isn't the piece.
 */
function opcionesPara(prod: Producto | null, tiene: string): PromocionDerivada['opciones'] {
  const porPieza = unidadBaseProducto(prod) === 'pieza';
  return OPCIONES_DE_PROMOCION.flatMap((opcion) => {
    if (opcion.id === 'quitar') return tiene ? { ...opcion, detalle: tiene } : [];
    return porPieza || !('porPieza' in opcion) ? opcion : [];
  });
}

/**
 * A deal's price taken by itself, before looking at any other promotion.
 */
interface Trato {
  /** null mientras falte algo. */
  efectivo: Pesos | null;
  etiqueta: string;
  /** Las que hay que llevar para que valga. */
  juntas: Cantidad;
}

/**
 * Stands for a deal that can't be priced yet; the null price is what keeps `valido` false.
 */
const SIN_TRATO: Trato = { efectivo: null, etiqueta: '', juntas: 1 };

/**
 * Prices the deal per unit, together with its label and how many units it takes to earn it.
 */
function leerTrato(tipo: TipoDePromocion | null, precio: Pesos, valor: number, piezas: number): Trato {
  // Deals such as 2x1 go first because they need no figure; after the check on `valor` they would
  // be dropped as incomplete.
  const nxm = leerNxM(tipo);
  if (nxm) {
    // Spreads what is paid over what is taken: a 2x1 on $15 is 1500 × 1 / 2 = 750 centavos, $7.50
    // each.
    const efectivoC: Centavos = dividirRedondeando(aCentavos(precio) * nxm.paga, nxm.lleva);
    return { efectivo: aPesos(efectivoC), etiqueta: `${tipo}`, juntas: nxm.lleva };
  }
  if (valor <= 0) return SIN_TRATO;
  if (tipo === 'precio')
    return { efectivo: redondearPesos(valor), etiqueta: `A ${formatearPesos(valor)}`, juntas: 1 };
  if (tipo === 'descuento')
    return {
      efectivo: aPesos(descontarPorcentaje(aCentavos(precio), valor)),
      etiqueta: `−${valor}%`,
      juntas: 1,
    };
  // A package of one would just be a special price, so it needs two or more. $40 for 3 is 4000 / 3
  // = 1333 centavos, $13.33 each. Types without a price, such as 'quitar', also end here.
  return tipo === 'paquete' && piezas > 1
    ? {
        efectivo: aPesos(dividirRedondeando(aCentavos(valor), piezas)),
        etiqueta: `${piezas} × ${formatearPesos(valor)}`,
        juntas: piezas,
      }
    : SIN_TRATO;
}

/** Lo que cobra la caja por cada una, que no es lo recién puesto si otra promoción ahorra más. */
function enLaCaja(
  { id: productoId, precio }: Producto,
  { efectivo, juntas: cantidad }: Trato,
  deLista: readonly Promocion[],
  buscar: BuscarProducto,
): Pesos | null {
  // An unfinished deal gives no price, even if a promotion from the list already lowers it.
  if (efectivo === null) return null;
  // Prices each list promotion running now for the same number of units as the new deal, so the
  // comparison is fair. For a 2x1 on $15 against 40% off: (3000 − 1200) / 2 = 900 centavos, $9
  // each.
  const conOtras = deLista
    .filter((promo) => promoAplicaAhora(promo, Date.now()))
    .map((promo) => {
      const { ahorroC } = vecesYAhorro(promo, [{ productoId, cantidad }], buscar);
      return aPesos(dividirRedondeando(aCentavos(precio) * cantidad - ahorroC, cantidad));
    });
  // With no other promotion running the spread is empty and the deal's own price stands. Otherwise
  // the lowest wins, here 7.50 over 9.
  return Math.min(efectivo, ...conOtras);
}

/**
 * The steps build on one another: what the product has decides the options, the options decide
 * which type is accepted, and the type decides how the figures are read.
 */
function derivar(datos: DatosPromocion, { productos, promociones }: ContextoFlujo): PromocionDerivada {
  const buscar = (buscado: string) => productos.find(({ id }) => id === buscado);
  const prod = buscar(datos.productoId ?? '') ?? null;
  // Without a product both amounts are 0, so the sums below still work and `valido` stays false.
  const { precio = 0, costo = 0 } = prod ?? {};
  const deLista = prod ? promocionesDeProducto(prod.id, promociones, claveDia(new Date())) : [];
  const nombres = deLista.map((promo) => `«${nombreDePromocion(promo, buscar)}»`);
  // The product's own promotion may lack a label, in which case one is built from its data. An
  // inactive promotion isn't listed.
  const laSuya = promoActiva(prod?.promo) ? [`«${prod?.promo?.etiqueta || etiquetaPromo(prod?.promo)}»`] : [];
  const tiene = enumerar([...laSuya, ...nombres]);
  // A product can appear in several promotions, so the Set keeps its name from being repeated in
  // the notice.
  const otros = new Set(deLista.flatMap(productosDePromocion).filter((id) => id !== prod?.id));
  const opciones = opcionesPara(prod, tiene);
  // A type that isn't on offer becomes null, so 2x1 on something sold by weight is treated as not
  // chosen.
  const tipo = opciones.find(({ id }) => id === datos.tipo)?.id ?? null;
  const valor = leerDecimal(datos.valor);
  // A fraction such as 2.5 gives 0, which `leerTrato` rejects as a package.
  const piezas = enteroONulo(datos.piezas) ?? 0;
  const quitar = prod !== null && tipo === 'quitar';
  const trato = leerTrato(tipo, precio, valor, piezas);
  const efectivo = prod && enLaCaja(prod, trato, deLista, buscar);
  // `valido` looks at the deal's own price, not at `efectivo`. On a $15 product with a list
  // promotion that charges $9, a special price of $25 would have an `efectivo` of 9 and seem to
  // lower the price. The comparison is strict, so a deal equal to the normal price doesn't count.
  return {
    prod,
    opciones,
    tipo,
    deLista,
    tiene,
    noSeSuman:
      nombres.length > 0
        ? `Ya tiene ${enumerar(nombres)}: la caja no las suma, cobra la que más le ahorre al cliente.`
        : '',
    pierden: enumerar([...otros].flatMap((id) => buscar(id)?.nombre ?? [])),
    quitar,
    valor,
    piezas,
    efectivo,
    etiqueta: trato.etiqueta,
    valido: quitar || (prod !== null && trato.efectivo !== null && trato.efectivo < precio),
    dejaria: redondearPesos((efectivo ?? 0) - costo),
    bajoCosto: efectivo !== null && efectivo > 0 && efectivo < costo,
    unidad: unidadDe(unidadBaseProducto(prod)).singular,
  };
}

/**
 * Shrinks with what is known: nothing without a product, the product alone while the deal is
 * incomplete, and the full list once it is valid.
 */
function resumen({ vigencia }: DatosPromocion, d: PromocionDerivada): RenglonResumen[] {
  const { prod, quitar, valido, etiqueta, efectivo, bajoCosto } = d;
  if (!prod) return [];
  const producto: RenglonResumen = {
    clave: 'producto',
    etiqueta: 'Producto',
    valor: prod.nombre,
    detalle: `Normal ${formatearPesos(prod.precio)} · cuesta ${formatearPesos(prod.costo)}`,
    fuerte: true,
  };
  // Comes before the validity check because a removal counts as valid but has no price or duration
  // to show.
  if (quitar) {
    return [
      producto,
      { clave: 'tipo', etiqueta: 'Se quita', valor: 'Vuelve al precio normal', detalle: d.tiene },
      { clave: 'pierden', etiqueta: 'También se quita en', valor: d.pierden, tono: 'warn' },
    ];
  }
  if (!valido) return [producto];
  // The gender picks the article, so the text reads 'la pieza' or 'el kilo'.
  const { singular, genero } = unidadDe(unidadBaseProducto(prod));
  return [
    producto,
    {
      clave: 'tipo',
      etiqueta: 'Promoción',
      valor: etiqueta,
      detalle: `Le sale a ${formatearPesos(efectivo)} ${genero === 'f' ? 'la' : 'el'} ${singular}`,
      tono: bajoCosto ? 'warn' : 'ok',
    },
    {
      clave: 'vigencia',
      etiqueta: 'Vigencia',
      valor: OPCIONES_DE_VIGENCIA.find(({ id }) => id === vigencia)?.titulo,
    },
  ];
}

/** Una promoción sencilla en un producto, o quitarle la que tiene. */
export const FLUJO_PROMOCION: FlujoGuiado<DatosPromocion, PromocionDerivada> = {
  id: 'promocion',
  titulo: 'Promoción',
  rapido: false,
  exito: 'Promoción activada',
  // Returning null leaves the general success text in place.
  otroExito: ({ quitar }) => (quitar ? 'Promoción quitada' : null),
  pasos: PASOS_PROMOCION,
  // A type outside the known list isn't accepted. The pieces start at 3, so a package needs just
  // its total, and the duration starts at 'siempre' whatever the opening data says.
  inicial: ({ productoId, tipo, valor, piezas }) => ({
    productoId: idDe(productoId),
    tipo: unaDe(
      tipo,
      OPCIONES_DE_PROMOCION.map(({ id }) => id),
    ),
    valor: textoDe(valor),
    piezas: textoDe(piezas) || '3',
    vigencia: 'siempre',
  }),
  derivar,
  resumen,
  // Both paths change the shop first and word the message from `d`, which was worked out before
  // the change and so still knows the old promotions.
  ejecutar(tienda, { tipo, vigencia }, d) {
    const { prod, valor, piezas, efectivo, etiqueta, unidad } = d;
    if (!prod || !tipo) return SIN_ESE_PRODUCTO;
    const { id: productoId, nombre } = prod;
    const destino = { modulo: 'inventario', productoId, etiqueta: nombre } as const;
    // The product's own promotion goes first, and is skipped if it isn't active. `every` then
    // removes the list ones and stops at the first that fails, so success is reported when all of
    // them are gone.
    if (d.quitar) {
      const quitada =
        (!promoActiva(prod.promo) || tienda.configurarPromocion(productoId, null)) &&
        d.deLista.every((promo) => tienda.quitarPromocion(promo));
      if (!quitada) return noSeHizo(`No pude quitar la promoción de ${nombre}.`);
      const otros = d.pierden && ` También se quitó en ${d.pierden}.`;
      return seHizo(
        `Quité la promoción de ${nombre}: vuelve a ${formatearPesos(prod.precio)}.${otros}`,
        destino,
      );
    }
    // The wording starts with a space and is empty for 'siempre', so it can be appended directly.
    // The stored label becomes '2x1 solo hoy'.
    const hasta = OPCIONES_DE_VIGENCIA.find(({ id }) => id === vigencia)?.dicho ?? '';
    const puesta = tienda.configurarPromocion(productoId, {
      tipo,
      etiqueta: `${etiqueta}${hasta}`,
      valor,
      piezas,
      vigencia,
      activa: true,
    });
    // The shop has the last word: a deal that `valido` accepts can still be turned down here, and
    // then nothing is announced as active.
    if (!puesta) return noSeHizo('A esa promoción le falta un dato, así que no se guardó.');
    const ojo = d.bajoCosto ? ` Ojo, queda por debajo de tu costo (${formatearPesos(prod.costo)}).` : '';
    // An empty notice stays an empty string, so no stray space reaches the message.
    const ademas = d.noSeSuman && ` ${d.noSeSuman}`;
    return seHizo(
      `Activé ${etiqueta} en ${nombre}${hasta}: al cliente le sale cada ${unidad} en ${formatearPesos(efectivo)}.${ademas}${ojo}`,
      destino,
    );
  },
  // Without a product there is nothing to name, so it returns an empty string.
  hecho: (_, { prod, quitar, etiqueta }) =>
    prod ? `${quitar ? 'Sin promoción' : etiqueta} · ${prod.nombre}` : '',
};
