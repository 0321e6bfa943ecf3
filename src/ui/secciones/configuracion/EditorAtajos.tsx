/*
 * Lets the user change, remove or restore the key of each action. One action at a time can be
 * waiting for a key; while it waits, a keyboard listener takes every press, checks it and either
 * saves it or leaves a reason on that row. Saving goes through one function that merges the change
 * into the stored shortcuts. Waiting ends with a valid key, with Escape, with the cancel button,
 * on restoring, or when the focus enters an editable field.
 */
import { useEffect, useState } from 'react';
import {
  ATAJOS,
  ATAJOS_CONFIGURABLES,
  ATAJOS_DE_FABRICA,
  GRUPOS_DE_ATAJOS,
} from '../../../reglas/configuracion/atajos.datos.ts';
import {
  accionDeTecla,
  comboDeTecla,
  mostrarCombo,
  validarAtajo,
} from '../../../reglas/configuracion/atajos.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { esCampoEditable } from '../../componentes/comunes/campos.ts';
import { FilaDeAjuste, GrupoDeAjustes } from '../../componentes/controles/Ajustes.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconTeclado, IconX } from '../../componentes/iconos/iconos.ts';
import { useTeclas } from '../../componentes/teclado/useTeclas.ts';

/** La tecla de cada acción. Se guarda al momento, para todas las computadoras de la tienda. */
export function EditorAtajos() {
  const { atajos, guardarConfig, toast } = useStore((t) => ({
    atajos: t.config.atajos,
    guardarConfig: t.guardarConfig,
    toast: t.toast,
  }));
  // Id of the action waiting for a key, or null when none is.
  const [capturando, setCapturando] = useState<string | null>(null);
  const [problema, setProblema] = useState<string | null>(null);
  // Starting, switching or cancelling also clears the last problem, so a message about one action
  // does not show up on another.
  const capturar = (id: string | null) => {
    setCapturando(id);
    setProblema(null);
  };
  useEffect(() => {
    // With nobody waiting there is nothing to listen for.
    if (!capturando) return;
    // Quien se fue a escribir a un campo ya no está eligiendo tecla: lo que teclee es para él.
    const alEntrar = ({ target }: FocusEvent) => {
      if (!esCampoEditable(target as Element)) return;
      setCapturando(null);
      setProblema(null);
    };
    // focusin bubbles up to the document, while focus does not.
    document.addEventListener('focusin', alEntrar);
    return () => document.removeEventListener('focusin', alEntrar);
  }, [capturando]);
  // Merges over the current shortcuts, so the other actions keep theirs. That is why removing one
  // writes an empty text: leaving its id out would keep the old key. The notice appears only if
  // the save reports success.
  const guardar = (cambios: Readonly<Record<string, string>>, aviso: string) => {
    if (guardarConfig('atajos', { ...atajos, ...cambios })) toast(aviso);
  };

  // Antes que nadie; pero después del lector: el código que pasa no es la tecla "7".
  useTeclas('todas', capturando !== null, (evento) => {
    const combo = comboDeTecla(evento);
    // Cancelled before any check, so that even a rejected or repeated key does not trigger the
    // browser's own action.
    evento.preventDefault();
    // A held key sends repeats; ignoring them keeps the press that started the capture from being
    // taken as the answer.
    if (!combo || evento.repeat) return;
    // Looks at the last part of the combination, so Escape cancels with modifiers too:
    // "Ctrl+Escape" splits into "Ctrl" and "Escape".
    if (combo.split('+').at(-1) === 'Escape') {
      capturar(null);
      return;
    }
    const otra = accionDeTecla(atajos, combo);
    // Pressing the key that the action already has is not a conflict, hence the comparison of ids.
    const ocupada =
      otra && otra.id !== capturando
        ? `${mostrarCombo(combo)} ya la usa «${otra.nombre}». Quítasela primero o elige otra.`
        : null;
    // The validity of the key itself is reported before a clash with another action.
    const motivo = validarAtajo(combo) ?? ocupada;
    // A rejected key leaves the capture on, so the user can try another one at once.
    if (motivo || !capturando) {
      setProblema(motivo);
      return;
    }
    guardar({ [capturando]: combo }, `Atajo guardado: ${mostrarCombo(combo)}`);
    capturar(null);
  });

  // An action with no stored entry is compared as an empty text, so it matches a factory value
  // that is empty too.
  const deFabrica = ATAJOS.every(({ id }) => (atajos[id] ?? '') === ATAJOS_DE_FABRICA[id]);
  return (
    <>
      <p>
        Pulsa <strong>Cambiar</strong> y después la tecla que quieras. Los atajos no funcionan mientras hay
        una ventana abierta ni mientras escribes en un campo.
      </p>
      {GRUPOS_DE_ATAJOS.map((grupo) => {
        const suyos = ATAJOS_CONFIGURABLES.filter((atajo) => atajo.grupo === grupo);
        // A group whose actions cannot be configured would leave a title with no rows.
        if (suyos.length === 0) return null;
        return (
          <GrupoDeAjustes key={grupo} titulo={grupo}>
            {suyos.map(({ id, nombre, desc }) => (
              <FilaDeAjuste
                key={id}
                enUnRenglon
                titulo={nombre}
                sub={desc}
                aviso={
                  id === capturando &&
                  problema &&
                  `${problema} Pulsa otra combinación, o Escape para dejarlo como estaba.`
                }
              >
                <CampoTecla
                  accion={nombre}
                  combo={atajos[id] ?? ''}
                  capturando={id === capturando}
                  onCapturar={() => capturar(id === capturando ? null : id)}
                  onQuitar={() => guardar({ [id]: '' }, `«${nombre}» se queda sin atajo`)}
                />
              </FilaDeAjuste>
            ))}
          </GrupoDeAjustes>
        );
      })}
      <GrupoDeAjustes titulo="Volver a como venía">
        <FilaDeAjuste
          titulo="Restablecer todos los atajos"
          sub={
            deFabrica ? 'Ya están todos como vinieron de fábrica' : 'Deja las teclas como venían de fábrica'
          }
          ayuda="Esto solo toca las teclas. No cambia ningún otro ajuste, ni un dato de la tienda, ni nada de lo que ya pasó."
        >
          <Boton
            icono={IconTeclado}
            disabled={deFabrica}
            onClick={() => {
              // The factory keys are merged like any other change and overwrite the stored ones.
              // The capture is closed as well, in case an action was waiting.
              guardar(ATAJOS_DE_FABRICA, 'Atajos restablecidos');
              capturar(null);
            }}
          >
            Restablecer
          </Boton>
        </FilaDeAjuste>
      </GrupoDeAjustes>
    </>
  );
}

