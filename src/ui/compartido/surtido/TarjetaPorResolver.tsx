import type { ReactNode } from 'react';
import { contarCon } from '../../../base/texto.ts';
import { DIAS_AVISO_APARTADO } from '../../../reglas/proveedores/intercambios.datos.ts';
import { AzulejoIcono } from '../../componentes/datos/Datos.tsx';
import { IconClock, IconTruck } from '../../componentes/iconos/iconos.ts';
import './TarjetaPorResolver.css';

export interface PropiedadesDePorResolver {
  /** Cómo llegan a ella otras pantallas. */
  ancla?: string;
  titulo: ReactNode;
  /** Lo que lleva esperando; desde una semana, pide atención. */
  dias?: number;
  /** Aunque lleve mucho: contesta alguien más. */
  sinPrisa?: boolean;
  /** En su lugar, una cifra a la derecha del título. */
  cifra?: ReactNode;
  /** Uno o dos que lo sacan de aquí y, al final, el que lo resuelve. */
  botones?: ReactNode;
  children: ReactNode;
}

/** Algo que quedó pendiente con un proveedor y las maneras de cerrarlo, sin abrir otra ventana. */
export const TarjetaPorResolver = ({
  ancla,
  titulo,
  dias,
  sinPrisa,
  cifra,
  botones,
  children,
}: PropiedadesDePorResolver) => {
  const urge = !sinPrisa && dias !== undefined && dias >= DIAS_AVISO_APARTADO;
  return (
    <article className="card por-resolver" data-ancla={ancla} data-urge={urge || undefined}>
      <header>
        {dias !== undefined && (
          <AzulejoIcono>
            <IconTruck />
          </AzulejoIcono>
        )}
        <h4>{titulo}</h4>
        {cifra}
        {dias !== undefined && (
          <span className={urge ? 'chip chip-warn' : 'chip'}>
            <IconClock size={15} />
            {dias === 0 ? 'Hoy' : contarCon(dias, 'día')}
          </span>
        )}
      </header>
      {children}
      {botones && <footer>{botones}</footer>}
    </article>
  );
};

/** Las tarjetas, de dos en dos si caben. */
export const PorResolver = ({ titulo, children }: { titulo: string; children: ReactNode }) => (
  <section className="lista-por-resolver">
    <h3 className="abas-titulo">{titulo}</h3>
    <div>{children}</div>
  </section>
);
