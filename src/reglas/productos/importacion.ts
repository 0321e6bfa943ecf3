import { aCentavos, redondearCantidad, redondearPesos } from '../../base/dinero.ts';
import { claveDeNombre } from '../../base/repetidos.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { Categoria, Producto, ProductoNuevo } from '../../base/tipos/catalogo.ts';
import type { Cantidad, IdDe, Pesos, UnidadBase } from '../../base/tipos/comunes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import {
  calcularProductoCompleto,
  formularioCompletoVacio,
  productoDeFormularioCompleto,
} from './formularioCompleto.ts';
import {
  type Hoja,
  leerNumeroDeHoja,
  type MapaDeColumnas,
  textoDeCelda,
  textoDeEncabezado,
  unidadDeCelda,
} from './hojaDeCalculo.ts';
import { type CampoImportacion, MAX_CIFRA_IMPORTACION } from './importacion.datos.ts';
import { MODO_POR_BASE } from './unidades.ts';

export interface RenglonImportado {
  /** Número de fila en la hoja, desde 1. */
  renglon: number;
  estado: 'nuevo' | 'repetido' | 'error';
  errores: string[];
  avisos: string[];
  nombre: string;
  codigo: string;
  precio: Pesos | null;
  costo: Pesos | null;
  existencia: Cantidad;
  minimo: Cantidad | null;
  unidad: UnidadBase;
  categoriaId: IdDe<'categoria'> | null;
  /** El nombre de una categoría que todavía no existe. */
  categoriaNueva: string | null;
}

export interface ResumenImportacion {
  filas: RenglonImportado[];
  nuevos: number;
  repetidos: number;
  conError: number;
  conAviso: number;
  categoriasNuevas: string[];
}

const SIN_COSTO = 'no trae costo: su ganancia no se podrá calcular hasta que se lo pongas';
const DE_BAJA = 'Está dado de baja: ponlo en venta desde Dar de baja › Aún en almacén.';

type FilaLeida = Pick<
  RenglonImportado,
  'nombre' | 'codigo' | 'precio' | 'costo' | 'existencia' | 'minimo' | 'unidad'
>;

/** Lo que conviene leer de cada producto; sin costo pueden venir todos. */
export const avisosParaLeer = ({ avisos }: Pick<RenglonImportado, 'avisos'>): string[] =>
  avisos.filter((aviso) => aviso !== SIN_COSTO);

/** Excel guarda un código largo como "7.50106E+12": se perdieron sus cifras, y muchos quedan iguales. */
const CODIGO_RECORTADO = /^\d+(?:[.,]\d+)?E\+\d+$/i;

/** Cómo se llama, sin código, el renglón que suma la hoja. */
const TOTAL = /^total(es)?( general)?$/;

const estaEscrita = (celdas: Hoja[number]): celdas is readonly unknown[] =>
  Boolean(celdas?.some((celda) => textoDeCelda(celda)));

