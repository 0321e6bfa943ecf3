import { IconAlert } from '../iconos/iconos.ts';
import './LineaDeError.css';

export interface ErrorConTono {
  texto: string;
  /** "aviso": falta algo o queda otro intento; "mal": no se puede seguir así. */
  tono: 'aviso' | 'mal';
}

/** En una ventana que no cabe entera, la línea quedaría abajo y el botón parecería no hacer nada. */
const alAparecer = (linea: HTMLElement | null) => linea?.scrollIntoView?.({ block: 'nearest' });

/** Lo que salió mal en un formulario completo; lo de un solo campo lo dice su `Campo`. */
export const LineaDeError = ({ texto, tono }: ErrorConTono) => (
  <p key={texto} ref={alAparecer} role="alert" className="linea-de-error" data-tono={tono}>
    <IconAlert size={20} />
    {texto}
  </p>
);
