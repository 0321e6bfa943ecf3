/*
 * Creates the owner's access, the first one of a store, and signs the owner in with it. On submit,
 * enviar blocks repeated sending and calls crear, which runs the local checks, asks the server to
 * create the access, stores the verifier, starts the session and moves on to the employees
 * section. Each way out of crear is a text: a reason to show, or an empty one when all went well.
 * The form fields share a single state object, and campo ties each input to its key there.
 */
import { type FormEvent, useState } from 'react';
import { revisarContrasena, validarAcceso } from '../../../../reglas/accesos/campos.ts';
import { llamarAcceso } from '../../../../state/accesos/accesosNube.ts';
import { pedirNavegacion } from '../../../../state/navegacion/navegacion.ts';
import { tiendaGuardada } from '../../../../state/nube/recordada.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { guardarVerificador, iniciarSesion } from '../../../../state/sesion/sesionDeAcceso.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { Campo } from '../../../componentes/controles/Campo.tsx';
import { LineaDeError } from '../../../componentes/controles/LineaDeError.tsx';
import { IconLock } from '../../../componentes/iconos/iconos.ts';
import { MedidorContrasena } from '../../../marco/acceso/MedidorContrasena.tsx';
import { pasarAlQueFalta } from '../../../marco/acceso/pasarAlQueFalta.ts';
import './Accesos.css';
import './ProtegeTuCaja.css';

const DE_PRUEBA = 'Esta es la tienda de prueba. Pulsa «Empezar» y después protege tu caja.';
const SIN_CORREO =
  'Pon tu correo: es por donde te avisaremos de las aperturas y los cortes, y con él recuperas tu contraseña.';
/**
 * Shown when the failed answer carries sinRed; any other failure shows the reason that came with
 * the answer.
 */
const SIN_SERVIDOR =
  'Para crear tu acceso hace falta conexión con el servidor de Tarvi. Revisa tu internet o vuelve a intentarlo en unos minutos.';

/** El primer acceso: el del dueño. Desde que existe, para entrar hay que decir quién se es. */
export function ProtegeTuCaja() {
  const { identidad, tiendaId, toast } = useStore((t) => ({
    identidad: t.config.identidad,
    tiendaId: t.tiendaId,
    toast: t.toast,
  }));
  // The store's identity fills these in on the first render and is not read again for them, so a
  // later config change does not overwrite what is being typed.
  const [textos, setTextos] = useState({
    nombre: identidad.encargado || '',
    correo: identidad.correo || '',
    contrasena: '',
    repetida: '',
  });
  // The outcome of the last attempt, empty when there is nothing to report. While it equals what
  // revisarContrasena says about the password as typed now, the strength meter is left out.
  const [error, setError] = useState('');
  const [ocupado, setOcupado] = useState(false);
  const { contrasena, repetida } = textos;

  // Returns the message to show instead of throwing it. The checks stop at the first problem, so
  // the user sees one at a time, and nothing is sent until all of them pass.
  const crear = async () => {
    // Los accesos de la tienda de prueba no se guardan: la ventana quedaría cerrada con una llave que nadie tiene.
    if (tiendaId === null) return DE_PRUEBA;
    // The role is fixed here, not chosen in the form. From this point on the checked data is used
    // for the request, not the raw texts.
    const revisado = validarAcceso({ ...textos, rol: 'dueno' });
    if (!revisado.ok) return revisado.motivo;
    // Passing validarAcceso is not enough for the owner: an access without an email is turned down
    // here as well.
    if (!revisado.datos.correo) return SIN_CORREO;
    const problema = revisarContrasena(contrasena);
    if (problema) return problema;
    if (contrasena !== repetida) return 'Las dos contraseñas no son iguales.';
    // The password goes after the spread, so the value sent is the one just checked and compared
    // with its repetition.
    const respuesta = await llamarAcceso('crear', { ...revisado.datos, contrasena });
    if (!respuesta.ok) return respuesta.sinRed ? SIN_SERVIDOR : respuesta.motivo;
    const { acceso, sesion: token } = respuesta;
    const tienda = tiendaGuardada();
    // Not awaited, so signing in does not wait for it. An access without a count of password
    // changes is stored with 0. The store id was read once above, so the verifier and the session
    // carry the same one.
    void guardarVerificador(tienda, acceso.id, contrasena, acceso.cambiosContrasena ?? 0);
    iniciarSesion({ acceso, token, modo: 'en línea', tiendaId: tienda });
    toast('Tu caja ya está protegida. Desde ahora, cada vez que se abra el sistema se pedirá contraseña.');
    // Quien entra empieza en su primera sección; este dueño estaba aquí y sigue con su equipo.
    setTimeout(() => pedirNavegacion({ modulo: 'empleados' }));
    // The empty text also clears the message left by an earlier failed attempt.
    return '';
  };
  const enviar = async (evento: FormEvent) => {
    evento.preventDefault();
    // Covers a second submit while the first is still waiting for the server, which would ask for
    // the owner's access twice.
    if (ocupado) return;
    setOcupado(true);
    // The previous message stays on screen until crear finishes, and the button is released after
    // the new one is set.
    setError(await crear());
    setOcupado(false);
  };

  // Props for one input, ready to spread. The key picks both the value shown and the property
  // written, so a new field needs its key in textos and nothing else here.
  const campo = (clave: keyof typeof textos, tipo: 'text' | 'email' | 'password') => ({
    className: 'input',
    type: tipo,
    spellCheck: false,
    autoComplete: tipo === 'password' ? 'new-password' : undefined,
    value: textos[clave],
    onKeyDown: pasarAlQueFalta,
    // Starts from the latest state, so changing one field keeps the other three.
    onChange: ({ target }: { target: { value: string } }) =>
      setTextos((antes) => ({ ...antes, [clave]: target.value })),
  });
  return (
    <div className="protege">
      <header>
        <IconLock size={28} />
        <h2>Protege tu caja con contraseñas</h2>
        <p>
          Cada persona de la tienda entrará con su propia contraseña. El sistema sabrá quién atiende y
          apuntará a su nombre las ventas, las salidas de dinero y los cortes. Tú, como dueño, verás todo
          desde aquí y te llegará un correo cuando un empleado abra y cierre la caja.
        </p>
        <p className="protege-nota">
          Empieza por tu acceso de dueño. Después podrás crear el de cada empleado.
        </p>
      </header>
      <form onSubmit={enviar}>
        <div className="acc-campos">
          <Campo label="Tu nombre">
            {/* biome-ignore lint/a11y/noAutofocus: es lo único que hay que hacer aquí */}
            <input autoFocus {...campo('nombre', 'text')} />
          </Campo>
          <Campo
            label="Tu correo"
            hint="Aquí llegan los avisos de caja y tu código si olvidas la contraseña."
          >
            <input {...campo('correo', 'email')} />
          </Campo>
          <Campo label="Tu contraseña">
            <input {...campo('contrasena', 'password')} />
          </Campo>
          <Campo label="Repítela">
            <input {...campo('repetida', 'password')} />
          </Campo>
        </div>
        {error !== revisarContrasena(contrasena) && <MedidorContrasena valor={contrasena} />}
        {error && <LineaDeError texto={error} tono="mal" />}
        <Boton
          type="submit"
          tipo="principal"
          icono={IconLock}
          tamano="entrada"
          className="protege-crear"
          ocupado={ocupado}
          textoOcupado="Creando…"
        >
          Crear mi acceso de dueño
        </Boton>
      </form>
    </div>
  );
}
