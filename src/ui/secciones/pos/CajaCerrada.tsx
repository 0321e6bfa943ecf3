import { useLayoutEffect, useRef } from 'react';
import { useLectorDeProductos } from '../../compartido/productos/useLectorDeProductos.ts';
import { useRechazarLectura } from '../../compartido/productos/useRechazarLectura.ts';
import { Boton } from '../../componentes/controles/Boton.tsx';
import { IconCajon } from '../../componentes/iconos/iconos.ts';
import { BotonAyuda } from '../../marco/ayuda/BotonAyuda.tsx';
import '../../componentes/datos/Datos.css';

interface Propiedades {
  /** Se acaba de entrar al mostrador: abrirla es lo que sigue. */
  llegando: boolean;
  /** Ninguna ventana la tapa. */
  activo: boolean;
  alAbrir: () => void;
}

export function CajaCerrada({ llegando, activo, alAbrir }: Propiedades) {
  const boton = useRef<HTMLButtonElement>(null);
  // `autoFocus` se gastaría donde el mostrador se prepara, antes de verse.
  // biome-ignore lint/correctness/useExhaustiveDependencies: solo al llegar
  useLayoutEffect(() => {
    if (llegando) boton.current?.focus();
  }, []);
  const rechazar = useRechazarLectura();
  /** Quien pasa productos o teclea su nombre se cree vendiendo: su Enter no es para abrirla, ni lo que sigue es el fondo. */
  const noSeVende = () => {
    boton.current?.blur();
    rechazar('La caja está cerrada: ábrela antes de pasar productos.');
  };
  useLectorDeProductos(noSeVende, activo);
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
          onKeyDown={({ key, ctrlKey, altKey, metaKey }) => {
            if (/^\p{L}$/u.test(key) && !ctrlKey && !altKey && !metaKey) noSeVende();
          }}
        >
          Abrir caja
        </Boton>
        <BotonAyuda seccion="punto-de-venta" />
      </div>
    </section>
  );
}
