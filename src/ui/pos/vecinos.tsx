/** Lo que el mostrador abre y es de otras partes del programa, que todavía no lo tienen. */

export const BotonAyuda = (_: { seccion: string }) => null;
export const DialogoDevolucion = (_: { open: boolean; onClose: () => void }) => null;
