/*
 * Sign-in step that makes a person replace the password they received by email before they get in.
 * It works on an entry that was already accepted but left pending: the new password is saved with
 * that entry's session, and only then is the entry passed on to alEntrar. The meter under the
 * first field uses the same rules as saving does. Going back leaves without changing anything.
 */
import { useRef, useState } from 'react';
import { revisarContrasena } from '../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import type { Entrada } from './entrada.ts';
import { FormularioDeAcceso, type PasoConError } from './FormularioDeAcceso.tsx';
import { MedidorContrasena } from './MedidorContrasena.tsx';
import { pasarAlQueFalta } from './pasarAlQueFalta.ts';

interface PropiedadesDeContrasenaNueva extends PasoConError {
  /** La que quedó a medias al entrar con la contraseña que llegó por correo. */
  entrada: Entrada | null;
  alEntrar: (entrada: Entrada, contrasena: string) => void;
  alVolver: () => void;
}

export function PasoContrasenaNueva({
  error,
  alFallar,
  entrada,
  alEntrar,
  alVolver,
}: PropiedadesDeContrasenaNueva) {
  const campo = useRef<HTMLInputElement>(null);
  const [nueva, setNueva] = useState('');
  const [repetida, setRepetida] = useState('');
  const [ocupado, setOcupado] = useState(false);

  const guardar = async () => {
    // The two texts are compared only when revisarContrasena returns null, so a password that
    // breaks the rules is reported before a mismatch.
    const problema =
      revisarContrasena(nueva) ??
      (nueva === repetida ? null : 'Las dos no son iguales. Vuelve a escribirlas.');
    if (problema) {
      alFallar({ texto: problema, tono: 'aviso' });
      return;
    }
    // Without a pending entry there is no session to make the change with, so the step returns to
    // where the person can sign in again.
    if (!entrada) {
      alVolver();
      return;
    }
    setOcupado(true);
    // No current password is sent, unlike in CambiarMiContrasena; the call carries the pending
    // entry's session and the new password.
    const respuesta = await llamarAcceso('cambiarContrasena', { sesion: entrada.sesion, nueva });
    setOcupado(false);
    // The step stays open with the reason and both texts intact, so the person can correct them or
    // use "Volver".
    if (!respuesta.ok) {
      alFallar({ texto: respuesta.motivo, tono: 'mal' });
      return;
    }
    const { cambiosContrasena } = respuesta;
    // The entry is copied with the pending flag off and the new change count. If it kept a count
    // of 1 while the store's list already said 2, PantallaAcceso would take the session for one
    // with an old password and close it. The new password goes along as the second argument
    // because the entry does not contain it.
    alEntrar({ ...entrada, acceso: { ...entrada.acceso, debeCambiar: false, cambiosContrasena } }, nueva);
  };

  return (
    <FormularioDeAcceso
      titulo="Pon tu propia contraseña"
      texto="Entraste con la contraseña que te mandaron por correo. Antes de seguir, cámbiala por una que solo tú sepas. Nadie más la verá, ni el dueño."
      error={error}
      boton="Guardar y entrar"
      botonOcupado="Guardando…"
      ocupado={ocupado}
      alEnviar={guardar}
      campo={campo}
      // Si su entrada venció o ya no la dejan cambiarla, la computadora sigue sirviendo a los demás.
      otro={{ texto: 'Volver', tocar: alVolver }}
    >
      <input
        ref={campo}
        className="input acceso-campo"
        type="password"
        aria-label="Contraseña nueva"
        placeholder="Contraseña nueva"
        autoComplete="new-password"
        // biome-ignore lint/a11y/noAutofocus: es lo primero que hay que escribir
        autoFocus
        readOnly={ocupado}
        value={nueva}
        onChange={({ target }) => setNueva(target.value)}
        onKeyDown={pasarAlQueFalta}
      />
      <MedidorContrasena valor={nueva} />
      <input
        className="input acceso-campo"
        type="password"
        aria-label="Repite la contraseña nueva"
        placeholder="Repítela"
        autoComplete="new-password"
        readOnly={ocupado}
        value={repetida}
        onChange={({ target }) => setRepetida(target.value)}
      />
    </FormularioDeAcceso>
  );
}
