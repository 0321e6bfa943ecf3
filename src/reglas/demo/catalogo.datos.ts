/*
 * Holds the demo store's stock list, suppliers and unmet requests, and joins the first two. Rows
 * go through productoDemo, which turns positional values into product objects without a supplier;
 * PRODUCTOS_DEMO then looks up each product's category in PROVEEDOR_POR_CATEGORIA_DEMO and adds
 * the supplier id. The ids tie the tables together: supplier ids appear in that map, and product
 * ids such as b1 or v5 are used by the deliveries and losses of the history data. Renaming an id
 * or a category here means changing those references too.
 */
import type { Producto, Solicitud } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import type { Proveedor } from '../../base/tipos/proveedores.ts';

/**
 * A catalog row before its supplier is known. Leaving proveedorId out of the type keeps the table
 * from naming a supplier by hand, so the category decides it and two products of the same category
 * can't end up with different ones.
 */
export type ProductoDemo = Omit<Producto, 'proveedorId'>;

/**
 * Builds one row from positional arguments, so order matters: costo, precio, stock, minimo and
 * ventaDiaria are five plain numbers in a row, easy to swap without a type error. The unit comes
 * from extras.granel: Queso Oaxaca sets it and is sold by kg, so its stock of 4.5 means kilos,
 * while Cilantro leaves it out and counts as pieza. The extras are spread last and add just the
 * keys that were given, so a row without them has no empaque, mayoreo, promo or caduca key at all.
 */
const productoDemo = (
  id: string,
  nombre: string,
  codigo: string | null,
  categoria: string,
  sub: string | null,
  costo: Pesos,
  precio: Pesos,
  stock: Cantidad,
  minimo: Cantidad,
  ventaDiaria: Cantidad,
  extras: Pick<Producto, 'empaque' | 'mayoreo' | 'promo' | 'caduca' | 'granel'> = {},
): ProductoDemo => ({
  id,
  nombre,
  codigo,
  categoria,
  sub,
  unidad: extras.granel ? 'kg' : 'pieza',
  costo,
  precio,
  stock,
  minimo,
  ventaDiaria,
  ...extras,
});

/**
 * El orden cuenta: la historia se sortea sobre él. A algunos códigos no les cuadra el dígito
 * verificador, y así van: un código se acepta como viene.
 */
