/** Por qué se perdió mercancía, en las preguntas guiadas del asistente. */
export const MOTIVOS_MERMA_BREVES: readonly string[] = [
  'Se rompió / se cayó',
  'Caducado',
  'Dañado por plaga',
  'Se echó a perder',
  'Consumo propio',
];

/** Por qué lo que devolvió un cliente ya no se puede vender. */
export const MOTIVOS_DEVOLUCION_BREVES: readonly string[] = [
  'Venía dañado o roto',
  'Estaba caducado',
  'Se echó a perder antes de tiempo',
  'No era lo que pidió',
  'Le salió defectuoso',
  'Se abrió o se derramó',
];
