import * as m from 'motion/react-m';
import {
  type FocusEvent,
  type ReactNode,
  type SyntheticEvent,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import type { IdSeccion, Seccion } from '../../reglas/configuracion/secciones.ts';
import { enTiempoLibre } from '../../state/enTiempoLibre.ts';
import { vieneVentana } from '../../state/navegacion/navegacion.ts';
import { EnPantalla } from '../componentes/capas/EnPantalla.ts';
import { TRANSICION_PAGINA } from '../componentes/movimiento/presets.datos.ts';
import { useEnCamino } from '../componentes/teclado/useEnCamino.ts';
import { Cabecera } from './Cabecera.tsx';
import { MostradorPreparado } from './MostradorPreparado.tsx';

const ATORADA_MS = 900;
/** Lo que tarda una sección en verse completa. */
const PRIMERO_LA_QUE_SE_VE_MS = 1000;

interface PropiedadesDePagina {
  seccion: Seccion;
  dibujar: (id: IdSeccion) => ReactNode;
}

/** La cabecera y la página de una sección. La que sale termina de irse antes de que entre la nueva. */
export function Pagina({ seccion, dibujar }: PropiedadesDePagina) {
  const [{ aLaVista, llegadas }, ponerALaVista] = useState({ aLaVista: seccion, llegadas: 0 });
  const [quieta, setQuieta] = useState(-1);
  const entrar = () => ponerALaVista({ aLaVista: seccion, llegadas: llegadas + 1 });
  const otra = aLaVista.id !== seccion.id;
  // Una que todavía se estaba dibujando no se despide, ni la que se deja por una ventana: le quitaría tiempo a lo que se pidió.
  if (otra && (quieta !== llegadas || vieneVentana())) entrar();

  const enMostrador = aLaVista.id === 'pos';
  const contenido = useMemo(
    () => (enMostrador ? null : dibujar(aLaVista.id)),
    [enMostrador, aLaVista, dibujar],
  );
  const mostrador = useMemo(() => dibujar('pos'), [dibujar]);
  useLlegarArriba(llegadas);
  useEffect(() => {
    let dejar = () => {};
    const reloj = setTimeout(() => {
      dejar = enTiempoLibre(() => setQuieta(llegadas));
    }, PRIMERO_LA_QUE_SE_VE_MS);
    return () => {
      clearTimeout(reloj);
      dejar();
    };
  }, [llegadas]);

  // Lo que se pidió no espera a lo que la página estuviera dibujando.
  const alIrse = () => flushSync(entrar);
  const ultimoAlIrse = useRef(alIrse);
  ultimoAlIrse.current = alIrse;
  // Una página que nunca acaba de irse dejaría a la tienda sin la nueva.
  useEffect(() => {
    if (!otra) return;
    const reloj = setTimeout(() => ultimoAlIrse.current(), ATORADA_MS);
    return () => clearTimeout(reloj);
  }, [otra]);

  return (
    <>
      {/* El título cambia al pedir otra. Quitar o poner la cabecera espera: acomodaría de nuevo a la que se va. */}
      {!aLaVista.sinTopbar && <Cabecera seccion={seccion.sinTopbar ? aLaVista : seccion} />}
      <Hoja key={llegadas} seccion={aLaVista} alAbrir={llegadas === 0} seVa={otra} alIrse={alIrse}>
        {contenido}
      </Hoja>
      {(enMostrador || quieta === llegadas) && (
        <MostradorPreparado key={`mostrador-${enMostrador ? llegadas : llegadas + 1}`} visible={enMostrador}>
          {mostrador}
        </MostradorPreparado>
      )}
    </>
  );
}

/** Lo que se bajó en una sección no es de la otra. Preguntar cuánto es acomodaría la página: se apunta al moverla. */
function useLlegarArriba(llegadas: number): void {
  const bajada = useRef(false);
  useEffect(() => {
    const contenido = document.querySelector('.contenido');
    const apuntar = () => {
      bajada.current = true;
    };
    contenido?.addEventListener('scroll', apuntar, { passive: true });
    return () => contenido?.removeEventListener('scroll', apuntar);
  }, []);
  // biome-ignore lint/correctness/useExhaustiveDependencies: cada vez que llega otra
  useLayoutEffect(() => {
    const contenido = document.querySelector('.contenido');
    if (bajada.current && contenido) contenido.scrollTop = 0;
    bajada.current = false;
  }, [llegadas]);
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
      {conContenido && children}
    </m.div>
  );
}