// biome-ignore format: se lee como tabla, un producto por renglón
export const CATALOGO_DEMO: readonly ProductoDemo[] = [
  productoDemo('b1', 'Coca-Cola 600ml', '7501055310241', 'bebidas', 'Refrescos', 12, 18, 48, 24, 10, { empaque: { nombre: 'Caja', contiene: 24 }, mayoreo: { desde: 12, precio: 15 } }),
  productoDemo('b2', 'Coca-Cola 2L', '7501055363001', 'bebidas', 'Refrescos', 26, 38, 18, 12, 4, { empaque: { nombre: 'Caja', contiene: 8 } }),
  productoDemo('b3', 'Sprite 600ml', '7501055310555', 'bebidas', 'Refrescos', 12, 18, 22, 12, 4, { empaque: { nombre: 'Caja', contiene: 24 } }),
  productoDemo('b4', 'Fanta Naranja 600ml', '7501055310777', 'bebidas', 'Refrescos', 12, 18, 15, 12, 3),
  productoDemo('b5', 'Pepsi 600ml', '7501000920013', 'bebidas', 'Refrescos', 11, 17, 19, 12, 3),
  productoDemo('b6', 'Agua Ciel 1L', '7501055363513', 'bebidas', 'Aguas', 8, 12, 44, 24, 9, { empaque: { nombre: 'Paquete', contiene: 12 }, mayoreo: { desde: 12, precio: 10 }, promo: { etiqueta: '2x1 fin de semana', tipo: '2x1', activa: true } }),
  productoDemo('b7', 'Bonafont 1.5L', '7501086800018', 'bebidas', 'Aguas', 13, 19, 20, 12, 4),
  productoDemo('b8', 'Electrolit Uva', '7501125100017', 'bebidas', 'Aguas', 26, 38, 12, 6, 2),
  productoDemo('b9', 'Jumex Mango 335ml', '7501020500019', 'bebidas', 'Jugos', 10, 16, 24, 12, 4),
  productoDemo('b10', 'Ruzor Guayaba 500ml', '7501030400015', 'bebidas', 'Jugos', 11, 17, 16, 12, 3),
  productoDemo('b11', 'Cerveza Corona 355ml', '7501064191008', 'bebidas', 'Cerveza y alcohol', 18, 25, 36, 24, 8, { empaque: { nombre: 'Cartón', contiene: 24 }, mayoreo: { desde: 6, precio: 22 } }),
  productoDemo('b12', 'Cerveza Tecate 355ml', '7501064192005', 'bebidas', 'Cerveza y alcohol', 16, 23, 30, 24, 6, { empaque: { nombre: 'Cartón', contiene: 24 } }),
  productoDemo('l1', 'Leche Lala Entera 1L', '7501020511329', 'lacteos', null, 20, 26, 9, 12, 6, { caduca: true, empaque: { nombre: 'Reja', contiene: 12 } }),
  productoDemo('l2', 'Yogurt Danone Fresa', '7501031311118', 'lacteos', null, 11, 17, 18, 10, 3, { caduca: true }),
  productoDemo('l3', 'Queso Oaxaca', null, 'lacteos', null, 110, 150, 4.5, 3, 1, { granel: true }),
  productoDemo('l4', 'Crema Lala 450ml', '7501020590019', 'lacteos', null, 28, 38, 10, 6, 2, { caduca: true }),
  productoDemo('l5', 'Huevo blanco', null, 'lacteos', null, 32, 42, 18, 10, 4, { granel: true }),
  productoDemo('l6', 'Mantequilla Gloria 90g', '7501020590514', 'lacteos', null, 16, 24, 8, 3, 0.2, { caduca: true }),
  productoDemo('a1', 'Atún Dolores en agua', '7501030000010', 'abarrotes', 'Enlatados', 17, 25, 26, 12, 3),
  productoDemo('a2', 'Chiles jalapeños La Costeña', '7501017000010', 'abarrotes', 'Enlatados', 14, 21, 18, 10, 2),
  productoDemo('a3', 'Frijoles refritos La Sierra', '7501017001017', 'abarrotes', 'Enlatados', 15, 22, 14, 10, 2),
  productoDemo('a4', 'Sopa Maruchan camarón', '7501071301010', 'abarrotes', 'Pastas y sopas', 11, 17, 30, 18, 5),
  productoDemo('a5', 'Espagueti La Moderna 200g', '7501010101018', 'abarrotes', 'Pastas y sopas', 8, 13, 22, 12, 3),
  productoDemo('a6', 'Aceite 1-2-3 1L', '7501011100016', 'abarrotes', 'Aceite', 34, 46, 12, 8, 2),
  productoDemo('a7', 'Harina Maseca 1kg', '7501020522011', 'abarrotes', 'Harinas', 21, 29, 16, 10, 3),
  productoDemo('a8', 'Café Nescafé 100g', '7501059200019', 'abarrotes', 'Café y té', 58, 78, 8, 6, 1),
  productoDemo('a9', 'Té Lipton 25 sobres', '7501011300019', 'abarrotes', 'Café y té', 24, 34, 9, 6, 1),
  productoDemo('a10', 'Vinagre Clemente Jacques 500ml', '7501017002014', 'abarrotes', 'Enlatados', 11, 17, 9, 4, 0.2),
  productoDemo('a11', 'Harina para Hot Cakes Gamesa 500g', '7501000612017', 'abarrotes', 'Harinas', 24, 34, 7, 3, 0.2),
  productoDemo('t1', 'Sabritas Adobadas 45g', '7501011129604', 'botanas', 'Frituras', 13, 19, 31, 20, 7, { empaque: { nombre: 'Caja', contiene: 20 } }),
  productoDemo('t2', 'Doritos Nacho 62g', '7501011140012', 'botanas', 'Frituras', 15, 22, 24, 16, 5),
  productoDemo('t3', 'Cheetos Torciditos 54g', '7501011150011', 'botanas', 'Frituras', 13, 19, 20, 16, 4),
  productoDemo('t4', 'Galletas Marías 170g', '7501000633302', 'botanas', 'Galletas', 12, 17, 22, 12, 3),
  productoDemo('t5', 'Emperador Chocolate', '7501000640010', 'botanas', 'Galletas', 16, 23, 18, 12, 3),
  productoDemo('t6', 'Paleta Payaso', '7501000110018', 'botanas', 'Dulces', 9, 15, 26, 15, 4),
  productoDemo('t7', 'Chicles Trident', '7501058600019', 'botanas', 'Dulces', 12, 18, 20, 12, 3),
  productoDemo('t8', "Gelatina D'Gari Fresa", '7501020400018', 'botanas', 'Dulces', 9, 14, 12, 4, 0.2),
  productoDemo('f1', 'Limón', null, 'frutas', null, 18, 28, 12.5, 8, 3, { granel: true }),
  productoDemo('f2', 'Plátano', null, 'frutas', null, 14, 22, 15, 8, 4, { granel: true }),
  productoDemo('f3', 'Manzana Red', null, 'frutas', null, 32, 46, 8, 6, 2, { granel: true }),
  productoDemo('f4', 'Naranja', null, 'frutas', null, 12, 20, 20, 10, 3, { granel: true }),
  productoDemo('v1', 'Jitomate Saladet', null, 'verduras', null, 16, 26, 9, 8, 4, { granel: true }),
  productoDemo('v2', 'Cebolla blanca', null, 'verduras', null, 14, 24, 11, 8, 3, { granel: true }),
  productoDemo('v3', 'Papa blanca', null, 'verduras', null, 18, 28, 14, 8, 3, { granel: true }),
  productoDemo('v4', 'Chile serrano', null, 'verduras', null, 26, 40, 4, 4, 1.5, { granel: true }),
  productoDemo('v5', 'Cilantro (manojo)', null, 'verduras', null, 5, 10, 18, 10, 5),
  productoDemo('g1', 'Frijol Negro', null, 'granel', 'Frijol y semillas', 24, 32, 25, 10, 2.5, { granel: true, empaque: { nombre: 'Costal', contiene: 25 } }),
  productoDemo('g2', 'Arroz', null, 'granel', 'Arroz y cereales', 19, 28, 16, 8, 2, { granel: true, empaque: { nombre: 'Costal', contiene: 10 } }),
  productoDemo('g3', 'Azúcar', null, 'granel', 'Azúcar y sal', 21, 30, 6, 10, 2.5, { granel: true }),
  productoDemo('g4', 'Sal', null, 'granel', 'Azúcar y sal', 8, 14, 12, 6, 1, { granel: true }),
  productoDemo('c1', 'Detergente Roma 1kg', '7501025401115', 'limpieza', 'Detergente y jabón', 22, 31, 13, 8, 1.5),
  productoDemo('c2', 'Jabón Zote 400g', '7501025403119', 'limpieza', 'Detergente y jabón', 16, 23, 14, 8, 1.5),
  productoDemo('c3', 'Papel higiénico 4 rollos', '7501019005022', 'limpieza', 'Papel', 28, 39, 11, 8, 2),
  productoDemo('c4', 'Servilletas Pétalo', '7501019006029', 'limpieza', 'Papel', 18, 26, 12, 8, 1.5),
  productoDemo('c5', 'Cloralex 1L', '7501025404116', 'limpieza', 'Desinfectantes', 20, 29, 10, 6, 1.5),
  productoDemo('c6', 'Fabuloso Lavanda 1L', '7501025405113', 'limpieza', 'Desinfectantes', 24, 34, 9, 6, 1.5),
  productoDemo('c7', 'Suavitel Primavera 850ml', '7501035908015', 'limpieza', 'Detergente y jabón', 27, 38, 6, 3, 0.2),
];

