/*
 * Gives someone a password in one of two ways: the owner types it, or the server emails a
 * temporary one. The parent component holds the chosen way, the single error line and the address
 * already used; each way is a child that makes its own request and reports failures through
 * alFallar. Typing one ends by calling onListo, while sending one leaves a confirmation on screen,
 * so the surrounding window has to offer its own way to close.
 */
import { type FormEvent, useState } from 'react';
import type { AccesoEnSesion } from '../../../../base/tipos/accesos.ts';
import { esCorreoValido, revisarContrasena } from '../../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../../state/accesos/accesosNube.ts';
import { seguirDentro } from '../../../../state/accesos/miContrasena.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { sesionActual } from '../../../../state/sesion/sesionDeAcceso.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { LineaDeError } from '../../../componentes/controles/LineaDeError.tsx';
import { Opciones } from '../../../componentes/controles/Opciones.tsx';
import { IconCheck, IconLock, IconSend } from '../../../componentes/iconos/iconos.ts';
import { MedidorContrasena } from '../../../marco/acceso/MedidorContrasena.tsx';
import { pasarAlQueFalta } from '../../../marco/acceso/pasarAlQueFalta.ts';
import './Accesos.css';

const SIN_CORREO =
  'Agregue el correo de la persona que tendrá este acceso para poder enviarle su contraseña.';

/**
 * Declared as const so that the type of the chosen way is derived from these ids.
 */
const MANERAS = [
  { id: 'poner', label: '1 · Yo le pongo la contraseña', icono: IconLock },
  { id: 'mandar', label: '2 · Mandarla a su correo', icono: IconSend },
] as const;

interface PropiedadesDeFijar {
  acceso: AccesoEnSesion;
  /** La contraseña quedó guardada. */
  onListo: () => void;
}

/** Darle contraseña a alguien: dictársela o mandársela. Va dentro de una ventana. */
export function DialogoFijarContrasena({ acceso, onListo }: PropiedadesDeFijar) {
  const [manera, setManera] = useState<(typeof MANERAS)[number]['id']>('poner');
  const [error, setError] = useState('');
  // Aquí, para que ver la otra manera no invite a mandarla dos veces: la segunda deja sin servir a la primera.
  const [enviadaA, setEnviadaA] = useState<string | null>(null);
  // Changing the way also resets the shared error, so a failure in one does not remain under the
  // other. If email is chosen and the address is not valid, the error says so at once, and since
  // the sending panel then draws nothing, that line is all the user sees.
  const elegir = (id: typeof manera) => {
    setManera(id);
    setError(id === 'mandar' && !esCorreoValido(acceso.correo) ? SIN_CORREO : '');
  };
  const paso = { acceso, alFallar: setError };
  return (
    <div className="acc-contrasena">
      <Opciones
        columnas={2}
        nombre="Cómo darle su contraseña"
        opciones={MANERAS}
        elegida={manera}
        alElegir={elegir}
      />
      {manera === 'poner' ? (
        <Ponerla {...paso} onListo={onListo} />
      ) : (
        <Mandarla {...paso} enviadaA={enviadaA} alEnviar={setEnviadaA} />
      )}
      {error && <LineaDeError texto={error} tono="mal" />}
    </div>
  );
}

interface PropiedadesDePaso {
  acceso: AccesoEnSesion;
  alFallar: (motivo: string) => void;
}

/**
 * Form for typing the password twice. Its texts live here, so they are lost when the user switches
 * to the other way, which unmounts it.
 */
