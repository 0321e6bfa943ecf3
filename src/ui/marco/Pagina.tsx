import { AnimatePresence, useIsPresent } from 'motion/react';
import * as m from 'motion/react-m';
import { type ReactNode, useCallback, useDeferredValue, useEffect, useRef, useState } from 'react';
import type { Seccion } from '../../reglas/configuracion/secciones.ts';
import { EnPantalla } from '../piezas/capas/EnPantalla.ts';
import { useEnCamino } from '../piezas/capas/enCamino.ts';
import { TRANSICION_PAGINA } from '../piezas/movimiento/presets.datos.ts';

const ATORADA_MS = 900;

/** La página de una sección. La que sale termina de irse antes de que entre la nueva. */
export function Pagina({ seccion, children }: { seccion: Seccion; children: ReactNode }) {
  const [intento, setIntento] = useState(0);

  // Una página que nunca acaba de irse dejaría a la tienda sin la nueva: se tira y se vuelve a montar.
  useEffect(() => {
    const reloj = setTimeout(() => {
      const enPantalla = document.querySelector<HTMLElement>('.page')?.dataset.pagina;
      if (enPantalla !== seccion.id) setIntento((i) => i + 1);
    }, ATORADA_MS);
    return () => clearTimeout(reloj);
  }, [seccion.id]);

  return (
    <AnimatePresence key={intento} mode="wait" initial={false}>
      <Hoja key={seccion.id} seccion={seccion}>
        {children}
      </Hoja>
    </AnimatePresence>
  );
}

function Hoja({ seccion, children }: { seccion: Seccion; children: ReactNode }) {
  const presente = useIsPresent();
  // Primero el marco, y lo de adentro de poco en poco: una sección llena trabaría la tecla que la abrió.
  const conContenido = useDeferredValue(true, false);
  useEnCamino(!presente || !conContenido);
  const hoja = useRef<HTMLDivElement>(null);
  const ponerHoja = useCallback((pagina: HTMLDivElement | null) => {
    hoja.current = pagina;
    // Lo que se bajó en la sección anterior no es de esta.
    if (pagina?.parentElement) pagina.parentElement.scrollTop = 0;
  }, []);
  // Si se va antes de verse, lo suyo ya no se dibuja: se le adelantaría a la que alguien pidió.
  const nuncaSeVio = !presente && !hoja.current?.hasChildNodes();
  return (
    <m.div
      ref={ponerHoja}
      className={seccion.tight ? 'page page-tight' : 'page'}
      data-pagina={seccion.id}
      // Lo que se teclea mientras se va ya es para la que sigue.
      inert={!presente}
      variants={TRANSICION_PAGINA}
      initial="fuera"
      animate="dentro"
      exit="sale"
    >
      <EnPantalla cosa={`pagina-${seccion.id}`} />
      {conContenido && !nuncaSeVio && children}
    </m.div>
  );
}
