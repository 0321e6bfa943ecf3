/*
 * Draws the three windows that act on one registered computer: rename it, send it a message or
 * deactivate it. DialogosDeComputadora receives the computer and the chosen task, and hands the
 * three windows the same computer with an open flag that is true for at most one. The rename goes
 * through cambiarDispositivo and closes at once, while the other two wait for llamarAcceso and
 * stay open with the reason if it is refused. What is typed or reported lives in useCaptura inside
 * each window, and closing is asked of the parent through onClose.
 */
import type { Dispositivo } from '../../../base/tipos/accesos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import {
  cambiarDispositivo,
  MAX_AVISO_DISPOSITIVO,
  nombreLimpio,
  textoDeAviso,
} from '../../../state/dispositivos/dispositivosTienda.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { sesionActual } from '../../../state/sesion/sesion.ts';
import { useMientrasSeVa } from '../../componentes/comunes/useMientrasSeVa.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';

/**
 * Reactivating is not a task here because it has no window: TusComputadoras calls it directly from
 * its button.
 */
export type TareaDeComputadora = 'nombre' | 'mensaje' | 'desactivar';

interface PropiedadesDeDialogos {
  /** null si ya no está en la lista: la ventana se cierra con ella. */
  equipo: Dispositivo | null;
  /**
   * null while no window has been asked for; it is compared with each window's own name, so null
   * opens none.
   */
  tarea: TareaDeComputadora | null;
  onClose: () => void;
}

/**
 * Unlike in the parent, equipo cannot be null here, so the windows read its id and nombre without
 * checking.
 */
interface PropiedadesDeDialogo {
  equipo: Dispositivo;
  open: boolean;
  onClose: () => void;
}

export function DialogosDeComputadora({ equipo, tarea, onClose }: PropiedadesDeDialogos) {
  // visible can still hold a computer after equipo has become null, which lets a closing window
  // keep its title and texts. The id is the key that tells one computer from another.
  const visible = useMientrasSeVa(equipo, equipo?.id ?? null)?.valor;
  if (!visible) return null;
  // open looks at the real equipo and not at visible: when the computer leaves the list the flag
  // drops to false although there is still something to draw. With tarea 'mensaje', the three
  // flags come out false, true, false.
  const dialogo = (cual: TareaDeComputadora) => ({
    equipo: visible,
    open: equipo !== null && tarea === cual,
    onClose,
  });
  return (
    <>
      <DialogoRenombrarComputadora {...dialogo('nombre')} />
      <DialogoMensajeComputadora {...dialogo('mensaje')} />
      <DialogoDesactivarComputadora {...dialogo('desactivar')} />
    </>
  );
}

function DialogoRenombrarComputadora({ equipo, open, onClose }: PropiedadesDeDialogo) {
  const toast = useStore((t) => t.toast);
  const actual = equipo.nombre ?? '';
  // The starting value is a function that reads actual, so the field begins with the current name
  // and not blank.
  const [{ nombre }, poner] = useCaptura(open, () => ({ nombre: actual }));
  const limpio = nombreLimpio(nombre, '');
  // Nothing is awaited here, so this window has no busy text and no error line. The cleaned name
  // is what gets saved, not the raw text of the field.
  const guardar = () => {
    cambiarDispositivo(tiendaGuardada(), equipo.id, { nombre: limpio });
    toast('Nombre guardado');
    onClose();
  };
  // Saving is disabled when nothing is left after cleaning or when the result equals the current
  // name. With "Caja 1" stored, "Caja 2" enables the button and going back to "Caja 1" disables it
  // again.
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title="Cambiar el nombre"
      sub="Así se verá en esta lista y en esa computadora."
      verbo="Guardar nombre"
      alGuardar={guardar}
      disabled={!limpio || limpio === actual}
      sePierde={false}
      enter="guarda"
    >
      <Campo label="Nombre de la computadora">
        <input
          className="input"
          // biome-ignore lint/a11y/noAutofocus: se acaba de pedir cambiarlo
          autoFocus
          maxLength={40}
          value={nombre}
          onFocus={({ target }) => target.select()}
          onChange={({ target }) => poner({ nombre: target.value })}
        />
      </Campo>
    </VentanaDeCaptura>
  );
}

