/*
 * Works out the portions a product is offered in, and converts between money, quantity and short
 * text. Half and quarter portions are built only for products whose unidad is 'kg', then joined
 * with the forms in venta.formas. Prices are divided as whole centavos, so the arithmetic doesn't
 * drag decimal fractions along.
 */
import { aCentavos, aMilesimas, aPesos, dividirRedondeando } from '../../../../base/dinero.ts';
import { formatearCantidad } from '../../../../base/formatos.ts';
import type { FormaVenta, Producto } from '../../../../base/tipos/catalogo.ts';
import type { Cantidad, UnidadBase } from '../../../../base/tipos/comunes.ts';
import { partesOfrecidas } from '../../../../reglas/productos/preciosPorParte.ts';
import { unidadBaseProducto, unidadDe } from '../../../../reglas/productos/unidades.ts';
import { TEXTOS_DE_MEDIDA } from './formas.datos.ts';

/** El medio y el cuarto de lo que se vende suelto; sin precio propio, la parte que les toca. */
function partesComoFormas(producto: Producto): FormaVenta[] {
  const { singular } = unidadDe(unidadBaseProducto(producto));
  // The split is done in centavos: a price of 25.50 is 2550, half is 1275, and the portion costs
  // 12.75.
  const parteDelPrecio = (divisor: number) => aPesos(dividirRedondeando(aCentavos(producto.precio), divisor));
  const formas = {
    medio: {
      id: '1/2',
      nombre: `Medio ${singular}`,
      cantidadBase: 0.5,
      precio: producto.precioMedio || parteDelPrecio(2),
    },
    cuarto: {
      id: '1/4',
      nombre: `Cuarto de ${singular}`,
      cantidadBase: 0.25,
      precio: producto.precioCuarto || parteDelPrecio(4),
    },
  };
  return partesOfrecidas(producto).map((parte) => formas[parte]);
}

export function formasOfrecidas(producto: Producto): FormaVenta[] {
  const partes = producto.unidad === 'kg' ? partesComoFormas(producto) : [];
  // A form with no positive quantity or price is dropped here, so a product priced at 0 also loses
  // any portion that has no price of its own.
  return [...partes, ...(producto.venta?.formas ?? [])].filter((f) => f.cantidadBase > 0 && f.precio > 0);
}

export const ofrecePorDinero = ({ unidad, venta, modosVenta }: Producto): boolean => {
  const modos: readonly string[] = venta?.modos ?? modosVenta ?? [];
  return unidad === 'kg' || modos.includes('monto_pesos') || modos.includes('monton');
};

/** Cuánto compra ese dinero: lo suelto, a la milésima; las piezas, enteras. */
export function cantidadPorDinero(producto: Producto, monto: number): Cantidad {
  const precioC = aCentavos(producto.precio);
  const montoC = aCentavos(monto);
  // Also keeps the divisions below from meeting a zero price.
  if (precioC <= 0 || montoC <= 0) return 0;
  // With 50 pesos at 80 a kilo, 5000 * 1000 / 8000 gives 625 thousandths, or 0.625; at 12 a piece,
  // 5000 / 1200 is floored to 4.
  return producto.unidad === 'kg'
    ? dividirRedondeando(montoC * 1000, precioC) / 1000
    : Math.floor(montoC / precioC);
}

/** "500 g", "1.5 kg", "3 pz". */
export function cantidadBreve(cantidad: Cantidad, base: UnidadBase): string {
  const { chica } = TEXTOS_DE_MEDIDA[base];
  return chica && cantidad < 1 ? `${aMilesimas(cantidad)} ${chica}` : formatearCantidad(cantidad, base);
}
