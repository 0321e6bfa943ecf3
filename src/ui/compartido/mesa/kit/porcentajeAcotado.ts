/** De una parte (0.456) a cuánto se llena un control: de 0 a 100. */
export const porcentajeAcotado = (parte: number | null | undefined): number =>
  Math.min(100, Math.max(0, Number(parte) * 100 || 0));
