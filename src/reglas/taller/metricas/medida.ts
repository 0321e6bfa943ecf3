import { redondearCantidad, sumarPesos } from '../../../base/dinero.ts';
import type { Cantidad, Pesos } from '../../../base/tipos/comunes.ts';
import type { RangoFechas } from '../../periodo/periodo.ts';
import { agregadoConDevoluciones } from '../../piezas/cifras.ts';
import type { CuentasTaller, DatosDeTaller } from '../cuentas.ts';
import { lineaDeTiempo } from '../lineaDeTiempo.ts';
import { recordando } from '../recordar.ts';
import type { SerieTaller } from '../tipos.ts';

/** Lo que una métrica necesita saber para dar su cifra. */
export interface Medicion {
  cuentas: CuentasTaller;
  /** De quién: en las de mercancía, productos. */
  ids: readonly string[];
  rango: RangoFechas;
  filtros: SerieTaller['filtros'];
}

export type Medida = (medicion: Medicion) => number;
export type Medidas = Readonly<Record<string, Medida>>;

export const sumaDeDinero = <T>(registros: readonly T[], monto: (registro: T) => Pesos): Pesos =>
  sumarPesos(registros.map(monto));

export const sumaDeCantidad = <T>(registros: readonly T[], cantidad: (registro: T) => Cantidad): Cantidad =>
  redondearCantidad(registros.reduce((suma, registro) => suma + (Number(cantidad(registro)) || 0), 0));

/** Sin nada elegido, pasan todos. */
export const pasa = (elegidos: readonly string[] | undefined, valor: string | null | undefined): boolean =>
  !elegidos?.length || elegidos.includes(valor ?? '');

export const claveDeRango = ({ desde, hasta }: RangoFechas): string =>
  `${desde.getTime()}-${hasta.getTime()}`;

/** Lo que se vendió en un rango: de toda la tienda y de cada producto. */
export const cifrasDeRango = ({ devoluciones, agregadoRango }: DatosDeTaller) => {
  const enOrden = lineaDeTiempo(devoluciones, (d) => d.hora);
  return recordando(claveDeRango, (rango: RangoFechas) => {
    const delRango = { agregadoRango, devoluciones: enOrden.entre(rango) };
    const cifras = agregadoConDevoluciones(delRango, rango);
    return { cifras, porProducto: new Map(cifras.productos.map((fila) => [fila.productoId, fila])) };
  });
};
