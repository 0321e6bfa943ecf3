import {
  Activity,
  Component,
  type ReactNode,
  useCallback,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { enTiempoLibre } from '../../state/enTiempoLibre.ts';
import { useEnCamino } from '../piezas/capas/enCamino.ts';

/** Lo que se le deja a otra sección para verse completa. */
const PRIMERO_LA_QUE_SE_VE_MS = 1000;

/**
 * Cuándo hay un mostrador dibujado de antemano: mientras se ve otra sección, desde que esa está quieta o alguien lo
 * pide. El que se dejó de ver se tira, y el siguiente empieza de cero.
 */
export function useMostradorPreparado(aLaVista: boolean, pedido: boolean) {
  const [preparado, setPreparado] = useState(false);
  const [clave, setClave] = useState(0);
  const [seVeia, setSeVeia] = useState(aLaVista);
  const listo = useRef(false);
  const porPoner = useRef<(() => void) | null>(null);
  if (seVeia !== aLaVista) {
    setSeVeia(aLaVista);
    if (!aLaVista) {
      setPreparado(false);
      setClave(clave + 1);
    }
  }

  useEffect(() => {
    listo.current = false;
    if (aLaVista) return;
    let dejar = () => {};
    const reloj = setTimeout(() => {
      dejar = enTiempoLibre(() => setPreparado(true));
    }, PRIMERO_LA_QUE_SE_VE_MS);
    return () => {
      clearTimeout(reloj);
      dejar();
    };
  }, [aLaVista]);

  const alEstarListo = useCallback(() => {
    listo.current = true;
    porPoner.current?.();
    porPoner.current = null;
  }, []);
  return {
    hay: preparado || pedido || aLaVista,
    clave,
    alEstarListo,
    /** Hace eso cuando ya está dibujado; enseguida, si ya lo estaba. */
    cuandoEste(poner: () => void): void {
      if (listo.current) poner();
      else porPoner.current = poner;
    },
  };
}

interface PropiedadesDeMostrador {
  visible: boolean;
  alEstarListo: () => void;
  children: ReactNode;
}

/**
 * Se dibuja fuera del documento, donde nadie lo encuentra y nada suyo corre. Al llegar a su página solo falta ponerlo en
 * ella: es lo primero que se espera al abrir la tienda, y con cada cliente.
 */
export function MostradorPreparado({ visible, alEstarListo, children }: PropiedadesDeMostrador) {
  const [caja] = useState(() => {
    const nueva = document.createElement('div');
    nueva.style.display = 'contents';
    return nueva;
  });
  const [dibujado, setDibujado] = useState(false);
  // Si nadie lo preparó, de poco en poco.
  const alRato = useDeferredValue(visible, false);
  const puesto = visible && (dibujado || alRato);
  useEnCamino(visible && !puesto);
  useEffect(() => {
    const avisar = () => {
      setDibujado(true);
      alEstarListo();
    };
    if (caja.hasChildNodes()) return avisar();
    const vigia = new MutationObserver(() => {
      vigia.disconnect();
      avisar();
    });
    vigia.observe(caja, { childList: true });
    return () => vigia.disconnect();
  }, [caja, alEstarListo]);

  return createPortal(
    <Activity mode={puesto ? 'visible' : 'hidden'}>
      <EnSuPagina caja={caja} />
      <FallaAlVerse visible={puesto}>{children}</FallaAlVerse>
    </Activity>,
    caja,
  );
}

/** Va antes que el contenido: cuando lo suyo empieza a correr, ya está en la ventana. */
function EnSuPagina({ caja }: { caja: HTMLElement }) {
  useLayoutEffect(() => {
    document.querySelector('.page[data-pagina="pos"]')?.append(caja);
    return () => caja.remove();
  }, [caja]);
  return null;
}

interface PropiedadesDeFalla {
  visible: boolean;
  children: ReactNode;
}

/** Si el mostrador no se puede dibujar, eso es de quien lo abre: las demás secciones siguen. */
class FallaAlVerse extends Component<PropiedadesDeFalla, { falla: { error: unknown } | null }> {
  override state = { falla: null as { error: unknown } | null };

  static getDerivedStateFromError(error: unknown) {
    return { falla: { error } };
  }

  override render(): ReactNode {
    const { falla } = this.state;
    if (falla && this.props.visible) throw falla.error;
    return falla ? null : this.props.children;
  }
}
