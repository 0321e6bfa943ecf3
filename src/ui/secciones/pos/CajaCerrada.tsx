import { useLayoutEffect, useRef } from 'react';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconCajon } from '../../componentes/iconos/iconos.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import '../../componentes/datos/Datos.css';

interface Propiedades {
  /** Se acaba de entrar al mostrador: abrirla es lo que sigue. */
  llegando: boolean;
  alAbrir: () => void;
}

export function CajaCerrada({ llegando, alAbrir }: Propiedades) {
  const boton = useRef<HTMLButtonElement>(null);
  // `autoFocus` se gastaría donde el mostrador se prepara, antes de verse.
  // biome-ignore lint/correctness/useExhaustiveDependencies: solo al llegar
  useLayoutEffect(() => {
    if (llegando) boton.current?.focus();
  }, []);
  return (
    <section className="card pos-caja-cerrada">
      <div className="toldo toldo-caja" />
      <div className="empty">
        <p className="pos-caja-nota">La caja está cerrada</p>
        <h3>Abre la caja para comenzar tu turno</h3>
        <p>Indica cuánto efectivo hay en el cajón. Así al cerrar el día sabrás si cuadra.</p>
        <Boton
          tipo="principal"
          icono={IconCajon}
          tamano="cobrar"
          className="empty-accion"
          ref={boton}
          onClick={alAbrir}
        >
          Abrir caja
        </Boton>
        <BotonAyuda seccion="punto-de-venta" />
      </div>
    </section>
  );
}
