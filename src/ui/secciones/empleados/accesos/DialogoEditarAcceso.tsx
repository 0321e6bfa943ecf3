/*
 * Edits the data of an existing access. It keeps only the fields the user has touched and lays
 * them over the stored access on every render, so changes arriving from elsewhere show up in the
 * untouched ones. Saving validates that merged person, sends it with the session token and closes
 * the window only if the server accepts.
 */
import { iguales } from '../../../../base/iguales.ts';
import type { Acceso } from '../../../../base/tipos/accesos.ts';
import { validarAcceso } from '../../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../../state/accesos/accesosNube.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { sesionActual } from '../../../../state/sesion/sesion.ts';
import { IconCheck } from '../../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { type BorradorDePersona, borradorDePersona, CamposDeAcceso } from './CamposDeAcceso.tsx';

interface PropiedadesDeEditar {
  acceso: Acceso;
  open: boolean;
  onClose: () => void;
}

export function DialogoEditarAcceso({ acceso, open, onClose }: PropiedadesDeEditar) {
  const toast = useStore((t) => t.toast);
  // The error shares the capture but is split off here, so that persona holds only the fields of a
  // draft and can be compared with the stored one.
  const [{ error, ...escrito }, poner] = useCaptura<Partial<BorradorDePersona> & { error: string }>(open, {
    error: '',
  });
  // Lo que no se ha tocado sigue a lo guardado: otro dueño pudo cambiarlo mientras tanto.
  const guardada = borradorDePersona(acceso);
  // What was typed wins. If the name was typed and the stored email then changes, persona has the
  // typed name and the new email; a field already touched keeps the typed value even if the stored
  // one changes.
  const persona = { ...guardada, ...escrito };

  // Any failure puts its reason in error and leaves the window open with what was typed. The toast
  // and the closing come only after a successful answer.
  const guardar = async () => {
    const revisado = validarAcceso(persona);
    if (!revisado.ok) return poner({ error: revisado.motivo });
    const sesion = sesionActual()?.token;
    if (!sesion) return poner({ error: 'Hace falta internet para guardar.' });
    // All the validated fields travel, including untouched ones, which is why these must come from
    // the latest stored access.
    const respuesta = await llamarAcceso('editar', { sesion, accesoId: acceso.id, ...revisado.datos });
    if (!respuesta.ok) return poner({ error: respuesta.motivo });
    toast('Datos guardados');
    onClose();
  };
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      className="modal-medio"
      title={`Datos de ${acceso.nombre}`}
      verbo="Guardar"
      icono={IconCheck}
      alGuardar={guardar}
      sePierde={open && !iguales(persona, guardada) && 'Lo que cambiaste de esta persona se pierde.'}
      enter="guarda"
      error={error}
    >
      <CamposDeAcceso persona={persona} poner={poner} />
    </VentanaDeCaptura>
  );
}
