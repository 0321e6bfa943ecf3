import {
  aCentavos,
  aPesos,
  dividirRedondeando,
  importeDeCantidad,
  redondearPesos,
} from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Centavos, Pesos, Porcentaje } from '../../base/tipos/comunes.ts';

/** Los precios sugeridos van de 50 en 50 centavos. */
const PASO_C = 50;

/** Qué parte del precio es ganancia; 0 sin precio. */
export function margenDe(precio: Pesos | null | undefined, costo: Pesos | null | undefined): Porcentaje {
  const cobrado = precio || 0;
  return cobrado > 0 ? ((cobrado - (costo || 0)) / cobrado) * 100 : 0;
}

export const margenDeProducto = ({ precio, costo }: Pick<Producto, 'precio' | 'costo'>): Porcentaje =>
  margenDe(precio, costo);

/** El precio más bajo, de 50 en 50 centavos, que deja ese margen; 0 si ninguno lo deja. */
export function precioParaMargen(costo: Pesos | null | undefined, margen: Porcentaje): Pesos {
  const costoC = aCentavos(costo);
  if (costoC <= 0) return 0;
  if (margen <= 0) return redondearPesos(costo);
  // En enteros: con decimales, a un costo de $21 y 30 % le saldrían $30.50 en lugar de $30.00.
  const porPaso = (10_000 - Math.round(margen * 100)) * PASO_C;
  return porPaso > 0 ? aPesos(Math.ceil((costoC * 10_000) / porPaso) * PASO_C) : 0;
}

/** El margen se compara como se muestra, con un decimal. */
export function bajoObjetivo(
  producto: Partial<Pick<Producto, 'precio' | 'costo'>> | null | undefined,
  objetivo: Porcentaje,
): boolean {
  const precioC = aCentavos(producto?.precio ?? 0);
  if (precioC <= 0) return false;
  const decimas = dividirRedondeando((precioC - aCentavos(producto?.costo ?? 0)) * 1000, precioC);
  return decimas / 10 < objetivo;
}

/** En enteros, como se lee de un vistazo; el que no llega al objetivo nunca se redondea hasta él. */
export const margenEntero = (
  producto: Pick<Producto, 'precio' | 'costo'>,
  objetivo: Porcentaje,
): Porcentaje => {
  const margen = margenDeProducto(producto);
  const redondo = Math.round(margen);
  return redondo >= objetivo && bajoObjetivo(producto, objetivo) ? Math.floor(margen) : redondo;
};

/** Cuánto conviene tener en el estante para `dias` de venta. */
export const objetivoDeStock = (
  producto: Partial<Pick<Producto, 'ventaDiaria' | 'minimo'>>,
  dias: number,
): Cantidad => {
  const diaria = producto.ventaDiaria ?? 0;
  return diaria > 0 ? diaria * dias : (producto.minimo ?? 0) * 2;
};

type ProductoValuado = Partial<Pick<Producto, 'stock' | 'costo' | 'precio'>>;

/** Lo que vale lo que hay de un producto. */
export const valorDeLoQueHay = (p: ProductoValuado, por: 'costo' | 'precio'): Centavos =>
  importeDeCantidad(aCentavos(p[por]), Math.max(0, p.stock ?? 0));

function valuar(productos: readonly ProductoValuado[] | null | undefined, por: 'costo' | 'precio'): Pesos {
  let totalC: Centavos = 0;
  for (const p of productos ?? []) totalC += valorDeLoQueHay(p, por);
  return aPesos(totalC);
}

/** Lo que costó la mercancía que hay. */
export const valorInventario = (productos: readonly ProductoValuado[] | null | undefined): Pesos =>
  valuar(productos, 'costo');

/** Lo que se cobraría por la mercancía que hay. */
export const valorALaVenta = (productos: readonly ProductoValuado[] | null | undefined): Pesos =>
  valuar(productos, 'precio');
