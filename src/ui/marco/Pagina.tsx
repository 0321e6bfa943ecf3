import * as m from 'motion/react-m';
import {
  type FocusEvent,
  type ReactNode,
  type SyntheticEvent,
  useDeferredValue,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import type { IdSeccion, Seccion } from '../../reglas/configuracion/secciones.ts';
import { EnPantalla } from '../piezas/capas/EnPantalla.ts';
import { useEnCamino } from '../piezas/capas/enCamino.ts';
import { TRANSICION_PAGINA } from '../piezas/movimiento/presets.datos.ts';
import { Cabecera } from './Cabecera.tsx';
import { MostradorPreparado, useMostradorPreparado } from './MostradorPreparado.tsx';

const ATORADA_MS = 900;

interface PropiedadesDePagina {
  seccion: Seccion;
  dibujar: (id: IdSeccion) => ReactNode;
}

/** La cabecera y la página de una sección. La que sale termina de irse antes de que entre la nueva. */
export function Pagina({ seccion, dibujar }: PropiedadesDePagina) {
  const [{ aLaVista, alAbrir }, ponerALaVista] = useState({ aLaVista: seccion, alAbrir: true });
  const seVa = aLaVista.id !== seccion.id;
  const enMostrador = aLaVista.id === 'pos';
  const contenido = useMemo(
    () => (enMostrador ? null : dibujar(aLaVista.id)),
    [enMostrador, aLaVista, dibujar],
  );
  const mostrador = useMostradorPreparado(enMostrador, seccion.id === 'pos');

  const entrar = () => {
    subir();
    ponerALaVista({ aLaVista: seccion, alAbrir: false });
  };
  const ultimoEntrar = useRef(entrar);
  ultimoEntrar.current = entrar;
  // Una página que nunca acaba de irse dejaría a la tienda sin la nueva.
  useEffect(() => {
    if (!seVa) return;
    const reloj = setTimeout(() => ultimoEntrar.current(), ATORADA_MS);
    return () => clearTimeout(reloj);
  }, [seVa]);

  return (
    <>
      {/* El título cambia al pedir otra. Quitar o poner la cabecera espera: acomodaría de nuevo a la que se va. */}
      {!aLaVista.sinTopbar && <Cabecera seccion={seccion.sinTopbar ? aLaVista : seccion} />}
      <Hoja
        key={aLaVista.id}
        seccion={aLaVista}
        alAbrir={alAbrir}
        seVa={seVa}
        alIrse={() => (seccion.id === 'pos' ? mostrador.cuandoEste(() => ultimoEntrar.current()) : entrar())}
      >
        {contenido}
      </Hoja>
      {mostrador.hay && (
        <MostradorPreparado key={mostrador.clave} visible={enMostrador} alEstarListo={mostrador.alEstarListo}>
          {dibujar('pos')}
        </MostradorPreparado>
      )}
    </>
  );
}

/** Lo que se bajó en una sección no es de la otra. Con la nueva ya puesta, moverse la acomodaría dos veces. */
function subir(): void {
  const caja = document.querySelector('.contenido');
  if (caja) caja.scrollTop = 0;
}

const detener = (evento: SyntheticEvent) => {
  evento.preventDefault();
  evento.stopPropagation();
};

/**
 * Lo que se toca o se teclea mientras una página se va ya es para la que sigue. Con `inert` el navegador revisaría los
 * estilos de todo lo que hay en ella, justo cuando alguien espera la otra.
 */
const SE_VA = {
  'data-se-va': '',
  onPointerDownCapture: detener,
  onClickCapture: detener,
  onFocusCapture: ({ target }: FocusEvent<HTMLElement>) => target.blur(),
};

interface PropiedadesDeHoja {
  seccion: Seccion;
  /** Es la primera de la ventana: ya está ahí cuando se quita la pantalla de carga. */
  alAbrir: boolean;
  seVa: boolean;
  alIrse: () => void;
  children: ReactNode;
}

function Hoja({ seccion, alAbrir, seVa, alIrse, children }: PropiedadesDeHoja) {
  // Primero el marco, y lo de adentro de poco en poco: una sección llena trabaría la tecla que la abrió.
  const conContenido = useDeferredValue(true, false);
  useEnCamino(seVa || !conContenido);
  const hoja = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const enfocado = document.activeElement;
    if (seVa && enfocado instanceof HTMLElement && hoja.current?.contains(enfocado)) enfocado.blur();
  }, [seVa]);
  // Si se va antes de verse, lo suyo ya no se dibuja: se le adelantaría a la que alguien pidió.
  const nuncaSeVio = seVa && !hoja.current?.hasChildNodes();
  return (
    <m.div
      ref={hoja}
      className={seccion.tight ? 'page page-tight' : 'page'}
      data-pagina={seccion.id}
      {...(seVa && SE_VA)}
      variants={TRANSICION_PAGINA}
      initial={alAbrir ? false : 'fuera'}
      animate={seVa ? 'sale' : 'dentro'}
      onAnimationComplete={(cual) => cual === 'sale' && alIrse()}
    >
      <EnPantalla cosa={`pagina-${seccion.id}`} />
      {conContenido && !nuncaSeVio && children}
    </m.div>
  );
}
