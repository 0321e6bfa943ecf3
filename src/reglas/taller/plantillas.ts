/*
 * Offers ready-made groups of sheet elements that fit what a sheet is about. The exported function
 * picks a set of templates by `fuente`, and each template pairs its texts with a `crear` that
 * builds elements from a given starting row. Elements and their series are made when `crear` runs,
 * not when the list is made, so every call builds them anew. The small helpers at the top keep
 * single-element templates and charts short, while the two larger builders cover merchandise and
 * the whole store.
 */
import { metricaTaller, nuevaSerie, nuevoElemento, nuevoPeriodoTaller } from './crear.ts';
import type { ContextoDeHoja, ElementoLienzo, SerieTaller } from './tipos.ts';

/** Juegos de elementos ya armados, según de qué trata la hoja. */

export interface PlantillaTaller {
  id: string;
  nombre: string;
  desc: string;
  /** Desde esa fila de la hoja. */
  crear: (fila: number) => ElementoLienzo[];
}

type Contexto = Pick<ContextoDeHoja, 'fuente' | 'ids'>;

/**
 * `mas` is spread last, so a template can replace the title or the series as well as add options
 * such as `forma` or `agrupar`.
 */
const grafica = (fila: number, titulo: string, series: SerieTaller[], mas: Partial<ElementoLienzo> = {}) =>
  nuevoElemento('grafica', fila, { titulo, series, ...mas });

/**
 * Lets a template with one element be written as a function that returns that element. `crear`
 * must give a list, so the result is wrapped here.
 */
const deUna = (plantilla: Omit<PlantillaTaller, 'crear'>, crear: (fila: number) => ElementoLienzo) => ({
  ...plantilla,
  crear: (fila: number) => [crear(fila)],
});

/**
 * Serves both products and categories: `fuente` travels into each series and list, so the same
 * templates work for either.
 */
function deMercancia({ fuente, ids }: Contexto): PlantillaTaller[] {
  // The ids are copied for each series, so no two series share one array with each other or with
  // the context.
  const serie = (metrica: string, juntar = false) => nuevaSerie(fuente, metrica, [...ids], { juntar });
  // Joins the chosen records when there are several, so a group of figures stays short: with 3
  // products, the 4 metrics ask for 4 joined totals instead of 12 separate ones.
  const juntos = (...metricas: string[]) => metricas.map((metrica) => serie(metrica, ids.length > 1));
  const lista = (fila: number, titulo: string, registro: ElementoLienzo['registro'], h: number) =>
    nuevoElemento('lista', fila, { titulo, registro, fuente, ids: [...ids], h });
  // Shared by the two charts that sit side by side: one takes 36 columns and the other starts at
  // `x: 36`, so a wider `w` would make them overlap.
  const MEDIA = { w: 36, h: 26 };
  return [
    {
      id: 'todo',
      nombre: 'Todo de una vez',
      desc: 'Cifras, ventas, existencia, surtidos y mermas',
      // Every offset counts from `fila`, so the whole block moves together. With `fila` 10, the
      // pair of charts starts at 53 and takes 26 rows, up to 79; the first list starts at 81 with
      // 22 rows, up to 103; the second starts at 105. Changing a height means moving whatever
      // comes below it.
      crear: (fila) => [
        nuevoElemento('cifras', fila, {
          titulo: 'El periodo en cifras',
          series: juntos('vendido', 'unidades', 'ganancia', 'merma_dinero'),
        }),
        grafica(fila + 11, 'Lo vendido día por día', [serie('unidades')], { forma: 'area' }),
        grafica(fila + 43, 'Existencia al cierre de cada día', [serie('existencia')], {
          forma: 'lineas',
          ...MEDIA,
        }),
        grafica(fila + 43, 'Lo que llegó', [serie('surtido_unidades')], {
          agrupar: 'semana',
          x: 36,
          ...MEDIA,
        }),
        lista(fila + 71, 'Surtidos, uno por uno', 'reabastos', 22),
        lista(fila + 95, 'Mermas, una por una', 'mermas', 18),
      ],
    },
    deUna({ id: 'ventas', nombre: 'Ventas día por día', desc: 'Unidades y dinero' }, (fila) =>
      grafica(fila, 'Ventas día por día', [serie('vendido')]),
    ),
    deUna({ id: 'mermas', nombre: 'Mermas', desc: 'Por semana, una serie por producto' }, (fila) =>
      grafica(fila, 'Mermas', [serie('merma_unidades')], { agrupar: 'semana' }),
    ),
    deUna(
      { id: 'existencia', nombre: 'Existencia en el tiempo', desc: 'Cuánto había al cerrar cada día' },
      (fila) => grafica(fila, 'Existencia', [serie('existencia')], { forma: 'lineas' }),
    ),
    deUna(
      { id: 'comparar', nombre: 'Este mes contra el pasado', desc: 'Lo vendido en los dos meses' },
      (fila) =>
        grafica(fila, 'Este mes contra el mes pasado', [serie('vendido')], {
          agrupar: 'total',
          periodos: [nuevoPeriodoTaller('este_mes'), nuevoPeriodoTaller('mes_pasado')],
        }),
    ),
  ];
}

