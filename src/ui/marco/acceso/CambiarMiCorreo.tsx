/*
 * Lets the signed-in user add or correct the email on their account, which is where a recovery
 * code is sent. The field starts from the session's email; saving checks it, calls the access
 * service and copies the answer back into the session. On any failure the window stays open with
 * the reason and the typed text.
 */
import { CORREO_NO_VALIDO, esCorreoValido } from '../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tocarSesion, useSesion } from '../../../state/sesion/sesionDeAcceso.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { IconCheck } from '../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';

export function CambiarMiCorreo({ open, onClose }: { open: boolean; onClose: () => void }) {
  const sesion = useSesion();
  const toast = useStore((t) => t.toast);
  // The starting values are built by a function because they depend on the session. Without a
  // session or a stored email the field starts as an empty string, which keeps the input
  // controlled.
  const [{ correo, error }, poner, { hayCaptura, proponer }] = useCaptura(open, () => ({
    correo: sesion?.acceso.correo ?? '',
    error: '',
  }));

  const guardar = async () => {
    // The missing token is checked before the format, so a user who entered offline is told about
    // the connection even if the address is also malformed.
    const problema =
      (!sesion?.token && 'Entraste sin internet. Para guardar tu correo hace falta conexión.') ||
      (!esCorreoValido(correo) && CORREO_NO_VALIDO);
    proponer({ error: problema || '' });
    if (problema) return;
    const respuesta = await llamarAcceso('cambiarCorreo', { sesion: sesion?.token, correo });
    if (!respuesta.ok) {
      proponer({ error: respuesta.motivo });
      return;
    }
    // The session takes the address from the response, not the text in the field, so it matches
    // what the service reports as saved. FranjasSesion stops asking for an email once the user has
    // one.
    tocarSesion({ acceso: { correo: respuesta.correo } });
    toast('Correo guardado: con él podrás recuperar tu contraseña.');
    onClose();
  };

  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      glass
      title="Mi correo"
      sub="Si un día olvidas tu contraseña, te mandamos a este correo un código para entrar."
      verbo="Guardar correo"
      icono={IconCheck}
      alGuardar={guardar}
      sePierde={hayCaptura && 'El correo que escribiste se pierde.'}
      enter="guarda"
      error={error}
    >
      <Campo label="Correo">
        <input
          className="input"
          type="email"
          placeholder="tu.nombre@ejemplo.com"
          spellCheck={false}
          value={correo}
          onChange={({ target }) => poner({ correo: target.value })}
        />
      </Campo>
    </VentanaDeCaptura>
  );
}
