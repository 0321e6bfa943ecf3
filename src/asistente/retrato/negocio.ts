/*
 * Writes the expenses, the outside income and the settings that bear on the accounts, as lines for
 * a model. The dated totals come from ranges that all end today, and the last 30 days serve both
 * the total and the breakdown by concept. Fixed expenses are then told apart, by what they weigh
 * per month, and that part is skipped if none is active.
 */
import { losPrimeros } from '../../base/orden.ts';
import { conceptoDeRegistro } from '../../reglas/caja/gastos.ts';
import { porCategoria, totalEnRango, totalMensualFijo } from '../../reglas/caja/recurrentes.ts';
import { rangoDeHoy } from '../../reglas/periodo/periodo.ts';
import { dinero, TOPE_RENGLONES, ultimosDias } from './escritura.ts';
import type { Momento } from './momento.ts';

/** El dinero que no es de ventas, y los ajustes que cambian las cuentas. */

export function* mapearGastosIngresos({ gastos, ingresos }: Momento, ahora: Date): Iterable<string> {
  const mes = ultimosDias(30, ahora);
  // The ranges overlap: today is also inside the 7 and the 30 days, so the three totals are not to
  // be added together.
  const periodos = [
    ['Hoy', rangoDeHoy(ahora)],
    ['Últimos 7 días', ultimosDias(7, ahora)],
    ['Últimos 30 días', mes],
  ] as const;
  for (const [etiqueta, { desde, hasta }] of periodos) {
    // The order of the two lists decides which total is salio and which is entro.
    const [salio, entro] = [gastos, ingresos].map((lista) => dinero(totalEnRango(lista, desde, hasta).total));
    yield `${etiqueta}: gastos ${salio} · ingresos externos ${entro}`;
  }

  const conceptos = porCategoria(gastos, mes.desde, mes.hasta);
  if (conceptos.length > 0) yield 'GASTOS DE LOS ÚLTIMOS 30 DÍAS, POR CONCEPTO:';
  for (const { categoria, total } of losPrimeros(conceptos, (a, b) => b.total - a.total, TOPE_RENGLONES))
    yield `  - ${categoria}: ${dinero(total)}`;

  // El que está en pausa no pesa, y en la pantalla tampoco se suma.
  const fijos = gastos.filter((g) => g.tipo !== 'unico' && g.activo);
  if (fijos.length === 0) return;
  // The count and the monthly weight take in all the active ones, even those past the limit of the
  // list below.
  yield `Gastos fijos dados de alta: ${fijos.length}. Lo que pesan al mes en total: ${dinero(totalMensualFijo(fijos))}`;
  for (const fijo of fijos.slice(0, TOPE_RENGLONES))
    yield `  - ${conceptoDeRegistro(fijo)}: ${dinero(fijo.monto)}${fijo.frecuencia ? ` ${fijo.frecuencia}` : ''}`;
}

export function* mapearConfiguracion({ config, discreto }: Momento): Iterable<string> {
  yield `Margen objetivo configurado: ${config.precios.margenObjetivo}%`;
  yield `Días de tolerancia del fiado: ${config.fiado.diasTolerancia}`;
  yield `Días de cobertura para avisar de resurtido: ${config.inventario.diasCobertura}`;
  yield `Modo discreto (esconde ganancias en pantalla): ${discreto ? 'encendido' : 'apagado'}`;
}
