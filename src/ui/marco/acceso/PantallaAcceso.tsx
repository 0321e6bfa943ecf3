import { AnimatePresence } from 'motion/react';
import { tiendaGuardada } from '../../../state/nube/tienda';
import { useStore } from '../../../state/publicar/useStore';
import { Portada } from '../Portada';
import { PasosDeAcceso } from './PasosDeAcceso';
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
