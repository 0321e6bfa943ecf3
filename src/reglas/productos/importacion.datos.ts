import { MAX_CIFRA } from '../../base/dinero.ts';

export type CampoImportacion =
  'nombre' | 'codigo' | 'precio' | 'costo' | 'existencia' | 'categoria' | 'unidad' | 'minimo';

export interface ColumnaImportacion {
  id: CampoImportacion;
  etiqueta: string;
  obligatorio: boolean;
  /** Los títulos que la nombran, como los deja `textoDeEncabezado`. */
  titulos: readonly string[];
}

const columna = (id: CampoImportacion, etiqueta: string, titulos: string): ColumnaImportacion => ({
  id,
  etiqueta,
  obligatorio: id === 'nombre' || id === 'precio',
  titulos: titulos.split(', '),
});

/** Lo que se puede traer de una hoja de cálculo. */
export const COLUMNAS_IMPORTACION: readonly ColumnaImportacion[] = [
  columna(
    'nombre',
    'Nombre del producto',
    'nombre, producto, descripcion, articulo, concepto, nombre del producto, descripcion del producto',
  ),
  columna(
    'codigo',
    'Código de barras',
    'codigo, codigo de barras, barras, sku, clave, upc, ean, cod, codigo barras, codigo de barra, cod barras, cod de barras, cod barra',
  ),
  columna(
    'precio',
    'Precio de venta',
    'precio, precio venta, precio de venta, venta, pvp, precio publico, precio al publico, p venta, precio unitario',
  ),
  columna(
    'costo',
    'Costo (lo que te cuesta)',
    'costo, precio compra, precio de compra, compra, costo unitario, p compra, precio costo, p costo, ultimo costo, costo promedio, costo s iva, costo sin iva, costo con iva',
  ),
  columna(
    'existencia',
    'Existencia',
    'existencia, existencias, stock, cantidad, cant, inventario, piezas, disponible, inv, exist',
  ),
  columna('categoria', 'Categoría', 'categoria, departamento, familia, linea, grupo, depto, seccion'),
  columna(
    'unidad',
    'Se vende por',
    'unidad, medida, um, unidad de medida, se vende por, tipo de venta, u medida, u m',
  ),
  columna('minimo', 'Existencia mínima', 'minimo, stock minimo, inv minimo, existencia minima, min'),
];

/** El precio, el costo o la existencia más grande que se cree. */
export const MAX_CIFRA_IMPORTACION = MAX_CIFRA;

/** La hoja de ejemplo que se descarga. El código va como texto para que no pierda ceros. */
export const PLANTILLA_IMPORTACION: readonly (readonly (string | number)[])[] = [
  ['Nombre', 'Código de barras', 'Precio de venta', 'Costo', 'Existencia', 'Categoría', 'Unidad'],
  ['Coca-Cola 600ml', '7501055300075', 18, 13.5, 24, 'Bebidas', 'pieza'],
  ['Queso panela', '', 120, 95, 3.5, 'Lácteos', 'kilo'],
  ['Pan de dulce', '', 8, 5, 30, 'Panadería', 'pieza'],
];
