import type { Nucleo } from '../nucleo/nucleo.ts';

/** Lo que la pantalla dice un momento y se quita solo. */
export const crearAvisos = ({ toasts, toast }: Nucleo) => ({
  valores: { toasts: toasts.leer },
  acciones: {
    toast,
    /** Quita los avisos de lo que sí se hizo; los demás se quedan su rato. */
    quitarLoLogrado: (): void =>
      toasts.poner((lista) =>
        lista.some(({ tipo }) => tipo === 'ok') ? lista.filter(({ tipo }) => tipo !== 'ok') : lista,
      ),
  },
});
