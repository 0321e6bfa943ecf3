import { aMilesimas } from '../../../src/base/dinero.ts';
import type { DatosTienda } from '../../../src/base/tipos/tienda.ts';
import { type Apunte, importe } from './apunte.ts';
import { type Cuentas, sumar } from './cuentas.ts';

/** Lo que alguien contó. */
export interface HojaDeConteo {
  id: string;
  productoId: string;
  /** Lo que había en el estante, en milésimas, y lo que le faltaba para lo que decía el sistema. */
  hay: number;
  faltan: number;
  costo: number;
  esPerdida: boolean;
  /** Lo que todas las cajas sabían ya; null si se contó sobre algo que después no quedó. */
  sabido: ReadonlySet<Apunte> | null;
}

export function hojasDeConteo(
  antes: DatosTienda,
  despues: DatosTienda,
  sabido: ReadonlySet<Apunte>,
): HojaDeConteo[] {
  if (antes.conteos === despues.conteos) return [];
  const previos = new Set(antes.conteos.map(({ id }) => id));
  return despues.conteos
    .filter(({ id }) => !previos.has(id))
    .map(({ id, productoId, real, dif, perdida }) => ({
      ...{ id, productoId, sabido, hay: aMilesimas(real), faltan: -aMilesimas(dif), esPerdida: perdida > 0 },
      costo: antes.productos.find((p) => p.id === productoId)?.costo ?? 0,
    }));
}

const loPerdido = ({ esPerdida, costo }: HojaDeConteo, faltan: number): number =>
  esPerdida ? importe(costo, Math.max(0, faltan) / 1000) : 0;

/** Lo que cada caja dice que regresó al estante porque otra ya lo había vendido cuando se contó. */
export function sumarLoRepuesto(apuntes: readonly Apunte[], { conteos }: DatosTienda, cuentas: Cuentas) {
  const guardados = new Map(conteos.map((c) => [c.id, c]));
  for (const hoja of apuntes.flatMap((apunte) => apunte.conteos)) {
    const conteo = guardados.get(hoja.id);
    if (!conteo) continue;
    const faltan = -aMilesimas(conteo.dif);
    sumar(cuentas, `existencia de ${conteo.productoId}`, hoja.faltan - faltan);
    sumar(cuentas, 'perdido', loPerdido(hoja, faltan) - loPerdido(hoja, hoja.faltan));
  }
}

/** En el estante hay lo último que se contó, y lo que desde entonces entró y salió: la tienda tiene que decir lo mismo. */
export function revisarEstante(apuntes: readonly Apunte[], { productos }: DatosTienda): string[] {
  return productos.flatMap(({ id, nombre, stock }) => {
    const suyo = ({ productoId }: HojaDeConteo) => productoId === id;
    const cual = apuntes.findLastIndex(({ conteos }) => conteos.some(suyo));
    const hoja = apuntes[cual]?.conteos.find(suyo);
    if (!hoja || !sePuedeSaber(apuntes, cual, hoja)) return [];
    const movido = apuntes.slice(cual).reduce((suma, apunte) => suma + loQueMovio(apunte, id), hoja.faltan);
    const hay = hoja.hay + movido;
    return hay === aMilesimas(stock)
      ? []
      : [`en el estante hay ${hay} de ${nombre} (${id}), y dice ${stock}`];
  });
}

export const loQueMovio = ({ cuentas }: Apunte, productoId: string): number =>
  cuentas.get(`existencia de ${productoId}`) ?? 0;

/** De esos conteos ya no se puede saber qué había en el estante. */
export function olvidarConteos(apunte: Apunte, cuales: (hoja: HojaDeConteo) => boolean = () => true): void {
  apunte.conteos = apunte.conteos.map((hoja) => (cuales(hoja) ? { ...hoja, sabido: null } : hoja));
}

/**
 * Lo que otra caja recibió, tiró o contó sin que aquí se viera, el programa no lo corrige: pide contar otra vez. Ni
 * distingue qué fue primero con dos relojes que dicen lo contrario.
 */
function sePuedeSaber(
  apuntes: readonly Apunte[],
  cual: number,
  { productoId, sabido }: HojaDeConteo,
): boolean {
  if (!sabido) return false;
  const { quien, hora } = apuntes[cual] as Apunte;
  return apuntes.every((otro, i) => {
    if (otro.quien === quien || sabido.has(otro) || loQueMovio(otro, productoId) === 0) return true;
    const antes = i < cual;
    return otro.ventas.length > 0 ? antes === otro.hora <= hora : !antes;
  });
}
