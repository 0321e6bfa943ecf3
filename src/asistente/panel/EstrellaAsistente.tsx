import type { Variants } from 'motion/react';
import * as m from 'motion/react-m';
import { useMovimientoReducido } from '../../state/apariencia/rendimientoVivo.ts';
import { CURVA_PRINCIPAL } from '../../ui/piezas/movimiento/presets.datos.ts';
import './EstrellaAsistente.css';

/** quieta: espera · activa: hay una pregunta en camino · armando: se acomodan las gráficas. */
export type ModoDeEstrella = 'quieta' | 'activa' | 'armando';

/** Cuatro puntas con los lados hacia adentro. */
const TRAZO_ESTRELLA =
  'M12 2.5C12.6 6.6 13.4 9.3 14.8 10.7C16.2 12.1 18.4 12.6 22.5 13C18.4 13.6 16.2 14.4 14.8 15.8C13.4 17.2 12.6 19.4 12 23.5C11.4 19.4 10.6 17.2 9.2 15.8C7.8 14.4 5.6 13.6 1.5 13C5.6 12.6 7.8 12.1 9.2 10.7C10.6 9.3 11.4 6.6 12 2.5Z';

const vaivenDe = (duration: number) => ({
  duration,
  ease: 'easeInOut' as const,
  repeat: Number.POSITIVE_INFINITY,
  repeatType: 'reverse' as const,
});
const AL_LLEGAR = { duration: 0.5, ease: CURVA_PRINCIPAL };

const CUERPO: Variants = {
  quieta: { rotate: 0, scale: 1, transition: AL_LLEGAR },
  activa: { rotate: 90, scale: 1.12, transition: { rotate: vaivenDe(2.4), scale: vaivenDe(1.2) } },
  armando: { rotate: 45, scale: 1.3, transition: AL_LLEGAR },
};

interface PropiedadesDeEstrella {
  modo?: ModoDeEstrella;
  /** En pixeles. */
  tamano?: number;
}

/** La marca del asistente: se mueve mientras trabaja. */
export function EstrellaAsistente({ modo = 'quieta', tamano = 18 }: PropiedadesDeEstrella) {
  const quieto = useMovimientoReducido();
  const activa = modo !== 'quieta';
  return (
    <svg
      className="estrella"
      data-modo={modo}
      viewBox="0 0 24 24"
      width={tamano}
      height={tamano}
      aria-hidden="true"
    >
      <m.path d={TRAZO_ESTRELLA} variants={CUERPO} initial={false} animate={quieto ? 'quieta' : modo} />
      <ChispaEstrella x={20} y={4.5} r={1.35} retraso={0} activa={activa} quieto={quieto} />
      <ChispaEstrella x={4.2} y={20} r={1.05} retraso={0.55} activa={activa} quieto={quieto} />
    </svg>
  );
}

interface PropiedadesDeChispa {
  x: number;
  y: number;
  r: number;
  /** En segundos: no laten juntas. */
  retraso: number;
  activa: boolean;
  quieto: boolean;
}

function ChispaEstrella({ x, y, r, retraso, activa, quieto }: PropiedadesDeChispa) {
  const late = activa && !quieto;
  return (
    <m.circle
      cx={x}
      cy={y}
      r={r}
      initial={false}
      animate={
        late
          ? { opacity: [0.15, 1, 0.15], scale: [0.6, 1.15, 0.6] }
          : { opacity: activa ? 0.9 : 0.55, scale: 1 }
      }
      transition={
        late
          ? { duration: 1.6, ease: 'easeInOut', repeat: Number.POSITIVE_INFINITY, delay: retraso }
          : { duration: 0.3 }
      }
    />
  );
}
