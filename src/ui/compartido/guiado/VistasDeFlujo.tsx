/*
 * Draws the views a guided task goes through: a question, the review, the menu for correcting and
 * the final notice. They keep no answers of their own; these live in the flow state they receive,
 * and the views call its functions to move on. The keyboard is handled on the whole view, so the
 * focus has to stay inside it, and much of the code here sees to that. In the review, both Enter
 * and the button must first pass the check on whether the summary has been read.
 */
import { type FocusEvent, type ReactNode, useLayoutEffect, useRef } from 'react';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconCheck, IconFlechaIzquierda } from '../../componentes/iconos/iconos.ts';
import { ElegirUna } from './campos/Elegir.tsx';
import { AvisoDePaso } from './campos/Lineas.tsx';
import { GenerandoArchivo } from './GenerandoArchivo.tsx';
import { dondeSeContesta, teclearEnPaso } from './tecladoDePaso.ts';
import type { Candidato, PasoFlujo } from './tipos.ts';
import type { EstadoDelFlujo } from './useFlujoGuiado.ts';
import { useLoLeido } from './useLoLeido.ts';

interface ConFlujo {
  estado: EstadoDelFlujo;
}

/** El foco empieza en lo que se contesta; sin nada que contestar, en la vista. */
function useFocoInicial() {
  const vista = useRef<HTMLDivElement>(null);
  // Runs once per mounted view, before the browser paints, so the focus never shows in another
  // place first.
  useLayoutEffect(() => {
    const cuerpo = vista.current?.querySelector('.ag-cuerpo');
    // A field that already took the focus by itself keeps it.
    if (cuerpo?.contains(document.activeElement)) return;
    // The view has tabIndex -1 so that it can take the focus when there is nothing to answer, and
    // keys still reach its handler.
    (dondeSeContesta(cuerpo) ?? vista.current)?.focus({ preventScroll: true });
  }, []);
  return vista;
}

/** Con el cursor en un campo, un número se escribe y no elige: las teclas de las opciones se guardan mientras. */
const marcarSiEscribe = ({ currentTarget, target }: FocusEvent<HTMLElement>) =>
  currentTarget.toggleAttribute('data-escribe', target.matches('input, textarea'));

/**
 * La opción que se eligió pudo cambiar de lugar y soltar el foco, o la eligió el lector con el foco en otra: las teclas
 * siguen siendo de este paso, y Enter no la cambia.
 */
function conservarFoco(vista: HTMLElement | null): void {
  const enfocado = document.activeElement;
  // When the focused element is removed, the focus falls back to the body, where the view's key
  // handler hears nothing.
  const suelto = enfocado === document.body;
  // An option that is not the chosen one. Those with aria-pressed are left out: several can be
  // marked there, so standing on an unmarked one is normal.
  const deOtra = enfocado?.matches('.ag-opcion:not(.es-elegida, [aria-pressed])');
  // From an unchosen option, only its own group is searched, since a step can hold several
  // questions. With the focus on "Rojo" and "Azul" chosen by key, this finds "Azul".
  const elegida = (deOtra ? enfocado?.closest('.ag-opciones') : vista)?.querySelector<HTMLElement>(
    '.es-elegida',
  );
  // A lost focus always comes back, to the view if nothing is chosen. A focus on an unchosen
  // option moves only when its group has a chosen one.
  if (suelto || (deOtra && elegida)) (elegida ?? vista)?.focus({ preventScroll: true });
}

interface PropiedadesDePaso extends ConFlujo {
  opciones: readonly Candidato[];
  onCancelar: () => void;
}

export function VistaDePaso({ estado, opciones, onCancelar }: PropiedadesDePaso) {
  const { paso, pasos, indice, datos, set, d, ctx, completo, seguir, editando } = estado;
  const vista = useFocoInicial();
  // A request from the keyboard to go on as soon as the answer it has just given is in datos. It
  // is a ref because raising it must not cause a render.
  const seguirAlCambiar = useRef(false);
  const ultimos = useRef(datos);
  // Runs after each render and goes by the identity of datos, so renders with the same answers
  // leave the focus alone. By then completo and seguir already belong to the new answer.
  useLayoutEffect(() => {
    if (ultimos.current === datos) return;
    ultimos.current = datos;
    conservarFoco(vista.current);
    if (!seguirAlCambiar.current) return;
    // Lowered before looking at completo, so a request serves for one change only: if the step is
    // still incomplete, a later answer does not move on by surprise.
    seguirAlCambiar.current = false;
    if (completo) seguir();
  });
  // Comes after the hooks because React needs them to run in the same order on each render.
  if (!paso) return null;
  const alTeclear = {
    completo,
    seguir,
    seguirAlCambiar: () => {
      seguirAlCambiar.current = true;
    },
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: las teclas son de todo el paso
    <div
      className="ag-vista"
      ref={vista}
      tabIndex={-1}
      onFocus={marcarSiEscribe}
      onKeyDown={(e) => teclearEnPaso(e, alTeclear)}
    >
      <header>
        <small>
          Paso {indice + 1} de {pasos.length}
        </small>
        <h3>{paso.titulo}</h3>
        <p>{paso.ayuda}</p>
      </header>
      <div className="ag-cuerpo">
        {paso.Campo && <paso.Campo datos={datos} set={set} d={d} ctx={ctx} opciones={opciones} />}
      </div>
      <footer>
        <Boton tipo="discreto" tecla="Esc" onClick={onCancelar}>
          Cancelar
        </Boton>
        <Boton tipo="principal" tecla="Enter" disabled={!completo} onClick={seguir}>
          {editando ? 'Listo' : 'Siguiente'}
        </Boton>
      </footer>
    </div>
  );
}

