import { cancelarGuia } from '../../state/guia.ts';
import { cambiarEnter } from '../../ui/componentes/teclado/enter.ts';
import { olvidarTeclas, ponerEnCamino } from '../../ui/componentes/teclado/porLlegar.ts';
import { oirTeclas } from '../../ui/componentes/teclado/teclado.ts';

/**
 * Mientras el guía camina, lo que se teclea o se escanea es de lo que va a abrir. Escape lo detiene, y un atajo ya es otro
 * camino: este se deja. Contesta cómo decir que llegó.
 */
export function cuidarCamino(esAtajo: (evento: KeyboardEvent) => boolean): () => void {
  const dejarDeOir = oirTeclas('todas', (evento) => {
    const detiene = evento.key === 'Escape';
    if (!detiene && !esAtajo(evento)) return;
    olvidarTeclas();
    cancelarGuia();
    if (detiene) evento.preventDefault();
  });
  const llegar = ponerEnCamino();
  return () => {
    dejarDeOir();
    // Quien se impacientó mientras caminaba no sabe qué hay donde llegó.
    cambiarEnter(false);
    llegar();
  };
}
