import { DIAS_SEMANA } from '../../../base/calendario.ts';
import { Chips } from '../../componentes/controles/Opciones.tsx';

const DIAS = DIAS_SEMANA.map(({ id, corto }) => ({ id: id as number, titulo: corto }));

interface Propiedades {
  /** De 0, el domingo, a 6. */
  elegidos: readonly number[];
  onChange: (elegidos: number[]) => void;
}

/** Qué días de la semana, de lunes a domingo. */
export const DiasDeLaSemana = ({ elegidos, onChange }: Propiedades) => (
  <Chips
    nombre="Qué días"
    chicos
    opciones={DIAS}
    elegida={elegidos}
    alElegir={(id) =>
      onChange(elegidos.includes(id) ? elegidos.filter((dia) => dia !== id) : [...elegidos, id])
    }
  />
);
