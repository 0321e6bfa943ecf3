/*
 * Stocks one small shop with known data and reads back what an open register ends up knowing about
 * it. The constants are built when the module loads; abrirLaEsquina writes them under the shop's
 * path in the test cloud, and loQueVe later pulls sales, stock and debts out of the page. The
 * customer and yesterday's sale are tied by id, and so are the promotion and its products, so
 * those ids have to change together.
 */
import type { Producto } from '../../src/base/tipos/catalogo.ts';
import type { Promocion } from '../../src/base/tipos/promociones.ts';
import { cargo, cliente, linea, venta } from '../../src/reglas/clientes/ejemplos.prueba.ts';
import { PRODUCTOS_DEMO } from '../../src/reglas/demo/catalogo.datos.ts';
import { promo } from '../../src/reglas/promociones/ejemplos.prueba.ts';
import type { ValorTienda } from '../../src/state/tienda/tienda.ts';
import type { Programa } from '../ayudas/programa.ts';
import type { Ayudas, TiendaDePrueba } from '../ayudas/prueba.ts';
import { LA_ESQUINA } from '../ayudas/tienda.ts';

declare const tiendaDelBanco: () => ValorTienda;

const AYER = new Date(Date.now() - 86_400_000);

/**
 * caja is spread again because the outer spread is shallow: giving only corteCiego would drop its
 * other settings.
 */
export const CONFIG = {
  ...LA_ESQUINA,
  caja: { ...LA_ESQUINA.caja, corteCiego: true },
};

/**
 * Whatever is not given here comes from the first demo product. datos is spread last, so it can
 * replace even the stock of 100 or the null mayoreo.
 */
const producto = (id: string, codigo: string, costo: number, precio: number, datos: Partial<Producto> = {}) =>
  ({
    ...PRODUCTOS_DEMO[0]!,
    id,
    nombre: id,
    codigo,
    costo,
    precio,
    stock: 100,
    mayoreo: null,
    ...datos,
  }) as Producto;
/**
 * Half and quarter prices are given, not worked out: frijol at 34.60 has exact parts, 17.30 and
 * 8.65, while half of queso's 148.50 would be 74.25 and its price is 75.
 */
const porKilo = (precioMedio: number, precioCuarto: number) =>
  ({ unidad: 'kg', granel: true, precioMedio, precioCuarto }) as const;
/**
 * Thirty pieces for 84, where thirty loose huevos at 3.25 would come to 97.50.
 */
const CARTERA = { id: 'cartera', nombre: 'Cartera', cantidadBase: 30, precio: 84 };

/** Sus códigos empiezan con los números de varias secciones. */
export const PRODUCTOS: readonly Producto[] = [
  producto('refresco', '7501055310241', 12, 18.5, { mayoreo: { desde: 12, precio: 15 } }),
  producto('agua', '0500000123457', 5.1, 12, { promo: { tipo: '2x1', activa: true } }),
  producto('jugo', '4000000000007', 10, 16),
  producto('papas', '5012345678900', 11.2, 17.35),
  producto('leche', '8020511329017', 21.15, 26.9),
  producto('jabon', '1000000000009', 9.9, 14.45, { promo: { tipo: 'descuento', valor: 10, activa: true } }),
  producto('huevo', '2000000000008', 2.4, 3.25, {
    venta: { unidadBase: 'pieza', modos: [], opciones: [], formas: [CARTERA] },
  }),
  producto('queso', '3000000000001', 110.3, 148.5, porKilo(75, 38.5)),
  producto('frijol', '6000000000004', 25.75, 34.6, porKilo(17.3, 8.65)),
];

const DOS_PAPAS_REGALAN_UN_JUGO: Promocion = promo('2 papas', { productoId: 'jugo' }, { id: 'papas' });

/** Debe desde ayer. */
const CHAYO = cliente({
  id: 'chayo',
  nombre: 'Chayo',
  deuda: 120,
  limite: 300,
  movimientos: [cargo({ fecha: AYER, monto: 120, saldo: 120, ventaId: 'ayer' })],
});
/**
 * Sold wholly on credit: 120 - 80 leaves 40 of profit, but with nothing collected both cobrado and
 * gananciaRealizada stay at 0. CHAYO's movement points here through ventaId.
 */
const LO_DE_AYER = venta({
  id: 'ayer',
  hora: AYER,
  clienteId: 'chayo',
  lineas: [linea({ total: 120, costo: 80 })],
  total: 120,
  costo: 80,
  ganancia: 40,
  fiado: 120,
  fiadoOriginal: 120,
  cobrado: 0,
  gananciaRealizada: 0,
  pagos: [{ metodo: 'fiado', monto: 120 }],
});

/** Una tienda de barrio con de todo: piezas, kilos, formas de venta, promociones y alguien que ya debe. */
export async function abrirLaEsquina({ abrirTienda }: Pick<Ayudas, 'abrirTienda'>): Promise<TiendaDePrueba> {
  const tienda = await abrirTienda();
  const poner = (lugar: string, datos: object) => tienda.nube.escribir(`${tienda.ruta}/${lugar}`, datos);
  poner('config/actual', CONFIG);
  for (const suyo of PRODUCTOS) poner(`productos/${suyo.id}`, suyo);
  poner('promociones/papas', DOS_PAPAS_REGALAN_UN_JUGO);
  poner('clientes/chayo', CHAYO);
  poner('ventas/ayer', LO_DE_AYER);
  return tienda;
}

/** Lo que una caja sabe de la tienda: su último corte, lo que queda en el estante y lo que deben. */
export const loQueVe = ({ pagina }: Programa) =>
  pagina.evaluate(() => {
    // This body runs inside the page, so it can use nothing from this module. Names are lowercased
    // so that Chayo comes out under the key chayo.
    const { cortes, productos, clientes, ventas } = tiendaDelBanco();
    return {
      ventas: ventas.length,
      corte: cortes[0],
      existencias: Object.fromEntries(productos.map((p) => [p.id, p.stock])),
      deudas: Object.fromEntries(clientes.map((c) => [c.nombre.toLowerCase(), c.deuda])),
    };
  });
