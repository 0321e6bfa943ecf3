import type { ReactNode } from 'react';
import { Boton } from '../controles/Boton.tsx';
import { Modal } from './Modal.tsx';

export interface PropiedadesDeConfirmar {
  open: boolean;
  /** Se arrepintió: "Cancelar", la X o Escape. */
  onClose: () => void;
  /** La pregunta, con lo que se va a hacer: "¿Borrar este ticket?". */
  title: string;
  /** De cuál se trata, si la pregunta no lo dice. */
  sub?: string;
  /** Qué pasa si dice que sí. */
  children?: ReactNode;
  /** Lo que dice el botón que lo hace: "Borrar ticket". */
  verbo: ReactNode;
  alConfirmar: () => void;
  /** El botón es rojo y el foco empieza en el otro. */
  peligro?: boolean;
  cancelar?: string;
  /** Sin él, el botón discreto cierra. */
  alCancelar?: () => void;
}

/** Una pregunta chica encima de lo que se hace. */
export const Confirmar = ({
  open,
  onClose,
  title,
  sub,
  children,
  verbo,
  alConfirmar,
  peligro = false,
  cancelar = 'Cancelar',
  alCancelar = onClose,
}: PropiedadesDeConfirmar) => (
  <Modal
    open={open}
    onClose={onClose}
    title={title}
    sub={sub}
    className="modal-mini"
    footer={
      <>
        <Boton tipo="discreto" autoFocus={peligro} onClick={alCancelar}>
          {cancelar}
        </Boton>
        <Boton tipo={peligro ? 'peligro' : 'principal'} autoFocus={!peligro} onClick={alConfirmar}>
          {verbo}
        </Boton>
      </>
    }
  >
    {typeof children === 'string' ? <p>{children}</p> : children}
  </Modal>
);
