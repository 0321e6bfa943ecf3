import { tutorialCorriendo } from '../../../state/tutorial/ejemplos.ts';

/** Lo que avisa una ventana al salir con algo escrito. Lo que escribe un tutorial es de ejemplo, y se va sin preguntar. */
export const loQueSePierde = (hayCaptura: boolean, aviso: string): string | false =>
  hayCaptura && !tutorialCorriendo() && aviso;
