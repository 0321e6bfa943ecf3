/*
 * Runs the whole closing flow against a test store: answers, derived figures, steps, summary,
 * closing phrase and execution. The cases are an exact count, a shortage, a shift whose sales are
 * still arriving and a blind count. Three of them go through the helper `cerrar`, which prepares
 * everything but does not close until `resultado` is called; the one with pending sales builds its
 * own store.
 */
import { expect, it, vi } from 'vitest';
import { CONFIG_INICIAL } from '../../reglas/configuracion/ajustes.datos.ts';
import { contextoFlujo } from '../../ui/compartido/guiado/contexto.ts';
import { pasosQueAplican } from '../../ui/compartido/guiado/tipos.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import type { DatosCorte } from './datos.ts';
import { FLUJO_CORTE } from './flujoCorte.ts';

/**
 * Opens the drawer with 100 pesos and counts only notes of 20, so '5' balances and '4' leaves 80,
 * short by 20. The remaining options replace the flow's initial answers.
 */
function cerrar(
  billetesDe20: string,
  { corteCiego = false, ...datos }: Partial<DatosCorte> & { corteCiego?: boolean } = {},
) {
  const config = { ...CONFIG_INICIAL, caja: { ...CONFIG_INICIAL.caja, corteCiego } };
  const { t } = abrirTienda({ config });
  t().abrirCaja(100);
  const ctx = contextoFlujo(t());
  const todos = { ...FLUJO_CORTE.inicial({}, ctx), conteo: { '20': billetesDe20 }, ...datos };
  const d = FLUJO_CORTE.derivar(todos, ctx);
  // Everything here is worked out before closing. In the summary, `valor || []` drops the rows
  // that are null or empty, such as an unanswered PDF.
  return {
    t,
    d,
    pasos: pasosQueAplican(FLUJO_CORTE, todos, ctx).map((paso) => [paso.id, paso.completo(todos, d, ctx)]),
    resumen: FLUJO_CORTE.resumen(todos, d, ctx).flatMap(({ valor }) => valor || []),
    hecho: FLUJO_CORTE.hecho!(todos, d, ctx),
    // Reads the store again on each call, so a second call meets the drawer as the first one left
    // it.
    resultado: async () => FLUJO_CORTE.ejecutar(t(), todos, d, { avisar: vi.fn(), storeActual: t }),
  };
}

it('si cuadra no pide explicación', async () => {
  const { pasos, resumen, hecho, resultado, t } = cerrar('5');
  expect(pasos).toEqual([
    ['conteo', true],
    ['conciliacion', true],
  ]);
  // The first $100.00 is what should be there and the second what was counted.
  expect([resumen, hecho]).toEqual([['$100.00', '$100.00', 'Exacto'], '$100.00, cuadrado']);
  expect(await resultado()).toMatchObject({
    ok: true,
    mensaje: 'Corte cerrado y cuadrado: $100.00 contados, exactamente lo que debía haber.',
  });
  expect(t().cortes[0]).toMatchObject({ contado: 100, diferencia: 0, ciego: false });
});

it('lo que falta se explica, y la explicación se queda en el corte', async () => {
  // ' no ' is trimmed to two characters, below the minimum of three, so the step stays incomplete.
  expect(cerrar('4', { motivo: ' no ' }).pasos).toContainEqual(['conciliacion', false]);
  const { resumen, resultado, t } = cerrar('4', { motivo: 'Pagué el hielo', pdf: 'si' });
  expect(resumen).toEqual(['$100.00', '$80.00', '$20.00', 'Pagué el hielo', 'Sí']);
  // The closing succeeds although the PDF does not: this is the text of the 'SinPuente' case.
  expect((await resultado()).mensaje).toBe(
    'Corte cerrado con $20.00 de faltante: $100.00 esperados contra $80.00 contados. El PDF no se pudo generar desde aquí, pero el corte quedó guardado.',
  );
  expect(t().cortes[0]!.conteos[0]!.motivo).toBe('Pagué el hielo');
  // The drawer is already closed, so repeating the same answers is refused.
  expect((await resultado()).ok).toBe(false);
});

it('mientras llegan las ventas del turno no se compara con una cifra falsa ni se autoriza', () => {
  const desde = new Date(Date.now() - 60_000);
  // The shift began a minute ago, but the loaded sales start only now and more are on the way, so
  // the shift is not yet summed.
  const { t } = abrirTienda(
    { caja: { abierta: true, fondo: 100, desde, empleado: 'Lupita' } },
    { alcance: () => ({ desde: new Date(), cargando: true }), ampliar: async () => {} },
  );
  const ctx = contextoFlujo(t());
  const datos = { ...FLUJO_CORTE.inicial({}, ctx), conteo: { '20': '5' } };
  const d = FLUJO_CORTE.derivar(datos, ctx);
  // The count is shown, but no "Exacto" beside it, even though 100 against a fund of 100 would
  // balance.
  expect(FLUJO_CORTE.resumen(datos, d, ctx).flatMap(({ valor }) => valor || [])).toEqual([
    'Sumando…',
    '$100.00',
  ]);
  expect(FLUJO_CORTE.objecion!(datos, d, ctx)).toMatch(/^Todavía están llegando/);
});

it('a ciegas, nada dice cuánto debería haber', async () => {
  const { pasos, resumen, hecho, resultado, t } = cerrar('4', { corteCiego: true });
  // The reconciliation step disappears, since it would show the expected amount.
  expect(pasos).toEqual([['conteo', true]]);
  expect([resumen, hecho]).toEqual([['$80.00'], '$80.00']);
  expect((await resultado()).mensaje).toBe('Corte cerrado: $80.00 contados.');
  expect(t().cortes[0]).toMatchObject({ ciego: true, bloqueado: true });
});