interface PropiedadesDeCampoTecla {
  accion: string;
  /**
   * An empty text means no shortcut: the field then says so and offers nothing to remove.
   */
  combo: string;
  capturando: boolean;
  onCapturar: () => void;
  onQuitar: () => void;
}

/**
 * The same button starts and cancels, since the parent toggles the capture. The remove button is
 * hidden while waiting, and an empty span takes its place so the row keeps three children.
 */
const CampoTecla = ({ accion, combo, capturando, onCapturar, onQuitar }: PropiedadesDeCampoTecla) => (
  <div className="cfg-tecla">
    <kbd data-capturando={capturando || undefined} data-vacia={!combo || undefined}>
      {capturando ? 'Pulsa una tecla…' : mostrarCombo(combo) || 'Sin atajo'}
    </kbd>
    <Boton
      tipo="renglon"
      aria-label={capturando ? 'Cancelar' : `Cambiar la tecla de ${accion}`}
      onClick={onCapturar}
    >
      {capturando ? 'Cancelar' : 'Cambiar'}
    </Boton>
    {combo && !capturando ? (
      <button
        type="button"
        className="cfg-tecla-quitar"
        title="Dejar esta acción sin atajo"
        aria-label="Quitar el atajo"
        onClick={onQuitar}
      >
        <IconX size={18} />
      </button>
    ) : (
      <span />
    )}
  </div>
);
