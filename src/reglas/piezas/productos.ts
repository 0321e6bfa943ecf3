/*
 * Computes two product views: a deal set against the usual price, and a scatter plot of the
 * catalogue. The deal finds its product by name, works out one shared cost and builds both
 * scenarios from it; a failed search or a missing cost comes back as an error object. The plot
 * joins the catalogue with the period's sales by product id, and reads each axis through a table
 * of field readers.
 */
import { redondearDecimales, redondearPesos } from '../../base/dinero.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';
import type { RenglonResumen } from '../../base/tipos/ventas.ts';
import { margenDe, margenDeProducto } from '../configuracion/margenes.ts';
import { encontrarPorNombre } from '../palabras/buscarPorNombre.ts';
import { unidadCorta } from '../productos/unidades.ts';
import { CAMPOS_PRODUCTO_PIEZA } from './catalogo.datos.ts';
import type { DatosDePiezas } from './datosDePiezas.ts';
import { exigir, leerCifra } from './leerPieza.ts';
import { periodoDePieza } from './periodos.ts';
import type {
  CampoProducto,
  DatosDispersion,
  DatosEscenario,
  EjeDeDispersion,
  Escenario,
  Pieza,
} from './tipos.ts';

/** Si conviene un trato: lo que deja contra lo que dejaría al precio de siempre. */
export function calcularEscenario(pieza: Pieza, datos: DatosDePiezas): DatosEscenario | { error: string } {
  const hallado = encontrarPorNombre(datos.productos, pieza.nombre);
  if (hallado.error !== undefined) return hallado;
  const { uno: producto } = hallado;
  const { nombre, precio, costo, stock } = producto;
  // Written as a negation so that NaN is refused along with zero and negative costs; without a
  // cost the whole charge would pass for profit.
  if (!(costo > 0)) return { error: `${nombre} no tiene costo registrado: sin él no se sabe cuánto deja.` };

  const cantidad = leerCifra(pieza.cantidad);
  const costoTotal = redondearPesos(costo * cantidad);
  // Both scenarios close over the same total cost, so they differ just in what is charged. The
  // margin ends up as a percentage with one decimal.
  const escenario = (titulo: string, cobras: Pesos, porPieza: Pesos): Escenario => ({
    nombre: titulo,
    cobras,
    ganas: redondearPesos(cobras - costoTotal),
    porPieza: redondearPesos(porPieza),
    margen: redondearDecimales(margenDe(cobras, costoTotal), 1) / 10,
  });
  // A total price wins over a unit price. With ?? a total of 0 still counts as a price, where ||
  // would skip to the unit price.
  const cobro = redondearPesos(leerCifra(pieza.precio_total ?? leerCifra(pieza.precio_unitario) * cantidad));
  // Derived from the charge even when a unit price was given, so both ways of stating a deal meet
  // the same below-cost check. Quantity 0 would divide by zero.
  const porPieza = cantidad > 0 ? cobro / cantidad : 0;
  const trato = escenario('Con el trato', cobro, porPieza);
  const deSiempre = escenario('A tu precio', redondearPesos(precio * cantidad), precio);
  return {
    producto: nombre,
    unidad: unidadCorta(producto),
    cantidad,
    existencia: stock,
    costoUnitario: costo,
    costoTotal,
    formato: 'dinero',
    sensible: true,
    escenarios: [trato, deSiempre],
    diferencia: redondearPesos(trato.ganas - deSiempre.ganas),
    bajoCosto: porPieza < costo,
  };
}

/**
 * The first four readers use the catalogue and ignore sales. The last three use the period's sales
 * row, which is undefined for an unsold product and then counts as 0.
 */
const VALOR_DE_CAMPO: Readonly<
  Record<CampoProducto, (producto: Producto, vendido: RenglonResumen | undefined) => number>
> = {
  precio: (p) => p.precio,
  costo: (p) => p.costo,
  margen: margenDeProducto,
  existencia: (p) => p.stock,
  unidades: (_, vendido) => vendido?.cantidad ?? 0,
  ventas: (_, vendido) => vendido?.ingreso ?? 0,
  ganancia: (_, vendido) => vendido?.ganancia ?? 0,
};

function eje(campo: CampoProducto | undefined): EjeDeDispersion {
  // An absent axis and a name that is not the catalogue's own key both become null, so exigir
  // handles them alike.
  const existe = campo && Object.hasOwn(CAMPOS_PRODUCTO_PIEZA, campo) ? campo : null;
  const clave = exigir(existe, 'un eje que exista');
  return { clave, ...CAMPOS_PRODUCTO_PIEZA[clave] };
}

/** Cada producto con precio, puesto según dos de sus datos. */
export function calcularDispersion(pieza: Pieza, datos: DatosDePiezas, ahora: Date): DatosDispersion {
  const periodo = periodoDePieza(pieza, ahora);
  const [ejeX, ejeY] = [eje(pieza.x), eje(pieza.y)];
  // Indexed by id so that each product finds its sales row without searching the list again.
  const vendidos = new Map(
    datos.agregadoRango(periodo.desde, periodo.hasta).productos.map((f) => [f.productoId, f]),
  );
  const puntos = datos.productos
    .filter((p) => p.precio > 0)
    .map((producto) => {
      const vendido = vendidos.get(producto.id);
      return {
        nombre: producto.nombre,
        x: VALOR_DE_CAMPO[ejeX.clave](producto, vendido),
        y: VALOR_DE_CAMPO[ejeY.clave](producto, vendido),
        tam: vendido?.ingreso ?? 0,
      };
    });
  // A plain average over the plotted points, where each product weighs the same whatever it sold.
  // With no points it gives 0 instead of NaN.
  const media = (eje: 'x' | 'y') =>
    puntos.length > 0 ? puntos.reduce((suma, punto) => suma + punto[eje], 0) / puntos.length : 0;
  return {
    periodo: periodo.nombre,
    ejeX,
    ejeY,
    sensible: ejeX.sensible || ejeY.sensible,
    mediaX: media('x'),
    mediaY: media('y'),
    puntos,
  };
}
