import { AnimatePresence } from 'motion/react';
import { useEffect, useState } from 'react';
import { sigueSuContrasena } from '../../../reglas/accesos/contrasenaVigente.ts';
import { useCambiandoMiContrasena } from '../../../state/accesos/miContrasena.ts';
import { tiendaGuardada } from '../../../state/nube/recordada.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { useAlgoAMedias } from '../../componentes/capas/salirDelPrograma.ts';
import { Portada } from '../Portada.tsx';
import { useAtendiendo } from '../useAtendiendo.ts';
import { PasosDeAcceso } from './PasosDeAcceso.tsx';
import './PantallaAcceso.css';

/** Tapa la tienda mientras nadie haya entrado con su contraseña. */
export function PantallaAcceso() {
  const { protegido, sesion, accesos, negocio } = useStore((t) => ({
    protegido: t.protegido,
    sesion: t.sesion,
    accesos: t.accesos,
    negocio: t.config.identidad.negocio,
  }));
  const aviso = useContrasenaVigente();
  return (
    <AnimatePresence initial={false}>
      {protegido && !sesion && (
        <Portada className="acceso" nombre="Entrar al sistema">
          <PasosDeAcceso tiendaId={tiendaGuardada()} accesos={accesos} negocio={negocio} aviso={aviso} />
        </Portada>
      )}
    </AnimatePresence>
  );
}

/** Lo que alcanza para terminar de escribir. Detrás de una tarea guiada la tienda se sigue usando: no puede ser para siempre. */
const TERMINAR_DE_ESCRIBIR_MS = 5 * 60_000;

/** A quien le cambiaron la contraseña estando dentro se le pide la nueva. Regresa cómo decírselo. */
function useContrasenaVigente(): string | null {
  const { protegido, sesion, accesos, usuario, cerrarSesion } = useStore((t) => ({
    protegido: t.protegido,
    sesion: t.sesion,
    accesos: t.accesos,
    usuario: t.usuario,
    cerrarSesion: t.cerrarSesion,
  }));
  const [deQuien, setDeQuien] = useState<string | null>(null);
  const espera = useCambiandoMiContrasena();
  const atendiendo = useAtendiendo();
  // Sacarla con la mercancía a medio apuntar la obligaría a contarla otra vez.
  const escribiendo = useAlgoAMedias();
  const vencida = protegido && sesion !== null && !sigueSuContrasena(sesion.acceso, accesos);
  const [seAcabo, setSeAcabo] = useState(false);
  useEffect(() => {
    setSeAcabo(false);
    if (!vencida) return;
    const reloj = setTimeout(() => setSeAcabo(true), TERMINAR_DE_ESCRIBIR_MS);
    return () => clearTimeout(reloj);
  }, [vencida]);
  const sacar = vencida && !espera && !atendiendo && (!escribiendo || seAcabo);
  useEffect(() => {
    if (!sacar) return;
    setDeQuien(usuario.nombre);
    cerrarSesion('Cambió su contraseña');
  }, [sacar, usuario, cerrarSesion]);
  useEffect(() => {
    if (sesion) setDeQuien(null);
  }, [sesion]);
  return deQuien && `La contraseña de ${deQuien} cambió. Entra con la nueva.`;
}
