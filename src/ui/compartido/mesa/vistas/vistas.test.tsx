/*
 * Draws piece views and checks the text and chart options they leave on the page. Cases built on
 * sample data go through ver, which applies the changes of the case, draws and waits before the
 * text is read. The last two tests open a test store and let VistaPieza calculate, so they also
 * cover what triggers a recalculation.
 */
import { act } from 'react';
import { beforeAll, describe, expect, it, vi } from 'vitest';
import { OCULTO } from '../../../../base/formatos.ts';
import { CALCULOS_PIEZA } from '../../../../reglas/piezas/calcularPieza.ts';
import type { PiezaCalculada, TipoPieza } from '../../../../reglas/piezas/tipos.ts';
import { encolarDibujo } from '../../../componentes/grafica/colaDeDibujo.ts';
import { dibujar, tocar, uno } from '../../../componentes/pruebas/dibujar.tsx';
import { datosDeMuestra } from '../../pruebas/piezasCalculadas.datos.ts';
import { abrirTienda } from '../../pruebas/tiendaDePrueba.tsx';
import { cargarKit } from './delKit.tsx';
import { variacionContra } from './VistaCifras.tsx';
import { PiezaDibujada, VistaPieza } from './VistaPieza.tsx';

// Lo que se prueba es lo que rodea a la gráfica; ella tiene sus propias pruebas.
vi.mock('../../../componentes/grafica/GraficaMesa.tsx', () => ({
  // The mock writes the chart options as JSON into data-opcion, where the tests can read the
  // series.
  GraficaMesa: ({ opcion, etiqueta }: { opcion: unknown; etiqueta: string }) => (
    <div role="img" aria-label={etiqueta} data-opcion={JSON.stringify(opcion)} />
  ),
  EsperaDeGrafica: () => null,
}));

beforeAll(cargarKit);

/** Ya llegó el kit y después, si hay una tabla, ya se dibujó. */
async function formados() {
  // Each turn runs inside act, so React applies its updates before the next one begins.
  for (let vez = 0; vez < 3; vez++) await act(() => encolarDibujo(() => {}));
}

/**
 * cambios is spread last and wins over the sample data, while extras other than discreto become
 * props of PiezaDibujada.
 */
async function ver(tipo: TipoPieza, cambios: object = {}, { discreto = false, ...extras } = {}) {
  const datos = { tipo, vista: null, tamano: null, ...datosDeMuestra('varios')[tipo], ...cambios };
  dibujar(
    <PiezaDibujada
      datos={datos as PiezaCalculada}
      discreto={discreto}
      oculta={(valor) => (discreto ? OCULTO : valor)}
      {...extras}
    />,
  );
  await formados();
  return document.body.textContent;
}

describe('en modo discreto', () => {
  it.each([
    ['ranking', { sensible: true }, 'En modo discreto no se enseña el ranking de ganancia.'],
    ['cascada', {}, 'En modo discreto no se enseña la cascada de la ganancia.'],
    ['flujo', {}, 'En modo discreto no se enseña el flujo del dinero.'],
    ['escenario', {}, 'En modo discreto no se enseña la ganancia de este trato.'],
    ['progreso', { sensible: true }, 'En modo discreto no se enseña este avance.'],
  ] as const)('%s se tapa entera', async (tipo, cambios, frase) => {
    // toBe compares the text of the whole page, so a figure drawn next to the phrase would fail
    // the case.
    expect(await ver(tipo, cambios, { discreto: true })).toBe(frase);
  });

  it('un contraste se queda sin sus costos y ganancias', async () => {
    const texto = await ver('contraste', {}, { discreto: true });
    expect(texto).toContain('Costos y ganancias ocultos en modo discreto.');
    expect(uno('[role="img"]').dataset.opcion).not.toContain('Ganancia');
  });

  it('unas cifras tapan la ganancia con su referencia y dejan lo vendido', async () => {
    const texto = await ver('cifras', {}, { discreto: true });
    // From 27,000 to 29,355 is a rise of 2,355, or 8.7%. The hidden profit must lose its
    // comparison too, since that would hint at the figure.
    expect(texto).toContain('Vendido$29,355.00Ayer: $27,000.00 · +8.7%');
    expect(texto).toContain('Ganancia•••Costo de lo vendido•••');
  });

  it('la columna tapada de una tabla no se puede ordenar', async () => {
    await ver('tabla', {}, { discreto: true });
    const ordenables = [...document.querySelectorAll('th button')].map((boton) => boton.textContent);
    // Sorting by a hidden column would reveal which rows have the larger figures, so Vendido is
    // the one button left.
    expect(ordenables).toEqual(['Vendido']);
    expect([...document.querySelectorAll('td:last-child')].every((td) => td.textContent === OCULTO)).toBe(
      true,
    );
  });
});

