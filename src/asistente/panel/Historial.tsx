/*
 * Shows the conversation as a list of bubbles, or a welcome with sample questions when there is
 * none yet. Historial adds a working row under the messages while the star is not at rest, and
 * scrolls to the end when the messages change or that row comes or goes. Neither part keeps state:
 * what to show and what to do on a click both arrive as props.
 */
import { memo, useEffect, useRef } from 'react';
import type { SolicitudDeNavegacion } from '../../reglas/configuracion/solicitudes.ts';
import { Boton } from '../../ui/componentes/controles/Boton.tsx';
import { IconAlert, IconChevronDerecha, IconSend } from '../../ui/componentes/iconos/iconos.ts';
import { ETIQUETAS_FASE, type Fase } from '../charla/fases.datos.ts';
import type { MensajeChat } from '../charla/mensajes.ts';
import { EstrellaAsistente, type ModoDeEstrella } from './EstrellaAsistente.tsx';

/**
 * The text is both the label of the button and the question sent, as well as its key, so no two
 * may be equal.
 */
const PREGUNTAS_EJEMPLO = [
  '¿Cuánto llevo vendido hoy?',
  'Muéstrame las ventas de ayer contra hoy',
  '¿Quién me debe más?',
  'Súbele 2 pesos a la coca de 600',
];

/**
 * Historial is memoized and compares these by identity. A new message must come in a new array,
 * and alIr should stay the same function between draws or the memo saves nothing.
 */
interface PropiedadesDeHistorial {
  mensajes: readonly MensajeChat[];
  fase: Fase | null;
  modo: ModoDeEstrella;
  alIr: (destino: SolicitudDeNavegacion) => void;
}

/** Lo que se ha dicho; al final, en qué va la pregunta. */
export const Historial = memo(function Historial({ mensajes, fase, modo, alIr }: PropiedadesDeHistorial) {
  const lista = useRef<HTMLDivElement>(null);
  // True for activa and armando alike, so passing from one to the other does not scroll again.
  const trabajando = modo !== 'quieta';
  // biome-ignore lint/correctness/useExhaustiveDependencies: lo nuevo se ve en cuanto llega
  useEffect(() => {
    // El cero es el final.
    lista.current?.scrollTo(0, 0);
  }, [mensajes, trabajando]);

  // With no phase set it falls back to the pensando label. The label is also the key of its span,
  // so a new phase mounts a new element instead of changing the text in place.
  const etiqueta = ETIQUETAS_FASE[fase ?? 'pensando'];
  return (
    // biome-ignore lint/a11y/noNoninteractiveTabindex: se desplaza también con el teclado
    <div className="chat-historial" ref={lista} role="log" aria-label="Conversación" tabIndex={0}>
      <div className="chat-renglones">
        {mensajes.map(({ id, rol, texto, fallo, destino }) => (
          <div key={id} className="chat-globo" data-rol={rol} data-fallo={fallo || undefined}>
            {fallo && <IconAlert size={17} />}
            <p>{texto}</p>
            {destino && (
              <Boton tipo="renglon" onClick={() => alIr(destino)}>
                Ver cambio
                <IconChevronDerecha size={14} />
              </Boton>
            )}
          </div>
        ))}
        {trabajando && (
          <div className="chat-trabajando" role="status">
            <EstrellaAsistente tamano={16} modo={modo} />
            <span key={etiqueta}>{etiqueta}</span>
          </div>
        )}
      </div>
    </div>
  );
});

/** Antes de la primera pregunta. */
export const Bienvenida = ({
  apagada,
  alPreguntar,
}: {
  /**
   * Turns off all the samples while a question is under way or a task is open.
   */
  apagada: boolean;
  alPreguntar: (pregunta: string) => void;
}) => (
  <div className="chat-historial chat-bienvenida">
    <strong>Pregúntale lo que quieras de tu tienda.</strong>
    <p>
      Lee tus cifras y contesta con ellas; si le pides verlas, te arma la gráfica o la tabla a la izquierda.
      También hace cosas: cambiar precios, reabastecer, dar de alta productos o clientes, apuntar gastos. Si
      le falta un dato, abre el proceso en pantalla con lo que ya dijiste puesto.
    </p>
    {PREGUNTAS_EJEMPLO.map((pregunta) => (
      <Boton key={pregunta} disabled={apagada} onClick={() => alPreguntar(pregunta)}>
        {pregunta}
        <IconSend size={17} />
      </Boton>
    ))}
  </div>
);
