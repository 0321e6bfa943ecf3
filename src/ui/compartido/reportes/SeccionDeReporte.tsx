import type { ReactNode } from 'react';
import { EsperaDeGrafica } from '../../componentes/grafica/GraficaMesa.tsx';
import { SinPrisa } from '../../componentes/grafica/SinPrisa.tsx';
import './SeccionDeReporte.css';

interface PropiedadesDeSeccion {
  /** El de su título: con él la encuentran los tutoriales. */
  id: string;
  titulo: string;
  /** Junto al título, en chico. */
  nota?: string;
  className?: string;
  /** Para lo que está más abajo: cuánto mide, más o menos. Se dibuja después de lo que ya se ve. */
  alto?: number;
  children: ReactNode;
}

/** Un apartado con su título dentro de una página de cifras. */
export const SeccionDeReporte = ({
  id,
  titulo,
  nota,
  className = '',
  alto,
  children,
}: PropiedadesDeSeccion) => (
  <section className={`res-seccion ${className}`.trim()} aria-labelledby={id}>
    <h3>
      <span id={id}>{titulo}</span>
      {nota && <small>{nota}</small>}
    </h3>
    {alto ? <SinPrisa espera={<EsperaDeGrafica alto={alto} />}>{children}</SinPrisa> : children}
  </section>
);
