import { MOTIVOS_MERMA, type MotivoMermaId } from '../existencias/mermas.datos.ts';

const LO_MAS_COMUN: readonly MotivoMermaId[] = ['roto', 'caduco', 'plaga', 'podrido', 'propio'];

/** Por qué se perdió mercancía, en las preguntas guiadas del asistente. */
export const MOTIVOS_MERMA_BREVES: readonly string[] = MOTIVOS_MERMA.filter(({ id }) =>
  LO_MAS_COMUN.includes(id),
).map(({ texto }) => texto);

/** Por qué lo que devolvió un cliente ya no se puede vender. */
export const MOTIVOS_DEVOLUCION_BREVES: readonly string[] = [
  'Venía dañado o roto',
  'Estaba caducado',
  'Se echó a perder antes de tiempo',
  'No era lo que pidió',
  'Le salió defectuoso',
  'Se abrió o se derramó',
];
