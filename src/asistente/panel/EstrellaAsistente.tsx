import { useMovimientoReducido } from '../../state/apariencia/rendimientoVivo.ts';
import './EstrellaAsistente.css';

/** quieta: espera · activa: hay una pregunta en camino · armando: se acomodan las gráficas. */
export type ModoDeEstrella = 'quieta' | 'activa' | 'armando';

/** Cuatro puntas con los lados hacia adentro. */
const TRAZO_ESTRELLA =
  'M12 2.5C12.6 6.6 13.4 9.3 14.8 10.7C16.2 12.1 18.4 12.6 22.5 13C18.4 13.6 16.2 14.4 14.8 15.8C13.4 17.2 12.6 19.4 12 23.5C11.4 19.4 10.6 17.2 9.2 15.8C7.8 14.4 5.6 13.6 1.5 13C5.6 12.6 7.8 12.1 9.2 10.7C10.6 9.3 11.4 6.6 12 2.5Z';

interface PropiedadesDeEstrella {
  modo?: ModoDeEstrella;
  /** En pixeles. */
  tamano?: number;
}

/** La marca del asistente: se mueve mientras trabaja. La mueve su hoja de estilo, sin ocupar a la página en cada cuadro. */
export function EstrellaAsistente({ modo = 'quieta', tamano = 18 }: PropiedadesDeEstrella) {
  const quieta = useMovimientoReducido();
  return (
    <svg
      className="estrella"
      data-modo={modo}
      data-sin-moverse={quieta || undefined}
      viewBox="0 0 24 24"
      width={tamano}
      height={tamano}
      aria-hidden="true"
    >
      <path d={TRAZO_ESTRELLA} />
      <circle cx={20} cy={4.5} r={1.35} />
      <circle cx={4.2} cy={20} r={1.05} />
    </svg>
  );
}
