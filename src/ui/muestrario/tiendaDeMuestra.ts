/*
 * Builds one in-memory store from the demonstration seeds, adding repeated products, exchanges and
 * a supplier return. The records take names and costs from the seed products, so the product list
 * has to be resolved before any of them is made. The repeated products walk that list in a circle,
 * with their position added to the id to tell the copies apart. Everything is built once, when the
 * module loads.
 */
import { DIA_MS } from '../../base/fechas.ts';
import type { IdDe } from '../../base/tipos/comunes.ts';
import type { DevolucionProveedor, Intercambio } from '../../base/tipos/proveedores.ts';
import { PROVEEDORES_DEMO } from '../../reglas/demo/catalogo.datos.ts';
import { MAX_SELECCION } from '../../reglas/productos/seleccion.ts';
import { crearFuenteEnMemoria } from '../../state/nucleo/fuente.ts';
import { computadoraDeLaPagina } from '../../state/publicar/computadoraDeLaPagina.ts';
import { semillasDeDemostracion } from '../../state/publicar/semillas.ts';
import { crearTienda } from '../../state/tienda/tienda.ts';

const semillas = semillasDeDemostracion();
const { productos: deDemostracion } = semillas;
/**
 * The seed may be a list or a function that makes it; calling it once here lets the records and
 * the store share the same products.
 */
const productos = typeof deDemostracion === 'function' ? deDemostracion() : deDemostracion;

/** Para ver la lista más larga que se puede armar. */
const repetidos = Array.from({ length: MAX_SELECCION }, (_, i) => productos[i % productos.length]!).map(
  (p, i) => ({
    ...p,
    id: `${p.id}-${i}`,
    nombre: `${p.nombre}, caja ${i + 1}`,
    codigo: `9${i}`.padEnd(13, '0'),
  }),
);

/**
 * Counted back from the moment of loading, so the records keep the same age whatever day the page
 * is opened.
 */
const HACE_DIAS = (dias: number) => Date.now() - dias * DIA_MS;

const apartado = (
  id: string,
  productoId: IdDe<'producto'>,
  cantidad: number,
  creado: number,
): Intercambio => {
  // The id must exist among the seed products; otherwise find gives undefined and unpacking it
  // throws on load.
  const { nombre, costo } = productos.find((p) => p.id === productoId)!;
  const { id: proveedorId, nombre: proveedorNombre } = PROVEEDORES_DEMO[0]!;
  const deQuien = { productoId, nombre, base: 'pieza' as const, proveedorId, proveedorNombre };
  return { id, estado: 'pendiente', ...deQuien, cantidad, compraId: null, costo, creado };
};
/**
 * Starts from a pending exchange of one piece and marks it done. mas goes last and replaces whole
 * fields: the plan given for 'ic4' drops cobro instead of merging with the default.
 */
const saldo = (
  id: string,
  productoId: IdDe<'producto'>,
  aFavor: number,
  mas: Partial<Intercambio>,
): Intercambio => ({
  ...apartado(id, productoId, 1, HACE_DIAS(20)),
  estado: 'hecho',
  hechoEn: HACE_DIAS(3),
  plan: { aFavor, cobro: 'siguiente', textos: [] },
  ...mas,
});
const deOtro = PROVEEDORES_DEMO[1]!;

const INTERCAMBIOS = [
  apartado('ic1', 'b8', 12, HACE_DIAS(9)),
  apartado('ic2', 'b1', 3, HACE_DIAS(1)),
  saldo('ic3', 'b9', 40.5, {}),
  saldo('ic4', 'a1', 55, {
    devolucion: true,
    proveedorId: deOtro.id,
    proveedorNombre: deOtro.nombre,
    plan: { aFavor: 55, textos: [] },
  }),
];

const devuelto = (
  productoId: IdDe<'producto'>,
  cantidad: number,
): DevolucionProveedor['renglones'][number] => {
  // valor is the cost times the quantity, so 8 pieces at 10 pesos would be worth 80.
  const { nombre, costo } = productos.find((p) => p.id === productoId)!;
  return { productoId, nombre, base: 'pieza', cantidad, costo, valor: costo * cantidad };
};
/**
 * The total repeats the same two lines as renglones; a change in one must be made in the other, or
 * they stop matching.
 */
const DEVOLUCION: DevolucionProveedor = {
  id: 'dp1',
  estado: 'pendiente',
  proveedorId: deOtro.id,
  proveedorNombre: deOtro.nombre,
  creado: HACE_DIAS(3),
  quien: 'Lupita',
  renglones: [devuelto('b8', 8), devuelto('b9', 5)],
  valor: [devuelto('b8', 8), devuelto('b9', 5)].reduce((suma, { valor }) => suma + valor, 0),
};

/** La tienda de demostración, con más productos, para los componentes que necesitan una detrás. */
export const TIENDA_DE_MUESTRA = crearTienda(
  crearFuenteEnMemoria({
    ...semillas,
    productos: [...productos, ...repetidos],
    intercambios: INTERCAMBIOS,
    devolucionesProveedor: [DEVOLUCION],
  }),
  computadoraDeLaPagina,
);
