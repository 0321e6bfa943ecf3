import { formatearPesos, SUMANDO } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

const sumando = () => SUMANDO;

/** Cómo se escribe lo que suma el turno: sin todas sus ventas, el cajón tendría una cifra falsa. */
export const usePesosDelTurno = (): ((monto: Pesos) => string) =>
  useStore((t) => t.turnoSumado) ? formatearPesos : sumando;
