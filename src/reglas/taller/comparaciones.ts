/*
 * Builds the cards that set one period against another, as ordinary taller elements with an added
 * width. Two date ranges become periods A and B, which are then handed to the list of quick
 * comparisons. Entries in that list don't hold a card; they make one when crear is called. A card
 * without its own title can take one from the first metric it compares.
 */
import { claveDia } from '../../base/fechas.ts';
import { METODOS_DE_PAGO } from '../../base/metodosPago.ts';
import type { Categoria } from '../../base/tipos/catalogo.ts';
import { nombreRango, type RangoFechas } from '../periodo/periodo.ts';
import { metricaTaller, nuevoIdTaller } from './crear.ts';
import type { ElementoLienzo, PeriodoTaller, SerieTaller } from './tipos.ts';

/** Un periodo contra otro, con los mismos elementos que una hoja del taller. */

export interface TarjetaComparacion extends ElementoLienzo {
  ancho: 'mitad' | 'completo';
}

/**
 * The id derives from the metric, so "ventas" gives "s-ventas". Two series of the same metric in
 * one card need different ids through mas, which is applied last and may also replace the source.
 */
export const serieDeTienda = (metrica: string, mas: Partial<SerieTaller> = {}): SerieTaller => ({
  id: `s-${metrica}`,
  fuente: 'tienda',
  metrica,
  ids: ['tienda'],
  juntar: false,
  filtros: {},
  ...mas,
});

/**
 * The id depends on the letter alone, perA or perB, so it stays the same when the dates change.
 */
export const periodoPersonalizado = (rango: RangoFechas, letra: 'A' | 'B', hoy: Date): PeriodoTaller => ({
  id: `per${letra}`,
  tipo: 'personalizado',
  desde: claveDia(rango.desde),
  hasta: claveDia(rango.hasta),
  nombre: `${letra} · ${nombreRango(rango, hoy)}`,
});

/**
 * The periods are cloned deeply so that editing them in one card doesn't alter the caller's or
 * another card's. cambios goes last and wins over every default, including tipo and the size.
 */
export const elementoGrafica = (
  periodos: readonly PeriodoTaller[],
  cambios: Partial<TarjetaComparacion> = {},
): TarjetaComparacion => ({
  id: nuevoIdTaller('e'),
  tipo: 'grafica',
  forma: 'columnas',
  agrupar: 'total',
  periodos: structuredClone([...periodos]),
  series: [],
  nombres: {},
  titulo: '',
  ancho: 'mitad',
  x: 0,
  y: 0,
  w: 72,
  h: 30,
  ...cambios,
});

export interface ComparacionRapida {
  id: string;
  nombre: string;
  desc: string;
  crear: () => TarjetaComparacion;
}

/** `categorias`: las que se usan. */
export function tarjetasDeComparacion(
  periodos: readonly PeriodoTaller[],
  categorias: readonly Categoria[],
): ComparacionRapida[] {
  // Creation is deferred to crear, so adding the same comparison twice gives two cards with
  // different ids and separate copies of the periods.
  const rapida = (
    id: string,
    nombre: string,
    desc: string,
    cambios: Partial<TarjetaComparacion>,
  ): ComparacionRapida => ({ id, nombre, desc, crear: () => elementoGrafica(periodos, cambios) });
  return [
    rapida('ventas', 'Ventas día por día', 'Las dos curvas encimadas', {
      titulo: 'Ventas día por día',
      forma: 'lineas',
      agrupar: 'dia',
      ancho: 'completo',
      series: [serieDeTienda('ventas')],
    }),
    rapida('dinero', 'Ganancia contra gastos', 'Ganancia, gastos, mermas y neta', {
      titulo: 'Ganancia contra gastos',
      series: ['ganancia', 'gastos', 'mermas', 'neta'].map((metrica) => serieDeTienda(metrica)),
    }),
    rapida('categorias', 'Categorías', 'Cuánto vendió cada una en A y en B', {
      titulo: 'Ventas por categoría',
      forma: 'barras',
      ancho: 'completo',
      series: [
        serieDeTienda('vendido', {
          id: 's-cats',
          fuente: 'categoria',
          ids: categorias.map(({ id }) => `cat:${id}`),
        }),
      ],
    }),
    rapida('pagos', 'Formas de pago', 'Efectivo, tarjeta, transferencia y fiado', {
      titulo: 'Cómo te pagaron',
      series: [serieDeTienda('cobrado', { id: 's-pago', fuente: 'pago', ids: [...METODOS_DE_PAGO] })],
    }),
    rapida('tickets', 'Tickets y ticket promedio', 'Cuánta gente y cuánto dejó cada una', {
      titulo: 'Tickets',
      tipo: 'tabla',
      series: ['tickets', 'ticket_promedio'].map((metrica) => serieDeTienda(metrica)),
    }),
  ];
}

/** El suyo; sin él, el de lo primero que compara. */
export function tituloDeElemento({ titulo, series }: ElementoLienzo, sinNombre = ''): string {
  const [primera] = series ?? [];
  // A title made of spaces counts as none. With no series to name it after, the result is the
  // trimmed title or an empty string.
  if (titulo?.trim() || !primera) return titulo?.trim() ?? '';
  const nombre = metricaTaller(primera.fuente, primera.metrica)?.nombre ?? sinNombre;
  // An untitled card starting with the store's ganancia and followed by gastos reads "Ganancia
  // generada y más".
  return series.length > 1 ? `${nombre} y más` : nombre;
}