// Each row holds value, reference, metric and expected change. 100 against 80 is +25.0%; a 20%
// fall is good for costo and bad for ventas; 0.4 over 100 counts as nearly equal. A zero reference
// allows no percentage, and a null one gives null.
it.each([
  [100, 80, 'ventas', { texto: '+25.0%', tono: 'bien' }],
  [80, 100, 'costo', { texto: '−20.0%', tono: 'bien' }],
  [80, 100, 'ventas', { texto: '−20.0%', tono: 'mal' }],
  [100.4, 100, 'ventas', { texto: 'casi igual', tono: 'neutro' }],
  [5, 0, 'ventas', { texto: 'antes en cero', tono: 'neutro' }],
  [0, 0, 'ventas', { texto: 'igual', tono: 'neutro' }],
  [5, null, 'ventas', null],
] as const)('%d contra %s de %s', (valor, referencia, metrica, cambio) => {
  expect(variacionContra(valor, referencia, metrica)).toEqual(cambio);
});

it('las horas de hoy que no han llegado no se dibujan como ceros', async () => {
  // porVenir 2 covers the last two of the four points, so their zeros must reach the chart as null
  // while 10 and 20 stay.
  const puntos = [10, 20, 0, 0].map((valor, i) => ({ etiqueta: `${i}:00`, valor, referencia: null }));
  await ver('serie', { puntos, porVenir: 2 });
  const { series } = JSON.parse(uno('[role="img"]').dataset.opcion!);
  expect(series[0].data.map(({ value }: { value: number }) => value)).toEqual([10, 20, null, null]);
});

it('una tabla se ordena por sus cifras: de menos a más, de más a menos y como venía', async () => {
  await ver('tabla', {
    filas: [
      ['b', '', 2, 1],
      ['a', '', 10, 2],
      ['c', '', 1, 3],
    ],
  });
  const nombres = () =>
    [...document.querySelectorAll('tbody td:first-child')].map((td) => td.textContent).join('');
  // The first figures 1, 2, 10 give c, b, a. Compared as text, 10 would come before 2 and yield
  // cab.
  const vistos = [nombres()];
  for (const que of ['Ordenar de menor a mayor', 'Ordenar de mayor a menor', 'Quitar orden']) {
    // The description is read before the tap because it announces what that tap will do.
    expect(uno('th button').getAttribute('aria-description')).toBe(que);
    tocar(uno('th button'));
    vistos.push(nombres());
  }
  expect(vistos).toEqual(['bac', 'cba', 'abc', 'bac']);
  expect(uno('tfoot').textContent).toContain('Total de los 86');
});

// The same piece is drawn twice to show that vacio replaces its empty phrase. The cast on
// 'inventada' gets an unknown type past TypeScript to reach the fallback message.
it('una pieza se calcula con lo que la tienda tiene, y dice qué le falta', async () => {
  const { con, alDia } = abrirTienda();
  dibujar(
    con(
      <>
        <VistaPieza pieza={{ tipo: 'ranking', periodo: 'hoy', metrica: 'ventas' }} />
        <VistaPieza
          pieza={{ tipo: 'ranking', periodo: 'hoy', metrica: 'ventas' }}
          vacio="Trayendo las ventas…"
        />
        <VistaPieza pieza={{ tipo: 'inventada' as 'nota' }} />
      </>,
    ),
  );
  await alDia();
  expect([...document.querySelectorAll('.mesa-vacio')].map((p) => p.textContent)).toEqual([
    'No se vendió nada hoy.',
    'Trayendo las ventas…',
    'Esta pieza no existe en la mesa.',
  ]);
});

it('se calcula otra vez cuando cambia lo que leyó, no con cada aviso', async () => {
  const { con, alDia, t } = abrirTienda();
  const calculo = vi.spyOn(CALCULOS_PIEZA, 'tabla');
  dibujar(con(<VistaPieza pieza={{ tipo: 'tabla', fuente: 'pedidos_sin_surtir' }} />));
  // A notice changes the store but nothing the table read, so the count stays at one.
  t().toast('Listo');
  await alDia();
  expect(calculo).toHaveBeenCalledOnce();

  t().registrarSolicitud('chiles');
  await formados();
  expect(uno('tbody').textContent).toContain('chiles');
});
