import {
  aCentavos,
  aPesos,
  cifraPositiva,
  descontarPorcentaje,
  dividirRedondeando,
  leerNumero,
  redondearCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import { escribirPesos } from '../../base/formatos.ts';
import type { CambioCampo } from '../../base/tipos/actividad.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Centavos, IdDe, Milisegundos, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';
import {
  type BorradorProducto,
  borradorDeProducto,
  MAX_ACCESOS_RAPIDOS,
  margenRedondeado,
  parcheDeBorrador,
  ponerPrecioBase,
  precioBaseDelFormulario,
  precioParaMargenDelFormulario,
} from './edicion.ts';
import { cambiosDeBorrador, type NombresDeEdicion } from './edicionCambios.ts';
import { validarFormularioProducto } from './edicionRevision.ts';
import { preciosQueSeQuedan } from './preciosAparte.ts';

/** Un mismo cambio a muchos productos: uno a la vez, y cada renglón es la edición de ese producto. */

export type AccionDeLoteId = 'precio' | 'costo' | 'categoria' | 'proveedor' | 'minimo' | 'acceso';

export interface AccionDeLote {
  id: AccionDeLoteId;
  titulo: string;
  /** Lo que no se le cambió a quien quedó igual. */
  conteo: string;
  /** Lo que se escribe en cada renglón; sin él, se elige una vez para todos. */
  a?: 'dinero' | 'cantidad';
}

const ACCIONES: readonly AccionDeLote[] = [
  { id: 'precio', titulo: 'Cambiar el precio', conteo: 'el precio', a: 'dinero' },
  { id: 'costo', titulo: 'Cambiar el costo', conteo: 'el costo', a: 'dinero' },
  { id: 'categoria', titulo: 'Cambiar la categoría', conteo: 'la categoría' },
  { id: 'proveedor', titulo: 'Cambiar el proveedor', conteo: 'el proveedor' },
  { id: 'minimo', titulo: 'Cambiar el aviso de mínimo', conteo: 'el mínimo', a: 'cantidad' },
  { id: 'acceso', titulo: 'Acceso rápido en la caja', conteo: 'el acceso rápido' },
];

export const accionesDeLote = ({ discreto }: { discreto: boolean }): readonly AccionDeLote[] =>
  discreto ? ACCIONES.filter(({ id }) => id !== 'costo') : ACCIONES;

const MODOS_DE_CAMBIO = [
  { id: 'igual', titulo: 'El mismo' },
  { id: 'mas', titulo: 'Subir pesos' },
  { id: 'menos', titulo: 'Bajar pesos' },
  { id: 'masPct', titulo: 'Subir %' },
  { id: 'menosPct', titulo: 'Bajar %' },
  { id: 'margen', titulo: 'A un margen' },
] as const;
export type ModoDeCambio = (typeof MODOS_DE_CAMBIO)[number]['id'];

/** Las maneras de llenar todos los renglones de una vez. */
export function modosDeCambio({ id, a }: AccionDeLote): readonly { id: ModoDeCambio; titulo: string }[] {
  if (!a) return [];
  if (a === 'cantidad') return MODOS_DE_CAMBIO.slice(0, 1);
  return id === 'precio' ? MODOS_DE_CAMBIO : MODOS_DE_CAMBIO.filter((modo) => modo.id !== 'margen');
}

/** Lo que se elige una vez para todos; null mientras no se elija. */
export interface EleccionDeLote {
  categoria: string | null;
  sub: string;
  proveedorId: IdDe<'proveedor'> | null;
  acceso: boolean | null;
}

export const SIN_ELECCION: EleccionDeLote = { categoria: null, sub: '', proveedorId: null, acceso: null };

/** La edición de un producto con solo ese cambio. */
export function camposDeLote(
  producto: Producto,
  accion: AccionDeLoteId,
  valor: string,
  comun: EleccionDeLote,
): BorradorProducto {
  const f = borradorDeProducto(producto);
  return { ...f, ...cambioDeLote(f, accion, valor.trim(), comun) };
}

function cambioDeLote(
  f: BorradorProducto,
  accion: AccionDeLoteId,
  valor: string,
  { categoria, sub, proveedorId, acceso }: EleccionDeLote,
): Partial<BorradorProducto> {
  switch (accion) {
    case 'precio':
      return valor ? ponerPrecioBase(f, valor) : {};
    case 'costo':
      return valor ? { costo: valor } : {};
    case 'minimo':
      return valor ? { minimo: valor } : {};
    case 'categoria':
      return categoria === null ? {} : { categoria, sub };
    case 'proveedor':
      return proveedorId === null ? {} : { proveedorId };
    case 'acceso':
      return acceso === null ? {} : { fijo: acceso };
  }
}

/** Lo que se escribió en un renglón. */
export interface EscritoEnLote {
  texto: string;
  /** Lo que el producto tenía al escribirlo: otra caja puede cambiarlo antes de que se guarde. */
  sobre: number | null;
}

export const SIN_ESCRIBIR: EscritoEnLote = { texto: '', sobre: null };

export const escribirSobre = (
  producto: Producto | null | undefined,
  accion: 'precio' | 'costo' | 'minimo',
  texto: string,
): EscritoEnLote => ({ texto, sobre: producto?.[accion] ?? 0 });

/** Lo que tenía el producto si cambió después de escribirle; null si sigue igual. */
export function cambioDespues(
  producto: Producto,
  accion: AccionDeLoteId,
  { texto, sobre }: EscritoEnLote,
): number | null {
  const seEscribe = accion === 'precio' || accion === 'costo' || accion === 'minimo';
  return seEscribe && texto.trim() && sobre !== (producto[accion] ?? 0) ? sobre : null;
}

/** Cómo va el renglón de un producto. */
export interface EstadoRenglonLote {
  /** Se le pidió algo, aunque ya estuviera así. */
  tocado: boolean;
  cambios: CambioCampo[];
  hecho: boolean;
  problema: string | null;
  margen: Porcentaje | null;
  /** Lo que deja una unidad. */
  deja: Pesos | null;
  notas: NotaDeCambio[];
  parche: Partial<Producto> | null;
}

export function estadoRenglonLote(
  producto: Producto,
  accion: AccionDeLoteId,
  valor: string,
  { ahora, comun, ...nombres }: NombresDeEdicion & { comun: EleccionDeLote; ahora: Milisegundos },
): EstadoRenglonLote {
  const f = camposDeLote(producto, accion, valor, comun);
  const cambios = cambiosDeBorrador(producto, f, nombres);
  const seEscribe = ACCIONES.some(({ id, a }) => id === accion && a);
  const tocado = seEscribe ? valor.trim() !== '' : cambios.length > 0;
  const problema = tocado
    ? validarFormularioProducto(f, { prod: producto, productos: [], apartado: 0, fijos: 0 })
    : null;
  const parche = problema ? null : parcheDeBorrador(producto, f, { ahora });
  const precio = precioBaseDelFormulario(f);
  const costo = cifraPositiva(f.costo);
  return {
    tocado,
    cambios,
    hecho: !problema && tocado && cambios.length > 0,
    problema,
    margen: margenRedondeado(f),
    deja: precio !== null && costo !== null ? redondearPesos(precio - costo) : null,
    notas: accion === 'precio' && parche ? notaCambioDePrecio(producto, parche) : [],
    parche,
  };
}

export interface NotaDeCambio {
  texto: string;
  cuidado?: true;
}

/** Lo que conviene saber del precio nuevo. */
export function notaCambioDePrecio(producto: Producto, { precio = 0 }: Partial<Producto>): NotaDeCambio[] {
  const notas: NotaDeCambio[] = [];
  if (precio > 0 && producto.costo > 0 && precio < producto.costo) {
    notas.push({ texto: 'Queda abajo de lo que te cuesta.', cuidado: true });
  }
  if (precio === producto.precio) return notas;
  const seQuedan = preciosQueSeQuedan(producto, { precio, costo: null });
  if (seQuedan) notas.push({ texto: seQuedan });
  if (producto.venta?.formas?.length) notas.push({ texto: 'Sus formas de venta conservan su precio.' });
  return notas;
}

export interface CambioParaTodos {
  accion: AccionDeLoteId;
  modo: ModoDeCambio;
  valor: string;
}

/** Lo que hay que escribir en el renglón de ese producto, o null si la regla no le queda. */
export function aplicarCambioDeLote(
  { accion, modo, valor }: CambioParaTodos,
  producto: Producto,
): string | null {
  const n = leerNumero(valor);
  if (n === null || n < 0) return null;
  if (accion === 'minimo') return modo === 'igual' ? String(redondearCantidad(n)) : null;
  if (accion === 'precio' && n === 0) return null;
  if (modo === 'margen') {
    const precio = accion === 'precio' ? precioParaMargenDelFormulario(producto.costo, n) : null;
    return precio === null ? null : escribirPesos(precio);
  }
  const queda = cambiarCentavos(aCentavos(accion === 'costo' ? producto.costo : producto.precio), modo, n);
  return queda > 0 ? escribirPesos(aPesos(queda)) : null;
}

function cambiarCentavos(actualC: Centavos, modo: Exclude<ModoDeCambio, 'margen'>, n: number): number {
  switch (modo) {
    case 'igual':
      return aCentavos(n);
    case 'mas':
      return actualC + aCentavos(n);
    case 'menos':
      return actualC - aCentavos(n);
    case 'masPct':
      // El porcentaje cuenta hasta un decimal.
      return dividirRedondeando(actualC * Math.round((100 + n) * 10), 1000);
    case 'menosPct':
      return n < 100 ? descontarPorcentaje(actualC, n) : 0;
  }
}

/** Por qué no caben todos en el mostrador, o null si caben. */
export function problemaDeAccesosRapidos(
  elegidos: readonly Producto[],
  enVenta: readonly Producto[],
  acceso: boolean | null,
): string | null {
  if (!acceso) return null;
  const hay = enVenta.filter((p) => p.fijo).length;
  const quedarian = hay + elegidos.filter((p) => !p.fijo).length;
  return quedarian > MAX_ACCESOS_RAPIDOS
    ? `Caben ${MAX_ACCESOS_RAPIDOS} accesos rápidos y quedarían ${quedarian}.`
    : null;
}
