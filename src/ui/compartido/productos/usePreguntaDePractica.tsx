import type { ReactNode } from 'react';
import { useAvisoDePrueba, useEntorno } from '../../../state/publicar/EntornoDatos.tsx';
import { tutorialCorriendo } from '../../../state/tutorial/ejemplos.ts';
import { crearValorVivo, useValorVivo } from '../../../state/valorVivo.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { LineaDeError } from '../../componentes/controles/LineaDeError.tsx';
import { Modal } from '../../componentes/ventanas/Modal.tsx';

/** Dura lo que la página: la próxima vez que se abra Tarvi se pregunta otra vez. */
const siguePracticando = crearValorVivo(() => false);

/**
 * Lo que se guarda en la tienda de prueba no pasa a la propia. A quien ya tiene la suya se le pregunta antes de abrir la
 * ventana donde daría de alta sus productos; mientras, esa ventana espera.
 */
export function usePreguntaDePractica(
  open: boolean,
  onClose: () => void,
): [preguntando: boolean, pregunta: ReactNode] {
  const { repositorio } = useEntorno();
  const aviso = useAvisoDePrueba();
  const sigue = useValorVivo(siguePracticando);
  const preguntando = open && !sigue && aviso !== null && repositorio !== null && !tutorialCorriendo();
  return [
    preguntando,
    // Ningún botón empieza con el foco: lo que ya se iba a escribir en la ventana contestaría.
    <Modal
      key="practica"
      open={preguntando}
      onClose={onClose}
      title="¿Practicas o es para tu tienda?"
      className="modal-mini"
      footer={
        <>
          <Boton disabled={aviso?.preparando} onClick={() => siguePracticando.poner(true)}>
            Seguir practicando
          </Boton>
          <Boton
            tipo="principal"
            ocupado={aviso?.preparando}
            textoOcupado="Preparando…"
            onClick={() => void aviso?.empezar()}
          >
            Empezar
          </Boton>
        </>
      }
    >
      <p>
        Esta es la tienda de prueba, y lo que guardas aquí no pasa a la tuya. Para registrar tus productos,
        pulsa «Empezar»: se abre tu tienda, vacía.
      </p>
      {aviso?.falla && <LineaDeError texto={aviso.falla} tono="mal" />}
    </Modal>,
  ];
}
