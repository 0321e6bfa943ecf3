import { cancelarGuia } from '../../state/guia.ts';
import { ponerEnCamino } from '../../ui/piezas/capas/enCamino.ts';
import { cuidarTeclas, olvidarTeclas } from '../../ui/piezas/capas/teclasAdelantadas.ts';

/**
 * Mientras el guía camina, lo que se teclea o se escanea es de lo que va a abrir. Escape lo detiene, y un atajo ya es otro
 * camino: este se deja. Contesta cómo decir que llegó.
 */
export function cuidarCamino(esAtajo: (evento: KeyboardEvent) => boolean): () => void {
  const cuidar = (evento: KeyboardEvent) => {
    const { key } = evento;
    const detiene = key === 'Escape';
    if (detiene || esAtajo(evento)) {
      olvidarTeclas();
      cancelarGuia();
    }
    // Un Enter de impaciencia apretaría lo que tenga el foco en la ventana que el guía acaba de abrir.
    if (!detiene && key !== 'Enter') return;
    evento.preventDefault();
    evento.stopPropagation();
  };
  window.addEventListener('keydown', cuidar, true);
  const alLlegar = [ponerEnCamino(), cuidarTeclas({ puedeMandar: false })];
  return () => {
    window.removeEventListener('keydown', cuidar, true);
    for (const llegar of alLlegar) llegar();
  };
}
