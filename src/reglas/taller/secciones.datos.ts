/*
 * Holds the menu from which a new sheet is started, as plain data. Each section offers ready
 * options, asks for something to be chosen first, or does both. An option either says what the
 * sheet is about, through `fuente`, `ids` and `sugerencia`, or brings a finished piece to place on
 * it. Three small builders fill in what options of the same kind share.
 */
import { METODOS_DE_PAGO } from '../../base/metodosPago.ts';
import type { FuenteDeLista, FuenteDeProgreso, Pieza } from '../piezas/tipos.ts';
import type { ContextoDeHoja } from './tipos.ts';

/** Abre una hoja nueva que trata de esto. */
export interface OpcionDeDatos extends Required<ContextoDeHoja> {
  /**
   * Ids are unique within their section, not across the menu: 'ventas' names an option here and
   * 'inventario' is both a section and one of its options.
   */
  id: string;
  nombre: string;
}

/** Abre una hoja nueva con este cuadro ya puesto. */
export interface OpcionLista {
  id: string;
  nombre: string;
  pieza: Pieza;
}

/**
 * The two shapes have no tag field; `pieza` exists in just one of them, so checking for it tells
 * them apart.
 */
export type OpcionDeSeccion = OpcionDeDatos | OpcionLista;

export interface SeccionTaller {
  id: string;
  nombre: string;
  desc: string;
  /** Lo que hay que elegir para seguir. */
  elegir?: 'productos' | 'categorias' | 'clientes' | 'proveedores';
  /** Ofrece las secciones del reporte común. */
  comun?: true;
  /**
   * Empty where the section works through `elegir` or `comun` alone. Clients and suppliers have
   * both a choice to make and ready options.
   */
  opciones: readonly OpcionDeSeccion[];
}

/**
 * The remaining arguments become the suggested metrics, in order. That order counts, because the
 * store templates keep the first ones when they need fewer. The blank sheet passes none, so its
 * `sugerencia` is an empty list, and the templates then fall back to 'ventas'.
 */
const deLaTienda = (id: string, nombre: string, ...sugerencia: string[]): OpcionDeDatos => ({
  id,
  nombre,
  fuente: 'tienda',
  ids: ['tienda'],
  sugerencia,
});

/**
 * When `fuente` is omitted, the option's id is used as the source: 'agotados' serves as both. The
 * cast silences the compiler, so a mistyped id would not be caught in such a call. Options whose
 * id differs from the source must pass it, as 'resurtir' does with 'por_resurtir'.
 */
const tabla = (id: string, nombre: string, fuente: FuenteDeLista = id as FuenteDeLista): OpcionLista => ({
  id,
  nombre,
  pieza: { tipo: 'tabla', fuente, limite: 30 },
});

/**
 * Here `fuente` is required and has no cast, so the compiler checks each one. The id can then be
 * free: 'estante' reads from 'resurtido'.
 */
const progreso = (id: string, nombre: string, fuente: FuenteDeProgreso): OpcionLista => ({
  id,
  nombre,
  pieza: { tipo: 'progreso', fuente, limite: 15 },
});

/** Por dónde se empieza una hoja. */
export const SECCIONES_TALLER: readonly SeccionTaller[] = [
  {
    id: 'economia',
    nombre: 'Economía de la tienda',
    desc: 'Ventas, ganancias, gastos y todo el dinero',
    opciones: [
      deLaTienda('ventas', 'Ventas', 'ventas', 'tickets'),
      deLaTienda('ganancias', 'Ganancias', 'ganancia', 'neta'),
      deLaTienda('gastos', 'Gastos', 'gastos'),
      deLaTienda('ingresos', 'Ingresos externos', 'ingresos'),
      deLaTienda('mermas', 'Mermas de toda la tienda', 'mermas'),
      {
        id: 'pagos',
        nombre: 'Formas de pago',
        fuente: 'pago',
        ids: [...METODOS_DE_PAGO],
        sugerencia: ['cobrado'],
      },
      deLaTienda('resultado', 'El resultado completo', 'ventas', 'ganancia', 'gastos', 'neta'),
    ],
  },
  {
    id: 'productos',
    nombre: 'Productos',
    desc: 'Uno, varios o una categoría entera: ventas, existencia, surtidos, mermas…',
    elegir: 'productos',
    opciones: [],
  },
  {
    id: 'categorias',
    nombre: 'Categorías',
    desc: 'Compara categorías completas entre sí',
    elegir: 'categorias',
    opciones: [],
  },
  {
    id: 'inventario',
    nombre: 'Inventario',
    desc: 'Existencias, lo que falta y lo que no se mueve',
    opciones: [
      tabla('inventario', 'El inventario completo'),
      tabla('resurtir', 'Lo que hay que resurtir', 'por_resurtir'),
      tabla('agotados', 'Lo agotado'),
      tabla('sin_ventas', 'Lo que no se ha vendido'),
      tabla('bajo_margen', 'Lo que deja poco margen'),
      progreso('estante', 'Qué tan surtido está el estante', 'resurtido'),
    ],
  },
  {
    id: 'clientes',
    nombre: 'Clientes y fiado',
    desc: 'Quién te debe, cuánto fía y cuánto abona cada uno',
    elegir: 'clientes',
    opciones: [
      tabla('deudores', 'Quién te debe'),
      progreso('credito', 'Crédito usado por cliente', 'credito'),
    ],
  },
  {
    id: 'proveedores',
    nombre: 'Proveedores y compras',
    desc: 'Cuánto le compras a cada uno y cuánto le debes',
    elegir: 'proveedores',
    opciones: [tabla('deuda', 'Lo que debes a proveedores', 'deuda_proveedores')],
  },
  {
    id: 'caja',
    nombre: 'Caja y efectivo',
    desc: 'Movimientos del cajón y por dónde se movió el dinero',
    opciones: [
      tabla('movimientos', 'Movimientos de caja', 'movimientos_caja'),
      { id: 'flujo', nombre: 'Por dónde entró y salió el dinero', pieza: { tipo: 'flujo' } },
      { id: 'cascada', nombre: 'De lo vendido a la ganancia neta', pieza: { tipo: 'cascada' } },
      { id: 'calor', nombre: 'Las horas en que más se vende', pieza: { tipo: 'calor', metrica: 'ventas' } },
      {
        id: 'calendario',
        nombre: 'Calendario de ventas',
        pieza: { tipo: 'calendario', metrica: 'ventas' },
      },
    ],
  },
  {
    id: 'comun',
    nombre: 'Del reporte común',
    desc: 'Las tablas del reporte de siempre, tal cual',
    comun: true,
    opciones: [],
  },
  {
    id: 'blanco',
    nombre: 'Hoja en blanco',
    desc: 'Empieza de cero y pon lo que quieras',
    opciones: [deLaTienda('blanco', 'Hoja en blanco')],
  },
];