interface PropiedadesDeRevision extends ConFlujo {
  confirmar: boolean;
  onCancelar: () => void;
}

export function VistaDeRevision({ estado, confirmar, onCancelar }: PropiedadesDeRevision) {
  const { resumen, objecion, ocupado, etapa, ejecutar, abrirMenu } = estado;
  const vista = useFocoInicial();
  // Given the summary itself, so that a change in it can require another reading, and confirmar,
  // because an authorization is held to a longer wait.
  const leido = useLoLeido(resumen, confirmar);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: Enter es de toda la vista
    <div
      className="ag-vista ag-revision"
      ref={vista}
      tabIndex={-1}
      onKeyDown={(evento) => {
        const { key, shiftKey, target } = evento;
        // On Editar or Rechazar cambio, Enter is left to the button, which does its own action.
        if (key !== 'Enter' || (target as HTMLElement).matches('button:not(.btn-primary)')) return;
        // Without this, Enter on the main button would also trigger its click, and the same key
        // would be handled twice.
        evento.preventDefault();
        // A held Shift, a task already running or a summary not yet read make the Enter do
        // nothing, and its default action is cancelled all the same.
        if (!shiftKey && !ocupado && leido.conEnter(evento)) ejecutar();
      }}
    >
      <div className="ag-cuerpo">
        <span className="ag-flecha" aria-hidden="true">
          <IconFlechaIzquierda />
        </span>
        <h3>{confirmar ? '¿Autorizas este cambio?' : 'Revisa antes de guardar'}</h3>
        {confirmar ? (
          <p>
            A la izquierda está lo que va a cambiar. No se guarda nada hasta que toques{' '}
            <strong>Autorizar</strong>; si no es lo que querías, toca <strong>Rechazar cambio</strong>.
          </p>
        ) : (
          <p>
            A la izquierda está todo lo que se va a registrar. Si está bien, toca <strong>Finalizar</strong>.
            Si algo no cuadra, toca <strong>Editar</strong> y cambia solo ese dato.
          </p>
        )}
        {ocupado ? (
          <GenerandoArchivo etapa={etapa} />
        ) : (
          objecion && <AvisoDePaso alto>{objecion}</AvisoDePaso>
        )}
      </div>
      <footer>
        {confirmar ? (
          <Boton tipo="discreto" tecla="Esc" disabled={ocupado} onClick={onCancelar}>
            Rechazar cambio
          </Boton>
        ) : (
          <Boton disabled={ocupado} onClick={abrirMenu}>
            Editar
          </Boton>
        )}
        <Boton
          tipo="principal"
          tecla={ocupado ? undefined : 'Enter'}
          disabled={ocupado || objecion !== null}
          onClick={(evento) => leido.conToque(evento) && ejecutar()}
        >
          {textoDelBoton(confirmar, ocupado)}
        </Boton>
      </footer>
    </div>
  );
}

/**
 * Being busy comes first, so the text changes as soon as the work starts, in both kinds of task.
 */
function textoDelBoton(confirmar: boolean, ocupado: boolean): ReactNode {
  if (ocupado) return confirmar ? 'Guardando…' : 'Generando archivo…';
  return confirmar ? 'Autorizar' : 'Finalizar';
}

/** En el menú, elegir ya es seguir. */
const SOLO_ELEGIR = { completo: false, seguir: () => {}, seguirAlCambiar: () => {} };

/** Hay respuestas que en el resumen van junto a otra: de esas no se dice nada. */
function loContestado(
  { id, completo }: PasoFlujo,
  { resumen, datos, d, ctx }: EstadoDelFlujo,
): string | undefined {
  // A row belongs to a step when its clave is the same as the step id.
  const renglon = resumen.find(({ clave }) => clave === id);
  // Converted to text, so a value of 0 is shown as "0".
  if (renglon) return String(renglon.valor);
  // With no row of its own, a complete step says nothing and an incomplete one is marked as not
  // filled in.
  return completo(datos, d, ctx) ? undefined : 'sin llenar';
}

/** Qué dato corregir. */
export function VistaDeMenu({ estado }: ConFlujo) {
  // editar receives the id of the chosen step, because the options below use the step ids as
  // theirs.
  const { pasos, editar, volver } = estado;
  const vista = useFocoInicial();
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: las teclas son de toda la vista
    <div className="ag-vista" ref={vista} tabIndex={-1} onKeyDown={(e) => teclearEnPaso(e, SOLO_ELEGIR)}>
      <header>
        <h3>¿Qué quieres cambiar?</h3>
        <p>Toca el dato que quieras corregir. Al terminar vuelves aquí.</p>
      </header>
      <div className="ag-cuerpo">
        <ElegirUna
          onElegir={editar}
          opciones={pasos.map((paso, i) => ({
            id: paso.id,
            titulo: `${i + 1}. ${paso.titulo}`,
            detalle: loContestado(paso, estado),
          }))}
        />
      </div>
      <footer>
        <Boton onClick={volver}>Volver</Boton>
      </footer>
    </div>
  );
}

/**
 * role="status" lets screen readers announce the result without moving the focus. The second line
 * is left out when there is nothing to add.
 */
export const VistaDeHecho = ({ exito, hecho }: { exito: string; hecho: string }) => (
  <div className="ag-vista ag-hecho" role="status">
    <span className="ag-sello">
      <IconCheck size={34} />
    </span>
    <h3>{exito}</h3>
    {hecho && <p>{hecho}</p>}
  </div>
);
