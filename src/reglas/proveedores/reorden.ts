import { aMilesimas, leerNumero, redondearCantidad, redondearDecimales } from '../../base/dinero.ts';
import { claveDia, DIA_MS, sumarDias } from '../../base/fechas.ts';
import { contarCon } from '../../base/texto.ts';
import type { Producto } from '../../base/tipos/catalogo.ts';
import type { Cantidad, Milisegundos } from '../../base/tipos/comunes.ts';
import type { ConfigTienda } from '../../base/tipos/config.ts';
import type { Resumenes } from '../../base/tipos/ventas.ts';
import { objetivoDeStock } from '../configuracion/margenes.ts';
import { cantidadDeProducto, unidadBaseProducto, unidadCorta } from '../productos/unidades.ts';

/** Qué se está acabando, a qué ritmo se vende y cuánto conviene pedir. */

type ReglasDeInventario = ConfigTienda['inventario'];

export interface RenglonReorden extends Producto {
  sinRitmo: boolean;
  /** Días que alcanza lo que hay; 99 cuando no se sabe a qué ritmo se vende. */
  diasRestantes: number;
  faltan: Cantidad;
  empaques: number;
}

/** Un producto comprado hace menos cuenta como recién surtido. */
export const DIAS_RECIEN_SURTIDO = 7;

/** Una venta de un solo día no se toma por el ritmo de toda la semana. */
const DIAS_MINIMOS_DE_RITMO = 7;

/** Los días de ventas de los que sale el ritmo. */
export const DIAS_DE_RITMO = 30;

/** Unidades vendidas por día de cada producto, o solo de esos; los que no vendieron nada no aparecen. */
export function ritmosDeVenta(
  resumenes: Resumenes,
  ahora: Date,
  solo?: ReadonlySet<string>,
): Map<string, Cantidad> {
  const vendidos = new Map<string, { milesimas: number; hace: number }>();
  for (let hace = 0; hace < DIAS_DE_RITMO; hace++) {
    const productos = resumenes[claveDia(sumarDias(ahora, -hace))]?.productos ?? {};
    const delDia = Object.keys(productos);
    // Al llegar un mes entero, `solo` son miles, y cada día vendió unos cientos.
    for (const id of solo && solo.size < delDia.length ? solo : delDia) {
      const suyo = productos[id];
      if (!suyo || solo?.has(id) === false) continue;
      const milesimas = aMilesimas(leerNumero(suyo.cantidad));
      const previo = vendidos.get(id);
      if (previo) {
        previo.milesimas += milesimas;
        previo.hace = hace;
      } else vendidos.set(id, { milesimas, hace });
    }
  }
  const ritmos = new Map<string, Cantidad>();
  for (const [id, { milesimas, hace }] of vendidos)
    if (milesimas > 0) ritmos.set(id, milesimas / 1000 / Math.max(DIAS_MINIMOS_DE_RITMO, hace + 1));
  return ritmos;
}

export const stockBajo = (
  { stock, minimo }: Pick<Producto, 'stock' | 'minimo'>,
  { rojo }: Pick<ReglasDeInventario, 'rojo'>,
): boolean => stock <= (minimo > 0 ? minimo : rojo);

export function renglonReorden(
  producto: Producto,
  ritmo: Cantidad,
  { amarillo, diasCobertura }: ReglasDeInventario,
): RenglonReorden {
  const { stock, minimo, empaque } = producto;
  const porDia = ritmo > 0 ? ritmo : Math.max(0, producto.ventaDiaria || 0);
  const diasRestantes = stock <= 0 ? 0 : porDia > 0 ? stock / porDia : 99;
  const paraVender = objetivoDeStock({ ventaDiaria: porDia, minimo }, diasCobertura);
  const meta = Math.max(paraVender, minimo > 0 ? 2 * minimo : amarillo);
  const faltan = Math.max(0, redondearCantidad(meta - stock));
  const contiene = aMilesimas(empaque?.contiene);
  return {
    ...producto,
    ventaDiaria: redondearCantidad(porDia),
    sinRitmo: porDia === 0,
    diasRestantes: redondearDecimales(diasRestantes, 1) / 10,
    faltan,
    empaques: contiene > 0 ? Math.ceil(aMilesimas(faltan) / contiene) : 0,
  };
}

/** "3 días", o que no se sabe porque no se ha vendido. */
export const textoDeAlcance = ({
  stock,
  sinRitmo,
  diasRestantes,
}: Pick<RenglonReorden, 'stock' | 'sinRitmo' | 'diasRestantes'>): string =>
  sinRitmo && stock > 0 ? 'Sin ventas recientes' : contarCon(diasRestantes, 'día');

/** Las piezas se traen enteras. */
export const cantidadPorTraer = (renglon: RenglonReorden): Cantidad =>
  unidadBaseProducto(renglon) === 'pieza' ? Math.ceil(renglon.faltan) : renglon.faltan;

/** "31 pz", "4.5 kg". */
export const textoPorTraer = (renglon: RenglonReorden): string =>
  cantidadDeProducto(cantidadPorTraer(renglon), renglon);

export const textoCantidadReorden = (renglon: RenglonReorden): string =>
  renglon.empaque && renglon.empaque.contiene > 0
    ? contarCon(renglon.empaques, renglon.empaque.nombre)
    : `${Math.ceil(renglon.faltan)} ${unidadCorta(renglon)}`;

export function recienSurtido(
  { ultimaCompra }: Pick<Producto, 'ultimaCompra'>,
  ahora: Milisegundos,
): boolean {
  const fecha = ultimaCompra?.fecha ? new Date(ultimaCompra.fecha).getTime() : Number.NaN;
  return fecha >= ahora - DIAS_RECIEN_SURTIDO * DIA_MS;
}

/** La lista de compra: lo que ya se acabó o hace días que no llega. Quien lleve a ella cuenta lo mismo. */
export const sinSurtirReciente = (
  reorden: readonly RenglonReorden[],
  ahora: Milisegundos,
): RenglonReorden[] => reorden.filter((r) => r.stock <= 0 || !recienSurtido(r, ahora));
