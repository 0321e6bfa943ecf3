import type { AvisoPeso } from '../../src/base/tipos/aparatos.ts';

/** La báscula contestó, pero no con un peso que se pueda cobrar. */
export interface AvisoDeBascula {
  kg: null;
  estable: boolean;
  aviso: AvisoPeso | null;
  crudo: string;
  /** Es un renglón de estado: nunca trae peso. */
  estado?: true;
  cero?: boolean;
}

/** Un peso en la unidad de la trama, antes de pasarlo a kilos. */
export interface PesoCrudo {
  valor: number;
  /** Vacía cuando la trama no la dice. */
  unidad: string;
  estable: boolean;
  aviso: null;
  crudo: string;
}

export const soloAviso = (aviso: AvisoPeso, crudo: string): AvisoDeBascula => ({
  kg: null,
  estable: false,
  aviso,
  crudo,
});
