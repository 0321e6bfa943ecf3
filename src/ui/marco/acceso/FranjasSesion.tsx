/*
 * Shows the strips a signed-in person should not overlook: an attempt to close the program, a
 * missing email, an entry by recovery code and an entry without internet. Each strip depends on a
 * field of the session or user, and its buttons change that field, open a window or sign out. It
 * also tells the desktop shell whether a session is open and mounts the password, email and
 * after-cut windows.
 */
import { useEffect, useState } from 'react';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { tocarSesion } from '../../../state/sesion/sesion.ts';
import { Franja } from '../../componentes/avisos/Franja.tsx';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconAlert, IconCheck, IconLock, IconX } from '../../componentes/iconos/iconos.ts';
import { CambiarMiContrasena } from './CambiarMiContrasena.tsx';
import { CambiarMiCorreo } from './CambiarMiCorreo.tsx';
import { TrasElCorte } from './TrasElCorte.tsx';
import { useAvisoDePermisos } from './useAvisoDePermisos.ts';

/**
 * Indexed by sesion.aviso, so each value that field can take needs its sentence here. The close
 * attempt handled below uses "cerrar".
 */
const POR_QUE_CERRAR = {
  cerrar: 'La ventana no se cierra con una sesión abierta: así nadie cobra a tu nombre cuando te vas.',
  esperar: 'Si dejas la caja, cierra tu sesión para que nadie cobre a tu nombre.',
};

/** Mientras alguien tiene la sesión abierta, le recuerda lo que no debe dejar para después. */
export function FranjasSesion() {
  const { protegido, sesion, usuario, cerrarSesion, toast } = useStore((t) => ({
    protegido: t.protegido,
    sesion: t.sesion,
    usuario: t.usuario,
    cerrarSesion: t.cerrarSesion,
    toast: t.toast,
  }));
  // A single value names the open window, so the password and email windows can never be open
  // together.
  const [ventana, setVentana] = useState<'contrasena' | 'correo' | null>(null);
  const cerrarVentana = () => setVentana(null);

  // The subscription's return value is handed to React as the cleanup, which matters because the
  // effect subscribes again if toast changes. In a plain browser window.app does not exist, so
  // nothing is subscribed and there is nothing to clean up.
  useEffect(
    () =>
      window.app?.sesion.alIntentarCerrar(() => {
        tocarSesion({ aviso: 'cerrar' });
        toast('Antes de salir, cierra sesión.', 'bad');
      }),
    [toast],
  );

  // La ventana solo sabe si hay sesión, nunca de quién; sin contraseñas se cierra como cualquier programa.
  const haySesion = protegido && sesion !== null;
  // Sent on mount and then only when the boolean flips. Passing straight from one person's session
  // to another's keeps it true and sends nothing new.
  useEffect(() => window.app?.sesion.estado(haySesion), [haySesion]);

  useAvisoDePermisos();

  // This return has to stay below the hooks. They must run on every render, and the shell must
  // also hear that the session ended, which happens exactly when nothing is drawn.
  if (!protegido || !sesion) return null;
  return (
    <>
      {sesion.aviso && (
        <Franja
          urge
          icono={IconLock}
          fuerte="Antes de salir, cierra sesión."
          botones={
            <Boton tipo="renglon" onClick={() => cerrarSesion('Cerró sesión')}>
              Cerrar sesión
            </Boton>
          }
        >
          {` ${POR_QUE_CERRAR[sesion.aviso]}`}
        </Franja>
      )}
      {!usuario.correo && (
        <Franja
          icono={IconAlert}
          fuerte="Agrega tu correo a tu cuenta."
          botones={
            <Boton tipo="renglon" onClick={() => setVentana('correo')}>
              Agregar mi correo
            </Boton>
          }
        >
          {' '}
          Si un día pierdes tu contraseña, con él la restableces.
        </Franja>
      )}
      {sesion.recuperacion && (
        <Franja
          icono={IconCheck}
          fuerte="Entraste con el código de tu correo."
          botones={
            <>
              <Boton tipo="renglon" onClick={() => setVentana('contrasena')}>
                Actualizar contraseña
              </Boton>
              <Quitar nombre="Ahora no" alQuitar={() => tocarSesion({ recuperacion: false })} />
            </>
          }
        >
          {' '}
          Si quieres, pon ahora una contraseña nueva; el sistema sigue funcionando igual.
        </Franja>
      )}
      {sesion.modo === 'sin conexión' && !sesion.avisoRedVisto && (
        <Franja
          icono={IconAlert}
          fuerte="Entraste sin internet"
          botones={<Quitar nombre="Entendido" alQuitar={() => tocarSesion({ avisoRedVisto: true })} />}
        >
          , con la verificación guardada en este equipo. Todo lo que hagas se sube solo al volver la conexión.
        </Franja>
      )}
      <CambiarMiContrasena open={ventana === 'contrasena'} onClose={cerrarVentana} />
      <CambiarMiCorreo open={ventana === 'correo'} onClose={cerrarVentana} />
      <TrasElCorte sesion={sesion} />
    </>
  );
}

/**
 * Dismisses a strip by changing the session rather than local state. "Ahora no" sets recuperacion
 * to false, so from then on CambiarMiContrasena asks for the current password.
 */
const Quitar = ({ nombre, alQuitar }: { nombre: string; alQuitar: () => void }) => (
  <Boton tipo="mini" icono={IconX} nombre={nombre} onClick={alQuitar} />
);
