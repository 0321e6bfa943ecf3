import { formatearPesos, OCULTO, SUMANDO } from '../../../base/formatos.ts';
import type { Pesos } from '../../../base/tipos/comunes.ts';
import { cajonTapado } from '../../../reglas/cifras/resumen.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';

const sumando = () => SUMANDO;
const oculto = () => OCULTO;

/**
 * Cómo se escribe lo que suma el turno: sin todas sus ventas, el cajón tendría una cifra falsa, y quien lo va a contar
 * a ciegas no la ve en ninguna parte.
 */
export const usePesosDelTurno = (): ((monto: Pesos) => string) =>
  useStore((t) => (cajonTapado(t.config, t.esDueno) ? oculto : t.turnoSumado ? formatearPesos : sumando));
