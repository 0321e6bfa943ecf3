import type { Nucleo } from '../nucleo/nucleo.ts';

/** Lo que la pantalla dice un momento y se quita solo. */
export const crearAvisos = ({ toasts, toast }: Nucleo) => ({
  valores: { toasts: toasts.leer },
  acciones: { toast },
});
