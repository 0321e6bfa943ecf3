import type { ReactNode } from 'react';

interface PropiedadesDeAro {
  /** De 0 a 100. */
  porcentaje: number;
  /** En pixeles, de orilla a orilla. */
  tamano: number;
  trazo: number;
  color: string;
  /** Qué parte de la vuelta ocupa: menos de 1 deja el aro abierto por abajo. */
  vuelta?: number;
  children: ReactNode;
}

/** Un aro que se llena, con algo escrito en medio. */
export function Aro({ porcentaje, tamano, trazo, color, vuelta = 1, children }: PropiedadesDeAro) {
  const centro = tamano / 2;
  const circulo = { cx: centro, cy: centro, r: centro - trazo / 2, pathLength: 100, strokeWidth: trazo };
  const inicio = 90 + (360 * (1 - vuelta)) / 2;
  return (
    <div className="kit-aro" style={{ width: tamano, height: tamano }}>
      <svg width={tamano} height={tamano} aria-hidden="true">
        <g transform={`rotate(${vuelta === 1 ? -90 : inicio} ${centro} ${centro})`}>
          <circle {...circulo} className="kit-pista" strokeDasharray={`${vuelta * 100} 100`} />
          {porcentaje > 0 && (
            <circle {...circulo} stroke={color} strokeDasharray={`${vuelta * porcentaje} 100`} />
          )}
        </g>
      </svg>
      <b>{children}</b>
    </div>
  );
}
