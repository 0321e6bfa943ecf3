import { aMilesimas } from '../../../src/base/dinero.ts';
import type { Conteo } from '../../../src/base/tipos/existencias.ts';
import type { DatosTienda } from '../../../src/base/tipos/tienda.ts';
import type { Venta } from '../../../src/base/tipos/ventas.ts';
import { importe } from './apunte.ts';
import { type Cuentas, sumar } from './cuentas.ts';

/** Un ticket que se restauró sin cobrar se puede cobrar otra vez: sería la misma venta, a otra hora. */
export const cualVenta = ({ id, hora }: Pick<Venta, 'id' | 'hora'>): string => `${id} ${hora.getTime()}`;

/** Lo que alguien contó, y lo que hasta entonces sabía de las demás cajas. */
export interface HojaDeConteo {
  id: string;
  quien: string;
  hora: number;
  faltan: number;
  costo: number;
  esPerdida: boolean;
  /** Hasta qué hora veía lo vendido en cada una. */
  ultimas: ReadonlyMap<string, number>;
  /** Las ventas que ya todas conocían. */
  sabidas: ReadonlySet<string>;
}

export function hojasDeConteo(
  quien: string,
  antes: DatosTienda,
  despues: DatosTienda,
  sabidas: ReadonlySet<string>,
): HojaDeConteo[] {
  if (antes.conteos === despues.conteos) return [];
  const previos = new Set(antes.conteos.map(({ id }) => id));
  const ultimas = new Map<string, number>();
  for (const { dispositivoId, hora } of antes.ventas.toSorted((a, b) => Number(a.hora) - Number(b.hora)))
    ultimas.set(dispositivoId ?? '', hora.getTime());
  return despues.conteos
    .filter(({ id }) => !previos.has(id))
    .map(({ id, productoId, fecha, dif, perdida }) => ({
      ...{ id, quien, hora: fecha, ultimas, sabidas, faltan: -aMilesimas(dif), esPerdida: perdida > 0 },
      costo: antes.productos.find((p) => p.id === productoId)?.costo ?? 0,
    }));
}

const loPerdido = ({ esPerdida, costo }: HojaDeConteo, faltan: number): number =>
  esPerdida ? importe(costo, Math.max(0, faltan) / 1000) : 0;

/** Lo que cada caja regresó al estante porque otra ya lo había vendido cuando se contó. */
export function sumarLoRepuesto(hojas: readonly HojaDeConteo[], { conteos }: DatosTienda, cuentas: Cuentas) {
  const guardados = new Map(conteos.map((c) => [c.id, c]));
  for (const hoja of hojas) {
    const conteo = guardados.get(hoja.id);
    if (!conteo) continue;
    const faltan = -aMilesimas(conteo.dif);
    sumar(cuentas, `existencia de ${conteo.productoId}`, hoja.faltan - faltan);
    sumar(cuentas, 'perdido', loPerdido(hoja, faltan) - loPerdido(hoja, hoja.faltan));
  }
}

/** Del último conteo de cada producto se regresó todo; de los de antes, lo que haya llegado a tiempo. */
export function revisarLoRepuesto(
  hojas: readonly HojaDeConteo[],
  { conteos, ventas, productos }: DatosTienda,
): string[] {
  const hechos = new Map(hojas.map((h) => [h.id, h]));
  const ultimos = new Map<string, Conteo>();
  for (const conteo of conteos.toReversed()) ultimos.set(conteo.productoId, conteo);
  return conteos.flatMap((conteo) => {
    const hoja = hechos.get(conteo.id);
    if (!hoja) return [`nadie hizo el conteo ${conteo.id}`];
    if (!productos.some((p) => p.id === conteo.productoId)) return [];
    const sinVer = ventas.filter(
      (venta) =>
        venta.dispositivoId !== hoja.quien &&
        !hoja.sabidas.has(cualVenta(venta)) &&
        venta.hora.getTime() <= hoja.hora &&
        venta.hora.getTime() > (hoja.ultimas.get(venta.dispositivoId ?? '') ?? 0),
    );
    const debe = sinVer
      .flatMap(({ lineas }) => lineas)
      .reduce((suma, l) => (l.productoId === conteo.productoId ? suma + aMilesimas(l.cantidad) : suma), 0);
    const repuso = hoja.faltan + aMilesimas(conteo.dif);
    const esElUltimo = ultimos.get(conteo.productoId) === conteo;
    if (esElUltimo ? repuso === debe : repuso >= 0 && repuso <= debe) return [];
    return [`al conteo ${conteo.id} de ${conteo.productoId} se le repusieron ${repuso} de ${debe}`];
  });
}
