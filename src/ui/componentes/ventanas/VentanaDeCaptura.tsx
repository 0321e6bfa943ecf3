import { type ReactNode, useRef, useState } from 'react';
import { Boton } from '../controles/Boton.tsx';
import { useCamposDeDinero } from '../dinero/useCamposDeDinero.ts';
import type { Icono } from '../iconos/iconos.ts';
import { type EstadoDeCaptura, EstadoDelPie } from './EstadoDelPie.tsx';
import { Modal, type PropiedadesDeModal } from './Modal.tsx';
import { SalirDeAqui, useSalir } from './useSalir.tsx';

export interface PropiedadesDeCaptura
  extends Omit<PropiedadesDeModal, 'footer' | 'onClose' | 'salir'>,
    EstadoDeCaptura {
  onClose: () => void;
  /** Lo que dice el botón principal: un verbo y, si la hay, la cifra. */
  verbo: ReactNode;
  icono?: Icono;
  /** Con qué lo encuentran los tutoriales (`data-accion`). */
  accion?: string;
  /** El botón principal es rojo: lo que se confirma aquí no se deshace. */
  peligro?: boolean;
  /**
   * Guarda. La ventana la cierra quien la abrió, con `onClose`. Si devuelve una promesa, mientras tanto la ventana
   * está ocupada: no se guarda dos veces ni se cierra.
   */
  alGuardar: () => unknown;
  /** Todavía no se puede guardar y a la vista está por qué; si no lo está, se dice en `falta`. */
  disabled?: boolean;
  textoOcupado?: string;
  /**
   * Lo escrito que se perdería al salir ahora ("Lo que escribiste…"): antes de cerrarse o de ir a otra cosa, la ventana
   * pregunta. Quien aprieta "Cancelar" ya lo dijo. Vale también mientras otra ocupa su lugar; ya cerrada, que sea `false`.
   */
  sePierde: string | false;
  /** Otro texto para el botón discreto ("Otro producto"); null lo quita. */
  cancelar?: string | null;
  /** Sin él, el botón discreto cierra. */
  alCancelar?: () => void;
  /** Botones entre el discreto y el principal. */
  otros?: ReactNode;
  /**
   * Qué hace Enter dentro de un campo: "revisa" pasa al siguiente y del último al botón, para ver antes de guardar;
   * "termina" también, pero en el último guarda; "guarda" lo hace desde cualquiera.
   */
  enter?: 'revisa' | 'termina' | 'guarda';
  /** Ya se guardó y la ventana sigue con otra cosa: esto toma el lugar de su pie. */
  pie?: ReactNode;
}

/** Una ventana que es un formulario. */
export function VentanaDeCaptura({
  verbo,
  icono,
  accion,
  peligro,
  alGuardar,
  sePierde,
  disabled,
  textoOcupado = 'Guardando…',
  cancelar = 'Cancelar',
  alCancelar,
  otros,
  enter = 'revisa',
  error,
  falta,
  efectos,
  veredicto,
  cuenta,
  guiaDeEfectos,
  onClose,
  pie,
  children,
  ...ventana
}: PropiedadesDeCaptura) {
  const [ocupado, setOcupado] = useState(false);
  const enCurso = useRef(false);
  const [salir, pregunta] = useSalir(!ocupado && sePierde);
  // Mientras se va todavía tiene el cursor: el segundo de un Enter doble guardaría otra vez.
  const sePuede = ventana.open && !falta && !disabled && !pie;

  const guardar = () => {
    if (!sePuede || enCurso.current) return;
    const respuesta = alGuardar();
    if (!(respuesta instanceof Promise)) return;
    enCurso.current = true;
    setOcupado(true);
    const terminar = () => {
      enCurso.current = false;
      setOcupado(false);
    };
    respuesta.finally(terminar);
  };
  const campos = useCamposDeDinero(enter === 'revisa' ? undefined : guardar, {
    desdeCualquiera: enter === 'guarda',
  });

  return (
    <>
      <Modal
        {...ventana}
        onClose={ocupado ? undefined : onClose}
        salir={salir}
        footer={
          pie || (
            <>
              <EstadoDelPie
                error={ocupado ? null : error}
                falta={falta}
                efectos={efectos}
                veredicto={veredicto}
                cuenta={cuenta}
                guiaDeEfectos={guiaDeEfectos}
              />
              {cancelar && (
                <Boton
                  tipo="discreto"
                  disabled={ocupado}
                  // Lo que solo cierra lo hace Escape.
                  data-sin-tab={alCancelar ? undefined : ''}
                  onClick={alCancelar ? () => salir(alCancelar) : onClose}
                >
                  {cancelar}
                </Boton>
              )}
              {otros}
              <Boton
                tipo={peligro ? 'peligro' : 'principal'}
                icono={icono}
                data-accion={accion}
                tecla={enter === 'revisa' ? undefined : 'Enter'}
                disabled={!sePuede && !ocupado}
                ocupado={ocupado}
                textoOcupado={textoOcupado}
                onClick={guardar}
              >
                {verbo}
              </Boton>
            </>
          )
        }
      >
        <div className="mv-captura" ref={pie ? undefined : campos}>
          <SalirDeAqui value={salir}>{children}</SalirDeAqui>
        </div>
      </Modal>
      {pregunta}
    </>
  );
}
