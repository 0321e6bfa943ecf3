/*
 * Builds what the taller tests share: accounts over a sample shop, plus periods, series and canvas
 * elements. A test names just the fields it cares about, and its partial is spread last, so it
 * wins over the defaults. `elemento` goes through `serie` and `periodo`, so its series can be
 * written as short texts.
 */
import { AHORA, tienda, VENTAS } from '../piezas/ejemplos.prueba.ts';
import { nuevaSerie, nuevoElemento, nuevoPeriodoTaller } from './crear.ts';
import { abrirCuentas, type CuentasTaller, type DatosDeTaller } from './cuentas.ts';
import type { ElementoLienzo, PeriodoTaller, SerieTaller } from './tipos.ts';

/** El marzo corto de las piezas, visto desde una hoja del taller. */

type DatosDeTienda = NonNullable<Parameters<typeof tienda>[0]>;

/**
 * These four are taken out of `datos` and put back after the spread of `tienda`, so they replace
 * whatever it returned under those names.
 */
export const cuentas = ({
  categorias = [],
  conteos = [],
  movimientos = [],
  ventas = VENTAS,
  ...datos
}: DatosDeTienda & Partial<DatosDeTaller> = {}): CuentasTaller =>
  abrirCuentas(
    { ...tienda({ ...datos, ventas: [...ventas] }), categorias, conteos, movimientos, ventas },
    AHORA,
  );

export const periodo = (tipo: PeriodoTaller['tipo'], datos: Partial<PeriodoTaller> = {}): PeriodoTaller => ({
  ...nuevoPeriodoTaller(tipo),
  ...datos,
});
export const fechas = (desde: string, hasta: string, nombre = ''): PeriodoTaller =>
  periodo('personalizado', { desde, hasta, nombre });

/** "producto vendido coca" o "categoria unidades cat:bebidas+sub:bebidas:Refrescos": juntos con el "+". */
export function serie(texto: string, mas: Partial<SerieTaller> = {}): SerieTaller {
  // The words after the second are joined again with spaces, so an id such as `sub:bebidas:De
  // dieta: light` stays whole.
  const [fuente, metrica, ...resto] = texto.split(' ') as [SerieTaller['fuente'], string, ...string[]];
  const quienes = resto.length > 0 ? resto.join(' ') : 'tienda';
  const ids = quienes.split(/[+,]/);
  return { ...nuevaSerie(fuente, metrica, ids), juntar: quienes.includes('+'), id: 's', ...mas };
}

export const elemento = (
  tipo: ElementoLienzo['tipo'],
  series: string[],
  mas: Partial<ElementoLienzo> = {},
): ElementoLienzo =>
  nuevoElemento(tipo, 0, {
    series: series.map((texto, i) => serie(texto, { id: `s${i}` })),
    periodos: [periodo('este_mes')],
    ...mas,
  });