function DialogoMensajeComputadora({ equipo, open, onClose }: PropiedadesDeDialogo) {
  const toast = useStore((t) => t.toast);
  const [{ texto, error }, poner, { hayCaptura, proponer }] = useCaptura(open, { texto: '', error: '' });
  const nombre = equipo.nombre || 'la computadora';
  // The cleaned text decides whether the button works and is what gets sent; the counter under the
  // field measures the raw text.
  const limpio = textoDeAviso(texto);
  const mandar = async () => {
    const respuesta = await llamarAcceso('avisarComputadora', {
      sesion: sesionActual()?.token,
      computadoraId: equipo.id,
      texto: limpio,
    });
    // A refusal returns before the toast and onClose, so the window stays open with the reason and
    // the message can be sent again without retyping it.
    if (!respuesta.ok) return proponer({ error: respuesta.motivo });
    toast(`Mensaje enviado a ${nombre}`);
    onClose();
  };
  // sePierde is false while hayCaptura is false, and becomes the warning sentence once there is
  // something to lose.
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title={`Mensaje para ${nombre}`}
      sub="Le sale arriba de la pantalla a quien esté en ella, hasta que pulse «Entendido»."
      verbo="Mandar mensaje"
      textoOcupado="Mandando…"
      alGuardar={mandar}
      disabled={!limpio}
      sePierde={hayCaptura && 'El mensaje que escribiste se pierde.'}
      error={error}
    >
      <Campo
        label="Mensaje"
        hint={`${texto.length} de ${MAX_AVISO_DISPOSITIVO} letras. Un mensaje nuevo sustituye al anterior.`}
      >
        <textarea
          className="input"
          // biome-ignore lint/a11y/noAutofocus: es lo único que se escribe aquí
          autoFocus
          rows={3}
          maxLength={MAX_AVISO_DISPOSITIVO}
          placeholder="Ej.: Cierra la caja a las 9 y deja el fondo de $500."
          value={texto}
          onChange={({ target }) => poner({ texto: target.value })}
        />
      </Campo>
    </VentanaDeCaptura>
  );
}

function DialogoDesactivarComputadora({ equipo, open, onClose }: PropiedadesDeDialogo) {
  const toast = useStore((t) => t.toast);
  // Nothing is typed in this window, so the refusal reason is its whole state and closing it never
  // has to warn about a loss.
  const [{ error }, poner] = useCaptura(open, { error: '' });
  // The success toast and onClose come after the answer: until respuesta.ok is known, the computer
  // is not announced as deactivated.
  const desactivar = async () => {
    const datos = { sesion: sesionActual()?.token, computadoraId: equipo.id };
    const respuesta = await llamarAcceso('desactivarComputadora', datos);
    if (!respuesta.ok) return poner({ error: respuesta.motivo });
    toast(`${equipo.nombre || 'La computadora'} quedó desactivada.`);
    onClose();
  };
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      title={`Desactivar ${equipo.nombre || 'la computadora'}`}
      verbo="Sí, desactivarla"
      textoOcupado="Desactivando…"
      peligro
      alGuardar={desactivar}
      sePierde={false}
      error={error}
    >
      <p>
        En cuanto le llegue el aviso, esa computadora mostrará «Esta computadora está desactivada» y no se
        podrá cobrar ni cambiar nada desde ella. Si alguien está cobrando, termina el cobro primero. Lo que ya
        se vendió ahí se queda.
      </p>
      <p>La vuelves a activar desde aquí cuando quieras. Las demás computadoras siguen funcionando.</p>
    </VentanaDeCaptura>
  );
}
