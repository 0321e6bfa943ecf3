import { aCentavos, aPesos, leerNumero, pesosPositivos } from '../../base/dinero.ts';
import { escribirPesos } from '../../base/formatos.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Pesos } from '../../base/tipos/comunes.ts';
import { type AvisoMargen, avisoDeMargen } from '../productos/avisosDeMargen.ts';
import { precioQueEstorba, preciosQueSeQuedan } from '../productos/preciosAparte.ts';
import { unidadBaseProducto } from '../productos/unidades.ts';
import {
  type CambioDeCosto,
  calcularLlegada,
  cambioDeCosto,
  costoPorUnidad,
  type Llegada,
  revisarLlegada,
} from './llegada.ts';

/** Un producto de un pedido que trajo varios: lo que se va escribiendo en su renglón. */
export interface BorradorDeRenglon {
  llego: string;
  total: string;
  /** null mientras nadie lo toca: vale el que ya tiene. */
  precio: string | null;
}

export const RENGLON_VACIO: BorradorDeRenglon = { llego: '', total: '', precio: null };

export interface PreviaDeRenglon {
  tocado: boolean;
  c: Llegada;
  costo: Pesos | null;
  final: Cantidad | null;
  /** Cero si el renglón no está listo. */
  totalC: Centavos;
  hecho: boolean;
  problema: string | null;
  /** El que se ve, tecleado o no. */
  precio: string;
  comparacion: CambioDeCosto | null;
  deja: AvisoMargen | null;
  /** El mayoreo, si no sigue al precio o al costo de esta entrega. */
  seQuedan: string | null;
}

/** Solo van por pieza: lo que se vende a granel pregunta lo que sobró. */
export function previaRenglonReabasto(prod: Producto, escrito: BorradorDeRenglon): PreviaDeRenglon {
  const { llego, total } = escrito;
  const precio = escrito.precio ?? (prod.precio > 0 ? escribirPesos(prod.precio) : '');
  const c = calcularLlegada({ suelto: false, stock: prod.stock, llego, sobra: null, sobrante: null });
  const costo = costoPorUnidad(total, c.entra);
  const nuevoPrecio = leerNumero(escrito.precio);
  const otroPrecio = nuevoPrecio !== null && aCentavos(nuevoPrecio) !== aCentavos(prod.precio);
  const tocado = llego.trim() !== '' || total.trim() !== '' || otroPrecio;
  const problema = tocado
    ? (problemaDeRenglon(c, total, precio) ?? precioQueEstorba(prod, pesosPositivos(escrito.precio)))
    : null;
  const hecho = tocado && !problema;
  return {
    tocado,
    c,
    costo,
    final: c.final,
    totalC: hecho ? aCentavos(pesosPositivos(total)) : 0,
    hecho,
    problema,
    precio,
    comparacion: cambioDeCosto({
      ahora: costo,
      antes: prod.costoProveedor || prod.costo,
      cantidad: c.entra,
      unidad: 'pieza',
    }),
    deja: avisoDeMargen({ precio, costo, unidad: 'pieza' }),
    seQuedan: preciosQueSeQuedan(prod, { precio: pesosPositivos(precio), costo }),
  };
}

function problemaDeRenglon(c: Llegada, total: string, precio: string): string | null {
  const llegada = revisarLlegada({ suelto: false, pregunta: 'cuántas piezas', sobra: null, c });
  if (llegada) return llegada;
  if (pesosPositivos(total) === null) return 'Escribe cuánto costó.';
  return pesosPositivos(precio) === null ? 'Escribe el precio de venta.' : null;
}

export const totalDeRenglones = (previas: readonly Pick<PreviaDeRenglon, 'totalC'>[]): Pesos =>
  aPesos(previas.reduce((suma, { totalC }) => suma + totalC, 0));

/** El proveedor de todos ellos; vacío si no es uno solo. */
export function proveedorComun(productos: readonly Pick<Producto, 'proveedorId'>[]): string {
  const [primero, ...demas] = productos.map(({ proveedorId }) => proveedorId ?? '');
  return demas.every((id) => id === primero) ? (primero ?? '') : '';
}

/** Por qué un producto no entra en un pedido de varios. */
export const avisoSurtidoPorPieza = (producto: Producto): string | null =>
  unidadBaseProducto(producto) === 'pieza' ? null : 'Se surte uno por uno: pregunta lo que sobró';