const METRICAS_EN_CIFRAS = 4;
const METRICAS_POR_MES = 2;

function deLaTienda({ sugerencia }: Pick<ContextoDeHoja, 'sugerencia'>, titulo: string): PlantillaTaller[] {
  // An absent suggestion and an empty one are treated alike, so there is at least one metric to
  // draw.
  const metricas = sugerencia?.length ? sugerencia : ['ventas'];
  // Without an argument it takes all the metrics. With `ventas`, `ganancia`, `gastos` and `neta`,
  // the daily chart and the figures get the four, and the monthly chart keeps `ventas` and
  // `ganancia`.
  const series = (cuantas = metricas.length) =>
    metricas.slice(0, cuantas).map((metrica) => nuevaSerie('tienda', metrica, ['tienda']));
  // A metric that the catalog does not know yields an empty list, which `flatMap` drops, so it
  // leaves no gap in the joined name.
  const nombres = metricas.flatMap((metrica) => metricaTaller('tienda', metrica)?.nombre ?? []);
  return [
    deUna(
      { id: 'grafica', nombre: `${nombres.join(' y ')} día por día`, desc: 'Una gráfica lista' },
      (fila) => grafica(fila, titulo, series()),
    ),
    deUna({ id: 'cifras', nombre: 'Las cifras del periodo', desc: 'Totales en grande' }, (fila) =>
      nuevoElemento('cifras', fila, { titulo, series: series(METRICAS_EN_CIFRAS) }),
    ),
    deUna({ id: 'meses', nombre: 'Mes por mes, este año', desc: 'Cómo va el año' }, (fila) =>
      grafica(fila, `${titulo} mes por mes`, series(METRICAS_POR_MES), {
        agrupar: 'mes',
        periodos: [nuevoPeriodoTaller('anio')],
      }),
    ),
  ];
}

/**
 * `titulo` matters just for the store, whose templates use it as their heading; the other sources
 * have fixed titles.
 */
export function plantillasTaller(contexto: ContextoDeHoja, titulo: string): PlantillaTaller[] {
  const { fuente, ids } = contexto;
  // Used by the payment, supplier and client templates. It does not ask to join the ids, so each
  // payment method becomes its own slice of the doughnut.
  const serie = (metrica: string) => nuevaSerie(fuente, metrica, [...ids]);
  switch (fuente) {
    case 'producto':
    case 'categoria':
      return deMercancia(contexto);
    case 'tienda':
      return deLaTienda(contexto, titulo);
    case 'pago':
      return [
        deUna({ id: 'dona', nombre: 'Cómo te pagaron', desc: 'Una dona con cada forma de pago' }, (fila) =>
          grafica(fila, 'Cómo te pagaron', [serie('cobrado')], { forma: 'dona', w: 40 }),
        ),
      ];
    case 'proveedor':
      return [
        deUna(
          { id: 'compras', nombre: 'Compras por semana', desc: 'Dinero que se le pagó en mercancía' },
          (fila) => grafica(fila, 'Compras', [serie('compras')], { agrupar: 'semana' }),
        ),
      ];
    case 'cliente':
      return [
        deUna(
          { id: 'fiado', nombre: 'Fiado y abonos', desc: 'Lo que se le fió contra lo que abonó' },
          (fila) => grafica(fila, 'Fiado y abonos', [serie('fiado'), serie('abonos')], { agrupar: 'semana' }),
        ),
      ];
    // A source without templates gives an empty list, which callers can walk through like any
    // other.
    default:
      return [];
  }
}