/**
 * The id is what other data refers to; the name ends up in the text of payments and restock
 * entries. diasCredito decides how a delivery is settled: 0, as for pv3, means it is paid on
 * arrival, while pv1 gets a due date 15 days after receipt. The simulated deliveries take their
 * weekdays from cada in ENTREGAS_DEMO and not from diasVisita, so both have to be edited when a
 * visiting day of pv1 changes.
 */
export const PROVEEDORES_DEMO: readonly Proveedor[] = [
  {
    id: 'pv1',
    nombre: 'Distribuidora El Manantial',
    diasVisita: [2, 4],
    telefono: '555 010 2247',
    diasCredito: 15,
    notas: 'Solo entrega martes y jueves. Deja la mercancía y pasa a cobrar después.',
  },
  {
    id: 'pv2',
    nombre: 'Abarrotera La Central',
    diasVisita: [],
    telefono: '555 010 3381',
    diasCredito: 8,
    notas: 'Pedido mínimo de $1,500.',
  },
  {
    id: 'pv3',
    nombre: 'Don Chuy, fruta y verdura',
    diasVisita: [],
    telefono: '555 010 4926',
    diasCredito: 0,
    notas: 'De contado. Llega de madrugada al mercado.',
  },
];

/** Lo de granel no tiene proveedor. */
export const PROVEEDOR_POR_CATEGORIA_DEMO: Readonly<Record<string, string>> = {
  bebidas: 'pv1',
  lacteos: 'pv2',
  abarrotes: 'pv2',
  botanas: 'pv2',
  limpieza: 'pv2',
  frutas: 'pv3',
  verduras: 'pv3',
};

/**
 * Keeps the order of CATALOGO_DEMO, on which the draws depend. Product b1 has the category bebidas
 * and so gets pv1; Arroz has granel, which is not in the map, and gets null. Another category
 * missing from the map would also end as null without an error, which the catalog test detects by
 * accepting no supplier just for granel. Each product is a shallow copy: nested objects such as
 * empaque are still shared with the catalog row.
 */
export const PRODUCTOS_DEMO: readonly Producto[] = CATALOGO_DEMO.map((producto) => ({
  ...producto,
  proveedorId: PROVEEDOR_POR_CATEGORIA_DEMO[producto.categoria ?? ''] ?? null,
}));

/** Lo que pidieron y no había: cuántas veces y hace cuántos días la última. */
export interface SolicitudDemo extends Pick<Solicitud, 'id' | 'texto'> {
  /**
   * Repeats of one request are added up in a single entry: s2 stands for five requests.
   */
  veces: number;
  /**
   * An age instead of a date, so the data isn't tied to a fixed day; 0 is today and 1 is
   * yesterday.
   */
  dias: number;
}

/**
 * Ordered by how recent the last request is, not by how often it was made: dias runs 0, 0, 1, 3,
 * while veces goes 3, 5, 2, 1.
 */
export const SOLICITUDES_DEMO: readonly SolicitudDemo[] = [
  { id: 's1', texto: 'Sabritas de churro', veces: 3, dias: 0 },
  { id: 's2', texto: 'Cigarros Marlboro', veces: 5, dias: 0 },
  { id: 's3', texto: 'Hielo en bolsa', veces: 2, dias: 1 },
  { id: 's4', texto: 'Pilas AA', veces: 1, dias: 3 },
];
