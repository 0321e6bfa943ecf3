/*
 * Maps each piece type to the component that draws it, its default size and, where it has one, the
 * function that builds its title. The mapped type of VISTAS_PIEZA makes TypeScript demand an entry
 * for every TipoPieza, so a new type does not compile until it has a view. rotuloDePieza picks the
 * entry by the piece's tipo and gives undefined for a piece with an error, before touching its
 * title function.
 */
import type { ComponentType } from 'react';
import { formatearValor } from '../../../../reglas/piezas/formatos.ts';
import type { PiezaCalculada, PiezaDe, TamanoPieza, TipoPieza } from '../../../../reglas/piezas/tipos.ts';
import { Ficha, LineaTiempo, Progreso, TablaDePieza } from './delKit.tsx';
import { VistaCifras } from './VistaCifras.tsx';
import { VistaRanking } from './VistaRanking.tsx';
import { VistaReparto } from './VistaReparto.tsx';
import { VistaSerie } from './VistaSerie.tsx';
import { VistaComparacion, VistaContraste, VistaDispersion, VistaEscenario } from './VistasDeComparar.tsx';
import { VistaCascada, VistaFlujo, VistaMedidor } from './VistasDeDinero.tsx';
import { VistaCalendario, VistaCalor } from './VistasEnElTiempo.tsx';
import { conNombre, type PropiedadesDeVista } from './vista.ts';

/**
 * The type parameter ties both members to one piece type, so a component cannot be paired with a
 * title function that reads another type's fields.
 */
export interface VistaDePieza<T extends TipoPieza> {
  Componente: ComponentType<PropiedadesDeVista<T>>;
  /** Cuánto ocupa en un tablero de dos columnas, si la pieza no lo dice. */
  tamano: TamanoPieza;
  /** Su título; las que ya lo llevan adentro no tienen. */
  rotulo?: (datos: PiezaDe<T>) => string;
}

const VistaNota = ({ datos }: PropiedadesDeVista<'nota'>) => <p className="mesa-nota">{datos.texto}</p>;

/**
 * A metric missing here, or no metric at all, falls back to "se vende" in the ranking title.
 */
const LO_QUE: Readonly<Record<string, string>> = { ganancia: 'gana', ventas: 'vende en dinero' };

/**
 * The payment check goes first, so a breakdown by payment keeps its title even with vista mosaico
 * or sol. Those two name category and product together whatever other entidad comes; in the
 * remaining cases anything but producto reads as categoría.
 */
function rotuloDeReparto({ entidad, vista, periodo }: PiezaDe<'reparto'>): string {
  if (entidad === 'pago') return `Por forma de pago · ${periodo}`;
  if (vista === 'mosaico' || vista === 'sol') return `Por categoría y producto · ${periodo}`;
  return `Por ${entidad === 'producto' ? 'producto' : 'categoría'} · ${periodo}`;
}

/** Cómo se ve cada tipo de pieza. */
export const VISTAS_PIEZA: Readonly<{ [T in TipoPieza]: VistaDePieza<T> }> = {
  cifras: { Componente: VistaCifras, tamano: 'completo', rotulo: ({ periodo }) => periodo },
  comparacion: { Componente: VistaComparacion, tamano: 'mitad', rotulo: ({ etiqueta }) => etiqueta ?? '' },
  contraste: {
    Componente: VistaContraste,
    tamano: 'completo',
    // The periods "hoy" and "ayer" give "hoy contra ayer".
    rotulo: ({ periodos }) => periodos.join(' contra '),
  },
  serie: {
    Componente: VistaSerie,
    tamano: 'completo',
    // Etiqueta "Vendido" with acumulada and por hora gives "Vendido acumulado por hora"; without
    // an etiqueta, conNombre capitalizes the rest: "Acumulado por hora".
    rotulo: ({ etiqueta, acumulada, por }) =>
      conNombre(etiqueta, `${acumulada ? 'acumulado ' : ''}por ${por === 'hora' ? 'hora' : 'día'}`),
  },
  ranking: {
    Componente: VistaRanking,
    tamano: 'completo',
    // With menos, ganancia, categoria and "ayer" this gives "Lo que menos gana · por categoría ·
    // ayer". Any other orden, or a missing one, reads as más.
    rotulo: ({ orden, metrica, entidad, periodo }) =>
      `Lo que ${orden === 'menos' ? 'menos' : 'más'} ${LO_QUE[metrica ?? ''] ?? 'se vende'} · ${
        entidad === 'categoria' ? 'por categoría · ' : ''
      }${periodo}`,
  },
  reparto: { Componente: VistaReparto, tamano: 'completo', rotulo: rotuloDeReparto },
  calor: {
    Componente: VistaCalor,
    tamano: 'completo',
    rotulo: ({ etiqueta, periodo }) => conNombre(etiqueta, `por hora y día · ${periodo}`),
  },
  calendario: {
    Componente: VistaCalendario,
    tamano: 'completo',
    rotulo: ({ etiqueta, periodo }) => conNombre(etiqueta, `por día · ${periodo}`),
  },
  medidor: {
    Componente: VistaMedidor,
    tamano: 'mitad',
    rotulo: ({ etiqueta, periodo }) => `${etiqueta} · ${periodo}`,
  },
  cascada: {
    Componente: VistaCascada,
    tamano: 'completo',
    rotulo: ({ periodo }) => `De lo vendido a la ganancia neta · ${periodo}`,
  },
  flujo: {
    Componente: VistaFlujo,
    tamano: 'completo',
    rotulo: ({ periodo }) => `Por dónde se movió el dinero · ${periodo}`,
  },
  dispersion: {
    Componente: VistaDispersion,
    tamano: 'completo',
    // The vertical axis goes first and keeps its case; the horizontal one lands in mid-sentence
    // and is lowercased.
    rotulo: ({ ejeX, ejeY, periodo }) =>
      `${ejeY.etiqueta} contra ${ejeX.etiqueta.toLowerCase()} · ${periodo}`,
  },
  tabla: { Componente: TablaDePieza, tamano: 'completo', rotulo: ({ titulo }) => titulo },
  linea_tiempo: { Componente: LineaTiempo, tamano: 'completo', rotulo: ({ titulo }) => titulo },
  ficha: { Componente: Ficha, tamano: 'completo' },
  progreso: { Componente: Progreso, tamano: 'completo', rotulo: ({ titulo }) => titulo },
  escenario: {
    Componente: VistaEscenario,
    tamano: 'completo',
    rotulo: ({ cantidad, unidad, producto }) =>
      `${formatearValor(cantidad, 'cantidad')} ${unidad} de ${producto}: el trato contra tu precio`,
  },
  nota: { Componente: VistaNota, tamano: 'completo' },
};

/** El título de una pieza; nada si ya lo lleva adentro o no se pudo calcular. */
export const rotuloDePieza = (datos: PiezaCalculada): string | undefined =>
  datos.error === undefined
    ? (VISTAS_PIEZA[datos.tipo] as VistaDePieza<TipoPieza>).rotulo?.(datos)
    : undefined;
