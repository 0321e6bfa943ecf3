/*
 * Exercises the report flow from its answers to the saved document, with the assistant and the
 * desktop bridge replaced by mocks. The clock is fixed at 5 December 2026, so yesterday and the
 * limits of a range are predictable. The guardar helper derives the answers and runs the export,
 * returning the pending result together with the progress messages. Mock answers are reset after
 * each test, so a test that reaches the path dialog or the assistant sets its own.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { PuenteReportes } from '../../base/tipos/puente.ts';
import type { SeccionAnalisis } from '../../base/tipos/reporte.ts';
import type { ValorTienda } from '../../state/tienda/tienda.ts';
import { abrirTienda } from '../../ui/compartido/pruebas/tiendaDePrueba.tsx';
import { type DatosReportePDF, derivarReportePDF, inicialReportePDF, objecionReportePDF } from './datos.ts';
import { ejecutarReportePDF } from './ejecutar.ts';

/**
 * vi.mock is lifted above the imports, so the function its factory uses has to be hoisted too.
 */
const analizar = vi.hoisted(() => vi.fn());
vi.mock('../../state/ia/asistenteIA.ts', () => ({ asistenteIA: { disponible: () => true, analizar } }));

const QUIEN = { puede: () => true, puedeExportar: true };
/**
 * Built while the module loads, before the clock is fixed; replacing the name keeps the real date
 * out of the tests. The colon, slash and trailing space give the cleaning something to do.
 */
const AYER = { ...inicialReportePDF({ periodo: 'ayer' }), nombre: 'Ventas: marzo/abril ' };

/**
 * Serves as both guardarPDF and escribir, so the saved document is found in the same place
 * whichever route the export takes.
 */
const guardado = vi.fn();
const puente = {
  guardarPDF: guardado,
  elegirRuta: vi.fn(),
  escribir: guardado,
} satisfies PuenteReportes;

// Month 11 is December, since months count from 0. The successful save is set again here because
// afterEach wipes it.
beforeEach(() => {
  vi.setSystemTime(new Date(2026, 11, 5, 10));
  vi.stubGlobal('app', { reportes: puente });
  guardado.mockResolvedValue({ ok: true, ruta: '/r.pdf', nombre: 'r.pdf' });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.resetAllMocks();
});

/**
 * despues is the store that storeActual returns once the fetch has finished. It defaults to the
 * initial store, as if nothing new had arrived.
 */
function guardar(datos: Partial<DatosReportePDF>, tienda: ValorTienda = abrirTienda().t(), despues = tienda) {
  const etapas: string[] = [];
  const todos = { ...AYER, ...datos };
  const medios = { avisar: (etapa: string) => etapas.push(etapa), storeActual: () => despues };
  const resultado = ejecutarReportePDF(tienda, todos, derivarReportePDF(todos, QUIEN), medios);
  return { resultado, etapas };
}

/**
 * The reading is the first section of the document, even when it was chosen after 'ventas'.
 */
const lectura = () => guardado.mock.calls[0]![0].documento.secciones[0] as SeccionAnalisis;

it('empieza con un nombre que dice el día, y limpia el que se escriba', () => {
  // 'anual' is not an offered period and 30 February does not exist, so both end up empty instead
  // of reaching the flow.
  expect(inicialReportePDF({ periodo: 'anual', desde: '2026-02-30' })).toEqual({
    periodo: '',
    desde: '',
    hasta: '',
    incluye: [],
    nombre: 'Reporte_Tarvi_5-Dic',
  });
  expect(derivarReportePDF(AYER, QUIEN)).toMatchObject({ nombre: 'Ventas_ marzo_abril', seLimpio: true });
});

// The first two rows sit on either side of the limit: 366 days counting both ends, then 367. The
// last one starts tomorrow, by the fixed clock.
it.each([
  ['2025-12-05', '2026-12-05', null],
  ['2025-12-04', '2026-12-05', /^Ese rango son 367 días/],
  ['2026-12-03', '2026-12-01', /^El primer día del rango es posterior/],
  ['2026-12-06', '2026-12-06', /^Ese rango empieza en el futuro/],
])('del %s al %s', (desde, hasta, objecion) => {
  const datos: DatosReportePDF = { ...AYER, periodo: 'personalizado', desde, hasta };
  const dicha = objecionReportePDF(datos, derivarReportePDF(datos, QUIEN));
  if (objecion) expect(dicha).toMatch(objecion);
  else expect(dicha).toBeNull();
});

it('pregunta dónde guardar antes de pedir la lectura, y cancelar no dice nada ni cuesta nada', async () => {
  puente.elegirRuta.mockResolvedValue({ ok: false, codigo: 'Cancelado' });
  const { resultado } = guardar({ incluye: ['lectura', 'ventas'] });
  expect(await resultado).toMatchObject({ ok: false, codigo: 'Cancelado', mensaje: '' });
  expect(analizar).not.toHaveBeenCalled();
  // Since the mock stands for both ways of saving, this shows that no file was written by either.
  expect(guardado).not.toHaveBeenCalled();
});