function leerFila(celdas: readonly unknown[], mapa: MapaDeColumnas): FilaLeida & { categoria: string } {
  const celda = (campo: CampoImportacion) => {
    const columna = mapa[campo];
    return columna === undefined ? undefined : celdas[columna];
  };
  const minimo = leerNumeroDeHoja(celda('minimo'));
  return {
    nombre: textoDeCelda(celda('nombre')),
    // Guardado como número llega con decimales, 7501055300075.0; y como texto, con el apóstrofo que lo marca.
    codigo: textoDeCelda(celda('codigo'))
      .replaceAll(' ', '')
      .replace(/^'|\.0+$/g, ''),
    precio: leerNumeroDeHoja(celda('precio')),
    costo: leerNumeroDeHoja(celda('costo')),
    // A la milésima antes de cortar decimales: una fórmula deja 23.9999999 donde hay 24.
    existencia: redondearCantidad(leerNumeroDeHoja(celda('existencia')) ?? 0),
    minimo: minimo !== null && minimo >= 0 ? minimo : null,
    unidad: unidadDeCelda(celda('unidad')),
    categoria: textoDeCelda(celda('categoria')),
  };
}

function erroresDeFila({ nombre, precio, costo, existencia }: FilaLeida): string[] {
  const errores: string[] = [];
  if (!nombre) errores.push('no tiene nombre');
  if (precio === null) errores.push('no tiene precio de venta');
  else if (precio > MAX_CIFRA_IMPORTACION) errores.push('el precio no es una cifra razonable');
  else if (aCentavos(precio) <= 0) errores.push('el precio de venta no es mayor que cero');
  if (existencia < 0) errores.push('la existencia es negativa');
  if (existencia > MAX_CIFRA_IMPORTACION) errores.push('la existencia no es una cifra razonable');
  if (costo !== null && costo > MAX_CIFRA_IMPORTACION) errores.push('el costo no es una cifra razonable');
  if (costo !== null && costo < 0) errores.push('el costo es negativo');
  return errores;
}

function avisosDeFila({ precio, costo, existencia, unidad }: FilaLeida, sinErrores: boolean): string[] {
  const avisos: string[] = [];
  if (unidad === 'pieza' && !Number.isInteger(existencia)) {
    avisos.push('la existencia trae decimales y se vende por pieza: se redondea hacia abajo');
  }
  if (!sinErrores) return avisos;
  if (!costo) avisos.push(SIN_COSTO);
  else if (precio !== null && costo > precio) avisos.push('el costo es mayor que el precio de venta');
  return avisos;
}

interface CatalogoActual {
  productos: readonly Pick<Producto, 'id' | 'nombre' | 'codigo'>[];
  categorias: readonly Pick<Categoria, 'id' | 'nombre'>[];
  /** Ids de los productos dados de baja. */
  deBaja?: ReadonlySet<string> | null;
}

/** Los nombres y códigos ya tomados, con el producto que los tiene o null si es de la misma hoja. */
function yaTomados(productos: CatalogoActual['productos']) {
  const porNombre = new Map<string, string | null>();
  const porCodigo = new Map<string, string | null>();
  for (const p of productos) {
    porNombre.set(claveDeNombre(p), p.id);
    const codigo = String(p.codigo ?? '').trim();
    if (codigo) porCodigo.set(codigo, p.id);
  }
  return { porNombre, porCodigo };
}

export interface HojaPorRevisar {
  matriz: Hoja;
  /** En qué renglón de la hoja está cada fila, como los numera Excel; sin ellos, van seguidas desde el 1. */
  renglones?: readonly number[];
  mapa: MapaDeColumnas;
  filaTitulos: number;
}

/** Revisa la hoja contra el catálogo y contra sus propias filas. Se detiene en cada una: pueden ser miles. */
export function* revisarFilasImportacion(
  { matriz, renglones, mapa, filaTitulos }: HojaPorRevisar,
  { productos, categorias, deBaja }: CatalogoActual,
): Generator<void, ResumenImportacion> {
  const { porNombre, porCodigo } = yaTomados(productos);
  const idDeCategoria = new Map(categorias.map((c) => [normalizarTexto(c.nombre), c.id]));
  const categoriasNuevas = new Map<string, string>();
  const filas: RenglonImportado[] = [];
  const ultima = matriz.findLastIndex(estaEscrita);

  for (let i = filaTitulos + 1; i < matriz.length; i++) {
    yield;
    const celdas = matriz[i];
    if (!estaEscrita(celdas)) continue;
    const { categoria, ...fila } = leerFila(celdas, mapa);
    if (i === ultima && TOTAL.test(textoDeEncabezado(`${fila.codigo} ${fila.nombre}`))) continue;
    const errores = erroresDeFila(fila);
    const avisos = avisosDeFila(fila, errores.length === 0);
    if (CODIGO_RECORTADO.test(fila.codigo)) {
      avisos.push(`Excel recortó su código (${fila.codigo}): entra sin él, pásalo después por el lector`);
      fila.codigo = '';
    }

    const clave = normalizarTexto(fila.nombre);
    let estado: RenglonImportado['estado'] = 'error';
    if (errores.length === 0) {
      const repetido = porNombre.has(clave) || porCodigo.has(fila.codigo);
      estado = repetido ? 'repetido' : 'nuevo';
      if (repetido) {
        const iguales = [porNombre.get(clave), porCodigo.get(fila.codigo)];
        if (iguales.some((id) => id && deBaja?.has(id))) avisos.push(DE_BAJA);
      } else {
        porNombre.set(clave, null);
        if (fila.codigo) porCodigo.set(fila.codigo, null);
      }
    }

    const claveCategoria = normalizarTexto(categoria);
    const categoriaId = (categoria && idDeCategoria.get(claveCategoria)) || null;
    // Se llama como la escribió el primero, entre quien entre antes.
    const comoElPrimero = categoriasNuevas.get(claveCategoria) ?? categoria;
    const categoriaNueva = categoriaId ? null : comoElPrimero || null;
    if (estado === 'nuevo' && categoriaNueva && !categoriasNuevas.has(claveCategoria)) {
      categoriasNuevas.set(claveCategoria, categoriaNueva);
    }
    const existencia = fila.unidad === 'pieza' ? Math.floor(fila.existencia) : fila.existencia;
    const renglon = renglones?.[i] ?? i + 1;
    filas.push({ renglon, estado, errores, avisos, ...fila, existencia, categoriaId, categoriaNueva });
  }

  const cuantas = (estado: RenglonImportado['estado']) => filas.filter((f) => f.estado === estado).length;
  return {
    filas,
    nuevos: cuantas('nuevo'),
    repetidos: cuantas('repetido'),
    conError: cuantas('error'),
    conAviso: filas.filter((f) => f.estado === 'nuevo' && f.avisos.length > 0).length,
    categoriasNuevas: [...categoriasNuevas.values()],
  };
}

/** Lo que falta de una importación que se quedó a medias: las filas que todavía no están en el catálogo. */
export function filasPorEntrar(
  filas: readonly RenglonImportado[],
  productos: CatalogoActual['productos'],
): RenglonImportado[] {
  const { porNombre, porCodigo } = yaTomados(productos);
  return filas.filter(
    ({ nombre, codigo }) => !porNombre.has(normalizarTexto(nombre)) && !porCodigo.has(codigo),
  );
}

/** El producto de una fila aceptada, hecho con el formulario completo como cualquier otro. */
export function productoDeFila(
  fila: RenglonImportado,
  categoriaId: IdDe<'categoria'> | null,
  config?: ConfigTienda | null,
): ProductoNuevo {
  const costo = Math.max(0, redondearPesos(fila.costo ?? 0));
  const formulario = formularioCompletoVacio({
    nombre: fila.nombre,
    codigo: fila.codigo,
    categoria: categoriaId,
    unidadCompra: fila.unidad,
    unidadContenido: fila.unidad,
    base: fila.unidad,
    modos: [MODO_POR_BASE[fila.unidad]],
    sueltas: 1,
    // El formulario no admite una compra gratis; el costo de verdad se pone abajo.
    pagado: costo || 1,
    precio: fila.precio ?? '',
    precioTocado: true,
    minimoAuto: fila.minimo === null,
    minimo: fila.minimo ?? '',
  });
  const producto = productoDeFormularioCompleto(formulario, calcularProductoCompleto(formulario, config));
  return {
    ...producto,
    ...(producto.compra && { compra: { ...producto.compra, precioUnidad: costo } }),
    costo,
    costoProveedor: costo,
    stock: Number.isFinite(fila.existencia) ? fila.existencia : 0,
    pesaje: null,
  };
}
