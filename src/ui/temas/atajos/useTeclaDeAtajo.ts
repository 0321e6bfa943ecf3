import { mostrarCombo } from '../../../reglas/configuracion/atajos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

/** La tecla que la tienda tiene para esa acción, como se lee en un botón; nada si no tiene. */
export const useTeclaDeAtajo = (accion: string): string | undefined =>
  useStore((t) => mostrarCombo(t.config.atajos[accion])) || undefined;