it('la lectura sale en la hoja con lo que el asistente contó de esas cifras', async () => {
  puente.elegirRuta.mockResolvedValue({ ok: true, ruta: '/r.pdf' });
  // Each line is a label and its content; in the second, the bar separates the title of the block
  // from its text.
  analizar.mockResolvedValue({ ok: true, texto: 'PANORAMA: Fue un buen día.\nRIESGO: Fiado | Creció.' });
  const { resultado, etapas } = guardar({ incluye: ['ventas', 'lectura'] });
  expect((await resultado).mensaje).toBe('Reporte guardado en /r.pdf');
  expect(analizar.mock.calls[0]![0]).toMatchObject({
    datos: { dinero: { vendido: '$0.00' } },
    contexto: {
      tienda: 'Mi tienda',
      periodo: 'Ayer · El día anterior completo',
      hoy: '05 de diciembre de 2026',
    },
  });
  expect(lectura()).toMatchObject({
    panorama: 'Fue un buen día.',
    bloques: [{ clase: 'riesgo', titulo: 'Fiado', texto: 'Creció.' }],
  });
  expect(etapas).toEqual([
    'Elige dónde guardar el archivo…',
    'El asistente está leyendo el periodo y redactando…',
    'Componiendo la hoja…',
  ]);
});

const TARDO =
  'El asistente tardó demasiado en redactar la lectura, así que el reporte sale solo con las cifras.';
const NO_SE_PUDO = 'No se pudo redactar la lectura del periodo. Las cifras del reporte están completas.';

// The first case never settles, so only the time limit can end it. The fourth answers successfully
// but with an object where text is expected.
it.each([
  ['tarda más de 45 segundos', () => new Promise(() => {}), TARDO],
  ['se le acaba el tiempo', async () => ({ ok: false, codigo: 'TiempoAgotado' }), TARDO],
  ['no tiene internet', async () => ({ ok: false, codigo: 'SinConexion' }), NO_SE_PUDO],
  ['contesta otra cosa', async () => ({ ok: true, texto: { panorama: 'Bien' } }), NO_SE_PUDO],
  [
    'contesta basura',
    async () => ({ ok: true, texto: 'undefined' }),
    'El asistente no devolvió una lectura que se pueda imprimir.',
  ],
])(
  'si el asistente %s, el reporte sale con sus cifras y dice por qué falta la lectura',
  async (_, contestar, motivo) => {
    // Fakes the timers as well as the date, so the 45 seconds pass without a real wait.
    vi.useFakeTimers({ now: new Date(2026, 11, 5, 10) });
    puente.elegirRuta.mockResolvedValue({ ok: true, ruta: '/r.pdf' });
    analizar.mockImplementation(contestar);
    const { resultado } = guardar({ incluye: ['ventas', 'lectura'] });
    await vi.advanceTimersByTimeAsync(45_000);
    expect((await resultado).mensaje).toBe(`Reporte guardado en /r.pdf (${motivo})`);
    // The reason appears in the final message and also in the printed section, where the reading
    // would have gone.
    expect(lectura()).toMatchObject({ tipo: 'analisis', motivo });
  },
);

it('con ventas viejas por traer espera por ellas; si no llegan, no guarda un reporte con cifras a medias', async () => {
  const tienda = abrirTienda().t();
  const asegurarHistorial = vi.fn(async () => {});
  // Inherits everything from the real store and overrides three properties, leaving the original
  // untouched for the next variant.
  const con = (historialVentas: ValorTienda['historialVentas'], negocio = '') =>
    Object.create(tienda, {
      historialVentas: { value: historialVentas },
      asegurarHistorial: { value: asegurarHistorial },
      config: { value: { ...tienda.config, identidad: { ...tienda.config.identidad, negocio } } },
    }) as ValorTienda;
  // History reaches back only to 5 December, while yesterday's report needs the 4th.
  const hoy = { desde: new Date(2026, 11, 5), cargando: false };

  // Month 10 is November, so this history covers the period. The different business name reveals
  // which store the document was built from.
  const completa = con({ ...hoy, desde: new Date(2026, 10, 1) }, 'La de ahora');
  expect(await guardar({ incluye: ['ventas'] }, con(hoy), completa).resultado).toMatchObject({ ok: true });
  expect(asegurarHistorial).toHaveBeenCalledWith(new Date(2026, 11, 4));
  expect(guardado.mock.calls[0]![0].documento.tienda).toBe('La de ahora');

  // Without a third argument the store stays short after the fetch, which is how sales that never
  // arrive are simulated.
  const { resultado } = guardar({ incluye: ['ventas'] }, con(hoy));
  expect((await resultado).mensaje).toMatch(/^Faltan ventas de ese periodo/);
  // The one call belongs to the first half of the test; the second added none.
  expect(guardado).toHaveBeenCalledTimes(1);
});
