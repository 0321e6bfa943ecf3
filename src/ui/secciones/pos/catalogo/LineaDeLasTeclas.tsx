import { memo, type Ref, useImperativeHandle, useRef } from 'react';
import type { LineaTicket } from '../../../../base/tipos/ventas.ts';
import { esUltimoPaso, lineaDeLasTeclas, pasoDeCantidad } from '../../../../reglas/ventas/mostrador.ts';
import { useStore, useTiendaAhora } from '../../../../state/publicar/useStore.tsx';
import { Tecla } from '../../../componentes/controles/Boton.tsx';

export interface ManijaDeLinea {
  /**
   * Un paso más (1) o menos (-1) de lo que lleva el renglón. Falso si no hay ninguno. Una tecla sostenida se queda en
   * el suyo y se detiene en su último paso: quitarlo pide apretarla otra vez.
   */
  cambiarCantidad: (sentido: 1 | -1, sostenida: boolean) => boolean;
}

interface Propiedades {
  ref: Ref<ManijaDeLinea>;
  visible: boolean;
  uidUltimo: string | null;
  alCambiarCantidad: (uid: string) => void;
}

/** Qué renglón del ticket obedece a "+" y "−" con el buscador vacío. */
export const LineaDeLasTeclas = memo(({ ref, visible, uidUltimo, alCambiarCantidad }: Propiedades) => {
  const linea = useStore((t) => lineaDeLasTeclas(t.carrito, uidUltimo));
  const producto = useStore((t) => linea && t.getProducto(linea.productoId));
  const tienda = useTiendaAhora();
  /** El renglón como estaba antes del último paso. */
  const anterior = useRef<LineaTicket>(null);

  useImperativeHandle(ref, () => ({
    cambiarCantidad(sentido, sostenida) {
      const { carrito, getProducto, setCantidad } = tienda();
      const suya = sostenida
        ? carrito.find(({ uid }) => uid === anterior.current?.uid)
        : lineaDeLasTeclas(carrito, uidUltimo);
      if (!suya) return sostenida;
      const vendido = getProducto(suya.productoId);
      // Si el paso anterior no la movió, ya lleva todo lo que hay.
      const seDetiene =
        suya.cantidad === anterior.current?.cantidad || (sentido < 0 && esUltimoPaso(suya, vendido));
      if (sostenida && seDetiene) return true;
      anterior.current = suya;
      setCantidad(suya.uid, suya.cantidad + sentido * pasoDeCantidad(suya, vendido));
      alCambiarCantidad(suya.uid);
      return true;
    },
  }));
  return producto && visible ? (
    <span className="pos-pista pos-pista-linea">
      <Tecla>+</Tecla>
      <Tecla>−</Tecla> <span className="pos-pista-teclas">cantidad de</span>{' '}
      <span className="pos-pista-nombre">{producto.nombre}</span>
    </span>
  ) : null;
});
