import { cancelarGuia } from '../../state/guia.ts';
import { cuandoLlegue, ponerEnCamino } from '../../ui/piezas/capas/enCamino.ts';
import { campoEnfocado, reescribirTeclas, seEscribeEn } from '../../ui/piezas/lector/campoDeRafaga.ts';

/**
 * Mientras el guía camina, quien ya sabe a qué va empieza a teclearlo: se guarda y se escribe entero en el campo que se
 * abra. A medias, un gasto de 120 quedaría en 20. Un atajo ya es otro camino: este se deja. Contesta cómo dejar de
 * cuidarlas.
 */
export function cuidarTeclas(esAtajo: (evento: KeyboardEvent) => boolean): () => void {
  let adelantado = '';
  const escribir = () => {
    const foto = campoEnfocado();
    const cabe = foto && [...adelantado].filter((tecla) => seEscribeEn(foto.campo, tecla)).join('');
    adelantado = '';
    if (cabe) reescribirTeclas(foto, cabe);
  };

  const cuidar = (evento: KeyboardEvent) => {
    const { key } = evento;
    if (esAtajo(evento)) {
      adelantado = '';
      cancelarGuia();
      return;
    }
    // Un Enter de impaciencia apretaría lo que tenga el foco en la ventana que el guía acaba de abrir.
    const manda = key === 'Escape' || key === 'Enter';
    if (!manda) {
      const seTeclea = key.length === 1 || key === 'Backspace';
      // Las que el lector se quedó son de un código.
      if (!seTeclea || evento.defaultPrevented || evento.ctrlKey || evento.altKey || evento.metaKey) return;
      if (campoEnfocado()) {
        escribir();
        return;
      }
      adelantado = key === 'Backspace' ? adelantado.slice(0, -1) : adelantado + key;
    }
    evento.preventDefault();
    evento.stopPropagation();
    if (key !== 'Escape') return;
    adelantado = '';
    cancelarGuia();
  };

  // Un código que se pasa en el camino también es de lo que se va a abrir.
  const llegar = ponerEnCamino();
  window.addEventListener('keydown', cuidar, true);
  return () => {
    llegar();
    window.removeEventListener('keydown', cuidar, true);
    if (!adelantado) return;
    if (campoEnfocado()) escribir();
    else cuandoLlegue(escribir);
  };
}
