import { pedirNavegacion } from '../../../state/navegacion/navegacion.ts';
import { useStore } from '../../../state/publicar/useStore.tsx';
import { MENSAJE_TECLADO_CAMBIADO } from '../../componentes/lector/lector.ts';
import { pitidoDeError } from '../../componentes/lector/pitido.ts';
import { useLectorDeCodigos } from '../../componentes/lector/useLectorDeCodigos.ts';
import { useTareas } from '../tareas/useTareas.ts';
import { useRechazarLectura } from './useRechazarLectura.ts';

/** El lector de una sección. En una tienda sin productos, lo que se pase es el primero: se abre para darlo de alta. */
export function useLectorDeProductos(leer?: (codigo: string) => void, activo = true): void {
  const sinProductos = useStore((t) => t.productos.length === 0);
  const { dejaPasar } = useTareas();
  const rechazar = useRechazarLectura();
  const registrar = (codigo: string) => {
    if (dejaPasar('nuevo')) pedirNavegacion({ modulo: 'inventario', accion: 'nuevo', buscado: codigo });
    else pitidoDeError();
  };
  useLectorDeCodigos((codigo) => (sinProductos ? registrar(codigo) : leer?.(codigo)), {
    activo,
    onLayout: () => rechazar(MENSAJE_TECLADO_CAMBIADO),
  });
}
