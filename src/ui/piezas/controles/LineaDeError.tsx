import { IconAlert } from '../iconos/iconos.ts';
import './LineaDeError.css';

export interface ErrorConTono {
  texto: string;
  /** "aviso": falta algo o queda otro intento; "mal": no se puede seguir así. */
  tono: 'aviso' | 'mal';
}

/** Lo que salió mal en un formulario completo; lo de un solo campo lo dice su `Campo`. */
export const LineaDeError = ({ texto, tono }: ErrorConTono) => (
  <p role="alert" className="linea-de-error" data-tono={tono}>
    <IconAlert size={20} />
    {texto}
  </p>
);
