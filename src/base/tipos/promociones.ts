import type { ClaveDia, IdDe } from './comunes.ts';

/** Los números se guardan como los escribió la persona y se leen cada vez que se usan. */
export interface CompraDePromo {
  productoId: IdDe<'producto'> | null;
  cantidad: string;
}

export interface PremioDePromo {
  forma: 'extra' | 'rebaja';
  productoId: IdDe<'producto'> | null;
  cantidad: string;
  cobro: 'gratis' | 'mitad' | 'pct' | 'fijo';
  pct: string;
  precio: string;
  rebaja: 'pct' | 'total' | 'unidad';
  total: string;
}

export type RepeticionPromo = 'no' | 'siempre' | 'anio' | 'mes' | 'semana';

export interface CalendarioPromo {
  repite: RepeticionPromo;
  dias: ClaveDia[];
  semana: number[];
  desde: ClaveDia;
  horario: { on: boolean; de: string; a: string };
}

export interface RecordatorioPromo {
  on: boolean;
  dias: string;
}

export interface Promocion {
  id: IdDe<'promocion'>;
  nombre: string;
  pausada: boolean;
  creada: ClaveDia;
  compra: CompraDePromo[];
  premio: PremioDePromo;
  tope: { limitada: boolean; veces: string };
  cuando: CalendarioPromo;
  avisos: { inicio: RecordatorioPromo; fin: RecordatorioPromo };
}