function Ponerla({ acceso, alFallar, onListo }: PropiedadesDePaso & { onListo: () => void }) {
  const toast = useStore((t) => t.toast);
  const [contrasena, setContrasena] = useState('');
  const [repetida, setRepetida] = useState('');
  const [ocupado, setOcupado] = useState(false);

  const guardar = async (evento: FormEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    evento.preventDefault();
    // The form can also be submitted with Enter, so a second submission is ignored while the first
    // is pending.
    if (ocupado) return;
    const sesion = sesionActual();
    // The first problem found wins: an unacceptable password, then a mismatch, then the lack of a
    // token. When none applies the result is false, which becomes empty text below and clears any
    // earlier error.
    const problema =
      revisarContrasena(contrasena) ||
      (contrasena !== repetida && 'Las dos no son iguales.') ||
      (!sesion?.token && 'Hace falta internet para guardar la contraseña.');
    alFallar(problema || '');
    if (problema) return;
    setOcupado(true);
    const datos = { sesion: sesion?.token, accesoId: acceso.id, contrasena };
    const pedida = llamarAcceso('fijarContrasena', datos);
    // When the owner is changing their own password, the pending request and the new password go
    // through seguirDentro; for anyone else the request is awaited directly. Either way the answer
    // is handled the same below.
    const respuesta = await (acceso.id === sesion?.acceso.id ? seguirDentro(contrasena, pedida) : pedida);
    setOcupado(false);
    // On failure both texts stay in place, so the user can try again without retyping them.
    if (!respuesta.ok) {
      alFallar(respuesta.motivo);
      return;
    }
    toast(`Contraseña guardada para ${acceso.nombre}.`);
    onListo();
  };
  return (
    <form className="acc-contrasena" onSubmit={guardar}>
      <div className="acc-campos">
        <Campo label="Contraseña">
          <input
            className="input"
            type="password"
            autoComplete="new-password"
            // biome-ignore lint/a11y/noAutofocus: es lo que sigue
            autoFocus
            value={contrasena}
            onChange={({ target }) => setContrasena(target.value)}
            onKeyDown={pasarAlQueFalta}
          />
        </Campo>
        <Campo label="Repítela">
          <input
            className="input"
            type="password"
            autoComplete="new-password"
            value={repetida}
            onChange={({ target }) => setRepetida(target.value)}
          />
        </Campo>
      </div>
      <MedidorContrasena valor={contrasena} />
      <p>
        {acceso.nombre} podrá cambiarla después desde su cuenta, y entonces ni tú la sabrás. Díctasela en
        persona; no la mandes por mensaje.
      </p>
      <Boton type="submit" tipo="principal" icono={IconCheck} ocupado={ocupado} textoOcupado="Guardando…">
        Guardar contraseña
      </Boton>
    </form>
  );
}

/**
 * The address used is received from the parent instead of being kept here, because this panel is
 * unmounted when the other way is chosen.
 */
interface PropiedadesDeMandarla extends PropiedadesDePaso {
  enviadaA: string | null;
  alEnviar: (correo: string) => void;
}

function Mandarla({ acceso, alFallar, enviadaA, alEnviar }: PropiedadesDeMandarla) {
  const [ocupado, setOcupado] = useState(false);
  // Draws nothing without a valid address; the parent already shows the reason.
  if (!esCorreoValido(acceso.correo)) return null;

  const enviar = async () => {
    if (ocupado) return;
    const sesion = sesionActual()?.token;
    if (!sesion) {
      alFallar('Hace falta internet para enviar la contraseña.');
      return;
    }
    setOcupado(true);
    // Only the id of the access is sent, not the address; the address shown afterwards is the one
    // in the answer.
    const respuesta = await llamarAcceso('enviarContrasena', { sesion, accesoId: acceso.id });
    setOcupado(false);
    // Clears the error on success, so a failed first attempt does not stay under the confirmation.
    alFallar(respuesta.ok ? '' : respuesta.motivo);
    if (respuesta.ok) alEnviar(respuesta.correo);
  };
  // Once something has been sent, the confirmation replaces the button for as long as the parent
  // stays mounted.
  if (enviadaA)
    return (
      <p className="acc-creado" role="status">
        <IconCheck size={20} />
        <span>
          Listo: la contraseña va en camino a <strong>{enviadaA}</strong>.
        </span>
      </p>
    );
  return (
    <>
      <p>
        Le mandaremos a <strong>{acceso.correo}</strong> una contraseña temporal, oculta tras un botón
        «Mostrar contraseña». Al entrar la primera vez tendrá que cambiarla por una suya. El enlace vale 24
        horas.
      </p>
      <Boton tipo="principal" icono={IconSend} ocupado={ocupado} textoOcupado="Enviando…" onClick={enviar}>
        Enviar contraseña
      </Boton>
    </>
  );
}
