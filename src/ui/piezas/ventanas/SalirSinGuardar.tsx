import { Confirmar } from './Confirmar.tsx';

interface Propiedades {
  open: boolean;
  alSeguir: () => void;
  alSalir: () => void;
  /** Lo que se pierde. */
  children: string;
}

/** Lo que se pregunta al cerrar una ventana con algo escrito. */
export const SalirSinGuardar = ({ open, alSeguir, alSalir, children }: Propiedades) => (
  <Confirmar
    open={open}
    onClose={alSeguir}
    title="¿Salir sin guardar?"
    verbo="Salir"
    alConfirmar={alSalir}
    cancelar="Seguir aquí"
    peligro
  >
    {children}
  </Confirmar>
);
