/*
 * Lets a signed-in user replace their own password from a capture window. Saving validates the
 * texts, sends the change to the access service and, on success, updates the session, shows a
 * toast and closes. A failure leaves the window open with the reason in its error. Someone who
 * entered with an emailed code is not asked for the current password.
 */
import { revisarContrasena } from '../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { seguirDentro } from '../../../state/accesos/miContrasena.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tocarSesion, useSesion } from '../../../state/sesion/sesionDeAcceso.ts';
import { Campo } from '../../componentes/controles/Campo.tsx';
import { IconCheck } from '../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../componentes/ventanas/VentanaDeCaptura.tsx';
import { MedidorContrasena } from './MedidorContrasena.tsx';

const SIN_PASE =
  'Entraste sin internet. Para cambiar tu contraseña hace falta conexión: sal y vuelve a entrar con internet.';
const VACIA = { actual: '', nueva: '', repetida: '', error: '' };

export function CambiarMiContrasena({ open, onClose }: { open: boolean; onClose: () => void }) {
  const sesion = useSesion();
  const toast = useStore((t) => t.toast);
  const [textos, poner, { hayCaptura, proponer }] = useCaptura(open, VACIA);

  // Quien entró con un código de su correo no la sabe: por eso lo pidió.
  const pideActual = !sesion?.recuperacion;
  const { actual, nueva, repetida, error } = textos;

  // The first failing check wins: connection, then current password, then the rules for the new
  // one, then the repetition. Somebody without a session token therefore reads about the
  // connection before anything about what they typed.
  const guardar = async () => {
    const problema =
      (!sesion?.token && SIN_PASE) ||
      (pideActual && !actual && 'Escribe tu contraseña actual.') ||
      revisarContrasena(nueva) ||
      (nueva !== repetida && 'Las dos nuevas no son iguales.');
    // Runs on success too, so an error left by an earlier attempt is cleared before the request
    // goes out.
    proponer({ error: problema || '' });
    if (problema || !sesion) return;
    // In recovery mode the current password travels as an empty string, because its field is not
    // on screen.
    const datos = { sesion: sesion.token, actual: pideActual ? actual : '', nueva };
    // The request starts first and its promise is handed to seguirDentro along with the new
    // password. PantallaAcceso holds back its forced sign-out while such a change is pending;
    // otherwise the updated access list could arrive before the answer and expel the very person
    // who made the change.
    const respuesta = await seguirDentro(nueva, llamarAcceso('cambiarContrasena', datos));
    if (!respuesta.ok) {
      proponer({ error: respuesta.motivo });
      return;
    }
    // Ends recovery mode: the strip in FranjasSesion goes away and this window will ask for the
    // current password next time.
    tocarSesion({ recuperacion: false });
    toast('Contraseña cambiada. Desde ahora entras con la nueva.');
    onClose();
  };

  const campo = (etiqueta: string, clave: 'actual' | 'nueva' | 'repetida') => (
    <Campo label={etiqueta}>
      <input
        className="input"
        type="password"
        autoComplete={clave === 'actual' ? 'current-password' : 'new-password'}
        value={textos[clave]}
        onChange={({ target }) => poner({ [clave]: target.value })}
      />
    </Campo>
  );
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      glass
      title="Cambiar mi contraseña"
      sub="Solo tú la sabrás: ni el dueño puede verla."
      verbo="Guardar contraseña"
      icono={IconCheck}
      alGuardar={guardar}
      sePierde={hayCaptura && 'La contraseña que escribiste se pierde.'}
      enter="termina"
      error={error}
    >
      {pideActual && campo('Contraseña actual', 'actual')}
      {campo('Contraseña nueva', 'nueva')}
      {campo('Repite la nueva', 'repetida')}
      <MedidorContrasena valor={nueva} />
    </VentanaDeCaptura>
  );
}
