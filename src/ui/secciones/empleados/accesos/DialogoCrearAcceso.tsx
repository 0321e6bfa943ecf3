/*
 * Creates an access in two steps inside one window. First the person's data and, for an employee,
 * the permissions are captured; once the server answers with the new access, the fields freeze and
 * the password form takes the place of the permissions. The field creado decides which step is
 * drawn. By the second step the access already exists, so closing then does not undo it.
 */
import type { AccesoEnSesion } from '../../../../base/tipos/accesos.ts';
import { validarAcceso } from '../../../../reglas/accesos/campos.ts';
import { type IdPermiso, PERMISOS_DE_FABRICA } from '../../../../reglas/configuracion/permisos.datos.ts';
import { llamarAcceso } from '../../../../state/accesos/accesosNube.ts';
import { useGuardarPermisos } from '../../../../state/publicar/useGuardarPermisos.ts';
import { sesionActual } from '../../../../state/sesion/sesion.ts';
import { Boton } from '../../../componentes/controles/Boton.tsx';
import { IconCheck, IconUsers } from '../../../componentes/iconos/iconos.ts';
import { useCaptura } from '../../../componentes/ventanas/useCaptura.ts';
import { VentanaDeCaptura } from '../../../componentes/ventanas/VentanaDeCaptura.tsx';
import { type BorradorDePersona, CamposDeAcceso, PERSONA_NUEVA } from './CamposDeAcceso.tsx';
import { DialogoFijarContrasena } from './DialogoFijarContrasena.tsx';
import { EditorDePermisos } from './EditorDePermisos.tsx';

/**
 * Everything the window remembers between renders: the person's fields, the permissions, the last
 * error and the access already created. While creado is null the first step is shown.
 */
interface Captura extends BorradorDePersona {
  permisos: IdPermiso[];
  error: string;
  creado: AccesoEnSesion | null;
}

/**
 * The permissions are copied into a new array so that the draft does not share the factory list
 * itself.
 */
const VACIA: Captura = { ...PERSONA_NUEVA, permisos: [...PERMISOS_DE_FABRICA], error: '', creado: null };

/** Alguien nuevo en el equipo: primero quién es, luego su contraseña. */
export function DialogoCrearAcceso({ open, onClose }: { open: boolean; onClose: () => void }) {
  const guardarPermisos = useGuardarPermisos();
  // What the user types goes in through poner; results of saving, that is errors and the created
  // access, go in through proponer.
  const [captura, poner, { hayCaptura, proponer }] = useCaptura(open, VACIA);
  const { nombre, rol, permisos, error, creado } = captura;

  // Validates locally, then needs a session token, then calls the server; each failure leaves its
  // reason in error and stops there, with the typed data intact.
  const crear = async () => {
    const revisado = validarAcceso(captura);
    if (!revisado.ok) return proponer({ error: revisado.motivo });
    const sesion = sesionActual()?.token;
    if (!sesion) return proponer({ error: 'Para crear accesos hace falta internet: entra con conexión.' });
    // Sends the data returned by the validation, not the raw capture.
    const respuesta = await llamarAcceso('crear', { sesion, ...revisado.datos });
    if (!respuesta.ok) return proponer({ error: respuesta.motivo });
    const { acceso } = respuesta;
    // Permissions can be saved only now because they are stored under the id that the server has
    // just assigned. The role is read from the answer, and an owner gets no permission list.
    if (acceso.rol === 'empleado') guardarPermisos(acceso.id, permisos);
    // Also clears the error of an earlier failed attempt. Setting creado turns off the warning
    // about losing what was typed and swaps the footer for the "Terminar" button.
    proponer({ error: '', creado: acceso });
  };
  return (
    <VentanaDeCaptura
      open={open}
      onClose={onClose}
      wide
      title="Crear nuevo acceso"
      sub="Una persona de tu equipo que entrará a la caja con su propia contraseña."
      verbo="Crear acceso"
      icono={IconUsers}
      textoOcupado="Creando…"
      alGuardar={crear}
      enter="guarda"
      sePierde={!creado && hayCaptura && 'Lo que escribiste de esta persona se pierde.'}
      error={error}
      pie={creado && <Boton onClick={onClose}>Terminar</Boton>}
    >
      <CamposDeAcceso persona={captura} poner={poner} nueva disabled={creado !== null} />
      {creado ? (
        <>
          <p className="acc-creado" role="status">
            <IconCheck size={20} />
            <span>
              Acceso de <strong>{creado.nombre}</strong> creado. Ahora dale su contraseña:
            </span>
          </p>
          <DialogoFijarContrasena acceso={creado} onListo={onClose} />
        </>
      ) : (
        rol === 'empleado' && (
          <section className="acc-permisos">
            <h4 className="ap-titulo">Qué puede hacer</h4>
            <EditorDePermisos
              valor={permisos}
              onChange={(nuevos) => poner({ permisos: nuevos })}
              nombre={nombre.trim().split(' ')[0] ?? ''}
            />
          </section>
        )
      )}
    </VentanaDeCaptura>
  );
}
