/*
 * Reminds whoever finishes the cut to close their session, and draws nothing unless the shop is
 * protected and a session is open.
 */
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Franja } from '../../componentes/avisos/Franja.tsx';
import { IconLock } from '../../componentes/iconos/iconos.ts';

/** Va en las pantallas del corte de caja. */
export function AvisoCerrarSesion() {
  const haySesion = useStore((t) => t.protegido && t.sesion !== null);
  if (!haySesion) return null;
  return (
    <Franja icono={IconLock} fuerte="Antes de salir, cierra sesión.">
      {' '}
      Al terminar el corte, cierra tu sesión para que nadie cobre a tu nombre.
    </Franja>
  );
}
