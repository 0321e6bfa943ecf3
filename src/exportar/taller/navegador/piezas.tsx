import type { ReactNode } from 'react';
import type { SeccionTaller } from '../../../reglas/taller/secciones.datos.ts';
import type { EntradaDeRuta } from '../../../reglas/taller/tipos.ts';
import { Boton } from '../../../ui/componentes/controles/Boton.tsx';
import type { AbrirHoja } from '../tipos.ts';

export const pasoDeSeccion = ({ id, nombre }: SeccionTaller): EntradaDeRuta => ({
  tipo: 'seccion',
  id,
  nombre,
});

/** Lo que comparten las pantallas en que se elige a quién poner en la hoja. */
export interface PropiedadesDeElegir {
  elegidos: readonly string[];
  setElegidos: (ids: string[]) => void;
  ruta: readonly EntradaDeRuta[];
  abrir: AbrirHoja;
}

export const Cabeza = ({ titulo, children }: { titulo: string; children?: ReactNode }) => (
  <header className="nav-cabeza">
    <h3>{titulo}</h3>
    {children && <p>{children}</p>}
  </header>
);

interface PropiedadesDeTarjeta {
  titulo: string;
  nota: ReactNode;
  alTocar: () => void;
  /** Lo que hace, si no es abrir otra pantalla. */
  accion?: string;
}

export const Tarjeta = ({ titulo, nota, alTocar, accion }: PropiedadesDeTarjeta) => (
  <button type="button" className="card nav-tarjeta" onClick={alTocar}>
    <strong>{titulo}</strong>
    <small>{nota}</small>
    {accion && <b>{accion}</b>}
  </button>
);

interface PropiedadesDePie {
  /** Vacío: falta elegir. */
  continuar: string;
  alContinuar: () => void;
  children?: ReactNode;
}

/** Siempre a la vista: corre la lista, no el botón. */
export const PieDeEleccion = ({ continuar, alContinuar, children }: PropiedadesDePie) => (
  <footer className="nav-pie">
    {children}
    <Boton tipo="principal" disabled={!continuar} onClick={alContinuar}>
      {continuar || 'Elige al menos uno'}
    </Boton>
  </footer>
);
