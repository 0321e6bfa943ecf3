import { IconAlert } from '../iconos/iconos';

export interface AvisoDePortada {
  texto: string;
  /** "aviso": falta algo o queda otro intento; "mal": no se puede seguir así. */
  tono: 'aviso' | 'mal';
}

export const ErrorDePortada = ({ texto, tono }: AvisoDePortada) => (
  <p role="alert" className="portada-error" data-tono={tono}>
    <IconAlert size={20} />
    {texto}
  </p>
);
