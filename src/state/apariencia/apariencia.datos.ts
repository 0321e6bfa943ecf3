/**
 * Lists the aspects and tones that can be chosen, with the label and description of each. The id
 * types close the set of values, and the modules that keep the current choice check stored or
 * requested ids against these lists before using them.
 */
export type AspectoId = 'sistema' | 'esencial' | 'ultra';
export type TonoId = 'sistema' | 'oscuro' | 'neutro' | 'claro';

export interface Aspecto {
  readonly id: AspectoId;
  readonly nombre: string;
  readonly desc: string;
}

export interface Tono {
  readonly id: TonoId;
  readonly nombre: string;
  readonly desc: string;
  /** Fondo claro. */
  readonly claro: boolean;
  /** Solo luce con efectos; sin ellos se muestra `respaldo`. */
  readonly efectos?: boolean;
  /**
   * Takes effect only together with `efectos`: tonoEfectivo needs both before it swaps the tone.
   */
  readonly respaldo?: TonoId;
  /** Trae el vidrio puesto. */
  readonly vidrio?: boolean;
}

export const ASPECTOS: readonly Aspecto[] = [
  {
    id: 'sistema',
    nombre: 'Sistema',
    desc: 'Redondeado, con brillos y el acabado completo. El de siempre.',
  },
  { id: 'esencial', nombre: 'Esencial', desc: 'Plano, recto y sin animaciones. Para equipos justos.' },
  {
    id: 'ultra',
    nombre: 'Ultra rendimiento',
    desc: 'Lo mínimo que pintar: para computadoras de pocos recursos.',
  },
];

/**
 * The order matters: tonoPorId falls back to the first entry when an id is unknown or nothing is
 * stored, so 'sistema' has to stay on top.
 */
export const TONOS: readonly Tono[] = [
  {
    id: 'sistema',
    nombre: 'Sistema',
    desc: 'El verde de Tarvi de siempre, en toda la pantalla.',
    claro: false,
  },
  {
    id: 'oscuro',
    nombre: 'Oscuro',
    desc: 'Capas de negro azulado, con color en iconos, cifras y gráficas.',
    claro: false,
  },
  {
    id: 'neutro',
    nombre: 'Neutro',
    desc: 'Grises de carbón, sin negro puro, con la misma familia de colores.',
    claro: false,
  },
  {
    id: 'claro',
    nombre: 'Claro',
    desc: 'Blancos y grises claros, para trabajar con mucha luz.',
    claro: true,
  },
];
