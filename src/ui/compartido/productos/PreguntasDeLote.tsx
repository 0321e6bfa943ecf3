/*
 * Shows the two confirmations of a batch list: removing a product, and saving when there is
 * something to warn about. The parent holds the single open question in pregunta, so at most one
 * window is open, and it must set it back to null to close it.
 */
import type { Producto } from '../../../base/tipos/catalogo.ts';
import { Confirmar } from '../../componentes/ventanas/Confirmar.tsx';
import type { PreguntaDeLote } from './lote.ts';

export type PreguntaAbierta<F> =
  | { de: 'quitar'; p: Producto }
  | ({
      de: 'guardar';
      /** Los renglones listos. */
      hechas: readonly F[];
      /** El primer producto sin tocar. */
      falta: string | null;
    } & PreguntaDeLote);

interface Propiedades<F> {
  pregunta: PreguntaAbierta<F> | null;
  /**
   * Falls back to "Guardar" only when left undefined.
   */
  guardarSinCambio?: string;
  alQuitar: (producto: Producto) => void;
  /** Se arrepintió: la lista sigue como estaba. */
  alSeguir: () => void;
  alGuardar: (hechas: readonly F[]) => void;
  /**
   * Runs from the "Revisar" button, with null when falta is null. Closing the save window any
   * other way goes to alSeguir instead.
   */
  alRevisar: (falta: string | null) => void;
}

/**
 * The comma in <F,> is needed in a .tsx file, where <F> alone would be read as a JSX tag.
 */
export const PreguntasDeLote = <F,>(propiedades: Propiedades<F>) => {
  const { pregunta, guardarSinCambio = 'Guardar', alSeguir } = propiedades;
  const quitar = pregunta?.de === 'quitar' ? pregunta : null;
  const guardar = pregunta?.de === 'guardar' ? pregunta : null;
  return (
    <>
      <Confirmar
        open={quitar !== null}
        onClose={alSeguir}
        title={`¿Quitar ${quitar?.p.nombre}?`}
        verbo="Quitar de la lista"
        alConfirmar={() => quitar && propiedades.alQuitar(quitar.p)}
      >
        Sale de esta lista. El producto no se borra ni cambia.
      </Confirmar>
      <Confirmar
        open={guardar !== null}
        onClose={alSeguir}
        title={guardar?.titulo ?? ''}
        verbo={guardarSinCambio}
        alConfirmar={() => guardar && propiedades.alGuardar(guardar.hechas)}
        cancelar="Revisar"
        alCancelar={() => propiedades.alRevisar(guardar?.falta ?? null)}
      >
        {guardar?.lineas.map((linea) => (
          <p key={linea}>{linea}</p>
        ))}
      </Confirmar>
    </>
  );
};
