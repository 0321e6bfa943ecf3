import { pesosEscritos } from '../../base/dinero.ts';
import { formatearPesos } from '../../base/formatos.ts';
import type { Pesos } from '../../base/tipos/comunes.ts';

export interface LecturaDeLaApertura {
  /** Con cuánto se abriría; null mientras no se entiende lo escrito. */
  fondo: Pesos | null;
  /** Por qué todavía no se puede abrir. */
  falta: string;
  /** Los fondos que se pueden poner sin teclearlos. */
  sugerencias: { id: string; label: string }[];
}

export function leerApertura(
  escrito: string,
  { fondoBase, fondoSugerido }: { fondoBase: Pesos; fondoSugerido: Pesos },
): LecturaDeLaApertura {
  const fondo = pesosEscritos(escrito);
  const deSiempre = { id: String(fondoBase), label: `Tu fondo de siempre · ${formatearPesos(fondoBase)}` };
  const delCierre = {
    id: String(fondoSugerido),
    label: `Lo que quedó del cierre · ${formatearPesos(fondoSugerido)}`,
  };
  return {
    fondo,
    falta:
      fondo !== null
        ? ''
        : escrito.trim()
          ? 'Ese fondo no puede ser: revísalo'
          : 'Escribe el fondo; puede ser 0',
    sugerencias: fondoSugerido === fondoBase ? [deSiempre] : [deSiempre, delCierre],
  };
}
