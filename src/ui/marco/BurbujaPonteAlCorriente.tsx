import { AnimatePresence } from 'motion/react';
import { type RefObject, useEffect, useState } from 'react';
import { pedirNavegacion } from '../../state/navegacion/navegacion.ts';
import { DESTINO_PONTE_AL_CORRIENTE } from '../../state/ponteAlCorriente.ts';
import { Burbuja } from './Burbuja.tsx';
import { alturaEnElRiel } from './lugarEnElRiel.ts';

/** Invita a apuntar lo vendido antes de Tarvi. Sigue a "Resumen" por el riel y se esconde con él. */
export function BurbujaPonteAlCorriente({
  riel,
  visible,
}: {
  riel: RefObject<HTMLElement | null>;
  visible: boolean;
}) {
  const [altura, setAltura] = useState<number | null>(null);
  const arriba = usePaginaArriba(visible);

  useEffect(() => {
    const rail = riel.current;
    if (!visible || !rail) return;
    const medir = () => setAltura(alturaEnElRiel(rail, 'resumen', false));
    medir();
    const tamano = new ResizeObserver(medir);
    tamano.observe(rail);
    rail.addEventListener('scroll', medir, true);
    window.addEventListener('resize', medir);
    return () => {
      tamano.disconnect();
      rail.removeEventListener('scroll', medir, true);
      window.removeEventListener('resize', medir);
    };
  }, [visible, riel]);

  return (
    <AnimatePresence>
      {visible && arriba && altura !== null && (
        <Burbuja
          altura={altura}
          titulo="Ponte al corriente"
          texto="Apunta lo que vendiste antes de usar Tarvi."
          alTocar={() => pedirNavegacion(DESTINO_PONTE_AL_CORRIENTE)}
        />
      )}
    </AnimatePresence>
  );
}

/** El lugar que la página le hace corre con ella: más abajo taparía lo que se usa. */
function usePaginaArriba(atender: boolean): boolean {
  const [arriba, setArriba] = useState(true);
  useEffect(() => {
    const pagina = document.querySelector('.contenido');
    if (!atender || !pagina) return;
    const mirar = () => setArriba(pagina.scrollTop <= 0);
    // En el cuadro que viene: preguntarlo ahora acomodaría la página dos veces al cambiar de sección.
    const cuadro = requestAnimationFrame(mirar);
    pagina.addEventListener('scroll', mirar, { passive: true });
    return () => {
      cancelAnimationFrame(cuadro);
      pagina.removeEventListener('scroll', mirar);
    };
  }, [atender]);
  return arriba;
}
