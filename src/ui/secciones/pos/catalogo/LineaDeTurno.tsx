import { memo, type Ref, useImperativeHandle } from 'react';
import { lineaDeLasTeclas, pasoDeCantidad } from '../../../../reglas/ventas/mostrador.ts';
import { useStore } from '../../../../state/publicar/useStore.tsx';
import { Tecla } from '../../../piezas/controles/Boton.tsx';

export interface ManijaDeLinea {
  /** Un paso más (1) o menos (-1) de lo que lleva el renglón. Falso si no hay ninguno. */
  cambiarCantidad: (sentido: 1 | -1) => boolean;
}

interface Propiedades {
  ref: Ref<ManijaDeLinea>;
  visible: boolean;
  ultimoAgregado: string | null;
  alCambiarCantidad: (productoId: string) => void;
}

/** Qué renglón del ticket obedece a "+" y "−" con el buscador vacío. */
export const LineaDeTurno = memo(({ ref, visible, ultimoAgregado, alCambiarCantidad }: Propiedades) => {
  const linea = useStore((t) => lineaDeLasTeclas(t.carrito, ultimoAgregado));
  const producto = useStore((t) => linea && t.getProducto(linea.productoId));
  const setCantidad = useStore((t) => t.setCantidad);

  useImperativeHandle(ref, () => ({
    cambiarCantidad(sentido) {
      if (!linea) return false;
      setCantidad(linea.uid, linea.cantidad + sentido * pasoDeCantidad(linea, producto));
      alCambiarCantidad(linea.productoId);
      return true;
    },
  }));
  return producto && visible ? (
    <span className="pos-pista pos-pista-linea">
      <Tecla>+</Tecla>
      <Tecla>−</Tecla> cantidad <span className="pos-pista-extra">de {producto.nombre}</span>
    </span>
  ) : null;
});
