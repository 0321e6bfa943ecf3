import {
  Activity,
  Component,
  type ReactNode,
  useDeferredValue,
  useEffect,
  useLayoutEffect,
  useState,
} from 'react';
import { createPortal } from 'react-dom';
import { useEnCamino } from '../componentes/teclado/useEnCamino.ts';

interface PropiedadesDeMostrador {
  visible: boolean;
  children: ReactNode;
}

/**
 * Se dibuja fuera del documento, donde nadie lo encuentra y nada suyo corre. Al llegar a su página solo falta ponerlo en
 * ella: es lo primero que se espera al abrir la tienda, y con cada cliente.
 */
export function MostradorPreparado({ visible, children }: PropiedadesDeMostrador) {
  const [contenedor] = useState(() => {
    const nueva = document.createElement('div');
    nueva.style.display = 'contents';
    return nueva;
  });
  const [dibujado, setDibujado] = useState(false);
  // Si nadie lo preparó, de poco en poco.
  const alRato = useDeferredValue(visible, false);
  const puesto = visible && (dibujado || alRato);
  const [atiende, setAtiende] = useState(false);
  useEnCamino(visible && !atiende);
  useEffect(() => {
    const vigia = new MutationObserver(() => {
      vigia.disconnect();
      setDibujado(true);
    });
    vigia.observe(contenedor, { childList: true });
    return () => vigia.disconnect();
  }, [contenedor]);

  return createPortal(
    <Activity mode={puesto ? 'visible' : 'hidden'}>
      <EnSuPagina contenedor={contenedor} />
      <FallaAlVerse visible={puesto}>{children}</FallaAlVerse>
      <AlAtender avisar={setAtiende} />
    </Activity>,
    contenedor,
  );
}

/** Va antes que el contenido: cuando lo suyo empieza a correr, ya está en la ventana. */
function EnSuPagina({ contenedor }: { contenedor: HTMLElement }) {
  useLayoutEffect(() => {
    document.querySelector('.page[data-pagina="pos"]')?.append(contenedor);
    return () => contenedor.remove();
  }, [contenedor]);
  return null;
}

/** Va después que el contenido: entre que se ve y que oye al lector puede pasar un rato, y un código no se pierde en él. */
function AlAtender({ avisar }: { avisar: (atiende: boolean) => void }) {
  useEffect(() => {
    avisar(true);
    return () => avisar(false);
  }, [avisar]);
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
