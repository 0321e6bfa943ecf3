import { AnimatePresence } from 'motion/react';
import { tiendaGuardada } from '../../../state/nube/tienda.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { Portada } from '../Portada.tsx';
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
  return (
    <AnimatePresence initial={false}>
      {protegido && !sesion && (
        <Portada className="acceso" nombre="Entrar al sistema">
          <PasosDeAcceso tiendaId={tiendaGuardada()} accesos={accesos} negocio={negocio} />
        </Portada>
      )}
    </AnimatePresence>
  );
}
