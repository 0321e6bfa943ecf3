import { aMilesimas } from '../../../../base/dinero.ts';
import { formatearCantidad } from '../../../../base/formatos.ts';
import type { Cantidad, UnidadBase } from '../../../../base/tipos/comunes.ts';

/** Cómo se pregunta cuánto se lleva, según en qué se cuenta el producto. */
export interface TextosDeMedida {
  /** El modo de elegir, junto a "Por dinero". */
  modo: string;
  /** La letra que lo elige. */
  tecla: string;
  campo: string;
  paso: number;
  /** Cómo se corrige la existencia: contando o pesando. */
  corregir: string;
  verbo: string;
  /** La milésima de la unidad, para lo que no llega a una. */
  chica: string | null;
  rapidas: readonly number[];
}

const FRACCIONES = [0.25, 0.5, 1, 1.5, 2, 3];
const AL_PESAR = { paso: 0.001, rapidas: FRACCIONES, corregir: 'Pésalo', verbo: 'Pesa' };
const AL_MEDIR = { paso: 0.001, rapidas: FRACCIONES, corregir: 'Mídelo', verbo: 'Mide' };

export const TEXTOS_DE_MEDIDA: Readonly<Record<UnidadBase, TextosDeMedida>> = {
  kilo: { ...AL_PESAR, modo: 'Por peso', tecla: 'P', campo: 'Kilos', chica: 'g' },
  litro: { ...AL_MEDIR, modo: 'Por litros', tecla: 'L', campo: 'Litros', chica: 'ml' },
  metro: { ...AL_MEDIR, modo: 'Por metros', tecla: 'M', campo: 'Metros', chica: null },
  pieza: {
    modo: 'Por piezas',
    tecla: 'P',
    campo: 'Piezas sueltas',
    paso: 1,
    corregir: 'Cuéntalo',
    verbo: 'Cuenta',
    chica: null,
    rapidas: [1, 2, 3, 5, 6, 12],
  },
};

export const MONTOS_RAPIDOS: readonly number[] = [5, 10, 20, 30, 50, 100];

/** "500 g", "1.5 kg", "3 pz". */
export function cantidadBreve(cantidad: Cantidad, base: UnidadBase): string {
  const { chica } = TEXTOS_DE_MEDIDA[base];
  return chica && cantidad < 1 ? `${aMilesimas(cantidad)} ${chica}` : formatearCantidad(cantidad, base);
}
