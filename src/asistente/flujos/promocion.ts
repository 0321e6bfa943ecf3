import {
  aCentavos,
  aPesos,
  descontarPorcentaje,
  dividirRedondeando,
  enteroONulo,
  redondearPesos,
} from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import { leerNxM, promoActiva } from '../../base/mostrador.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import { unidadBaseProducto, unidadDe } from '../../reglas/productos/unidades.ts';
import type { ContextoFlujo } from '../../ui/temas/guiado/contexto.ts';
import { idDe, leerDecimal, textoDe, unaDe } from '../../ui/temas/guiado/lecturas.ts';
import {
  type FlujoGuiado,
  noSeHizo,
  type RenglonResumen,
  SIN_ESE_PRODUCTO,
  seHizo,
} from '../../ui/temas/guiado/tipos.ts';
import {
  OPCIONES_DE_PROMOCION,
  OPCIONES_DE_VIGENCIA,
  type TipoDePromocion,
  type VigenciaDePromocion,
} from './promocion.datos.ts';
import { PASOS_PROMOCION } from './promocion.pasos.tsx';

export type DatosPromocion = {
  productoId: string | null;
  tipo: TipoDePromocion | null;
  /** El precio, el porcentaje o el total del paquete. */
  valor: string;
  piezas: string;
  vigencia: VigenciaDePromocion;
};

export interface PromocionDerivada {
  prod: Producto | null;
  /** Las que el mostrador sí aplica a ese producto. */
  opciones: readonly (typeof OPCIONES_DE_PROMOCION)[number][];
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

function opcionesPara(prod: Producto | null): PromocionDerivada['opciones'] {
  const porPieza = unidadBaseProducto(prod) === 'pieza';
  return OPCIONES_DE_PROMOCION.filter((opcion) =>
    opcion.id === 'quitar' ? promoActiva(prod?.promo) : porPieza || !('porPieza' in opcion),
  );
}

interface Trato {
  /** null mientras falte algo. */
  efectivo: Pesos | null;
  etiqueta: string;
}

function leerTrato(tipo: TipoDePromocion | null, precio: Pesos, valor: number, piezas: number): Trato {
  const nxm = leerNxM(tipo);
  if (nxm) {
    const efectivoC = dividirRedondeando(aCentavos(precio) * nxm.paga, nxm.lleva);
    return { efectivo: aPesos(efectivoC), etiqueta: `${tipo}` };
  }
  if (valor <= 0) return { efectivo: null, etiqueta: '' };
  if (tipo === 'precio') return { efectivo: redondearPesos(valor), etiqueta: `A ${formatearPesos(valor)}` };
  if (tipo === 'descuento')
    return { efectivo: aPesos(descontarPorcentaje(aCentavos(precio), valor)), etiqueta: `−${valor}%` };
  return tipo === 'paquete' && piezas > 1
    ? {
        efectivo: aPesos(dividirRedondeando(aCentavos(valor), piezas)),
        etiqueta: `${piezas} × ${formatearPesos(valor)}`,
      }
    : { efectivo: null, etiqueta: '' };
}

function derivar(datos: DatosPromocion, { productos }: ContextoFlujo): PromocionDerivada {
  const prod = productos.find(({ id }) => id === datos.productoId) ?? null;
  const { precio = 0, costo = 0 } = prod ?? {};
  const opciones = opcionesPara(prod);
  const tipo = opciones.find(({ id }) => id === datos.tipo)?.id ?? null;
  const valor = leerDecimal(datos.valor);
  const piezas = enteroONulo(datos.piezas) ?? 0;
  const quitar = prod !== null && tipo === 'quitar';
  const { efectivo, etiqueta } = leerTrato(tipo, precio, valor, piezas);
  return {
    prod,
    opciones,
    quitar,
    valor,
    piezas,
    efectivo,
    etiqueta,
    valido: quitar || (prod !== null && efectivo !== null && efectivo < precio),
    dejaria: redondearPesos((efectivo ?? 0) - costo),
    bajoCosto: efectivo !== null && efectivo > 0 && efectivo < costo,
    unidad: unidadDe(unidadBaseProducto(prod)).singular,
  };
}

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
  if (quitar) return [producto, { clave: 'tipo', etiqueta: 'Se quita', valor: 'Vuelve al precio normal' }];
  if (!valido) return [producto];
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
  pasos: PASOS_PROMOCION,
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
  ejecutar(tienda, { tipo, vigencia }, d) {
    const { prod, valor, piezas, efectivo, etiqueta, unidad } = d;
    if (!prod || !tipo) return SIN_ESE_PRODUCTO;
    const { id: productoId, nombre } = prod;
    const destino = { modulo: 'inventario', productoId, etiqueta: nombre };
    if (d.quitar) {
      return tienda.configurarPromocion(productoId, null)
        ? seHizo(`Quité la promoción de ${nombre}: vuelve a ${formatearPesos(prod.precio)}.`, destino)
        : noSeHizo(`No pude quitar la promoción de ${nombre}.`);
    }
    const hasta = OPCIONES_DE_VIGENCIA.find(({ id }) => id === vigencia)?.dicho ?? '';
    const puesta = tienda.configurarPromocion(productoId, {
      tipo,
      etiqueta: `${etiqueta}${hasta}`,
      valor,
      piezas,
      vigencia,
      activa: true,
    });
    if (!puesta) return noSeHizo('A esa promoción le falta un dato, así que no se guardó.');
    const ojo = d.bajoCosto ? ` Ojo, queda por debajo de tu costo (${formatearPesos(prod.costo)}).` : '';
    return seHizo(
      `Activé ${etiqueta} en ${nombre}${hasta}: al cliente le sale cada ${unidad} en ${formatearPesos(efectivo)}.${ojo}`,
      destino,
    );
  },
  hecho: (_, { prod, quitar, etiqueta }) =>
    prod ? `${quitar ? 'Sin promoción' : etiqueta} · ${prod.nombre}` : '',
};
