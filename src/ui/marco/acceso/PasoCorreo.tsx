/*
 * Asks for the account's email and requests a recovery code for it. The address belongs to the
 * parent and comes in through correo and setCorreo, so it outlives this step and the code step can
 * use it too. Sending checks the address first, then calls the service. The outcome leaves by one
 * of two exits: alMandar carries the service's message onwards, alFallar hands the error up, and
 * it comes back down as the error prop.
 */
import { useRef, useState } from 'react';
import { esCorreoValido } from '../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../state/accesos/accesosNube.ts';
import { FormularioDeAcceso, type PasoConError } from './FormularioDeAcceso.tsx';

interface PropiedadesDePasoCorreo extends PasoConError {
  correo: string;
  setCorreo: (correo: string) => void;
  /** Con lo que dijo el servicio al mandar el código. */
  alMandar: (mensaje: string) => void;
  alVolver: () => void;
}

const SIN_RED =
  'Para validar con tu correo hace falta conexión con el servidor de Tarvi. Revisa tu internet o vuelve a intentarlo en unos minutos.';

export function PasoCorreo({
  error,
  alFallar,
  correo,
  setCorreo,
  alMandar,
  alVolver,
}: PropiedadesDePasoCorreo) {
  const campo = useRef<HTMLInputElement>(null);
  const [ocupado, setOcupado] = useState(false);

  // An address that fails the check never reaches the service and does not turn on the busy state.
  // While the request runs, ocupado makes the field read-only, so the address on screen stays the
  // one that was sent.
  const mandar = async () => {
    if (!esCorreoValido(correo)) {
      alFallar({ texto: 'Escribe el correo de tu cuenta.', tono: 'aviso' });
      return;
    }
    setOcupado(true);
    const respuesta = await llamarAcceso('recuperar', { correo });
    setOcupado(false);
    // Without a connection the reason shown is the local SIN_RED text; with one, the service's own
    // motivo is shown.
    if (respuesta.ok) alMandar(respuesta.mensaje);
    else alFallar({ texto: respuesta.sinRed ? SIN_RED : respuesta.motivo, tono: 'mal' });
  };

  return (
    <FormularioDeAcceso
      titulo="Valida tu usuario con tu correo"
      texto="Escribe el correo de tu cuenta. Si es de alguien de esta tienda, te mandamos un código de 4 cifras. Ábrelo y toca «Mostrar código»."
      error={error}
      boton="Enviarme el código"
      botonOcupado="Enviando…"
      ocupado={ocupado}
      alEnviar={mandar}
      campo={campo}
      otro={{ texto: 'Volver', tocar: alVolver }}
    >
      <input
        ref={campo}
        className="input acceso-campo"
        type="email"
        aria-label="Tu correo"
        placeholder="tu.nombre@ejemplo.com"
        spellCheck={false}
        // biome-ignore lint/a11y/noAutofocus: es lo único que hay que hacer en este paso
        autoFocus
        readOnly={ocupado}
        value={correo}
        onChange={({ target }) => setCorreo(target.value)}
      />
      <p className="portada-nota">
        ¿Tu cuenta no tiene correo? Pídele al dueño que te ponga otra contraseña, en Empleados.
      </p>
    </FormularioDeAcceso>
  );
}
