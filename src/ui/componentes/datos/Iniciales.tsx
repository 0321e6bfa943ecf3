import { iniciales } from '../../../base/texto.ts';
import './Iniciales.css';

/** Las iniciales de una persona, para encontrarla de un vistazo. */
export const Iniciales = ({ nombre, elegido }: { nombre: string; elegido?: boolean }) => (
  <span className="iniciales" data-elegido={elegido || undefined} aria-hidden="true">
    {iniciales(nombre)}
  </span>
);
