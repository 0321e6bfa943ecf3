import { tokensDe } from '../../reglas/palabras/singular.ts';
import { APODOS } from './apodos.datos.ts';

const OTROS_NOMBRES: ReadonlyMap<string, readonly string[]> = new Map(
  APODOS.map(tokensDe).flatMap((grupo) =>
    grupo.map((nombre) => [nombre, grupo.filter((otro) => otro !== nombre)] as const),
  ),
);

const NINGUNO: readonly string[] = [];

/** Cómo más se le dice a alguien o a algo con ese nombre. Casi siempre, de ninguna otra manera. */
export const apodosDe = (nombre: readonly string[]): readonly string[] =>
  nombre.some((palabra) => OTROS_NOMBRES.has(palabra))
    ? nombre.flatMap((palabra) => OTROS_NOMBRES.get(palabra) ?? NINGUNO)
    : NINGUNO;
