import { aCentavos, aPesos, cantidadPositiva, dividirRedondeando } from '../../base/dinero.ts';
import { normalizarTexto } from '../../base/texto.ts';
import type { FormaVenta, Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Pesos } from '../../base/tipos/comunes.ts';
import { partesOfrecidas } from '../productos/preciosPorParte.ts';
import { unidadBaseProducto, unidadDe } from '../productos/unidades.ts';

/** El medio y el cuarto de lo que se vende suelto; sin precio propio, la parte que les toca. */
function partesComoFormas(producto: Producto): FormaVenta[] {
  const { singular } = unidadDe(unidadBaseProducto(producto));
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

/** Todas las maneras con nombre en que se vende: el medio, el cuarto y las que tenga escritas. */
export function formasOfrecidas(producto: Producto): FormaVenta[] {
  const partes = producto.unidad === 'kg' ? partesComoFormas(producto) : [];
  return [...partes, ...(producto.venta?.formas ?? [])].filter((f) => f.cantidadBase > 0 && f.precio > 0);
}

/** La que se llama así, o la única que lleva eso en su nombre: "media" por "Media tapa". */
export function buscarFormaDeVenta({ venta }: Pick<Producto, 'venta'>, dicho: string): FormaVenta | null {
  const clave = normalizarTexto(dicho);
  if (!clave) return null;
  const formas = venta?.formas ?? [];
  const parecidas = formas.filter(({ nombre }) => normalizarTexto(nombre).includes(clave));
  return (
    parecidas.find(({ nombre }) => normalizarTexto(nombre) === clave) ??
    (parecidas.length === 1 ? parecidas[0]! : null)
  );
}

export const ofrecePorDinero = ({ unidad, venta, modosVenta }: Producto): boolean => {
  const modos: readonly string[] = venta?.modos ?? modosVenta ?? [];
  return unidad === 'kg' || modos.includes('monto_pesos') || modos.includes('monton');
};

/** "05" es medio kilo al que le falta su punto: cobrarlo como cinco saldría diez veces más caro. */
export const faltaSuPunto = (escrita: string): boolean => /^0+[1-9]/.test(escrita);

/** Lo que alguien escribió que se lleva; cero si todavía no dice cuánto. */
export const cantidadPedida = (escrita: string): Cantidad =>
  faltaSuPunto(escrita) ? 0 : (cantidadPositiva(escrita) ?? 0);

/** Cuánto compra ese dinero: lo suelto, a la milésima; las piezas, enteras. */
export function cantidadPorDinero(producto: Producto, monto: Pesos): Cantidad {
  const precioC = aCentavos(producto.precio);
  const montoC = aCentavos(monto);
  if (precioC <= 0 || montoC <= 0) return 0;
  return producto.unidad === 'kg'
    ? dividirRedondeando(montoC * 1000, precioC) / 1000
    : Math.floor(montoC / precioC);
}
