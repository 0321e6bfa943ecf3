/*
 * Draws the chat panel: header, conversation, question field and the button for the tools. Chat
 * itself only hands the charla object down and never reads its state. The small components below
 * it subscribe on their own, so a change in the conversation redraws them and not the animated
 * frame. Whether the field and the status label are busy comes from the live value, while the
 * star, the history and the reset button go through useSinPrisa.
 */
import * as m from 'motion/react-m';
import type { ComponentProps, RefObject } from 'react';
import { useValorVivo } from '../../state/valorVivo.ts';
import { EnPantalla } from '../../ui/componentes/capas/EnPantalla.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { IconList, IconTrash, IconX } from '../../ui/componentes/iconos/iconos.ts';
import { RESORTE } from '../../ui/componentes/movimiento/presets.datos.ts';
import type { Conversacion, EstadoDeConversacion } from '../charla/conversacion.ts';
import { ETIQUETAS_ESTADO } from '../charla/fases.datos.ts';
import { useSinPrisa } from '../charla/useSinPrisa.ts';
import { GRUPOS_HERRAMIENTAS } from '../despachador/menu.datos.ts';
import { CampoDePregunta } from './CampoDePregunta.tsx';
import { EstrellaAsistente, type ModoDeEstrella } from './EstrellaAsistente.tsx';
import { Bienvenida, Historial } from './Historial.tsx';
import { AL_TOCAR_EL_PANEL, volverAPreguntar } from './volverAPreguntar.ts';
import './MarcoDelPanel.css';
import './Chat.css';

/**
 * Counted once on load from the same groups the menu draws, unavailable tools included.
 */
const CUANTAS_HERRAMIENTAS = GRUPOS_HERRAMIENTAS.flatMap(({ herramientas }) => herramientas).length;

/**
 * The armando phase wins over ocupado; any other phase shows as activa while busy and quieta when
 * not.
 */
const modoDe = ({ fase, ocupado }: EstadoDeConversacion): ModoDeEstrella => {
  if (fase === 'armando') return 'armando';
  return ocupado ? 'activa' : 'quieta';
};

interface PropiedadesDeChat {
  charla: Conversacion;
  /** Lo que se quedó escrito. */
  borrador: RefObject<string>;
  /** Hay una tarea abierta: se contesta allá. */
  enTarea: boolean;
  /** Las herramientas están a la vista. */
  menu: boolean;
  alTocarHerramientas: () => void;
  /**
   * Wired to the capture of focus on the whole panel, so it fires for any control inside, and
   * again on moves between them. It must be cheap and harmless to repeat.
   */
  alEntrar: () => void;
  onClose: () => void;
}

/** El marco no cambia con la conversación: al preguntar solo se dibuja lo que la cuenta. */
export function Chat(propiedades: PropiedadesDeChat) {
  // Reading charla.estado here would subscribe the frame and undo the split between it and its
  // parts.
  const { charla, borrador, enTarea, menu, alTocarHerramientas, alEntrar, onClose } = propiedades;
  return (
    <m.div
      className="panel-del-chat chat-panel"
      role="dialog"
      aria-label="Asistente de Tarvi"
      data-guiado={enTarea || undefined}
      onFocusCapture={alEntrar}
      {...AL_TOCAR_EL_PANEL}
      initial={{ opacity: 0, transform: 'translateX(28px) scale(0.985)' }}
      animate={{
        opacity: 1,
        transform: 'translateX(0px) scale(1)',
        transition: RESORTE,
        transitionEnd: { transform: 'none' },
      }}
      exit={{ opacity: 0, transform: 'translateX(20px) scale(0.99)', transition: { duration: 0.14 } }}
    >
      <EnPantalla cosa="asistente" />
      <header>
        <EstrellaDelChat charla={charla} />
        <div>
          <h3>Asistente</h3>
          <small>Pregúntale por tu negocio</small>
        </div>
        <EstadoDelChat charla={charla} />
        <Boton tipo="mini" icono={IconX} nombre="Cerrar" title="Cerrar (Esc)" onClick={onClose} />
      </header>
      <LoDicho charla={charla} enTarea={enTarea} />
      <footer>
        <DondePreguntar charla={charla} borrador={borrador} enTarea={enTarea} sinFoco={menu} />
        <EmpezarDeCero charla={charla} />
      </footer>
      {/* Se ve arriba, pero va después de donde se escribe: un Tab y ya. */}
      <Boton
        className="chat-herramientas"
        icono={IconList}
        aria-expanded={menu}
        disabled={enTarea}
        onClick={alTocarHerramientas}
      >
        Herramientas <small>{CUANTAS_HERRAMIENTAS}</small>
      </Boton>
    </m.div>
  );
}

interface DeLaCharla {
  charla: Conversacion;
}

/**
 * useSinPrisa can come back without a state, and then the star rests.
 */
function EstrellaDelChat({ charla }: DeLaCharla) {
  const estado = useSinPrisa(charla);
  return <EstrellaAsistente tamano={20} modo={estado ? modoDe(estado) : 'quieta'} />;
}

function EstadoDelChat({ charla }: DeLaCharla) {
  // Only two labels exist here: the phases in between are told by the history, not by the header.
  const estado = useValorVivo(charla.estado).ocupado ? 'pensando' : 'espera';
  return (
    <span className="chat-estado" role="status" data-estado={estado}>
      {ETIQUETAS_ESTADO[estado]}
    </span>
  );
}

function LoDicho({ charla, enTarea }: DeLaCharla & { enTarea: boolean }) {
  const estado = useSinPrisa(charla);
  // Without a state it is not yet known whether there are messages. An empty box holds the place,
  // so the welcome does not flash before an existing conversation.
  if (!estado) return <div className="chat-historial" />;
  const { mensajes, fase, ocupado } = estado;
  return mensajes.length > 0 ? (
    <Historial mensajes={mensajes} fase={fase} modo={modoDe(estado)} alIr={charla.irA} />
  ) : (
    <Bienvenida apagada={ocupado || enTarea} alPreguntar={charla.enviarTexto} />
  );
}

/**
 * Taken from the field's own props, so a change of type there reaches this wrapper too.
 */
type DeSuCampo = Pick<ComponentProps<typeof CampoDePregunta>, 'borrador' | 'enTarea' | 'sinFoco'>;

/**
 * Supplies ocupado and alEnviar itself and passes the rest through. Keeping the subscription in
 * this wrapper means that Chat is not redrawn when a question starts or ends.
 */
const DondePreguntar = ({ charla, ...suyo }: DeLaCharla & DeSuCampo) => (
  <CampoDePregunta {...suyo} ocupado={useValorVivo(charla.estado).ocupado} alEnviar={charla.enviarTexto} />
);

/**
 * Shown only when there is something to clear.
 */
function EmpezarDeCero({ charla }: DeLaCharla) {
  const estado = useSinPrisa(charla);
  return estado && estado.mensajes.length > 0 ? (
    <Boton
      tipo="renglon-discreto"
      icono={IconTrash}
      title="Empezar de cero"
      onClick={() => {
        // Clearing the messages takes this very button away along with the focus it holds, so
        // volverAPreguntar has to follow.
        charla.limpiarConversacion();
        volverAPreguntar();
      }}
    >
      Empezar de cero
    </Boton>
  ) : null;
}
